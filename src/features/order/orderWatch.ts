import type { Answer } from '@/api/types'
import { newest } from '@/common/newest'
import { wantsSignIn } from '@/common/session'
import { Page } from '@/shell/page'

/** ms between two reads of an order that still moves */
const REFRESH = 5000

/** What goes along with each reading: it doesn't cover the screen, and without a network it complains once. */
export interface ReadOptions { isShowModel: true, isQuiet?: true }

/** A page that shows one order of any kind and reads it again and again, while it is in front and the order still moves. */
export abstract class OrderWatch<T> extends Page {
  orderNo = ''
  orderInfo: T | undefined = undefined
  /** why there is nothing to show */
  failure = ''
  /** there is no such order, and asking again won't bring it */
  gone = false

  private stopRefresh: (() => void) | undefined = undefined
  private reading = newest()
  private waiting = false

  protected abstract read(options: ReadOptions): Promise<Answer<T>>
  protected abstract hasEnded(order: T): boolean
  /** What a page does with every record beyond showing it. */
  protected abstract took(order: T): void

  /** Reads the order now and every five seconds until it has ended or the page is left. */
  follow(): void {
    this.rest()
    this.failure = this.orderNo ? '' : '没有找到这个订单'
    this.gone = !this.orderNo
    if (!this.orderNo || !this.inFront) return
    void this.getOrderDetail()
    // a slow answer is waited for: asking again would void it
    this.stopRefresh = this.every(REFRESH, () => { if (!this.waiting) void this.getOrderDetail() })
  }

  /** Stops reading; an answer still on its way counts no more. */
  rest(): void {
    this.reading.drop()
    this.waiting = false
    this.stopRefresh?.()
    this.stopRefresh = undefined
  }

  async getOrderDetail(): Promise<void> {
    this.waiting = true
    const answer = await this.reading(this.read({ isShowModel: true, ...this.failure && { isQuiet: true } }))
    // an answer that a newer read has overtaken would turn the order back
    if (!answer) return
    this.waiting = false
    if (!answer.data) {
      // asking again changes nothing before somebody has signed in
      if (wantsSignIn(answer)) this.rest()
      // what is wrong is told once, not at every read
      if (this.orderInfo && this.failure !== answer.message) void this.toast(answer.message)
      this.failure = answer.message
      this.gone = !answer.ok && !!answer.code
      return
    }
    this.failure = ''
    this.orderInfo = answer.data
    if (this.hasEnded(answer.data)) this.rest()
    this.took(answer.data)
  }
}
