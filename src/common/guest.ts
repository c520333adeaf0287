import type { Stored } from '@/stored'
import { watch } from 'vue'
import { mainToken } from '@/api/request'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { guestKeys } from '@/stored'

/**
 * Once a sign-in is found to have expired, the app shows a guest, who may be another person. What lay in the phone's
 * store by then is the former member's; what is chosen from then on belongs to whoever signs in.
 */
const present = () => Object.fromEntries(guestKeys.map(key => [key, shell.storage.get(key)]))

/** Who had sent the member before a link or a card opened the app, which may name somebody else; until the member is known to be there. */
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

/** What lies there now, without what is the former member's. */
export function chosen<K extends typeof guestKeys[number]>(key: K): Stored[K] | undefined {
  const value = shell.storage.get(key) || undefined
  const former = (shell.storage.get('former') || {})[key]
  if (isSame(value, former)) return undefined
  if (typeof value !== 'object' || !former) return value
  return Object.fromEntries(Object.entries(value).filter(([field, entry]) => !isSame(entry, (former as Record<string, unknown>)[field]))) as Stored[K]
}

/** A cart can hold goods of both: the part that was put in since it was `former`. */
let cartSince = async (cart: string, _former: string): Promise<string> => cart
export function onSharedCart(part: typeof cartSince): void { cartSince = part }

/** All that a guest has chosen; nothing if the member was signed in until now. */
export async function choiceOfGuest(): Promise<Partial<Stored>> {
  const former = shell.storage.get('former')
  if (!former) return {}
  const choice: Partial<Stored> = Object.fromEntries(guestKeys.map(key => [key, chosen(key)]))
  const { cartDataStorage } = choice
  if (cartDataStorage && former.cartDataStorage) choice.cartDataStorage = await cartSince(cartDataStorage, String(former.cartDataStorage)).catch(() => undefined)
  return choice
}
