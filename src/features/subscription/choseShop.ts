import type { StoreInfo } from '@/api/records/store'
import type { Page } from '@/shell/page'
import { storeList } from '@/api/cycleBuy'
import { newest } from '@/common/newest'
import { LocationFlow } from '@/features/place/locationFlow'
import { Regions } from '@/features/place/regions'
import { storedPosition } from '@/features/store/nearestStore'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** The store at which a subscription is collected. A page owns it and places `ChoseShop.vue`. */
export class ChoseShop extends Model {
  /** undefined until one is known */
  store: StoreInfo | undefined = undefined
  /** there is none near the customer */
  none = false

  shown = false
  /** marked when the list opens */
  private used: unknown = undefined
  /** tapped in the list, not confirmed yet */
  marked: StoreInfo | undefined = undefined
  /** undefined until they are known; `failure` tells why they aren't */
  list: StoreInfo[] | undefined = undefined
  failure = ''
  /** nobody knows where to look for them */
  lost = false
  city = ''
  /** what stands in the search field, and what was last searched for */
  typed = ''
  private keyword = ''

  regions: Regions
  location = new LocationFlow({ direct: true })
  private finding = newest()
  private reading = newest()

  /** `chosen` hears of the store that was found, and of each one that the customer confirms. */
  constructor(private readonly page: Page, private readonly activityId: () => number | string, private readonly chosen?: (store: StoreInfo) => void) {
    super()
    this.regions = new Regions(message => this.page.toast(message))
  }

  private ask(filter: { city?: string, keyword?: string } = {}) {
    const { longitude = '', latitude = '' } = storedPosition() ?? {}
    return storeList({ activityId: this.activityId(), longitude, latitude, ...filter })
  }

  private take(store: StoreInfo): void {
    this.store = store
    this.none = false
    this.chosen?.(store)
  }

  /** Other goods may not be had at this store. */
  release(): void {
    this.finding.drop()
    this.store = undefined
    this.none = false
  }

  /** The nearest store, unless one is chosen already. */
  async find(): Promise<void> {
    if (this.store) return
    if (!storedPosition()) await this.location.start()
    if (!storedPosition()) return
    const answer = await this.finding(this.ask())
    if (!answer || this.store) return
    if (!answer.data) return this.page.toast(answer.message)
    const [nearest] = answer.data.list ?? []
    if (nearest) this.take(nearest)
    else this.none = true
  }

  // --- the list ---

  /** Opens it with the store in use marked; where the customer is gets asked first, if nobody knows. */
  async open(used: unknown = this.store?.id): Promise<void> {
    this.used = used
    this.shown = true
    if (!storedPosition()) await this.location.start()
    await this.load()
  }

  async reAuthorize(): Promise<void> {
    await this.location.reAuthorize()
    await this.load()
  }

  async load(): Promise<void> {
    this.city ||= shell.storage.get('city')
    this.marked = undefined
    this.list = undefined
    this.failure = ''
    this.lost = !storedPosition() && !this.city
    if (this.lost) return
    const answer = await this.reading(this.ask({ city: this.city || undefined, keyword: this.keyword || undefined }))
    if (answer?.data) {
      this.list = answer.data.list ?? []
      this.marked = this.list.find(({ id }) => String(id) === String(this.used))
    } else if (answer) {
      this.failure = answer.message
    }
  }

  chooseCity(city: string): void {
    this.city = city
    void this.load()
  }

  onSearch(): void {
    this.keyword = this.typed.trim()
    void this.load()
  }

  /** "确定" */
  choseShop(): void {
    if (!this.marked) return void this.page.toast('请选择门店')
    this.take(this.marked)
    this.shown = false
  }
}
