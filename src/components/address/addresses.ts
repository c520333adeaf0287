import type { KeptAddress } from './addressBook'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { newest } from '@/common/newest'
import { isSignedIn } from '@/common/session'
import { derived, Model } from '@/shell/model'

/** A member's addresses: those that can be chosen, then those out of reach. `AddressList.vue` draws them. */
export class Addresses<T extends KeptAddress = KeptAddress> extends Model {
  /** undefined until they are known; `failure` tells why they aren't */
  private groups: T[][] | undefined = undefined
  failure = ''
  /** nobody is signed in, so there is nothing to ask for */
  guest = false
  private reading = newest()

  known = derived(() => !!this.groups)
  near = derived(() => this.groups?.[0] ?? [])
  far = derived(() => this.groups?.[1] ?? [])

  /** `renewed` hears of every change */
  constructor(protected readonly page: Page, private readonly read: () => Promise<Answer<T[][]>>, private readonly renewed?: () => unknown) {
    super()
  }

  private take(groups: T[][]): void {
    this.groups = groups
    this.renewed?.()
  }

  /** Reads them anew; those on the screen stay until the answer is there. */
  async load(): Promise<void> {
    this.guest = !isSignedIn()
    if (this.guest) {
      this.reading.drop()
      this.groups = undefined
      return
    }
    this.failure = ''
    const answer = await this.reading(this.read())
    if (answer?.data) this.take(answer.data)
    else if (answer && this.groups) void this.page.toast(answer.message)
    else if (answer) this.failure = answer.message
  }

  /** One is gone, whether or not the others can be read again. */
  drop(id: number): void {
    this.take((this.groups ?? []).map(group => group.filter(address => address.id !== id)))
  }
}

/** A list that knows nothing of any reach. */
export async function ungrouped<T>(asked: Promise<Answer<T[]>>): Promise<Answer<T[][]>> {
  const answer = await asked
  return { ...answer, data: answer.data && [answer.data] }
}
