import type { DeliveryAddress } from './address'
import type { MallDiscount } from './mall'
import type { StoreInfo } from './store'

/** Goods that are delivered or collected regularly. Days are YYYY-MM-DD, money is in fen. */

/** A goods that can be subscribed to. */
export interface ZqgSku {
  activityId: number
  goodsId: number
  goodsName: string
  goodsPic?: string
  price?: number
  /** only in lists */
  salePrice?: number
  scribedPrice?: number
  goodsType?: number
  /** 0 collected in a store, 1 delivered by a store */
  deliveryTypeList?: number[]
  /** only the first one is sold */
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

/** How long a subscription can run, and on which days. */
export interface ZqgConfig {
  deliveryIntervals?: { key: string, value: number }[]
  deliveryModelList?: { dayRule: string, name: string }[]
}

/** The result of a choice of days and pieces. */
export interface ZqgCount {
  minimumDeliveryQuantity?: number
  /** bottles in all */
  purchaseNum?: number
  firstDeliveryDay?: string
  deliveryPlanList?: string[]
  /** number of the saved plan */
  zqgOrderNo?: string
}

/** A delivery address, with the store that delivers subscriptions there. */
export interface ServedAddress extends DeliveryAddress {
  supportDelivery?: boolean
  zqgStoreStoreResult?: StoreInfo & { province?: string, city?: string, area?: string }
}

/** A place that isn't in the address book. */
export interface ServedPlace {
  city: string
  address: string
  /** name of the place, or its address without province, city and district */
  addressInfo: string
  shopCode?: string
  shopName?: string
  openTime?: string
  /** true: no store delivers subscriptions there */
  unshopFlag: boolean
}

/** The delivery plan of a subscription. */
export interface ZqgPlan {
  orderNo?: string
  activityId?: number
  /** number of deliveries */
  cycle?: number
  /** pieces in each delivery */
  deliveryNum?: number
  /** pieces not delivered yet */
  surplusNum?: number
  /** 0: collected in a store */
  deliveryType?: number
  deliveryTypeTxt?: string
  deliveryModel?: string
  /** 1 in the morning, 2 in the evening */
  deliveryTimeMode?: number
  startTime?: string
  endTime?: string
  firstDeliveryTime?: string
  /** set while a refund is pending */
  refuseStatus?: number
  shopInfo?: { shopId?: number, shopCode?: string, shortShopCode?: string, shopName?: string, shopAddress?: string, shopTimeSlot?: string }
  receiverInfo?: { receiverId?: number, receiverName?: string, receiverPhone?: string, receiverAddress?: string }
  /** `status`: 1 to 3 upcoming, 4 done, 5 refund requested, 6 refunded, 99 no delivery, as `info` says */
  planList?: { time: string, status: number, info?: string, deliveryNum?: number }[]
  /** `childrenOrderNo` is needed to confirm the receipt, `verificationCode` is shown in the store */
  todayDeliveryPlan?: { status: number, childrenOrderNo?: string, verificationCode?: string }
  latestDeliveryPlan?: { deliveryUser?: string, deliveryUserMobile?: string, deliveryTime?: string, imageUrl?: string }
  currentCycle?: number
  nextDeliveryTime?: string
}

/** Pieces collected in a store. */
export interface VerificationRecord {
  imageUrl?: string
  goodsName: string
  verificationNum: number
  verificationTime: string
  currentCycle: number
  totalCycle: number
}
