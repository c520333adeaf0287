import type { ZqgPlan } from './subscription'

/** The parameters for the payment app, for a new order, a repayment or a recharge. */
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
  /** price during a promotion; 0 or absent without one */
  activityPrice?: number
  quantity: number
  specGroupItemName?: string
  attributeName?: string
  /** 0 none, 4 time-limited discount, 9 full-minus, 90 set meal */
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
  /** id of the coupon pack, or of the group-buy activity */
  activityId?: number
  /** the group, in a group-buy order */
  gpId?: string
  /** id of the goods in the activity */
  goodsDetailId?: number
  /** id of the goods in a cart */
  goodsId?: number
  goodsImgUrl?: string
}

/** The customer's evaluation of an order; stars from 1 to 5. */
export interface OrderComment { orderComment?: string, compliance?: number, deliveryServer?: number, serviceAttritude?: number, picUrlList?: string }

/** An order as the back end returns it; money in fen, times as local texts YYYY-MM-DD HH:mm:ss. */
export interface OrderDetail {
  id?: number
  orderNo: string
  /** for a recharge that also pays an order: that order's number */
  productOrderNo?: string
  /** see `OrderKind` */
  orderType: number
  /** see `OrderStatus` */
  orderStatus: number
  /** 1 by an outside rider, 2 by the store */
  orderDeliverType?: number
  /** the outside rider: 1 and 2 not found yet, 3 on his way to the store, 4 there, 5 on his way to the customer, 6 has delivered */
  deliverStatus?: number
  /** 0 refund requested, 1 refunded, 2 refund refused */
  refundStatus?: number
  turnDownReason?: string
  /** for a coupon pack, 1: can be refunded */
  ticketAllowRefund?: number
  /** until when its coupons are valid, as a text to show */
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

/** The positions that the rider map shows; entries of the order lists and order records both have them. */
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

/** An entry of the order lists: store and mall orders, packs, cards and recharges. */
export interface OrderListItem {
  orderNo: string
  /** 2: a mall order */
  orderFlag?: number
  /** see `OrderKind` */
  orderType: number
  /** see `OrderStatus`, for a mall order `MallStatus` */
  orderStatus: number
  orderDeliverType?: number
  deliverStatus?: number
  /** for a mall order with a pending refund: its state before that */
  oldStatus?: number
  returnStatus?: number
  refundStatus?: number
  refuseStatus?: number
  childrenOrderStatus?: number
  planDetail?: ZqgPlan
  /** for a subscription: today's delivery; `status` 3: can be collected */
  todayDeliveryPlan?: { status?: number }
  /** 1: expired and refunded automatically */
  expiredAutoRefundFlag?: number
  /** the warehouse's state of each line of a mall order */
  mallOrderSapSplitList?: { status: number }[]
  /** until when it is valid, as a text to show */
  maxDisabledDate?: string
  /** freight in fen */
  expensesAmount?: number
  productOrderNo?: string
  shopName: string
  realTotalMoney: number
  totalAmount: number
  /** `saleType` 2: presale; `integral`: points paid */
  orderDetailDTOList?: {
    goodsImgUrl: string
    goodsName: string
    quantity?: number
    specGroupItemName?: string
    integral?: number
    saleType?: number
    refuseStatus?: number
  }[]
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
  /** 0 none, 4 time-limited discount, 9 full-minus; anything else is a set meal */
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

/** The prices of an order before it is placed; money in fen. */
export interface OrderPreview {
  tips?: string
  payMultipleChoice?: string
  couponFee: number
  discountAmount: number
  giftCardAmount: number
  deliverMoney: number
  packingMoney: number
  /** 1: can only be paid from the balance */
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
