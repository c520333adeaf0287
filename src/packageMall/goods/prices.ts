import type { GroupEntry, MallCartLine, MallDiscount, MallGoods, MallGoodsSku, MallPointsSku, MallPrices, PointsActivity } from '@/api/records/mall'
import { getDate } from '@/common/date'
import { toFen } from '@/common/money'

/** How a goods is bought: for what it costs now, for its price without any offer, for points, or in a group. */
export type Way = 'cash' | 'original' | 'points' | 'group'

/** An amount as `Price.vue` shows it; `from`: the lowest of several. */
export interface MallPrice { fen: number, points?: number, was?: number, unit?: '元' | '储值', from?: boolean }

/** The discount that counts for a variant at this moment: the last that runs, else the next to come. */
export function discountOf({ timeLimitDiscountMallVOList: all = [] }: Pick<MallGoodsSku, 'timeLimitDiscountMallVOList'>): MallDiscount & { runs: boolean } | undefined {
  const now = getDate('time')
  const open = all.filter(({ endTime }) => !endTime || endTime > now)
  // carts list only what runs, without its hours
  const running = open.findLast(({ startTime }) => !startTime || startTime <= now)
  const own = running ?? open[0]
  return own && { ...own, runs: !!running }
}

/** Marks of discounts, in their order. */
export const discountMarks = (discounts: MallDiscount[] = []): string[] =>
  discounts.reduce<string[]>((marks, { label }) => !label || marks.includes(label) ? marks : [...marks, ...label.split(',')], [])

/** Whether a level may have what is discounted; the first discount says for whom it is. */
export function isForLevel([first]: MallDiscount[] = [], level: number | string | undefined): boolean {
  return !first?.vipRank || first.vipRank.split(',').includes(String(level))
}

/** The points activity of a goods; with all its pieces gone there is none. */
export function pointsActivityOf({ pointsActivityInfo }: MallGoods): PointsActivity | undefined {
  return pointsActivityInfo?.dtoList?.some(({ stockWithLock }) => stockWithLock > 0) ? pointsActivityInfo : undefined
}

export const pointsEntryOf = (activity: PointsActivity | undefined, { skuCode }: MallGoodsSku): MallPointsSku | undefined =>
  activity?.dtoList?.find(entry => String(entry.skuCode) === String(skuCode))

/** What one of a group pays. */
export const groupPrice = ({ groupPrice: joined, captainPrice }: GroupEntry, joins = false): number => joins ? joined : captainPrice || joined

/** What a member pays; undefined where there is no price for the viewer's level. */
export function memberPriceOf(item: MallPrices): MallPrice | undefined {
  if (!item.memberLevel) return undefined
  const name = item.memberPriceName ?? ''
  const from = name.endsWith('起')
  return { fen: item.memberPrice ?? toFen(name.replace('起', '')), points: item.pointCost, was: item.salePrice ?? item.price, unit: item.pointCost ? '元' : undefined, from }
}

interface Offer {
  way: Way
  activity?: PointsActivity
  /** of the group: what the chosen size costs, and whether the group is there already */
  entry?: GroupEntry
  joins?: boolean
}

/** What a variant costs: shown, and charged. */
export function priceOf(variant: MallGoodsSku, { way, activity, entry, joins }: Offer): MallPrice {
  const { price, scribedPrice, activityPrice } = variant
  if (way === 'group' && entry) return { fen: groupPrice(entry, joins), was: entry.price }
  if (way === 'original') return { fen: price, was: scribedPrice }
  const member = memberPriceOf(variant)
  if (member) return member
  const points = way === 'points' && pointsEntryOf(activity, variant)
  if (points) return { fen: points.additionalCost ?? 0, points: points.pointCost, was: scribedPrice ?? price, unit: Number(activity!.pointsExchangeType) === 1 ? '储值' : '元' }
  return discountOf(variant)?.runs && activityPrice !== undefined ? { fen: activityPrice, was: scribedPrice ?? price } : { fen: price, was: scribedPrice }
}

/** What a piece of a cart line costs. */
export function cartPriceOf(line: MallCartLine): MallPrice {
  const { salePrice, scribedPrice, activityPrice, memberPrice, pointCost, additionalCost, activityPointCost } = line
  if (memberPrice) return { fen: memberPrice, points: pointCost, was: salePrice, unit: pointCost ? '元' : undefined }
  if (additionalCost !== undefined || activityPointCost) return { fen: additionalCost ?? 0, points: activityPointCost, unit: activityPointCost ? '元' : undefined }
  if (discountOf(line)?.runs && activityPrice !== undefined) return { fen: activityPrice, was: scribedPrice || salePrice }
  return { fen: salePrice }
}

/** Sent with an order: 0 lets the back end grant the member price, 1 doesn't. */
export function memberBuyFlag({ memberLevel, memberType }: MallPrices, way: Way): 0 | 1 {
  return way !== 'original' && (Number(memberType) === 1 || (!!memberLevel && way === 'points')) ? 0 : 1
}
