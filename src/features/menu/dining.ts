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
import { currentPosition, LocationFlow, storedPosition } from '@/features/place/locationFlow'
import { STORE_PICKER } from '@/features/store/nearestStore'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** indexes of the tabs "pick-up" and "delivery" */
export const PICK_UP = 1
export const DELIVERY = 0

/** The store for pick-up or delivery and the destination; `message`: why none could be found. */
interface Found { store?: StoreInfo, to?: Destination, message?: string }

/** What `Dining` needs of the menu page. */
interface Menu extends Pick<Page, 'toast' | 'redirect'> {
  store: Pick<MenuStore, 'orderType' | 'delivery' | 'shopCode'>
  goToOrder: () => unknown
  onChangeShop: () => void
  addrChose: () => void
  moveTo: (store: StoreInfo, orderType: OrderTypeCode) => Promise<boolean>
  deliver: (to: Destination, store: StoreInfo) => Promise<boolean>
}

/** Asks a customer who opened a friend's link for pick-up or delivery, and finds a store. `DiningSheet.vue` draws it. */
export class Dining extends Model {
  shown = false
  currentIndex = PICK_UP
  /** the customer has tapped a tab since the sheet opened */
  chosen = false
  /** no store delivers to the customer's position */
  tipsAddressFlag = false
  /** a store is being searched, or the position that this needs */
  finding = false
  private looking = newest()

  location = new LocationFlow({
    located: () => this.look(),
    unnamed: () => this.giveUp('定位失败'),
    cleared: () => this.giveUp('定位未开启'),
    missed: () => this.giveUp('定位失败'),
    refused: () => this.giveUp(),
  })

  constructor(private readonly page: Menu) { super() }

  /** Called once the menu has loaded: opens this sheet, or after a change of store the shared goods. */
  shareInit(): void {
    const { shareType, shareInitFlg, shareChangeFlg } = globalData
    if (!shareType || !(shareInitFlg || shareChangeFlg)) return
    setGlobalData({ shareInitFlg: false, shareChangeFlg: false })
    if (!shareInitFlg) return void this.page.goToOrder()
    this.showWay()
    this.chosen = false
    this.shown = true
  }

  /** The button "开始点餐". */
  startOrdering(): void {
    this.close()
    void this.page.goToOrder()
  }

  /** The button "切换": opens the choice of a store, or of an address. */
  diningChangeShop(): void {
    const delivery = this.shown ? this.currentIndex === DELIVERY : this.page.store.delivery
    globalData.shareChangeFlg = !!globalData.shareType
    this.close()
    if (delivery) this.page.addrChose()
    else this.page.onChangeShop()
  }

  /** Closes the sheet and ignores a search that is still running. Who has seen "pick-up" marked gets neither dine-in nor a delivery. */
  private close(): void {
    const { orderType, delivery, shopCode: storeCode } = this.page.store
    const isPickUp = orderType === OrderType.dineIn || (delivery && this.currentIndex === PICK_UP)
    if (this.shown && isPickUp) void this.page.moveTo({ storeCode } as StoreInfo, OrderType.takeAway)
    this.looking.drop()
    this.shown = false
    this.finding = false
  }

  /** For a link without a store: finds one for the customer's position, for pick-up or delivery as his friend had chosen. */
  start(way: number): void {
    this.currentIndex = way
    this.finding = true
    // who has refused the privacy policy isn't asked again before he can look around
    if (shell.privacyAsked() && !shell.privacyAgreed()) this.giveUp()
    else void this.location.start()
  }

  diningChoose(way: number): void {
    this.currentIndex = way
    this.chosen = true
    this.tipsAddressFlag = false
    this.finding = true
    void (storedPosition() ? this.lookAgain() : this.location.reAuthorize())
  }

  private async lookAgain(): Promise<void> {
    if (await this.looking(currentPosition())) await this.look()
  }

  /** Shows the tab that fits the menu, and ignores a search that is still running. */
  private showWay(): void {
    this.looking.drop()
    this.currentIndex = this.page.store.delivery ? DELIVERY : PICK_UP
    this.tipsAddressFlag = false
    this.finding = false
  }

  /** No store was found: lets the customer choose one himself, unless the page has one already. */
  private giveUp(message?: string): void {
    if (!this.finding) return
    if (message) void this.page.toast(message)
    if (this.page.store.shopCode) return this.showWay()
    setOrderType(OrderType.takeAway)
    void this.page.redirect(STORE_PICKER, { tipsIndex: 3, asked: true })
  }

  private async look(): Promise<void> {
    // the sheet was closed before the position came
    if (!this.finding) return
    const position = storedPosition()!
    const delivery = this.currentIndex !== PICK_UP
    const found = await this.looking(delivery ? this.findDelivery(position) : this.findPickUp(position))
    if (!found) return
    const { store, to, message } = found
    if (message || !(store || (delivery && this.page.store.shopCode))) return this.giveUp(message)
    this.finding = false
    this.tipsAddressFlag = !store
    if (!store) return
    const gone = to ? this.page.deliver(to, store) : this.page.moveTo(store, OrderType.takeAway)
    if (!await gone) this.showWay()
  }

  private async findPickUp(position: Position): Promise<Found> {
    const place = { ...position, city: shell.storage.get('city'), isShowModel: true }
    const near = await queryNearlyStore({ ...place })
    if (!near.data) return { message: near.message }
    if (near.data[0]) return { store: near.data[0] }
    const { data, message } = await queryStoreListByPage({ ...place, key: '', pageNum: 1, pageSize: 5, isVerified: 1 })
    if (!data) return { message }
    return data.list[0] ? { store: data.list[0] } : { message: '当前位置附近暂无门店，请手动选择' }
  }

  /** Finds a destination: the default address if the nearest store delivers there, else another address, else the customer's position. */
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
