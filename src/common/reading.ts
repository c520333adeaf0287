import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { Model } from '@/shell/model'
import { newest } from './newest'

/** Whether the back end refuses the record itself, so that trying again is useless. */
export const isGone = ({ ok, code }: Answer): boolean => !ok && !!code

/**
 * A record that a page loads and shows. Only the newest answer counts. If a later load fails, the old record stays
 * and a toast says so; but never when the page has gone on to another record.
 *
 *   pack = new Reading(this, () => getCouponDetail({ id: this.id }), () => this.id)
 *   onShow() { void this.pack.load() }
 */
export class Reading<T> extends Model {
  data?: T = undefined
  failure = ''
  /** the last load failed since there is no such record */
  gone = false
  private name: unknown = undefined
  private reading = newest()

  /** `nameOf` identifies the record, for pages that show several in turn */
  constructor(
    protected readonly page: Pick<Page, 'toast'>,
    private readonly read: () => Promise<Answer<T>>,
    private readonly nameOf?: () => unknown,
  ) {
    super()
  }

  /** Returns the answer, or undefined if a later call was made meanwhile. `again`: no toast if it fails, since nobody asked for it. */
  async load(again = false): Promise<Answer<T> | undefined> {
    const name = this.nameOf?.()
    if (name !== this.name) this.clear()
    this.name = name
    this.failure = ''
    const answer = await this.reading(this.read())
    if (!answer) return undefined
    this.gone = isGone(answer)
    if (answer.data !== undefined) this.data = answer.data
    else if (this.data === undefined) this.failure = answer.message
    else if (!again) void this.page.toast(answer.message)
    return answer
  }

  /** Discards an answer that is on its way, since the record was changed on the page meanwhile. */
  protected outdate(): void {
    if (this.data !== undefined) this.reading.drop()
  }

  clear(): void {
    this.reading.drop()
    this.data = undefined
    this.failure = ''
  }
}
