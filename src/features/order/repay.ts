import type { PayParams } from '@/api/records/order'
import type { RepayRequest, UnpaidRequest } from '@/api/records/ordering'
import type { Answer } from '@/api/types'
import type { Paid, PaymentEnd } from '@/features/payment/paymentEnd'
import type { Page } from '@/shell/page'
import type { SentOrder } from '@/stored'
import { cancelPay, getOrderDetail, getRePay } from '@/api'
import { USUAL } from '@/api/endpoint'
import { orderCancelPay, orderGet, orderRePay } from '@/api/mall'
import { purse } from '@/features/member/purse'
import { isUnpaid, paymentApp, payOrder } from '@/features/payment/payment'
import { mallPaymentOf, paymentOf } from '@/features/payment/paymentEnd'
import { placedOrders } from '@/features/payment/placedOrders'
import { placeOnce } from '@/features/payment/placeOnce'

interface Kind {
  pay: (data: RepayRequest) => Promise<Answer<PayParams>>
  cancel: (data: UnpaidRequest) => Promise<Answer>
  read: (data: object) => Promise<Answer<Paid>>
  ended: (order: Paid) => PaymentEnd | undefined
}
const ofStore: Kind = { pay: getRePay, cancel: cancelPay, read: getOrderDetail, ended: paymentOf }
const ofMall: Kind = { pay: orderRePay, cancel: orderCancelPay, read: orderGet, ended: mallPaymentOf }

/** An unpaid order; a recharge that is to pay another one names that. */
interface Unpaid { orderNo: string, productOrderNo?: string }

/** A recharge is no order of the mall, even if it pays one. */
const kindOf = ({ productOrderNo }: Unpaid, isMall: boolean) => isMall && !productOrderNo ? ofMall : ofStore

const watched = ({ read, ended }: Kind, orderNo: string) => ({ read: () => read({ orderNo, ...USUAL, isShowModel: true }), ended })

/** What has come of an order by now: what it was asked for may have been done although the answer got lost. */
async function endNow(kind: Kind, orderNo: string): Promise<PaymentEnd | undefined> {
  const { data } = await watched(kind, orderNo).read()
  return data && kind.ended(data)
}

/** How a page that has placed an order of a store or of value sees what has come of its payment: `payOrder(this, { …, ...watchOrder(orderNo) })`. */
export const watchOrder = (orderNo: string) => ({ read: () => getOrderDetail({ orderNo, ...USUAL, isShowModel: true }), ended: paymentOf })

/** Pays an unpaid order again, the way that it was to be paid. After a long wait it lets the customer go on, and tells the end when that is known. */
export async function repay(page: Page, order: Unpaid & { payType: number }, isMall = false): Promise<PaymentEnd> {
  const { orderNo, payType } = order
  const kind = kindOf(order, isMall)
  if (page.closed) return 'unknown'
  // an earlier payment may just have come in
  if (!await isUnpaid(page, orderNo, watched(kind, orderNo))) return await endNow(kind, orderNo) ?? 'unknown'
  if (!page.inFront) return 'unknown'
  const { ok, data, message } = await kind.pay({ orderNo, payType, ...USUAL })
  // what needs no payment app needs no word of one either
  if (!ok || (!data && paymentApp(payType))) {
    const isPaid = await endNow(kind, orderNo) === 'paid'
    if (isPaid) purse.spent()
    void page.toast(isPaid ? '支付成功' : message)
    return isPaid ? 'paid' : 'unknown'
  }
  const params = { ...data, orderSn: orderNo } as PayParams
  return new Promise(resolve => {
    void payOrder(page, { payType, params, ...watched(kind, orderNo), late: () => resolve('unknown') }).then(end => {
      resolve(end)
      if (end === 'paid' || end === 'failed') void page.toast(end === 'paid' ? '支付成功' : '支付失败', { duration: 1000 })
    })
  })
}

/** Cancels an unpaid order, so that money which comes for it later goes back. `done` is what the customer hears of it; false: it still stands. */
export async function cancelOrder(page: Page, order: Unpaid, isMall = false, done = '订单取消成功'): Promise<boolean> {
  const { orderNo } = order
  const kind = kindOf(order, isMall)
  if (!await isUnpaid(page, orderNo, watched(kind, orderNo))) return false
  const { ok, message } = await (isMall ? ofMall : ofStore).cancel({ orderNo, ...USUAL, isQuiet: true })
  const isDone = ok || await endNow(kind, orderNo) === 'failed'
  if (done || !isDone) void page.toast(isDone ? done : message)
  return isDone
}

/** Whether an earlier order of value has ended. One that nobody has paid is cancelled, so that money which comes for it later goes back. */
export async function isOver(page: Page, orderNo: string): Promise<boolean> {
  const { ok, code, data } = await watchOrder(orderNo).read()
  if (data ? paymentOf(data) : !ok && code) return true
  return !!data && cancelOrder(page, { orderNo }, false, '')
}

/**
 * As `placeOnce`, for cards, packs and places in a group: several of their orders could wait for money, and all be paid
 * in the end. So the last one is cancelled first if nobody has paid it, and as long as it stands nothing more is bought.
 */
export async function buyOnce(page: Page, order: SentOrder, send: () => Promise<Answer<PayParams>>): ReturnType<typeof placeOnce> {
  const last = placedOrders().findLast(one => one.orderNo && one.sent?.route === order.route)?.orderNo
  // whoever can't go on has heard why
  if (last && !await isOver(page, last)) return { ok: false, code: 0, message: '', left: true }
  return placeOnce(page, order, send)
}
