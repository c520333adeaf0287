import { chainYear, CHINA, now } from '@/common/clock'

interface LevelRow {
  full: string
  short: string
  /** yuan to pay from the balance within 365 days to reach the level */
  from: number
  /** yuan to pay from the balance, once reached, to keep the level */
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
 * The start of the member's last birthday (YYYY-MM-DD), in ms; it may be in the year before.
 * 29 February counts as 1 March in other years.
 */
export function lastBirthday(birthday: string, moment = now()): number | undefined {
  const [, month, day] = birthday.match(/^\d{4}-(\d{1,2})-(\d{1,2})/) ?? []
  if (!month || !day) return undefined
  const inYear = (year: number) => Date.UTC(year, Number(month) - 1, Number(day)) - CHINA
  const thisYear = inYear(chainYear(moment))
  return thisYear > moment ? inYear(chainYear(moment) - 1) : thisYear
}

/** Whether it is the birthday or one of the six days after it. */
export function isBirthdayWeek(birthday: string | undefined, moment = now()): boolean {
  const last = birthday ? lastBirthday(birthday, moment) : undefined
  return last !== undefined && moment - last < 7 * DAY
}
