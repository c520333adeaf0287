import type { PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { purse } from './purse'

/** How an order is paid. Codes travel as texts or numbers and are compared loosely. */
export const PayType = {
  balance: '1',
  wechat: '2',
  alipay: '3',
  giftCard: '4',
  giftCardWechat: '5',
  giftCardAlipay: '6',
  friendshipCard: '10',
  friendshipCardWechat: '11',
  friendshipCardAlipay: '12',
} as const

/** The payment app that a pay type needs for the whole amount or its rest; none for cards and balance. */
export function paymentApp(payType: string | number): shell.PaymentProvider | undefined {
  switch (String(payType)) {
    case PayType.wechat: case PayType.giftCardWechat: case PayType.friendshipCardWechat: return 'wxpay'
    case PayType.alipay: case PayType.giftCardAlipay: case PayType.friendshipCardAlipay: return 'alipay'
  }
}

export function isEquityCardPay(payType: string | number): boolean {
  return ['10', '11', '12'].includes(String(payType))
}

/** Hands a payment to its app; true when that app says that it is paid. */
async function startAppPayment(app: shell.PaymentProvider, params: PayParams): Promise<boolean> {
  try {
    await shell.requestPayment(app, app === 'alipay'
      ? params.tradeNo
      : {
          appid: params.appId,
          noncestr: params.nonceStr,
          package: params.packageStr,
          partnerid: params.partnerId,
          prepayid: params.prepayId,
          timestamp: params.timeStamp,
          sign: params.paySign,
        })
    return true
  } catch {
    return false
  }
}

/** What is known of a payment; unknown: the back end doesn't say, so the order's page has to. */
export type PaymentEnd = 'paid' | 'failed' | 'unknown'

interface Payment<T> {
  /** as it stood on the screen at the tap; what the page shows by now doesn't count */
  payType: string | number
  params: PayParams
  /** asks the back end for what is being paid */
  read: () => Promise<Answer<T>>
  /** what a record says of the payment; nothing while it is still under way */
  ended: (record: T) => PaymentEnd | undefined
  /** what the customer sees after a long wait, while the reading goes on: the order, where it has a page */
  late?: () => unknown
}

/** ms between two reads */
const PAUSE = 1000
/** ms until the customer may go on while the reading does: after a payment app, and where the order was paid when it was placed */
const COVERED = { app: 30000, none: 3000 }

/**
 * Sees to a payment: hands it to its app, if it needs one, and reads the order until the back end knows of
 * it. Only what was read counts as paid. A lost answer is asked for again; closing the page ends it.
 */
export async function payOrder<T>(page: Page, payment: Payment<T>): Promise<PaymentEnd> {
  const end = await pay(page, payment)
  if (end !== 'failed') purse.spent()
  return end
}

async function pay<T>(page: Page, { payType, params, read, ended, late }: Payment<T>): Promise<PaymentEnd> {
  const app = paymentApp(payType)
  if (page.closed) return 'unknown'
  if (app) {
    if (!await startAppPayment(app, params)) return 'failed'
    globalData.paidOrder = params.orderSn
  }
  if (page.closed) return 'unknown'

  const lift = shell.block('支付确认中')
  const stopWaiting = page.after(COVERED[app ? 'app' : 'none'], () => { lift(); late?.() })
  const end = await new Promise<PaymentEnd>(resolve => {
    const forget = page.atEnd(() => resolve('unknown'))
    const look = async () => {
      const { ok, code, data, message } = await read()
      const refused = !data && !ok && !!code
      const end = data ? ended(data) : refused ? 'unknown' : undefined
      if (refused) void page.toast(message)
      if (!end) return page.after(PAUSE, look)
      forget()
      resolve(end)
    }
    page.after(app ? PAUSE : 0, look)
  })
  stopWaiting()
  lift()
  return end
}
