/** What is sent to place and pay orders. Money in fen, times YYYY-MM-DD HH:mm:ss. */
import type { CollageCartLine } from './collage'
import type { MallPreviewLine } from './mallOrder'
import type { Options } from '@/api/endpoint'

type Code = number | string

/** The fields about payment. */
interface Paid {
  couponBillNoList: string[]
  payType: string
  /** ways to pay; a gift card comes first */
  payTypeList: string[]
}

export interface OrderRequest extends Paid, Options {
  giftCardId?: Code
  giftCardNo?: string
  giftCardAmount?: number
  /** the total that the customer was shown */
  realTotalMoney: number
  /** number of the friendship card that pays */
  uniqueId: string
  mobile?: string
  orderRemarks: string
  /** the store's short code */
  shopCode?: string
  shopName?: string
  deliveryTime: string | null
  addressId?: number
  platform: 'kvo-plus'
  promotionChannel?: string
}

/** A goods of a store, from its menu or a printed code. */
export interface OrderedLine {
  goodsId: Code
  quantity: number
  specGroupItemId?: string[]
  attributeId?: string[]
  activityId?: Code
  /** 4 time-limited, 9 full-minus, 90 set meal, 0 none */
  groupType?: number
  noDiscount?: boolean
  /** 1: can only be paid from the balance */
  consumeType?: Code
  giftGoods?: 1 | false
  isPackage?: 0 | 1
  /** only for a set meal: its parts */
  preGoodsGroupBOList?: { goodsId?: Code, specGroupItemId?: string[], attributeId?: string[], quantity: number, goodsType?: number }[]
}

export interface OrderCreateRequest extends OrderRequest {
  /** the back end expects the lines under two names */
  preCreateBoList: OrderedLine[]
  preGoodsBOList: OrderedLine[]
  /** "1" take-away, "2" dine-in, "3" delivery */
  orderType: string
  orderSource: '1'
  /** "0" dine-in, "1" any other */
  deliverType: '0' | '1'
  deliverMoney?: number
  /** 0 as soon as possible, 1 at the chosen time */
  preCreateOrder: 0 | 1
}

/** Opens a group that buys a coupon goods, or joins the one named by `gpId`. */
export interface CollageCreateRequest extends Paid, Options {
  preCreateBOList: CollageCartLine[]
  preGoodsBOList: CollageCartLine[]
  mobile?: string
  orderRemarks: string
  orderType: 5
  orderSource: '1'
  /** the total that the customer was shown */
  realTotalMoney: number
  shopCode: string
  shopName: string
  gpId?: string
  platform: 'kvo-plus'
}

export interface MallOrderCreateRequest extends OrderRequest {
  preGoodsBOList: MallPreviewLine[]
  /** 1 collected at a store, 3 delivered */
  orderType: 1 | 3
  /** for a delivery; a subscription sends `addressId` instead */
  mallAddressId?: number
  addressMobile: string
  integralFlag: number
  integral: number
  memberBuyFlag: number
  zqgOrderNo?: string
  /** only when buying in a group */
  clubTogetherId?: number
  clubGroupId?: string
  ladderId?: number
  openGroup?: 1
}

/** One payment that recharges the balance, which then pays the order. */
export interface RechargeAndPayRequest<T> {
  orderRequest: T
  rechargeRequest: Paid & { orderSource: 3, price: number }
}

export interface RechargeRequest extends Options {
  id: Code
  channel: Code
  couponBillNoList: string[]
  shopCode: string
  promotionChannel?: string
  orderSource: 4
  activityId: string
  activityRankId: Code
  activityWelfareIdList: number[]
  rechargeGray: 1
  sceneType?: '1'
  payType: number
}

/** An unpaid order to pay or cancel. */
export interface UnpaidRequest extends Options { orderNo: string }
export interface RepayRequest extends UnpaidRequest { payType: number }
