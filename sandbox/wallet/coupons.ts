import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import { memberById } from '../accounts'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { on } from '../events'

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

export const usableCoupons = (member: Member): Coupon[] => member.coupons.filter(({ usedBy, validTo }) => !usedBy && validTo > clock.text())

/** Used, or too old. */
export const pastCoupons = (member: Member): Coupon[] => member.coupons.filter(({ usedBy, validTo }) => usedBy || validTo <= clock.text())

export function grantCoupon(member: Member, coupon: Omit<Coupon, 'billNo' | 'usedBy'>): void {
  member.coupons.push({ receivedAt: clock.text(), ...coupon, billNo: `R${member.id}-${member.coupons.length}` })
}

export function isGoodNow({ validFrom = '', hours = '00:00-24:00' }: Coupon): boolean {
  const [start = '', end = ''] = hours.split('-')
  const time = clock.text().slice(11)
  return clock.text() >= validFrom && time >= `${start}:00` && time <= `${end}:00`
}

export function useCoupon(member: Member, billNo: string, orderNo: string): void {
  const coupon = usableCoupons(member).find(one => one.billNo === billNo) ?? refuse(500, '优惠券已使用或已过期')
  if (!isGoodNow(coupon)) refuse(500, '优惠券不在可用时间')
  coupon.usedBy = orderNo
}

/** What was good when an order was sent is its own, even if a recharge pays it later. */
export function keepFor({ memberId, orderNo }: Order, billNos: string[] = []): void {
  for (const coupon of memberById(memberId)?.coupons ?? []) {
    if (billNos.includes(coupon.billNo)) coupon.usedBy = orderNo
  }
}

/** What an order used can be used again. */
export function giveBack({ memberId, orderNo }: Pick<Order, 'memberId' | 'orderNo'>): void {
  for (const coupon of memberById(memberId)?.coupons ?? []) {
    if (coupon.usedBy === orderNo) coupon.usedBy = undefined
  }
}
on('orderClosed', giveBack)
