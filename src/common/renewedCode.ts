import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import * as shell from '@/shell'
import { Model } from '@/shell/model'
import { newest } from './newest'
import { getLoginToken_ali } from './oneClick'
import { isSignedIn } from './session'

/** ms until another try when no answer came */
const RETRY = 10000

/** ms for which a store accepts a code */
const LIFE = 120000

/**
 * A code for a scanner, started when its page shows and stopped when it hides. It is fetched anew every `ms`, or only by a
 * tap if that is Infinity. It disappears when it is too old, was used to pay, or the member has signed out; not
 * when a request fails. Its requests are `isUnseen`, so that nothing covers the code while it is scanned;
 * the page shows `failure` beside it.
 */
export class RenewedCode extends Model {
  val = ''
  /** why the last request failed */
  failure = ''
  /** when the shown code was asked for, in ms of the phone's clock, which never jumps as the back end's time can */
  private since = 0
  private isNew = true
  private shown = false
  private reading = newest()
  private forget = () => {}
  private stopAging = () => {}

  constructor(
    private readonly page: Page,
    private readonly ms: number,
    private readonly fetch: () => Promise<Answer<string>>,
    private readonly life = LIFE,
  ) {
    super()
  }

  /** `awaited`: covers the screen, since the customer has asked for the code */
  async start(awaited = this.isNew): Promise<void> {
    this.stop()
    this.age()
    this.isNew = false
    this.shown = true
    const asked = Date.now()
    const lift = awaited ? shell.block('加载中...') : undefined
    const answer = await this.reading(this.fetch().finally(lift))
    if (!answer) return
    // the page starts it again after a sign-in
    if (!isSignedIn()) this.drop()
    this.failure = answer.data ? '' : answer.message
    if (answer.data) {
      this.val = String(answer.data)
      this.since = asked
      this.age()
    }
    if (!this.shown || !isSignedIn() || this.ms === Infinity) return
    // a refusal is repeated at the usual pace, a lost answer sooner; the time of the request counts for the code's age
    const spent = this.life === Infinity ? 0 : Date.now() - asked
    this.forget = this.page.after(answer.data || answer.code ? Math.max(this.ms - spent, RETRY) : RETRY, () => this.start(false))
  }

  /** For the customer's tap on the code. */
  refresh(): unknown {
    return isSignedIn() ? this.start(true) : getLoginToken_ali()
  }

  /** Stops renewing; an answer that is still on its way is shown all the same. */
  stop(): void {
    this.shown = false
    this.forget()
  }

  /** Removes the code, because it was used or another one is to be shown. */
  drop(): void {
    this.reading.drop()
    this.val = this.failure = ''
  }

  /** Removes a code that is too old. Also called by each start, since timers stop while a phone sleeps. */
  private age(): void {
    this.stopAging()
    const left = this.since + this.life - Date.now()
    if (left <= 0) this.val = ''
    else if (this.val && left < Infinity) this.stopAging = this.page.after(left, () => this.age())
  }
}
