import { now } from '@/shell/clock'

export { heedTime, now, setClock } from '@/shell/clock'

/** ms by which China is ahead of UTC; the chain's times are always those of China */
export const CHINA = 8 * 3600000

/** The year in China. Here, as all that the first page needs of dates, since it doesn't wait for the library of `date.ts`. */
export const chainYear = (moment = now()): number => new Date(moment + CHINA).getUTCFullYear()

/** ms until midnight in China */
export const untilMidnight = (): number => 86400000 - (now() + CHINA) % 86400000

/** Today in UTC, YYYY-MM-DD: what shows once a day starts anew at midnight UTC. */
export const utcDay = (): string => new Date(now()).toISOString().slice(0, 10)
