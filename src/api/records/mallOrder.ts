/** Mall orders, and what the checkout shows before ordering. Times YYYY-MM-DD HH:mm:ss. */
import type { ClubTogetherPageInfo } from './clubTogether'
import type { OrderComment } from './order'
import type { ZqgPlan } from './subscription'

// --- the checkout; money in fen ---

/** A line with its prices; the fields that were sent come back unchanged. */
export interface MallPreviewLine {
  id?: number
  goodsId: number
  goodsName: string
  goodsPic?: string
  picUrl?: string
  goodsType: number
  skuId?: number
  skuCode: string
  skuName?: string
  skuTotalPrice?: number
  storeCode?: string
  storeName?: string
  saleType?: number
  removeTempGoodsFlag?: 0 | 1
  quantity: number

  price?: number
  salePrice?: number
  scribedPrice?: number
  activityPrice?: number
  /** set if there is a member price for the customer; `pointCost`: points on top of it */
  memberLevel?: number
  memberPrice?: number
  pointCost?: number
  /** points for an exchange */
  integral?: number
  pointsExchangeType?: number
  activityId?: number
  activityType?: number | string

  specGroupItemList?: { itemValue: string }[]
  activityGoodPolitelyVOSList?: { gifts?: MallCheckoutGift[] }[]
}

export interface MallCheckoutGift { goodsId: number, goodsName: string, specGroupItemString?: string, picUrl?: string }

/** A delivery address of the mall's or the stores' address book. */
export interface MallReceiver {
  id: number
  name?: string
  mobile?: string
  province?: string
  business?: string
  estate?: string
  address?: string
}

export interface MallOrderPreview {
  realTotalMoney: number
  couponFee?: number
  discountAmount?: number
  giftCardAmount?: number
  memberDiscountAmount?: number
  deliverMoney?: number
  /** points to pay */
  integral?: number
  /** address for express */
  mallAddress?: MallReceiver
  /** address for a subscription */
  address?: MallReceiver
  phone?: string
  shopName?: string
  /** 1: only the balance may pay */
  consumeType?: number
  /** what is left to pay with a payment app after a friendship card */
  mixedPaymentMoney?: number
  tips?: string
  payMultipleChoice?: string
  orderGoodsDTOList?: MallPreviewLine[]
}

/** The distance to the store, and the days on which goods can be collected. */
export interface MallPickUpDays {
  storeDistanceDTO?: { distance: number, storeName: string }
  /** `monthStr`: YYYY-MM, `date`: DD */
  mallDeliveryTimeDTOList?: { monthStr: string, deliveryTimeList?: { dateName: string, date: string }[] }[]
}

// --- the order; money in yuan, mostly as texts with "￥", unless said otherwise ---

export interface MallOrderLine {
  id: number
  goodsId?: number
  goodsName: string
  goodsImgUrl?: string
  /** 1 with variants, 2 a prepaid pack of coupons */
  goodsType?: number
  price?: number | string
  activityPrice?: number | string
  quantity: number
  integral?: number
  skuName?: string
  specGroupItemName?: string
  attributeName?: string
  gift?: number
  /** 2: a presale */
  saleType?: number
  /** 0 refund requested, 1 refunded */
  refuseStatus?: number
  /** 1: no longer sold */
  goodsIsDelete?: number
}

export interface MallOrderParcel {
  id: number
  logisticsName?: string
  logisticsNo?: string
  /** newest first */
  detailList?: { status?: number | string, time?: string, remark?: string }[]
  mallOrderExpressDeliveryDetailDTOList?: { id: number, goodsImgUrl?: string, quantity: number }[]
}

/** The transport of the goods to the store where they are collected. */
export interface StoreShipmentRecord {
  /** 1 to 4: on the way */
  status?: number
  /** position of the store, GCJ-02 */
  longitude?: number
  latitude?: number
  storeAddress?: string
  /** newest first; `status` 4: arrived at the store */
  detailList?: { id: number, status: number, statusName?: string, changeTime?: string, desc?: string }[]
}

export interface MallOrder {
  orderNo: string
  orderId: number | string
  /** 1 collected at a store, 3 delivered */
  orderType: number
  /** see `MallStatus` */
  orderStatus: number
  childrenOrderStatus?: number
  /** 1: a pack of coupons */
  goodsType?: number
  ticketAllowRefund?: number
  isCoupon?: number

  /** set while a refund of the whole order is pending */
  refuseStatus?: number
  /** 2 with a `turnDownReason`: the refund was refused */
  returnStatus?: number
  turnDownReason?: string
  refuseResult?: number
  refuseMoney?: number | string
  couponBillNoList?: string[]
  textTip?: string
  maxDisabledDate?: string
  commentDTO?: OrderComment

  createTime: string
  payTime?: string
  deliveryTime?: string

  /** yuan, without a sign */
  realTotalMoney?: number | string
  expensesAmount?: number | string
  discountAmount?: number | string
  couponFee?: number | string
  /** fen */
  packingMoney?: number
  giftCardAmount?: number
  paymentList?: { payIdName: string, price: number }[]
  integral?: number
  payType: number
  payTypeName?: string
  tradeNo?: string

  shopName?: string
  storeTel?: string
  mobile?: string
  addressName?: string
  addressMobile?: string
  addressProvince?: string
  addressCity?: string
  addressDistrict?: string
  addressAddress?: string
  orderRemarks?: string
  jlposxsdh?: string

  orderSkuDTOList?: MallOrderLine[]
  /** the warehouse's state of each line: 1 and 4 notified, 2 has the goods, 3 and -2 doesn't */
  mallOrderSapSplitList?: { status: number }[]
  mallOrderExpressDeliveryDTOList?: MallOrderParcel[]
  mallOrderSapDeliveryRecordInfo?: StoreShipmentRecord
  planDetail?: ZqgPlan
  clubTogetherPageInfo?: ClubTogetherPageInfo
}

/** For subscriptions only: fen that can be refunded, and the first and last delivery concerned. */
export interface RefundInfo { orderNo?: string, refuseMoney?: number, expensesAmount?: number, minTime?: string, maxTime?: string }

export interface RefundReason { code: number, name: string }

/** What the order's page passes to the refund page. */
export interface RefundHandover {
  orderNo?: string
  goodsList: (Partial<Omit<MallOrderLine, 'price'>> & Pick<MallOrderLine, 'goodsName'> & { expensesAmount?: number | string })[]
  /** refunds all lines; otherwise only the first */
  refundAll?: boolean
  realTotalMoney?: number | string
  expensesAmount?: number | string
}
