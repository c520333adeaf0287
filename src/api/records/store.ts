/** A store as the back end describes it. Positions are BD-09, delivery money is in yuan. */
export interface StoreInfo {
  id: number
  /** the full code; requests about goods and orders send its last four characters */
  storeCode: string
  storeShortCode: string
  storeName: string
  address: string
  longitude: number
  latitude: number
  storeTel?: string
  /** HH:MM-HH:MM */
  openTime?: string
  isBusiness: number
  /** km */
  distance?: number
  distanceStr?: string
  /** orders that wait to be made; absent: unknown */
  makingOrderCount?: number
  makingGoodsCount?: number
  storeLabelList?: { id: number }[]

  /** delivery windows HH:MM-HH:MM joined by "," */
  deliveryTime?: string
  isSupportDelivery?: number
  /** 1: by a delivery service, else by the store's own couriers */
  deliveryType?: number
  defaultDeliveryPrice?: number
  deliveryAmount?: number
  freeDeliveryPrice?: number
  freeDeliveryAmount?: number
  isCollect?: number
  /** 1: the member often orders there */
  isFrequently?: number
  limitMallFlag?: number
}

/** A store where mall goods are collected; here `distance` is in metres. */
export interface MallPickupStore extends StoreInfo {
  /** whether the wanted pieces can be collected today */
  hasStock?: boolean
}

/** A selectable day as the back end returns it. */
export interface DeliverySlotDay { dateStr: string, time: string, deliveryTimeList: string[] }

export interface StoreCommunityInfo {
  basicSetting?: { posterUrl?: string, guideSwitch?: number, guideTo?: number }
  guideQrCode?: string
  groupChatQrCode?: string
  groupSwitch?: number
  isAddGuider?: boolean
}
