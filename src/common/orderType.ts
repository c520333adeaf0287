import * as shell from '@/shell'

/** How the customer gets an order of a store. */
export const OrderType = { takeAway: '1', dineIn: '2', delivery: '3' } as const
export type OrderTypeCode = typeof OrderType[keyof typeof OrderType]

/**
 * Called by everything that leads into ordering, with the order type or without one, so that the type of
 * an earlier order never decides the next one.
 */
export function setOrderType(type?: string): void {
  if (type) shell.storage.set('orderType', type)
  else shell.storage.remove('orderType')
}

/** The type that was set for the next order; buying in a group stores a type that no store order has, which is ignored. */
export const wantedOrderType = (): OrderTypeCode | undefined => Object.values(OrderType).find(type => type === String(shell.storage.get('orderType')))
