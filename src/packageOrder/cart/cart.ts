import type { Promotion } from './promotions'
import type { Cart, CartGroup, CartLine, OrderLine } from './types'
import { toFen, toYuan } from '@/common/money'
import { fullMinus, isGiftKind } from './fullMinus'
import { withGifts } from './gifts'
import { discountedPrice, newGroup, NO_ACTIVITY, promotionsOf, regularPrice } from './promotions'
import { stockKey, Usage } from './stock'

export const NO_STOCK = '商品库存不足、无法继续添加商品'

/** The key of a line in its group: goods, spec items and attribute values; a set meal is always its own. */
export function goodsKey({ propertyId, goodsId, specGroupItemId = [], attributeId }: Pick<CartLine, 'propertyId' | 'goodsId' | 'specGroupItemId' | 'attributeId'>): string {
  return propertyId ? String(propertyId) : `${goodsId}-${specGroupItemId.join(',')}-${attributeId.join(',')}`
}

const factsOf = (lines: CartLine[]) => ({
  pieces: lines.reduce((sum, { quantity }) => sum + quantity, 0),
  value: lines.reduce((sum, line) => sum + regularPrice(line) * line.quantity, 0),
  cheapest: Math.min(...lines.map(regularPrice)),
})

/** What the time-limited discount takes off each line, held by the smallest cap among them. */
function timeLimited(group: CartGroup, lines: CartLine[]) {
  const offers = lines.map(line => promotionsOf(line).find(({ key }) => key === group.activityKey)?.rule as Parameters<typeof discountedPrice>[1] | undefined)
  const prices = lines.map((line, index) => offers[index] ? discountedPrice(regularPrice(line), offers[index]) : regularPrice(line))
  const discount = lines.reduce((sum, line, index) => sum + (regularPrice(line) - prices[index]!) * line.quantity, 0)
  const cap = Math.min(...offers.map(offer => offer?.discountsMoneyLimit || Infinity))
  return {
    discount: Math.min(discount, cap),
    capped: discount > cap,
    lines: lines.map((line, index): CartLine => ({ ...line, price: toYuan(prices[index]!), min: prices[index]!, discountsMoneyLimit: offers[index]?.discountsMoneyLimit ?? '' })),
  }
}

/** Spreads a discount over lines by their value; the shares are whole fen and add up to it. */
function spread(discount: number, value: number, lines: CartLine[]): CartLine[] {
  let before = 0
  return lines.map(line => {
    const own = regularPrice(line) * line.quantity
    const part = value ? Math.round(discount * (before + own) / value) - Math.round(discount * before / value) : 0
    before += own
    return { ...line, min: '', discountsMoneyLimit: '', discountAmount: toYuan(part), realPayAmount: toYuan(own - part), price: toYuan(Math.ceil((own - part) / line.quantity)) }
  })
}

function priceGroup(group: CartGroup, usage: Usage): CartGroup {
  const lines = Object.values(group.goodsInfoData)
  const facts = factsOf(lines)
  let priced = { discount: 0, capped: false, lines }
  let result = group
  if (group.activityType === 4) {
    priced = timeLimited(group, lines)
  } else if (group.activityType === 9) {
    const { discount, capped, times } = fullMinus(group, facts)
    priced = { discount, capped, lines: spread(discount, facts.value, lines) }
    if (isGiftKind(group.fullMinusActivityType)) result = withGifts(group, facts, times, usage)
  } else {
    priced.lines = lines.map(line => ({ ...line, price: line.oldPrice, min: '', discountsMoneyLimit: '', discountAmount: 0, realPayAmount: toYuan(regularPrice(line) * line.quantity) }))
  }
  return {
    ...result,
    discountsMoneyTotal: toYuan(priced.discount),
    isMaxDiscount: priced.capped ? 1 : 0,
    allGoodsNum: facts.pieces,
    allGoodsPrice: facts.value,
    goodsInfoData: Object.fromEntries(priced.lines.map(line => [goodsKey(line), {
      ...line,
      activityId: group.activityId,
      groupType: line.isGroup ? 90 : group.activityType || 0,
      isPackage: line.isGroup || group.activityType ? 1 : 0,
      hasMoreActivity: promotionsOf(line).length > 1 ? 1 : 0,
      consumeType: group.consumeType,
      noDiscount: !group.activityType,
    } satisfies CartLine])),
  }
}

/** Works out everything that follows from what is in a cart: prices, discounts, gifts and stock limits. */
export function settle(cart: Cart): Cart {
  const groups = Object.entries(cart).map(([key, group]): [string, CartGroup] => [key, {
    ...group,
    goodsInfoData: Object.fromEntries(Object.entries(group.goodsInfoData).filter(([, line]) => line.quantity > 0)),
    giftGoodsList: undefined,
  }]).filter(([, group]) => Object.keys(group.goodsInfoData).length)

  // gifts are given from what the paid pieces of all groups leave
  const usage = new Usage(Object.fromEntries(groups))
  const settled = Object.fromEntries(groups.map(([key, group]) => [key, priceGroup(group, usage)]))
  for (const group of Object.values(settled)) {
    for (const line of Object.values(group.goodsInfoData)) {
      const left = usage.left(line)
      line.goodsStockMax = Math.max(0, left + line.quantity)
      line.isMax = left < 1
    }
  }
  return settled
}

