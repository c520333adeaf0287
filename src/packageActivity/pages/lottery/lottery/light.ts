/** The cells in the order in which the light passes them: clockwise from the top left. */
export const RING = [0, 1, 2, 4, 7, 6, 5, 3]

/** number of steps until the light slows down */
const SLOWS = 45
/** number of steps until it may stop */
const STOPS = 55

/** The pause in ms before each step of the light, from the top left to the cell of the prize. */
export function lightRun(cell: number): number[] {
  const target = RING.indexOf(cell)
  const waits = [300]
  for (let step = 1; ; step++) {
    const place = (step - 1) % RING.length
    if (step > STOPS && place === target) return waits
    const isLast = step > STOPS && (place + 1) % RING.length === target
    const change = step < SLOWS ? -20 : isLast ? 300 : 20
    waits.push(Math.min(1000, Math.max(30, waits.at(-1)! + change)))
  }
}
