import { now } from './clock'

const levelNames: Record<number, string> = { 1: 'Ossel粉会员', 2: '银卡会员', 3: '金卡会员', 4: '黑金会员' }

export const levelName = (level: number | string | undefined): string => levelNames[Number(level)] ?? ''

const DAY = 86400000

/**
 * The member's last birthday (YYYY-MM-DD) as the start of a local day, not after today; around the
 * new year that is one of the year before. 29 February is kept on 1 March in other years.
 */
export function lastBirthday(birthday: string): Date | undefined {
  const [, month, day] = birthday.match(/^\d{4}-(\d{1,2})-(\d{1,2})/) ?? []
  if (!month || !day) return undefined
  const today = new Date(now())
  const thisYear = new Date(today.getFullYear(), Number(month) - 1, Number(day))
  return thisYear.getTime() <= today.getTime() ? thisYear : new Date(today.getFullYear() - 1, Number(month) - 1, Number(day))
}

/** From the birthday through the six days after it. */
export function isBirthdayWeek(birthday: string | undefined): boolean {
  const last = birthday ? lastBirthday(birthday) : undefined
  return last !== undefined && now() - last.getTime() < 7 * DAY
}
