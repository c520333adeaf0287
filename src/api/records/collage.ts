/** Names a group that buys a coupon goods together. */
export interface CollageRef { activityId?: number | string, goodsId?: number | string, gpId?: string, userId?: number | string, shopCode?: string }

/** Where such a group stands, as one of its people sees it; prices in yuan. */
export interface GpbuyingUnionInfo {
  /** 0 invites, 1 joins, 2 opens another group, 3 has succeeded, 5 is for new members only */
  pageButtonStatus?: number | string
  /** YYYY-MM-DD HH:mm:ss at which it closes */
  gpDismissTimes?: string
  priceOrg?: number | string
  priceShow?: number | string
  goodsDetail?: { goodsPictureUrlList?: string[], specGroupList?: unknown[], goodsSkuInfoList?: unknown[] }
  goodsDetailVirtualDTO?: { goodsName?: string, goodsVirtualDTO?: { id?: number | string, goodsDesc?: string, goodsAsq?: number } }
  marketGpbuyingActivity?: { gpPeoplenum?: number }
  marketGpbuyingRecordReturnDTOList?: { headPortrait?: string }[]
}
