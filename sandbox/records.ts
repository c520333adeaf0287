// What every domain of the sandbox knows of the others.

import type { MallOrder } from '../src/api/records/mallOrder'
import type { OrderDetail, OrderGoodsLine, OrderGroupLine, OrderListItem } from '../src/api/records/order'
import type { Store } from './stores/data'

/** A member; money in fen. Balance, points, growth and with it the level are read from the ledger, which alone changes them. */
export interface Member {
  id: number
  mobile: string
  nickName: string
  memberName?: string
  mailbox?: string
  regularAddress?: string
  headPortrait: string
  birthday: string
  gender: number
  /** null: no balance account yet */
  readonly balance: number | null
  readonly points: number
  /** of the last 365 days */
  readonly growth: number
  readonly level: number
  coupons: Coupon[]
  /** store codes */
  favourites: string[]
  appleId?: string
  wechatId?: string
  /** id of the distributor whose customer he is */
  distributor?: number
  /** what the registration said: store, campaign, inviter */
  registration?: Record<string, unknown>
}

/** What a coupon is worth and where it is good. */
export interface CouponKind {
  name: string
  /** 1 and 4 cash, 2 and 5 discount, 3 service, 6 exchange, 7 voucher */
  couponType: number
  /** fen, or percent paid for a discount */
  faceValue: number
  /** fen from which it can be used */
  from: number
  /** 0 or 4 in a store, 1 delivered, 2 a recharge, 3 the mall */
  scenario?: number
  /** of the mall: 1 by express, 2 picked up */
  deliveryType?: number
  /** names of the stores and goods that it is limited to */
  scope?: { store?: string, goods?: string }
  /** HH:mm-HH:mm of each day */
  hours?: string
  picture?: string
  explain?: string
  /** of the mall: the page on which it is used */
  url?: string
  fromGroupBuying?: boolean
}

/** A coupon of a member: held until an order uses it, and held again when that order comes to nothing. */
export interface Coupon extends CouponKind {
  billNo: string
  /** YYYY-MM-DD HH:mm:ss */
  validFrom?: string
  validTo: string
  receivedAt?: string
  /** number of the order that it was bought with */
  boughtWith?: string
  /** number of the order that used it */
  usedBy?: string
}

/** An order of any kind, with what the back end keeps to itself. Money in fen. */
export interface Order extends Omit<OrderDetail, 'kvoOrderGoodsList' | 'detailGroupDTOList'> {
  /** `integral`: points that all pieces of a line have cost */
  kvoOrderGoodsList: (OrderGoodsLine & { integral?: number })[]
  detailGroupDTOList: OrderGroupLine[]
  /** undefined: a guest's */
  memberId?: number
  store: Store
  /** of a delivery: where it goes, in GCJ-02 */
  address?: { longitude: number, latitude: number }
  /** fen that a payment app pays, where a friendship card pays the rest */
  byApp?: number
  /** SKUs that it holds */
  takes: { sku: number, pieces: number }[]
  /** what only a mall order has, by the names of its own record */
  mall?: Pick<OrderListItem, 'oldStatus' | 'mallOrderSapDeliveryRecordInfo'> & Pick<MallOrder, 'mallOrderSapDeliveryRecordInfo' | 'mallOrderExpressDeliveryDTOList'> & { /** of the plan of a subscription */ zqgOrderNo?: string, /** points that it cost */ integral?: number } & Record<string, unknown>
  /** of a recharge that pays an order: makes that order once it is paid */
  then?: () => Order
  /** when it came to its state and when it moves on by itself; nothing: it stays until somebody acts on it */
  course?: { since: number, until: number }
}
