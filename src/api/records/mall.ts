/** The points mall. Money in fen, times YYYY-MM-DD HH:mm:ss. */

/** What somebody pays for a goods or for one variant of it. */
export interface MallPrices {
  price?: number
  /** the price beside which a member's stands */
  salePrice?: number
  /** list price, struck out */
  scribedPrice?: number
  /** while the time-limited discount runs */
  activityPrice?: number
  /** the viewer's own level; without one there is no member price for him */
  memberLevel?: number
  memberPrice?: number
  /** yuan as they are shown; a last "起" marks the lowest of several */
  memberPriceName?: string
  /** in tenths: 9.5 */
  discount?: number
  /** 1: is charged as a member's purchase */
  memberType?: number
  /** points that the member price asks besides */
  pointCost?: number
}

export interface MallDiscount {
  id: number
  /** of a pack: the `activityType` under which it is ordered */
  type?: number
  /** marks, joined by "," */
  label?: string
  startTime?: string
  endTime?: string
  /** member levels that it is for, joined by ","; nothing: everybody */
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
  /** pieces that can be bought */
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
  /** fen besides, from the balance or in cash */
  additionalCost?: number
  stockWithLock: number
  status?: number
}

export interface PointsActivity {
  id: number
  activityType: number | string
  /** 0 points alone, 1 and balance, 2 and cash */
  pointsExchangeType: number
  /** 1, 2, 3: for members of level 2, 3, 4 and above */
  activeUserType?: number
  /** 0: can be bought for money too */
  pointsExclusiveExchange?: number
  /** 1: not for the chain's own staff */
  blacklistType?: number
  dtoList?: MallPointsSku[]
}

/** What one variant costs in a group of one size. */
export interface GroupEntry {
  id: number
  skuId: number
  /** people */
  number: number
  /** bought alone */
  price: number
  groupPrice: number
  /** for who opens the group */
  captainPrice?: number
  stock: number
}

export interface GroupActivity {
  id: number
  /** 1 announced, 2 running, 3 over */
  status: number
  /** 1: open groups of others can be joined */
  together?: number
  /** 2: who was in a failed group is offered to open a new one */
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
  /** of a pack */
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

  /** 1: each customer may buy only so many */
  buyLimitFlag?: number
  buyLimitCount?: number
  userBuyCount?: number

  /** 1 in stock, 2 presale, which is sent on `deliveryTime` */
  saleType?: number
  deliveryTime?: string
  yushouType?: number
  /** 2 by express, else collected at a store */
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
  /** anything but 1 is not shown */
  status?: number
  /** 2 presale */
  saleType?: number
  /** 1 sold out */
  stockStatus?: number
  /** lowest while a time-limited discount runs, and in a group */
  activityMinPrice?: number
  minClubTogetherPrice?: number
  /** a price in points, as it is shown */
  showPointsActivityPrice?: string
  salesVolumeStr?: string
  goodsSkuInfoList?: Pick<MallGoodsSku, 'timeLimitDiscountMallVOList'>[]
  /** of a pack */
  timeLimitDiscountMallVOList?: MallDiscount[]
}

export interface MallCategory {
  id: number
  categoryName: string
  /** 1: there is no such category any more */
  isDelete?: number
  /** in the order in which they are shown */
  goodsIdList?: number[]
  children?: MallCategory[]
}

/** What the back end says of a variant right before it is bought. */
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
  /** fen besides the points of an exchange */
  additionalCost?: number
  pointsExchangeType?: number
  /** short code; "-1" without a store */
  storeCode: string
  storeName: string
  saleType?: number
  /** 1: stands for several lines of the cart, which all leave it with an order */
  removeTempGoodsFlag?: 0 | 1
  timeLimitDiscountMallVOList?: MallDiscount[]
  activityGoodPolitelyVOSList?: { gifts?: MallCartGift[] }[]
}

export interface MallCart {
  cartsId: number
  totalCount: number
  totalPrice?: number
  /** by express, and collected at stores */
  cartsDetailDeliveryList?: MallCartLine[]
  cartsDetailList?: MallCartLine[]
  /** pieces that can't be bought */
  cartsDetailDeliveryDisableCount?: number
  cartsDetailDisableCount?: number
}

export interface MemberPriceLabel {
  memberLevel: number
  memberLabelName: string
  /** saved, in whole percent */
  rateString: string
  /** saved, in yuan */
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
