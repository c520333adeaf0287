import type { KeptAddress } from './addressBook'
import type { AddressNews } from './delivery'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { derived } from '@/shell/model'
import { changedAddress } from './delivery'

/** A member's addresses: first those that can be chosen, then those out of reach. Drawn by `AddressList.vue`. */
export class Addresses<T extends KeptAddress = KeptAddress> extends Reading<T[][]> {
  /** nobody is signed in, so there are no addresses to load */
  guest = false

  readonly near = derived(() => this.data?.[0] ?? [])
  readonly far = derived(() => this.data?.[1] ?? [])

  /** `renewed` is called after each change */
  constructor(protected override readonly page: Page, read: () => Promise<Answer<T[][]>>, private readonly renewed?: () => unknown) {
    super(page, read)
  }

  /** Notes whether anybody is signed in; if not, forgets the addresses. */
  private isOfMember(): boolean {
    this.guest = !isSignedIn()
    if (this.guest) this.clear()
    return !this.guest
  }

  override async load(): Promise<Answer<T[][]> | undefined> {
    if (!this.isOfMember()) return undefined
    const before = this.data
    const answer = await super.load()
    // the answer may be that the sign-in has expired
    if (!this.isOfMember()) return undefined
    if (this.data !== before) this.renewed?.()
    return answer
  }

  /** Shows a change at once, in case the list can't be loaded again. */
  change(id: number, news: AddressNews): void {
    this.outdate()
    this.data = this.data?.map(group => group.map(address => address.id === id ? changedAddress(address, news) : address))
    this.renewed?.()
  }

  /** Removes a deleted address at once, in case the list can't be loaded again. */
  drop(id: number): void {
    this.outdate()
    this.data = this.data?.map(group => group.filter(address => address.id !== id))
    this.renewed?.()
  }
}

/** Turns a plain list of addresses into one group, where nothing says which are out of reach. */
export async function ungrouped<T>(asked: Promise<Answer<T[]>>): Promise<Answer<T[][]>> {
  const answer = await asked
  return { ...answer, data: answer.data && [answer.data] }
}
