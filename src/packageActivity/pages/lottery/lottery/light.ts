/** The cells of the board, clockwise from the top left: the way that the light takes. */
export const RING = [0, 1, 2, 4, 7, 6, 5, 3]

/** steps after which the light slows down, and after which it may stop */
const SLOWS = 45
const STOPS = 55

/** ms before each step of the light, which begins at the top left and stops at a cell, slowing down towards it. */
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
