import type { Dayjs } from 'dayjs'
import { chainTime } from '../../src/common/date'
import { clock } from '../clock'

export const ruleNames = {
  EVERY_DAY: '每天',
  ONE_DAY: '单数日',
  TWO_DAY: '双数日',
  THREE_DAY: '逢3的倍数日',
  WEEKDAY: '工作日',
  SATURDAY: '每周六',
  SUNDAY: '每周日',
  WEEKEND: '每周末',
}
export type Rule = keyof typeof ruleNames

const inYear = (year: number, days: string) => days.split(' ').map(day => `${year}-${day}`)
/** Public holidays from Monday to Friday, and weekends that are working days. 2027 is a forecast. */
const holidays = [
  ...inYear(2026, '01-01 01-02 02-16 02-17 02-18 02-19 02-20 02-23 04-06 05-01 05-04 05-05 06-19 09-25 10-01 10-02 10-05 10-06 10-07'),
  ...inYear(2027, '01-01 02-05 02-08 02-09 02-10 02-11 04-05 05-03 05-04 06-09 09-15 10-01 10-04 10-05 10-06 10-07'),
]
const workingWeekends = [
  ...inYear(2026, '01-04 02-14 02-28 05-09 09-20 10-10'),
  ...inYear(2027, '01-31 02-14 05-08 09-26 10-09'),
]

const textOf = (day: Dayjs): string => day.format('YYYY-MM-DD')
export const today = (): string => clock.text().slice(0, 10)

const isWeekend = (day: Dayjs) => day.day() % 6 === 0
const kept: Record<Rule, (day: Dayjs) => boolean> = {
  EVERY_DAY: () => true,
  ONE_DAY: day => day.date() % 2 === 1,
  TWO_DAY: day => day.date() % 2 === 0,
  THREE_DAY: day => day.date() % 3 === 0,
  WEEKDAY: day => isWeekend(day) ? workingWeekends.includes(textOf(day)) : !holidays.includes(textOf(day)),
  SATURDAY: day => day.day() === 6,
  SUNDAY: day => day.day() === 0,
  WEEKEND: isWeekend,
}

const inDays = (count: number) => textOf(chainTime(clock.now()).add(count, 'day'))
/** The first day that can be ordered or changed, since the milk needs two days. */
export const firstPossible = (): string => inDays(2)

/** The days of a rule within `count` days, beginning with `from`. */
export function daysOf(rule: Rule, from: string, count: number): string[] {
  const start = chainTime(from)
  return Array.from({ length: count }, (_, index) => start.add(index, 'day')).filter(kept[rule]).map(textOf)
}

/** The next `count` possible days of a rule after all `others`. */
export function daysAfter(rule: Rule, others: string[], count: number): string[] {
  const last = [...others, inDays(1)].sort().at(-1)
  // every rule has at least one day in ten
  return daysOf(rule, textOf(chainTime(last).add(1, 'day')), count * 10 + 10).slice(0, count)
}

interface Choice { deliveryRule?: Rule, cycle?: unknown, startTime?: string, endTime?: string }

/** The days of a choice, by length or by first and last day; without either, all possible days of a year. */
export function chosenDays({ deliveryRule, cycle, startTime, endTime }: Choice): string[] {
  const rule = deliveryRule || 'EVERY_DAY'
  const first = firstPossible()
  if (cycle) return daysOf(rule, first, Number(cycle))
  const year = daysOf(rule, first, 365)
  return startTime && endTime ? year.filter(day => startTime <= day && day <= endTime) : year
}
