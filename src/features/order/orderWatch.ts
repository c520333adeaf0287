import type { Answer } from '@/api/types'
import { newest } from '@/common/newest'
import { isGone } from '@/common/reading'
import { wantsSignIn } from '@/common/session'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** ms between two requests for an order that can still change */
const REFRESH = 5000

/** Options of each request: doesn't cover the screen, and a lost connection is reported once. */
export interface ReadOptions { isShowModel: true, isQuiet?: true }

/** A page for one order of any kind. Loads it again and again while the page is in front and the order can still change. */
export abstract class OrderWatch<T> extends Page {
  orderNo = ''
  orderInfo: T | undefined = undefined
  /** why the order couldn't be loaded */
  failure = ''
  /** the order doesn't exist, so trying again is useless */
  gone = false

  private said = ''
  private stopRefresh: (() => void) | undefined = undefined
  private reading = newest()
  private waiting = false

  protected abstract read(options: ReadOptions): Promise<Answer<T>>
  protected abstract hasEnded(order: T): boolean
  /** Called with each loaded record. */
  protected abstract took(order: T): void

  /** The state of the order in words, for screen readers. */
  protected stateWords(): string { return '' }

  /** Lets a screen reader say the state once it has changed; the first one is read with the page. */
  protected sayState(): void {
    const words = this.stateWords()
    if (words && this.said && words !== this.said) shell.say(words)
    this.said = words || this.said
  }

  /** Loads the order now and every five seconds, until it has ended or the page is left. */
  follow(): void {
    this.rest()
    this.failure = this.orderNo ? '' : '没有找到这个订单'
    this.gone = !this.orderNo
    if (!this.orderNo || !this.inFront) return
    void this.getOrderDetail()
    // doesn't ask again while an answer is on its way, which would be ignored then
    this.stopRefresh = this.every(REFRESH, () => { if (!this.waiting) void this.getOrderDetail() })
  }

  /** Stops loading and ignores an answer that is still on its way. */
  rest(): void {
    this.reading.drop()
    this.waiting = false
    this.stopRefresh?.()
    this.stopRefresh = undefined
  }

  async getOrderDetail(): Promise<void> {
    this.waiting = true
    const answer = await this.reading(this.read({ isShowModel: true, ...this.failure && { isQuiet: true } }))
    // a newer request was made meanwhile
    if (!answer) return
    this.waiting = false
    if (!answer.data) {
      // stops until somebody has signed in
      if (wantsSignIn(answer)) this.rest()
      // shows the same failure only once
      if (this.orderInfo && this.failure !== answer.message) void this.toast(answer.message)
      this.failure = answer.message
      this.gone = isGone(answer)
      return
    }
    this.failure = ''
    this.orderInfo = answer.data
    if (this.hasEnded(answer.data)) this.rest()
    this.took(answer.data)
    this.sayState()
  }
}
