import type { DeliveryAddress } from '@/api/records/address'
import type { StoreInfo } from '@/api/records/store'
import type { ServedPlace } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import type { Position } from '@/shell'
import type { Page } from '@/shell/page'
import { queryDeliveryShop } from '@/api/cycleBuy'
import { queryNearestStore } from '@/api/store'
import { getDistance } from '@/common/geo'
import { chosen } from '@/common/guest'
import { OrderType, setOrderType } from '@/common/orderType'
import { isSignedIn } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

interface Named { place: string }
/** `place` is empty if none was chosen yet */
type KeptPlace = Named & Partial<Position>

/** Where a delivery goes: an address of the member, or a place found by its name. */
export type Destination = DeliveryAddress | Position & Named

/** m; an address farther away is another place */
const SAME_PLACE = 500

/** The name of the destination in the menu's header. */
export const destinationName = (to: DeliveryAddress | Named): string => 'place' in to ? to.place : to.estate || to.address

/** The nearest store that delivers there. Shows a message if there is none, and returns nothing if the customer has left the page. */
export async function findDelivering(page: Page, { longitude, latitude }: Position): Promise<StoreInfo | undefined> {
  const { ok, data, message } = await queryNearestStore({ longitude, latitude })
  if (!data) void page.toast(ok ? '暂无可配送门店' : message, { mask: true })
  return page.inFront ? data ?? undefined : undefined
}

/** The short code of the current store for requests about subscriptions; empty if there is none. */
export const storeInUse = (): string => (globalData.shopSn ?? '').slice(-4)

/** A place, and the store that delivers subscriptions there. */
export async function servedPlace(
  place: Pick<ServedPlace, 'city' | 'address' | 'addressInfo'>,
  { longitude, latitude }: Position,
  activityId?: number | string,
): Promise<Answer<ServedPlace>> {
  const answer = await queryDeliveryShop({ activityId, longitude, latitude, shopCode: storeInUse() })
  const [store] = answer.data?.list ?? []
  const found = store && { shopCode: store.storeCode, shopName: store.storeName, openTime: store.openTime }
  return { ...answer, data: answer.data && { ...place, ...found, unshopFlag: !found } }
}

/** Stores the destination for the menu and the checkout, with the store that delivers there. */
export function keepDestination(to: DeliveryAddress | KeptPlace, shopId: string): void {
  setOrderType(OrderType.delivery)
  shell.storage.set('shopId', shopId)
  if (!('place' in to)) return keepAddress(to)
  shell.storage.remove('addrInfo')
  const { place, latitude, longitude } = to
  shell.storage.setAll({ addrIn: '2', addressLocationInfo: place, addressLocationPoint: latitude && longitude ? `${latitude},${longitude}` : '' })
}

/** Stores another address of the member to which the same store delivers. */
export function keepAddress(address: DeliveryAddress): void {
  for (const key of ['addressLocationInfo', 'addressLocationPoint'] as const) shell.storage.remove(key)
  shell.storage.setAll({ addrIn: '1', addrInfo: address })
}

/** A stored address. `isOld`: a change of it got no answer, so it must be loaded again before it is used. */
export type KnownAddress = DeliveryAddress & { isOld?: boolean }
export type AddressNews = Partial<KnownAddress>

export const changedAddress = <T extends object>(address: T, news: AddressNews): T => ({ ...address, isOld: undefined, ...news })

/** The member's address that was chosen last; only its id if he has deleted it since, undefined if he chose a place. */
export const keptAddress = (): Partial<KnownAddress> | undefined =>
  String(shell.storage.get('addrIn')) === '1' ? shell.storage.get('addrInfo') || {} : undefined

/** Whether the stored destination is that of a member whose sign-in has expired, and a guest has chosen none since. */
export const isOfFormer = (): boolean =>
  !isSignedIn() && (String(shell.storage.get('addrIn')) === '1' || (!!shell.storage.get('addressLocationInfo') && !chosen('addressLocationInfo')))

/** The destination that was stored last. */
export function keptDestination(): DeliveryAddress | KeptPlace {
  const address = keptAddress()
  if (address?.address) return address as DeliveryAddress
  const [latitude, longitude] = shell.storage.get('addressLocationPoint').split(',').map(Number)
  return { place: shell.storage.get('addressLocationInfo'), ...longitude && { latitude, longitude } }
}

/** Whether a delivery to this address goes where the customer has seen in the menu; anywhere will do if that names no place. */
export function isKeptPlace({ latitude, longitude }: DeliveryAddress): boolean {
  const kept = keptDestination()
  if (!destinationName(kept)) return true
  return !!kept.latitude && getDistance(kept.latitude, kept.longitude, latitude, longitude) <= SAME_PLACE
}

/** Updates the stored destination after the member has changed or deleted (no `news`) that address. */
export function renewKept(id: number, news?: AddressNews): void {
  const kept = keptAddress()
  if (kept?.id !== id) return
  shell.storage.set('addrInfo', (news ? changedAddress(kept, news) : { id }) as DeliveryAddress)
}
