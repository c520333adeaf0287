import type * as cycleBuyApi from '../../src/api/cycleBuy'
import type { DeliveryAddress } from '../../src/api/records/address'
import type { ServedAddress } from '../../src/api/records/subscription'
import { addressesOf } from '../accounts/addresses'
import { open, refuse } from '../backEnd'
import { deliveringStore, nearest, seenFrom } from '../stores'
import { metresTo, stores } from '../stores/data'

// Stores and addresses for subscriptions.

/** Metres; farther stores are only listed if the customer searches there. */
const FAR = 50000

open.post<typeof cycleBuyApi.storeList>('/corvel/zqg/activity/info/storeList', ({ member, body }) => {
  const { city, storeCode, storeShortCode } = body
  const words = String(body.keyword ?? '').trim().toLowerCase()
  const found = nearest(body, stores.filter(store => Number(store.isBusiness) === 1
    && (!city || store.city === city)
    && (!storeCode || store.storeCode === String(storeCode))
    && (!storeShortCode || store.storeShortCode === String(storeShortCode))
    && `${store.storeName}${store.address}`.toLowerCase().includes(words)))
  const looked = city || words || storeCode || storeShortCode
  return { list: found.filter(store => looked || !(metresTo(store, body) > FAR)).map(store => seenFrom(store, body, member)) }
})

/** An address with the store that delivers subscriptions there. */
function served(address: DeliveryAddress): ServedAddress {
  const store = deliveringStore(address)
  if (!store) return { ...address, supportDelivery: false }
  const { id, storeCode, storeShortCode, storeName, openTime, isBusiness, longitude, latitude, city } = store
  const province = store.province === city ? '' : store.province
  return {
    ...address,
    supportDelivery: true,
    zqgStoreStoreResult: {
      id,
      storeCode,
      storeShortCode,
      storeName,
      openTime,
      isBusiness,
      longitude,
      latitude,
      province,
      city,
      area: '',
      address: store.address!.replace(`${province}${city}`, ''),
    },
  }
}

// empty for a guest
open.post<typeof cycleBuyApi.listUserAddress>('/corvel/zqg/common/listUserAddress', ({ member, expired }) => {
  if (expired) refuse(401, '登录已过期，请重新登录')
  return member ? addressesOf(member).map(served) : []
})
open.post<typeof cycleBuyApi.getDefaultAddressStore>('/corvel/zqg/common/selectUserDefaultAddress', ({ member }) => {
  const address = member && addressesOf(member).find(one => one.default)
  return address && served(address)
})

open.post<typeof cycleBuyApi.queryDeliveryShop>('/corvel/zqg/common/listDeliveryShop', ({ member, body }) => {
  const store = deliveringStore(body)
  return { list: store ? [seenFrom(store, body, member)] : [] }
})
