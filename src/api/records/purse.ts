/** A change of the balance; amounts in yuan. */
export interface BalanceTransaction {
  ORDERID: string
  STORE: string
  /** what it was, in words */
  DJMS: string
  /** spent; negative when it came back */
  XFJE: number
  /** put in; negative when it was paid out */
  CZJE: number
  /** name of the store or channel */
  BMMC: string
  /** YYYY-MM-DD HH:mm:ss */
  CONSUMEDATE: string
}

/** The sale behind a change of the balance; amounts in yuan. */
export interface BalanceOrderDetail {
  PRODUCTLIST?: { PRODUCT_NAME: string, UNIT_PRICE: number, QUANTITY: number }[]
  COUPONSLIST?: { PAR_VALUE: number }[]
  PAYMENTLIST?: { PAYMENT_METHOD: string, PAYMENT: number }[]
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
  cardId?: number
  cardNo: string
  /** yuan */
  balance?: number
  bingTime?: string
  /** 1: it can't pay in a store; 1: it can't pay online */
  scanningFreezing?: number
  inLineFreezing?: number
}

/** Money that went onto a friendship card or from it; amounts in yuan, without sign. */
export interface FriendShipCardRecord {
  recordNumber: string
  /** set: onto it */
  useBalanceType?: number
  useBalance: number
  createTime: string
  merBalance: number
}

/** What a phone hears when a store has charged its pay code. */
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
