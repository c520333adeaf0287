import { removeBatchCartsGoods } from '@/api/mall'
import { changeOrder, placedOrder, placedOrders } from '@/features/payment/placedOrders'
import { globalData } from '@/globalData'

/**
 * Runs changes of the mall cart one after another. Each one sends the whole cart back, so a change that
 * started from an older cart would remove what was added since.
 */
export function inTurn<T>(change: () => Promise<T>): Promise<T> {
  const done = Promise.resolve(globalData.mallCartChange).then(change)
  globalData.mallCartChange = done.catch(() => {})
  return done
}

/** Removes ordered goods from the cart, once for each order; to be called again until there is an answer. */
export function takeFromCart(orderNo: string): Promise<void> {
  return inTurn(async () => {
    // looked up in turn, since the checkout and the order's page may both have asked for it
    const { since, sent } = placedOrder(orderNo) ?? {}
    if (!since || !sent?.mallCart) return
    const { code } = await removeBatchCartsGoods({ ...sent.mallCart, isShowModel: true, isQuiet: true })
    if (code) changeOrder(since, { sent: { ...sent, mallCart: undefined } })
  })
}

/**
 * To be called within `inTurn` before a goods is put into the cart: if its removal got no answer, it isn't tried again, since
 * it may have been done and would now remove the new pieces.
 */
export function keepInCart(skuCode: string): void {
  for (const { since, sent } of placedOrders()) {
    if (sent?.mallCart?.mallCartsDetailBOList.some(line => line.skuCode === skuCode)) changeOrder(since, { sent: { ...sent, mallCart: undefined } })
  }
}
