import type { Discount, MallPrice, Way } from './prices'
import type { GroupActivity, GroupEntry, MallCartLine, MallGoods, MallGoodsSku, PointsActivity } from '@/api/records/mall'
import { pick } from '@/common/pick'
import { ladderOf } from './group'
import { cartCostOf, discountOf, pointsEntryOf } from './prices'
import { isPack } from './variants'

/** `storeCode` of goods that aren't collected, or have no store yet. */
export const NO_STORE = '-1'

/** A line as the mall checkout takes it; money in fen. Unknown fields are left out. */
export interface MallCheckoutItem {
  id?: number
  goodsId: number
  goodsName: string
  goodsPic?: string
  goodsType: number
  quantity: number
  /** the price of a piece that the customer saw, shown until the back end has priced the order; by default `salePrice` */
  cost?: MallPrice
  salePrice: number
  scribedPrice?: number
  skuId?: number
  skuCode: string
  skuName?: string
  skuTotalPrice?: number
  /** short code; "-1": no store */
  storeCode: string
  storeName: string
  storeHasStock?: boolean
  /** of a discount; with a `pointsExchangeType`, of an exchange for points */
  activityId?: number | ''
  activityType?: number | string
  pointsExchangeType?: number
  pointCost?: number
  additionalCost?: number
  saleType?: number
  deliveryTime?: string
  yushouType?: number
  /** 1 opens a group, 2 joins one */
  openGroup?: 1 | 2
  clubTogetherId?: number
  ladderId?: number
  clubGroupId?: string
  deliveryAddressId?: number
  /** 1: stands for several lines of the cart */
  removeTempGoodsFlag?: 0 | 1
}

/** `activityType` of a discount */
export const TIME_LIMITED = 2

/** The store and the address of a line. */
export type Destination = Pick<MallCheckoutItem, 'storeCode' | 'storeName' | 'storeHasStock' | 'deliveryAddressId'>

export interface Choice {
  goods: MallGoods
  variant: MallGoodsSku
  quantity: number
  /** names of the chosen items */
  text: string
  way: Way
  cost: MallPrice
  /** the discount that the customer gets */
  discount?: Discount
  points?: PointsActivity
  group?: GroupActivity
  entry?: GroupEntry
  /** the group to join */
  clubGroupId?: string
}

/** only the discount of a pack has an `activityType` of its own */
const discounted = ({ goods, discount }: Choice) =>
  discount?.runs ? { activityId: discount.id, activityType: (isPack(goods) && discount.type) || TIME_LIMITED } : {}
const shipped = ({ goods, variant }: Choice) =>
  ({ scribedPrice: goods.scribedPrice, skuTotalPrice: variant.skuTotalPrice, deliveryTime: goods.deliveryTime, yushouType: goods.yushouType })

/** The fields of a line that depend on the way to buy. */
const told: Record<Way, (choice: Choice) => Partial<MallCheckoutItem>> = {
  cash: choice => ({ ...shipped(choice), ...discounted(choice) }),
  original: () => ({}),
  points: ({ points, variant }) => ({
    activityId: points?.id,
    activityType: points?.activityType,
    pointsExchangeType: points?.pointsExchangeType,
    pointCost: pointsEntryOf(points, variant)?.pointCost,
    additionalCost: pointsEntryOf(points, variant)?.additionalCost,
  }),
  group: choice => {
    const { group, entry, cost, clubGroupId = '' } = choice
    const [goods] = group?.goodsList ?? []
    return {
      ...shipped(choice),
      ...goods && { goodsId: goods.goodId, goodsName: goods.goodsName, goodsPic: goods.goodsPic, goodsType: goods.goodsType },
      salePrice: cost.fen,
      scribedPrice: entry!.price,
      openGroup: clubGroupId ? 2 : 1,
      clubTogetherId: group!.id,
      ladderId: ladderOf(group, entry!),
      clubGroupId,
    }
  },
}

/** The line for a goods chosen on its page or in a sheet. */
export function orderLine(choice: Choice, destination: Destination): MallCheckoutItem {
  const { goods, variant, quantity, text, way, cost } = choice
  return {
    goodsId: variant.goodsId,
    goodsName: goods.goodsName,
    goodsPic: variant.picUrl,
    goodsType: goods.goodsType,
    quantity,
    cost,
    salePrice: variant.price,
    skuCode: variant.skuCode,
    skuName: isPack(goods) ? undefined : text,
    saleType: goods.saleType,
    ...told[way](choice),
    ...destination,
  }
}

/** The line for goods from the cart. */
export function cartOrderLine(line: MallCartLine, quantity: number, level?: number): MallCheckoutItem {
  const limited = discountOf(line, level)
  const activityId = limited?.id ?? line.activityId
  return {
    ...pick(line, 'id', 'goodsId', 'goodsName', 'goodsPic', 'goodsType', 'salePrice', 'scribedPrice'),
    ...pick(line, 'skuId', 'skuCode', 'skuName', 'skuTotalPrice', 'storeCode', 'storeName'),
    quantity,
    cost: cartCostOf(line, level).price,
    removeTempGoodsFlag: line.removeTempGoodsFlag ?? 0,
    activityType: limited ? TIME_LIMITED : line.activityType,
    ...activityId && { activityId, pointCost: line.activityPointCost, pointsExchangeType: line.pointsExchangeType, additionalCost: line.additionalCost },
  }
}
