import * as shell from '@/shell'

/** How an order of a store is got, as the back end writes it. */
export const OrderType = { takeAway: '1', dineIn: '2', delivery: '3' } as const
export type OrderTypeCode = typeof OrderType[keyof typeof OrderType]

/**
 * Whatever leads into ordering says here how the order is to be got, or that it doesn't know: what an
 * earlier road has meant never decides the next order.
 */
export function setOrderType(type?: string): void {
  if (type) shell.storage.set('orderType', type)
  else shell.storage.remove('orderType')
}

/** What the way into ordering has said; buying in a group leaves a type that is none of a store's. */
export const wantedOrderType = (): OrderTypeCode | undefined => Object.values(OrderType).find(type => type === String(shell.storage.get('orderType')))
