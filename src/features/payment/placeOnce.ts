import type { OrderListItem, PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import type { PlacedOrder, SentOrder } from '@/stored'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { lookForOrders, orderGet } from '@/api/mall'
import { now } from '@/common/clock'
import { timeOf } from '@/common/date'
import { isSignedIn } from '@/common/session'
import { ORDER_TAB } from '@/pageTable'
import * as shell from '@/shell'
import { TIMEOUT } from '@/shell/network'
import { isRecharge, mallPaymentOf, paymentOf } from './paymentEnd'
import { changeOrder, isOpen, joinRecharges, keepOrders, missingOrders, orderSentAt, placedOrder, placedOrders } from './placedOrders'

/** What came of placing an order; `found` is the number of one that was there already, `left` says that the customer looks at that first, or has to wait for it. */
interface Placed extends Answer<PayParams> { found?: string, left?: boolean }

/** ms; an order like the last one within this time is the last one, and so long the back end may take to make one of which it has said nothing */
const RECENT = 15 * 60000
/** ms for which an order that wasn't answered is expected, and looked for at a time; between two looks; and how long one may take */
const PATIENCE = 30000
const PAUSE = 3000
const LONGEST = 10000
/** ms by which an order may seem older than its tap, since the phone's clock may be a little ahead; hardly any after a refusal, since that mostly holds */
const AHEAD = 60000
const REFUSED_AHEAD = 3000

const QUIETLY = { ...USUAL, isShowModel: true, isQuiet: true } as const

const isOfMall = ({ route }: SentOrder) => route.startsWith('packageMall/')

/** Whether something may still come of an order: by its own record, which may have to say more. Nothing: nobody knows, also when it isn't shown. */
async function stands(orderNo: string, isMall: boolean, record?: SentOrder['record']): Promise<boolean | undefined> {
  const { data } = await (isMall ? orderGet : getOrderDetail)({ ...QUIETLY, orderNo })
  return data && (isMall ? mallPaymentOf : paymentOf)(data) !== 'failed' && agrees(record, data)
}

/** Letters and digits alone: how a record joins what was chosen doesn't matter. */
const wordsOf = (value: unknown) => String(value).replace(/[^\p{L}\p{N}]+/gu, '')

/** Whether a record says what was sent, as far as it speaks of it. */
function agrees(sent: any, told: any): boolean {
  if (sent === undefined || told === undefined || told === '') return true
  if (Array.isArray(sent)) return sent.every(one => [told].flat().some(other => agrees(one, other)))
  if (typeof sent === 'object') return Object.keys(sent).every(key => agrees(sent[key], told[key]))
  return typeof sent === 'number' ? sent === Number(told) : wordsOf(told).includes(wordsOf(sent))
}

/** The number of a missing order, if it is among the newest ones. False: nobody knows, and an older one that was the same must not be taken for it. */
async function findAmong(list: OrderListItem[], { since, sent, until }: PlacedOrder): Promise<string | undefined | false> {
  const { recharge, amount, record } = sent!
  const isMall = isOfMall(sent!)
  const may = list.filter(({ orderNo, orderFlag, realTotalMoney, orderQueryDTO: own }) => !placedOrder(orderNo)
    && isRecharge(own) === !!recharge && isMall === (orderFlag === 2)
    && realTotalMoney === (recharge || amount) && timeOf(own.createTime) > since - (until ? AHEAD : REFUSED_AHEAD))
  for (const { orderNo, orderStatus, productOrderNo } of may) {
    const ordered = recharge ? productOrderNo : orderNo
    // a recharge may name the order that it pays only once it is paid
    const isThis = ordered ? await stands(ordered, isMall, record) : orderStatus === 0
    if (isThis !== false) return isThis ? orderNo : false
  }
}

/** Looks for the missing ones among the newest orders. False: nobody could say. */
async function find(): Promise<boolean> {
  const { data } = await lookForOrders({ ...QUIETLY, orderType: 0, pageNum: 1, pageSize: 10 })
  if (!data) return false
  const { list = [] } = data
  joinRecharges(list)
  for (const one of missingOrders()) {
    const orderNo = await findAmong(list, one)
    // what may be this one isn't to be taken for an earlier one
    if (orderNo === false) return false
    if (orderNo) changeOrder(one.since, { orderNo })
    else if (now() - one.since > RECENT) changeOrder(one.since, { settled: true })
  }
  return true
}

const pause = (page: Page, ms: number) => new Promise<undefined>(resolve => page.after(ms, () => resolve(undefined)))

/** Waits until an order that was never answered has a number, or nobody can expect that any more. False: nobody could say. The back key leaves. */
async function search(page: Page, since: number): Promise<string | undefined | false> {
  const lift = shell.block('正在确认订单')
  const forget = page.atEnd(lift)
  const end = now() + PATIENCE
  for (;;) {
    const answered = await Promise.race([find(), pause(page, LONGEST)])
    const { orderNo, until = 0 } = orderSentAt(since) ?? {}
    if (orderNo || !isSignedIn() || Math.min(until, end) <= now()) {
      forget()
      lift()
      return orderNo ?? (answered ? undefined : false)
    }
    await pause(page, PAUSE)
  }
}

/** For pages that lead to the last order: one that is missing may have come meanwhile, even after the next one. */
export async function findMissing(): Promise<void> {
  if (isSignedIn()) await find()
}

const isLike = (one: SentOrder, other: SentOrder) => (['amount', 'record', 'wishes'] as const).every(key => JSON.stringify(one[key]) === JSON.stringify(other[key]))

/** What the last order means for the next one: it may be that one, or the customer may want to see it first. */
async function settleLast(page: Page, order: SentOrder): Promise<Placed | undefined> {
  const orders = placedOrders().filter(one => one.sent)
  // an earlier one that was paid again since, and left before anybody saw what came of it, counts as the last
  const last = orders.findLast((one, index) => isOpen(one) && (one.app || index === orders.length - 1))
  if (!last) return undefined
  const { since, sent, until = 0 } = last
  // what was waited for in vain just now may still come; before, it would have come by now
  const mayCome = until > now()
  const found = last.orderNo ?? await search(page, since)
  // only its member can look for it: the next order is refused until he has signed in again
  if (!found && !isSignedIn()) return undefined
  // what was cancelled elsewhere is in nobody's way, nor what was refused and isn't there
  const isOver = last.orderNo
    ? await Promise.race([stands(last.orderNo, isOfMall(sent!) && !sent!.recharge), pause(page, LONGEST)]) === false
    : found === undefined && !orderSentAt(since)?.until
  if (isOver) {
    changeOrder(since, { settled: true })
    return settleLast(page, order)
  }
  const answer = { ok: true, code: 200, message: '' }
  if (found && now() - since < RECENT && isLike(sent!, order)) return { ...answer, found }
  const question = found ? '您上次提交的订单已经生成，要再下一单吗？' : found === false || mayCome ? '没有收到订单结果，订单可能已经生成' : ''
  // the back key orders nothing
  if (question && !await page.modal({ content: question, cancelText: '查看订单', confirmText: '再下一单' })) {
    void (found ? page.open(sent!.route, { in: 'pay', orderNo: found }) : page.switchTab(ORDER_TAB))
    return { ...answer, left: true }
  }
  if (found) changeOrder(since, { settled: true })
}

/**
 * Places an order of any kind, and never a second time because the first answer got lost or its page was
 * left: such an order is looked for, at once and before anything else is ordered, even after a restart.
 *
 *   const { found, left, data } = await placeOnce(this, { route, amount, record: { orderType, … } }, () => createOrder(request))
 */
export async function placeOnce(page: Page, order: SentOrder, send: () => Promise<Answer<PayParams>>): Promise<Placed> {
  const earlier = await settleLast(page, order)
  // whoever has left meanwhile orders nothing more
  if (page.closed) return new Promise(() => {})
  if (earlier) return earlier

  const since = now()
  // whoever leaves meanwhile may order again before there is an answer
  keepOrders([...placedOrders(), { since, sent: order, until: since + TIMEOUT + PATIENCE }])
  const answer = await send()
  if (answer.data) {
    changeOrder(since, { orderNo: answer.data.orderSn, until: undefined })
  } else if (!isSignedIn()) {
    // a guest's order can't be looked for; whoever has to sign in again finds the one before
    keepOrders(placedOrders().filter(one => one.since !== since))
  } else if (!answer.ok && answer.code) {
    // a request that came twice is refused the second time, since the first has used up the goods or the balance, or waits for its money
    changeOrder(since, { until: undefined })
    await Promise.race([find(), pause(page, PAUSE)])
    return { ...answer, found: orderSentAt(since)?.orderNo }
  } else {
    changeOrder(since, { until: now() + PATIENCE })
    // on a closed page nobody waits; the next one looks for it
    if (!page.closed) return placeOnce(page, order, send)
  }
  return answer
}
