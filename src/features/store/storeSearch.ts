import type { StoreInfo } from '@/api/records/store'
import type { PageNumber } from '@/common/pager'
import type { Query } from '@/shell'
import { queryNearlyStoreOneKm, queryStoreListByPage } from '@/api/store'
import { newest } from '@/common/newest'
import { Pager } from '@/common/pager'
import { isSignedIn } from '@/common/session'
import { DEFAULT_CITY, knownPosition, storedPosition } from '@/features/place/locationFlow'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { leavesCart } from './leavesCart'
import { leaveForMall } from './mallChoice'
import { MENU } from './nearestStore'
import { isOpenNow, seenFrom } from './store'
import { StorePage } from './storePage'
import { storeMarker } from './storeSelect'

/** Stored by the mall pages: what they need the chosen store for. */
const MALL_KEYS = ['mallCartFlag', 'checkOrderFlag', 'oldStoreCode', 'isMall'] as const

/** Searches stores by city and name, in a list or on a map. */
export class StoreSearch extends StorePage {
  naviType = ''
  chooseActivityId = ''
  city = DEFAULT_CITY
  /** text in the search field */
  typed = ''
  /** text of the last search */
  keyword = ''
  stores = new Pager<StoreInfo>(page => this.readPage(page), ({ message }) => this.say(message))
  /** a search was made, so an empty list says that nothing was found */
  isSearch = false

  listShow = true
  mapStores: StoreInfo[] = []
  mapIconId = 0
  mapCentre: shell.Position = knownPosition()
  private looking = newest()

  readonly covers = derived(() => this.mapStores.map((store, index) => ({ ...storeMarker(store, index, false), chosen: index === this.mapIconId })))
  readonly card = derived(() => this.mapStores[this.mapIconId])

  onLoad(query: Query) {
    // deletes them if they are left from an earlier run of the app
    if (!shell.pages().at(-2)?.route.startsWith('packageMall/')) this.forgetMall()
    this.chooseActivityId = query.id ?? ''
    this.naviType = query.naviType ?? (this.web ? query.navitype : '') ?? ''
    this.city = query.city || shell.storage.get('city') || DEFAULT_CITY
    if (query.Inv) Object.assign(this.regions, { Inv: Number(query.Inv), Inj: Number(query.Inj ?? 0) })
    void this.regions.load(this.city)
    if (this.web || isSignedIn()) void this.stores.start()
  }

  onUnload() { this.forgetMall() }

  private forgetMall() {
    for (const key of MALL_KEYS) shell.storage.remove(key)
  }

  private async readPage(page: PageNumber) {
    const { latitude, longitude } = knownPosition()
    const answer = await queryStoreListByPage({ longitude, latitude, city: this.city, key: this.keyword, ...page, isVerified: 1 })
    // without the customer's position the distances are wrong, so they aren't shown
    if (!shell.storage.get('latitude')) answer.data?.list?.forEach(store => { store.distanceStr = '' })
    return answer
  }

  onReachBottom() { if (this.listShow && this.stores.list.length) void this.stores.more() }

  onSearch() {
    this.keyword = this.typed.trim()
    this.isSearch = true
    void this.stores.start()
  }

  chooseCity(city: string) {
    this.city = city
    void this.stores.start()
  }

  showMap() {
    if (!this.stores.list.length) return this.say('暂无数据')
    const open = this.stores.list.filter(isOpenNow)
    if (!open.length) return this.say('暂无营业中的门店')
    this.listShow = false
    this.showOnMap(open)
  }

  /** Shows stores on the map, with the first one in the middle. */
  private showOnMap(stores: StoreInfo[], chosen = 0) {
    this.mapStores = stores
    this.mapIconId = chosen
    const { latitude, longitude } = storeMarker(stores[0]!, 0)
    this.mapCentre = { latitude, longitude }
  }

  /** Loads the stores around the middle of the map; `kept` stays selected if it is among them. */
  async _onGetMapList(centre: shell.Position, kept?: StoreInfo) {
    this.mapCentre = centre
    const answer = await this.looking(queryNearlyStoreOneKm({ ...centre }))
    if (!answer) return
    if (!answer.ok) {
      this.mapStores = []
      return this.say(answer.message)
    }
    if (answer.data?.length) this.showOnMap(seenFrom(storedPosition(), answer.data), Math.max(0, answer.data.findIndex(({ id }) => id === kept?.id)))
  }

  onTapMarker(id: number) {
    this.mapIconId = id
    if (!this.web && shell.phone.platform === 'ios') void this._onGetMapList(this.mapCentre, this.card)
  }

  /** The button "去点餐" on the map opens the menu, whatever the page was opened for. */
  async goMenu({ storeCode, distanceStr }: StoreInfo) {
    if (!await leavesCart(this, storeCode)) return
    shell.storage.set('shopSn', storeCode)
    shell.storage.set('indexFlag', 2)
    await this.open(MENU, { shopSn: storeCode, distance: distanceStr })
  }

  goShop(store: StoreInfo) {
    if (shell.storage.get('isMall')) return this.handToMall(store)
    if (this.naviType !== '5' && ['', '0'].includes(this.chooseActivityId)) return void this.goMenu(store)
    const { storeCode, storeShortCode, storeName, distanceStr } = store
    shell.storage.set('shopSn', storeCode)
    void this.open('packageActivity/pages/couponGroup/detail/detail', {
      shopCode: storeShortCode,
      id: this.chooseActivityId,
      storeName,
      distance: distanceStr,
    })
  }

  private handToMall({ storeShortCode, storeName, limitMallFlag }: StoreInfo) {
    if (limitMallFlag === 1) return void this.toast('该门店暂不支持下单')
    const [mallCartFlag, checkOrderFlag] = (['mallCartFlag', 'checkOrderFlag'] as const).map(key => !!shell.storage.get(key))
    leaveForMall({ storeCode: storeShortCode, storeName }, { mallCartFlag, checkOrderFlag, oldStoreCode: shell.storage.get('oldStoreCode') })
    void this.back(2)
  }
}
