/*
 * Tells where mall goods can be collected and to which addresses they can be sent. storesWith
 * serves both store requests and combines distance with the stock from goods.ts. The address
 * requests mark each address with enableDelivery, which in the customer's list depends on the
 * goods asked about.
 */
import type * as mallApi from '../../src/api/mall'
import type { MallAddress } from '../../src/api/records/address'
import { regionText } from '../../src/features/address/address'
import { mallAddressesOf } from '../accounts/addresses'
import { get, open, post } from '../backEnd'
import { nearest } from '../stores'
import { metresTo } from '../stores/data'
import { find } from './cart'
import { findGoods } from './catalogue'
import { stockOf } from './goods'

// Stores where mall goods are collected, and addresses to which they are sent.

interface Asked { goodsId?: unknown, skuCode?: unknown, needStock?: unknown, longitude?: unknown, latitude?: unknown }

/**
 * Filters before cutting to ten, so a customer's favourites are found even if many other stores
 * are nearer.
 */
function storesWith({ goodsId, skuCode, needStock, ...place }: Asked, wanted = (_storeCode: string) => true) {
  const found = find({ goodsId, skuCode })
  return nearest(place).filter(({ storeCode }) => wanted(storeCode)).slice(0, 10).map(({ point, radius, city, province, ...store }) => {
    // Without usable coordinates the distance isn't a number and becomes 0.
    const distance = Math.round(metresTo({ point, radius, city, province, ...store }, place)) || 0
    // Without a matching goods the stock isn't checked, and a missing needStock counts as 1. Store
    // ids 2, 5 and 8 have no stock. Distances read "999m" below a kilometre and "1.5km" for 1540.
    return {
      ...store,
      // every third store has to order the goods first
      hasStock: (!found || stockOf(found.variant) >= Number(needStock || 1)) && store.id % 3 !== 2,
      distance,
      distanceStr: distance < 1000 ? `${distance}m` : `${(distance / 1000).toFixed(1)}km`,
    }
  })
}

open.get<typeof mallApi.queryNearlyStore>('/corvel/mall/mallGoodsShopRelation/queryNearlyStore', ({ body }) => storesWith(body))
get<typeof mallApi.queryCollectStore>('/corvel/mall/mallGoodsShopRelation/queryCollectStore', ({ member, body }) =>
  storesWith(body, code => member.favourites.includes(code)))

open.post<typeof mallApi.getMallUserDefaultAddress>('/corvel/mall/mallCarts/getMallUserDefaultAddress', ({ member }): MallAddress | null => {
  // Guests and members without a default address get null.
  const home = member && mallAddressesOf(member).find(({ defaultAddressValue }) => defaultAddressValue)
  return home ? { ...home, address: `${regionText(home)}${home.address}`, enableDelivery: true } : null
})
// Any latitude other than 0 gives the same fixed address; the position itself isn't looked up.
open.get<typeof mallApi.getAddressByLocation>('/corvel/mall/mallCarts/getAddressByLocation', ({ body }) =>
  Number(body.latitude) ? { id: 0, address: '浙江省杭州市西湖区曙光路122号', enableDelivery: true } : null)

/** Fresh goods can't be sent to the far west. */
const isReached = ({ province = '' }: MallAddress, ids: unknown[]) =>
  !/新疆|西藏/.test(province) || !ids.some(id => findGoods(id)?.pictures[0]?.startsWith('gift-hamper'))

post<typeof mallApi.listMallAddressByUserId>('/corvel/mall/mallCarts/listMallAddressByUserId', ({ member, body }) => {
  // A single goods that can't travel is enough to rule out an address. Without goodsIdList every
  // address is reached.
  const all = mallAddressesOf(member)
    .map(address => ({ ...address, default: !!address.defaultAddressValue, enableDelivery: isReached(address, body.goodsIdList ?? []) }))
  // The position in the pair carries the meaning: first the addresses within reach, then the
  // others. Either list may be empty, but both are there.
  return [all.filter(({ enableDelivery }) => enableDelivery), all.filter(({ enableDelivery }) => !enableDelivery)]
})
