import type { MallReceiver } from '@/api/records/mallOrder'
import type { MallCheckoutItem } from '@/features/mall/orderLine'
import type { Query } from '@/shell'
import { recordOf } from '@/common/query'
import { merged } from '@/features/mall/merged'
import { derived, Model } from '@/shell/model'

/** activity types that lower the price; others are exchanges for points */
const REDUCED = [2, 3]

type InActivity = Partial<Pick<MallCheckoutItem, 'activityId' | 'activityType' | 'goodsType' | 'pointsExchangeType'>>

/** A pack's discount can have any `activityType`, so only `pointsExchangeType` marks its exchange for points. */
export const isExchange = ({ activityId, activityType, goodsType, pointsExchangeType }: InActivity): boolean =>
  !!activityId && !REDUCED.includes(Number(activityType)) && (goodsType !== 2 || pointsExchangeType !== undefined)

/** The goods that the checkout was opened with, and how they are bought and delivered. */
export class Entry extends Model {
  goodsList: MallCheckoutItem[] = []
  /** by express or delivered by a store; false: collected in a store */
  isDelivery = false
  cartsId = ''
  memberBuyFlag = 0
  /** number of the subscription's plan; empty for other orders */
  zqg = ''
  /** the address chosen for the subscription */
  addrInfo: Partial<MallReceiver> = {}

  /** one line for each variant, with the price that the customer saw */
  readonly chosen = derived(() =>
    merged(this.goodsList, ({ goodsId, skuId, skuCode }) => [goodsId, skuId, skuCode]).map(line => ({ ...line, cost: line.cost ?? { fen: line.salePrice } })),
  )

  /** the same as requests send it */
  readonly lines = derived(() =>
    this.chosen.map(({ cost, scribedPrice, activityId, activityType, ...line }) => ({ ...line, ...(activityId && { activityId, activityType }) })),
  )

  /** a store or address is needed; packs of coupons need neither */
  readonly selectShopFlag = derived(() => this.goodsList.some(({ goodsType }) => goodsType === 1))
  private readonly exchange = derived(() => {
    const last = this.goodsList.at(-1)
    return last && isExchange(last) ? last : undefined
  })

  readonly integralFlag = derived(() => (this.exchange ? 1 : 0))
  /** for an exchange: 0 points only, 1 points and balance, 2 points and cash */
  readonly pointType = derived(() => this.exchange && this.exchange.pointsExchangeType)
  readonly club = derived(() => {
    const { clubTogetherId, clubGroupId, ladderId } = this.goodsList[0] ?? {}
    return clubTogetherId ? { clubTogetherId, clubGroupId, ladderId, openGroup: 1 as const } : undefined
  })

  /** fen; total of the lines before the back end has priced them */
  readonly estimate = derived(() => this.chosen.reduce((sum, { quantity, cost }) => sum + quantity * cost.fen, 0))
  /** points; the same */
  readonly points = derived(() => this.chosen.reduce((sum, { quantity, cost }) => sum + quantity * (cost.points ?? 0), 0))

  read({ data, isDelivery, cartsId = '', memberBuyFlag, zqg = '', addrInfo }: Query): void {
    const lines = recordOf<MallCheckoutItem[]>(data)
    this.goodsList = Array.isArray(lines)
      ? (lines as MallCheckoutItem[]).filter(line => line?.goodsId).map(line => ({ ...line, quantity: Math.max(1, Math.trunc(line.quantity) || 1) }))
      : []
    this.isDelivery = Number(isDelivery) === 1
    this.cartsId = cartsId
    this.memberBuyFlag = Number.parseInt(memberBuyFlag ?? '') || 0
    this.zqg = zqg
    this.addrInfo = recordOf<MallReceiver>(addrInfo) ?? {}
  }
}
