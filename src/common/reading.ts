import type { Answer } from '@/api/types'
import { Model } from '@/shell/model'
import { newest } from './newest'

/**
 * One record that a page shows: what it says, or why it isn't there. The newest answer wins.
 *
 *   pack = new Reading(() => getCouponDetail({ id: this.id }))
 *   onShow() { void this.pack.load() }
 */
export class Reading<T> extends Model {
  data?: T = undefined
  failure = ''
  private reading = newest()

  constructor(private readonly read: () => Promise<Answer<T>>) { super() }

  async load(): Promise<void> {
    const answer = await this.reading(this.read())
    if (answer) Object.assign(this, { data: answer.data, failure: answer.data === undefined ? answer.message : '' })
  }
}
