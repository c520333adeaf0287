/** How far somebody has come, as it is drawn. Target and amount have the same unit: fen, orders or pieces. */

/** More steps than this don't fit: each then stands for ten per cent. */
const MOST_STEPS = 10

/** How full a bar of ten bands is, in per cent. A band counts once it is begun, the last one only when it is full. */
export function bandOf(target: number, reached: number): number {
  if (reached >= target) return 100
  return Math.min(90, 10 * Math.ceil(Math.max(0, reached) * 10 / target))
}

/** How full a plain bar is, in per cent. */
export const percentOf = (target: number, reached: number): number => reached >= target ? 100 : Math.max(0, reached) / target * 100

export const missingOf = (target: number, reached: number): number => Math.max(0, target - reached)

/** The steps to a target; those up to `progress` are lit. */
export interface Steps { stepNumList: number[], progress: number }

export function stepsOf(target: number, reached: number): Steps {
  const few = target <= MOST_STEPS
  const stepNumList = Array.from({ length: few ? Math.max(0, target) : MOST_STEPS }, (_, index) => (index + 1) * (few ? 1 : 10))
  return { stepNumList, progress: few ? Math.max(0, reached) : bandOf(target, reached) }
}

/** How much of a stock is gone, in per cent; never quite all of it. */
export function goneOf(stock: number, given: number): number {
  if (given <= 0) return 0
  return given >= stock ? 99 : Math.ceil(given * 100 / stock) - 1
}
