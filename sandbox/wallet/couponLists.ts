/*
 * Answers the query for a member's coupons, either the usable or the past ones, newest first.
 * `couponRecord` turns a coupon into the form for display, and `entriesOf` puts those with equal
 * records together before a page is cut out.
 */
import type * as couponApi from '../../src/api/coupon'
import type { Coupon } from './coupons'
import { get, pageOf } from '../backEnd'
import { clock, DAY } from '../clock'
import { pastCoupons, usableCoupons } from './coupons'

/**
 * Scenario 4 and a missing one count as 0, in a store.
 */
const scenarioOf = ({ scenario = 0 }: Coupon) => scenario === 4 ? 0 : scenario

/** 1 new, 2 about to expire, 3 used, 4 expired */
function labelOf({ usedBy, validTo, receivedAt = '' }: Coupon): number | undefined {
  // The first match wins: a coupon received yesterday that ends in 5 days is 2, not 1. Times are
  // compared as text, which works because their format sorts by time.
  if (usedBy) return 3
  if (validTo <= clock.text()) return 4
  if (validTo < clock.text(7 * DAY)) return 2
  return receivedAt > clock.text(-3 * DAY) ? 1 : undefined
}

/**
 * Leaves out the bill number, since it would make each record unique and prevent merging.
 */
export function couponRecord(coupon: Coupon) {
  return {
    couponId: coupon.name,
    name: coupon.name,
    couponType: coupon.couponType,
    faceValue: coupon.faceValue / 100,
    cardSurfaceUrlList: coupon.picture ? [coupon.picture] : [],
    whetherTiktokgroup: coupon.fromGroupBuying ? '1' : '0',
    validTime: `${coupon.validTo.slice(0, 10).replaceAll('-', '.')}到期`,
    enableDate: coupon.validFrom,
    timePeriodValid: coupon.hours,
    writeOffScenario: coupon.scenario ?? 0,
    deliveryType: coupon.deliveryType,
    useScopeList: coupon.scope ?? { store: '全部门店', goods: '' },
    url: coupon.url,
    couponLabel: labelOf(coupon),
    couponExplain: coupon.explain ?? `${coupon.from ? `实付满${coupon.from / 100}元可用，` : ''}每单限用一张，不与其他优惠同享，不找零、不兑现。`,
  }
}

/** Merges equal coupons into one entry with a `count`. */
function entriesOf(coupons: Coupon[]) {
  const entries = new Map<string, ReturnType<typeof couponRecord> & { couponBillNo: string, count: number }>()
  for (const coupon of coupons) {
    const record = couponRecord(coupon)
    // Only the day of `validTo` is in the record, so coupons that end at different hours of one
    // day can still merge.
    const key = JSON.stringify(record)
    const entry = entries.get(key)
    // The entry keeps the bill number of its first coupon, here the one granted last.
    if (entry) entry.count++
    else entries.set(key, { ...record, couponBillNo: coupon.billNo, count: 1 })
  }
  return [...entries.values()]
}

get<typeof couponApi.getCouponList>('/corvel/coupon/query2', ({ member, body }) => {
  // Both functions return a filtered copy, so `reverse` leaves the member's own list alone.
  const all = (Number(body.usable) ? usableCoupons : pastCoupons)(member).reverse()
  const of = (scenario: number) => all.filter(coupon => scenarioOf(coupon) === scenario)
  const wanted = body.writeOffScenario === undefined ? all : of(Number(body.writeOffScenario))
  return {
    list: pageOf(entriesOf(wanted), body).list,
    total: wanted.length,
    couponSum: { total: all.length, useInStore: of(0).length, takeawayOrder: of(1).length, rechargeGift: of(2).length, membershipGift: of(3).length },
  }
})
