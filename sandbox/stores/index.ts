/*
 * Answers searches for stores and keeps the favourites of a member. Most searches take the same
 * path: sort the stores by distance from the place in the request, filter them, cut out a page,
 * and turn each one into what the customer may see with `seenFrom`. Many work without a login, in
 * which case the marks for favourite and frequent stores are false. Favourites are kept on the
 * member as store codes.
 */
import type * as api from '../../src/api'
import type * as storeApi from '../../src/api/store'
import type { Member } from '../accounts'
import type { Place, Store } from './data'
import { chainTime } from '../../src/common/date'
import { isWithin } from '../../src/features/store/openHours'
import { open, pageOf, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { hasGroup } from '../communities/groups'
import { ordersOf } from '../orders/order'
import { findStore, metresTo, stores } from './data'
import './places'
import './regions'

/**
 * A missing, unreadable or zero coordinate counts as no position.
 */
const known = ({ longitude, latitude }: Place) => !!Number(longitude) && !!Number(latitude)

/**
 * Compares HH:mm as text, which works because hours have two digits. Both ends are excluded, and
 * the hours must be a single span within one day.
 */
function isOpen(store: Store, now = clock.now()): boolean {
  const time = chainTime(now).format('HH:mm')
  const [start, end] = store.openTime!.split('-') as [string, string]
  return Number(store.isBusiness) === 1 && start < time && time < end
}

/** A store as a customer at `place` sees it. */
export function seenFrom(store: Store, place: Place, member?: Member) {
  // Takes out the fields that are just for the sandbox, so they don't reach the app.
  const { point, radius, city, province, ...info } = store
  const isCollect = member?.favourites.includes(store.storeCode) ?? false
  // From the third order at this store on.
  const isFrequently = !!member && ordersOf(member).filter(order => order.store === store).length > 2
  if (!known(place)) return { ...info, isCollect, isFrequently, distance: 0, distanceStr: '' }
  const km = metresTo(store, place) / 1000
  // `distance` is in kilometres. 0.85 is shown as 850m and 1.26 as 1.3km.
  return { ...info, isCollect, isFrequently, distance: km, distanceStr: km < 1 ? `${Math.round(km * 1000)}m` : `${km.toFixed(1)}km` }
}

/**
 * Sorts a copy, because the shared list must keep its order.
 */
export const nearest = (place: Place, from = stores) => [...from].sort((a, b) => metresTo(a, place) - metresTo(b, place))
const inCity = (city: unknown) => city ? stores.filter(store => store.city === city) : stores

open.get<typeof storeApi.queryByStoreCode>('/corvel/store/queryByStoreCode', ({ member, body }) => {
  const store = findStore(body.storeCode)
  return store ? seenFrom(store, body, member) : refuse(500, '门店不存在')
})

open.get<typeof storeApi.queryRegionList>('/corvel/store/queryRegionList', () => {
  const regions: Record<string, string[]> = {}
  for (const { province, city } of stores) {
    // The map keeps the order of the stores, and each city is added once although many stores
    // share it.
    const known = regions[province] ??= []
    if (!known.includes(city)) known.push(city)
  }
  return regions
})

open.get<typeof storeApi.queryNearlyStore>('/corvel/store/queryNearlyStore', ({ member, body }) =>
  nearest(body, inCity(body.city)).slice(0, 20).map(store => seenFrom(store, body, member)))

/**
 * Makes a handler for a fixed distance, so that one endpoint can register it directly and the
 * other can call it with the distance of its request.
 */
const within = (metres: number) => ({ member, body }: { member?: Member, body: any }) =>
  nearest(body).filter(store => metresTo(store, body) <= metres).map(store => seenFrom(store, body, member))

open.get<typeof storeApi.queryNearlyStoreOneKm>('/corvel/store/queryNearlyStoreOneKm', within(1000))
// 3000 metres unless the request names a distance; unlike the search above, it leaves out stores
// that are closed for business.
open.get<typeof storeApi.queryNearlyStoreByDistance>('/corvel/store/queryNearlyStoreByDistance', call =>
  within(Number(call.body.distance ?? 3000))(call).filter(store => Number(store.isBusiness) === 1))

/** The nearest store that delivers to a place. */
export function deliveringStore(place: Place): Store | undefined {
  // The list is sorted, so the first match is the nearest. A closer store is passed over if it
  // doesn't deliver. The hours of delivery play no part here.
  return nearest(place).find(store => Number(store.isSupportDelivery) === 1 && metresTo(store, place) <= store.radius)
}
open.get<typeof storeApi.queryNearestStore>('/corvel/store/queryNearestEnableStore', ({ member, body }) => {
  const store = deliveringStore(body)
  // Gives undefined instead of a refusal if nobody delivers to the place.
  return store && seenFrom(store, body, member)
})

open.get<typeof storeApi.queryNearlyEnableStore>('/corvel/store/queryNearlyEnableStore', ({ member, body }) =>
  pageOf(
    nearest(body).filter(store => Number(store.isSupportDelivery) === 1 && isWithin(store.deliveryTime, clock.now()) && metresTo(store, body) <= store.radius),
    body,
  ).list.map(store => seenFrom(store, body, member)))

/** Open stores nearby. */
open.post<typeof storeApi.queryNearbyStoreByCollect>('/corvel/store/collect/nearbyStoreByCollect', ({ member, body }) =>
  pageOf(nearest(body).filter(store => isOpen(store)), body).list.map(store => seenFrom(store, body, member)))

open.post<typeof storeApi.queryStoreListByPage>('/corvel/store/queryStoreListByPage', ({ member, body }) => {
  const words = String(body.key ?? '').trim().toLowerCase()
  // Without words each store matches, as every text includes the empty one.
  const found = inCity(body.city).filter(
    store => `${store.storeName}${store.address}`.toLowerCase().includes(words) && (!Number(body.withCommunity) || hasGroup(store)),
  )
  // Without a position there is nothing to sort by, so the stores keep the order of the list.
  const page = pageOf(known(body) ? nearest(body, found) : found, body)
  return { ...page, list: page.list.map(store => seenFrom(store, body, member)) }
})

// --- favourites ---

post<typeof api.getCollectShop>('/corvel/store/collect/query', ({ member, body }) => {
  // The result follows the order of the stores, not the order in which they were marked.
  const all = stores.filter(store => member.favourites.includes(store.storeCode))
  return pageOf(all, body).list.map(store => seenFrom(store, body, member))
})
post<typeof storeApi.setCollect>('/corvel/store/collect/create', ({ member, body }) => {
  const store = stores.find(({ id }) => id === Number(body.sid)) ?? refuse(500, '门店不存在')
  const has = member.favourites.includes(store.storeCode)
  // Each call switches the mark and the answer is the new state. The request names the store by
  // its numeric id, while the code is what is kept.
  member.favourites = has ? member.favourites.filter(code => code !== store.storeCode) : [...member.favourites, store.storeCode]
  return !has
})
