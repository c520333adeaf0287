/*
 * Checks the pure functions behind the level page with literal inputs, so no page, network or
 * storage is involved. Tables of cases cover benefit labels, coupon texts and button states;
 * separate tests cover hiding and ordering. The rows pin edge cases, so a changed rule shows up as
 * one failing row.
 */
import type { LevelEquity, PoolCoupon } from '@/api/records/level'
import { describe, expect, it } from 'vitest'
import { cardSize, claimState, topEquityList, validText, valueText } from './equity'

describe('the benefits of a level', () => {
  // The label names the lowest level above the member's that has the benefit: for level 2 with [1,
  // 4] that is 4. With [1, 2] at level 3 none is higher, so it stays empty.
  it.each([
    [1, { useLevel: [4, 3], minLevel: 3 }, '金卡解锁', false],
    [2, { useLevel: [1, 4], minLevel: 1 }, '黑金解锁', false],
    [3, { useLevel: [1, 2], minLevel: 1 }, '', false],
    [4, { useLevel: [3], minLevel: 3 }, '', false],
    [2, { useLevel: [2, 3], minLevel: 2 }, '', true],
    [1, { minLevel: 2 }, '银卡解锁', false],
  ])('say at level %i what a benefit of %o takes', (level, more, label, enjoyed) => {
    const equity: LevelEquity = { id: 1, name: '', show: true, ...more }
    expect(topEquityList(level, { equityList: [equity] })).toEqual([{ equity, label, enjoyed }])
  })

  it('leave out what is hidden from everybody, or from this member', () => {
    const equityList = [1, 2, 3].map(id => ({ id, name: '', minLevel: 1, show: id !== 2 }))
    // Id 2 falls to `show`, id 3 to the list under `level1`.
    expect(topEquityList(1, { equityList }, { level1: { disableEquityIdList: [3] } }).map(({ equity }) => equity.id)).toEqual([1])
  })
})

it('puts coupons in the order that the chain likes, under its names', () => {
  const coupon = (couponCode: string): PoolCoupon => ({ couponCode, couponReturn: { name: couponCode } })
  const pool = { level2: { equityInfo: { 9: { couponsInfo: { A: coupon('A'), B: coupon('B'), C: coupon('C') } } } } }
  const module = {
    moduleKey: '',
    moduleCode: '',
    equityCoupons: [{ equityPoolId: 9 }],
    list: [{ couponCode: 'B', couponName: '早餐券' }, { couponCode: 'X' }, { couponCode: 'A' }],
  }
  // B takes the module's name, X is skipped because the pool lacks it, A keeps its own name, and
  // unlisted C comes last.
  expect(cardSize(2, module, pool).map(({ couponReturn }) => couponReturn!.name)).toEqual(['早餐券', 'A', 'C'])
  expect(cardSize(3, module, pool)).toEqual([])
})

it.each([
  [{ couponType: 2, faceValue: 0.66 }, '6.6折'],
  [{ couponType: 5 }, '0.0折'],
  [{ couponType: 1, faceValue: 5.5 }, '¥5.5'],
  [{ couponType: 6 }, '优惠券'],
])('a coupon of %o is worth %s', (coupon, text) => expect(valueText(coupon)).toBe(text))

it.each([
  ['2024-06-01 00:00:00-2024-06-30 23:59:59', '06.01-06.30可用', '使用时间:06.01-06.30'],
  ['领取后生效', '领取后生效', '领取后生效'],
  [undefined, '', ''],
])('a coupon is good for %s', (time, text, alone) => expect([validText(time), validText(time, true)]).toEqual([text, alone]))

// A button can be disabled while still reading 领取: in the fourth row level 2 isn't in '3,4', in
// the last the total is unknown.
it.each([
  [{ residueCount: 1, totalCount: 1 }, 2, 2, '领取 (1/1)', false],
  [{ residueCount: 0, totalCount: 1 }, 2, 2, '已领 (0/1)', true],
  [{ residueCount: 1, totalCount: 1 }, 2, 3, '金卡专享', true],
  [{ residueCount: 1, totalCount: 1, matchingUserLevel: '3,4' }, 2, 2, '领取 (1/1)', true],
  [{ residueCount: 1 }, 2, 2, '领取 (1/)', true],
])('the button of %o says to level %i in the pool of %i: %s', (coupon, user, level, text, disabled) => {
  expect(claimState({ couponCode: '', ...coupon }, user, level)).toMatchObject({ text, disabled })
})
