/** The points mall. Money in fen, times YYYY-MM-DD HH:mm:ss. */

/** The prices of a goods or of one variant. */
export interface MallPrices {
  price?: number
  /** the price shown beside the member price */
  salePrice?: number
  /** list price, shown struck through */
  scribedPrice?: number
  /** price of the time-limited discount while it runs */
  activityPrice?: number
  /** the customer's level; absent: no member price for him */
  memberLevel?: number
  memberPrice?: number
  /** yuan as shown; "起" at the end marks the lowest of several prices */
  memberPriceName?: string
  /** tenths of the price that are paid: 9.5 */
  discount?: number
  /** 1: bought at the member price */
  memberType?: number
  /** points to pay on top of the member price */
  pointCost?: number
}

export interface MallDiscount {
  id: number
  /** for a pack: the `activityType` to order it with */
  type?: number
  /** labels shown on the goods, joined by "," */
  label?: string
  startTime?: string
  endTime?: string
  /** member levels it is for, joined by ","; absent: all */
  vipRank?: string
}

export interface MallGoodsSku extends MallPrices {
  id: number
  goodsId: number
  skuCode: string
  /** ids of its spec items, joined by "," */
  specGroupItem?: string
  picUrl?: string
  price: number
  /** pieces left to buy */
  stockWithLock: number
  /** 0: off the shelf */
  status?: number
  skuTotalPrice?: number
  timeLimitDiscountMallVOList?: MallDiscount[]
}

/** What one variant costs in points. */
export interface MallPointsSku {
  skuCode: string
  pointCost: number
  /** fen to pay on top of the points, from the balance or in cash */
  additionalCost?: number
  stockWithLock: number
  status?: number
}

export interface PointsActivity {
  id: number
  activityType: number | string
  /** paid with: 0 points only, 1 points and balance, 2 points and cash */
  pointsExchangeType: number
  /** 1, 2, 3: only for members from level 2, 3, 4 on */
  activeUserType?: number
  /** 0: can also be bought without points */
  pointsExclusiveExchange?: number
  /** 1: not for the chain's staff */
  blacklistType?: number
  dtoList?: MallPointsSku[]
}

/** The price of one variant in a group of one size. */
export interface GroupEntry {
  id: number
  skuId: number
  /** people in the group */
  number: number
  /** price without a group */
  price: number
  groupPrice: number
  /** price for the member who opens the group */
  captainPrice?: number
  stock: number
}

export interface GroupActivity {
  id: number
  /** 1 announced, 2 running, 3 over */
  status: number
  /** 1: customers can join open groups of others */
  together?: number
  /** 2: members of a failed group are offered to open a new one */
  simulateGroup?: number
  startTime?: string
  endTime?: string
  goodsList?: { goodId: number, goodsName: string, goodsPic?: string, goodsType: number }[]
  goodSkuList?: GroupEntry[]
  ladderList?: { id: number, number: number }[]
}

export interface PackCoupon {
  couponType: number
  /** percent, or fen */
  faceValue?: number
  issueQty: number
  validDate?: string
  couponsName: string
}

export interface MallSpecGroup { id: number, specName: string, specGroupItemList: { id: number, itemValue: string }[] }

export interface MallGoods extends MallPrices {
  id: number
  goodsName: string
  /** 1 with variants, 2 a prepaid pack of coupons */
  goodsType: number
  /** 0: off the shelf */
  status: number
  goodsStock: number
  /** only for a pack */
  stockWithLock?: number
  goodsSkuCode?: string
  activityGoodRecordMallVO?: MallDiscount[]
  couponInfoList?: PackCoupon[]

  salesVolumeStr?: string
  description?: string
  sellingPointsLabelList?: string[]
  customizeLabelList?: string[]
  /** HTML */
  detailDescription?: string
  goodsPictureUrlList?: string[]
  specGroupList?: MallSpecGroup[]
  goodsSkuInfoList?: MallGoodsSku[]

  /** 1: purchases are limited for each customer */
  buyLimitFlag?: number
  buyLimitCount?: number
  userBuyCount?: number

  /** 1 in stock, 2 presale, sent on `deliveryTime` */
  saleType?: number
  deliveryTime?: string
  yushouType?: number
  /** 2 by express, else collected in a store */
  deliveryType?: number

  pointsActivityInfo?: PointsActivity
  clubTogetherMallDetail?: GroupActivity
  /** commission on a group purchase, in ten-thousandths */
  distItem?: { distUserBuyRate: number }
}

/** A goods in a list. */
export interface MallGoodsTile extends MallPrices {
  goodsId: number
  goodsName: string
  goodsPic?: string
  /** 1 with variants, 2 a prepaid pack of coupons */
  goodsType?: number
  /** only 1 is shown */
  status?: number
  /** 2 presale */
  saleType?: number
  /** 1 sold out */
  stockStatus?: number
  /** lowest price during a time-limited discount, or in a group */
  activityMinPrice?: number
  minClubTogetherPrice?: number
  /** the price in points, as a text to show */
  showPointsActivityPrice?: string
  salesVolumeStr?: string
  goodsSkuInfoList?: Pick<MallGoodsSku, 'timeLimitDiscountMallVOList'>[]
  /** only for a pack */
  timeLimitDiscountMallVOList?: MallDiscount[]
}

export interface MallCategory {
  id: number
  categoryName: string
  /** 1: the category was deleted */
  isDelete?: number
  /** ids in display order */
  goodsIdList?: number[]
  children?: MallCategory[]
}

/** Stock and status of a variant, checked right before it is bought. */
export interface MallSkuCheck {
  goodsId: number
  skuCode: string
  /** 1: on sale */
  status: number
  stock: number
  buyLimitFlag?: number
  buyLimitCount?: number
  userBuyCount?: number
}

export interface MallCartGift {
  goodsId: number
  goodsName: string
  specGroupItemString?: string
  skuId?: number
  picUrl?: string
  price: number
}

export interface MallCartLine extends MallPrices {
  id: number
  goodsId: number
  goodsName: string
  goodsPic?: string
  goodsType: number
  skuId: number
  skuCode: string
  /** chosen items, joined by ";" */
  skuName?: string
  skuTotalPrice?: number
  quantity: number
  salePrice: number
  activityId?: number
  activityType?: number | string
  activityPointCost?: number
  /** fen to pay on top of the points */
  additionalCost?: number
  pointsExchangeType?: number
  /** short code; "-1": no store */
  storeCode: string
  storeName: string
  saleType?: number
  /** 1: stands for several lines of the cart, which are all removed once it is ordered */
  removeTempGoodsFlag?: 0 | 1
  timeLimitDiscountMallVOList?: MallDiscount[]
  activityGoodPolitelyVOSList?: { gifts?: MallCartGift[] }[]
}

export interface MallCart {
  cartsId: number
  totalCount: number
  totalPrice?: number
  /** lines sent by express */
  cartsDetailDeliveryList?: MallCartLine[]
  cartsDetailList?: MallCartLine[]
  /** pieces in the cart that can't be bought */
  cartsDetailDeliveryDisableCount?: number
  cartsDetailDisableCount?: number
}

export interface MemberPriceLabel {
  memberLevel: number
  memberLabelName: string
  /** percent saved, a whole number */
  rateString: string
  /** yuan saved */
  subtractPrice: number
}

export interface MallComment {
  userAvatar?: string
  userName: string
  comment: string
  /** joined by "," */
  picUrlList?: string
  createTime?: string
  reply?: string
}
