// --- coupons ---

/** A coupon of the member; `count` of the same stand as one. */
export interface UserCoupon {
  /** what names it to the page that uses it */
  couponBillNo: string
  couponId?: number
  name: string
  /** 1 and 4 cash, 2 and 5 discount, 3 service, 6 exchange, 7 voucher */
  couponType: number
  /** yuan; of a discount the share that is paid */
  faceValue?: number
  cardSurfaceUrlList?: string[]
  /** "1": bought by a group of the Douyin app */
  whetherTiktokgroup?: string
  /** until when, in words */
  validTime?: string
  /** YYYY-MM-DD HH:mm:ss from which it is good */
  enableDate?: string
  /** HH:mm-HH:mm */
  timePeriodValid?: string
  /** 0 and 4 in a store, 1 delivered, 2 a recharge, 3 the mall */
  writeOffScenario?: number
  /** of the mall: 1 by express, 2 picked up */
  deliveryType?: number
  useScopeList?: { store?: string, goods?: string }
  /** of the mall: the page on which it is used */
  url?: string
  /** 1 newly received, 2 about to expire; 3 and up are over */
  couponLabel?: number
  count?: number
  couponExplain?: string
}

/** A page of coupons. `total` counts pieces, `couponSum` those of each scenario. */
export interface CouponPage {
  list?: UserCoupon[]
  total?: number
  couponSum?: { total?: number, useInStore?: number, takeawayOrder?: number, rechargeGift?: number, membershipGift?: number }
}

/** A coupon that puts something on top of a recharge; yuan. */
export interface RechargeCoupon {
  couponBillNo: string
  couponId?: number
  name: string
  faceValue: number
  disableDate?: string
  /** channels in which it is good */
  platforms?: string | string[]
}

/** For one amount: what it takes, and what it doesn't. */
export interface RechargeCouponOffer { data?: { ableCouponList?: RechargeCoupon[], disableCouponList?: RechargeCoupon[] } }

// --- recharge; amounts in yuan ---

export interface RechargeTier {
  id: number
  price: number
  content?: string
  creditable?: boolean
  ableCouponNum?: number
}

export interface RechargeGift {
  storeStoreSimpleDTO?: { storeCode?: string }
  marketRechargeGiftVo?: {
    id?: number
    marketProtocol?: { protocolName?: string, protocolContent?: string }
    marketRechargeGiftRankVos?: RechargeRank[]
  }
}

/** What an activity gives for one amount. */
export interface RechargeRank {
  id: number
  rechargeAmount: number
  /** 1: chosen when the page opens */
  recommend?: number
  /** 1: at the left, else in the middle */
  recommendDisplayPosition?: number
  cornerText?: string
  subhead?: string
  welfareAllPic?: string
  marketRechargeGiftWelfareVos?: RechargeWelfare[]
  /** the same in groups; a group's rule and name are its first one's */
  marketRechargeGiftWelfareVoMap?: Record<string, RechargeWelfare[]>
}

export interface RechargeWelfare {
  id: number
  welfareName?: string
  welfarePic?: string
  welfareGroupName?: string
  /** 1 one of the group, 2 one or more, 3 all */
  rankStatus: number
  marketRechargeGiftAwardVos?: {
    /** 0: there is only so much of it */
    granting?: number
    e3plusStock?: number
    safeInventory?: number
  }[]
}

/** What came of the gifts of a recharge. */
export interface GrantedRechargeAward {
  /** 1 coupons, 2 a lottery chance, 3 an amount */
  awardType: number
  couponPic?: string
  couponName?: string
  couponNum?: number
  couponExpireTime?: string
  lotteryDrawPic?: string
  lotteryActivityId?: number
  rechargePic?: string
  rechargeName?: string
}

// --- gift cards and exchange codes ---

/** A gift card as the wallet lists it. */
export interface GiftCardBuyRecord {
  id: number
  giftCardNo: string
  /** 1 holds money, 2 coupons */
  giftCardType: number
  /** 2: got for an exchange code */
  exchangeType?: number
  giftCardName?: string
  surfacePic?: string
  /** 1: a company's */
  giveSourceFlag?: number
  giveNickName?: string
  leaveWords?: string
  mallGoodsName?: string
  mallGoodsPic?: string[]
  /** its state, in words */
  receivedStatus?: string
  /** yuan */
  balance?: number
  /** 1 can be used, 0 is used up */
  couponStatus?: number
}

/** A gift card that waits to be bound. */
export interface BindingCard {
  id: number
  giftCardNo: string
  giftCardType: number
  giftCardName?: string
  giftCardPic?: string[]
}

/** What a code can be exchanged for; amounts in fen unless said otherwise. */
export interface DiscountCodeEntry {
  /** "kvolpk": a gift card */
  discountCodeType?: string
  /** `faceValue` in yuan */
  coupon?: { couponsName?: string, faceValue?: number, amountRef?: number }
  count?: number
  giftCardNo?: string
  parValue?: number
  surfacePic?: string
}

// --- points ---

/** A change of the points, as the older log tells it. */
export interface PointsLogEntry {
  businessType?: number
  beforeIntegral: number
  afterIntegral: number
  /** order number */
  businessId?: string
  integral: number
  /** YYYY-MM-DD HH:mm:ss */
  changeTime: string
}
