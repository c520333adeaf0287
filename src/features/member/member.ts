import type { Dayjs } from 'dayjs'
import { now } from '@/common/clock'
import { chainTime } from '@/common/date'

interface LevelRow {
  full: string
  short: string
  /** yuan paid from the balance for goods within 365 days that lead to it */
  from: number
  /** yuan paid in this way since it was reached that keep it */
  keep?: number
}

/** The four levels of a member, by their number. */
export const MemberLevel: Partial<Record<number, LevelRow>> = {
  1: { full: 'Ossel粉会员', short: 'Ossel粉', from: 0 },
  2: { full: '银卡会员', short: '银卡', from: 1 },
  3: { full: '金卡会员', short: '金卡', from: 200, keep: 200 },
  4: { full: '黑金会员', short: '黑金', from: 500, keep: 500 },
}

export const levelName = (level: number | undefined): string => MemberLevel[Number(level)]?.full ?? ''

const DAY = 86400000

/**
 * The member's last birthday (YYYY-MM-DD) as the start of its day, not after today; around the
 * new year that is one of the year before. 29 February is kept on 1 March in other years.
 */
export function lastBirthday(birthday: string, moment = now()): Dayjs | undefined {
  const [, month, day] = birthday.match(/^\d{4}-(\d{1,2})-(\d{1,2})/) ?? []
  if (!month || !day) return undefined
  const today = chainTime(moment)
  const [thisYear, lastYear] = [today.year(), today.year() - 1].map(year => chainTime(`${year}-${month}-01`).add(Number(day) - 1, 'day'))
  return thisYear!.isAfter(today) ? lastYear : thisYear
}

/** From the birthday through the six days after it. */
export function isBirthdayWeek(birthday: string | undefined, moment = now()): boolean {
  const last = birthday ? lastBirthday(birthday, moment) : undefined
  return last !== undefined && moment - last.valueOf() < 7 * DAY
}
