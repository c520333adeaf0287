import type { Promotion } from './promotions'
import type { CartRules } from './rules'
import type { Cart, CartGroup, CartLine } from './types'
import { toFen } from '@/common/money'
import { isGiftKind } from './fullMinus'
import { settle } from './pricing'
import { newGroup, NO_ACTIVITY, promotionsOf } from './promotions'
import { stockKey } from './stock'

/** What a line's group would be under one of its promotions, or under none. */
export interface ActivityAlternative {
  goodsMark: string
  /** yuan; what the group saves */
  discountsMoneyTotal: number
  consumeType: number | ''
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

/** Where the lines of a SKU stand, which only move together; none for a set meal. */
export function standing(cart: Cart, { isGroup, goodsId, specGroupItemId }: CartLine): { holder: CartGroup, keys: string[] } | undefined {
  if (isGroup) return undefined
  const sku = stockKey(goodsId, specGroupItemId)
  for (const holder of Object.values(cart)) {
    const keys = Object.entries(holder.goodsInfoData).filter(([, other]) => !other.isGroup && stockKey(other.goodsId, other.specGroupItemId) === sku).map(([key]) => key)
    if (keys.length) return { holder, keys }
  }
  return undefined
}

/** Moves lines from wherever they stand under a promotion, or under none. */
function moveTo(cart: Cart, keys: string[], promotion: Promotion | undefined, byHand: boolean, rules: CartRules): Cart {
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
  return settle({ ...rest, [target.activityKey]: { ...target, goodsInfoData: { ...target.goodsInfoData, ...moved } } }, rules)
}

/** In fen, what a cart saves. */
const savingOf = (cart: Cart): number => Object.values(cart).reduce((sum, { discountsMoneyTotal }) => sum + toFen(discountsMoneyTotal), 0)

/** Everything that the customer, or else the app, can choose between for a line; its SKU moves as a whole. */
export function alternatives(cart: Cart, line: CartLine, rules: CartRules = {}, byHand = true): ActivityAlternative[] {
  const { holder, keys } = standing(cart, line) ?? {}
  if (!holder || !keys) return []
  return [...promotionsOf(line, rules), undefined].map(promotion => {
    const key = promotion?.key ?? NO_ACTIVITY
    const current = key === holder.activityKey
    const changed = current ? cart : moveTo(cart, keys, promotion, byHand, rules)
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
      saving: savingOf(changed),
    }
  })
}

/** The alternative with which the whole cart saves most, the earlier one of equals; none for a SKU that isn't there. */
export function bestAlternative(cart: Cart, line: CartLine, rules: CartRules = {}): ActivityAlternative | undefined {
  return alternatives(cart, line, rules, false).sort((a, b) => b.saving - a.saving)[0]
}

/** What the app has put under another promotion than the first goes back there once that one gives nothing; a choice by hand stays. */
export function withoutIdle(cart: Cart, rules: CartRules = {}): Cart {
  return Object.values(cart).flatMap(({ goodsInfoData }) => Object.values(goodsInfoData)).reduce((now, line) => {
    const { holder, keys } = standing(now, line) ?? {}
    const [first] = promotionsOf(line)
    if (!holder || !keys || line.byHand || !first || first.key === holder.activityKey || holder.discountsMoneyTotal || holder.giftCountAll) return now
    const back = moveTo(now, keys, first, false, rules)
    return savingOf(back) < savingOf(now) ? now : back
  }, cart)
}
