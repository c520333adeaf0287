import { chainTime } from '@/common/date'

/** orders after this time count for the next day, when the milk is bottled */
const LAST_MINUTE = '15:30'

/** How often something is collected. */
export const PickUpMode = { daily: 1, everyOther: 2, weekends: 3, custom: 4 } as const

/** YYYY-MM-DD of the first possible pick-up. At weekends and with `customizeDays` it can be today, if there is stock. */
export function earliestPickUp(mode: number, stock: number | undefined, now: number): string {
  const time = chainTime(now)
  const atOnce = mode >= PickUpMode.weekends && !!stock
  const days = atOnce ? 0 : time.format('HH:mm') > LAST_MINUTE ? 3 : 2
  return time.add(days, 'day').format('YYYY-MM-DD')
}
