import type { Cart, CartLine } from './types'

/**
 * The key of a SKU's stock: goods and spec items. Lines with any attributes, parts of set meals and
 * gifts all draw on it.
 */
export const stockKey = (goodsId: number | string, specs: readonly (string | number)[] = []): string => `${goodsId}-${specs.join(',')}`

/** The key of a line in its group: goods, spec items and attributes; each set meal has a key of its own. */
export function goodsKey({
  propertyId,
  goodsId,
  specGroupItemId,
  attributeId,
}: Pick<CartLine, 'propertyId' | 'goodsId' | 'specGroupItemId' | 'attributeId'>): string {
  return propertyId ? String(propertyId) : `${stockKey(goodsId, specGroupItemId)}-${attributeId.join(',')}`
}

/** The stocks that one piece of a line needs, and how much of each there is. */
export function takesOf(line: CartLine): { key: string, pieces: number, stock: number }[] {
  if (!line.preGoodsGroupBOList) return [{ key: stockKey(line.goodsId, line.specGroupItemId), pieces: 1, stock: line.goodsStock }]
  const takes = new Map<string, { key: string, pieces: number, stock: number }>()
  for (const part of line.preGoodsGroupBOList) {
    const key = stockKey(part.goodsId, part.specGroupItemId)
    const take = takes.get(key) ?? { key, pieces: 0, stock: part.goodsStock }
    take.pieces += part.quantity
    takes.set(key, take)
  }
  return [...takes.values()]
}

/** Updates the stock numbers of the whole cart with those of a line, which are the newest. */
export function withStockOf(line: CartLine, cart: Cart): Cart {
  const known = new Map(takesOf(line).map(({ key, stock }) => [key, stock]))
  const news = <T extends { goodsId: number, specGroupItemId?: string[], goodsStock: number }>(one: T): T =>
    ({ ...one, goodsStock: known.get(stockKey(one.goodsId, one.specGroupItemId)) ?? one.goodsStock })
  const told = (other: CartLine) => other.preGoodsGroupBOList ? { ...other, preGoodsGroupBOList: other.preGoodsGroupBOList.map(news) } : news(other)
  return Object.fromEntries(Object.entries(cart).map(([name, group]) => [name, {
    ...group,
    goodsInfoData: Object.fromEntries(Object.entries(group.goodsInfoData).map(([key, other]) => [key, told(other)])),
  }]))
}

/** How many pieces are taken from each stock. */
export class Usage {
  private readonly used = new Map<string, number>()
  private readonly stocks = new Map<string, number>()

  constructor(cart: Cart = {}) {
    for (const group of Object.values(cart)) {
      for (const line of Object.values(group.goodsInfoData)) this.takeLine(line, line.quantity)
      for (const gift of Object.values(group.giftGoodsList ?? {})) this.take(stockKey(gift.goodsId, gift.specGroupItemId), gift.quantity)
    }
  }

  of(key: string): number { return this.used.get(key) ?? 0 }

  take(key: string, pieces: number): void { this.used.set(key, this.of(key) + pieces) }

  takeLine(line: CartLine, quantity: number): void {
    for (const { key, pieces, stock } of takesOf(line)) {
      this.take(key, pieces * quantity)
      this.stocks.set(key, stock)
    }
  }

  /** The stock left for gifts; numbers from paid lines are newer than those of the promotion. */
  surplus(key: string, stock: number): number {
    return Math.max(0, (this.stocks.get(key) ?? stock) - this.of(key))
  }

  /** How many more pieces of a line can be added; negative if the stock has fallen below the cart. */
  left(line: CartLine): number {
    return Math.min(...takesOf(line).map(({ key, pieces, stock }) => Math.floor((stock - this.of(key)) / pieces)))
  }
}
