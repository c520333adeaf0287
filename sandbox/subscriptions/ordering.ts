import type * as cycleBuyApi from '../../src/api/cycleBuy'
import type { Member } from '../accounts'
import type { PricedLine } from '../mall/pricing'
import type { Store } from '../stores/data'
import type { Plan } from './plans'
import { addressOf } from '../accounts/addresses'
import { post, refuse } from '../backEnd'
import { deliveringStore } from '../stores'
import { findStore } from '../stores/data'
import { firstPossible } from './days'
import { activityOf } from './goods'
import { bottlesOf, orderOfPlan, planOf } from './plans'

/** The most bottles that a store accepts for one subscription. */
const MOST = 600

post<typeof cycleBuyApi.checkStoreStock>(
  '/corvel/zqg/activity/info/checkStoreHasStockWithGoodsId',
  ({ body }) => !!findStore(body.storeCode) && Number(body.needStock) <= MOST,
)

/** An address of the member, with the store that delivers subscriptions there. */
export function servedAddress(member: Member, id: unknown) {
  const address = addressOf(member, id) ?? refuse(500, '配送地址已失效,请重新选择')
  return { address, store: deliveringStore(address) ?? refuse(500, '当前地址暂无可配送门店，请更换地址') }
}

/** The stored plan of an order, after checking that the order's lines fit it. */
export function planToOrder(member: Member, { zqgOrderNo, orderType }: any, lines: PricedLine[]): Plan | undefined {
  if (!zqgOrderNo) return lines.some(({ goods }) => activityOf(goods.id)) ? refuse(500, '请选择订奶周期') : undefined
  const plan = planOf(member, zqgOrderNo)
  const [line, ...others] = lines
  if (orderOfPlan(plan)) refuse(500, '该订奶计划已下单，请勿重复提交')
  if (plan.days[0]!.time < firstPossible()) refuse(500, '订奶计划已过期，请重新选择订奶周期')
  if (others.length || line?.goods !== plan.goods || line.quantity !== bottlesOf(plan.days)) refuse(500, '商品与订奶计划不符，请重新选择')
  if ((Number(orderType) === 3) !== (plan.way === 1)) refuse(500, '取货方式与订奶计划不符，请重新选择')
  if (bottlesOf(plan.days) > MOST) refuse(500, '当前门店库存不足')
  return plan
}

/** Binds a plan to its order. */
export function bindPlan(plan: Plan, store: Store, receiver: Plan['receiver']): void {
  plan.receiver = receiver && { ...receiver }
  plan.days = plan.days.map(delivery => ({ ...delivery, store }))
}
