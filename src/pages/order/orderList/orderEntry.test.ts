import type { OrderListItem } from '@/api/records/order'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { timeOf } from '@/common/date'
import { rememberOrder } from '@/features/payment/placedOrders'
import { stateText } from './orderEntry'
import { webStateText } from './webEntry'

beforeEach(() => { vi.useFakeTimers({ now: timeOf('2024-05-01 12:15:00.400') }) })
afterEach(() => { vi.useRealTimers() })

type Case = [says: string, looks: 'plain' | 'grey' | '', entry: Partial<Omit<OrderListItem, 'orderQueryDTO'>>, own?: Partial<OrderListItem['orderQueryDTO']>]

it.each<Case>([
  ['0:5 后将取消', '', { orderStatus: 0 }, { createTime: '2024-05-01 12:00:05' }],
  ['0:0 后将取消', '', { orderStatus: 0 }, { createTime: '2024-05-01 12:00:00' }],
  ['00:00 后将取消', '', { orderStatus: 0 }, { createTime: '2024-05-01 11:59:59' }],
  ['交易关闭', 'grey', { orderStatus: -1 }],
  ['已退款', 'grey', { orderStatus: 5, refundStatus: 1 }],
  ['骑手已到店', '', { orderType: 3, orderStatus: 2, orderDeliverType: 1, deliverStatus: 4 }],
  ['预计 13:05 送达', '', { orderType: 3, orderStatus: 6, orderDeliverType: 2 }, { createTime: '2024-05-01 12:20:10' }],
  ['订单异常', 'grey', { orderStatus: -2 }],
  ['售后中', '', { orderFlag: 2, orderStatus: 5 }],
  ['已完成', 'grey', { orderType: 6, orderStatus: 4 }],
  ['已发货', '', { orderFlag: 2, orderStatus: 3, orderType: 3 }],
  ['退款中', 'grey', { orderType: 4, orderStatus: 4, returnStatus: 0 }],
  ['第2次/共8次', 'plain', { orderFlag: 2, orderStatus: 20, planDetail: { currentCycle: 2, cycle: 8 } }],
])('says “%s”', (says, looks, entry, own) => {
  const { text, grey, plain } = stateText({ orderNo: '1', orderType: 1, orderQueryDTO: { ...own }, ...entry } as OrderListItem)
  expect([text, grey ? 'grey' : plain ? 'plain' : '']).toEqual([says, looks])
})

it('says that a subscription was refunded whole', () => {
  expect(
    webStateText({ orderNo: '1', orderFlag: 2, orderType: 3, orderStatus: 6, planDetail: { currentCycle: 1, cycle: 7 }, orderQueryDTO: {} } as OrderListItem)
      .text,
  ).toBe('已退款')
})

it('says of an order that was just paid that the payment is being confirmed', () => {
  rememberOrder('mm1', { paid: true })
  expect(stateText({ orderNo: 'mm1', orderStatus: 0, orderQueryDTO: { createTime: '2024-05-01 12:10:00' } } as OrderListItem).text).toBe('支付确认中')
})
