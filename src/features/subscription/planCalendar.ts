import { chainTime } from '@/common/date'

interface CalendarMonth {
  name: string
  /** where its first day stands in a week that begins on Monday, from 1 */
  column: number
  /** YYYY-MM-DD */
  days: string[]
}

/** So many months, from that of a day on. */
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

/** The period after a tap on a day: one tap begins it, the next ends it, unless that day comes before. */
export function tapped(range: string[], day: string): string[] {
  const [start] = range
  if (range.length !== 1 || day < start!) return [day]
  return day === start ? range : [start!, day]
}
