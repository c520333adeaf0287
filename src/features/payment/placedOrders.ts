import type { PaymentEnd } from './paymentEnd'
import type { OrderListItem } from '@/api/records/order'
import type { PlacedOrder } from '@/stored'
import { now } from '@/common/clock'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

/** What was ordered last on this phone, the newest last. */
export const placedOrders = (): PlacedOrder[] => globalData.placedOrders ?? (shell.storage.get('placedOrders') || [])

export function keepOrders(orders: PlacedOrder[]): void {
  globalData.placedOrders = orders.slice(-10)
  shell.storage.set('placedOrders', globalData.placedOrders)
}

/** An order by its number; the recharge that pays it counts as one with it. */
export const placedOrder = (orderNo: string): PlacedOrder | undefined => placedOrders().find(one => one.orderNo === orderNo || one.pays === orderNo)

export const orderSentAt = (since: number) => placedOrders().find(one => one.since === since)

export function changeOrder(since: number, news: Partial<PlacedOrder>): void {
  keepOrders(placedOrders().map(one => one.since === since ? { ...one, ...news } : one))
}

/** Notes what has become known of an order, if it is one of the last. */
export function noteOrder(orderNo: string, news: Partial<PlacedOrder>): void {
  const known = placedOrder(orderNo)
  if (known) changeOrder(known.since, news)
}

/** The same for an order that matters from now on, wherever it was placed. */
export function rememberOrder(orderNo: string, facts: Partial<PlacedOrder>): void {
  if (!placedOrder(orderNo)) keepOrders([...placedOrders(), { since: now(), orderNo }])
  noteOrder(orderNo, facts)
}

/** Notes which orders the recharges in a list pay, so that nobody pays or cancels one whose money is on its way. */
export function joinRecharges(list: OrderListItem[]): void {
  for (const { orderNo, productOrderNo } of list) {
    if (productOrderNo) noteOrder(orderNo, { pays: productOrderNo })
  }
}

/**
 * A page has shown how an order stands, and the recharge that pays it. Nothing more has to be said of it
 * then, unless money may have been taken of which the back end doesn't know.
 */
export function showedOrder(orderNo: string, end: PaymentEnd | undefined, recharge = ''): void {
  const known = placedOrder(orderNo) ?? placedOrder(recharge)
  if (!known || known.settled) return
  const hasGifts = end !== 'failed' && !!known.result?.orderNo
  changeOrder(known.since, {
    ...recharge && { pays: orderNo },
    // an order whose recharge has come without paying it is free again
    ...end && { app: undefined, paid: undefined },
    // a recharge that nobody has paid is given up before the next one
    settled: !hasGifts && (!!end || !(known.app || known.paid || known.result)),
  })
}

/** ms for which an order that nobody has seen is talked about */
const NEWS = 2 * 3600000

/** Something has still to be said of an order; not of one long ago, or that was dated ahead by a clock that was wrong. */
export const isOpen = ({ since, sent, settled }: PlacedOrder): boolean => !!sent && !settled && Math.abs(now() - since) < NEWS

/** Orders without a number, the newest first. */
export const missingOrders = () => placedOrders().filter(one => isOpen(one) && !one.orderNo).reverse()

/** The last order, until the customer has seen it. */
export const unseenOrder = (): PlacedOrder | undefined => placedOrders().findLast(one => isOpen(one) && one.orderNo)
