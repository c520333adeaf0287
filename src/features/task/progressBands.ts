/** Calculates progress bars. Target and amount have the same unit: fen, orders or pieces. */

/** with more steps than this, ten steps stand for ten per cent each */
const MOST_STEPS = 10

/** The filled part of a bar with ten bands, in per cent. A band fills when it is begun, the last one only at the target. */
export function bandOf(target: number, reached: number): number {
  if (reached >= target) return 100
  return Math.min(90, 10 * Math.ceil(Math.max(0, reached) * 10 / target))
}

/** The filled part of a plain bar, in per cent. */
export const percentOf = (target: number, reached: number): number => reached >= target ? 100 : Math.max(0, reached) / target * 100

export const missingOf = (target: number, reached: number): number => Math.max(0, target - reached)

/** The steps to a target, lit up to `progress`. */
export interface Steps { stepNumList: number[], progress: number }

export function stepsOf(target: number, reached: number): Steps {
  const few = target <= MOST_STEPS
  const stepNumList = Array.from({ length: few ? Math.max(0, target) : MOST_STEPS }, (_, index) => (index + 1) * (few ? 1 : 10))
  return { stepNumList, progress: few ? Math.max(0, reached) : bandOf(target, reached) }
}

/** The part of a stock that was given, in per cent; at most 99. */
export function goneOf(stock: number, given: number): number {
  if (given <= 0) return 0
  return given >= stock ? 99 : Math.ceil(given * 100 / stock) - 1
}
