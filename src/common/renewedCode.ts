import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { Model } from '@/shell/model'
import { newest } from './newest'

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
    if (answer.data) this.val = answer.data
    this.forget = this.page.after(answer.data ? this.ms : RETRY, () => this.start())
  }

  stop(): void {
    this.forget()
    this.reading.drop()
    this.val = ''
  }
}
