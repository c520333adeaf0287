import { chainTime } from '../src/common/date'

/** ms */
export const DAY = 86400000

/** The back end's clock: ms that it is ahead of the real one. Planned events run in their order, before the next answer. */
let offset = 0
/** the planned moment of the running event, which then counts as "now", so that events that it plans are in time, too */
let happening: number | undefined
let due: { moment: number, act: () => void }[] = []

export const clock = {
  now: (): number => happening ?? Date.now() + offset,
  /** YYYY-MM-DD HH:mm:ss, `later` ms from now */
  text: (later = 0): string => chainTime(clock.now() + later).format('YYYY-MM-DD HH:mm:ss'),
  /** the end of that day */
  dayEnd: (later = 0): string => `${clock.text(later).slice(0, 10)} 23:59:59`,
  set(moment?: number): void { offset = moment === undefined ? 0 : moment - Date.now() },
  /** Moves the clock forward, and runs the events planned until then. */
  advance(ms: number): void {
    offset += ms
    clock.runDue()
  },
  /** Runs `act` in `ms`. */
  after(ms: number, act: () => void): void {
    due.push({ moment: clock.now() + ms, act })
    due.sort((a, b) => a.moment - b.moment)
  },
  /** Runs `act` with the clock at another moment. */
  at(moment: number, act: () => void): void {
    const before = happening
    happening = moment
    try {
      act()
    } finally {
      happening = before
    }
  },
  runDue(): void {
    const end = clock.now()
    while (due[0] && due[0].moment <= end) {
      const { moment, act } = due.shift()!
      clock.at(moment, act)
    }
  },
  reset(moment?: number): void {
    clock.set(moment)
    due = []
  },
}
