import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { setClock } from './clock'
import { chainTime, dateAdd, formatDateTime, getCountdown, getDate, hourText, isInTimeRange, isOver, timeOf, toDDHHmmss, toHHmmss } from './date'

beforeEach(() => setClock(timeOf('2024-03-05 09:05:00.500')))
afterEach(() => setClock())

it.each([
  ['time', '2024-03-05 09:05:00'],
  ['start', '1964-03-05'],
  ['end', '2026-03-05'],
  [undefined, '2024-03-05'],
])('today as %s', (kind, text) => expect(getDate(kind)).toBe(text))

// on some of these days clocks change where the phone is
it.each(['2026-01-05 08:00:00', '2026-03-08 02:30:00', '2026-07-05 00:10:00', '2026-11-01 09:00:00'])('%s is a time in China', text => {
  const moment = Date.parse(`${text.replace(' ', 'T')}+08:00`)
  expect(timeOf(text)).toBe(moment)
  expect(chainTime(moment).format('YYYY-MM-DD HH:mm:ss')).toBe(text)
  expect(chainTime(moment).startOf('day').valueOf()).toBe(Date.parse(`${text.slice(0, 10)}T00:00+08:00`))
  expect(chainTime(text).add(1, 'day').valueOf()).toBe(moment + 86400000)
})

it('adds seconds and writes moments', () => {
  expect(dateAdd('2024-03-05 09:04:30', 30)).toBe('2024-3-5 9:5:0')
  expect(dateAdd('2024-02-29 23:59:30', 60)).toBe('2024-3-1 0:0:30')
  expect(formatDateTime('2024-03-05 09:05:00')).toBe('03月05日 09:05:00')
})

it.each([
  ['2024-03-05 12:30:00', '12:30'],
  ['2024-03-06 00:05:00', '明天 00:05'],
  ['2024-03-04 12:30:00', '3月4日 12:30'],
  ['2024-03-07 12:30:00', '3月7日 12:30'],
  [undefined, ''],
])('reads %s as “%s”', (moment, text) => expect(hourText(moment)).toBe(text))

it.each([
  [3723500, { days: 0, hours: 1, minutes: 2, seconds: 3.5 }],
  [25 * 3600000, { days: 1, hours: 1, minutes: 0, seconds: 0 }],
  [1, { days: 0, hours: 0, minutes: 0, seconds: 0.001 }],
])('splits %d ms', (duration, { days, ...rest }) => {
  expect(toHHmmss(duration)).toEqual(rest)
  expect(toDDHHmmss(duration)).toEqual({ days, ...rest })
})

it.each([
  ['2024-03-07 10:06:02', { days: 2, hours: 1, minutes: 1, seconds: 1 }],
  ['2024-03-05 07:35:00', { days: 0, hours: -1, minutes: -30, seconds: 0 }],
])('counts down to %s', (moment, left) => expect(getCountdown(moment)).toEqual(left))

it.each([
  ['2024-03-05 09:00:00', '2024-03-05 10:00:00', undefined, true],
  ['2024-03-05 09:06:00', '2024-03-05 10:00:00', undefined, false],
  ['2024-03-05 08:00:00', '2024-03-05 09:00:00', '2024-03-05 09:00:00', true],
  ['2024-03-05 08:00:00', '2024-03-05 09:00:00', '2024-03-05 09:00:01', false],
])('from %s to %s lies %s: %s', (start, end, moment, inside) => expect(isInTimeRange(start, end, moment)).toBe(inside))

it.each(['2024-03-05', '2024-03-05 nine', ''])('refuses “%s” as a bound', text => {
  expect(() => isInTimeRange('2024-03-05 08:00:00', text)).toThrow('无效的时间格式')
})

it('a record without an end is never over, even while the clock moves on', () => {
  setClock()
  let moment = timeOf('2024-03-05 09:05:00')
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => moment++)
  try {
    expect([undefined, '', '2024-03-05', '2024-03-06'].map(text => isOver(text))).toEqual([false, false, true, false])
    expect(isOver('2024-03-04', 2)).toBe(false)
  } finally {
    clock.mockRestore()
  }
})
