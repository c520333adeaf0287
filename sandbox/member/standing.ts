import { chainTime } from '../../src/common/date'
import { MemberLevel } from '../../src/features/member/member'
import { clock } from '../clock'
import { entriesOf } from '../ledger'

/** A member's level, calculated from payments with the balance. */
interface Standing {
  level: number
  before: number
  /** YYYY-MM-DD HH:mm:ss; when the level was reached */
  since: string
  /** YYYY-MM-DD HH:mm:ss; when it ends, unless the member keeps it */
  until: string
  /** fen paid since then */
  growth: number
}

const FORMAT = 'YYYY-MM-DD HH:mm:ss'
const LEVELS = [4, 3, 2, 1]

/**
 * A member reaches a level at once. The two upper levels last a year, and a second one if enough was paid to keep them.
 * After that, payments of the last 365 days decide.
 */
export function standingOf(member: { id: number }): Standing {
  const entries = entriesOf(member, 'growth').reverse()
  const between = (from: string, to: string) => entries.filter(({ time }) => time > from && time <= to).reduce((sum, { amount }) => sum + amount, 0)
  const earned = (time: string) =>
    LEVELS.find(level => between(chainTime(time).subtract(365, 'day').format(FORMAT), time) >= MemberLevel[level]!.from * 100) ?? 1

  let [level, before, since] = [1, 1, entries[0]?.time ?? clock.text()]
  const end = () => {
    const { keep = 0 } = MemberLevel[level]!
    const year = chainTime(since).add(1, 'year').format(FORMAT)
    return between(since, year) >= keep * 100 ? chainTime(since).add(2, 'year').format(FORMAT) : year
  }
  const reach = (next: number, time: string) => {
    if (next !== level) before = level
    level = next
    since = time
  }
  const expire = (time: string) => {
    if (level <= 2 || end() >= time) return
    reach(earned(end()), end())
    expire(time)
  }

  for (const { time } of entries) {
    expire(time)
    if (earned(time) > level) reach(earned(time), time)
  }
  expire(clock.text())
  return { level, before, since, until: end(), growth: between(since, clock.text()) }
}
