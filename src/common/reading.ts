import type { Answer } from '@/api/types'
import * as shell from '@/shell'
import { Model } from '@/shell/model'
import { newest } from './newest'

/**
 * One record that a page shows: what it says, or why it isn't there. The newest answer wins. What is shown
 * stays when it can't be read again, which is told; `clear()` before another record is read.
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
    if (!answer) return
    if (answer.data !== undefined) Object.assign(this, { data: answer.data, failure: '' })
    else if (this.data === undefined) this.failure = answer.message
    else void shell.toast(answer.message)
  }

  clear(): void {
    this.reading.drop()
    Object.assign(this, { data: undefined, failure: '' })
  }
}
