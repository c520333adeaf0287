import type { MallOrder, MallOrderLine, RefundHandover } from '@/api/records/mallOrder'
import { isOver } from '@/common/date'
import { toFen, yuanText } from '@/common/money'
import { MallStatus, OrderKind } from '@/common/orderStatus'
import { captainOf } from '@/features/group/clubStanding'
import { PAYMENT_COMING } from '@/features/order/order'
import { backText, paidMoney, refundOf } from '@/features/order/refund'
import { paymentComes } from '@/features/payment/placedOrders'

/** Whether the order is delivered; others are collected in a store. */
export const isExpress = ({ orderType }: MallOrder): boolean => orderType === OrderKind.delivery
export const isCoupons = ({ goodsType }: MallOrder): boolean => goodsType === 1
/** The first order of the group, for its state; also one that was refunded, if no other is left. */
export const clubOf = ({ clubTogetherPageInfo: group }: MallOrder) => captainOf(group?.clubOrderList) ?? group?.clubOrderList?.[0]
/** Whether others have filled the group, while this customer hasn't paid or was refunded. */
export const isFullWithout = (order: MallOrder): boolean =>
  clubOf(order)?.status === 2 && [MallStatus.closed, MallStatus.unpaid, MallStatus.refunded].includes(order.orderStatus)
const isPresale = ({ orderSkuDTOList = [] }: MallOrder) => orderSkuDTOList.some(({ saleType }) => saleType === 2)
const isRefused = ({ returnStatus, turnDownReason }: MallOrder) => returnStatus === 2 && !!turnDownReason

export const hasEnded = (order: MallOrder): boolean => [MallStatus.closed, MallStatus.completed, MallStatus.refunded].includes(order.orderStatus)

/** days in which a refund can be requested */
const REFUND_DAYS = 90
export const isRefundable = ({ createTime }: MallOrder): boolean => !isOver(createTime, REFUND_DAYS + 1)

// --- the state in the warehouse ---

interface Warehouse {
  successTips: string
  failTips: string
  /** number of lines that the warehouse has handled */
  handled: number
  /** the warehouse knows all lines, but has sent none */
  allPushed: boolean
  /** it is too late to refund the whole order */
  noRefund: boolean
  wantsService: boolean
  /** something isn't in stock, so the customer may urge the shipment */
  lacks: boolean
}

export function warehouseOf({ mallOrderSapSplitList: splits = [] }: MallOrder): Warehouse {
  const count = (...states: number[]) => splits.filter(({ status }) => states.includes(status)).length
  const [secured, pushed, failed] = [count(2), count(1, 4), count(3, -2)]
  const all = splits.length
  const known: Warehouse = {
    successTips: '',
    failTips: '',
    handled: 0,
    allPushed: false,
    noRefund: secured > 0,
    wantsService: secured < all,
    lacks: failed > 0,
  }
  if (!all) return known
  if (secured === all) return { ...known, successTips: '商品即将送到店' }
  if (failed === all) return { ...known, failTips: '当前商品库存不足，继续等待请点击催发货，取消订单请联系客服' }
  if (pushed === all) return { ...known, allPushed: true, noRefund: true }
  const handled = secured || pushed
  const failTips = failed ? `您的订单部分商品（已处理${handled}件）正在分拣，还有部分商品待处理（待处理${all - handled}件）` : ''
  return { ...known, handled, failTips }
}

// --- the head of the page ---

export interface Head { title: string, text?: string, bad?: boolean }

export const refundAsked: Head = { title: '售后中', text: '我们将会在1-3个工作日处理完成' }

const atWarehouse = ({ allPushed, failTips, handled }: Warehouse): Head => {
  const text = failTips || (handled && !allPushed ? `仓库正在处理订单(已处理${handled}件)` : '正在安排仓库备货，预计1-3天备货完成')
  return { title: '商品待发货', text, bad: !!failTips && !handled }
}

const onTheWay = ({ successTips, failTips, allPushed }: Warehouse): Head => {
  if (successTips) return { title: '商品送往门店中', text: successTips }
  return allPushed ? { title: '商品待发货', text: '正在安排仓库进行备货' } : { title: '商品送往门店中', text: failTips }
}

