import type { KeptAddress } from './addressBook'
import type { AddressNews } from './delivery'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { derived } from '@/shell/model'
import { changedAddress } from './delivery'

/** A member's addresses: those that can be chosen, then those out of reach. `AddressList.vue` draws them. */
export class Addresses<T extends KeptAddress = KeptAddress> extends Reading<T[][]> {
  /** nobody is signed in, so there is nothing to ask for */
  guest = false

  readonly near = derived(() => this.data?.[0] ?? [])
  readonly far = derived(() => this.data?.[1] ?? [])

  /** `renewed` hears of every change */
  constructor(protected override readonly page: Page, read: () => Promise<Answer<T[][]>>, private readonly renewed?: () => unknown) {
    super(page, read)
  }

  override async load(): Promise<Answer<T[][]> | undefined> {
    this.guest = !isSignedIn()
    if (this.guest) return void this.clear()
    const before = this.data
    const answer = await super.load()
    if (this.data !== before) this.renewed?.()
    return answer
  }

  /** One isn't what it was, whether or not it can be read again. */
  change(id: number, news: AddressNews): void {
    this.outdate()
    this.data = this.data?.map(group => group.map(address => address.id === id ? changedAddress(address, news) : address))
    this.renewed?.()
  }

  /** One is gone, whether or not the others can be read again. */
  drop(id: number): void {
    this.outdate()
    this.data = this.data?.map(group => group.filter(address => address.id !== id))
    this.renewed?.()
  }
}

/** A list that knows nothing of any reach. */
export async function ungrouped<T>(asked: Promise<Answer<T[]>>): Promise<Answer<T[][]>> {
  const answer = await asked
  return { ...answer, data: answer.data && [answer.data] }
}
