import type { TermBeginsRecord } from '@/api/records/capsule'
import type { Page } from '@/shell/page'
import { createMsg, getTermBegins, getTermBeginsPrize, updateMsg } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { Model } from '@/shell/model'

/** The member's time capsule. */
export class Capsule extends Model {
  /** whether it is known if there is a capsule; false again after a lost answer */
  known = false
  /** why it isn't known */
  failure = ''
  /** undefined: there is none */
  record: TermBeginsRecord | undefined = undefined
  /** the prize in the open pop-up; `state` before the claim: 0 can be claimed, 1 received, 2 none left */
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
    // a later request will answer
    if (!answer) return this.loading
    this.failure = answer.ok ? '' : answer.message
    if (answer.ok) { this.known = true; this.record = answer.data } else {
      void this.page.toast(answer.message)
    }
  }

  /** After a tap: waits until the capsule is loaded. False: that failed, nobody is signed in, or the page was closed. */
  async find(): Promise<boolean> {
    if (!isSignedIn()) {
      getLoginToken_ali()
      return false
    }
    await this.loading
    if (!this.known) await this.load()
    return this.known && !this.page.closed
  }

  /** Changes the capsule or creates it; false: refused or no answer, which is shown. */
  async put(change: TermBeginsRecord): Promise<boolean> {
    if (!await this.find()) return false
    const { ok, code, message } = this.record ? await updateMsg({ ...this.record, ...change }) : await createMsg(change)
    if (ok) return true
    // after a lost answer the capsule may exist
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

  /** Closes the pop-up, and loads which prizes are left. */
  closePrize(): void {
    this.prize = undefined
    void this.load()
  }
}

export const EMPTY = '填写字数必须 ≥ 1个字噢'