function completed(order: MallOrder): Head {
  const title = isRefused(order) ? '退款失败' : '已完成'
  if (!isCoupons(order)) return { title, text: '如有疑问，请联系门店' }
  return isRefused(order) ? refusal(order) : { title, text: lines('券已发放至卡包，请尽快核销使用', order.maxDisabledDate) }
}

const refusal = ({ turnDownReason, maxDisabledDate }: MallOrder): Head => ({ title: '退款失败', text: lines(`失败原因：${turnDownReason}`, maxDisabledDate) })
export const lines = (...texts: (string | undefined)[]) => texts.filter(Boolean).join('\n')

/** The title and text for the order's state; undefined if the group or the parcel shows it instead. */
export function headOf(order: MallOrder, warehouse: Warehouse): Head | undefined {
  const express = isExpress(order)
  const state = order.orderStatus
  // wherever the goods are by now: who collects or uses them may lose the refund
  if (state === MallStatus.refundAsked) return refundAsked
  // the group shows its own state, but not an open payment or what the store does
  if (clubOf(order) && (express ? state !== MallStatus.unpaid : [MallStatus.closed, MallStatus.paid, MallStatus.refunded].includes(state)))
    return undefined
  if (express && state === MallStatus.ready) {
    if (isRefused(order)) return refusal(order)
    return order.mallOrderExpressDeliveryDTOList?.length ? undefined : { title: '商品打包中' }
  }
  switch (state) {
    case MallStatus.unpaid: return { title: paymentComes(order) ? PAYMENT_COMING.title : '等待支付' }
    case MallStatus.paid:
      // presale goods are sent on the day named on their page
      if (express) return { title: '等待快递发货', text: isPresale(order) ? '' : '预计48小时内发货' }
      return order.mallOrderSapSplitList?.length ? atWarehouse(warehouse) : { title: '商品待发货' }
    case MallStatus.toStore: return onTheWay(warehouse)
    case MallStatus.ready: return { title: '待提货', text: '商品已送达门店，请尽快前去门店完成提货' }
    case MallStatus.completed: return completed(order)
    case MallStatus.refunded: return { title: '订单已取消', text: `已成功退款:${order.textTip ?? ''}` }
    case MallStatus.closed: case -2: return { title: '订单已关闭', text: order.textTip }
  }
}

/** What was refunded, or why nothing was, if the head doesn't say that. */
export function refundText(order: MallOrder): string {
  const { orderStatus, refuseResult, refuseMoney, giftCardAmount = 0, couponBillNoList = [], integral = 0 } = order
  const partly = refuseResult === 2
  const club = !!clubOf(order)
  if (!partly && orderStatus !== MallStatus.refunded) {
    const isOpen = orderStatus === MallStatus.refundAsked || !!order.refuseStatus
    const isSaid = !order.planDetail && !club && (orderStatus === MallStatus.completed || (isExpress(order) && orderStatus === MallStatus.ready))
    return isRefused(order) && !isOpen && !isSaid ? `退款失败，失败原因：${order.turnDownReason}` : ''
  }
  // the group says itself that everybody was refunded
  const money = fenOf(refuseMoney)
  // for a part of the order, the share of the gift card is unknown
  const giftCard = partly ? 0 : Math.min(giftCardAmount, money)
  return club ? '' : backText(money - giftCard, { giftCard, coupons: couponBillNoList.length, points: partly ? 0 : integral })
}

// --- the buttons ---

export type Action
  = 'plan' | 'callStore' | 'callService' | 'invoice' | 'review' | 'cancel' | 'pay' | 'urge' | 'refund' | 'refundCheck' | 'receive' | 'invite' | 'parcels'

/** Whether all that was left of a subscription was refunded. */
export function isPlanRefunded({ planDetail: { planList = [] } = {} }: MallOrder): boolean {
  return planList.some(({ status }) => status === 6) && !planList.some(({ status }) => status === 1)
}

