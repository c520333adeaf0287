/*
 * Takes the customer from a place suggestion either to a menu or back to the page below. Normally
 * a delivering store is looked up, the destination is kept and the store's menu opens. With from
 * set to zqgOrder, the served place is stored under its own key instead and the page closes.
 * onLoad must run first, as it sets the city and the mode.
 */
import type { PlaceSuggestion } from '@/api/records/address'
import type { Query } from '@/shell'
import { locked } from '@/common/locked'
import { findDelivering, keepDestination, servedPlace } from '@/features/address/delivery'
import { PlaceSearch } from '@/features/place/placeSearch'
import { leavesCart } from '@/features/store/leavesCart'
import { MENU } from '@/features/store/nearestStore'
import { StorePage } from '@/features/store/storePage'
import * as shell from '@/shell'

/** Finds a place by its name and opens the menu of the store that delivers there. */
export class AddressSearch extends StorePage {
  leadsTo = [MENU] as const

  places = new PlaceSearch(message => this.say(message), this.regions)
  /** opened by a subscription, which needs the place and not a menu */
  private subscription = false

  onLoad({ city, Inv, Inj, from }: Query) {
    this.places.city = city || shell.storage.get('city')
    this.subscription = from === 'zqgOrder'
    // Inv is text here, so "0" passes too; Inv "3" without Inj gives { Inv: 3, Inj: 0 }.
    if (Inv) Object.assign(this.regions, { Inv: Number(Inv), Inj: Number(Inj ?? 0) })
    void this.regions.load(this.places.city)
  }

  choose = locked(async (place: PlaceSuggestion) => {
    if (this.subscription) return this.chooseForSubscription(place)
    const { name, lng, lat } = place
    const to = { place: name, longitude: lng, latitude: lat }
    const store = await findDelivering(this, to)
    // Both checks come before anything is stored, so stopping here leaves the former destination
    // as it was.
    if (!store || !await leavesCart(this, store.storeCode)) return
    keepDestination(to, store.storeCode)
    shell.storage.set('indexFlag', 2)
    await this.open(MENU, { shopSn: store.storeCode, addressName: name, lng, lat })
  }, 0)

  private async chooseForSubscription({ name, address, lng, lat }: PlaceSuggestion) {
    const { data, message } = await servedPlace({ city: this.places.city, address, addressInfo: name }, { longitude: lng, latitude: lat })
    if (!data) return this.say(message)
    shell.storage.set('chooseAddrInfoZqgOrder', data)
    await this.back()
  }
}
