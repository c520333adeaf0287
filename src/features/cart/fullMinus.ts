import type { CartGroup } from './types'

/** What decides on a promotion: the pieces of a group, their value and the cheapest of them in fen. */
export interface GroupFacts { pieces: number, value: number, cheapest: number }

/** A share of an amount, in whole fen. The factor is turned into a whole number first, so that the product is exact. */
export function share(fen: number, factor: number): number {
  return Math.round(fen * Math.round(factor * 10000) / 10000)
}

/** How many times a group reaches the promotion's threshold. */
function timesReached(
  { fullMinusActivityType: kind, fullMinusType, fullMinusCount = 0, fullMinusAmount = 0 }: CartGroup,
  { pieces, value }: GroupFacts,
): number {
  const byAmount = kind === 6 || (fullMinusType === 2 && (kind === 1 || kind === 2))
  const threshold = Math.max(1, kind === 6 ? fullMinusAmount : fullMinusCount)
  return Math.floor((byAmount ? value : pieces) / threshold)
}

/** What each kind of promotion takes off a group, in fen. */
const discounts: Record<number, (group: CartGroup, facts: GroupFacts, times: number) => number> = {
  /** percent off everything */
  1: ({ fullMinusDiscount = 1 }, { value }) => value - share(value, fullMinusDiscount),
  /** fen off for each time the threshold is reached */
  2: ({ fullMinusAmount = 0 }, { value }, times) => Math.min(value, times * fullMinusAmount),
  /** percent off the cheapest piece */
  3: ({ fullMinusDiscount = 1 }, { cheapest }) => share(cheapest, 1 - fullMinusDiscount),
  /** percent off the cheapest piece, for each time the threshold is reached */
  4: ({ fullMinusDiscount = 1 }, { cheapest }, times) => share(times * cheapest, 1 - fullMinusDiscount),
  /** gifts instead, by pieces (5) or by amount (6) */
  5: () => 0,
  6: () => 0,
}

export const isGiftKind = (kind: number | undefined): boolean => kind === 5 || kind === 6

/** The discount of a full-minus group in fen, whether its cap limits it, and how often the threshold is reached. */
export function fullMinus(group: CartGroup, facts: GroupFacts): { discount: number, capped: boolean, times: number } {
  const times = facts.pieces ? timesReached(group, facts) : 0
  const discount = times ? discounts[group.fullMinusActivityType ?? 0]?.(group, facts, times) ?? 0 : 0
  const cap = Number(group.fullMinusMoneyLimit) || Infinity
  return { discount: Math.min(discount, cap), capped: discount > cap, times }
}
