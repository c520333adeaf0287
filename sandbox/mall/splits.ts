import type { Order } from '../orders/order'

interface Split { status: number }

/** What the warehouse has of an order that is collected: everything, once it is on its way. Before, each line has a state of its own. */
export function splitsOf({ orderType, orderStatus, mall, kvoOrderGoodsList }: Order): Split[] | undefined {
  if (!mall || orderType === 3) return undefined
  const splits = (mall.mallOrderSapSplitList as Split[] | undefined) ?? kvoOrderGoodsList.map(() => ({ status: 1 }))
  return orderStatus > 1 ? splits.map(() => ({ status: 2 })) : splits
}
