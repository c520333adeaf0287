import type { Dayjs } from 'dayjs'

// eslint-disable-next-line no-restricted-imports
import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { CHINA, now } from './clock'

const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

// All days are kept in UTC, but show China's time, so that neither the phone's zone nor its summer time changes them.
dayjs.extend(utc)
dayjs.extend((_, { prototype }) => {
  prototype.valueOf = function () {
    return Date.UTC(this.year(), this.month(), this.date(), this.hour(), this.minute(), this.second(), this.millisecond()) - CHINA
  }
  // "s" is what dayjs itself asks for, to find the start of a day
  prototype.toDate = function (kind?: 's') { return new Date(this.valueOf() + (kind ? CHINA : 0)) }
})

/** A moment in China's time, from ms or from a text of the chain (YYYY-MM-DD HH:mm:ss); the default is now. */
export const chainTime = (moment: number | string = now()): Dayjs => dayjs.utc(typeof moment === 'number' ? moment + CHINA : moment.replace(/-/g, '/'))

/** ms; NaN for an empty text, since a record may have no time */
export const timeOf = (text = ''): number => chainTime(text).valueOf()
// rounds toward zero; `|| 0` turns -0 into 0, which would show a minus sign
const whole = (quotient: number) => Math.trunc(quotient) || 0

/** Today as YYYY-MM-DD; "time" adds the time, "start" and "end" are the bounds of a date picker. */
export function getDate(kind?: string): string {
  const today = chainTime()
  switch (kind) {
    case 'time': return today.format('YYYY-MM-DD HH:mm:ss')
    case 'start': return `${today.year() - 60}${today.format('-MM-DD')}`
    case 'end': return `${today.year() + 2}${today.format('-MM-DD')}`
    default: return today.format('YYYY-MM-DD')
  }
}

export const getDateAsync = async (kind?: string): Promise<string> => getDate(kind)

/** A moment some seconds later, without leading zeros: 2024-3-5 9:5:0. */
export const dateAdd = (text: string, seconds: number): string => chainTime(text).add(seconds, 'second').format('YYYY-M-D H:m:s')

/** The same day some months later, as YYYY-MM-DD; the 31st of a month that has 30 days is the 1st of the next. */
export function monthsLater(text: string, months: number): string {
  const day = chainTime(text)
  return day.date(1).add(months, 'month').add(day.date() - 1, 'day').format('YYYY-MM-DD')
}

/** The first and the last moment of a month YYYY-MM. */
export const monthBounds = (month: string): [start: string, end: string] => [
  `${month}-01 00:00:00`,
  chainTime(`${month}-01`).endOf('month').format('YYYY-MM-DD HH:mm:ss'),
]

/** A duration in ms split into hours (0 to 23), minutes and seconds. */
export function toHHmmss(duration: number) {
  return { hours: whole(duration % DAY / HOUR), minutes: whole(duration % HOUR / MINUTE), seconds: duration % MINUTE / SECOND }
}

export function toDDHHmmss(duration: number) {
  return { days: whole(duration / DAY), ...toHHmmss(duration) }
}

/** The time left until a moment; negative once it has passed. */
export function getCountdown(text: string) {
  const left = timeOf(text) - now()
  return { ...toDDHHmmss(left), seconds: whole(left % MINUTE / SECOND) }
}

/** Whether a moment, `days` later if given, has passed; false for a text that is no date. */
export const isOver = (text?: string, days = 0): boolean => timeOf(text) + days * DAY < now()

/** 2024年03月05日, from a text that begins with the date */
export const dayText = (text = ''): string => text.replace(/^(\d{4}).(\d\d).(\d\d).*/, '$1年$2月$3日')

/** The hour of a moment, with its day unless that is today: 12:30, 明天 12:30, 3月5日 12:30. */
export function hourText(text = ''): string {
  const [day, hour] = [text.slice(0, 10), text.slice(11, 16)]
  if (!hour || day === getDate()) return hour
  return `${day === chainTime().add(1, 'day').format('YYYY-MM-DD') ? '明天' : chainTime(text).format('M月D日')} ${hour}`
}

/** 03月05日 09:05:00 */
export const formatDateTime = (text: string): string => chainTime(text).format('MM月DD日 HH:mm:ss')

const MOMENT = /^\d{1,4}-\d{1,2}-\d{1,2} \d{1,2}:\d{1,2}:\d{1,2}$/

/** Whether a moment (default: now) lies between two others, bounds included. */
export function isInTimeRange(start: string, end: string, moment?: string): boolean {
  const [from, to, at] = [start, end, moment ?? getDate('time')].map(text => {
    const value = MOMENT.test(text) ? timeOf(text) : Number.NaN
    if (Number.isNaN(value)) throw new Error('无效的时间格式')
    return value
  }) as [number, number, number]
  return from <= at && at <= to
}
