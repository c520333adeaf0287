/** Identifies a group that buys a coupon goods; without `gpId` the group is still to be opened. */
export interface CollageRef { activityId?: number, goodsId?: number, gpId?: string, userId?: number, /** the store's full code */ shopCode?: string }

/** A group itself. Times YYYY-MM-DD HH:mm:ss. */
export interface MarketGpbuying {
  activityId?: number
  /** 1 waits for more people, 2 succeeded, 9 failed; absent until the order is paid */
  states?: number
  /** when it was opened */
  registerTime?: string
  dismissTime?: string
}

export interface MarketGpbuyingActivity {
  /** people needed */
  gpPeoplenum?: number
  /** the rules, as text */
  notice?: string
  endTime?: string
  /** how long a group can wait for people */
  expireDay?: number
  expireHour?: number
  expireMin?: number
  marketGpbuyingGoodsDetailList?: { goodsId?: number }[]
}

/** A group, as it looks to the member who asks; prices in yuan. */
export interface GpbuyingUnionInfo {
  /** what the member can do; `standings` lists the values */
  pageButtonStatus?: number
  /** closing time, YYYY-MM-DD HH:mm:ss */
  gpDismissTimes?: string
  priceOrg?: number
  priceShow?: number
  goodsDetail?: { goodsPictureUrlList?: string[], specGroupList?: unknown[], goodsSkuInfoList?: unknown[] }
  goodsDetailVirtualDTO?: { goodsName?: string, goodsVirtualDTO?: { id?: number, goodsDesc?: string, goodsAsq?: number } }
  marketGpbuyingActivity?: MarketGpbuyingActivity
  marketGpbuyingRecordReturnDTOList?: { headPortrait?: string }[]
  /** the member's own orders in the group */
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
  /** 4 only when opened from a payment result */
  groupType: 4 | 7
  activityId?: number
  /** the group to join */
  gpId?: string
}
