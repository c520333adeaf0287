/** Names a group that buys a coupon goods together; without a `gpId` it isn't opened yet. */
export interface CollageRef { activityId?: number, goodsId?: number, gpId?: string, userId?: number, /** the store's full code */ shopCode?: string }

/** A group itself. Times YYYY-MM-DD HH:mm:ss. */
export interface MarketGpbuying {
  activityId?: number
  /** 1 waits for more people, 2 has succeeded, 9 has failed; nothing while its order isn't paid */
  states?: number
  /** when it was opened */
  registerTime?: string
  dismissTime?: string
}

export interface MarketGpbuyingActivity {
  /** people in a group */
  gpPeoplenum?: number
  /** the rules */
  notice?: string
  endTime?: string
  /** how long a group may wait for its people */
  expireDay?: number
  expireHour?: number
  expireMin?: number
  marketGpbuyingGoodsDetailList?: { goodsId?: number }[]
}

/** Where a group stands, as one of its people sees it; prices in yuan. */
export interface GpbuyingUnionInfo {
  /** what he can do, see `standings` */
  pageButtonStatus?: number
  /** YYYY-MM-DD HH:mm:ss at which it closes */
  gpDismissTimes?: string
  priceOrg?: number
  priceShow?: number
  goodsDetail?: { goodsPictureUrlList?: string[], specGroupList?: unknown[], goodsSkuInfoList?: unknown[] }
  goodsDetailVirtualDTO?: { goodsName?: string, goodsVirtualDTO?: { id?: number, goodsDesc?: string, goodsAsq?: number } }
  marketGpbuyingActivity?: MarketGpbuyingActivity
  marketGpbuyingRecordReturnDTOList?: { headPortrait?: string }[]
  /** his own orders in it */
  memberMarketGpbuyingRecordReturnDTOList?: { orderNo?: string }[]
  marketGpbuying?: MarketGpbuying
}

/** What the checkout of a group is handed. */
export interface CollageCartLine {
  goodsId?: number
  quantity: 1
  name?: string
  pic?: string
  wrapindex: 1
  indexs: 1
  /** yuan */
  price?: number
  desc?: string
  sepcGroupItemId: unknown[]
  attributeId: unknown[]
  goodsStock?: number
  isPackage: 1
  /** 4 from a payment result */
  groupType: 4 | 7
  activityId?: number
  /** the group that is joined */
  gpId?: string
}
