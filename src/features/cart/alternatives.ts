import type { Promotion } from './promotions'
import type { CartRules } from './rules'
import type { Cart, CartGroup, CartLine } from './types'
import { toFen } from '@/common/money'
import { isGiftKind } from './fullMinus'
import { settle } from './pricing'
import { newGroup, NO_ACTIVITY, promotionsOf } from './promotions'
import { stockKey } from './stock'

/** A promotion that can be chosen for a line, or none, with the prices it would bring. */
export interface ActivityAlternative {
  goodsMark: string
  /** yuan that the whole cart saves by it, compared with no promotion for this line */
  discountsMoneyTotal: number
  consumeType: number | ''
  giftCountAll: number
  /** gives gifts in place of a discount */
  gift: boolean
  /** false: the choice "no promotion" */
  promotion: boolean
  /** the promotion that applies now */
  current: boolean
  /** the whole cart under this promotion */
  cart: Cart
  /** fen that this whole cart saves */
  saving: number
}

/** The group that holds a SKU and the keys of all its lines, which can only move together; undefined for a set meal. */
export function standing(cart: Cart, { isGroup, goodsId, specGroupItemId }: CartLine): { holder: CartGroup, keys: string[] } | undefined {
  if (isGroup) return undefined
  const sku = stockKey(goodsId, specGroupItemId)
  for (const holder of Object.values(cart)) {
    const keys = Object.entries(holder.goodsInfoData)
      .filter(([, other]) => !other.isGroup && stockKey(other.goodsId, other.specGroupItemId) === sku)
      .map(([key]) => key)
    if (keys.length) return { holder, keys }
  }
  return undefined
}

/** Moves lines to another promotion, or out of any. */
function moveTo(cart: Cart, keys: string[], promotion: Promotion | undefined, byHand: boolean): Cart {
  const moved: Record<string, CartLine> = {}
  const rest: Cart = {}
  for (const [name, group] of Object.entries(cart)) {
    const goodsInfoData = { ...group.goodsInfoData }
    for (const key of keys) {
      if (!goodsInfoData[key]) continue
      moved[key] = { ...goodsInfoData[key], byHand }
      delete goodsInfoData[key]
    }
    rest[name] = { ...group, goodsInfoData }
  }
  const target = rest[promotion?.key ?? NO_ACTIVITY] ?? newGroup(promotion)
  return settle({ ...rest, [target.activityKey]: { ...target, goodsInfoData: { ...target.goodsInfoData, ...moved } } })
}

/** The fen that a cart saves. */
const savingOf = (cart: Cart): number => Object.values(cart).reduce((sum, { discountsMoneyTotal }) => sum + toFen(discountsMoneyTotal), 0)

/** The promotions that can be chosen for a line, by the customer (`byHand`) or the app. All lines of its SKU change together. */
export function alternatives(cart: Cart, line: CartLine, rules: CartRules = {}, byHand = true): ActivityAlternative[] {
  const { holder, keys } = standing(cart, line) ?? {}
  if (!holder || !keys) return []
  const carts = [...promotionsOf(line, rules), undefined].map(promotion => {
    const key = promotion?.key ?? NO_ACTIVITY
    const current = key === holder.activityKey
    const changed = current ? cart : moveTo(cart, keys, promotion, byHand)
    return { promotion, key, current, changed, saving: savingOf(changed) }
  })
  const without = carts.at(-1)!.saving
  return carts.map(({ promotion, key, current, changed, saving }) => {
    const group = changed[key]!
    return {
      goodsMark: group.goodsMark,
      discountsMoneyTotal: Math.max(0, saving - without) / 100,
      consumeType: group.consumeType ?? '',
      giftCountAll: group.giftCountAll ?? 0,
      gift: isGiftKind(group.fullMinusActivityType),
      promotion: !!promotion,
      current,
      cart: changed,
      saving,
    }
  })
}

/** The alternative that saves most in the whole cart, the first of equals; undefined if the SKU isn't in the cart. */
export function bestAlternative(cart: Cart, line: CartLine, rules: CartRules = {}): ActivityAlternative | undefined {
  return alternatives(cart, line, rules, false).sort((a, b) => b.saving - a.saving)[0]
}

/** Moves lines back to their first promotion if the one that the app chose saves nothing any more; the customer's own choices stay. */
export function withoutIdle(cart: Cart): Cart {
  return Object.values(cart).flatMap(({ goodsInfoData }) => Object.values(goodsInfoData)).reduce((now, line) => {
    const { holder, keys } = standing(now, line) ?? {}
    const [first] = promotionsOf(line)
    if (!holder || !keys || line.byHand || !first || first.key === holder.activityKey || holder.discountsMoneyTotal || holder.giftCountAll) return now
    const back = moveTo(now, keys, first, false)
    return savingOf(back) < savingOf(now) ? now : back
  }, cart)
}
