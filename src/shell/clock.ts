/**
 * The time of the back end, by which everything is bought and closed: the phone's own clock may be wrong. Whatever
 * asks for the time asks here, so that a test can set it.
 */
let ahead = 0

export const now = (): number => Date.now() + ahead

/** Learns it from an answer: what its `Date` header says, in whole seconds, and ms when it was asked for and had come. */
export function heedDate(date: string | null, asked: number, answered = Date.now()): void {
  const seems = Date.parse(date ?? '') + 500 - (asked + answered) / 2
  // within that a right clock would waver with every answer
  const doubt = 1000 + (answered - asked) / 2
  if (Math.abs(seems - ahead) > doubt) ahead = Math.abs(seems) > doubt ? seems : 0
}

/** Lets the clock show another moment from now on; without one it shows the phone's own time again. */
export function setClock(moment?: number): void {
  ahead = moment === undefined ? 0 : moment - Date.now()
}
