import type { MenuStore } from './menuStore'
import type { StoreInfo } from '@/api/records/store'
import type { OrderTypeCode } from '@/common/orderType'
import type { Destination } from '@/features/address/delivery'
import type { Position } from '@/shell'
import type { Page } from '@/shell/page'
import { USUAL } from '@/api/endpoint'
import { getAddressEnableByStore, queryNearestStore, queryNearlyStore, queryStoreListByPage } from '@/api/store'
import { newest } from '@/common/newest'
import { OrderType, setOrderType } from '@/common/orderType'
import { isSignedIn } from '@/common/session'
import { LocationFlow } from '@/features/place/locationFlow'
import { STORE_PICKER, storedPosition } from '@/features/store/nearestStore'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** collected at the store, or brought to the customer */
export const PICK_UP = 1
export const DELIVERY = 0

/** The store for a way of dining, and where it delivers; `message`: nobody knows. */
interface Found { store?: StoreInfo, to?: Destination, message?: string }

/** The page, as far as it moves to another store or another way. */
interface Menu extends Pick<Page, 'toast' | 'redirect'> {
  store: Pick<MenuStore, 'delivery' | 'shopCode'>
  goToOrder: () => unknown
  onChangeShop: () => void
  addrChose: () => void
  moveTo: (store: StoreInfo, orderType: OrderTypeCode) => Promise<boolean>
  deliver: (to: Destination, store: StoreInfo) => Promise<boolean>
}

/** Asks somebody who follows a friend's link how he wants to dine, and finds the store for that. `DiningSheet.vue` draws it. */
export class Dining extends Model {
  shown = false
  currentIndex = PICK_UP
  /** the customer has tapped a way since he was asked */
  chosen = false
  /** no store delivers to where the customer is */
  tipsAddressFlag = false
  /** the store for this way is still being looked for */
  finding = false
  private looking = newest()

  location = new LocationFlow({ located: () => this.look(), unnamed: () => this.giveUp('定位失败'), cleared: () => this.giveUp('定位未开启') })

  constructor(private readonly page: Menu) { super() }

  /** The goods of a store are there. After a change of store they show at once what the link is about. */
  shareInit(): void {
    const { shareType, shareInitFlg, shareChangeFlg } = globalData
    if (!shareType || !(shareInitFlg || shareChangeFlg)) return
    setGlobalData({ shareInitFlg: false, shareChangeFlg: false })
    if (!shareInitFlg) return void this.page.goToOrder()
    this.showWay()
    this.chosen = false
    this.shown = true
  }

  /** "开始点餐" */
  startOrdering(): void {
    this.close()
    void this.page.goToOrder()
  }

  /** "切换": looks for another store, or for another address. */
  diningChangeShop(): void {
    const delivery = this.shown ? this.currentIndex === DELIVERY : this.page.store.delivery
    globalData.shareChangeFlg = !!globalData.shareType
    this.close()
    if (delivery) this.page.addrChose()
    else this.page.onChangeShop()
  }

  /** What is still being looked for changes nothing any more. */
  private close(): void {
    this.looking.drop()
    this.shown = false
    this.finding = false
  }

  /** The link names no store: the one for the customer's place and the way that his friend has chosen. */
  start(way: number): void {
    this.currentIndex = way
    void this.location.start()
  }

  diningChoose(way: number): void {
    this.currentIndex = way
    this.chosen = true
    this.tipsAddressFlag = false
    void (storedPosition() ? this.look() : this.location.reAuthorize())
  }

  /** The way in which the menu stands. */
  private showWay(): void {
    this.currentIndex = this.page.store.delivery ? DELIVERY : PICK_UP
    this.tipsAddressFlag = false
    this.finding = false
  }

  /** Without a store to go on with, the customer chooses one himself. */
  private giveUp(message?: string): void {
    if (message) void this.page.toast(message)
    if (this.page.store.shopCode) return this.showWay()
    setOrderType(OrderType.takeAway)
    void this.page.redirect(STORE_PICKER, { tipsIndex: 3 })
  }

  private async look(): Promise<void> {
    const position = storedPosition()!
    this.finding = true
    const delivery = this.currentIndex !== PICK_UP
    const found = await this.looking(delivery ? this.findDelivery(position) : this.findPickUp(position))
    if (!found) return
    this.finding = false
    const { store, to, message } = found
    if (message || (!store && !delivery)) return this.giveUp(message)
    this.tipsAddressFlag = !store
    if (!store) return this.page.store.shopCode ? undefined : this.giveUp()
    const gone = to ? this.page.deliver(to, store) : this.page.moveTo(store, OrderType.takeAway)
    if (!await gone) this.showWay()
  }

  private async findPickUp(position: Position): Promise<Found> {
    const place = { ...position, city: shell.storage.get('city'), isShowModel: true }
    const near = await queryNearlyStore({ ...place })
    if (!near.data) return { message: near.message }
    if (near.data[0]) return { store: near.data[0] }
    const { data } = await queryStoreListByPage({ ...place, key: '', pageNum: 1, pageSize: 5, isVerified: 1 })
    return { store: data?.list[0] }
  }

  /** To the customer's default address, if the store delivers there as well, else to another one of his, else to where he is. */
  private async findDelivery(position: Position): Promise<Found> {
    const { ok, data: store, message } = await queryNearestStore({ ...position, isShowModel: true })
    if (!store) return { message: ok ? undefined : message }
    const here = { place: shell.storage.get('address_detail'), ...position }
    if (!isSignedIn()) return { store, to: here }
    const answer = await getAddressEnableByStore({ storeCode: store.storeCode, ...USUAL, isShowModel: true })
    if (!answer.data) return { message: answer.message }
    const [near = []] = answer.data
    return { store, to: near.findLast(address => address.default) ?? near[0] ?? here }
  }
}
