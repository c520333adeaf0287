import type { ZqgPlan } from '@/api/records/subscription'

export const isPickUp = ({ deliveryType }: ZqgPlan): boolean => String(deliveryType) === '0'

/** What stands under each day of a plan, by its YYYY-MM-DD. */
export function dayLabels(plan: ZqgPlan): Record<string, string> {
  const { planList = [] } = plan
  const word = isPickUp(plan) ? '提' : '送'
  return Object.fromEntries(planList.map(({ time, status, info = '' }, index) => {
    const state = { 1: `待${word}`, 2: `待${word}`, 3: `待${word}`, 4: `已${word}` }[Number(status)] ?? ''
    const edge = index === 0 ? '开始' : index === planList.length - 1 ? '结束' : ''
    if (edge) return [time.slice(0, 10), state ? `${edge}\n(${state})` : edge]
    return [time.slice(0, 10), Number(status) === 99 ? info : state]
  }))
}

/** A plan as the back end is told of it, with the first and the last day that something is asked about. */
export function planFields({ deliveryNum, orderNo, shopInfo, receiverInfo }: ZqgPlan, startTime?: string, endTime = startTime) {
  const { shopId, shopCode } = shopInfo ?? {}
  return { deliveryNum, orderNo, ...shopId && { shopCode, shopId }, receiverId: receiverInfo?.receiverId, startTime, endTime }
}
