import type { Discount, MallPrice, Way } from './prices'
import type { GroupActivity, GroupEntry, MallCartLine, MallGoods, MallGoodsSku, PointsActivity } from '@/api/records/mall'
import { ladderOf } from './group'
import { cartCostOf, discountOf, pointsEntryOf } from './prices'
import { isPack } from './variants'

/** The `storeCode` of what isn't collected, or not yet anywhere. */
export const NO_STORE = '-1'

/** A line as the mall checkout takes it; money in fen. What isn't there is left out. */
export interface MallCheckoutItem {
  id?: number
  goodsId: number
  goodsName: string
  goodsPic?: string
  goodsType: number
  quantity: number
  /** of a piece, as the customer has seen it: shown until the back end has priced the order; without it `salePrice` is */
  cost?: MallPrice
  salePrice: number
  scribedPrice?: number
  skuId?: number
  skuCode: string
  skuName?: string
  skuTotalPrice?: number
  /** short code; "-1" without a store */
  storeCode: string
  storeName: string
  storeHasStock?: boolean
  /** of a discount or, with a `pointsExchangeType`, an exchange for points */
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

/** Where a line goes: the store, and the address that was chosen already. */
export type Destination = Pick<MallCheckoutItem, 'storeCode' | 'storeName' | 'storeHasStock' | 'deliveryAddressId'>

export interface Choice {
  goods: MallGoods
  variant: MallGoodsSku
  quantity: number
  /** the chosen items */
  text: string
  way: Way
  cost: MallPrice
  /** that the customer can have */
  discount?: Discount
  points?: PointsActivity
  group?: GroupActivity
  entry?: GroupEntry
  /** the group that is joined */
  clubGroupId?: string
}

/** Only that of a pack has a type of its own. */
const discounted = ({ goods, discount }: Choice) => discount?.runs ? { activityId: discount.id, activityType: (isPack(goods) && discount.type) || TIME_LIMITED } : {}
const shipped = ({ goods, variant }: Choice) =>
  ({ scribedPrice: goods.scribedPrice, skuTotalPrice: variant.skuTotalPrice, deliveryTime: goods.deliveryTime, yushouType: goods.yushouType })

/** What a line tells beside the goods itself, for each way to buy it. */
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

/** The line for a goods that was chosen. */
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

/** The line for one that comes from the cart. */
export function cartOrderLine(line: MallCartLine, quantity: number, level?: number): MallCheckoutItem {
  const { id, goodsId, goodsName, goodsPic, goodsType, salePrice, scribedPrice, skuId, skuCode, skuName, skuTotalPrice, storeCode, storeName } = line
  const limited = discountOf(line, level)
  const activityId = limited?.id ?? line.activityId
  return {
    ...{ id, goodsId, goodsName, goodsPic, goodsType, quantity, salePrice, scribedPrice, skuId, skuCode, skuName, skuTotalPrice, storeCode, storeName },
    cost: cartCostOf(line, level).price,
    removeTempGoodsFlag: line.removeTempGoodsFlag ?? 0,
    activityType: limited ? TIME_LIMITED : line.activityType,
    ...activityId && { activityId, pointCost: line.activityPointCost, pointsExchangeType: line.pointsExchangeType, additionalCost: line.additionalCost },
  }
}
