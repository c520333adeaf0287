import type { PaymentEnd } from './paymentEnd'
import type { OrderListItem } from '@/api/records/order'
import type { PlacedOrder } from '@/stored'
import { now } from '@/common/clock'
import { OrderStatus } from '@/common/orderStatus'
import { globalData } from '@/globalData'
import { pageTable } from '@/pageTable'
import * as shell from '@/shell'

/** The last orders placed on this phone, and older recharges with gifts to come, newest last. */
export const placedOrders = (): PlacedOrder[] => globalData.placedOrders ?? (shell.storage.get('placedOrders') || [])

export function keepOrders(orders: PlacedOrder[]): void {
  globalData.placedOrders = orders.filter(({ result, settled }, index) => index >= orders.length - 10 || (result?.orderNo && !settled))
  shell.storage.set('placedOrders', globalData.placedOrders)
}

/** Finds an order by its number, or by that of the order which it pays (for a recharge). */
export const placedOrder = (orderNo: string): PlacedOrder | undefined => placedOrders().find(one => one.orderNo === orderNo || one.pays === orderNo)

/** Whether an order was paid on this phone, but the back end doesn't know it yet. */
export const paymentComes = ({ orderNo, orderStatus }: { orderNo: string, orderStatus: number }): boolean =>
  orderStatus === OrderStatus.unpaid && !!placedOrder(orderNo)?.paid

export const orderSentAt = (since: number) => placedOrders().find(one => one.since === since)

export function changeOrder(since: number, news: Partial<PlacedOrder>): void {
  keepOrders(placedOrders().map(one => one.since === since ? { ...one, ...news } : one))
}

/** Updates a stored order; ignored for others. */
export function noteOrder(orderNo: string, news: Partial<PlacedOrder>): void {
  const known = placedOrder(orderNo)
  if (known) changeOrder(known.since, news)
}

/** Updates an order, and stores it if it isn't there yet. */
export function rememberOrder(orderNo: string, facts: Partial<PlacedOrder>): void {
  if (!placedOrder(orderNo)) keepOrders([...placedOrders(), { since: now(), orderNo }])
  noteOrder(orderNo, facts)
}

/** Notes which order each recharge in a list pays, so that it isn't paid again or cancelled meanwhile. */
export function joinRecharges(list: OrderListItem[]): void {
  for (const { orderNo, productOrderNo } of list) {
    if (productOrderNo) noteOrder(orderNo, { pays: productOrderNo })
  }
}

/** For each order whose payment is waited for, who wants to hear of its end. */
const waiting = new Map<string, (end: PaymentEnd) => void>()

/**
 * Calls `heard` when a page shows how the payment of an order has ended, or with "unknown" when somebody else begins to
 * wait for it, since the order is paid anew. Returns a function that stops this.
 */
export function awaitEnd(orderNo: string, heard: (end: PaymentEnd) => void): () => void {
  waiting.get(orderNo)?.('unknown')
  waiting.set(orderNo, heard)
  return () => { if (waiting.get(orderNo) === heard) waiting.delete(orderNo) }
}

/**
 * Called when a page has shown an order and the recharge that pays it. The home tab then stops mentioning it, unless
 * a payment is still open.
 */
export function showedOrder(orderNo: string, end: PaymentEnd | undefined, recharge = ''): void {
  const known = placedOrder(orderNo) ?? placedOrder(recharge)
  if (!known || known.settled) return
  if (end) waiting.get(known.orderNo!)?.(end)
  const hasGifts = end !== 'failed' && !!known.result?.orderNo
  changeOrder(known.since, {
    ...recharge && { pays: orderNo },
    // the result is known, so a payment app isn't waited for any more
    ...end ? { app: undefined, paid: undefined } : known.paid && { paid: 'seen' },
    // an unpaid recharge stays open, since the next one must cancel it first
    settled: !hasGifts && (!!end || !(known.app || known.paid || known.result)),
  })
}

/** ms for which an unseen order is mentioned */
const NEWS = 2 * 3600000

/** Whether an order still has to be shown; not if it is old, dated ahead by a wrong clock, or was stored by a version with other pages. */
export const isOpen = ({ since, sent, settled }: PlacedOrder): boolean => pageTable.has(sent?.route ?? '') && !settled && Math.abs(now() - since) < NEWS

/** Lost orders (without a number), newest first. */
export const missingOrders = () => placedOrders().filter(one => isOpen(one) && !one.orderNo).reverse()

/** The last order, until the customer has seen it. */
export const unseenOrder = (): PlacedOrder | undefined => placedOrders().findLast(one => isOpen(one) && one.orderNo)
