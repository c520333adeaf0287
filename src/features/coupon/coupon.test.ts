/*
 * Pins the exact texts for a coupon's face value, terms and type name, mostly through tables of
 * inputs and expected results.
 */
import { expect, it } from 'vitest'
import { couponLines, couponTypeName, faceText } from './coupon'

// The figure is rounded, then trailing zeros go: 0.7 becomes 7.00 and reads 7折, while 0.888 with
// one decimal gives 8.9折.
it.each([
  [2, 0.85, 'yuan', 2, '8.5折'],
  [2, 0.888, 'yuan', 2, '8.88折'],
  [2, 0.888, 'yuan', 1, '8.9折'],
  [2, 0.7, 'yuan', 2, '7折'],
  [5, 80, 'fen', 2, '8折'],
  [1, 5.5, 'yuan', 2, '￥5.5'],
  [4, 1250, 'fen', 2, '￥12.5'],
  [1, 0, 'yuan', 2, ''],
] as const)('a coupon of type %s with %s in %s and %d decimals says %s', (type, value, scale, decimals, text) => {
  expect(faceText(type, value, scale, decimals)).toBe(text)
})

// The last two rows differ only in `useScopeList`: without it the scope line is dropped, even for
// a mall coupon with a `deliveryType`.
it.each([
  [{ validTime: '永久有效' }, ['有效期：永久有效', '使用时段：不限时段']],
  [{ timePeriodValid: '09:00-21:30' }, ['有效期：', '使用时段：上午9:00～下午9:30']],
  [{ timePeriodValid: '12:00-13:00', useScopeList: { store: '全部门店', goods: '鲜奶' } }, ['有效期：', '使用范围：全部门店｜鲜奶', '使用时段：上午12:00～下午1:00']],
  [{ writeOffScenario: 3, deliveryType: 2, useScopeList: { store: '全部门店' } }, ['有效期：', '使用范围：限到店自提商品', '使用时段：不限时段']],
  [{ writeOffScenario: 3, deliveryType: 2 }, ['有效期：', '使用时段：不限时段']],
])('the terms %j read %j', (coupon, lines) => expect(couponLines(coupon)).toEqual(lines))

it('names the types', () => {
  // `map` also passes the index, so a second parameter on `couponTypeName` would receive it here.
  expect([1, 2, 3, 4, 5, 6, 7, 12].map(couponTypeName)).toEqual(['现金券', '折扣券', '服务券', '现金券', '折扣券', '兑换券', '代金券', '代金券'])
})
