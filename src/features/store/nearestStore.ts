import type { Page } from '@/shell/page'
import { queryNearestStore, queryNearlyStoreByDistance } from '@/api/store'
import { currentPosition, storedPosition } from '@/features/place/locationFlow'
import * as shell from '@/shell'
import { storeWithCart } from './leavesCart'

export const MENU = 'packageOrder/pages/goodsList/goodsList'
export const STORE_PICKER = 'packageIndex/pages/storeSelect/storeSelectApp'
export const ADDRESS_SELECTION = 'packageIndex/pages/addressSelect/addressSelect'

/** m; a store farther away isn't chosen automatically */
const NEAR = 3000

/** Opens the menu of the nearest store for a pick-up, or the store picker if none is near. */
export async function openNearestStore(page: Page): Promise<void> {
  const position = await currentPosition(true)
  if (!position) return page.open(STORE_PICKER, { tipsIndex: 3 })
  const { data, message } = await queryNearlyStoreByDistance({ ...position, distance: NEAR, requestType: 1 })
  if (!data) return page.toast(message)
  const [near] = data
  if (!near) return page.open(STORE_PICKER)
  const store = await storeWithCart(page, near)
  return store && page.open(MENU, { shopSn: store.storeCode, distance: store.distanceStr, indexFlag: 3, tipsIndex: 9 })
}

/** Opens the menu of the nearest store that delivers to the customer, else the address selection. `asked`: his position was asked for just now. */
export async function openDeliveringStore(page: Page, asked = false): Promise<void> {
  const position = asked ? storedPosition() : await currentPosition(true)
  if (!position) return page.open(ADDRESS_SELECTION, { asked: asked || undefined })
  const { ok, data, message } = await queryNearestStore(position)
  if (!ok) return page.toast(message)
  if (!data) return page.open(ADDRESS_SELECTION)
  const store = await storeWithCart(page, data)
  if (store !== data) {
    // the cart's store goes on with the stored destination, provided that it delivers there
    return store && store.storeCode === shell.storage.get('shopId') ? page.open(MENU, { shopSn: store.storeCode }) : undefined
  }
  shell.storage.set('shopId', data.storeCode)
  return page.open(MENU, { shopSn: data.storeCode, addressName: shell.storage.get('address_detail'), tipsIndex: 7 })
}
