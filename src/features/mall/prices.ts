import type { GroupEntry, MallCartLine, MallDiscount, MallGoods, MallGoodsSku, MallPointsSku, MallPrices, PointsActivity } from '@/api/records/mall'
import { getDate } from '@/common/date'
import { toFen } from '@/common/money'

/** The ways to buy a goods: at the present price, at the price without offers, for points, or in a group. */
export type Way = 'cash' | 'original' | 'points' | 'group'

/**
 * All prices of a variant. Records of variants have this form already; those of lists, carts and groups
 * are converted into it, so that `costOf` is the only place that decides on a price.
 */
export interface Offers extends MallPrices {
  price: number
  timeLimitDiscountMallVOList?: MallDiscount[]
  exchange?: Pick<MallPointsSku, 'pointCost' | 'additionalCost'> & Pick<PointsActivity, 'pointsExchangeType'>
  group?: GroupEntry
}

export interface Buyer {
  way?: Way
  /** level of the member; undefined: nobody is signed in, and discounts for all levels are shown */
  level?: number
  /** joins another customer's group */
  joins?: boolean
}

/** A price as `Price.vue` shows it. */
export interface MallPrice { fen: number, points?: number, was?: number, unit?: '元' | '储值' }

/** A discount that is running, or the next one. */
export interface Discount { id: MallDiscount['id'], type?: MallDiscount['type'], runs: boolean, startTime?: string, endTime?: string, marks: string[] }

export interface Cost {
  price: MallPrice
  /** other variants cost more */
  from?: boolean
  /** the member level that has this price */
  memberLevel?: MallPrices['memberLevel']
  /** the discount whose labels and countdown are shown */
  discount?: Discount
}

const isFor = ({ vipRank }: MallDiscount, level: number | undefined): boolean =>
  level === undefined || !vipRank || vipRank.split(',').includes(String(level))

/** The running discounts for a level; if there are none, the next one. */
function discountsOf(
  { timeLimitDiscountMallVOList: all = [] }: Pick<Offers, 'timeLimitDiscountMallVOList'>,
  level?: number,
): { runs: boolean, list: MallDiscount[] } {
  const now = getDate('time')
  const open = all.filter(one => isFor(one, level) && (!one.endTime || one.endTime > now))
  // lists and carts contain only running discounts, without times
  const running = open.filter(({ startTime }) => !startTime || startTime <= now)
  return running.length ? { runs: true, list: running } : { runs: false, list: open.slice(0, 1) }
}

/** Whether discounts are running, but only for other levels: then this customer can't buy the goods. */
export function isForOthers(offers: Pick<Offers, 'timeLimitDiscountMallVOList'>, level: number | undefined): boolean {
  return discountsOf(offers).runs && !discountsOf(offers, level).runs
}

function marksOf(discounts: MallDiscount[]): string[] {
  return discounts.reduce<string[]>((marks, { label }) => !label || marks.includes(label) ? marks : [...marks, ...label.split(',')], [])
}

/** The discount that a customer gets now or next; if several are running, the last one. */
export function discountOf(offers: Pick<Offers, 'timeLimitDiscountMallVOList'>, level?: number): Discount | undefined {
  const { runs, list } = discountsOf(offers, level)
  const last = list.at(-1)
  return last ? { id: last.id, type: last.type, startTime: last.startTime, endTime: last.endTime, runs, marks: marksOf(list) } : undefined
}

/** The group price; who opens a group may pay less than who joins. */
export const groupPrice = ({ groupPrice: joined, captainPrice }: GroupEntry, joins = false): number => joins ? joined : captainPrice || joined

/** Whether an exchange for points costs what it says although there is a member price. If that costs points too, it replaces the exchange. */
const isBesideMemberPrice = ({ memberLevel, pointCost }: MallPrices, way: Way): boolean => way === 'points' && !!memberLevel && !pointCost

/** What a variant costs a customer at this moment. */
export function costOf(offers: Offers, { way = 'cash', level, joins }: Buyer = {}): Cost {
  const { price, salePrice, scribedPrice, activityPrice, memberLevel, memberPrice, memberPriceName = '', pointCost, exchange, group } = offers
  if (way === 'group' && group) return { price: { fen: groupPrice(group, joins), was: group.price } }
  if (way === 'original') return { price: { fen: price, was: scribedPrice } }
  if (memberLevel && !(exchange && isBesideMemberPrice(offers, way))) {
    const fen = memberPrice ?? toFen(memberPriceName.replace('起', ''))
    return { price: { fen, points: pointCost, was: salePrice ?? price, unit: pointCost ? '元' : undefined }, from: memberPriceName.endsWith('起'), memberLevel }
  }
  const before = scribedPrice || price
  if (way === 'points' && exchange) {
    return { price: { fen: exchange.additionalCost ?? 0, points: exchange.pointCost, was: before, unit: exchange.pointsExchangeType === 1 ? '储值' : '元' } }
  }
  const discount = discountOf(offers, level)
  return { price: discount?.runs && activityPrice !== undefined ? { fen: activityPrice, was: before } : { fen: price, was: scribedPrice }, discount }
}

/** The points activity of a goods; undefined if it is sold out. */
export function pointsActivityOf({ pointsActivityInfo }: MallGoods): PointsActivity | undefined {
  return pointsActivityInfo?.dtoList?.some(({ stockWithLock }) => stockWithLock > 0) ? pointsActivityInfo : undefined
}

export const pointsEntryOf = (activity: PointsActivity | undefined, { skuCode }: MallGoodsSku): MallPointsSku | undefined =>
  activity?.dtoList?.find(entry => String(entry.skuCode) === String(skuCode))

/** What one piece of a cart line costs. */
export function cartCostOf(line: MallCartLine, level?: number): Cost {
  const { salePrice: price, activityPointCost, additionalCost, pointsExchangeType = 2 } = line
  const exchange = activityPointCost || additionalCost ? { pointCost: activityPointCost ?? 0, additionalCost, pointsExchangeType } : undefined
  return costOf({ ...line, price, exchange }, { way: exchange && !line.memberLevel ? 'points' : 'cash', level })
}

/** Sent with an order; 0: the back end uses the member price that was shown, 1: it doesn't. */
export function memberBuyFlag(prices: MallPrices, way: Way): 0 | 1 {
  const { memberLevel, memberType } = prices
  if (way === 'original' || isBesideMemberPrice(prices, way)) return 1
  return memberType === 1 || (!!memberLevel && way !== 'group') ? 0 : 1
}
