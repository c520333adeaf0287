/*
 * Checks the names for numeric codes, and that unlisted codes, text or empty ones included, become
 * 其他.
 */
import { expect, it } from 'vitest'
import { payTypeName } from './payTypes'

it('names each way to pay in the records of orders', () => {
  const names = ['余额支付', '微信支付', '支付宝支付', '礼品卡支付', '礼品卡+微信', '礼品卡+支付宝']
  expect([1, 2, 3, 4, 5, 6].map(payTypeName)).toEqual(names)
  expect([10, 11, '12', ''].map(payTypeName)).toEqual(Array.from({ length: 4 }).fill('其他'))
})
