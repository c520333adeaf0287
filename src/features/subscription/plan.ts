import type { ZqgPlan } from '@/api/records/subscription'
import type { Fact } from '@/components/FactCard.vue'

export const isPickUp = ({ deliveryType }: ZqgPlan): boolean => deliveryType === 0

const slots: Record<string, string> = { 1: '晨配（清晨7:00前）', 2: '夜配（19:00～21:00）' }

/** The facts of a plan, as rows; `pieces`: total. `change` opens the choice of pieces for each delivery. */
export function planFacts(plan: ZqgPlan, pieces: number, store?: { shopName?: string }, change?: () => void): Fact[] {
  const way = isPickUp(plan) ? '提货' : '配送'
  return [
    { name: '取货方式', value: plan.deliveryTypeTxt },
    { name: `${way}方式`, value: plan.deliveryModel },
    { name: '订单周期', value: `${plan.startTime ?? ''} 至 ${plan.endTime ?? ''}` },
    { name: `每次${way}`, value: `${plan.deliveryNum ?? 0}瓶`, change },
    { name: '总瓶数', value: `${pieces}瓶` },
    ...isPickUp(plan) || !store ? [] : [{ name: '配送时间', value: slots[plan.deliveryTimeMode ?? ''] }, { name: '配送门店', value: store.shopName }],
  ]
}

/** The texts below the days of a plan, by YYYY-MM-DD. */
export function dayLabels(plan: ZqgPlan): Record<string, string> {
  const { planList = [] } = plan
  const word = isPickUp(plan) ? '提' : '送'
  return Object.fromEntries(planList.map(({ time, status, info = '' }, index) => {
    const state = { 1: `待${word}`, 2: `待${word}`, 3: `待${word}`, 4: `已${word}` }[status] ?? ''
    const edge = index === 0 ? '开始' : index === planList.length - 1 ? '结束' : ''
    if (edge) return [time.slice(0, 10), state ? `${edge}\n(${state})` : edge]
    return [time.slice(0, 10), status === 99 ? info : state]
  }))
}

/** The fields of a plan in requests, with the first and last day that the request is about. */
export function planFields({ deliveryNum, orderNo, shopInfo, receiverInfo }: ZqgPlan, startTime?: string, endTime = startTime) {
  const { shopId, shopCode } = shopInfo ?? {}
  return { deliveryNum, orderNo, ...shopId && { shopCode, shopId }, receiverId: receiverInfo?.receiverId, startTime, endTime }
}
