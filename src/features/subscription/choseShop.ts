import type { StoreInfo } from '@/api/records/store'
import type { Page } from '@/shell/page'
import { storeList } from '@/api/cycleBuy'
import { now } from '@/common/clock'
import { newest } from '@/common/newest'
import { LocationFlow, storedPosition } from '@/features/place/locationFlow'
import { Regions } from '@/features/place/regions'
import { ABSENCE } from '@/features/store/store'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** The store where a subscription is collected. The page that creates it places `ChoseShop.vue`. */
export class ChoseShop extends Model {
  /** undefined until there is one */
  store: StoreInfo | undefined = undefined
  /** when the app has proposed a store by itself; Infinity: the customer or a link has named it */
  private proposedAt = Infinity
  /** there is no store near the customer */
  none = false

  shown = false
  /** id of the store that is marked when the list opens */
  private used: unknown = undefined
  /** tapped in the list, but not confirmed yet */
  marked: StoreInfo | undefined = undefined
  /** undefined until loaded; `failure` says why that failed */
  list: StoreInfo[] | undefined = undefined
  failure = ''
  /** there is no position around which stores could be searched */
  lost = false
  city = ''
  /** text in the search field */
  typed = ''
  /** text of the last search */
  private keyword = ''

  regions: Regions
  location = new LocationFlow({ direct: true })
  private finding = newest()
  private reading = newest()

  /** `chosen` is called with the proposed store, and with each one that the customer confirms. */
  constructor(private readonly page: Page, private readonly activityId: () => number | string, private readonly chosen?: (store: StoreInfo) => void) {
    super()
    this.regions = new Regions(message => this.page.toast(message))
  }

  private ask(filter: { city?: string, keyword?: string } = {}) {
    const { longitude = '', latitude = '' } = storedPosition() ?? {}
    return storeList({ activityId: this.activityId(), longitude, latitude, ...filter })
  }

  private take(store: StoreInfo, proposedAt = Infinity): void {
    this.store = store
    this.proposedAt = proposedAt
    this.none = false
    this.chosen?.(store)
  }

  /** For a change of goods: the store must be chosen again. */
  release(): void {
    this.finding.drop()
    this.store = undefined
    this.none = false
  }

  /** Proposes the nearest store, if none is chosen; also if the last proposal is old, since the customer may be elsewhere by now. */
  async find(): Promise<void> {
    if (now() - this.proposedAt > ABSENCE) this.store = undefined
    if (this.store) return
    const stored = storedPosition()
    if (!stored) await this.location.start()
    if (!storedPosition()) return
    const answer = await this.finding(stored ? this.location.renew().then(() => this.ask()) : this.ask())
    if (!answer || this.store) return
    if (!answer.data) return this.page.toast(answer.message)
    const [nearest] = answer.data.list ?? []
    if (nearest) this.take(nearest, now())
    else this.none = true
  }

  // --- the list ---

  /** Opens the list with the current store marked. Asks for the customer's position first, if it is unknown. */
  async open(used: unknown = this.store?.id): Promise<void> {
    this.used = used
    this.shown = true
    this.marked = undefined
    this.list = undefined
    await (storedPosition() ? this.location.renew() : this.location.start())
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

  /** The button "确定". */
  choseShop(): void {
    if (!this.marked) return void this.page.toast('请选择门店')
    this.take(this.marked)
    this.shown = false
  }
}
