import type { GroupEntry, MallCartLine, MallDiscount, MallGoods, MallGoodsSku, MallPointsSku, MallPrices, PointsActivity } from '@/api/records/mall'
import { getDate } from '@/common/date'
import { toFen } from '@/common/money'

/** How a goods is bought: for what it costs now, for its price without any offer, for points, or in a group. */
export type Way = 'cash' | 'original' | 'points' | 'group'

/**
 * All that a variant can be had for. The record of a variant has this form already; every other one, of
 * a list, a cart or a group, is read into it, and `costOf` alone decides.
 */
export interface Offers extends MallPrices {
  price: number
  timeLimitDiscountMallVOList?: MallDiscount[]
  exchange?: Pick<MallPointsSku, 'pointCost' | 'additionalCost'> & Pick<PointsActivity, 'pointsExchangeType'>
  group?: GroupEntry
}

export interface Buyer {
  way?: Way
  /** of the member; undefined: nobody is signed in, and no discount is held back */
  level?: number
  /** somebody else's group */
  joins?: boolean
}

/** An amount as `Price.vue` shows it. */
export interface MallPrice { fen: number, points?: number, was?: number, unit?: '元' | '储值' }

/** A discount that runs, or the next to come. */
export interface Discount { id: MallDiscount['id'], type?: MallDiscount['type'], runs: boolean, startTime?: string, endTime?: string, marks: string[] }

export interface Cost {
  price: MallPrice
  /** there are dearer variants */
  from?: boolean
  /** the member level whose price it is */
  memberLevel?: MallPrices['memberLevel']
  /** what marks and countdown belong to */
  discount?: Discount
}

const isFor = ({ vipRank }: MallDiscount, level: number | undefined): boolean =>
  level === undefined || !vipRank || vipRank.split(',').includes(String(level))

/** Those for a level that run, else the next to come. */
function discountsOf({ timeLimitDiscountMallVOList: all = [] }: Pick<Offers, 'timeLimitDiscountMallVOList'>, level?: number): { runs: boolean, list: MallDiscount[] } {
  const now = getDate('time')
  const open = all.filter(one => isFor(one, level) && (!one.endTime || one.endTime > now))
  // lists and carts name only what runs, without its hours
  const running = open.filter(({ startTime }) => !startTime || startTime <= now)
  return running.length ? { runs: true, list: running } : { runs: false, list: open.slice(0, 1) }
}

/** While discounts run for other levels alone, nobody else can buy the goods. */
export function isForOthers(offers: Pick<Offers, 'timeLimitDiscountMallVOList'>, level: number | undefined): boolean {
  return discountsOf(offers).runs && !discountsOf(offers, level).runs
}

function marksOf(discounts: MallDiscount[]): string[] {
  return discounts.reduce<string[]>((marks, { label }) => !label || marks.includes(label) ? marks : [...marks, ...label.split(',')], [])
}

/** The discount that a buyer gets or will get; of several that run, the last. */
export function discountOf(offers: Pick<Offers, 'timeLimitDiscountMallVOList'>, level?: number): Discount | undefined {
  const { runs, list } = discountsOf(offers, level)
  const last = list.at(-1)
  return last ? { id: last.id, type: last.type, startTime: last.startTime, endTime: last.endTime, runs, marks: marksOf(list) } : undefined
}

/** What one of a group pays. */
export const groupPrice = ({ groupPrice: joined, captainPrice }: GroupEntry, joins = false): number => joins ? joined : captainPrice || joined

/** What a variant costs somebody at this moment. */
export function costOf(offers: Offers, { way = 'cash', level, joins }: Buyer = {}): Cost {
  const { price, salePrice, scribedPrice, activityPrice, memberLevel, memberPrice, memberPriceName = '', pointCost, exchange, group } = offers
  if (way === 'group' && group) return { price: { fen: groupPrice(group, joins), was: group.price } }
  if (way === 'original') return { price: { fen: price, was: scribedPrice } }
  if (memberLevel) {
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

/** The points activity of a goods; with all its pieces gone there is none. */
export function pointsActivityOf({ pointsActivityInfo }: MallGoods): PointsActivity | undefined {
  return pointsActivityInfo?.dtoList?.some(({ stockWithLock }) => stockWithLock > 0) ? pointsActivityInfo : undefined
}

export const pointsEntryOf = (activity: PointsActivity | undefined, { skuCode }: MallGoodsSku): MallPointsSku | undefined =>
  activity?.dtoList?.find(entry => String(entry.skuCode) === String(skuCode))

/** What a piece of a cart line costs. */
export function cartCostOf(line: MallCartLine, level?: number): Cost {
  const { salePrice: price, activityPointCost, additionalCost, pointsExchangeType = 2 } = line
  const exchange = activityPointCost || additionalCost ? { pointCost: activityPointCost ?? 0, additionalCost, pointsExchangeType } : undefined
  return costOf({ ...line, price, exchange }, { way: exchange ? 'points' : 'cash', level })
}

/** Sent with an order: 0 lets the back end grant the member price, which the customer has seen; 1 doesn't. */
export function memberBuyFlag({ memberLevel, memberType }: MallPrices, way: Way): 0 | 1 {
  return way !== 'original' && (memberType === 1 || (!!memberLevel && way !== 'group')) ? 0 : 1
}
