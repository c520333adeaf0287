/*
 * Checks the rule for tapping a period, the layout of months, and the mounted calendar's idea of
 * today, which follows a clock that the last case sets by hand.
 */
import { afterEach, expect, it } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import { setClock } from '@/common/clock'
import { timeOf } from '@/common/date'
import { monthsFrom, tapped } from './planCalendar'
import PlanCalendar from './PlanCalendar.vue'

// The clock is shared by the whole module, so a time set in one case must not reach the next.
afterEach(() => setClock())

it.each([
  ['begins a period', [], '2026-12-24', ['2026-12-24']],
  ['ends it', ['2026-12-24'], '2027-01-03', ['2026-12-24', '2027-01-03']],
  ['before its beginning begins anew', ['2026-12-24'], '2026-12-20', ['2026-12-20']],
  ['on the same day changes nothing', ['2026-12-24'], '2026-12-24', ['2026-12-24']],
  ['after its end begins anew', ['2026-12-24', '2027-01-03'], '2026-12-28', ['2026-12-28']],
])('a tap %s', (_, range, day, next) => expect(tapped(range, day)).toEqual(next))

it('lays out months whose weeks begin on Monday', () => {
  const months = monthsFrom('2026-12-31', 13)
  // Thirteen months from December 2026 end with December 2027, so the year changes on the way.
  expect(months.map(({ name }) => name)).toEqual(expect.arrayContaining(['2026年12月', '2027年1月', '2027年12月']))
  expect(months).toHaveLength(13)
  expect(months[2]).toMatchObject({ name: '2027年2月', column: 1, days: { 0: '2027-02-01', 27: '2027-02-28', length: 28 } })
  // 1 November 2026 is a Sunday: `day()` gives 0, and (0 + 6) % 7 + 1 makes it column 7.
  expect(monthsFrom('2026-11-05', 1)).toMatchObject([{ column: 7 }])
})

it('marks the new day when a plan is looked at again after a night', async () => {
  setClock(timeOf('2026-12-31 23:59:00'))
  const days = shallowRef(['2026-12-31', '2027-01-01'])
  const root = document.createElement('div')
  createApp({ render: () => h(PlanCalendar, { days: days.value, readonly: true }) }).mount(root)
  const seen = () => [root.querySelector('h3')!.textContent, root.querySelector('.today')!.getAttribute('aria-label')]
  expect(seen()).toEqual(['2026年12月', '2026年12月31日 今日'])
  setClock(timeOf('2027-01-01 07:00:00'))
  // A `shallowRef` reacts only to a new value, so copying the array renders again with equal days.
  days.value = [...days.value]
  await nextTick()
  expect(seen()).toEqual(['2027年1月', '2027年1月1日 今日'])
})
