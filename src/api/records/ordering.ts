/** What is sent to order something and to pay it. Money in fen, times YYYY-MM-DD HH:mm:ss. */
import type { CollageCartLine } from './collage'
import type { MallPreviewLine } from './mallOrder'
import type { Options } from '@/api/endpoint'

type Code = number | string

/** How it is paid. */
interface Paid {
  couponBillNoList: string[]
  payType: string
  /** a gift card pays first */
  payTypeList: string[]
}

export interface OrderRequest extends Paid, Options {
  giftCardId?: Code
  giftCardNo?: string
  giftCardAmount?: number
  /** as the customer has seen it */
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
  /** 1: paid from the balance only */
  consumeType?: Code
  giftGoods?: 1 | false
  isPackage?: 0 | 1
  /** of a set meal */
  preGoodsGroupBOList?: { goodsId?: Code, specGroupItemId?: string[], attributeId?: string[], quantity: number, goodsType?: number }[]
}

export interface OrderCreateRequest extends OrderRequest {
  /** both the same */
  preCreateBoList: OrderedLine[]
  preGoodsBOList: OrderedLine[]
  /** "1" take-away, "2" dine-in, "3" delivery */
  orderType: string
  orderSource: '1'
  /** "0" dine-in */
  deliverType: '0' | '1'
  deliverMoney?: number
  /** 0 as soon as possible, 1 at the chosen time */
  preCreateOrder: 0 | 1
}

/** Opens a group that buys a coupon goods, or with its `gpId` joins one. */
export interface CollageCreateRequest extends Paid, Options {
  preCreateBOList: CollageCartLine[]
  preGoodsBOList: CollageCartLine[]
  mobile?: string
  orderRemarks: string
  orderType: 5
  orderSource: '1'
  /** as the customer has seen it */
  realTotalMoney: number
  shopCode: string
  shopName?: string
  gpId?: string
  platform: 'kvo-plus'
}

export interface MallOrderCreateRequest extends OrderRequest {
  preGoodsBOList: MallPreviewLine[]
  /** 1 collected at a store, 3 delivered */
  orderType: 1 | 3
  /** of a delivery; that of a subscription is `addressId` */
  mallAddressId?: number
  addressMobile: string
  integralFlag: number
  integral: number
  memberBuyFlag: number
  zqgOrderNo?: string
  /** buying in a group */
  clubTogetherId?: number
  clubGroupId?: string
  ladderId?: number
  openGroup?: 1
}

/** One payment that fills the balance and lets it pay the order. */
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

/** An unpaid order that is paid after all, or given up. */
export interface UnpaidRequest extends Options { orderNo: string }
export interface RepayRequest extends UnpaidRequest { payType: number }
