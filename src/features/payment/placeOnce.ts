import type { PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import type { SentOrder } from '@/stored'
import dayjs from 'dayjs'
import { USUAL } from '@/api/endpoint'
import { orderQueryInfo } from '@/api/mall'
import { now } from '@/common/clock'
import { isSignedIn } from '@/common/session'
import { ORDER_TAB } from '@/pageTable'
import * as shell from '@/shell'
import { changeOrder, joinRecharges, keepOrders, missingOrders, orderSentAt, placedOrder, placedOrders } from './placedOrders'

/** What came of placing an order; `found` is the number of one that was there already, `left` says that the customer looks at that first. */
interface Placed extends Answer<PayParams> { found?: string, left?: boolean }

/** ms; an order like the last one within this time is the last one, and by so much may the phone's clock be wrong */
const RECENT = 15 * 60000
/** ms for which an order is looked for when nobody has answered; between two looks; and how long one may take */
const PATIENCE = 30000
const PAUSE = 3000
const LONGEST = 10000

/** Looks for the missing ones among the newest orders. False: nobody could say. */
async function find(): Promise<boolean> {
  const { data } = await orderQueryInfo({ ...USUAL, isShowModel: true, isQuiet: true, orderType: 0, pageNum: 1, pageSize: 10 })
  if (!data) return false
  const { list = [] } = data
  joinRecharges(list)
  for (const { since, sent } of missingOrders()) {
    const older = list.findIndex(one => (placedOrder(one.orderNo)?.since ?? Infinity) < since)
    const found = list.slice(0, older < 0 ? undefined : older).find(one => !placedOrder(one.orderNo)
      && Number(one.realTotalMoney) === sent!.amount
      && (!sent!.shopName || one.shopName === sent!.shopName)
      && one.orderStatus >= 0
      && Math.abs(dayjs(one.orderQueryDTO.createTime).valueOf() - since) < RECENT)
    if (found) changeOrder(since, { orderNo: found.orderNo })
  }
  return true
}

/** Waits until an order that was never answered has a number, or nobody can expect that any more. False: nobody could say. The back key leaves. */
async function search(page: Page, since: number): Promise<string | undefined | false> {
  const pause = (ms: number) => new Promise<false>(resolve => page.after(ms, () => resolve(false)))
  const lift = shell.block('正在确认订单')
  const forget = page.atEnd(lift)
  for (;;) {
    const answered = await Promise.race([find(), pause(LONGEST)])
    const { orderNo, until = 0 } = orderSentAt(since) ?? {}
    if (orderNo || until <= now()) {
      forget()
      lift()
      return orderNo ?? (answered && undefined)
    }
    await pause(PAUSE)
  }
}

/** For pages that lead to the last order: one that is missing may have come meanwhile, even after the next one. */
export async function findMissing(): Promise<void> {
  if (isSignedIn() && missingOrders().some(({ since }) => now() - since < RECENT)) await find()
}

const isLike = (one: SentOrder, other: SentOrder) => (['shopName', 'amount', 'goods'] as const).every(key => one[key] === other[key])

/** What the last order means for the next one: it may be that one, or the customer may want to see it first. */
async function settleLast(page: Page, order: SentOrder): Promise<Placed | undefined> {
  const orders = placedOrders().filter(one => one.sent)
  // an earlier one that was paid again since, and left before anybody saw what came of it, counts as the last
  const last = orders.at(-1)?.settled ? orders.findLast(one => one.app && !one.settled) : orders.at(-1)
  if (!last || last.settled || (!last.orderNo && !isSignedIn())) return undefined
  const found = last.orderNo ?? await search(page, last.since)
  const answer = { ok: true, code: 200, message: '' }
  if (found && now() - last.since < RECENT && isLike(last.sent!, order)) return { ...answer, found }
  const isUnclear = found === false || !!orderSentAt(last.since)?.until
  const question = found ? '您上次提交的订单已经生成，要再下一单吗？' : isUnclear ? '没有收到订单结果，订单可能已经生成' : ''
  // the back key orders nothing
  if (question && !await page.modal({ content: question, cancelText: '查看订单', confirmText: '再下一单' })) {
    void (found ? page.open(last.sent!.route, { in: 'pay', orderNo: found }) : page.switchTab(ORDER_TAB))
    return { ...answer, left: true }
  }
  // one that was refused may still come, and is then shown beside the next one
  if (question) changeOrder(last.since, { settled: true })
}

/**
 * Places an order of any kind, and never a second time because the first answer got lost or its page was
 * left: such an order is looked for, at once and before anything else is ordered, even after a restart.
 *
 *   const { found, left, data } = await placeOnce(this, { route, shopName, amount, goods }, () => createOrder(request))
 */
export async function placeOnce(page: Page, order: SentOrder, send: () => Promise<Answer<PayParams>>): Promise<Placed> {
  const earlier = await settleLast(page, order)
  // whoever has left meanwhile orders nothing more
  if (page.closed) return new Promise(() => {})
  if (earlier) return earlier

  const since = now()
  keepOrders([...placedOrders(), { since, sent: order, until: since + PATIENCE }])
  const answer = await send()
  if (answer.data) {
    changeOrder(since, { orderNo: answer.data.orderSn, until: undefined })
  } else if (!isSignedIn() || Number(answer.code) === 9002) {
    // a guest's order can't be looked for; another one that is unpaid stands in the way of this one
    changeOrder(since, { settled: true })
  } else if (answer.code) {
    // what was refused may have been done all the same, even later
    if (await find()) changeOrder(since, { until: undefined })
    return { ...answer, found: orderSentAt(since)?.orderNo }
  } else {
    changeOrder(since, { until: now() + PATIENCE })
    // on a closed page nobody waits; the next one looks for it
    if (!page.closed) return placeOnce(page, order, send)
  }
  return answer
}
