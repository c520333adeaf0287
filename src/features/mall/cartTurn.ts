import { removeBatchCartsGoods } from '@/api/mall'
import { changeOrder, placedOrder } from '@/features/payment/placedOrders'
import { globalData } from '@/globalData'

/**
 * Changes of the mall cart are made one after the other. The back end takes a list that is sent back as the
 * whole cart: one that arrives late would take out what has been put in since it was read.
 */
export function inTurn<T>(change: () => Promise<T>): Promise<T> {
  const done = Promise.resolve(globalData.mallCartChange).then(change)
  globalData.mallCartChange = done.catch(() => {})
  return done
}

/** There is an order: what it was made of leaves the cart, once. */
export async function takeFromCart(orderNo: string): Promise<void> {
  const { since, sent } = placedOrder(orderNo) ?? {}
  if (!since || !sent?.mallCart) return
  changeOrder(since, { sent: { ...sent, mallCart: undefined } })
  await inTurn(() => removeBatchCartsGoods({ ...sent.mallCart, isShowModel: true }))
}
