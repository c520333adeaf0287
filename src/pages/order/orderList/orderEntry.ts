import type { OrderListItem } from '@/api/records/order'
import type { Route } from '@/pageTable'
import type { QueryInput } from '@/shell'
import { estimatedTime, secondsLeft, timeLeft } from '@/features/order/order'
import { isRecharge } from '@/features/payment/paymentEnd'

export const isMall = (entry: OrderListItem): boolean => entry.orderFlag === 2
const firstLine = (entry: OrderListItem) => entry.orderQueryDTO.kvoOrderGoodsList?.[0]

export function shopName(entry: OrderListItem): string {
  return String(entry.orderNo).startsWith('mm') && firstLine(entry)?.goodsType === 2 ? '普通门店使用' : entry.shopName
}

export interface StateText { text: string, grey?: boolean, plain?: boolean }

const riderTexts: Record<number, StateText> = {
  1: { text: '等待骑手接单' },
  2: { text: '等待骑手接单' },
  3: { text: '骑手正赶往门店' },
  4: { text: '骑手已到店' },
  5: { text: '骑手配送中' },
  6: { text: '商品已送达', grey: true },
}

const mallTexts: Record<number, StateText> = {
  1: { text: '商品待发货' },
  2: { text: '商品送往门店中' },
  3: { text: '待自提' },
  4: { text: '已完成', grey: true },
  6: { text: '已退款' },
}

/** The state of an order in one line; `planned`: states in which a subscription shows its deliveries. */
export function stateText(entry: OrderListItem, planned = [20]): StateText {
  const { orderType: type, orderStatus: status, orderDeliverType: deliver, planDetail: plan } = entry
  if (type === 3 && [2, 6, 7].includes(status)) {
    if (deliver === 1) return riderTexts[Number(entry.deliverStatus)] ?? { text: '' }
    if (deliver === 2) return status === 7 ? { text: '商品已送达', grey: true } : { text: `预计 ${estimatedTime(entry.orderQueryDTO as never)} 送达` }
  }
  if (plan && planned.includes(status)) {
    if (entry.refuseStatus) return { text: '退款中', plain: true }
    return { text: entry.childrenOrderStatus === 6 || status === 6 ? '已退款' : `第${plan.currentCycle}次/共${plan.cycle}次`, plain: true }
  }
  if (status === -1) return { text: '交易关闭', grey: true }
  if (status === 0) return { text: `${countDownTime(entry)}后将取消` }
  return isMall(entry) ? mallText(entry) : storeText(entry)
}

function mallText({ orderStatus, oldStatus, orderType }: OrderListItem): StateText {
  if (orderStatus === 3 && orderType === 3) return { text: '已发货' }
  return mallTexts[orderStatus === 5 ? Number(oldStatus) : orderStatus] ?? { text: '' }
}

function storeText(entry: OrderListItem): StateText {
  const { orderType: type, orderStatus: status, returnStatus } = entry
  const refundKind = type === 4 || type === 5 || isRecharge(entry.orderQueryDTO)
  switch (status) {
    case 1: return { text: '等待门店接单' }
    case 2: return { text: type === 5 ? '拼团中' : '门店备货中' }
    case 3: return { text: '待取餐' }
    case 4:
      if (refundKind && returnStatus === 0) return { text: '退款中', grey: true }
      if (refundKind && returnStatus === 1) return { text: '已退款', grey: true }
      return refundKind || firstLine(entry) ? { text: '已完成', grey: true } : { text: '' }
    case 5: return { text: entry.refundStatus === 1 ? '已退款' : '', grey: true }
    case 6: return { text: type === 3 ? '待配送' : '' }
    case 7: return { text: type === 3 ? '待确认' : '' }
    case -2: return { text: '订单异常', grey: true }
  }
  return { text: '' }
}

function countDownTime({ orderQueryDTO: { createTime } }: OrderListItem): string {
  const { minutes, seconds } = timeLeft(createTime)
  return secondsLeft(createTime) < 0 ? '00:00 ' : `${minutes}:${seconds} `
}

/** The buttons of an entry, in their order. */
export type Action = 'pay' | 'cancel' | 'callRider' | 'receive' | 'pickUp' | 'review' | 'callStore' | 'callService' | 'chat' | 'refund' | 'plan' | 'verify'

/** The actions whose condition is true, without duplicates. */
export const offered = (offers: [Action, boolean][]): Action[] => [...new Set(offers.filter(([, holds]) => holds).map(([action]) => action))]

/** Whether the refund has failed, so that the staff must handle it. */
export const hasFailed = (entry: OrderListItem): boolean => !isMall(entry) && entry.orderStatus === -2

/** The buttons that both versions of the list have, for orders on their way or received. */
export function commonOffers(entry: OrderListItem): [Action, boolean][] {
  const { orderType: type, orderStatus: status, orderQueryDTO: own } = entry
  const mall = isMall(entry)
  return [
    ['callRider', type === 3 && [2, 6].includes(status) && own.orderDeliverType === 1 && ![1, 2].includes(own.deliverStatus ?? 0) && !!own.carrierDriverPhone],
    ['receive', type === 3 && ((!mall && status === 7) || (entry.orderDeliverType === 2 && [2, 6].includes(status)))],
    ['pickUp', !mall && [1, 2].includes(type) && [2, 3].includes(status)],
    ['review', status === 4 && !entry.commentDTO && !isRecharge(entry.orderQueryDTO) && (mall || ![4, 5, 6].includes(type))],
  ]
}

export function actionsOf(entry: OrderListItem): Action[] {
  const { orderType: type, orderStatus: status, orderQueryDTO: own } = entry
  return offered([
    ['pay', status === 0],
    ['cancel', status === 0],
    ...commonOffers(entry),
    [own.storeTel ? 'callStore' : 'callService', (type !== 3 && (isMall(entry) ? status > 0 : status === 1 || hasFailed(entry))) || type === 4],
    ['callService', type === 3 && (status >= 0 || hasFailed(entry))],
  ])
}

/** The page of an entry, for both versions of the list; `keeps`: the list stays in place meanwhile. */
export function detailOf(entry: OrderListItem, isWeb = false): { route: Route, query: QueryInput, keeps: boolean } {
  const { orderNo, productOrderNo } = entry
  const both = productOrderNo ? { orderNo: productOrderNo, productOrderNo: orderNo } : { orderNo }
  if (isMall(entry)) return { route: 'packageMall/pages/orderDetail/orderDetail', query: both, keeps: true }
  if (entry.orderType === 4) return { route: 'packageActivity/pages/couponGroup/couponDetail/couponDetail', query: { orderNo }, keeps: false }
  if (entry.orderType === 3 && entry.orderDeliverType === 1 && ![0, 1].includes(entry.orderStatus)) {
    return {
      route: isWeb ? 'packageOrder/pages/orderDetailDeliver/orderDetailDeliver' : 'packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp',
      query: { orderNo },
      keeps: false,
    }
  }
  if (entry.orderType === 5) return { route: 'packageOrder/pages/collage/collageOrder/collageOrder', query: { orderNo }, keeps: false }
  return { route: 'packageOrder/pages/orderDetail/orderDetail', query: both, keeps: true }
}
