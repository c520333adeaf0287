/** A change of the balance; amounts in yuan. */
export interface BalanceTransaction {
  ORDERID: string
  STORE: string
  /** what it was, in words */
  DJMS: string
  /** spent; negative when it came back */
  XFJE: number | string
  /** put in; negative when it was paid out */
  CZJE: number | string
  /** name of the store or channel */
  BMMC: string
  /** YYYY-MM-DD HH:mm:ss */
  CONSUMEDATE: string
}

/** The sale behind a change of the balance; amounts in yuan. */
export interface BalanceOrderDetail {
  PRODUCTLIST?: { PRODUCT_NAME: string, UNIT_PRICE: number | string, QUANTITY: number | string }[]
  COUPONSLIST?: { PAR_VALUE: number | string }[]
  PAYMENTLIST?: { PAYMENT_METHOD: string, PAYMENT: number | string }[]
  STORE_NAME?: string
  CARDID?: string
  SALES_DATE?: string
}

/** An entry of the points log and the parts that it is made of. */
export interface PointsDetailEntry {
  integralTypeName: string
  integralType: number
  changeCount: number
  changeTime: string
  /** 1: its parts are named only when it is opened */
  orderOrRefundOrder?: number
  posOrderNo?: string
  detailList?: { integralTypeName: string, integralType: number, changeCount: number }[]
  /** the page's own mark: its parts are shown */
  showDetailFlag?: boolean
}

/** A prepaid card that is bound to the member. */
export interface FriendShipCard {
  cardId?: number | string
  cardNo: string
  /** yuan */
  balance?: number | string
  bingTime?: string
  /** 1: it can't pay in a store; 1: it can't pay online */
  scanningFreezing?: number
  inLineFreezing?: number
}

/** Money that went onto a friendship card or from it; amounts in yuan, without sign. */
export interface FriendShipCardRecord {
  recordNumber: string
  /** set: onto it */
  useBalanceType?: number | boolean
  useBalance: number | string
  createTime: string
  merBalance: number | string
}

/** What a phone hears when a store has charged its pay code. */
export interface PayResultPush {
  code: number | string
  data?: {
    orderNo?: string
    /** yuan */
    amount?: string
    shopName?: string
    /** "true": paid from the balance */
    flag?: string
    marketPayCouponVOS?: unknown[]
  }
}
