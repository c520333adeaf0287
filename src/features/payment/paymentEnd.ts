/**
 * The result of a payment. `returned`: paid too late for an order that was closed already, and refunded;
 * `unknown`: the back end doesn't know yet, so the customer has to look at the order later.
 */
export type PaymentEnd = 'paid' | 'failed' | 'returned' | 'unknown'

export interface Paid { orderStatus: number }

/** The payment result of a store order; its status 5 is "cancelled". */
export function paymentOf({ orderStatus: status }: Paid): PaymentEnd | undefined {
  if (status === 0) return undefined
  return status > 0 && status !== 5 ? 'paid' : 'failed'
}

/** The payment result of a mall order; its status 5 is "refund requested", 6 "refunded". */
export function mallPaymentOf({ orderStatus: status }: Paid): PaymentEnd | undefined {
  if (status === 0) return undefined
  return status > 0 && status !== 6 ? 'paid' : 'failed'
}

/** Whether an order is a recharge, maybe to pay another order. Its only goods has a fixed picture and no evaluation or invoice. */
export const isRecharge = ({ kvoOrderGoodsList: [first] = [] }: { kvoOrderGoodsList?: { skuCode?: string }[] }): boolean => first?.skuCode === '10'
