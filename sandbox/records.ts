// Records that several domains of the sandbox use.

import type { MallOrder } from '../src/api/records/mallOrder'
import type { OrderDetail, OrderGoodsLine, OrderGroupLine, OrderListItem } from '../src/api/records/order'
import type { Store } from './stores/data'

/** A member; money in fen. Balance, points, growth and level are calculated from the ledger. */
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
  /** codes of the stores */
  favourites: string[]
  appleId?: string
  wechatId?: string
  /** id of the distributor whose customer he is */
  distributor?: number
  /** the fields of the registration: store, campaign, inviter */
  registration?: Record<string, unknown>
}

/** The value of a coupon, and where it can be used. */
export interface CouponKind {
  name: string
  /** 1 and 4 cash, 2 and 5 discount, 3 service, 6 exchange, 7 voucher */
  couponType: number
  /** fen, or percent paid for a discount */
  faceValue: number
  /** fen from which it can be used */
  from: number
  /** used: 0 and 4 in a store, 1 for a delivery, 2 for a recharge, 3 in the mall */
  scenario?: number
  /** for the mall: 1 by express, 2 collected */
  deliveryType?: number
  /** names of the only stores and goods that it can be used for */
  scope?: { store?: string, goods?: string }
  /** HH:mm-HH:mm; hours in which it can be used each day */
  hours?: string
  picture?: string
  explain?: string
  /** page on which a mall coupon is used */
  url?: string
  fromGroupBuying?: boolean
}

/** A member's coupon. `usedBy` is cleared when the order that used it is closed. */
export interface Coupon extends CouponKind {
  billNo: string
  /** YYYY-MM-DD HH:mm:ss */
  validFrom?: string
  validTo: string
  receivedAt?: string
  /** number of the order with which it was bought */
  boughtWith?: string
  /** number of the order that has used it */
  usedBy?: string
}

/** An order of any kind, with fields that the app never gets. Money in fen. */
export interface Order extends Omit<OrderDetail, 'kvoOrderGoodsList' | 'detailGroupDTOList'> {
  /** `integral`: points for all pieces of a line */
  kvoOrderGoodsList: (OrderGoodsLine & { integral?: number })[]
  detailGroupDTOList: OrderGroupLine[]
  /** undefined: a guest's order */
  memberId?: number
  store: Store
  /** position of a delivery's address, GCJ-02 */
  address?: { longitude: number, latitude: number }
  /** fen paid by a payment app after a friendship card */
  byApp?: number
  /** the stock that it has taken */
  takes: { sku: number, pieces: number }[]
  /** only for a mall order: extra fields of its record */
  mall?: Pick<OrderListItem, 'oldStatus' | 'mallOrderSapDeliveryRecordInfo'>
    & Pick<MallOrder, 'mallOrderSapDeliveryRecordInfo' | 'mallOrderExpressDeliveryDTOList'> & {
      /** of the plan of a subscription */ zqgOrderNo?: string
      /** points that it cost */ integral?: number
    } & Record<string, unknown>
  /** only for a recharge that pays an order: creates that order after the payment */
  then?: () => Order
  /** when its present state began, and when it changes by itself; undefined: it doesn't */
  course?: { since: number, until: number }
}
