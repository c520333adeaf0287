import type { OrderDetail, OrderGoodsLine } from '@/api/records/order'
import { now } from '@/common/clock'
import { dateAdd, hourText, timeOf, toHHmmss } from '@/common/date'
import { isBeingBrought, OrderKind, OrderStatus } from '@/common/orderStatus'
import { isRecharge } from '@/features/payment/paymentEnd'
import { paymentComes } from '@/features/payment/placedOrders'
import { backText } from './refund'

/** The head of an order whose refund has failed. */
export const REFUND_FAILED = { icon: 'warning', title: '订单异常', text: '退款异常，将转由人工处理' } as const

/** The head of an order that was paid, as long as the back end doesn't know it. */
export const PAYMENT_COMING = { icon: 'clock', title: '支付确认中' } as const

/** The class of a button that pays an order: it stands out, unless the order was paid just now. */
export const payButton = (order: OrderDetail): string => paymentComes(order) ? 'button' : 'button-primary'

const kindNames: Record<number, string> = { [OrderKind.takeAway]: '打包带走', [OrderKind.dineIn]: '店内就餐', [OrderKind.delivery]: '外卖配送' }

/** Whether a store makes the order; it makes no cards, packs and recharges. */
export const isMade = (order: OrderDetail): boolean => order.orderType <= OrderKind.delivery && !isRecharge(order)

export const orderKindName = (order: OrderDetail): string => kindNames[order.orderType] ?? ''
export const deliverName = (order: OrderDetail): string => order.orderDeliverType === 1 ? '第三方配送' : '门店配送'

/** The title for the state of an order; undefined keeps the former title. */
export function statusTitle(order: OrderDetail): string | undefined {
  switch (order.orderStatus) {
    case OrderStatus.closed: return '订单已关闭'
    case OrderStatus.unpaid: return paymentComes(order) ? PAYMENT_COMING.title : '等待支付'
    case OrderStatus.paid: return isMade(order) ? '等待门店接单' : undefined
    case OrderStatus.preparing: return order.orderType === OrderKind.delivery ? '等待门店完成备货' : '等待出餐'
    case OrderStatus.ready: return '待取餐'
    case OrderStatus.completed: return '订单已完成'
    case OrderStatus.cancelled: return '订单已取消'
    case OrderStatus.onTheWay: return '等待门店送达'
    case OrderStatus.delivered: return '商品已送达'
  }
}

/** Whether the state of the order can't change any more. */
export function hasEnded(order: OrderDetail): boolean {
  return [OrderStatus.closed, OrderStatus.completed, OrderStatus.cancelled].includes(order.orderStatus)
}

const riderTitles: Record<number, string> = { 1: '等待骑手接单', 2: '等待骑手接单', 3: '骑手正赶往门店', 4: '骑手已到店', 5: '骑手配送中', 6: '商品已送达' }
export const riderTitle = (order: OrderDetail): string => riderTitles[Number(order.deliverStatus)] ?? ''

/** Whether the order is on its way with an outside rider, who is shown on a map. */
export function isRiderDelivery(order: OrderDetail): boolean {
  return order.orderType === OrderKind.delivery && order.orderDeliverType === 1
    && ![OrderStatus.unpaid, OrderStatus.paid].includes(order.orderStatus)
}

/** The state of an order for screen readers, with the number by which it is collected. */
export function stateWords(order: OrderDetail): string {
  const { orderStatus: status, orderType, pickUpNumber } = order
  if (status === OrderStatus.exception) return REFUND_FAILED.title
  const state = (isRiderDelivery(order) && isBeingBrought(status) ? riderTitle(order) : statusTitle(order)) ?? ''
  const isPickUp = orderType !== OrderKind.delivery && [OrderStatus.preparing, OrderStatus.ready].includes(status)
  return isPickUp && pickUpNumber ? `${state}，取餐号 ${pickUpNumber}` : state
}

/** When the order will be ready or delivered. */
export function estimatedTime({ deliveryTime, createTime }: OrderDetail): string {
  if (deliveryTime) return hourText(deliveryTime)
  const [, hours, minutes] = dateAdd(createTime, 45 * 60).match(/ (\d+):(\d+):/) ?? []
  return hours && minutes ? `${hours.padStart(2, '0')}:${minutes.padStart(2, '0')}` : ''
}

/** seconds in which an order must be paid, and then be accepted by the store */
const WINDOW = 900

export interface TimeLeft { hours: number, minutes: number, seconds: number }

/** Seconds left of that time, from `start` on; negative once it is over. */
export function secondsLeft(start: string): number {
  const end = timeOf(start) + WINDOW * 1000
  return Math.ceil((end - now()) / 1000) || 0
}

export const timeLeft = (start: string): TimeLeft => toHHmmss(Math.max(0, secondsLeft(start)) * 1000)

export const totalSaving = (order: OrderDetail): number => (order.couponFee ?? 0) + (order.discountAmount ?? 0)

/** What was refunded: everything after a cancellation, else a part. */
export function refundText({ orderStatus, realTotalMoney, giftCardAmount, couponBillNoList, isRefuse, refuseMoney }: OrderDetail): string {
  if (orderStatus === OrderStatus.cancelled) return backText(realTotalMoney, { giftCard: giftCardAmount, coupons: couponBillNoList?.length })
  return isRefuse && refuseMoney ? backText(refuseMoney, {}) : ''
}

export interface ShownLine {
  goodsName: string
  goodsImgUrl?: string
  /** specification and attributes */
  choice: string
  price: number
  activityPrice?: number
  quantity: number
  groupType?: number
  parts?: OrderGoodsLine['kvoOrderGoodsList']
}

const choiceOf = (line: Pick<OrderGoodsLine, 'specGroupItemName' | 'attributeName'>): string =>
  [line.specGroupItemName, line.attributeName].filter(Boolean).join(' ').replaceAll('|', '/')

function goodsLines(order?: OrderDetail): ShownLine[] {
  return (order?.kvoOrderGoodsList ?? []).map(line => ({ ...line, choice: choiceOf(line), parts: line.kvoOrderGoodsList }))
}

/** The lines of an order: its goods, its packs and cards, then the goods of the order that it paid for (`linked`). */
export function orderLines(order: OrderDetail, linked?: OrderDetail): ShownLine[] {
  const groups = (order.detailGroupDTOList ?? []).map(line => {
    const pack = order.orderType === OrderKind.giftCard && line.giftCardType === 2
    return {
      goodsName: line.goodsName,
      goodsImgUrl: line.surfacePic,
      choice: '',
      price: pack ? line.afterPrice ?? line.price : line.price,
      activityPrice: pack ? line.price : undefined,
      quantity: line.quantity,
    }
  })
  return [...goodsLines(order), ...groups, ...goodsLines(linked)]
}

/** "(大杯 少冰)", the options of a set meal's part; empty if it has none. */
export function partLabel(part: Pick<OrderGoodsLine, 'specGroupItemName' | 'attributeName'>): string {
  const choice = choiceOf(part)
  return choice && `(${choice})`
}
