/*
 * Checks which label a prize record gets and whether it can be claimed, for known kinds of prize,
 * half-filled addresses and a kind that has no rule.
 */
import type { PrizeRecord } from '@/api/records/lottery'
import { expect, it } from 'vitest'
import { actionOf } from './prizeRecord'

const address = { addressName: '阿树', addressCity: '杭州市', addressMobile: '13800000002', addressProvince: '浙江省' }

// The prize to be collected carries a full address on purpose: with receive type 1 the label stays
// that of a claim, whatever the address says.
it.each<[string, Partial<PrizeRecord>, label: string | undefined, claims?: boolean]>([
  ['a coupon', { prizeType: 1 }, '已到账'],
  ['points', { prizeType: 3, receivingStatus: 1 }, '已到账'],
  ['points that failed', { prizeType: 3, receivingStatus: 0 }, '发放失败', true],
  ['points of which nobody knows', { prizeType: 3 }, undefined],
  ['a thing to be collected', { prizeType: 2, receiveType: 1, ...address }, '领取奖品', true],
  ['a thing without an address', { prizeType: 2, receiveType: 2 }, '领取奖品', true],
  ['one with half an address', { prizeType: 2, receiveType: 2, addressName: '阿树' }, '领取奖品', true],
  ['one with an address', { prizeType: 2, receiveType: 2, ...address }, '查看地址', true],
  ['one under way', { prizeType: 2, receiveType: 2, logisticsNo: 'CJ1', ...address }, '查看快递', true],
  ['something new', { prizeType: 9, receiveType: 1 }, undefined],
])('offers for %s what can be done', (_, record, label, claims = false) => {
  const action = actionOf(record as PrizeRecord)
  // `!!` turns a missing `claims` into false, the default for a row that names none.
  expect([action?.label, !!action?.claims]).toEqual([label, claims])
})
