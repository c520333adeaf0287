import type { ZqgPlan } from './subscription'

/** What the back end answers when an order, a repayment or a recharge is to be paid. */
export interface PayParams {
  orderSn: string
  appId: string
  nonceStr: string
  packageStr: string
  partnerId: string
  prepayId: string
  timeStamp: string
  paySign: string
  signType?: string
  /** the signed order text of Alipay */
  tradeNo: string
}

/** A goods line of a store order; money in fen. */
export interface OrderGoodsLine {
  goodsName: string
  goodsImgUrl: string
  price: number
  /** the price under a promotion; 0 or nothing without one */
  activityPrice?: number
  quantity: number
  specGroupItemName?: string
  attributeName?: string
  /** 0 plain, 4 time-limited discount, 9 full-minus, 90 set meal */
  groupType?: number
  /** the parts of a set meal */
  kvoOrderGoodsList?: Pick<OrderGoodsLine, 'goodsName' | 'specGroupItemName' | 'attributeName'>[]
  skuCode?: string
  goodsType?: number
}

/** A line of a coupon-pack, group-buy or gift-card order. */
export interface OrderGroupLine {
  goodsName: string
  price: number
  afterPrice?: number
  quantity: number
  /** 1 value card, 2 coupon-pack card */
  giftCardType?: number
  surfacePic?: string
  /** of a coupon pack: the pack; of a group-buy order: its activity, its group, and its goods as the activity and as a cart name it */
  activityId?: number
  gpId?: string
  goodsDetailId?: number
  goodsId?: number
  goodsImgUrl?: string
}

/** What the customer has said of an order; the stars go from 1 to 5. */
export interface OrderComment { orderComment?: string, compliance?: number, deliveryServer?: number, serviceAttritude?: number, picUrlList?: string }

/** An order as the back end returns it; money in fen, times as local texts YYYY-MM-DD HH:mm:ss. */
export interface OrderDetail {
  id?: number
  orderNo: string
  /** on a recharge that pays an order: the number of that order */
  productOrderNo?: string
  orderType: number
  orderStatus: number
  orderDeliverType?: number
  deliverStatus?: number
  /** what came of it when the money was asked back: 0 it is being decided, 1 it has gone back, 2 it was refused */
  refundStatus?: number
  turnDownReason?: string
  /** of a coupon pack: whether the money can be asked back, and until when its coupons are good, in words */
  ticketAllowRefund?: number
  maxDisabledDate?: string
  refuseStatus?: number
  isRefuse?: number
  refuseMoney?: number
  textTip?: string
  commentDTO?: OrderComment

  payType: number
  payTypeName?: string
  paymentList?: { payIdName: string, price: number }[]
  tradeNo?: string
  payTime?: string

  createTime: string
  deliveryTime?: string
  pickUpNumber?: string
  orderCount?: number
  cupCount?: number

  shopName: string
  shopCode: string
  /** the store's full code */
  shopCodeN?: string
  userId?: number
  storeTel?: string
  mobile?: string
  jlposxsdh?: string
  orderRemarks?: string

  addressProvince?: string
  addressBusiness?: string
  addressEstate?: string
  addressAddress?: string
  addressName?: string
  addressMobile?: string
  storeLongitude?: number
  storeLatitude?: number
  addressLongitude?: number
  addressLatitude?: number
  carrierDriverLongitude?: number
  carrierDriverLatitude?: number
  carrierDriverDistance?: number
  carrierDriverPhone?: string

  realTotalMoney: number
  /** pieces */
  totalAmount?: number
  couponFee?: number
  discountAmount?: number
  giftCardAmount?: number
  packingMoney?: number
  deliverMoney?: number
  couponBillNoList?: string[]

  kvoOrderGoodsList?: OrderGoodsLine[]
  detailGroupDTOList?: OrderGroupLine[]
}

/** What the map needs of an order; list entries and the order's own record both carry it. */
export interface RiderOrder {
  orderStatus: number
  deliverStatus?: number
  storeLongitude?: number
  storeLatitude?: number
  addressLongitude?: number
  addressLatitude?: number
  carrierDriverLongitude?: number
  carrierDriverLatitude?: number
  carrierDriverDistance?: number
}

/** An order as the lists show it: store orders, packs, cards and recharges, and mall orders. */
export interface OrderListItem {
  orderNo: string
  /** 2 is a mall order */
  orderFlag?: number
  orderType: number
  orderStatus: number
  orderDeliverType?: number
  deliverStatus?: number
  /** mall orders with a refund pending: the state before it */
  oldStatus?: number
  returnStatus?: number
  refundStatus?: number
  refuseStatus?: number
  childrenOrderStatus?: number
  planDetail?: ZqgPlan
  /** of a subscription, by its `status`: 3 can be collected */
  todayDeliveryPlan?: { status?: number }
  /** it was too old and paid back by itself */
  expiredAutoRefundFlag?: number
  /** what the warehouse has of a mall order */
  mallOrderSapSplitList?: { status: number }[]
  /** until when it is good, in words */
  maxDisabledDate?: string
  /** fen; the freight */
  expensesAmount?: number
  productOrderNo?: string
  shopName: string
  realTotalMoney: number
  totalAmount: number
  /** `saleType` 2: sold before it is there; `integral`: points that it cost */
  orderDetailDTOList?: { goodsImgUrl: string, goodsName: string, quantity?: number, specGroupItemName?: string, integral?: number, saleType?: number, refuseStatus?: number }[]
  commentDTO?: OrderComment
  mallOrderSapDeliveryRecordInfo?: { statusName?: string, shortDesc?: string }
  orderQueryDTO: RiderOrder & {
    id: number
    orderNo: string
    orderType: number
    orderDeliverType?: number
    payType: number
    giftCardAmount?: number
    createTime: string
    deliveryTime?: string
    pickUpNumber?: string
    storeTel?: string
    carrierDriverPhone?: string
    kvoOrderGoodsList?: { skuCode?: string, goodsType?: number, goodsName: string }[]
    detailGroupDTOList?: { surfacePic: string, goodsName: string }[]
  }
}

/** A line of the priced order; money in fen. */
export interface OrderPreviewLine {
  /** 0 plain, 4 time-limited discount, 9 full-minus; anything else is a set meal */
  goodsType: number
  goodsName: string
  picUrl: string
  price: number
  activityPrice?: number
  quantity: number
  skuCode?: string
  activityId?: number
  giftGoods?: number
  /** 90: a set meal */
  groupType?: number
  goodsGroupDTOList?: OrderPreviewPart[]
  specGroupItemList?: { itemValue: string }[]
  goodsAttributeValueList?: { attributeValue: string }[]
  marketTimeLimitDiscountVo?: { activityId: number, label?: string }[]
  marketFullMinusActivityVo?: { activityId: number, goodsMark?: string }[]
}

export type OrderPreviewPart = Pick<OrderPreviewLine, 'goodsName' | 'specGroupItemList' | 'goodsAttributeValueList'>

/** What the back end makes of an order before it is placed; money in fen. */
export interface OrderPreview {
  tips?: string
  payMultipleChoice?: string
  couponFee: number
  discountAmount: number
  giftCardAmount: number
  deliverMoney: number
  packingMoney: number
  /** 1: only the balance may pay */
  consumeType?: number
  /** pieces */
  totalAmount?: number
  totalMoney: number
  realTotalMoney: number
  phone?: string
  mixedPaymentMoney?: number
  paymentList?: { payId: number }[]
  orderGoodsDTOList?: OrderPreviewLine[]
}
