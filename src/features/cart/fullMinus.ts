import type { CartGroup } from './types'

/** What a promotion looks at: the pieces of its group, and in fen their value and the cheapest one. */
export interface GroupFacts { pieces: number, value: number, cheapest: number }

/** A share of an amount in whole fen. Factors have few decimals, and so the product is exact. */
export function share(fen: number, factor: number): number {
  return Math.round(fen * Math.round(factor * 10000) / 10000)
}

/** How many times a group reaches the promotion's threshold. */
function timesReached({ fullMinusActivityType: kind, fullMinusType, fullMinusCount = 0, fullMinusAmount = 0 }: CartGroup, { pieces, value }: GroupFacts): number {
  const byAmount = kind === 6 || (fullMinusType === 2 && (kind === 1 || kind === 2))
  const threshold = Math.max(1, kind === 6 ? fullMinusAmount : fullMinusCount)
  return Math.floor((byAmount ? value : pieces) / threshold)
}

/** What each kind of promotion takes off a group that has reached it, in fen. */
const discounts: Record<number, (group: CartGroup, facts: GroupFacts, times: number) => number> = {
  /** a share of everything */
  1: ({ fullMinusDiscount = 1 }, { value }) => value - share(value, fullMinusDiscount),
  /** an amount for each multiple */
  2: ({ fullMinusAmount = 0 }, { value }, times) => Math.min(value, times * fullMinusAmount),
  /** a share of the cheapest piece */
  3: ({ fullMinusDiscount = 1 }, { cheapest }) => share(cheapest, 1 - fullMinusDiscount),
  /** the same for each multiple */
  4: ({ fullMinusDiscount = 1 }, { cheapest }, times) => share(times * cheapest, 1 - fullMinusDiscount),
  /** gifts by pieces, and by amount */
  5: () => 0,
  6: () => 0,
}

export const isGiftKind = (kind: number | undefined): boolean => kind === 5 || kind === 6

/** The discount of a full-minus group in fen, whether its cap holds it, and how often it is reached. */
export function fullMinus(group: CartGroup, facts: GroupFacts): { discount: number, capped: boolean, times: number } {
  const times = facts.pieces ? timesReached(group, facts) : 0
  const discount = times ? discounts[group.fullMinusActivityType ?? 0]?.(group, facts, times) ?? 0 : 0
  const cap = Number(group.fullMinusMoneyLimit) || Infinity
  return { discount: Math.min(discount, cap), capped: discount > cap, times }
}
