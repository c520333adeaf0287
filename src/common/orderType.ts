import * as shell from '@/shell'

/** How an order of a store is got: "1" taken away, "2" eaten there, "3" delivered. */
type OrderType = '1' | '2' | '3'

const types = ['1', '2', '3'] as const

/**
 * Whatever leads into ordering says here how the order is to be got, or that it doesn't know: what an
 * earlier road has meant never decides the next order.
 */
export function setOrderType(type?: string): void {
  if (type) shell.storage.set('orderType', type)
  else shell.storage.remove('orderType')
}

/** What the way into ordering has said; buying in a group leaves a type that is none of a store's. */
export const wantedOrderType = (): OrderType | undefined => types.find(type => type === String(shell.storage.get('orderType')))
