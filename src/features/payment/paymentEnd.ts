import { MallStatus, OrderStatus } from '@/common/orderStatus'

/**
 * The result of a payment. `returned`: paid too late for an order that was closed already, and refunded;
 * `unknown`: the back end doesn't know yet, so the customer has to look at the order later.
 */
export type PaymentEnd = 'paid' | 'failed' | 'returned' | 'unknown'

export interface Paid { orderStatus: number }

/** How the payment of a store's order has ended; undefined while it is open. */
export function paymentOf({ orderStatus: status }: Paid): PaymentEnd | undefined {
  if (status === OrderStatus.unpaid) return undefined
  return status > 0 && status !== OrderStatus.cancelled ? 'paid' : 'failed'
}

/** The same for an order of the mall. */
export function mallPaymentOf({ orderStatus: status }: Paid): PaymentEnd | undefined {
  if (status === MallStatus.unpaid) return undefined
  return status > 0 && status !== MallStatus.refunded ? 'paid' : 'failed'
}

/** Whether an order is a recharge, maybe to pay another order. Its only goods has a fixed picture and no evaluation or invoice. */
export const isRecharge = ({ kvoOrderGoodsList: [first] = [] }: { kvoOrderGoodsList?: { skuCode?: string }[] }): boolean => first?.skuCode === '10'
