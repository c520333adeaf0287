import dayjs from 'dayjs'

/** The back end's own clock. What is due at a moment happens, in order, before the next answer. */
let offset = 0
let due: { moment: number, act: () => void }[] = []

export const clock = {
  now: (): number => Date.now() + offset,
  /** YYYY-MM-DD HH:mm:ss, some ms from now */
  text: (later = 0): string => dayjs(clock.now() + later).format('YYYY-MM-DD HH:mm:ss'),
  set(moment?: number): void { offset = moment === undefined ? 0 : moment - Date.now() },
  /** Lets time pass; what falls due meanwhile happens at its own moment. */
  advance(ms: number): void {
    const end = offset + ms
    while (due[0] && due[0].moment <= Date.now() + end) {
      const { moment, act } = due.shift()!
      offset = Math.max(offset, moment - Date.now())
      act()
    }
    offset = end
  },
  /** Lets something happen `ms` from now. */
  after(ms: number, act: () => void): void {
    due.push({ moment: clock.now() + ms, act })
    due.sort((a, b) => a.moment - b.moment)
  },
  runDue(): void {
    while (due[0] && due[0].moment <= clock.now()) due.shift()!.act()
  },
  reset(): void { offset = 0; due = [] },
}
