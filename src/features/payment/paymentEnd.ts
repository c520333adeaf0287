/**
 * What is known of a payment. `returned`: the app has taken the money for an order that was closed, which gives
 * it back; `unknown`: the back end doesn't say, so the order's page has to.
 */
export type PaymentEnd = 'paid' | 'failed' | 'returned' | 'unknown'

export interface Paid { orderStatus: number }

/** What an order of a store says of its payment; its 5 is a cancelled one. */
export function paymentOf({ orderStatus }: Paid): PaymentEnd | undefined {
  const status = orderStatus
  if (status === 0) return undefined
  return status > 0 && status !== 5 ? 'paid' : 'failed'
}

/** What one of the mall says; its 5 is a refund that was asked for, its 6 one that was made. */
export function mallPaymentOf({ orderStatus }: Paid): PaymentEnd | undefined {
  const status = orderStatus
  if (status === 0) return undefined
  return status > 0 && status !== 6 ? 'paid' : 'failed'
}

/** An order that puts money into the balance, maybe to pay another one. It has one goods, which is drawn by a fixed picture and neither evaluated nor invoiced. */
export const isRecharge = ({ kvoOrderGoodsList: [first] = [] }: { kvoOrderGoodsList?: { skuCode?: string }[] }): boolean => first?.skuCode === '10'
