/*
 * Checks how a tap on a day changes the chosen period, and how months are laid out for the
 * calendar.
 */
import { expect, it } from 'vitest'
import { monthsFrom, tapped } from './planCalendar'

it.each([
  ['begins a period', [], '2026-12-24', ['2026-12-24']],
  ['ends it', ['2026-12-24'], '2027-01-03', ['2026-12-24', '2027-01-03']],
  ['before its beginning begins anew', ['2026-12-24'], '2026-12-20', ['2026-12-20']],
  ['on the same day changes nothing', ['2026-12-24'], '2026-12-24', ['2026-12-24']],
  ['after its end begins anew', ['2026-12-24', '2027-01-03'], '2026-12-28', ['2026-12-28']],
])('a tap %s', (_, range, day, next) => expect(tapped(range, day)).toEqual(next))

it('lays out months whose weeks begin on Monday', () => {
  const months = monthsFrom('2026-12-31', 13)
  expect(months.map(({ name }) => name)).toEqual(expect.arrayContaining(['2026年12月', '2027年1月', '2027年12月']))
  // The range runs over two turns of the year, from December 2026 to December 2027.
  expect(months).toHaveLength(13)
  expect(months[2]).toMatchObject({ name: '2027年2月', column: 1, days: { 0: '2027-02-01', 27: '2027-02-28', length: 28 } })
  // 1 November 2026 is a Sunday, the last column when weeks begin on Monday.
  expect(monthsFrom('2026-11-05', 1)).toMatchObject([{ column: 7 }])
})
