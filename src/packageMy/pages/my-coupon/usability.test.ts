/*
 * Checks the text that tells why a coupon can't be used now, where an empty text means that it
 * can.
 */
import { expect, it } from 'vitest'
import { canotUseText } from './usability'

const hours = '08:00-22:00'

// Both ends of the daily hours count as inside. A start at 23:10 is past 22:00, so the text names
// 08:00 of the next day, here in the next month.
it.each([
  [undefined, hours, '2024-04-30 21:59:59', ''],
  [undefined, hours, '2024-04-30 22:00:00', ''],
  [undefined, hours, '2024-04-30 22:00:01', '不在使用时段，08:00-22:00可用'],
  [undefined, hours, '2024-04-30 07:59:59', '不在使用时段，08:00-22:00可用'],
  [undefined, undefined, '2024-04-30 03:00:00', ''],
  ['2024-05-01 06:30:00', hours, '2024-04-30 12:00:00', '未到可用时间，2024.05.01 08:00可用'],
  ['2024-05-31 23:10:00', hours, '2024-04-30 12:00:00', '未到可用时间，2024.06.01 08:00可用'],
  ['2024-05-01 09:15:00', hours, '2024-04-30 12:00:00', '未到可用时间，2024.05.01 09:15可用'],
  ['2024-05-01 09:15:00', undefined, '2024-04-30 12:00:00', '未到可用时间，2024.05.01 09:15可用'],
  ['2024-05-01 09:15:00', undefined, '2024-05-01 09:15:00', ''],
])('a coupon from %s, daily %s, at %s: %s', (enableDate, timePeriodValid, now, text) => {
  expect(canotUseText({ enableDate, timePeriodValid }, now)).toBe(text)
})
