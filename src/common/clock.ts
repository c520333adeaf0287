import { now } from '@/shell/clock'

export { heedTime, now, setClock } from '@/shell/clock'

/** Today in UTC, YYYY-MM-DD: what shows once a day starts anew at midnight UTC. */
export const utcDay = (): string => new Date(now()).toISOString().slice(0, 10)
