/*
 * Checks until when points are valid and what their changes are called, at the edges: the turn of
 * 2023, month ends and leap years.
 */
import { expect, it } from 'vitest'
import { getCountDays, pointsLabel } from './points'

it.each([
  ['2022-12-31 23:59:59', '永久'],
  ['2023-01-01 00:00:00', '2025-1-31'],
  ['2023-05-10 09:00:00', '2025-5-31'],
  ['2024-02-29 09:00:00', '2026-2-28'],
  ['2026-02-03 09:00:00', '2028-2-29'],
])('points of %s are good until %s', (time, until) => expect(getCountDays(time)).toBe(until))

// An unchanged number counts as an increase; type 12 has no label.
it.each([
  [3, 100, 80, '积分扣减'],
  [3, 80, 80, '积分增加'],
  [5, 80, 60, '积分过期'],
  [98, 80, 60, '积分校正'],
  [12, 80, 60, ''],
])('a change of type %s from %d to %d is called %s', (businessType, beforeIntegral, afterIntegral, label) => {
  expect(pointsLabel({ businessType, beforeIntegral, afterIntegral, integral: 0, changeTime: '' })).toBe(label)
})
