import type { PayResultPush } from '@/api/records/purse'
import type { RenewedCode } from '@/common/renewedCode'
import type { Page } from '@/shell/page'
import { tidied } from '@/api/numbers'
import { mainToken } from '@/api/request'
import { toFen, yuanText } from '@/common/money'
import { JAVA_WS_REQUEST_URL } from '@/config'
import { purse } from '@/features/member/purse'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

const RETRY = 1000

/**
 * Waits for the message that a store has charged the pay code on the page, and opens the result once. The page connects
 * when it shows and closes when it hides. A lost connection is opened again once, and once more after each
 * of the first two that had worked.
 */
export class PayResultChannel {
  private websocketRetry = true
  private count = 1
  private hangUp?: () => void
  private forget?: () => void

  constructor(private readonly page: Page, private readonly code: RenewedCode) {
    page.atEnd(() => this.websocketClose())
  }

  /** Opens a connection in place of the former one; none if nobody is signed in. */
  websocketConnect(): void {
    this.end()
    const token = mainToken()
    if (!token) return
    this.hangUp = shell.openSocket(JAVA_WS_REQUEST_URL() + token, {
      opened: () => {
        if (this.count >= 3) return
        this.websocketRetry = true
        this.count++
      },
      message: text => this.receive(text),
      closed: () => this.websocketRetryConnect(),
    })
  }

  websocketClose(retry = false): void {
    this.websocketRetry = retry
    this.end()
  }

  private websocketRetryConnect(): void {
    if (!this.websocketRetry) return
    this.websocketRetry = false
    this.forget = this.page.after(RETRY, () => this.websocketConnect())
  }

  private end() {
    this.forget?.()
    this.hangUp?.()
    this.forget = this.hangUp = undefined
  }

  private receive(text: string) {
    const { orderNo, amount, shopName, flag, marketPayCouponVOS } = read(text)
    if (!orderNo || globalData.shownPayments.includes(orderNo)) return
    globalData.shownPayments.push(orderNo)
    this.code.drop()
    purse.spent()
    void this.page.open('packageOrder/pages/orderResult/orderResult', {
      orderNo,
      amount: amount && yuanText(toFen(amount)),
      shopName,
      flag,
      coupon: JSON.stringify(marketPayCouponVOS ?? []),
    })
  }
}

/** The payment in a message; empty for other messages. */
function read(text: string): NonNullable<PayResultPush['data']> {
  try {
    const { code, data }: PayResultPush = tidied(JSON.parse(text))
    return code === 200 && data ? data : {}
  } catch {
    return {}
  }
}
