/** A change of the balance; amounts in yuan. */
export interface BalanceTransaction {
  ORDERID: string
  STORE: string
  /** description */
  DJMS: string
  /** spent; negative: refunded */
  XFJE?: number
  /** recharged; negative: paid out */
  CZJE?: number
  /** name of the store or channel */
  BMMC: string
  /** YYYY-MM-DD HH:mm:ss */
  CONSUMEDATE: string
}

/** The purchase behind a change of the balance; amounts in yuan. */
export interface BalanceOrderDetail {
  PRODUCTLIST?: { PRODUCT_NAME: string, UNIT_PRICE: number, QUANTITY: number }[]
  COUPONSLIST?: { PAR_VALUE: number }[]
  PAYMENTLIST?: { PAYMENT_METHOD: string, PAYMENT: number }[]
  STORE_NAME?: string
  CARDID?: string
  SALES_DATE?: string
}

/** An entry of the points log. */
export interface PointsDetailEntry {
  integralTypeName: string
  integralType: number
  changeCount: number
  changeTime: string
  /** 1: its details are loaded when it is opened */
  orderOrRefundOrder?: number
  posOrderNo?: string
  detailList?: { integralTypeName: string, integralType: number, changeCount: number }[]
  /** set by the page: details are open */
  showDetailFlag?: boolean
}

/** A prepaid card that is bound to the member. */
export interface FriendShipCard {
  cardId?: number
  cardNo: string
  /** yuan */
  balance?: number
  bingTime?: string
  /** 1: can't pay in a store */
  scanningFreezing?: number
  /** 1: can't pay online */
  inLineFreezing?: number
}

/** A payment with a friendship card or a recharge of it; yuan, without sign. */
export interface FriendShipCardRecord {
  recordNumber: string
  /** set: a recharge */
  useBalanceType?: number
  useBalance: number
  createTime: string
  merBalance: number
}

/** Pushed to the phone when a store has charged the member's pay code. */
export interface PayResultPush {
  code: number
  data?: {
    orderNo?: string
    /** yuan */
    amount?: number
    shopName?: string
    /** "true": paid from the balance */
    flag?: string
    marketPayCouponVOS?: unknown[]
  }
}
