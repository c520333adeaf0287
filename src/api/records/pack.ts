import type { Options } from '@/api/endpoint'

/** One kind of coupon in a pack. */
export interface CouponInfo {
  couponsName: string
  couponType: number
  /** yuan, or the factor of a discount: 0.85 */
  faceValue?: number
  number?: number
  validDate?: string
  /** 2: given on top of the pack */
  type?: number
}

/** A pack as the list of a campaign shows it. */
export interface PackSummary {
  activityId: number
  cover?: string
  activityName: string
  /** yuan */
  marketPrice?: number
  linePrice?: number
}

/** A prepaid pack of coupons. Money in fen. */
export interface MarketTicketActivity {
  activityId: number
  activityName: string
  cover?: string
  imageUrlList?: string[]
  marketPrice: number
  linePrice?: number
  couponsList?: CouponInfo[]
  /** HTML */
  buyNotice?: string
  /** 2: its goods are collected in a store, by a pick-up plan */
  ticketSellType?: number
  /** 0 on sale, 1 ended, 2 sold out, 3 bought by this customer, 4 not started, 5 paused */
  salesStatus?: number
  /** `protocolContent`: HTML */
  protocol?: { protocolName?: string, protocolContent?: string }
}

/** The order of a coupon pack. */
export interface CouponOrderRequest extends Options {
  payType: string
  activityId: number
  outChannel: string
  promotionChannel?: string
  /** the store's short code */
  shopCode?: string
}

export interface RefundApplication extends Options {
  orderId: string
  returnType: 1
  refuseResult: 1
  returnStatus: 0
  oldStatus: 1
  refuseReasonType: number
  refuseReasonDesc: string
  refuseOriginator: 1
}

/** When and what the customer collects of a pack. Money in fen. */
export interface PickUpPlan {
  /** absent until a plan was saved */
  orderNo?: string
  goodsImgUrl?: string
  goodName?: string
  price?: number
  linePrice?: number
  realTotalMoney?: number
  quantity?: number
  pickUpGoods?: PickUpGoods[]
  /** 1 every day, 2 every second day, 3 at weekends, 4 every `customizeDays` days */
  pickUpMode?: number
  customizeDays?: number
  /** YYYY-MM-DD HH:mm:ss */
  pickUpTime?: string
  shopName?: string
}

export interface PickUpGoods { goodsCode: string, goodsName: string, stock?: number }

export interface PickUpPlanRequest extends Options {
  orderNo: string
  pickUpMode: number
  pickUpTime: string
  goodsCode: string
  goodsName: string
  customizeDays?: number
}
