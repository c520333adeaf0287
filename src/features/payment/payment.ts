import type { PaymentEnd } from './paymentEnd'
import type { PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { now } from '@/common/clock'
import { purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { paymentApp, paymentApps } from './payTypes'
import { awaitEnd, noteOrder, placedOrder, rememberOrder } from './placedOrders'

/** Shown if a friendship card is frozen for payments online, or in stores. */
export const CARD_FROZEN = '该卡已冻结，请联系客服处理'

/** Opens a payment app; true if it reports that the order was paid. */
async function startAppPayment(app: shell.PaymentProvider, params: PayParams): Promise<boolean> {
  try {
    await shell.requestPayment(app, paymentApps[app].order(params))
    return true
  } catch {
    return false
  }
}

interface Watched<T> {
  /** loads the order */
  read: () => Promise<Answer<T>>
  /** how its payment has ended; undefined while it is pending */
  ended: (record: T) => PaymentEnd | undefined
  /** the app's report and one answer of the back end are enough, since the order's page keeps asking */
  quick?: boolean
  /** called when the result takes long, to let the customer go on, mostly to the order */
  late?: () => unknown
}

interface Payment<T> extends Watched<T> {
  /** the customer's choice at the time of the tap; the page may show another one by now */
  payType: string | number
  params: PayParams
}

/** ms between two requests */
const PAUSE = 1000
/** ms until `late` is called */
const COVERED = 30000
/** the same for payments without an app, if the order couldn't be loaded by then */
const SILENT = 3000
/** ms for which an unpaid order isn't believed: an app may wrongly report a failure, and the back end may hear of a payment late */
const DOUBT = 5000

/**
 * Asks for an order until the back end knows how its payment has ended. Goes on after a lost answer; ends when the page
 * closes, when a page shows the order's new state, and when the order is paid anew.
 */
async function confirm<T>(page: Page, orderNo: string, { read, ended, quick, late }: Watched<T>, doubts: boolean): Promise<PaymentEnd> {
  const { app, paid } = placedOrder(orderNo) ?? {}
  const begun = now()
  const isPaid = !!app && paid
  const judge = (end: PaymentEnd) => isPaid && end === 'failed' ? 'returned' : end
  const endOf = (record: T): PaymentEnd | undefined => {
    const end = ended(record)
    if (isPaid) return end ? judge(end) : quick ? 'unknown' : undefined
    if (end || !doubts || now() - begun < DOUBT) return end
    noteOrder(orderNo, { app: undefined, paid: undefined })
    return 'failed'
  }

  const lift = shell.block('支付确认中')
  const stopWaiting = () => {
    for (const stop of waits) stop()
    lift()
  }
  const goOn = () => { stopWaiting(); late?.() }
  const waits = [page.after(COVERED, goOn), ...app ? [] : [page.after(SILENT, goOn)]]
  const listening: (() => void)[] = []
  let isOver = false
  const end = await new Promise<PaymentEnd>(resolve => {
    listening.push(page.atEnd(() => resolve('unknown')), awaitEnd(orderNo, end => resolve(judge(end))))
    const look = async () => {
      const { ok, code, data, message } = await read()
      if (isOver) return
      const refused = !data && !ok && !!code
      if (refused) void page.toast(message)
      const end = data ? endOf(data) : refused ? 'unknown' : undefined
      if (data) waits[1]?.()
      if (!end) return page.after(PAUSE, look)
      resolve(end)
    }
    page.after(app ? PAUSE : 0, look)
  })
  isOver = true
  for (const stop of listening) stop()
  stopWaiting()
  return end
}

/**
 * Carries out a payment: opens the payment app, if it needs one, and asks for the order until the back end knows the
 * result. What the app reports isn't enough.
 */
export async function payOrder<T>(page: Page, { payType, params, ...watched }: Payment<T>): Promise<PaymentEnd> {
  // releases the page, in case the payment app never returns
  page.acting.clear()
  const app = paymentApp(payType)
  // opens no payment app if the customer has left the page
  const isLeft = page.closed || (!!app && !page.inFront)
  // a payment without an app was made together with the order
  if (!app || !isLeft) rememberOrder(params.orderSn, { app, paid: !app, settled: false })
  if (app && !isLeft && await startAppPayment(app, params)) noteOrder(params.orderSn, { paid: true })
  const end = isLeft || page.closed ? 'unknown' : await confirm(page, params.orderSn, watched, !!app)
  if (end !== 'failed') purse.spent()
  return end
}

/**
 * Whether an order can be paid again or cancelled. Not while a payment app has reported a payment
 * that the back end doesn't know yet; in other cases asks the back end.
 */
export async function isUnpaid<T>(page: Page, orderNo: string, watched: Watched<T>): Promise<boolean> {
  const { app, paid } = placedOrder(orderNo) ?? {}
  if (!app && !paid) return true
  if (app && paid) {
    void page.toast('支付确认中，请稍候')
    return false
  }
  const end = await new Promise<PaymentEnd>(resolve => void confirm(page, orderNo, { ...watched, late: () => resolve('unknown') }, true).then(resolve))
  if (end === 'paid') {
    purse.spent()
    void page.toast('支付成功')
  }
  return end === 'failed'
}
