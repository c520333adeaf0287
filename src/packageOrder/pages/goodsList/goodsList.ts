import type { DeliveryAddress } from '@/api/records/address'
import type { GoodsCategory } from '@/api/records/menu'
import type { StoreInfo } from '@/api/records/store'
import type { MenuRow } from '@/features/menu/menu'
import type { GoodsBanner } from '@/features/menu/menuBanner'
import type { Query } from '@/shell'
import { markRaw } from 'vue'
import { getGoodsByShopCode, getGoodsByShopCodeV2 } from '@/api/store'
import { enterCampaign } from '@/common/campaign'
import { hold } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderType, setOrderType, wantedOrderType } from '@/common/orderType'
import { isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { DELIVERY, PICK_UP } from '@/features/menu/dining'
import { menuSections } from '@/features/menu/menu'
import { MenuBanner } from '@/features/menu/menuBanner'
import { MenuDelivery } from '@/features/menu/menuDelivery'
import { MenuPage } from '@/features/menu/menuPage'
import { StoreSwitch } from '@/features/menu/storeSwitch'
import { STORE_PICKER } from '@/features/store/nearestStore'
import { globalData } from '@/globalData'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'

/** ms */
const BANNER_WAIT = 1000

/** The menu of a store: the customer fills his cart and goes to the checkout. */
export class GoodsList extends MenuPage {
  goodsArray: GoodsCategory[] = []
  readonly sections = derived(() => menuSections(this.goodsArray))
  goodsListSkeletonShow = true
  failure = ''
  private reading = newest()

  banner = new MenuBanner(message => this.say(message))
  private bannerRead?: Promise<void> = undefined
  private pageId = ''

  /** the place that the goods pane scrolls to */
  shownPlace: { section: number, row?: MenuRow } | undefined = undefined

  stores = new StoreSwitch(this)
  delivery = new MenuDelivery(this)
  /** the hint beside the delivery address: 6 shows it for some seconds, 7 until it is tapped */
  tipsIndex = 9
  private forgetTip = () => {}
  /** opened by a link or a printed code, so going back leads to the home tab */
  fromOutside = false

  // --- opening the page ----------------------------------------------------------------------

  /** Called again by a store picker above, with the chosen store. */
  onLoad(query: Query): unknown {
    const { shopSn: storeCode, distance: distanceStr } = query
    if (this.store.shopCode && storeCode) return this.moveTo({ storeCode, distanceStr } as StoreInfo)
    this.pageId = this.readEntry(query).pageId || this.pageId
    if (query.shopSn) {
      this.store.orderType = wantedOrderType() ?? OrderType.dineIn
      this.fromOutside ||= !!(query.infoId && query.infoWrapIndex && query.infoIndex)
      this.goShop({ storeCode: query.shopSn, distanceStr: query.distance } as StoreInfo)
    }
    const indexFlag = query.indexFlag ?? shell.storage.get('indexFlag')
    shell.storage.remove('indexFlag')
    // the nearest store was chosen automatically, so other stores are offered
    if (Number(indexFlag) === 3 && !this.store.delivery) void this.stores.onChangeShop(false)
    this.address.read(query)
    if (this.store.delivery && query.storeName) this.store.shopInfo.storeName = query.storeName
    this.showTip(Number(query.tipsIndex ?? 9))
    void purse.standing.read()
  }

  async deliver(...move: Parameters<MenuPage['deliver']>) {
    const gone = await super.deliver(...move)
    if (gone) this.showTip(6)
    return gone
  }

  showTip(index: number) {
    this.forgetTip()
    this.tipsIndex = index
    if (index !== 7) this.forgetTip = this.after(5000, () => { this.tipsIndex = 9 })
  }

  onShow() {
    super.onShow()
    const { shopCode, known, failure } = this.store
    if (!shopCode && !this.enterWithoutStore()) return
    // the store of a new menu is being loaded already
    if (known || failure) void this.store.queryByStoreCode()
    void this.getShowMember()
    this.bannerRead = this.banner.getDecorationByType(this.pageId)
  }

  /** Loads again, since members may have another menu. */
  onSignedIn() {
    this.onShow()
    void purse.standing.read()
    void this.loadMenu(getGoodsByShopCodeV2)
  }

  onBackPress() {
    void this.goBack()
    return true
  }

  async goBack() {
    await (this.fromOutside ? this.switchTab(HOME) : this.back())
  }

  /** Takes the store from a scanned code; if there is none, opens the store picker. */
  private enterWithoutStore(): boolean {
    if (globalData.shopSn) {
      this.fromOutside = true
      this.store.orderType = OrderType.takeAway
      setOrderType(OrderType.takeAway)
      this.goShop({ storeCode: globalData.shopSn } as StoreInfo)
      return true
    }
    if (!globalData.shareType) {
      void this.redirect(STORE_PICKER, { tipsIndex: 3 })
      return false
    }
    globalData.promotionChannel = `goodsShare${globalData.shareType}${globalData.shareId ?? ''}`
    void enterCampaign()
    this.dining.start(String(globalData.shareIndex) === '0' ? DELIVERY : PICK_UP)
    return false
  }

  /** False until the menu is loaded: only then is the cart of another store dropped. */
  protected get settled() { return !this.goodsListSkeletonShow }

  protected showStore() { return this.getGoodsByShopCode2() }

  // --- the menu ------------------------------------------------------------------------------

  async getGoodsByShopCode2() {
    this.goodsListSkeletonShow = true
    await this.loadMenu(getGoodsByShopCodeV2)
  }

  protected readAgain() {
    // after a long absence the sign-in may have expired, too
    void purse.standing.read()
    return this.loadMenu(getGoodsByShopCode)
  }

  /** Waits a moment for the banner, which would otherwise push the goods down under the customer's finger. */
  private async withBanner<T>(answer: Promise<T>): Promise<T> {
    await answer
    if (this.goodsListSkeletonShow) await Promise.race([this.bannerRead, this.wait(BANNER_WAIT)])
    return answer
  }

  private async loadMenu(read: typeof getGoodsByShopCode) {
    this.failure = ''
    const answer = await this.reading(this.withBanner(this.readMenu(read)))
    if (!answer) return
    if (!answer.data) {
      // after a failure, the menu from before stays
      if (this.goodsListSkeletonShow) this.failure = answer.message
      else this.say(answer.message)
      return
    }
    this.goodsArray = markRaw(answer.data.goodsCategoryDTOList ?? [])
    this.shownPlace = undefined
    this.goodsListSkeletonShow = false
    if (this.inFront && !await this.claimCart()) return
    void this.cart.renew(this.goodsArray)
    this.dining.shareInit()
  }

  /** Shows the goods or category that a friend has shared. */
  async goToOrder() {
    const { shareType, shareId } = globalData
    if (!shareId) return
    if (Number(shareType) === 2) {
      const section = this.sections.findIndex(({ id }) => String(id) === String(shareId))
      if (section >= 0) this.shownPlace = { section }
    } else if (Number(shareType) === 1) {
      // loads the store first, since goods can only be opened while it is open
      await hold(this, () => this.store.queryByStoreCode())
      const row = this.showGoods(shareId)
      if (row) this.shownPlace = { section: row.wrapindex, row: markRaw(row) }
    }
  }

  /** Opens a goods and returns its row, or says that it is sold out. */
  private showGoods(id: number | string, setMeal?: boolean): MenuRow | undefined {
    const row = this.sections.flatMap(({ rows }) => rows).find(row => String(row.goods.id) === String(id) && row.setMeal === (setMeal ?? row.setMeal))
    void (row ? this.showGoodsDetailPop(row) : this.setGoodsSoldOutList(id))
    return row
  }

  /** Opens the goods of a banner. `goodsType` is needed, since a set meal and a goods can have the same id. */
  goodsSwiperClick({ goodsId, goodsType }: GoodsBanner) {
    const id = goodsId || globalData.shareId
    if (id) this.showGoods(id, goodsType ? goodsType === 2 : undefined)
  }

  // --- other pages ---------------------------------------------------------------------------

  onChangeShop() { void this.stores.onChangeShop() }
  addrChose() { this.delivery.addrChose() }
  protected override addressMoved(address: DeliveryAddress) { void this.delivery.follow(address) }

  onCollect() {
    if (isSignedIn()) void this.store.onCollect()
    else getLoginToken_ali()
  }

  toSearch() {
    const { shopCode, distance } = this.store
    void this.open('packageOrder/pages/goodsListSearch/goodsListSearch', { shopSn: shopCode, distance })
  }

  goNutritionCal() { void this.open('packageOrder/pages/nutritionCal/nutritionCal') }
}
