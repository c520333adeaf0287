import type { Poster } from '../poster/poster'
import type { StoreInfo } from '@/api/records/store'
import { queryStoreListByPage } from '@/api/store'
import { Reading } from '@/common/reading'
import { DEFAULT_CITY, knownPosition, LocationFlow } from '@/features/place/locationFlow'
import { StorePage } from '@/features/store/storePage'
import * as shell from '@/shell'
import { groupsNearby } from '../groupsNearby'

/** Finds a store with a community group, and passes it to the page that shows its QR code. */
export class NewComerSearch extends StorePage {
  city = shell.storage.get('city') || DEFAULT_CITY
  /** text in the search field */
  typed = ''
  /** text of the last search */
  keyword = ''
  /** a search was made, so an empty list says that nothing was found */
  isSearch = false
  /** what the list shows: nearby stores, or search results; undefined before */
  question: 'nearby' | 'search' | undefined = undefined

  private point = knownPosition()
  location = new LocationFlow({ located: () => this.arrive(), unnamed: () => this.arrive() })
  stores = new Reading<StoreInfo[]>(this, () => this.read(), () => `${this.question} ${this.city} ${this.keyword}`)

  onLoad() {
    void this.regions.load(this.city)
    void this.location.start()
  }

  private async read() {
    if (this.question === 'nearby') return groupsNearby(this.point)
    const { data, ...answer } = await queryStoreListByPage({
      ...this.point,
      city: this.city,
      key: this.keyword,
      pageNum: 1,
      pageSize: 10,
      isVerified: 1,
      withCommunity: 1,
    })
    return { ...answer, data: data && (data.list ?? []) }
  }

  /** The position was found: lists nearby stores, unless the customer is searching. */
  private async arrive() {
    const { lat, lng, city, userLocationFlag } = this.location
    this.point = { latitude: Number(lat), longitude: Number(lng) }
    if (this.question === 'search') return
    if (userLocationFlag === '1') this.city = city
    this.question = 'nearby'
    await this.stores.load()
  }

  private search() {
    this.keyword = this.typed.trim()
    this.question = 'search'
    void this.stores.load()
  }

  onSearch() {
    this.isSearch = true
    this.search()
  }

  chooseCity(city: string) {
    this.city = city
    this.search()
  }

  /** Returns to the page below, or opens it if this page came by a link. */
  async goShop({ address, storeName, storeShortCode }: StoreInfo) {
    const store = { address, storeName, storeShortCode }
    const below = shell.pages().at(-2)?.page as Partial<Poster> | undefined
    if (!below?.changeStore) return this.redirect('packageActivity/pages/newComer/poster/poster', store)
    await this.back()
    await below.changeStore(store)
  }
}
