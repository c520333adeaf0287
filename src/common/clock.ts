import { now } from '@/shell/clock'

export { heedTime, now, setClock } from '@/shell/clock'

/** ms by which China is ahead of UTC; the chain's times are always those of China */
export const CHINA = 8 * 3600000

/** The year in China. Here, since the first page needs it, and waits for no other dates. */
export const chainYear = (moment = now()): number => new Date(moment + CHINA).getUTCFullYear()

/** Today in UTC, YYYY-MM-DD: what shows once a day starts anew at midnight UTC. */
export const utcDay = (): string => new Date(now()).toISOString().slice(0, 10)
