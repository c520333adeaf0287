import type { Action, StateText } from './orderEntry'
import type { OrderListItem } from '@/api/records/order'
import { MallStatus, OrderKind, OrderStatus } from '@/common/orderStatus'
import { commonOffers, hasFailed, isHandedOut, isMall, offered, stateText } from './orderEntry'

// Where the web version of the order list differs from the order tab.

export function webStateText(entry: OrderListItem): StateText {
  if (entry.expiredAutoRefundFlag) return { text: '过期退' }
  return { text: stateText(entry, [MallStatus.subscribed, MallStatus.refundAsked, MallStatus.refunded]).text, grey: entry.orderStatus === MallStatus.closed }
}

/** Whether the warehouse can still stop the goods; orders without a warehouse can be refunded. */
function canRefund(splits: OrderListItem['mallOrderSapSplitList']): boolean {
  if (!splits) return true
  const some = (...states: number[]) => splits.some(({ status }) => states.includes(status))
  const all = (...states: number[]) => splits.every(({ status }) => states.includes(status))
  return some(1) && !all(1, 4) && !some(2)
}

export function webActionsOf(entry: OrderListItem): Action[] {
  const { orderNo, orderType: type, orderStatus: status, planDetail, orderQueryDTO: own } = entry
  const mall = isMall(entry)
  const brought = type === OrderKind.delivery
  const isEarly = [MallStatus.paid, MallStatus.toStore].includes(status)
  const refusable = brought ? isEarly && entry.orderDetailDTOList?.[0]?.refuseStatus === undefined : isEarly || status === MallStatus.ready
  return offered([
    ['pay', status === OrderStatus.unpaid],
    ['cancel', status === OrderStatus.unpaid],
    ['chat', brought ? orderNo.includes('mm') : mall && status > 0],
    [own.storeTel ? 'callStore' : 'callService', (!mall && (status === OrderStatus.paid || hasFailed(entry)) && !brought) || type === OrderKind.couponPack],
    ...commonOffers(entry),
    ['refund', mall && refusable && canRefund(entry.mallOrderSapSplitList)],
    ['plan', !!planDetail && ![MallStatus.unpaid, MallStatus.closed, MallStatus.refunded].includes(status)],
    ['verify', isHandedOut(entry)],
  ])
}
