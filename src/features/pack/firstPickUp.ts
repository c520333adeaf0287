import { chainTime } from '@/common/date'

/** From then on a day has ended for whoever bottles the milk. */
const LAST_MINUTE = '15:30'

/** How often something is collected. */
export const PickUpMode = { daily: 1, everyOther: 2, weekends: 3, custom: 4 } as const

/** YYYY-MM-DD, the first day on which it can be collected; at a weekend or by an own rhythm, what is in stock can be had today. */
export function earliestPickUp(mode: number, stock: number | undefined, now: number): string {
  const time = chainTime(now)
  const atOnce = mode >= PickUpMode.weekends && !!stock
  const days = atOnce ? 0 : time.format('HH:mm') > LAST_MINUTE ? 3 : 2
  return time.add(days, 'day').format('YYYY-MM-DD')
}
