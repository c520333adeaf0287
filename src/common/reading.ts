import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { Model } from '@/shell/model'
import { newest } from './newest'

/**
 * One record that a page shows: what it says, or why it isn't there. The newest answer wins. A record that is
 * shown stays when it can't be read again, which is told; another one never stands under its name.
 *
 *   pack = new Reading(this, () => getCouponDetail({ id: this.id }), () => this.id)
 *   onShow() { void this.pack.load() }
 */
export class Reading<T> extends Model {
  data?: T = undefined
  failure = ''
  private name: unknown = undefined
  private reading = newest()

  /** `nameOf` tells one record from another, where the page shows several in turn */
  constructor(protected readonly page: Pick<Page, 'toast'>, private readonly read: () => Promise<Answer<T>>, private readonly nameOf?: () => unknown) { super() }

  /** What came of it; nothing when a later call has overtaken it. `again`: nobody has asked for it, so a failure needn't be told. */
  async load(again = false): Promise<Answer<T> | undefined> {
    const name = this.nameOf?.()
    if (name !== this.name) this.clear()
    this.name = name
    this.failure = ''
    const answer = await this.reading(this.read())
    if (!answer) return undefined
    if (answer.data !== undefined) this.data = answer.data
    else if (this.data === undefined) this.failure = answer.message
    else if (!again) void this.page.toast(answer.message)
    return answer
  }

  /** What is shown has changed since: an answer that is still on its way knows nothing of that. */
  protected outdate(): void { if (this.data !== undefined) this.reading.drop() }

  clear(): void {
    this.reading.drop()
    this.data = undefined
    this.failure = ''
  }
}
