import { chainTime } from '@/common/date'

interface CalendarMonth {
  name: string
  /** column of its first day, 1 for Monday */
  column: number
  /** YYYY-MM-DD */
  days: string[]
}

/** `count` months, beginning with that of `day`. */
export function monthsFrom(day: string, count: number): CalendarMonth[] {
  return Array.from({ length: count }, (_, index) => {
    const first = chainTime(day).startOf('month').add(index, 'month')
    return {
      name: first.format('YYYY年M月'),
      column: (first.day() + 6) % 7 + 1,
      days: Array.from({ length: first.daysInMonth() }, (_, past) => first.add(past, 'day').format('YYYY-MM-DD')),
    }
  })
}

/** The range after a tap on a day: the first tap starts it, the next one ends it; an earlier day starts it anew. */
export function tapped(range: string[], day: string): string[] {
  const [start] = range
  if (range.length !== 1 || day < start!) return [day]
  return day === start ? range : [start!, day]
}
