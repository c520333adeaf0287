import type { Promotion } from './promotions'
import type { CartRules } from './rules'
import type { Cart, CartLine } from './types'
import { toFen } from '@/common/money'
import { isGiftKind } from './fullMinus'
import { settle } from './pricing'
import { newGroup, NO_ACTIVITY, promotionsOf } from './promotions'
import { goodsKey, stockKey } from './stock'

/** What a line's group would be under one of its promotions, or under none. */
export interface ActivityAlternative {
  goodsMark: string
  /** yuan; what the group saves */
  discountsMoneyTotal: number
  consumeType: number | string
  giftCountAll: number
  /** gifts instead of a discount */
  gift: boolean
  /** false: without any promotion */
  promotion: boolean
  /** the one in force */
  current: boolean
  /** the whole cart as it would be, and in fen what it saves */
  cart: Cart
  saving: number
}

/** Moves lines from wherever they stand under a promotion, or under none. */
function moveTo(cart: Cart, keys: string[], promotion: Promotion | undefined, rules: CartRules): Cart {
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
  return settle({ ...rest, [target.activityKey]: { ...target, goodsInfoData: { ...target.goodsInfoData, ...moved } } }, rules)
}

/** Everything that the customer can choose between for a line; its SKU moves as a whole. */
export function alternatives(cart: Cart, line: CartLine, rules: CartRules = {}): ActivityAlternative[] {
  const sku = stockKey(line.goodsId, line.specGroupItemId)
  const own = goodsKey(line)
  const holder = Object.values(cart).find(({ goodsInfoData }) => goodsInfoData[own])
  if (!holder) return []
  const keys = Object.entries(holder.goodsInfoData).filter(([, other]) => !other.isGroup && stockKey(other.goodsId, other.specGroupItemId) === sku).map(([key]) => key)

  return [...promotionsOf(line, rules), undefined].map(promotion => {
    const key = promotion?.key ?? NO_ACTIVITY
    const current = key === holder.activityKey
    const changed = current ? cart : moveTo(cart, keys, promotion, rules)
    const group = changed[key]!
    return {
      goodsMark: group.goodsMark,
      discountsMoneyTotal: group.discountsMoneyTotal,
      consumeType: group.consumeType ?? '',
      giftCountAll: group.giftCountAll ?? 0,
      gift: isGiftKind(group.fullMinusActivityType),
      promotion: !!promotion,
      current,
      cart: changed,
      saving: Object.values(changed).reduce((sum, { discountsMoneyTotal }) => sum + toFen(discountsMoneyTotal), 0),
    }
  })
}

/** The alternative with which the whole cart saves most, the earlier one of equals; none for a line that isn't there. */
export function bestAlternative(cart: Cart, line: CartLine, rules: CartRules = {}): ActivityAlternative | undefined {
  return alternatives(cart, line, rules).toSorted((a, b) => b.saving - a.saving)[0]
}
