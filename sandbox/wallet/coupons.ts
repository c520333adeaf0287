import type { Coupon, CouponKind, Member, Order } from '../records'
import { memberById } from '../accounts'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { on } from '../events'

export type { Coupon, CouponKind }

export const usableCoupons = (member: Member): Coupon[] => member.coupons.filter(({ usedBy, validTo }) => !usedBy && validTo > clock.text())

/** Used and expired coupons. */
export const pastCoupons = (member: Member): Coupon[] => member.coupons.filter(({ usedBy, validTo }) => usedBy || validTo <= clock.text())

export function grantCoupon(member: Member, coupon: Omit<Coupon, 'billNo' | 'usedBy'>): void {
  member.coupons.push({ receivedAt: clock.text(), ...coupon, billNo: `R${member.id}-${member.coupons.length}` })
}

export function isGoodNow({ validFrom = '', hours = '00:00-24:00' }: Coupon): boolean {
  const [start = '', end = ''] = hours.split('-')
  const time = clock.text().slice(11)
  const [begun, open] = [time >= `${start}:00`, time <= `${end}:00`]
  // the hours may go past midnight
  return clock.text() >= validFrom && (start > end ? begun || open : begun && open)
}

export function useCoupon(member: Member, billNo: string, orderNo: string): void {
  const coupon = usableCoupons(member).find(one => one.billNo === billNo) ?? refuse(500, '优惠券已使用或已过期')
  if (!isGoodNow(coupon)) refuse(500, '优惠券不在可用时间')
  coupon.usedBy = orderNo
}

/** Marks coupons as used by an order, also if a recharge pays it only later, when they may have expired. */
export function keepFor({ memberId, orderNo }: Order, billNos: string[] = []): void {
  for (const coupon of memberById(memberId)?.coupons ?? []) {
    if (billNos.includes(coupon.billNo)) coupon.usedBy = orderNo
  }
}

/** Makes the coupons of an order usable again. */
export function giveBack({ memberId, orderNo }: Pick<Order, 'memberId' | 'orderNo'>): void {
  for (const coupon of memberById(memberId)?.coupons ?? []) {
    if (coupon.usedBy === orderNo) coupon.usedBy = undefined
  }
}
on('orderClosed', giveBack)

export const couponsBought = ({ memberId, orderNo }: Order): Coupon[] =>
  (memberById(memberId)?.coupons ?? []).filter(({ boughtWith }) => boughtWith === orderNo)

/** Whether no coupon of a pack was used, since it is refunded as a whole. */
export const isUnused = (order: Order): boolean => couponsBought(order).every(({ usedBy }) => !usedBy)

on('orderClosed', order => {
  for (const coupon of couponsBought(order)) coupon.validTo = clock.text()
})
