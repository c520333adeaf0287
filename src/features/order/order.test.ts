/*
 * Checks which title is spoken for pick-up, failed and delivery orders, including those with an
 * outside rider.
 */
import type { OrderDetail } from '@/api/records/order'
import { expect, it } from 'vitest'
import { stateWords } from './order'

it.each<[says: string, order: Partial<OrderDetail>]>([
  ['待取餐，取餐号 138', { orderType: 1, orderStatus: 3 }],
  ['订单已完成', { orderType: 1, orderStatus: 4 }],
  ['订单异常', { orderType: 1, orderStatus: -2 }],
  ['等待门店完成备货', { orderType: 3, orderStatus: 2, orderDeliverType: 2 }],
  ['骑手已到店', { orderType: 3, orderStatus: 2, orderDeliverType: 1, deliverStatus: 4 }],
])('a screen reader says “%s”', (says, order) => {
  // Every case has a pick-up number, but only the order awaiting collection speaks it.
  expect(stateWords({ pickUpNumber: '138', ...order } as OrderDetail)).toBe(says)
})
