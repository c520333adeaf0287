import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { Model } from '@/shell/model'
import { newest } from './newest'
import { getLoginToken_ali } from './oneClick'
import { isSignedIn } from './session'

/** ms until another try after a failure */
const RETRY = 10000

/** A code for a scanner, fetched anew every `ms` while it is shown: the page starts it, and stops it when it hides, since it may be used up then. */
export class RenewedCode extends Model {
  val = ''
  private reading = newest()
  private forget = () => {}

  constructor(private readonly page: Page, private readonly ms: number, private readonly fetch: () => Promise<Answer<string>>) { super() }

  async start(): Promise<void> {
    this.forget()
    const answer = await this.reading(this.fetch())
    if (!answer) return
    // nobody has a code; whoever signs in sees the page start it again
    if (!isSignedIn()) return this.stop()
    if (answer.data) this.val = String(answer.data)
    this.forget = this.page.after(answer.data ? this.ms : RETRY, () => this.start())
  }

  /** The customer asks for another one. */
  refresh(): unknown { return isSignedIn() ? this.start() : getLoginToken_ali() }

  stop(): void {
    this.forget()
    this.reading.drop()
    this.val = ''
  }
}
