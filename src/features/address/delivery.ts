import type { DeliveryAddress } from '@/api/records/address'
import type { StoreInfo } from '@/api/records/store'
import type { ServedPlace } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import type { Position } from '@/shell'
import type { Page } from '@/shell/page'
import { queryDeliveryShop } from '@/api/cycleBuy'
import { queryNearestStore } from '@/api/store'
import { OrderType, setOrderType } from '@/common/orderType'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

interface Named { place: string }

/** Where a delivery is to go: an address of the customer's, or a place that he knows by its name. */
export type Destination = DeliveryAddress | Position & Named

/** How the menu's header calls it. */
export const destinationName = (to: DeliveryAddress | Named): string => 'place' in to ? to.place : to.estate || to.address

/** The nearest store that delivers there. Where there is none, or nobody knows, the customer is told; one who has gone on wants none any more. */
export async function findDelivering(page: Page, { longitude, latitude }: Position): Promise<StoreInfo | undefined> {
  const { ok, data, message } = await queryNearestStore({ longitude, latitude })
  if (!data) void page.toast(ok ? '暂无可配送门店' : message, { mask: true })
  return page.inFront ? data ?? undefined : undefined
}

/** Requests about subscriptions name the store in use, if there is one. */
export const storeInUse = (): string => (globalData.shopSn ?? '').slice(-4)

/** A place, with the store that would bring a subscription there. */
export async function servedPlace(place: Pick<ServedPlace, 'city' | 'address' | 'addressInfo'>, { longitude, latitude }: Position, activityId?: number | string): Promise<Answer<ServedPlace>> {
  const answer = await queryDeliveryShop({ activityId, longitude, latitude, shopCode: storeInUse() })
  const [store] = answer.data?.list ?? []
  const found = store && { shopCode: store.storeCode, shopName: store.storeName, openTime: store.openTime }
  return { ...answer, data: answer.data && { ...place, ...found, unshopFlag: !found } }
}

/** Leaves the choice for the menu and the checkout, once there is a store that delivers there. */
export function keepDestination(to: DeliveryAddress | Named, shopId: string): void {
  setOrderType(OrderType.delivery)
  shell.storage.set('shopId', shopId)
  if (!('place' in to)) return keepAddress(to)
  shell.storage.remove('addrInfo')
  shell.storage.setAll({ addrIn: '2', addressLocationInfo: to.place })
}

/** Another address of the customer's, to which the same store delivers. */
export function keepAddress(address: DeliveryAddress): void {
  shell.storage.remove('addressLocationInfo')
  shell.storage.setAll({ addrIn: '1', addrInfo: address })
}

/** A delivery begins anew: nothing chosen before holds for it. */
export function forgetDestination(): void {
  for (const key of ['addrIn', 'addrInfo', 'addressLocationInfo'] as const) shell.storage.remove(key)
}

/** An address as the phone knows it. `isOld`: it was changed, and nobody has said whether that holds, so it has to be read before anything is sent there. */
export type KnownAddress = DeliveryAddress & { isOld?: boolean }
export type AddressNews = Partial<KnownAddress>

export const changedAddress = <T extends object>(address: T, news: AddressNews): T => ({ ...address, isOld: undefined, ...news })

/** The customer's address that was chosen last, if it was one; once he has deleted it, nothing but its id. */
export const keptAddress = (): Partial<KnownAddress> | undefined =>
  String(shell.storage.get('addrIn')) === '1' ? shell.storage.get('addrInfo') || {} : undefined

/** What was left last. */
export function keptDestination(): DeliveryAddress | Named {
  const address = keptAddress()
  return address?.address ? address as DeliveryAddress : { place: shell.storage.get('addressLocationInfo') }
}

/** The customer has changed an address, or deleted it. */
export function renewKept(id: number, news?: AddressNews): void {
  const kept = keptAddress()
  if (kept?.id !== id) return
  shell.storage.set('addrInfo', (news ? changedAddress(kept, news) : { id }) as DeliveryAddress)
}
