import type { Action, StateText } from './orderEntry'
import type { OrderListItem } from '@/api/records/order'
import { commonOffers, hasFailed, isMall, offered, stateText } from './orderEntry'

// Where the web version of the order list differs from the order tab.

export function webStateText(entry: OrderListItem): StateText {
  if (entry.expiredAutoRefundFlag) return { text: '过期退' }
  return { text: stateText(entry, [20, 5, 6]).text, grey: entry.orderStatus === -1 }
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
  const refusable = type === 3 ? [1, 2].includes(status) && entry.orderDetailDTOList?.[0]?.refuseStatus === undefined : [1, 2, 3].includes(status)
  return offered([
    ['pay', status === 0],
    ['cancel', status === 0],
    ['chat', type === 3 ? orderNo.includes('mm') : mall && status > 0],
    [own.storeTel ? 'callStore' : 'callService', (!mall && (status === 1 || hasFailed(entry)) && type !== 3) || type === 4],
    ...commonOffers(entry),
    ['refund', mall && refusable && canRefund(entry.mallOrderSapSplitList)],
    ['plan', !!planDetail && ![0, -1, 6].includes(status)],
    ['verify', !!planDetail && status === 20 && type === 1 && entry.todayDeliveryPlan?.status === 3],
  ])
}
