import { now } from '@/shell/clock'

export { now, setClock } from '@/shell/clock'

/** What comes once a day goes by the day of UTC, YYYY-MM-DD. */
export const utcDay = (): string => new Date(now()).toISOString().slice(0, 10)
