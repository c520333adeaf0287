import type { Stored } from '@/stored'
import { watch } from 'vue'
import { mainToken } from '@/api/request'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { guestKeys } from '@/stored'

/**
 * Once a sign-in has expired the app shows a guest, who may be another person. `former` keeps what was stored
 * until then, which belongs to the former member; what changes later belongs to whoever signs in next.
 */
const present = () => Object.fromEntries(guestKeys.map(key => [key, shell.storage.get(key)]))

/** `sentBy` from before a link or card opened the app, which can name another sender; kept until the back end accepts the sign-in. */
let earlier: Stored['sentBy'] | undefined
export function noteEntry(): void { earlier = shell.storage.get('sentBy') || {} }

export function noteMember(): void {
  earlier = undefined
  shell.storage.remove('former')
}

watch(() => globalData.refusedToken, token => {
  if (token && token === mainToken() && !shell.storage.get('former')) shell.storage.set('former', { ...present(), ...earlier && { sentBy: earlier } })
}, { flush: 'sync' })

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** The stored value, without the parts that the former member left. */
export function chosen<K extends typeof guestKeys[number]>(key: K): Stored[K] | undefined {
  const value = shell.storage.get(key) || undefined
  const former = (shell.storage.get('former') || {})[key]
  if (isSame(value, former)) return undefined
  if (typeof value !== 'object' || !former) return value
  return Object.fromEntries(Object.entries(value).filter(([field, entry]) => !isSame(entry, (former as Record<string, unknown>)[field]))) as Stored[K]
}

/** Set by the cart: what of `cart` was added after `former`, since one cart can hold goods of both. */
let cartSince = async (cart: string, _former: string): Promise<string> => cart
export function onSharedCart(part: typeof cartSince): void { cartSince = part }

/** All that a guest has chosen since the sign-in expired; empty if it hasn't. */
export async function choiceOfGuest(): Promise<Partial<Stored>> {
  const former = shell.storage.get('former')
  if (!former) return {}
  const choice: Partial<Stored> = Object.fromEntries(guestKeys.map(key => [key, chosen(key)]))
  const { cartDataStorage } = choice
  if (cartDataStorage && former.cartDataStorage)
    choice.cartDataStorage = await cartSince(cartDataStorage, String(former.cartDataStorage)).catch(() => undefined)
  return choice
}
