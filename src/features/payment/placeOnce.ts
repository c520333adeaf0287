import type { OrderListItem, PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import type { PlacedOrder, SentOrder } from '@/stored'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { lookForOrders, orderGet } from '@/api/mall'
import { now } from '@/common/clock'
import { timeOf } from '@/common/date'
import { OrderStatus } from '@/common/orderStatus'
import { isSignedIn, wantsSignIn } from '@/common/session'
import { endWish } from '@/features/coupon/couponWish'
import { ORDER_TAB } from '@/pageTable'
import * as shell from '@/shell'
import { TIMEOUT } from '@/shell/network'
import { isRecharge, mallPaymentOf, paymentOf } from './paymentEnd'
import { changeOrder, isOpen, joinRecharges, keepOrders, missingOrders, orderSentAt, placedOrder, placedOrders } from './placedOrders'
import { fitsRecord, isSameOrder } from './sameOrder'

/** `found`: number of the earlier order, if it was the same; `left`: the customer looks at the earlier order instead, so nothing was placed. */
interface Placed extends Answer<PayParams> { found?: string, left?: boolean }

/** ms in which an equal order counts as the same one, and in which a lost order may still appear */
export const RECENT = 15 * 60000
/** ms to wait for an order that got no answer */
const PATIENCE = 30000
/** ms between two searches for it */
const PAUSE = 3000
/** ms that one search may take */
const LONGEST = 10000
/** ms by which an order may seem older than the tap, if the phone's clock is ahead */
const AHEAD = 60000
/** less after a refusal, since that is mostly true */
const REFUSED_AHEAD = 3000

const QUIETLY = { ...USUAL, isShowModel: true, isQuiet: true } as const

/** Turned away at the door in a busy hour: nothing was ordered, so the next tap may order at once. */
const CROWDED = /人数|流量|排队|频繁|火爆|拥挤|[过太较][多大]/

/** In place of an answer that can't be found out now. */
const UNKNOWN = Symbol('unknown')
type Unknown = typeof UNKNOWN

const isOfMall = ({ route }: SentOrder) => route.startsWith('packageMall/')

/** Notes that an order which was sent exists, under this number. */
function noteNumber(since: number, orderNo: string): void {
  changeOrder(since, { orderNo, until: undefined })
  const { sent } = orderSentAt(since) ?? {}
  if (sent?.takesCoupons) endWish(isOfMall(sent) ? 'mall' : 'store', since)
}

/** Whether an order is still there, neither cancelled nor closed, and its record fits what was sent. */
async function isStillOrdered(orderNo: string, isMall: boolean, sent?: SentOrder['record']): Promise<boolean | Unknown> {
  const { data } = await (isMall ? orderGet : getOrderDetail)({ ...QUIETLY, orderNo })
  return data ? (isMall ? mallPaymentOf : paymentOf)(data) !== 'failed' && fitsRecord(sent, data) : UNKNOWN
}

/** The same for an order whose number is known. A recharge may be closed although its order was paid without it, so that order counts. */
async function isLastOrdered({ orderNo, pays, sent }: PlacedOrder): Promise<boolean | Unknown> {
  const isMall = isOfMall(sent!)
  if (pays || !sent!.recharge) return isStillOrdered(pays ?? orderNo!, isMall)
  const { data } = await getOrderDetail({ ...QUIETLY, orderNo })
  if (!data) return UNKNOWN
  return data.productOrderNo ? isStillOrdered(data.productOrderNo, isMall) : paymentOf(data) !== 'failed'
}

/** The number of a lost order, if the list has it. */
async function numberAmong(list: OrderListItem[], { since, sent, until }: PlacedOrder): Promise<string | undefined | Unknown> {
  const { recharge, amount, record } = sent!
  const isMall = isOfMall(sent!)
  const possible = list.filter(({ orderNo, orderFlag, realTotalMoney, orderQueryDTO: own }) => !placedOrder(orderNo)
    && isRecharge(own) === !!recharge && isMall === (orderFlag === 2)
    && realTotalMoney === (recharge || amount) && timeOf(own.createTime) > since - (until ? AHEAD : REFUSED_AHEAD))
  for (const { orderNo, orderStatus, productOrderNo } of possible) {
    const ordered = recharge ? productOrderNo : orderNo
    // an unpaid recharge may not name its order yet
    const isThis = ordered ? await isStillOrdered(ordered, isMall, record) : orderStatus === OrderStatus.unpaid
    if (isThis === UNKNOWN) return UNKNOWN
    if (isThis) return orderNo
  }
}

/** Looks once for all lost orders, in the newest page of the order list. False: one may be there all the same. */
async function lookOnce(): Promise<boolean> {
  const { data } = await lookForOrders({ ...QUIETLY, orderType: 0, pageNum: 1, pageSize: 10 })
  if (!data) return false
  const { list = [] } = data
  joinRecharges(list)
  for (const one of missingOrders()) {
    const orderNo = await numberAmong(list, one)
    // stops here, so that this order isn't taken for an earlier lost one
    if (orderNo === UNKNOWN) return false
    if (orderNo) {
      noteNumber(one.since, orderNo)
      // so that the order which a found recharge pays isn't taken for an earlier lost one
      joinRecharges(list)
    } else if (now() - one.since > RECENT) {
      changeOrder(one.since, { settled: true })
    }
  }
  return true
}

const pause = (page: Page, ms: number) => new Promise<undefined>(resolve => page.after(ms, () => resolve(undefined)))

/** Looks for a lost order until it is found or can't be expected any more; returns its number. The back key ends it. */
async function waitForNumber(page: Page, since: number): Promise<string | undefined | Unknown> {
  const lift = shell.block('正在确认订单')
  const forget = page.atEnd(lift)
  const end = now() + PATIENCE
  for (;;) {
    const isCertain = await Promise.race([lookOnce(), pause(page, LONGEST)])
    const { orderNo, until = 0 } = orderSentAt(since) ?? {}
    if (orderNo || !isSignedIn() || Math.min(until, end) <= now()) {
      forget()
      lift()
      return orderNo ?? (isCertain ? undefined : UNKNOWN)
    }
    await pause(page, PAUSE)
  }
}

/** For pages with a link to the last order: looks whether lost orders have appeared. */
export async function findMissing(): Promise<void> {
  if (isSignedIn()) await lookOnce()
}

/**
 * Compares a new order with the last one: returns that if it is the same, or lets the customer choose to look at it first.
 * `refused`: time of one that was refused and isn't there; it is still looked for, but not in the way.
 */
async function settleLast(page: Page, order: SentOrder, refused?: number): Promise<Placed | undefined> {
  const orders = placedOrders().filter(one => one.sent)
  // an earlier order with an open payment comes before the last one
  const last = orders.findLast((one, index) => isOpen(one) && one.since !== refused && (one.app || index === orders.length - 1))
  if (!last) return undefined
  const { since, sent, until = 0 } = last
  // an order that was sent a short time ago may still appear
  const mayCome = until > now()
  const found = last.orderNo ?? await waitForNumber(page, since)
  const orderNo = found === UNKNOWN ? undefined : found
  // after an expired sign-in nothing can be searched, and the new order will be refused anyway
  if (!orderNo && !isSignedIn()) return undefined
  // ignores a last order that was cancelled, or refused and never found
  const isOver = last.orderNo
    ? await Promise.race([isLastOrdered(last), pause(page, LONGEST)]) === false
    : found === undefined && !orderSentAt(since)?.until
  if (isOver) {
    if (last.orderNo) changeOrder(since, { settled: true })
    return settleLast(page, order, last.orderNo ? refused : since)
  }
  const answer = { ok: true, code: 200, message: '' }
  // who knows that he has paid may want the same once more
  if (orderNo && last.paid !== 'seen' && now() - since < RECENT && isSameOrder(sent!, order)) return { ...answer, found: orderNo }
  const question = orderNo ? '您上次提交的订单已经生成，要再下一单吗？' : found === UNKNOWN || mayCome ? '没有收到订单结果，订单可能已经生成' : ''
  // going back places no order
  if (question && !await page.modal({ content: question, cancelText: '查看订单', confirmText: '再下一单' })) {
    void (orderNo ? page.open(sent!.route, { in: 'pay', orderNo }) : page.switchTab(ORDER_TAB))
    return { ...answer, left: true }
  }
  if (orderNo) changeOrder(since, { settled: true })
}

/**
 * Places an order of any kind, but never twice because an answer got lost or the page was left: before each order
 * it looks for the last one, even after a restart of the app.
 *
 *   const { found, left, data } = await placeOnce(this, { route, amount, record: { orderType, … } }, () => createOrder(request))
 */
export async function placeOnce(page: Page, order: SentOrder, send: () => Promise<Answer<PayParams>>): Promise<Placed> {
  const earlier = await settleLast(page, order)
  // the customer has left, so nothing is ordered
  if (page.closed) return new Promise(() => {})
  if (earlier) return earlier

  // names this order alone, even if the last one was sent in the same moment
  let since = now()
  while (orderSentAt(since)) since++
  const guest = !isSignedIn()
  // stored before the answer, since the customer may leave and order again
  keepOrders([...placedOrders(), { since, sent: order, until: since + TIMEOUT + PATIENCE, guest }])
  const answer = await send()
  if (answer.data) {
    noteNumber(since, answer.data.orderSn)
  } else if (!isSignedIn() && (guest || wantsSignIn(answer))) {
    // the order was refused for lack of a sign-in, or is a guest's and unpaid, so there is nothing to search for
    keepOrders(placedOrders().filter(one => one.since !== since))
  } else if (!answer.ok && (answer.code || CROWDED.test(answer.message))) {
    // the network may have sent the request twice: the second is refused because the first has succeeded
    changeOrder(since, { until: undefined })
    await Promise.race([lookOnce(), pause(page, PAUSE)])
    return { ...answer, found: orderSentAt(since)?.orderNo }
  } else {
    changeOrder(since, { until: now() + PATIENCE })
    // searches for the order now; on a closed page, or if the sign-in has expired meanwhile, the next order does
    if (!page.closed && isSignedIn()) return placeOnce(page, order, send)
  }
  return answer
}
