/*
 * Checks the state, button, seats and closing time of a group against tables of fixed cases. The
 * clock stands still at 2024-05-01 10:00:00, which the countdown rows rely on, and `group` builds
 * the records for both seat tables.
 */
import type { GpbuyingUnionInfo } from '@/api/records/collage'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { timeOf } from '@/common/date'
import { endOf, leftUntil, missingIn, paidSeatsOf, seatsOf, standingOf } from './collageStanding'

beforeEach(() => vi.useFakeTimers({ now: timeOf('2024-05-01 10:00:00') }))
afterEach(() => vi.useRealTimers())

// `toEqual` treats a missing key and an undefined one alike, so the row without a status passes
// though its answer holds `text: undefined`. Status 8 is unknown too, but gives an empty text,
// which no longer means waiting.
it.each<[text: string | undefined, button: string, of: GpbuyingUnionInfo]>([
  [undefined, '邀请好友拼团', { pageButtonStatus: 0 }],
  [undefined, '立即参团', { pageButtonStatus: 1 }],
  ['您来晚了,拼团已成功', '重新开团', { pageButtonStatus: 2, marketGpbuying: { states: 2 } }],
  ['人数不足,拼团失败', '重新开团', { pageButtonStatus: 2, marketGpbuying: { states: 9 } }],
  ['', '重新开团', { pageButtonStatus: 2 }],
  ['恭喜你,拼团成功', '查看优惠券', { pageButtonStatus: 3 }],
  ['活动已结束', '返回首页', { pageButtonStatus: 4 }],
  ['', '仅限新用户', { pageButtonStatus: 5 }],
  ['', '返回首页', { pageButtonStatus: 8 }],
  [undefined, '返回首页', {}],
])('says “%s” and offers “%s”', (text, button, info) => expect(standingOf(info)).toEqual({ ...text !== undefined && { text }, button }))

const group = (gpPeoplenum: number, joined: number): GpbuyingUnionInfo => ({
  marketGpbuyingActivity: { gpPeoplenum },
  marketGpbuyingRecordReturnDTOList: Array.from({ length: joined }, (_, index) => ({ headPortrait: String(index) })),
})

// Of 8 places with 4 taken, two faces and min(2, 4) = 2 free places are shown; with 1 taken it is
// 4 - 1 = 3.
it.each([
  [4, 1, 1, false, 3],
  [5, 5, 5, false, 0],
  [8, 0, 0, true, 4],
  [8, 1, 1, true, 3],
  [8, 4, 2, true, 2],
  [8, 7, 2, true, 1],
  [10, 10, 10, false, 0],
  [12, 12, 9, true, 0],
])('of %i places with %i taken shows %i', (size, joined, shown, more, free) => {
  const seats = seatsOf(group(size, joined))
  expect([seats.shown.length, seats.more, seats.free]).toEqual([shown, more, free])
  expect(missingIn(group(size, joined))).toBe(size - joined)
})

// With 11 of 12 taken no free place is shown though one is left, since nine faces fill the row.
it.each([
  [9, 4, 4, false, 5],
  [12, 4, 4, true, 5],
  [12, 11, 9, true, 0],
])('the result of a payment shows of %i places with %i taken %i', (size, joined, shown, more, free) => {
  const seats = paidSeatsOf(group(size, joined))
  expect([seats.shown.length, seats.more, seats.free]).toEqual([shown, more, free])
})

// Registration plus 1 day, 2 hours and 30 minutes gives 12:30 on the next day; an activity that
// ends at 08:00 that day comes first.
it.each([
  ['2024-05-10 00:00:00', '2024-05-02 12:30:00', [1, 2, 30, 0]],
  ['2024-05-02 08:00:00', '2024-05-02 08:00:00', [0, 22, 0, 0]],
  ['2024-04-30 08:00:00', '2024-04-30 08:00:00', [0, 0, 0, 0]],
  [undefined, '2024-05-02 12:30:00', [1, 2, 30, 0]],
])('of an activity until %s closes at %s', (endTime, end, left) => {
  expect(endOf({ registerTime: '2024-05-01 10:00:00' }, { endTime, expireDay: 1, expireHour: 2, expireMin: 30 })).toBe(end)
  expect(leftUntil(end)).toEqual(left)
})