export type Change = { cart: Cart, group: CartGroup | undefined, refused?: undefined } | { refused: string }

/** The group that a line belongs to: where its SKU already stands, else that of its first promotion. */
function home(cart: Cart, line: CartLine): CartGroup {
  if (!line.isGroup) {
    const sku = stockKey(line.goodsId, line.specGroupItemId)
    const holder = Object.values(cart).find(({ goodsInfoData }) => Object.values(goodsInfoData).some(other => !other.isGroup && stockKey(other.goodsId, other.specGroupItemId) === sku))
    if (holder) return holder
  }
  const [first] = line.isGroup ? [] : promotionsOf(line)
  return cart[first?.key ?? NO_ACTIVITY] ?? newGroup(first)
}

/**
 * Sets how many pieces of a line there are: of one that stands in the cart already, or of a new one.
 * Only growing needs stock, so that what has become too much can always be taken out.
 */
export function setQuantity(cart: Cart, line: CartLine, pieces: number): Change {
  const quantity = Math.max(0, Math.trunc(pieces))
  const group = home(cart, line)
  const key = goodsKey(line)
  const held = group.goodsInfoData[key]
  const more = quantity - (held?.quantity ?? 0)
  if (more > 0 && new Usage(cart).left(line) < more) return { refused: NO_STOCK }

  const goodsInfoData = { ...group.goodsInfoData, [key]: { ...(held ?? line), quantity, goodsStock: line.goodsStock } }
  const changed = settle({ ...cart, [group.activityKey]: { ...group, goodsInfoData } })
  return { cart: changed, group: changed[group.activityKey] }
}

/** Adds pieces of a line to those that the cart holds. */
export function addPieces(cart: Cart, line: CartLine, pieces: number): Change {
  return setQuantity(cart, line, piecesOf(cart, goodsKey(line)) + pieces)
}

/** How many pieces of one line, named by its key, the cart holds. */
export function piecesOf(cart: Cart, key: string): number {
  return Object.values(cart).reduce((sum, { goodsInfoData }) => sum + (goodsInfoData[key]?.quantity ?? 0), 0)
}

/** Moves lines from wherever they stand under a promotion, or under none. */
export function moveTo(cart: Cart, keys: string[], promotion?: Promotion): Cart {
  const moved: Record<string, CartLine> = {}
  const rest: Cart = {}
  for (const [name, group] of Object.entries(cart)) {
    const goodsInfoData = { ...group.goodsInfoData }
    for (const key of keys) {
      if (!goodsInfoData[key]) continue
      moved[key] = goodsInfoData[key]
      delete goodsInfoData[key]
    }
    rest[name] = { ...group, goodsInfoData }
  }
  const target = rest[promotion?.key ?? NO_ACTIVITY] ?? newGroup(promotion)
  return settle({ ...rest, [target.activityKey]: { ...target, goodsInfoData: { ...target.goodsInfoData, ...moved } } })
}

/** Keeps what the customer chose about a gift, named by its position among the promotion's gifts. */
export function chooseGift(cart: Cart, activityKey: string, position: number, choice: { specGroupItemId: string[], attributeId: string[] }): Cart {
  const group = cart[activityKey]
  if (!group?.marketFullGiftActivityVo?.[position]) return cart
  const marketFullGiftActivityVo = group.marketFullGiftActivityVo.with(position, { ...group.marketFullGiftActivityVo[position], ...choice })
  return settle({ ...cart, [activityKey]: { ...group, marketFullGiftActivityVo } })
}

/** The lines of an order: what is bought, and behind each group what it gives. */
export function orderLines(cart: Cart): OrderLine[] {
  return Object.values(cart).flatMap(({ goodsInfoData, giftGoodsList, isValid }) => [
    ...Object.values(goodsInfoData),
    ...(isValid ? Object.values(giftGoodsList ?? {}).filter(({ stock, quantity }) => stock > 0 && quantity > 0) : []),
  ])
}

/** In fen: what the cart costs, and what it would cost without promotions. */
export function totals(cart: Cart): { payable: number, regular: number, pieces: number } {
  const groups = Object.values(cart)
  const regular = groups.reduce((sum, { allGoodsPrice }) => sum + allGoodsPrice, 0)
  return {
    regular,
    payable: regular - groups.reduce((sum, { discountsMoneyTotal }) => sum + toFen(discountsMoneyTotal), 0),
    pieces: groups.reduce((sum, { allGoodsNum }) => sum + allGoodsNum, 0),
  }
}

/** How many pieces of each goods the cart holds; a set meal counts under its own id, gifts not at all. */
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

/** What is left of a SKU beside everything that the cart takes from it. */
export function stockLeft(cart: Cart, line: CartLine): number {
  return new Usage(cart).left(line)
}
