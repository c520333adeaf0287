/** The app's clock. Everything that asks for the time asks here, so that a test can set it. */
let offset = 0

export function now(): number {
  return Date.now() + offset
}

/** Lets the clock show another moment from now on; without one it shows the real time again. */
export function setClock(moment?: number): void {
  offset = moment === undefined ? 0 : moment - Date.now()
}

/** What comes once a day goes by the day of UTC, YYYY-MM-DD. */
export const utcDay = (): string => new Date(now()).toISOString().slice(0, 10)
