import type { Poster } from '../poster/poster'
import type { StoreInfo } from '@/api/records/store'
import { queryStoreListByPage } from '@/api/store'
import { Reading } from '@/common/reading'
import { DEFAULT_CITY, knownPosition, LocationFlow } from '@/features/place/locationFlow'
import { StorePage } from '@/features/store/storePage'
import * as shell from '@/shell'
import { groupsNearby } from '../groupsNearby'

/** Finds a store that has a customer group, and hands it to the page with the way into the group. */
export class NewComerSearch extends StorePage {
  city = shell.storage.get('city') || DEFAULT_CITY
  /** what stands in the search field, and what was last searched for */
  typed = ''
  keyword = ''
  /** a word has been searched for: the empty list says so */
  isSearch = false
  /** what the list answers: where the customer is, or what he has looked for; nothing yet */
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
    const { data, ...answer } = await queryStoreListByPage({ ...this.point, city: this.city, key: this.keyword, pageNum: 1, pageSize: 10, isVerified: 1, withCommunity: 1 })
    return { ...answer, data: data && (data.list ?? []) }
  }

  /** The customer has been found; what he has looked for meanwhile stays. */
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

  /** A link may have opened this page by itself. */
  async goShop({ address, storeName, storeShortCode }: StoreInfo) {
    const store = { address, storeName, storeShortCode }
    const below = shell.pages().at(-2)?.page as Partial<Poster> | undefined
    if (!below?.changeStore) return this.redirect('packageActivity/pages/newComer/poster/poster', store)
    await this.back()
    await below.changeStore(store)
  }
}
