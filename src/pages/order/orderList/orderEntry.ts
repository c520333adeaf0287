import type { OrderListItem } from '@/api/records/order'
import type { Route } from '@/pageTable'
import type { QueryInput } from '@/shell'
import { handsOut, isBeingBrought, MallStatus, OrderKind, OrderStatus } from '@/common/orderStatus'
import { estimatedTime, PAYMENT_COMING, secondsLeft, timeLeft } from '@/features/order/order'
import { isRecharge } from '@/features/payment/paymentEnd'
import { paymentComes } from '@/features/payment/placedOrders'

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
  [MallStatus.paid]: { text: '商品待发货' },
  [MallStatus.toStore]: { text: '商品送往门店中' },
  [MallStatus.ready]: { text: '待自提' },
  [MallStatus.completed]: { text: '已完成', grey: true },
  [MallStatus.refundAsked]: { text: '售后中' },
  [MallStatus.refunded]: { text: '已退款' },
}

/** The state of an order in one line; `planned`: states in which a subscription shows its deliveries. */
export function stateText(entry: OrderListItem, planned = [MallStatus.subscribed]): StateText {
  const { orderType: type, orderStatus: status, orderDeliverType: deliver, planDetail: plan } = entry
  if (type === OrderKind.delivery && (isBeingBrought(status) || status === OrderStatus.delivered)) {
    if (deliver === 1) return riderTexts[entry.deliverStatus ?? 0] ?? { text: '' }
    if (deliver === 2) return status === OrderStatus.delivered ? { text: '商品已送达', grey: true } : { text: `预计 ${estimatedTime(entry.orderQueryDTO as never)} 送达` }
  }
  if (plan && planned.includes(status)) {
    if (entry.refuseStatus) return { text: '退款中', plain: true }
    return { text: entry.childrenOrderStatus === 6 || status === MallStatus.refunded ? '已退款' : `第${plan.currentCycle}次/共${plan.cycle}次`, plain: true }
  }
  if (status === OrderStatus.closed) return { text: '交易关闭', grey: true }
  if (status === OrderStatus.unpaid) return { text: paymentComes(entry) ? PAYMENT_COMING.title : `${countDownTime(entry)}后将取消` }
  return isMall(entry) ? mallText(entry) : storeText(entry)
}

function mallText({ orderStatus, orderType }: OrderListItem): StateText {
  if (orderStatus === MallStatus.ready && orderType === OrderKind.delivery) return { text: '已发货' }
  return mallTexts[orderStatus] ?? { text: '' }
}

function storeText(entry: OrderListItem): StateText {
  const { orderType: type, orderStatus: status, returnStatus } = entry
  const refundKind = type === OrderKind.couponPack || type === OrderKind.groupBuy || isRecharge(entry.orderQueryDTO)
  switch (status) {
    case OrderStatus.paid: return { text: '等待门店接单' }
    case OrderStatus.preparing: return { text: type === OrderKind.groupBuy ? '拼团中' : '门店备货中' }
    case OrderStatus.ready: return { text: '待取餐' }
    case OrderStatus.completed:
      if (refundKind && returnStatus === 0) return { text: '退款中', grey: true }
      if (refundKind && returnStatus === 1) return { text: '已退款', grey: true }
      return { text: '已完成', grey: true }
    case OrderStatus.cancelled: return { text: entry.refundStatus === 1 ? '已退款' : '', grey: true }
    case OrderStatus.onTheWay: return { text: type === OrderKind.delivery ? '待配送' : '' }
    case OrderStatus.delivered: return { text: type === OrderKind.delivery ? '待确认' : '' }
    case OrderStatus.exception: return { text: '订单异常', grey: true }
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
export const hasFailed = (entry: OrderListItem): boolean => !isMall(entry) && entry.orderStatus === OrderStatus.exception

/** Whether the customer can collect the order at a store now, or soon. */
export const isPickUp = (entry: OrderListItem): boolean =>
  !isMall(entry) && [OrderKind.takeAway, OrderKind.dineIn].includes(entry.orderType) && [OrderStatus.preparing, OrderStatus.ready].includes(entry.orderStatus)

/** Whether today's delivery of a subscription waits at the store, which hands it out for a code. */
export const isHandedOut = ({ planDetail, orderStatus, orderType, todayDeliveryPlan }: OrderListItem): boolean =>
  !!planDetail && handsOut(orderStatus) && orderType !== OrderKind.delivery && todayDeliveryPlan?.status === 3

/** The buttons that both versions of the list have, for orders on their way or received. */
export function commonOffers(entry: OrderListItem): [Action, boolean][] {
  const { orderStatus: status, orderQueryDTO: own } = entry
  const mall = isMall(entry)
  const brought = entry.orderType === OrderKind.delivery
  const knowsRider = own.orderDeliverType === 1 && ![1, 2].includes(own.deliverStatus ?? 0) && !!own.carrierDriverPhone
  return [
    ['callRider', brought && isBeingBrought(status) && knowsRider],
    ['receive', brought && ((!mall && status === OrderStatus.delivered) || (entry.orderDeliverType === 2 && isBeingBrought(status)))],
    ['pickUp', isPickUp(entry)],
    ['review', status === OrderStatus.completed && !entry.commentDTO && !isRecharge(own) && (mall || entry.orderType <= OrderKind.delivery)],
  ]
}

export function actionsOf(entry: OrderListItem): Action[] {
  const { orderType: type, orderStatus: status, orderQueryDTO: own } = entry
  const brought = type === OrderKind.delivery
  return offered([
    ['pay', status === OrderStatus.unpaid],
    ['cancel', status === OrderStatus.unpaid],
    ...commonOffers(entry),
    [own.storeTel ? 'callStore' : 'callService', (!brought && (isMall(entry) ? status > 0 : status === OrderStatus.paid || hasFailed(entry))) || type === OrderKind.couponPack],
    ['callService', brought && (status >= 0 || hasFailed(entry))],
    ['verify', isHandedOut(entry)],
  ])
}

/** The page of an entry, for both versions of the list; `keeps`: the list stays in place meanwhile. */
export function detailOf(entry: OrderListItem, isWeb = false): { route: Route, query: QueryInput, keeps: boolean } {
  const { orderNo, productOrderNo } = entry
  const both = productOrderNo ? { orderNo: productOrderNo, productOrderNo: orderNo } : { orderNo }
  if (isMall(entry)) return { route: 'packageMall/pages/orderDetail/orderDetail', query: both, keeps: true }
  if (entry.orderType === OrderKind.couponPack) return { route: 'packageActivity/pages/couponGroup/couponDetail/couponDetail', query: { orderNo }, keeps: false }
  if (entry.orderType === OrderKind.delivery && entry.orderDeliverType === 1 && ![OrderStatus.unpaid, OrderStatus.paid].includes(entry.orderStatus)) {
    return {
      route: isWeb ? 'packageOrder/pages/orderDetailDeliver/orderDetailDeliver' : 'packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp',
      query: { orderNo },
      keeps: false,
    }
  }
  if (entry.orderType === OrderKind.groupBuy) return { route: 'packageOrder/pages/collage/collageOrder/collageOrder', query: { orderNo }, keeps: false }
  return { route: 'packageOrder/pages/orderDetail/orderDetail', query: both, keeps: true }
}
