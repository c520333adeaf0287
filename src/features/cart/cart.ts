import type { CartRules } from './rules'
import type { Cart, CartGroup, CartLine, OrderLine } from './types'
import { toFen } from '@/common/money'
import { replaced } from '@/common/replaced'
import { NO_STOCK } from '@/common/stock'
import { bestAlternative, standing, withoutIdle } from './alternatives'
import { settle } from './pricing'
import { newGroup, NO_ACTIVITY, promotionsOf } from './promotions'
import { goodsKey, Usage, withStockOf } from './stock'

/** A new cart with the group that holds the changed line, or the reason of a refusal. */
export type Change = { cart: Cart, group: CartGroup | undefined, refused?: undefined } | { refused: string }

/** The group for a line: the one that holds its SKU already, else that of its first promotion. */
function home(cart: Cart, line: CartLine): CartGroup {
  const [first] = line.isGroup ? [] : promotionsOf(line)
  return standing(cart, line)?.holder ?? cart[first?.key ?? NO_ACTIVITY] ?? newGroup(first)
}

/**
 * Sets the number of pieces of a line, which may be new.
 * Stock is only checked when the number grows, so that a customer can always take pieces out.
 */
export function setQuantity(cart: Cart, line: CartLine, pieces: number, rules: CartRules = {}): Change {
  const quantity = Math.max(0, Math.trunc(pieces))
  const group = home(cart, line)
  const key = goodsKey(line)
  const held = group.goodsInfoData[key]
  const more = quantity - (held?.quantity ?? 0)
  if (more > 0 && new Usage(cart).left(line) < more) return { refused: NO_STOCK }

  const byHand = standing(cart, line)?.keys.some(other => group.goodsInfoData[other]?.byHand)
  const goodsInfoData = { ...group.goodsInfoData, [key]: { ...(held ?? line), quantity, byHand } }
  const changed = withoutIdle(settle(withStockOf(line, { ...cart, [group.activityKey]: { ...group, goodsInfoData } })))
  const next = (rules.choosesBest && bestAlternative(changed, line, rules)?.cart) || changed
  return { cart: next, group: Object.values(next).find(({ goodsInfoData }) => goodsInfoData[key]) }
}

/** Adds pieces of a line to those already in the cart. */
export function addPieces(cart: Cart, line: CartLine, pieces: number, rules: CartRules = {}): Change {
  return setQuantity(cart, line, (quantities(cart)[goodsKey(line)] ?? 0) + pieces, rules)
}

const linesOf = (cart: Cart) => Object.values(cart).flatMap(({ goodsInfoData }) => Object.entries(goodsInfoData))

/** The number of pieces by line key. */
export const quantities = (cart: Cart): Record<string, number> => Object.fromEntries(linesOf(cart).map(([key, { quantity }]) => [key, quantity]))

/** Takes pieces out of a cart, given by line key. */
export function without(cart: Cart, pieces: Record<string, number>): Cart {
  return linesOf(cart).reduce((left, [key, line]) => {
    const change = setQuantity(left, line, line.quantity - (pieces[key] ?? 0))
    return change.refused === undefined ? change.cart : left
  }, cart)
}

/** Stores the customer's choice for a gift, given by its position among the promotion's gifts. */
export function chooseGift(
  cart: Cart,
  activityKey: string,
  position: number,
  choice: { specGroupItemId: string[], attributeId: string[] },
): Cart {
  const group = cart[activityKey]
  if (!group?.marketFullGiftActivityVo?.[position]) return cart
  const marketFullGiftActivityVo = replaced(group.marketFullGiftActivityVo, position, { ...group.marketFullGiftActivityVo[position], ...choice })
  return settle({ ...cart, [activityKey]: { ...group, marketFullGiftActivityVo } })
}

/** The lines of an order: those of each group, followed by its gifts. */
export function orderLines(cart: Cart): OrderLine[] {
  return Object.values(cart).flatMap(({ goodsInfoData, giftGoodsList, isValid }) => [
    ...Object.values(goodsInfoData),
    ...(isValid ? Object.values(giftGoodsList ?? {}).filter(({ stock, quantity }) => stock > 0 && quantity > 0) : []),
  ])
}

/** In fen: the price of the cart, and its price without promotions. */
export function totals(cart: Cart): { payable: number, regular: number, pieces: number } {
  const groups = Object.values(cart)
  const regular = groups.reduce((sum, { allGoodsPrice }) => sum + allGoodsPrice, 0)
  return {
    regular,
    payable: regular - groups.reduce((sum, { discountsMoneyTotal }) => sum + toFen(discountsMoneyTotal), 0),
    pieces: groups.reduce((sum, { allGoodsNum }) => sum + allGoodsNum, 0),
  }
}

/** The number of pieces by goods id. A set meal counts under its own id; gifts don't count. */
export function counts(cart: Cart): Map<string, number> {
  const result = new Map<string, number>()
  for (const { goodsInfoData } of Object.values(cart)) {
    for (const { isGroup, goodsGroupId, goodsId, quantity } of Object.values(goodsInfoData)) {
      const key = isGroup ? `set-${goodsGroupId}` : String(goodsId)
      result.set(key, (result.get(key) ?? 0) + quantity)
    }
  }
  return result
}
