import type { MallSkuCheck } from '@/api/records/mall'

interface Line { goodsId: number | string, skuCode: string, quantity: number }

/** 0 can be bought, 1 sold out, 2 off the shelf, 3 more than the stock, 4 more than the buy limit. */
export type LineState = 0 | 1 | 2 | 3 | 4

export const answerFor = (check: MallSkuCheck[], line: Pick<Line, 'goodsId' | 'skuCode'>): MallSkuCheck | undefined =>
  check.find(one => String(one.goodsId) === String(line.goodsId) && String(one.skuCode) === String(line.skuCode))

/** How many more pieces of a goods the customer may buy; all its variants count together. */
export function limitLeft(check: MallSkuCheck[], goodsId: number | string): number {
  const { buyLimitFlag, buyLimitCount = 0, userBuyCount = 0 } = check.findLast(one => String(one.goodsId) === String(goodsId)) ?? {}
  return buyLimitFlag ? Math.max(0, buyLimitCount - userBuyCount) : Infinity
}

/** The state of one line by its shelf status and stock. */
export function shelfState(answer: MallSkuCheck | undefined, quantity: number): Exclude<LineState, 4> {
  if (!answer) return 0
  if (answer.status !== 1) return 2
  return answer.stock <= 0 ? 1 : answer.stock < quantity ? 3 : 0
}

/** A wanted line with the pieces that can be bought, and the reason if that is less. */
export interface SettledLine<T> { line: T, quantity: number, state: LineState }

/**
 * Finds out what can be ordered of the wanted lines, in their order. Sold-out goods don't use up the
 * buy limit.
 */
export function settleLines<T extends Line>(lines: T[], check: MallSkuCheck[]): SettledLine<T>[] {
  const granted = new Map<string, number>()
  return lines.map(line => {
    const answer = answerFor(check, line)
    const state = shelfState(answer, line.quantity)
    if (state === 1 || state === 2) return { line, quantity: 0, state }
    const key = String(line.goodsId)
    const left = limitLeft(check, key) - (granted.get(key) ?? 0)
    const quantity = Math.min(line.quantity, left, answer?.stock ?? Infinity)
    granted.set(key, (granted.get(key) ?? 0) + quantity)
    return { line, quantity, state: quantity === line.quantity ? 0 : quantity === left ? 4 : 3 }
  })
}
