/*
 * Checks `dayLabels` on short plans whose days are dated from 2026-12-01 on.
 */
import { expect, it } from 'vitest'
import { dayLabels } from './plan'

const plan = (deliveryType: number, ...days: [status: number, info?: string][]) =>
  ({ deliveryType, planList: days.map(([status, info], index) => ({ time: `2026-12-0${index + 1}`, status, info })) })

// Status 99 shows its `info` between the edges only: as first day of the second plan, '停送' gives
// way to a bare '开始'.
it.each([
  ['collected', plan(0, [4], [3], [99, '停送'], [5], [1]), ['开始\n(已提)', '待提', '停送', '', '结束\n(待提)']],
  ['brought', plan(1, [99, '停送'], [4], [2], [6]), ['开始', '已送', '待送', '结束']],
  ['of one day', plan(1, [1]), ['开始\n(待送)']],
  ['without days', { deliveryType: 1 }, []],
])('names the days of a plan that is %s', (_, given, labels) => expect(Object.values(dayLabels(given))).toEqual(labels))
