import type { StoreInfo } from '@/api/records/store'
import type { Answer } from '@/api/types'
import type { MapMarker } from '@/components/StoreMap.vue'
import type { Query } from '@/shell'
import { getOftenGo, queryNearlyStore } from '@/api/store'
import { CampaignType, enterCampaign } from '@/common/campaign'
import { bd09togcj02 } from '@/common/geo'
import { newest } from '@/common/newest'
import { setOrderType } from '@/common/orderType'
import { entryOf } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { backOnLoad } from '@/common/util'
import { FALLBACK_STORE } from '@/config'
import { DEFAULT_CITY, DEFAULT_POSITION, knownPosition, LocationFlow } from '@/features/place/locationFlow'
import { setGlobalData } from '@/globalData'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { leavesCart } from './leavesCart'
import { MENU } from './nearestStore'
import { StorePage } from './storePage'

const COUPON_PACK = '5'
const SHOWN = 3
const KEPT = 5

/** The map marker of a store; converts its position from BD-09 to GCJ-02. */
export function storeMarker(store: StoreInfo, id: number, callout = true): MapMarker {
  const [longitude, latitude] = bd09togcj02(store.longitude, store.latitude)
  return { id, longitude, latitude, picture: 'store', name: store.storeName, callout: callout ? [store.storeName] : undefined }
}

/** Lets a customer choose the store to order from. */
export class StoreSelect extends StorePage {
  leadsTo = [MENU] as const

  naviType = '0'
  chooseActivityId = '0'
  falseFlag = false
  /** the page before has asked for the position in vain, so this page only asks at a tap */
  private asked = false
  inWay = ''
  tipsIndex = 9

  /** the nearest stores, at most five; undefined until loaded */
  longList: StoreInfo[] | undefined = undefined
  isExpand = false
  text = '查看更多'
  /** the customer's favourite stores; undefined until loaded */
  collectList: StoreInfo[] | undefined = undefined
  private ownAsked = false
  guest = false
  /** why the favourites couldn't be loaded */
  collectFailure = ''
  failure = ''
  private nearby = newest()
  private favourites = newest()

  mapFlag = false
  /** middle of the map, after the customer has moved it */
  centre: shell.Position | undefined = undefined

  location = this.findCustomer()

  readonly list = derived(() => (this.longList ?? []).slice(0, this.isExpand ? KEPT : SHOWN))
  readonly covers = derived((): MapMarker[] => this.longList?.length === 0
    ? [{ ...DEFAULT_POSITION, id: 0, picture: 'store', callout: [FALLBACK_STORE()] }]
    : (this.longList ?? []).map((store, index) => storeMarker(store, index)))

  readonly mapCentre = derived((): shell.Position => this.centre ?? this.covers[0] ?? knownPosition())

  onLoad(query: Query) {
    if (this.web) this.location = this.findCustomer(true)
    this.naviType = query.naviType ?? this.naviType
    this.chooseActivityId = query.id ?? this.chooseActivityId
    this.falseFlag = !!query.falseFlag
    this.asked = !!query.asked
    this.inWay = query.jump ?? ''
    if (query.tipsIndex && this.web) {
      this.tipsIndex = Number(query.tipsIndex)
      this.after(5000, () => { this.tipsIndex = 9 })
    }
    this.readCampaign(query)
    this.location.city = shell.storage.get('city') || DEFAULT_CITY
    void this.regions.load(this.location.city)
  }

  onShow() {
    this.isExpand = false
    this.mapFlag = false
    this.text = '查看更多'
    this.guest = !isSignedIn()
    void this.findStores()
  }

  onUnload() {
    if (this.falseFlag) void this.switchTab(HOME)
  }

  /** Reads campaign and order type from a printed code, link or scene; a scene only counts if it names a channel. */
  private readCampaign(query: Query) {
    const scene = query.scene?.includes('qd') ? query.scene : ''
    const { qd: promotionChannel, aType: activityType, dcType } = entryOf({ ...query, scene })
    if (dcType) setOrderType(dcType)
    if (!promotionChannel || !(activityType || scene)) return
    setGlobalData({ promotionChannel, activityType })
    const own = [CampaignType.timeLimited, CampaignType.fullMinus].includes(Number(activityType))
    if (own || scene) void enterCampaign(activityType, own)
  }

  protected askNearby(): Promise<Answer<StoreInfo[]>> {
    const { lng, lat, city } = this.location
    return queryNearlyStore({ longitude: lng, latitude: lat, city })
  }

  protected askFavourites(): Promise<Answer<StoreInfo[]>> {
    const { lng, lat, city } = this.location
    return getOftenGo({ longitude: lng, latitude: lat, city, pageNum: 1, pageSize: 5 })
  }

  private findCustomer(direct = false): LocationFlow {
    return new LocationFlow({ direct, located: () => this.loadStores() })
  }

  private async findStores() {
    await this.location.start(this.asked)
    // the favourites don't depend on the position, so they load once
    if (!this.ownAsked) void this.getOftenGo()
  }

  private async loadStores() {
    void this.getOftenGo()
    const answer = await this.nearby(this.askNearby())
    if (!answer) return
    if (!answer.data) {
      this.failure = answer.message
      this.say(this.failure)
      return
    }
    this.failure = ''
    this.longList = answer.data.slice(0, KEPT)
  }

  async getOftenGo() {
    if (!this.web && !isSignedIn()) return
    this.ownAsked = true
    const answer = await this.favourites(this.askFavourites())
    if (!answer) return
    if (answer.data) this.collectList = answer.data
    this.collectFailure = answer.data || !isSignedIn() ? '' : answer.message
    if (this.collectFailure) this.say(this.collectFailure)
  }

  changeExpand() {
    this.isExpand = !this.isExpand
    const more = (this.longList ?? []).length > SHOWN
    this.text = !this.isExpand ? '查看更多' : more ? '收起更多' : '没有更多了'
  }

  toSearch() {
    const pack = this.naviType === COUPON_PACK ? { naviType: COUPON_PACK, id: this.chooseActivityId } : {}
    void this.open('packageIndex/pages/storeSearch/storeSearchApp', pack)
  }

  chooseCity(city: string) {
    const { Inv, Inj } = this.regions
    void this.open('packageIndex/pages/storeSearch/storeSearchApp', { city, Inv, Inj, id: this.web ? this.chooseActivityId : undefined })
  }

  /** Uses the chosen store in the way that the opening page needs it. */
  async goShop({ storeCode, storeShortCode, storeName, distanceStr }: StoreInfo) {
    if (this.naviType === COUPON_PACK) {
      return this.open('packageActivity/pages/couponGroup/detail/detail', {
        shopCode: storeShortCode,
        id: this.chooseActivityId,
        storeName,
        distance: distanceStr,
      })
    }
    // a menu that found no store has replaced itself by this page, so there is nothing to go back to
    const goesBack = this.inWay === 'goodList' && shell.pages().length > 1
    // the menu below asks itself
    if (!goesBack && !await leavesCart(this, storeCode)) return
    shell.storage.set('shopSn', storeCode)
    if (this.web || !goesBack) shell.storage.set('indexFlag', 2)
    if (goesBack) return backOnLoad(storeCode, this.web ? distanceStr : undefined)
    return this.open(MENU, { shopSn: storeCode, distance: distanceStr })
  }
}
