import type { Answer } from '@/api/types'
import * as shell from '@/shell'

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

/** What the back end answers when an order, a repayment or a recharge is to be paid. */
export interface PayParams {
  orderSn: string
  appId: string
  nonceStr: string
  packageStr: string
  partnerId: string
  prepayId: string
  timeStamp: string
  paySign: string
  signType?: string
  /** the signed order text of Alipay */
  tradeNo: string
}

/** Hands a payment to its app; true when that app says that it is paid. */
export async function startAppPayment(app: shell.PaymentProvider, params: PayParams): Promise<boolean> {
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

/** Whoever keeps the timers of a poll: a page, whose timers end with it. */
export interface Timekeeper {
  every: (ms: number, act: () => unknown) => () => void
  atEnd: (act: () => void) => () => void
}

/**
 * Reads a paid order every second, under an overlay that blocks the screen, until `ended` says that
 * the answer settles it. Later answers are ignored, a lost one is asked for again, and a page that
 * closes meanwhile ends the poll and its overlay.
 */
export function pollOrderStatus<T>(keeper: Timekeeper, read: () => Promise<Answer<T>>, ended: (answer: Answer<T>) => boolean, then: (answer: Answer<T>) => unknown): void {
  let over = false
  const lift = shell.block('支付确认中')
  const stopReading = keeper.every(1000, async () => {
    const answer = await read()
    if (over || !answer.code || !ended(answer)) return
    stop()
    then(answer)
  })
  const forget = keeper.atEnd(stop)
  function stop() {
    over = true
    stopReading()
    forget()
    lift()
  }
}
