import type { Cart, CartLine } from './types'
import { withoutIdle } from './alternatives'
import { settle } from './pricing'
import { newGroup, NO_ACTIVITY, promotionsOf } from './promotions'
import { stockKey, Usage } from './stock'

/** Lines as the store sells them now, by line key; undefined: no longer sold. What is said of one line holds for its whole SKU. */
export type LineNews = Map<string, CartLine | undefined>

/**
 * Updates a cart with what the store says now: lines keep their promotion if it still exists, and shrink to the stock.
 * Lines that `news` doesn't name stay unchanged.
 */
export function renew(cart: Cart, news: LineNews): Cart {
  const next: Cart = {}
  const skus = new Map([...news.values()].flatMap(said => said && !said.isGroup ? [[stockKey(said.goodsId, said.specGroupItemId), said] as const] : []))
  const saidOf = (line: CartLine): CartLine => {
    const sku = line.isGroup ? undefined : skus.get(stockKey(line.goodsId, line.specGroupItemId))
    return sku ? { ...sku, attributeId: line.attributeId, desc: line.desc } : line
  }
  for (const { activityKey, goodsInfoData, marketFullGiftActivityVo } of Object.values(cart)) {
    for (const [key, line] of Object.entries(goodsInfoData)) {
      const said = news.has(key) ? news.get(key) : saidOf(line)
      const quantity = said ? Math.min(line.quantity, new Usage(next).left(said)) : 0
      if (!said || quantity < 1) continue
      const offers = promotionsOf(said)
      const promotion = offers.find(offer => offer.key === activityKey) ?? (line.byHand && activityKey === NO_ACTIVITY ? undefined : offers[0])
      const group = next[promotion?.key ?? NO_ACTIVITY] ??= newGroup(promotion)
      group.goodsInfoData[key] = { ...line, ...said, quantity }
      // keeps the customer's choice of gifts
      group.marketFullGiftActivityVo = group.marketFullGiftActivityVo?.map(gift => {
        const { specGroupItemId, attributeId } = marketFullGiftActivityVo?.find(({ goodsId }) => goodsId === gift.goodsId) ?? gift
        return { ...gift, specGroupItemId, attributeId }
      })
    }
  }
  return withoutIdle(settle(next))
}
