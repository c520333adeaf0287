import type { Order } from '../orders/order'

interface Split { status: number }

/** The warehouse's state of each line of an order that is collected in a store; all lines are there once it is on its way. */
export function splitsOf({ orderType, orderStatus, mall, kvoOrderGoodsList }: Order): Split[] | undefined {
  if (!mall || orderType === 3) return undefined
  const splits = (mall.mallOrderSapSplitList as Split[] | undefined) ?? kvoOrderGoodsList.map(() => ({ status: 1 }))
  return orderStatus > 1 ? splits.map(() => ({ status: 2 })) : splits
}
