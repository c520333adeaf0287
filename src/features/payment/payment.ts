import type { PaymentEnd } from './paymentEnd'
import type { PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { now } from '@/common/clock'
import { purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { noteOrder, placedOrder, rememberOrder } from './placedOrders'

/** How an order is paid. */
export const PayType = {
  balance: '1',
  wechat: '2',
  alipay: '3',
  giftCard: '4',
  friendshipCard: '10',
} as const

/** Why a friendship card that is frozen for online use, or for stores, doesn't pay there. */
export const CARD_FROZEN = '该卡已冻结，请联系客服处理'

interface PaymentApp {
  name: string
  picture: string
  /** how an order is paid with it: alone, or what a gift card or a friendship card leaves */
  payType: string
  besideGiftCard: string
  besideFriendshipCard: string
  /** the order, in the form that the app takes */
  order: (params: PayParams) => shell.OrderInfo
}

/** The payment apps, as they are offered. */
export const paymentApps: Record<shell.PaymentProvider, PaymentApp> = {
  wxpay: {
    name: '微信',
    picture: '/pictures/pay-wechat.svg',
    payType: PayType.wechat,
    besideGiftCard: '5',
    besideFriendshipCard: '11',
    order: params => ({
      appid: params.appId,
      noncestr: params.nonceStr,
      package: params.packageStr,
      partnerid: params.partnerId,
      prepayid: params.prepayId,
      timestamp: params.timeStamp,
      sign: params.paySign,
    }),
  },
  alipay: {
    name: '支付宝',
    picture: '/pictures/pay-alipay.svg',
    payType: PayType.alipay,
    besideGiftCard: '6',
    besideFriendshipCard: '12',
    order: params => params.tradeNo,
  },
}

/** The payment app that a pay type needs for the whole amount or its rest; none for cards and balance. */
export function paymentApp(payType: string | number): shell.PaymentProvider | undefined {
  return (Object.keys(paymentApps) as shell.PaymentProvider[]).find(app => {
    const { payType: alone, besideGiftCard, besideFriendshipCard } = paymentApps[app]
    return [alone, besideGiftCard, besideFriendshipCard].includes(String(payType))
  })
}

export function isEquityCardPay(payType: string | number): boolean {
  return [PayType.friendshipCard, ...Object.values(paymentApps).map(app => app.besideFriendshipCard)].includes(String(payType))
}

/** Hands a payment to its app; true when that app says that it is paid. */
async function startAppPayment(app: shell.PaymentProvider, params: PayParams): Promise<boolean> {
  try {
    await shell.requestPayment(app, paymentApps[app].order(params))
    return true
  } catch {
    return false
  }
}

interface Watched<T> {
  /** asks the back end for what is being paid */
  read: () => Promise<Answer<T>>
  /** what a record says of the payment; nothing while it is still under way */
  ended: (record: T) => PaymentEnd | undefined
  /** once the app says that it is paid, one answer suffices: the order's page goes on asking */
  quick?: boolean
  /** what the customer sees after a long wait, while the reading goes on: the order, where it has a page */
  late?: () => unknown
}

interface Payment<T> extends Watched<T> {
  /** as it stood on the screen at the tap; what the page shows by now doesn't count */
  payType: string | number
  params: PayParams
}

/** ms between two reads */
const PAUSE = 1000
/** ms until the customer may go on while the reading does; and where no payment app is involved and the order can't even be read */
const COVERED = 30000
const SILENT = 3000
/** ms; an app that reports no payment may be wrong, and so long the back end may take to hear of one; the same for a balance that seems to have paid */
const DOUBT = 5000

/** Reads an order until the back end knows how its payment has ended. A lost answer is asked for again; closing the page ends it. */
async function confirm<T>(page: Page, orderNo: string, { read, ended, quick, late }: Watched<T>, doubts: boolean): Promise<PaymentEnd> {
  const { app, paid } = placedOrder(orderNo) ?? {}
  const begun = now()
  const endOf = (record: T): PaymentEnd | undefined => {
    const end = ended(record)
    if (app && paid) return end === 'failed' ? 'returned' : end ?? (quick ? 'unknown' : undefined)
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
  const end = await new Promise<PaymentEnd>(resolve => {
    const forget = page.atEnd(() => resolve('unknown'))
    const look = async () => {
      const { ok, code, data, message } = await read()
      const refused = !data && !ok && !!code
      if (refused) void page.toast(message)
      const end = data ? endOf(data) : refused ? 'unknown' : undefined
      if (data) waits[1]?.()
      if (!end) return page.after(PAUSE, look)
      forget()
      resolve(end)
    }
    page.after(app ? PAUSE : 0, look)
  })
  stopWaiting()
  return end
}

/**
 * Sees to a payment: hands it to its app, if it needs one, and reads the order until the back end knows of
 * it. Neither what the app calls paid nor what it calls failed counts before.
 */
export async function payOrder<T>(page: Page, { payType, params, ...watched }: Payment<T>): Promise<PaymentEnd> {
  // an app that never comes back mustn't keep the customer
  page.acting.clear()
  const app = paymentApp(payType)
  // who has gone to another page or tab isn't led into a payment app
  const isLeft = page.closed || (!!app && !page.inFront)
  // without an app it was paid when it was placed
  if (!app || !isLeft) rememberOrder(params.orderSn, { app, paid: !app, settled: false })
  if (app && !isLeft && await startAppPayment(app, params)) noteOrder(params.orderSn, { paid: true })
  const end = isLeft || page.closed ? 'unknown' : await confirm(page, params.orderSn, watched, !!app)
  if (end !== 'failed') purse.spent()
  return end
}

/**
 * Whether an order that looks unpaid can be paid again or cancelled. Not while a payment app may have taken
 * the money: what it calls paid is waited for, and for all else the back end is asked.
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
