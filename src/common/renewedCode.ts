import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import * as shell from '@/shell'
import { Model } from '@/shell/model'
import { newest } from './newest'
import { getLoginToken_ali } from './oneClick'
import { isSignedIn } from './session'

/** ms until another try when no answer came */
const RETRY = 10000

/** ms during which a store takes a code */
const LIFE = 120000

/**
 * A code for a scanner. The page starts it when it shows and stops it when it hides; meanwhile it is fetched anew
 * every `ms`, or only by a tap if that is Infinity. It goes when it is too old, when it has paid and when nobody is
 * signed in any more, and stays whatever else happens. Its requests say `isUnseen`: nothing covers the code that is
 * held out, and why there is no newer one stands beside it.
 */
export class RenewedCode extends Model {
  val = ''
  /** why there is no newer one */
  failure = ''
  /** ms of the phone's clock, which the back end doesn't set right in between: when the code was asked for */
  private since = 0
  private isNew = true
  private shown = false
  private reading = newest()
  private forget = () => {}
  private stopAging = () => {}

  constructor(private readonly page: Page, private readonly ms: number, private readonly fetch: () => Promise<Answer<string>>, private readonly life = LIFE) { super() }

  /** `awaited`: by somebody who has tapped for it, as whoever opens the page has. */
  async start(awaited = this.isNew): Promise<void> {
    this.stop()
    this.age()
    this.isNew = false
    this.shown = true
    const asked = Date.now()
    const lift = awaited ? shell.block('加载中...') : undefined
    const answer = await this.reading(this.fetch().finally(lift))
    if (!answer) return
    // nobody has a code; whoever signs in sees the page start it again
    if (!isSignedIn()) this.drop()
    this.failure = answer.data ? '' : answer.message
    if (answer.data) {
      this.val = String(answer.data)
      this.since = asked
      this.age()
    }
    if (!this.shown || !isSignedIn() || this.ms === Infinity) return
    // a refusal holds for a while, silence doesn't; one that was long on its way is older already
    const spent = this.life === Infinity ? 0 : Date.now() - asked
    this.forget = this.page.after(answer.data || answer.code ? Math.max(this.ms - spent, RETRY) : RETRY, () => this.start(false))
  }

  /** The customer asks for another one. */
  refresh(): unknown { return isSignedIn() ? this.start(true) : getLoginToken_ali() }

  /** An answer that is still on its way brings a good code all the same. */
  stop(): void {
    this.shown = false
    this.forget()
  }

  /** It has paid, or belongs to something else than what is shown now. */
  drop(): void {
    this.reading.drop()
    this.val = this.failure = ''
  }

  /** A phone that sleeps may stop its timers, so each start looks, too. */
  private age(): void {
    this.stopAging()
    const left = this.since + this.life - Date.now()
    if (left <= 0) this.val = ''
    else if (this.val && left < Infinity) this.stopAging = this.page.after(left, () => this.age())
  }
}
