// --- coupons ---

/** A coupon of the member; equal coupons are one entry with a `count`. */
export interface UserCoupon {
  /** number that identifies it */
  couponBillNo: string
  couponId?: number
  name: string
  /** 1 and 4 cash, 2 and 5 discount, 3 service, 6 exchange, 7 voucher */
  couponType: number
  /** yuan; for a discount the factor paid */
  faceValue?: number
  cardSurfaceUrlList?: string[]
  /** "1": from a group purchase in the Douyin app */
  whetherTiktokgroup?: string
  /** end of its validity, as a text to show */
  validTime?: string
  /** start of its validity, YYYY-MM-DD HH:mm:ss */
  enableDate?: string
  /** hours in which it can be used, HH:mm-HH:mm */
  timePeriodValid?: string
  /** used: 0 and 4 in a store, 1 for a delivery, 2 for a recharge, 3 in the mall */
  writeOffScenario?: number
  /** for the mall: 1 by express, 2 collected */
  deliveryType?: number
  useScopeList?: { store?: string, goods?: string }
  /** page on which a mall coupon is used */
  url?: string
  /** 1 new, 2 about to expire, 3 and above no longer valid */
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

/** A coupon that adds money to a recharge; yuan. */
export interface RechargeCoupon {
  couponBillNo: string
  couponId?: number
  name: string
  faceValue: number
  disableDate?: string
  /** channels in which it can be used */
  platforms?: string | string[]
}

/** The coupons that can and can't be used for one recharge amount. */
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

/** The gifts for one recharge amount. */
export interface RechargeRank {
  id: number
  rechargeAmount: number
  /** 1: preselected */
  recommend?: number
  /** 1: on the left, else in the middle */
  recommendDisplayPosition?: number
  cornerText?: string
  subhead?: string
  welfareAllPic?: string
  marketRechargeGiftWelfareVos?: RechargeWelfare[]
  /** the same by group; the group's name and `rankStatus` are those of its first entry */
  marketRechargeGiftWelfareVoMap?: Record<string, RechargeWelfare[]>
}

export interface RechargeWelfare {
  id: number
  welfareName?: string
  welfarePic?: string
  welfareGroupName?: string
  /** of its group the customer chooses 1 one, 2 one or more; 3 he gets all */
  rankStatus: number
  marketRechargeGiftAwardVos?: {
    /** 0: limited stock */
    granting?: number
    e3plusStock?: number
    safeInventory?: number
  }[]
}

/** A gift received for a recharge. */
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
  /** 2: received for an exchange code */
  exchangeType?: number
  giftCardName?: string
  surfacePic?: string
  /** 1: given by a company */
  giveSourceFlag?: number
  giveNickName?: string
  leaveWords?: string
  mallGoodsName?: string
  mallGoodsPic?: string[]
  /** state, as a text to show */
  receivedStatus?: string
  /** yuan */
  balance?: number
  /** 1 usable, 0 used up */
  couponStatus?: number
}

/** A gift card that can be bound to the member. */
export interface BindingCard {
  id: number
  giftCardNo: string
  giftCardType: number
  giftCardName?: string
  giftCardPic?: string[]
}

/** What an exchange code gives; amounts in fen unless said otherwise. */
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

/** An entry of the older points log. */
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
