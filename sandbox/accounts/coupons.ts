import type { Member } from '.'
import type { Order } from '../orders/order'
import { memberById } from '.'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { on } from '../events'

/** A coupon of a member: held until an order uses it, and held again when that order comes to nothing. */
export interface Coupon {
  billNo: string
  name: string
  /** 1 and 4 cash, 2 and 5 discount, 3 service, 6 exchange, 7 voucher */
  couponType: number
  /** fen, or percent paid for a discount */
  faceValue: number
  /** fen from which it can be used */
  from: number
  /** YYYY-MM-DD HH:mm:ss */
  validTo: string
  /** number of the order that used it */
  usedBy?: string
}

export const usableCoupons = (member: Member): Coupon[] => member.coupons.filter(({ usedBy, validTo }) => !usedBy && validTo > clock.text())

export function grantCoupon(member: Member, coupon: Omit<Coupon, 'billNo' | 'usedBy'>): void {
  member.coupons.push({ ...coupon, billNo: `R${member.id}-${member.coupons.length}` })
}

export function useCoupon(member: Member, billNo: string, orderNo: string): void {
  const coupon = usableCoupons(member).find(one => one.billNo === billNo) ?? refuse(500, '优惠券已使用或已过期')
  coupon.usedBy = orderNo
}

/** What an order used can be used again. */
export function giveBack({ memberId, orderNo }: Pick<Order, 'memberId' | 'orderNo'>): void {
  for (const coupon of memberById(memberId)?.coupons ?? []) {
    if (coupon.usedBy === orderNo) coupon.usedBy = undefined
  }
}
on('orderClosed', giveBack)
