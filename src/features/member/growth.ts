import type { UserLevelInfo } from '@/api/records/level'
import { getDate, monthsLater } from '@/common/date'
import { MemberLevel } from './member'

/** What a member has paid from the balance, in yuan. */
type Info = UserLevelInfo | undefined

const yuan = (value: number | undefined) => value || 0
const missing = (threshold: number | undefined, growth: number) => Number(Math.max(0, (threshold ?? 0) - growth).toFixed(2))

const levelOf = (info: Info) => info?.level ?? 0
const rolling = (info: Info) => yuan(info?.growthValueUpgrade)

/** Whether enough was paid to keep one of the two upper levels. */
function isKept(info: Info): boolean {
  const { keep } = MemberLevel[levelOf(info)] ?? {}
  return !!keep && yuan(info?.growthValue) >= keep
}

// --- the texts of the level cards; the level is the member's unless said otherwise ---

export function formatterUpgradeText(info: Info, level: number): string {
  const next = MemberLevel[level + 1]
  return next ? `升级${next.short}还需余额消费${missing(next.from, rolling(info))}元` : ''
}

export function formatterProgress(info: Info, level: number): string {
  const next = MemberLevel[level + 1]
  return next ? `${rolling(info)}/${next.from}` : ''
}

export function formatterProgressPercent(info: Info, level: number): number {
  const next = MemberLevel[level + 1]
  return next ? Math.max(0, Math.min(100, 100 * rolling(info) / next.from)) : 0
}

/** `level`: one that the member hasn't reached */
export const formatterContion = (info: Info, level: number): string => `未获得，还需余额消费${missing(MemberLevel[level]?.from, rolling(info))}元`

export function formatterDeadline(info: Info): string {
  const end = info?.expirationTime?.slice(0, 10)
  return [end && `${end}到期`, isKept(info) && '已保级'].filter(Boolean).join('|')
}

// --- the card with the member's progress ---

export type ProgressType = 'upgrade' | 'relegation'

/** The tabs of the card; a member of the top level can only keep it. */
export function progressTypes(info: Info): ProgressType[] {
  const level = levelOf(info)
  return [...(level !== 4 ? ['upgrade' as const] : []), ...(level >= 3 ? ['relegation' as const] : [])]
}

interface Progress {
  state: 'upgrade' | 'kept' | 'open'
  /** YYYY-MM-DD from which payments count */
  since: string
  /** yuan */
  amount: number
  threshold?: number
  /** text with the missing amount in the middle */
  line: [before: string, amount?: number, after?: string]
}

export function progressOf(info: Info, type: ProgressType): Progress {
  const level = levelOf(info)
  if (type === 'upgrade') {
    const threshold = level ? MemberLevel[level + 1]?.from : undefined
    return {
      state: 'upgrade',
      since: monthsLater(getDate(), -12),
      amount: Number(rolling(info).toFixed(2)),
      threshold,
      line: ['升级还需滚动 365 天内余额消费 ', missing(threshold, rolling(info)), ' 元'],
    }
  }
  const growth = yuan(info?.growthValue)
  const threshold = MemberLevel[level]?.keep
  const reached = info?.upgradeTime
  const kept = isKept(info)
  return {
    state: kept ? 'kept' : 'open',
    since: reached?.slice(0, 10) ?? '',
    amount: Number(growth.toFixed(2)),
    threshold,
    line: kept
      ? [`已保级（有效期顺延至${reached ? monthsLater(reached, 24) : ''}）`]
      : [`保级还需在${reached ? monthsLater(reached, 12) : ''}前余额消费`, missing(threshold, growth), ' 元'],
  }
}
