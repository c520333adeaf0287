import type { RefundInfo } from '../../src/api/records/mallOrder'
import type { Order } from '../orders/order'
import { paidMoney } from '../../src/features/order/refund'
import { firstPossible } from './days'
import { bottlesOf, openDays, planOfOrder } from './plans'
import { finish, postpone } from './running'

/** The refundable amount of a subscription: for the bottles that aren't prepared yet. */
export function refundable(order: Order): RefundInfo | undefined {
  const plan = planOfOrder(order)
  if (!plan) return undefined
  const open = openDays(plan)
  return {
    orderNo: order.orderNo,
    refuseMoney: Math.floor(paidMoney(order) * bottlesOf(open) / bottlesOf(plan.days)),
    expensesAmount: 0,
    minTime: open[0]?.time,
    maxTime: open.at(-1)?.time,
  }
}

/** Stops all open deliveries until the refund is decided. */
export function holdDeliveries(order: Order): void {
  for (const delivery of openDays(planOfOrder(order)!)) delivery.refund = 'open'
}

/** Cancels the stopped deliveries, or continues with them; those whose day has passed come later. */
export function releaseDeliveries(order: Order, refunded: boolean): void {
  const plan = planOfOrder(order)!
  const held = plan.days.filter(({ refund }) => refund === 'open')
  for (const delivery of held) delivery.refund = refunded ? 'done' : undefined
  if (!refunded) postpone(plan, held.filter(({ time }) => time < firstPossible()))
  finish(order)
}
