import type { MenuPage } from './menuPage'
import type { StoreInfo } from '@/api/records/store'
import { getOftenGo, queryNearlyStore } from '@/api/store'
import { newest } from '@/common/newest'
import { isSignedIn } from '@/common/session'
import { currentPosition, storedPosition } from '@/features/place/locationFlow'
import { Regions } from '@/features/place/regions'
import { STORE_PICKER } from '@/features/store/nearestStore'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** km; if only one store is nearer than that, the customer needn't choose */
const NEAR = 20

/** Stores that can be chosen without leaving the menu: those nearby, and the customer's favourites. */
export class StoreSwitch extends Model {
  shown = false
  /** shows the hint that there are more stores, for some seconds */
  tip = false
  longList: StoreInfo[] = []
  /** undefined: couldn't be loaded */
  collectList: StoreInfo[] | undefined = []
  /** marked by a tap */
  chooseStoreInfo: StoreInfo | undefined = undefined
  city = ''
  regions: Regions
  private asking = newest()

  constructor(private readonly page: MenuPage) {
    super()
    this.regions = new Regions(message => this.page.toast(message))
  }

  /** Opens the list. `asked` false: only if there are several stores to choose from. */
  async onChangeShop(asked = true): Promise<void> {
    // a customer with a filled cart keeps this store
    if (!asked && this.page.cart.totalNum) return
    const position = asked ? await currentPosition(true) : storedPosition()
    if (!position) return this.page.open(STORE_PICKER, { jump: 'goodList' })
    this.city = shell.storage.get('city')
    const place = { ...position, city: this.city, isShowModel: !asked }
    const answers = await this.asking(Promise.all([
      queryNearlyStore({ ...place }),
      isSignedIn() ? getOftenGo({ ...place, pageNum: 1, pageSize: 5 }) : undefined,
    ]))
    if (!answers || !this.page.inFront || (!asked && this.page.cart.totalNum)) return
    const [nearby, own] = answers
    const failure = [nearby, own].find(answer => answer && !answer.ok)?.message
    if (failure) void this.page.toast(failure)
    this.longList = nearby.data ?? []
    this.collectList = own ? own.data : []
    if (!this.longList.length && !this.collectList?.length) return asked && !failure ? this.page.open(STORE_PICKER, { jump: 'goodList' }) : undefined
    if (!asked && this.longList.filter(({ distance = 0 }) => distance <= NEAR).length === 1) return
    this.chooseStoreInfo = undefined
    this.shown = true
    this.tip = true
    this.page.after(5000, () => { this.tip = false })
    if (!this.regions.cityList.length) void this.regions.load(this.city)
  }

  /** The button "去点餐". */
  async goOrder(store = this.chooseStoreInfo): Promise<void> {
    if (!store || await this.page.moveTo(store)) this.shown = false
  }

  goStoreSelect(): void { void this.page.open('packageIndex/pages/storeSearch/storeSearchApp') }

  chooseCity(city: string): void {
    const { Inv, Inj } = this.regions
    void this.page.open('packageIndex/pages/storeSearch/storeSearchApp', { city, Inv, Inj })
  }
}
