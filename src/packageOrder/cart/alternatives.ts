import type { Cart, CartLine } from './types'
import { goodsKey, moveTo, totals } from './cart'
import { NO_ACTIVITY, promotionsOf } from './promotions'
import { stockKey } from './stock'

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

/** Everything that the customer can choose between for a line; its SKU moves as a whole. */
export function alternatives(cart: Cart, line: CartLine): ActivityAlternative[] {
  const sku = stockKey(line.goodsId, line.specGroupItemId)
  const own = goodsKey(line)
  const holder = Object.values(cart).find(({ goodsInfoData }) => goodsInfoData[own])
  if (!holder) return []
  const keys = Object.entries(holder.goodsInfoData).filter(([, other]) => !other.isGroup && stockKey(other.goodsId, other.specGroupItemId) === sku).map(([key]) => key)

  return [...promotionsOf(line), undefined].map(promotion => {
    const key = promotion?.key ?? NO_ACTIVITY
    const current = key === holder.activityKey
    const changed = current ? cart : moveTo(cart, keys, promotion)
    const group = changed[key]!
    const { regular, payable } = totals(changed)
    return {
      goodsMark: group.goodsMark,
      discountsMoneyTotal: group.discountsMoneyTotal,
      consumeType: group.consumeType ?? '',
      giftCountAll: group.giftCountAll ?? 0,
      gift: group.fullMinusActivityType === 5 || group.fullMinusActivityType === 6,
      promotion: !!promotion,
      current,
      cart: changed,
      saving: regular - payable,
    }
  })
}
