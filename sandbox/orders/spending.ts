/*
 * Turns payments, partial refunds and closings into 'spent' events whose amounts can be added up.
 * `kept` holds what is left of each paid order, so closing takes back only the rest.
 */
import type { Order } from '../records'
import { paidMoney } from '../../src/features/order/refund'
import { happened, on } from '../events'
import { state } from '../state'

/** The pieces and the money of each order that weren't refunded. */
const kept = state(() => ({ left: new Map<string, { pieces: number, money: number }>() }))

on('orderPaid', order => {
  const pieces = [...order.kvoOrderGoodsList, ...order.detailGroupDTOList].reduce((sum, { quantity }) => sum + quantity, 0)
  const money = paidMoney(order)
  kept.left.set(order.orderNo, { pieces, money })
  happened('spent', { order, orders: 1, pieces, money })
})

/** Some goods of an order were refunded. */
export function partReturned(order: Order, pieces: number, money: number): void {
  const left = kept.left.get(order.orderNo)
  if (!left) return
  left.pieces -= pieces
  left.money -= money
  happened('spent', { order, orders: 0, pieces: -pieces, money: -money })
}

on('orderClosed', order => {
  // After 3 pieces for 3000 and a return of 1 for 1000, this reports -2 and -2000. An order closed
  // unpaid has no entry and reports nothing.
  const left = kept.left.get(order.orderNo)
  kept.left.delete(order.orderNo)
  if (left) happened('spent', { order, orders: -1, pieces: -left.pieces, money: -left.money })
})
