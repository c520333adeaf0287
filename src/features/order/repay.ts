import type { PayParams } from '@/api/records/order'
import type { RepayRequest, UnpaidRequest } from '@/api/records/ordering'
import type { Answer } from '@/api/types'
import type { Paid, PaymentEnd } from '@/features/payment/paymentEnd'
import type { Page } from '@/shell/page'
import type { SentOrder } from '@/stored'
import { cancelPay, getOrderDetail, getRePay } from '@/api'
import { USUAL } from '@/api/endpoint'
import { orderCancelPay, orderGet, orderRePay } from '@/api/mall'
import { now } from '@/common/clock'
import { getLoginToken_ali } from '@/common/oneClick'
import { wantsSignIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { isUnpaid, payOrder } from '@/features/payment/payment'
import { mallPaymentOf, paymentOf } from '@/features/payment/paymentEnd'
import { paymentApp } from '@/features/payment/payTypes'
import { placedOrder, placedOrders } from '@/features/payment/placedOrders'
import { placeOnce, RECENT } from '@/features/payment/placeOnce'

interface Kind {
  pay: (data: RepayRequest) => Promise<Answer<PayParams>>
  cancel: (data: UnpaidRequest) => Promise<Answer>
  read: (data: object) => Promise<Answer<Paid>>
  ended: (order: Paid) => PaymentEnd | undefined
}
const ofStore: Kind = { pay: getRePay, cancel: cancelPay, read: getOrderDetail, ended: paymentOf }
const ofMall: Kind = { pay: orderRePay, cancel: orderCancelPay, read: orderGet, ended: mallPaymentOf }

/** An unpaid order; `productOrderNo` is set for a recharge that pays another order. */
interface Unpaid { orderNo: string, productOrderNo?: string }

/** A recharge belongs to the stores' orders, even if it pays an order of the mall. */
const kindOf = ({ productOrderNo }: Unpaid, isMall: boolean) => isMall && !productOrderNo ? ofMall : ofStore

const watched = ({ read, ended }: Kind, orderNo: string) => ({ read: () => read({ orderNo, ...USUAL, isShowModel: true }), ended })

/** The same for a tap that needs to know the order: if the sign-in has expired, it starts a new one. */
const watchedByTap = (kind: Kind, orderNo: string) => ({
  ...watched(kind, orderNo),
  read: async () => {
    const answer = await watched(kind, orderNo).read()
    if (wantsSignIn(answer)) getLoginToken_ali()
    return answer
  },
})

/** How the payment of an order has ended by now; for requests whose answer got lost. */
async function endNow(kind: Kind, orderNo: string): Promise<PaymentEnd | undefined> {
  const { data } = await watchedByTap(kind, orderNo).read()
  return data && kind.ended(data)
}

/** Lets `payOrder` ask for the state of an order that isn't one of the mall: `payOrder(this, { …, ...watchOrder(orderNo) })`. */
export const watchOrder = (orderNo: string) => ({ read: () => getOrderDetail({ orderNo, ...USUAL, isShowModel: true }), ended: paymentOf })

/** Pays an unpaid order in the way that was chosen for it. If the result takes long, the customer can go on and is told later. */
export async function repay(page: Page, order: Unpaid & { payType: number }, isMall = false): Promise<PaymentEnd> {
  const { orderNo, payType } = order
  const kind = kindOf(order, isMall)
  if (page.closed) return 'unknown'
  // an earlier payment may have arrived meanwhile
  if (!await isUnpaid(page, orderNo, watchedByTap(kind, orderNo))) return await endNow(kind, orderNo) ?? 'unknown'
  if (!page.inFront) return 'unknown'
  const { ok, data, message } = await kind.pay({ orderNo, payType, ...USUAL })
  // payments without a payment app have no pay parameters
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

/** Cancels an unpaid order, so that a later payment is refunded. `done`: message for the customer. False: not cancelled. */
export async function cancelOrder(page: Page, order: Unpaid, isMall = false, done = '订单取消成功'): Promise<boolean> {
  const { orderNo } = order
  const kind = kindOf(order, isMall)
  if (!await isUnpaid(page, orderNo, watchedByTap(kind, orderNo))) return false
  const { ok, message } = await (isMall ? ofMall : ofStore).cancel({ orderNo, ...USUAL, isQuiet: true })
  const isDone = ok || await endNow(kind, orderNo) === 'failed'
  if (done || !isDone) void page.toast(isDone ? done : message)
  return isDone
}

/**
 * Whether an earlier order has ended. Cancels it if it is unpaid, so that a later payment is refunded. A new order whose
 * record is refused may have been paid all the same, so it counts as open.
 */
export async function isOver(page: Page, orderNo: string): Promise<boolean> {
  const { ok, code, data, message } = await watchedByTap(ofStore, orderNo).read()
  if (data) return !!paymentOf(data) || cancelOrder(page, { orderNo }, false, '')
  // the customer has been told of a lost answer
  if (ok || !code) return false
  const isNew = now() - (placedOrder(orderNo)?.since ?? 0) < RECENT
  if (isNew) void page.toast(message)
  return !isNew
}

/**
 * `placeOnce` for cards, packs and places in a group. Several unpaid orders of these could all be paid in the end, so the
 * last one is cancelled first; if that fails, nothing is bought.
 */
export async function buyOnce(page: Page, order: SentOrder, send: () => Promise<Answer<PayParams>>): ReturnType<typeof placeOnce> {
  const last = placedOrders().findLast(one => one.orderNo && one.sent?.route === order.route)?.orderNo
  // `isOver` has told the customer why
  if (last && !await isOver(page, last)) return { ok: false, code: 0, message: '', left: true }
  return placeOnce(page, order, send)
}
