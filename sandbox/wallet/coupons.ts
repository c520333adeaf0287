import type { Coupon, CouponKind, Member, Order } from '../records'
import { memberById } from '../accounts'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { on } from '../events'

export type { Coupon, CouponKind }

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

export const couponsBought = ({ memberId, orderNo }: Order): Coupon[] => (memberById(memberId)?.coupons ?? []).filter(({ boughtWith }) => boughtWith === orderNo)

/** Whether all that came with a pack is still there; it goes back as a whole. */
export const isUnused = (order: Order): boolean => couponsBought(order).every(({ usedBy }) => !usedBy)

on('orderClosed', order => {
  for (const coupon of couponsBought(order)) coupon.validTo = clock.text()
})