/** The buttons at the foot. `service`: there is a problem in the warehouse, so the customer can call. */
export function actionsOf(order: MallOrder, warehouse: Warehouse, service: boolean): Action[] {
  const state = order.orderStatus
  const club = clubOf(order)
  const { closed, unpaid, paid, toStore, ready, completed, refundAsked, refunded } = MallStatus
  if (club && (state === refunded || state === closed)) return []
  const { planDetail: plan, childrenOrderStatus, refuseStatus, commentDTO } = order
  const child = childrenOrderStatus ?? 0
  const express = isExpress(order)
  const alone = !plan && !club
  const untouched = order.orderSkuDTOList?.find(({ gift }) => !gift)?.refuseStatus === undefined
  const inTime = isRefundable(order)
  const returnable = isCoupons(order) && !!order.ticketAllowRefund
  const call: Action = order.storeTel ? 'callStore' : 'callService'
  const asWhole = alone && !warehouse.noRefund && (express ? [paid, toStore].includes(state) && untouched : [paid, toStore, ready].includes(state))
  const atStore = !express && !isCoupons(order)
  const ofMany = !alone && !refuseStatus && inTime && !isPlanRefunded(order)

  const offers: [Action, boolean][] = [
    ['plan', !!plan && state !== completed && [1, 2, 3, 4].includes(child)],
    [returnable && inTime && state > unpaid && state !== refundAsked && state !== refunded ? 'refund' : call, !club && !(plan && state === refunded)],
    [returnable ? 'callService' : 'invoice', state === completed && !commentDTO],
    ['review', state === completed && !commentDTO],
    ['cancel', state === unpaid],
    ['pay', state === unpaid],
    ['urge', warehouse.lacks && (state === paid || state === toStore)],
    ['callService', asWhole && service],
    ['refund', asWhole && inTime && !(atStore && state !== paid)],
    ['refund', ofMany && (child === 1 || (child === 4 && state !== completed))],
    ['refundCheck', ofMany && (child === 2 || child === 3)],
    ['refund', !!club && ofMany && club.status !== 3 && [paid, toStore, ready].includes(state) && untouched],
    ['invite', club?.status === 1 && state === paid],
    ['parcels', club?.status === 2 && !!order.mallOrderExpressDeliveryDTOList?.length],
    ['receive', express && state === ready && (!club || club.status === 2)],
  ]
  return [...new Set(offers.filter(([, offered]) => offered).map(([action]) => action))]
}

/** The refund of one line: can be requested, is pending, or done. */
export function refundMark(order: MallOrder, { refuseStatus }: MallOrderLine): 'ask' | 'open' | 'done' | undefined {
  const state = order.orderStatus
  const express = isExpress(order)
  if (order.planDetail) return order.refuseStatus ? 'open' : undefined
  if (state === MallStatus.refundAsked || (express && refuseStatus === 0)) return 'open'
  if (!express) return undefined
  if (refuseStatus !== undefined) return 'done'
  return state >= MallStatus.ready && state !== MallStatus.refunded && isRefundable(order) && order.isCoupon !== 1 ? 'ask' : undefined
}

/** Converts an amount of the record to fen: a text in yuan, mostly with "￥". */
export const fenOf = (text: number | string | undefined): number => toFen(String(text ?? '').replace(/[￥¥]/, ''))

/** The same as a text with "￥", without a minus. */
export const priceText = (text: number | string | undefined): string => `￥${yuanText(Math.abs(fenOf(text)))}`

/** The data for the refund page: the goods and their price. Without `line`, the whole order is refunded. */
export function refundHandover(order: MallOrder, line?: MallOrderLine): RefundHandover {
  const { orderNo, orderSkuDTOList = [], realTotalMoney, giftCardAmount, expensesAmount } = order
  const lines = orderSkuDTOList.filter(({ gift }) => !gift)
  const { money, freight } = refundOf({
    money: paidMoney({ realTotalMoney: fenOf(realTotalMoney), giftCardAmount }),
    freight: fenOf(expensesAmount),
    lines: lines.map(({ activityPrice, price, quantity, refuseStatus }) => ({ money: fenOf(activityPrice || price) * quantity, refuseStatus })),
  }, line && lines.findIndex(({ id }) => id === line.id))
  const [amount, fee] = [money, freight].map(fen => `￥${yuanText(fen)}`)
  if (!line) return { orderNo, goodsList: lines, refundAll: true, realTotalMoney: amount, expensesAmount: fee }
  return { orderNo, goodsList: [{ ...line, activityPrice: amount, ...freight && { expensesAmount: fee } }], refundAll: false }
}
