import type { CartRules } from './rules'
import type { CartGroup, CartLine } from './types'
import type { FullMinusActivity, TimeLimitDiscount } from '@/api/records/menu'
import { toFen } from '@/common/money'
import { pick } from '@/common/pick'
import { share } from './fullMinus'

export const NO_ACTIVITY = 'NoActivity'

/** A promotion that a line can have. `key` includes the type, since a discount and a full-minus promotion can have the same id. */
export type Promotion = { key: string } & ({ type: 4, rule: TimeLimitDiscount } | { type: 9, rule: FullMinusActivity })

/** The promotions of a goods or SKU, without duplicates; the first applies until the customer chooses another. */
export function promotionsOf(
  { marketTimeLimitDiscountList, marketFullMinusActivityList }: Pick<CartLine, 'marketTimeLimitDiscountList' | 'marketFullMinusActivityList'>,
  { fullMinusFirst }: CartRules = {},
): Promotion[] {
  const limited = (marketTimeLimitDiscountList ?? []).map((rule): Promotion => ({ key: `4${rule.activityId}`, type: 4, rule }))
  const fullMinus = (marketFullMinusActivityList ?? []).map((rule): Promotion => ({ key: `9${rule.activityId}`, type: 9, rule }))
  const offers = fullMinusFirst ? [...fullMinus, ...limited] : [...limited, ...fullMinus]
  return offers.filter(({ key }, index) => offers.findIndex(other => other.key === key) === index)
}

/** An empty group for a promotion, or for lines without one. */
export function newGroup(promotion?: Promotion): CartGroup {
  const group: CartGroup = {
    activityKey: promotion?.key ?? NO_ACTIVITY,
    activityId: promotion?.rule.activityId ?? '',
    activityType: promotion?.type ?? '',
    goodsMark: '',
    goodsInfoData: {},
    consumeType: promotion?.rule.consumeType ?? '',
    discountsMoneyTotal: 0,
    isMaxDiscount: 0,
    allGoodsNum: 0,
    allGoodsPrice: 0,
  }
  if (promotion?.type === 4) group.goodsMark = promotion.rule.label ?? ''
  if (promotion?.type !== 9) return group
  const { rule } = promotion
  return {
    ...group,
    goodsMark: rule.goodsMark ?? '',
    ...pick(rule, 'fullMinusActivityType', 'fullMinusType', 'fullMinusCount', 'fullMinusAmount', 'fullMinusDiscount', 'fullMinusMoneyLimit'),
    marketFullGiftActivityVo: rule.marketFullGiftActivityVo,
  }
}

/** The unit price under a time-limited discount in fen, never above the regular one. */
export function discountedPrice(regular: number, { activityPrice, activityDiscount }: TimeLimitDiscount): number {
  return Math.min(regular, activityPrice ?? share(regular, activityDiscount || 1))
}

export const regularPrice = (line: CartLine): number => toFen(line.oldPrice)
