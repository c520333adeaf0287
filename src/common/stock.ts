/** Shown when a customer wants more pieces than the store has. */
export const NO_STOCK = '商品库存不足、无法继续添加商品'

/** Whether a refusal means that goods are sold out, so that the customer must choose others. */
export const isSoldOut = (refusal: string): boolean => /商品库存不足|已下架/.test(refusal)

/** A goods of which each customer can buy a limited number. */
export interface BuyLimit {
  /** 1: there is a limit */
  buyLimitFlag?: number
  buyLimitCount?: number
  /** pieces that the customer has bought before */
  userBuyCount?: number
}

/** How many of the wanted pieces a customer can have; `said` explains a lower number. */
export function atMost(wanted: number, max: number, { buyLimitFlag, buyLimitCount = 0, userBuyCount = 0 }: BuyLimit = {}): { count: number, said?: string } {
  const limit = buyLimitFlag === 1 ? buyLimitCount : Infinity
  const left = limit - userBuyCount
  const count = Math.min(wanted, max, left)
  if (count === wanted) return { count }
  return { count, said: wanted > max && limit > max ? NO_STOCK : `该商品最多可购买${left}件,不能再多啦` }
}
