/*
 * Collects the ways to name a destination (a saved address, the current position or a search) and
 * leads from it to a store's menu. onLoad fills the location from storage, and each showing
 * reloads the addresses and starts the location flow. Saved addresses and the position both go
 * through choose, which finds the store before it keeps the destination and opens the menu.
 */
import type { DeliveryAddress } from '@/api/records/address'
import type { Destination } from '@/features/address/delivery'
import type { Query } from '@/shell'
import { getPersonalNearAddressList } from '@/api'
import { locked } from '@/common/locked'
import { recordText } from '@/common/query'
import { Addresses } from '@/features/address/addresses'
import { destinationName, findDelivering, keepDestination } from '@/features/address/delivery'
import { LocationFlow } from '@/features/place/locationFlow'
import { leavesCart } from '@/features/store/leavesCart'
import { MENU } from '@/features/store/nearestStore'
import { StorePage } from '@/features/store/storePage'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'

/** The start of a delivery: the customer chooses the destination, then the menu of a store that delivers there opens. */
export class AddressSelect extends StorePage {
  leadsTo = [MENU, 'packageMy/pages/addressAdd/addressAdd', 'packageIndex/pages/addressSearch/addressSearch'] as const

  falseFlag = false
  /** the page below has asked for the position just now, so this page doesn't ask again */
  private asked = false
  location = new LocationFlow()
  addresses = new Addresses<DeliveryAddress>(this, () => getPersonalNearAddressList({ isVerified: 1, isHeader: 1, isShowModel: true }))

  onLoad({ falseFlag, asked }: Query) {
    this.falseFlag = !!falseFlag
    // Any text that isn't empty counts as true, even "false".
    this.asked = !!asked
    Object.assign(this.location, { userLocationFlag: '0', city: shell.storage.get('city'), addressInfo: shell.storage.get('address_detail') })
    void this.regions.load(this.location.city)
  }

  onShow() {
    // This belongs in onShow and not in onLoad, so that an address added on another page is listed
    // on return.
    void this.addresses.load()
    void this.location.start(this.asked)
  }

  onUnload() {
    if (this.falseFlag) void this.switchTab(HOME)
  }

  /** Chooses an address or the customer's position. */
  choose: (to: Destination) => unknown = locked(async to => {
    // Without a store, or if leavesCart says no, the page stays open and nothing is kept.
    const store = await findDelivering(this, to)
    if (!store || !await leavesCart(this, store.storeCode)) return
    keepDestination(to, store.storeCode)
    // Only a saved address has a record to hand on; a destination with a place, such as the one
    // from chooseHere, leaves addrInfo undefined.
    const addrInfo = 'place' in to ? undefined : recordText(to)
    await this.open(MENU, { shopSn: store.storeCode, addressName: destinationName(to), addrInfo, tipsIndex: 6 })
  }, 0)

  chooseHere() {
    const { lat, lng, addressInfo } = this.location
    // This calls whatever choose a subclass has put in place; the one in AddressChange ignores
    // destinations with a place.
    void this.choose({ place: addressInfo, latitude: Number(lat), longitude: Number(lng) })
  }

  toSearch() { void this.open('packageIndex/pages/addressSearch/addressSearch') }

  chooseCity(city: string) {
    // The search page takes over Inv and Inj along with the city; toSearch sends none, so there
    // the stored city is used.
    const { Inv, Inj } = this.regions
    void this.open('packageIndex/pages/addressSearch/addressSearch', { city, Inv, Inj })
  }

  goAdd(id?: number) { void this.open('packageMy/pages/addressAdd/addressAdd', { id }) }
}
