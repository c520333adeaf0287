import type { MallReceiver } from '@/api/records/mallOrder'
import type { MallCheckoutItem } from '@/features/mall/orderLine'
import type { Query } from '@/shell'
import { recordOf } from '@/common/query'
import { merged } from '@/features/mall/merged'
import { derived, Model } from '@/shell/model'

/** activities that lower a price; any other one is an exchange for points */
const REDUCED = [2, 3]

type InActivity = Partial<Pick<MallCheckoutItem, 'activityId' | 'activityType' | 'goodsType' | 'pointsExchangeType'>>

/** The discount of a pack may have any type: only its exchange says for what. */
export const isExchange = ({ activityId, activityType, goodsType, pointsExchangeType }: InActivity): boolean =>
  !!activityId && !REDUCED.includes(Number(activityType)) && (goodsType !== 2 || pointsExchangeType !== undefined)

/** What the checkout was opened with: the goods, and in which way they are bought and sent. */
export class Entry extends Model {
  goodsList: MallCheckoutItem[] = []
  /** by express, or brought by a store; else collected at one */
  isDelivery = false
  cartsId = ''
  memberBuyFlag = 0
  /** number of a subscription that is being ordered, and the address that was chosen for it */
  zqg = ''
  addrInfo: Partial<MallReceiver> = {}

  /** each variant once, with what the customer was told that it costs */
  readonly chosen = derived(() => merged(this.goodsList, ({ goodsId, skuId, skuCode }) => [goodsId, skuId, skuCode])
    .map(line => ({ ...line, cost: line.cost ?? { fen: line.salePrice } })))

  /** as the back end is told of them */
  readonly lines = derived(() => this.chosen.map(({ cost, scribedPrice, activityId, activityType, ...line }) => ({ ...line, ...activityId && { activityId, activityType } })))

  /** something has to be sent or collected; coupons come by themselves */
  readonly selectShopFlag = derived(() => this.goodsList.some(({ goodsType }) => goodsType === 1))
  private readonly exchange = derived(() => {
    const last = this.goodsList.at(-1)
    return last && isExchange(last) ? last : undefined
  })

  readonly integralFlag = derived(() => this.exchange ? 1 : 0)
  /** of an exchange: 0 points alone, 1 and balance, 2 and cash */
  readonly pointType = derived(() => this.exchange && this.exchange.pointsExchangeType)
  readonly club = derived(() => {
    const { clubTogetherId, clubGroupId, ladderId } = this.goodsList[0] ?? {}
    return clubTogetherId ? { clubTogetherId, clubGroupId, ladderId, openGroup: 1 as const } : undefined
  })

  /** fen and points that the lines come to, until the back end has priced them */
  readonly estimate = derived(() => this.chosen.reduce((sum, { quantity, cost }) => sum + quantity * cost.fen, 0))
  readonly points = derived(() => this.chosen.reduce((sum, { quantity, cost }) => sum + quantity * (cost.points ?? 0), 0))

  read({ data, isDelivery, cartsId = '', memberBuyFlag, zqg = '', addrInfo }: Query): void {
    const lines = recordOf<MallCheckoutItem[]>(data)
    this.goodsList = Array.isArray(lines) ? (lines as MallCheckoutItem[]).filter(line => line?.goodsId).map(line => ({ ...line, quantity: Math.max(1, Math.trunc(line.quantity) || 1) })) : []
    this.isDelivery = Number(isDelivery) === 1
    this.cartsId = cartsId
    this.memberBuyFlag = Number.parseInt(memberBuyFlag ?? '') || 0
    this.zqg = zqg
    this.addrInfo = recordOf<MallReceiver>(addrInfo) ?? {}
  }
}
