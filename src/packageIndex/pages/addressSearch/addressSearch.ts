import type { PlaceSuggestion } from '@/api/records/address'
import type { Query } from '@/shell'
import { queryDeliveryShop } from '@/api/cycleBuy'
import { getTakeWayList } from '@/api/store'
import { findDelivering, keepDestination } from '@/common/delivery'
import { knownPosition } from '@/common/location/locationFlow'
import { locked } from '@/common/locked'
import { MENU } from '@/common/nearestStore'
import { newest } from '@/common/newest'
import { globalData } from '@/globalData'
import { StorePage } from '@/packageIndex/store/storePage'
import * as shell from '@/shell'

/** Finds a place by its name and opens the menu of the store that delivers there. */
export class AddressSearch extends StorePage {
  leadsTo = [MENU] as const

  city = ''
  /** a subscription wants to know the place, not to open a menu */
  private subscription = false
  /** what stands in the search field */
  typed = ''
  /** undefined before the first search */
  list: PlaceSuggestion[] | undefined = undefined
  private searching = newest()

  onLoad({ city, Inv, Inj, from }: Query) {
    this.city = city || shell.storage.get('city')
    this.subscription = from === 'zqgOrder'
    if (Inv) Object.assign(this.regions, { Inv: Number(Inv), Inj: Number(Inj ?? 0) })
    void this.regions.load(this.city)
  }

  async onSearch() {
    const keyword = this.typed.trim()
    this.list = []
    this.searching.drop()
    if (!keyword) return
    const answer = await this.searching(getTakeWayList({ ...knownPosition(), region: this.city, keyword, isVerified: 1 }))
    if (answer?.data) this.list = answer.data
    else if (answer) this.say(answer.message)
  }

  choose = locked(async (place: PlaceSuggestion) => {
    if (this.subscription) return this.chooseForSubscription(place)
    const { name, lng, lat } = place
    const to = { place: name, longitude: lng, latitude: lat }
    const store = await findDelivering(this, to)
    if (!store) return
    keepDestination(to, store.storeCode)
    shell.storage.set('indexFlag', 2)
    await this.open(MENU, { shopSn: store.storeCode, addressName: name, lng, lat })
  }, 0)

  private async chooseForSubscription({ name, address, lng, lat }: PlaceSuggestion) {
    const { data, message } = await queryDeliveryShop({ longitude: lng, latitude: lat, shopCode: (globalData.shopSn ?? '').slice(-4) })
    if (!data) return this.say(message)
    const [store] = data.list ?? []
    const found = store && { shopCode: store.storeCode, shopName: store.storeName, openTime: store.openTime }
    shell.storage.set('chooseAddrInfoZqgOrder', { city: this.city, address, addressInfo: name, ...found, unshopFlag: !found })
    await this.back()
  }
}
