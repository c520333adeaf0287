import type { Cart, CartGroup, CartLine } from './types'
import type { TimeLimitDiscount } from '@/api/records/menu'
import { toYuan } from '@/common/money'
import { fullMinus, isGiftKind } from './fullMinus'
import { withGifts } from './gifts'
import { discountedPrice, promotionsOf, regularPrice } from './promotions'
import { goodsKey, Usage } from './stock'

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0)

/** The prices of a group in fen: its discount, and for each line the unit price and the weight of its share of the discount. */
interface Pricing {
  discount: number
  capped: boolean
  lines: { unit: number, weight: number, min: number | '', discountsMoneyLimit: number | '' }[]
}

/** Each line has its own price; the group saves at most the smallest cap among its lines. */
function timeLimited(group: CartGroup, lines: CartLine[]): Pricing {
  const priced = lines.map(line => {
    const offer = promotionsOf(line).find(({ key }) => key === group.activityKey)?.rule as TimeLimitDiscount | undefined
    const regular = regularPrice(line)
    const min = offer ? discountedPrice(regular, offer) : regular
    return { unit: min, weight: (regular - min) * line.quantity, min, discountsMoneyLimit: offer?.discountsMoneyLimit || '' as const }
  })
  const discount = sum(priced.map(({ weight }) => weight))
  const cap = Math.min(...priced.map(({ discountsMoneyLimit }) => discountsMoneyLimit || Infinity))
  return { discount: Math.min(discount, cap), capped: discount > cap, lines: priced }
}

/** One discount on all lines together, or none; unit prices are rounded up. */
function together(discount: number, capped: boolean, value: number, lines: CartLine[]): Pricing {
  return {
    discount,
    capped,
    lines: lines.map(line => {
      const regular = regularPrice(line)
      return { unit: value && Math.ceil(regular * (value - discount) / value), weight: regular * line.quantity, min: '', discountsMoneyLimit: '' }
    }),
  }
}

/** Splits a discount by weight into whole fen that add up exactly. */
function sharesOf(discount: number, weights: number[]): number[] {
  const all = sum(weights)
  let before = 0
  return weights.map(weight => {
    const from = before
    before += weight
    return all && Math.round(discount * before / all) - Math.round(discount * from / all)
  })
}

function priceGroup(group: CartGroup, usage: Usage): CartGroup {
  const lines = Object.values(group.goodsInfoData)
  const values = lines.map(line => regularPrice(line) * line.quantity)
  const facts = { pieces: sum(lines.map(({ quantity }) => quantity)), value: sum(values), cheapest: Math.min(...lines.map(regularPrice)) }
  const reached = group.activityType === 9 ? fullMinus(group, facts) : { discount: 0, capped: false, times: 0 }
  const pricing = group.activityType === 4 ? timeLimited(group, lines) : together(reached.discount, reached.capped, facts.value, lines)
  const shares = sharesOf(pricing.discount, pricing.lines.map(({ weight }) => weight))

  const own = group.activityType ? { groupType: group.activityType, isPackage: 1 as const } : undefined
  return {
    ...isGiftKind(group.fullMinusActivityType) ? withGifts(group, facts, reached.times, usage) : group,
    discountsMoneyTotal: toYuan(pricing.discount),
    isMaxDiscount: pricing.capped ? 1 : 0,
    allGoodsNum: facts.pieces,
    allGoodsPrice: facts.value,
    goodsInfoData: Object.fromEntries(lines.map((line, index) => {
      const { unit, min, discountsMoneyLimit } = pricing.lines[index]!
      return [goodsKey(line), {
        ...line,
        price: toYuan(unit),
        min,
        discountsMoneyLimit,
        discountAmount: toYuan(shares[index]!),
        realPayAmount: toYuan(values[index]! - shares[index]!),
        activityId: group.activityId,
        // a line that the customer took out of its promotion keeps the type, which the back end expects
        groupType: line.isGroup ? 90 : line.groupType ?? 0,
        isPackage: line.isGroup ? 1 : line.isPackage ?? 0,
        ...own,
        hasMoreActivity: promotionsOf(line).length > 1 ? 1 : 0,
        consumeType: group.consumeType,
        fullMinusMoneyLimit: line.marketFullMinusActivityList?.[0]?.fullMinusMoneyLimit ?? '',
        noDiscount: !group.activityType,
      } satisfies CartLine]
    })),
  }
}

/** Whether the customer has chosen gifts: then an empty group is kept for its next line. */
const remembers = ({ marketFullGiftActivityVo }: CartGroup) =>
  !!marketFullGiftActivityVo?.some(({ specGroupItemId, attributeId }) => specGroupItemId || attributeId)

/** Calculates all that follows from the goods in a cart: prices, discounts, gifts and stock limits. */
export function settle(cart: Cart): Cart {
  const groups = Object.entries(cart).map(([key, group]): [string, CartGroup] => [key, {
    ...group,
    goodsInfoData: Object.fromEntries(Object.entries(group.goodsInfoData).filter(([, line]) => line.quantity > 0)),
    giftGoodsList: undefined,
  }]).filter(([, group]) => Object.keys(group.goodsInfoData).length || remembers(group))

  // gifts only get the stock that paid pieces of all groups leave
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
