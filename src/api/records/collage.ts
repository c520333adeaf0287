/** Names a group that buys a coupon goods together; without a `gpId` it isn't opened yet. */
export interface CollageRef { activityId?: number | string, goodsId?: number | string, gpId?: string, userId?: number | string, /** the store's full code */ shopCode?: string }

/** A group itself. Times YYYY-MM-DD HH:mm:ss. */
export interface MarketGpbuying {
  activityId?: number | string
  /** 1 waits for more people, 2 has succeeded, 9 has failed; nothing while its order isn't paid */
  states?: number | string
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
  expireDay?: number | string
  expireHour?: number | string
  expireMin?: number | string
  marketGpbuyingGoodsDetailList?: { goodsId?: number | string }[]
}

/** Where a group stands, as one of its people sees it; prices in yuan. */
export interface GpbuyingUnionInfo {
  /** what he can do, see `standings` */
  pageButtonStatus?: number | string
  /** YYYY-MM-DD HH:mm:ss at which it closes */
  gpDismissTimes?: string
  priceOrg?: number | string
  priceShow?: number | string
  goodsDetail?: { goodsPictureUrlList?: string[], specGroupList?: unknown[], goodsSkuInfoList?: unknown[] }
  goodsDetailVirtualDTO?: { goodsName?: string, goodsVirtualDTO?: { id?: number | string, goodsDesc?: string, goodsAsq?: number } }
  marketGpbuyingActivity?: MarketGpbuyingActivity
  marketGpbuyingRecordReturnDTOList?: { headPortrait?: string }[]
  /** his own orders in it */
  memberMarketGpbuyingRecordReturnDTOList?: { orderNo?: string }[]
  marketGpbuying?: MarketGpbuying
}

/** What the checkout of a group is handed. */
export interface CollageCartLine {
  goodsId?: number | string
  quantity: 1
  name?: string
  pic?: string
  wrapindex: 1
  indexs: 1
  /** yuan */
  price?: number | string
  desc?: string
  sepcGroupItemId: unknown[]
  attributeId: unknown[]
  goodsStock?: number
  isPackage: 1
  /** 4 from a payment result */
  groupType: 4 | 7
  activityId?: number | string
  /** the group that is joined */
  gpId?: string
}
