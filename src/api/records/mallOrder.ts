/** Orders of the mall, and what the checkout is told before there is one. Times YYYY-MM-DD HH:mm:ss. */
import type { ClubTogetherPageInfo } from './clubTogether'
import type { OrderComment } from './order'
import type { ZqgPlan } from './subscription'

// --- the checkout; money in fen ---

/** A line as the back end prices it; what was sent with it comes back. */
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
  /** there is a member price for the customer, which may ask points besides */
  memberLevel?: number
  memberPrice?: number
  pointCost?: number
  /** points of an exchange */
  integral?: number
  pointsExchangeType?: number
  activityId?: number
  activityType?: number | string

  specGroupItemList?: { itemValue: string }[]
  activityGoodPolitelyVOSList?: { gifts?: MallCheckoutGift[] }[]
}

export interface MallCheckoutGift { goodsId: number, goodsName: string, specGroupItemString?: string, picUrl?: string }

/** Where an order goes, of either address book. */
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
  /** points that it costs */
  integral?: number
  /** the express address, and that of a subscription */
  mallAddress?: MallReceiver
  address?: MallReceiver
  phone?: string
  shopName?: string
  /** 1: only the balance may pay */
  consumeType?: number
  /** what a payment app has to pay besides a friendship card */
  mixedPaymentMoney?: number
  tips?: string
  payMultipleChoice?: string
  orderGoodsDTOList?: MallPreviewLine[]
}

/** How far the store is, and on which days it hands goods out. */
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
  /** 0 a refund is asked for, 1 it is done */
  refuseStatus?: number
  /** 1: it isn't sold any more */
  goodsIsDelete?: number
}

export interface MallOrderParcel {
  id: number
  logisticsName?: string
  logisticsNo?: string
  /** the newest first */
  detailList?: { status?: number | string, time?: string, remark?: string }[]
  mallOrderExpressDeliveryDetailDTOList?: { id: number, goodsImgUrl?: string, quantity: number }[]
}

/** The way of the goods to the store at which they are collected. */
export interface StoreShipmentRecord {
  /** 1 to 4 while it is under way */
  status?: number
  /** of the store, in GCJ-02 */
  longitude?: number
  latitude?: number
  storeAddress?: string
  /** the newest first; status 4: it is at the store */
  detailList?: { id: number, status: number, statusName?: string, changeTime?: string, desc?: string }[]
}

export interface MallOrder {
  orderNo: string
  orderId: number | string
  /** 1 collected at a store, 3 delivered */
  orderType: number
  /** -2 and -1 closed, 0 unpaid, 1 paid, 2 on its way to the store, 3 there or sent, 4 completed, 5 a refund is asked for, 6 refunded; 20 a subscription that runs */
  orderStatus: number
  /** before a refund was asked for */
  oldStatus?: number
  childrenOrderStatus?: number
  /** 1: coupons */
  goodsType?: number
  ticketAllowRefund?: number
  isCoupon?: number

  /** set while a refund of the whole order is open */
  refuseStatus?: number
  /** 2 and a reason: it was refused */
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
  /** what the warehouse makes of each line: 1 and 4 has been told, 2 has it, 3 and -2 has none */
  mallOrderSapSplitList?: { status: number }[]
  mallOrderExpressDeliveryDTOList?: MallOrderParcel[]
  mallOrderSapDeliveryRecordInfo?: StoreShipmentRecord
  planDetail?: ZqgPlan
  clubTogetherPageInfo?: ClubTogetherPageInfo
}

/** Of a subscription only: what can still be refunded, in fen, and from which delivery on. */
export interface RefundInfo { orderNo?: string, refuseMoney?: number, expensesAmount?: number, minTime?: string, maxTime?: string }

export interface RefundReason { code: number, name: string }

/** What an order's page hands to the page that asks for the refund. */
export interface RefundHandover {
  orderNo?: string
  goodsList: (Partial<Omit<MallOrderLine, 'price'>> & Pick<MallOrderLine, 'goodsName'> & { expensesAmount?: number | string })[]
  /** everything, else the first line alone */
  refundAll?: boolean
  realTotalMoney?: number | string
  expensesAmount?: number | string
}
