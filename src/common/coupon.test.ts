import { expect, it } from 'vitest'
import { couponTypeName, faceText, periodText } from './coupon'

it.each([
  [2, 0.85, 'yuan', '8.5折'],
  [5, 80, 'fen', '8折'],
  [1, 5.5, 'yuan', '￥5.5'],
  [4, 1250, 'fen', '￥12.5'],
  [1, 0, 'yuan', ''],
] as const)('a coupon of type %s with %s in %s says %s', (type, value, scale, text) => {
  expect(faceText(type, value, scale)).toBe(text)
})

it.each([
  ['09:00-21:30', '上午9:00～下午9:30'],
  ['12:00-13:00', '上午12:00～下午1:00'],
  [undefined, '不限时段'],
])('%s reads %s', (period, text) => expect(periodText(period)).toBe(text))

it('names the types', () => {
  expect([1, 2, 3, 4, 5, 6, 7, 12].map(couponTypeName)).toEqual(['现金券', '折扣券', '服务券', '现金券', '折扣券', '兑换券', '代金券', '代金券'])
})
