import type { TermBeginsRecord } from '@/api/records/capsule'
import type { Page } from '@/shell/page'
import { createMsg, getTermBegins, getTermBeginsPrize, updateMsg } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { Model } from '@/shell/model'

/** The member's capsule, as the back end has it. */
export class Capsule extends Model {
  /** whether there is one has been answered, and nothing was sent since that got lost */
  known = false
  /** why it isn't */
  failure = ''
  /** nothing: there is none */
  record: TermBeginsRecord | undefined = undefined
  /** a prize that has just been asked for, with its state from before: 0 to be had, 1 received, 2 all gone */
  prize: { state: number | undefined } | undefined = undefined
  private reading = newest()
  private loading: Promise<void> = Promise.resolve()

  constructor(private readonly page: Page) { super() }

  load(): Promise<void> {
    this.loading = this.read()
    return this.loading
  }

  private async read(): Promise<void> {
    const answer = await this.reading(getTermBegins({ ...USUAL, ...IN_PASSING }))
    // a later one knows better
    if (!answer) return this.loading
    this.failure = answer.ok ? '' : answer.message
    if (answer.ok) { this.known = true; this.record = answer.data } else {
      void this.page.toast(answer.message)
    }
  }

  /** Waits after a tap until it is known whether there is one; false: that can't be said, or not before a sign-in, or nobody waits any more. */
  async find(): Promise<boolean> {
    if (!isSignedIn()) {
      getLoginToken_ali()
      return false
    }
    await this.loading
    if (!this.known) await this.load()
    return this.known && !this.page.closed
  }

  /** Puts something into the capsule, a new one if need be; false: it was refused or lost, which is told. */
  async put(change: TermBeginsRecord): Promise<boolean> {
    if (!await this.find()) return false
    const { ok, code, message } = this.record ? await updateMsg({ ...this.record, ...change }) : await createMsg(change)
    if (ok) return true
    // without an answer there may be one now
    if (!code) this.known = false
    void this.page.toast(message)
    return false
  }

  async receive(prize: 'prizeStatus' | 'prizeStatus2'): Promise<void> {
    if (!await this.find()) return
    const state = this.record?.[prize]
    const { ok, message } = await getTermBeginsPrize({ isShowModel: true })
    if (ok) {
      this.prize = { state }
    } else {
      void this.page.toast(message)
      await this.load()
    }
  }

  /** What is left of the prizes is seen the next time. */
  closePrize(): void {
    this.prize = undefined
    void this.load()
  }
}

export const EMPTY = '填写字数必须 ≥ 1个字噢'
