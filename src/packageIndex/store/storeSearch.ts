import type { StoreInfo } from '@/common/store'
import type { Query } from '@/shell'
import { queryNearlyStoreOneKm, queryStoreListByPage } from '@/api/store'
import { DEFAULT_CITY, knownPosition } from '@/common/location/locationFlow'
import { derived } from '@/common/model'
import { isSignedIn } from '@/common/session'
import { isOpenNow } from '@/common/store'
import * as shell from '@/shell'
import { StorePage } from './storePage'
import { storeMarker } from './storeSelect'

/** What the mall pages left behind to say how they want the chosen store. */
const MALL_KEYS = ['mallCartFlag', 'checkOrderFlag', 'oldStoreCode', 'isMall'] as const

/** Finds stores by city and name, as a list or on a map, and hands one on. */
export class StoreSearch extends StorePage {
  naviType = ''
  chooseActivityId = ''
  city = DEFAULT_CITY
  /** what stands in the search field, and what was last searched for */
  typed = ''
  keyword = ''
  list: StoreInfo[] = []
  page = 1
  pageSize = 10
  loadStatus: 'more' | 'loading' | 'noMore' = 'more'
  failure = ''
  /** a name has been searched for: the empty list says so */
  isSearch = false
  private searches = 0

  listShow = true
  mapStores: StoreInfo[] = []
  mapIconId = 0
  mapCentre: shell.Position = knownPosition()
  private moves = 0

  covers = derived(() => this.mapStores.map((store, index) => ({ ...storeMarker(store, index, false), chosen: index === this.mapIconId })))
  card = derived(() => this.mapStores[this.mapIconId])

  onLoad(query: Query) {
    this.chooseActivityId = query.id ?? ''
    this.naviType = query.naviType ?? (this.web ? query.navitype : '') ?? ''
    this.city = query.city || shell.storage.get<string>('city') || DEFAULT_CITY
    if (query.Inv) Object.assign(this.regions, { Inv: Number(query.Inv), Inj: Number(query.Inj ?? 0) })
    void this.regions.load(this.city)
    if (this.web || isSignedIn()) this.search()
  }

  onUnload() {
    for (const key of MALL_KEYS) shell.storage.remove(key)
  }

  /** A new search: its answers replace whatever an earlier one still brings. */
  private search() {
    this.page = 1
    this.list = []
    this.searches++
    void this._getShopList()
  }

  async _getShopList() {
    const search = this.searches
    this.loadStatus = 'loading'
    this.failure = ''
    const { latitude, longitude } = knownPosition()
    const answer = await queryStoreListByPage({ longitude, latitude, city: this.city, key: this.keyword, pageNum: this.page, pageSize: this.pageSize, isVerified: 1 }).catch(() => undefined)
    if (search !== this.searches) return
    if (Number(answer?.code) !== 200 || !answer?.data) {
      // a refusal isn't asked for again by scrolling; a page that was lost on its way is
      this.loadStatus = answer ? 'noMore' : 'more'
      this.failure = answer?.message || '网络不给力，请稍后重试'
      if (answer) this.say(this.failure)
      return
    }
    const rows = answer.data.list
    this.list = [...this.list, ...rows]
    this.loadStatus = rows.length < this.pageSize ? 'noMore' : 'more'
    this.page++
  }

  onReachBottom() {
    if (this.listShow && this.loadStatus === 'more' && this.list.length) void this._getShopList()
  }

  onSearch() {
    this.keyword = this.typed.trim()
    this.isSearch = true
    this.search()
  }

  chooseCity(city: string) {
    this.city = city
    this.search()
  }

  showMap() {
    if (!this.list.length) return this.say('暂无数据')
    const open = this.list.filter(isOpenNow)
    if (!open.length) return this.say('暂无营业中的门店')
    this.listShow = false
    this.showOnMap(open)
  }

  /** The map stands on its first store. */
  private showOnMap(stores: StoreInfo[], chosen = 0) {
    Object.assign(this, { mapStores: stores, mapIconId: chosen })
    const { latitude, longitude } = storeMarker(stores[0]!, 0)
    this.mapCentre = { latitude, longitude }
  }

  /** The stores around the place that the map was moved to; `kept` stays the chosen one if it is among them. */
  async _onGetMapList(centre: shell.Position, kept?: StoreInfo) {
    const move = ++this.moves
    this.mapCentre = centre
    const answer = await queryNearlyStoreOneKm({ ...centre }).catch(() => undefined)
    if (!answer || move !== this.moves) return
    if (Number(answer.code) !== 200) {
      this.mapStores = []
      return this.say(answer.message)
    }
    if (answer.data?.length) this.showOnMap(answer.data, Math.max(0, answer.data.findIndex(({ id }) => id === kept?.id)))
  }

  onTapMarker(id: number) {
    this.mapIconId = id
    if (!this.web && shell.phone.platform === 'ios') void this._onGetMapList(this.mapCentre, this.card)
  }

  /** "去点餐" on the map's card leads to the menu, whatever the page was opened for. */
  goMenu({ storeCode, distanceStr }: StoreInfo) {
    shell.storage.set('shopId', storeCode)
    shell.storage.set('indexFlag', 2)
    void shell.open('packageOrder/pages/goodsList/goodsList', { shopSn: storeCode, distance: distanceStr })
  }

  goShop(store: StoreInfo) {
    if (shell.storage.get('isMall')) return this.handToMall(store)
    const { storeCode, storeShortCode, storeName, distanceStr } = store
    shell.storage.set('shopSn', storeCode)
    if (this.naviType === '5' || !['', '0'].includes(this.chooseActivityId)) {
      return void shell.open('packageActivity/pages/couponGroup/detail/detail', { shopCode: storeShortCode, id: this.chooseActivityId, storeName, distance: distanceStr })
    }
    shell.storage.set('indexFlag', 2)
    void shell.open('packageOrder/pages/goodsList/goodsList', { shopSn: storeCode, distance: distanceStr })
  }

  private handToMall({ storeShortCode, storeName, limitMallFlag }: StoreInfo) {
    if (Number(limitMallFlag) === 1) return void shell.toast('该门店暂不支持下单')
    const oldStoreCode = shell.storage.get('oldStoreCode')
    if (shell.storage.get('mallCartFlag') && oldStoreCode) {
      shell.storage.set('chooseStore', JSON.stringify({ storeCode: storeShortCode, storeName, oldStoreCode }))
    } else if (shell.storage.get('checkOrderFlag')) {
      shell.storage.set('orderChooseStore', storeShortCode)
    } else {
      shell.storage.set('storeName', storeName)
      shell.storage.set('storeCode', storeShortCode)
    }
    void shell.back(2)
  }
}
