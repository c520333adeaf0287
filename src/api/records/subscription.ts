import type { DeliveryAddress } from './address'
import type { MallDiscount } from './mall'
import type { StoreInfo } from './store'

/** Goods that are brought or collected again and again. Days are YYYY-MM-DD, money is in fen. */

/** A goods that can be subscribed to. */
export interface ZqgSku {
  activityId: number
  goodsId: number
  goodsName: string
  goodsPic?: string
  price?: number
  /** in lists */
  salePrice?: number
  scribedPrice?: number
  goodsType?: number
  /** 0 collected at a store, 1 brought by one */
  deliveryTypeList?: number[]
  /** only the first is sold */
  goodsSkuInfoList?: {
    id: number
    goodsId: number
    picUrl?: string
    price?: number
    scribedPrice?: number
    skuName?: string
    skuCode?: string
    timeLimitDiscountMallVOList?: MallDiscount[]
  }[]
}

/** What can be chosen: how long it runs, and on which days. */
export interface ZqgConfig {
  deliveryIntervals?: { key: string, value: number }[]
  deliveryModelList?: { dayRule: string, name: string }[]
}

/** What a choice comes to. */
export interface ZqgCount {
  minimumDeliveryQuantity?: number
  /** bottles in all */
  purchaseNum?: number
  firstDeliveryDay?: string
  deliveryPlanList?: string[]
  /** number of the plan, once it is saved */
  zqgOrderNo?: string
}

/** A delivery address, with the store that would bring a subscription there. */
export interface ServedAddress extends DeliveryAddress {
  supportDelivery?: boolean
  zqgStoreStoreResult?: StoreInfo & { province?: string, city?: string, area?: string }
}

/** A place that isn't in the address book. */
export interface ServedPlace {
  city: string
  address: string
  /** how it is called, or what stands after province, city and district */
  addressInfo: string
  shopCode?: string
  shopName?: string
  openTime?: string
  /** no store brings a subscription there */
  unshopFlag: boolean
}

/** The deliveries of a subscription. */
export interface ZqgPlan {
  orderNo?: string
  activityId?: number
  /** deliveries in all, and pieces in each */
  cycle?: number
  deliveryNum?: number
  /** pieces still to come */
  surplusNum?: number
  /** 0: picked up */
  deliveryType?: number
  deliveryTypeTxt?: string
  deliveryModel?: string
  /** 1 in the morning, 2 in the evening */
  deliveryTimeMode?: number
  startTime?: string
  endTime?: string
  firstDeliveryTime?: string
  /** set while a refund is open */
  refuseStatus?: number
  shopInfo?: { shopId?: number, shopCode?: string, shortShopCode?: string, shopName?: string, shopAddress?: string, shopTimeSlot?: string }
  receiverInfo?: { receiverId?: number, receiverName?: string, receiverPhone?: string, receiverAddress?: string }
  /** status 1 to 3 to come, 4 done, 5 its refund is asked for, 6 refunded, 99 see `info` */
  planList?: { time: string, status: number, info?: string, deliveryNum?: number }[]
  /** its own order number confirms the receipt, its code is shown at the store */
  todayDeliveryPlan?: { status: number, childrenOrderNo?: string, verificationCode?: string }
  latestDeliveryPlan?: { deliveryUser?: string, deliveryUserMobile?: string, deliveryTime?: string, imageUrl?: string }
  currentCycle?: number
  nextDeliveryTime?: string
}

/** Bottles that were collected at a store. */
export interface VerificationRecord {
  imageUrl?: string
  goodsName: string
  verificationNum: number
  verificationTime: string
  currentCycle: number
  totalCycle: number
}
