import { chainTime } from '../src/common/date'

/** ms */
export const DAY = 86400000

/** The back end's own clock. What is due happens in its order, before the next answer. */
let offset = 0
/** While something happens its own moment counts, so that what follows from it is due in time too. */
let happening: number | undefined
let due: { moment: number, act: () => void }[] = []

export const clock = {
  now: (): number => happening ?? Date.now() + offset,
  /** YYYY-MM-DD HH:mm:ss, some ms from now */
  text: (later = 0): string => chainTime(clock.now() + later).format('YYYY-MM-DD HH:mm:ss'),
  set(moment?: number): void { offset = moment === undefined ? 0 : moment - Date.now() },
  /** Lets time pass, and what falls due meanwhile happen. */
  advance(ms: number): void {
    offset += ms
    clock.runDue()
  },
  /** Lets something happen `ms` from now. */
  after(ms: number, act: () => void): void {
    due.push({ moment: clock.now() + ms, act })
    due.sort((a, b) => a.moment - b.moment)
  },
  /** Lets something happen as at another moment. */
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
  reset(): void { offset = 0; due = [] },
}
