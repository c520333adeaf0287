import type { MenuRow } from './menu'
import type { DeliveryAddress } from '@/api/records/address'
import type { StoreInfo } from '@/api/records/store'
import type { getGoodsByShopCode } from '@/api/store'
import type { Destination } from '@/features/address/delivery'
import type { Query } from '@/shell'
import { getGoodsDetail, getShowMember } from '@/api'
import { getGoodsByShopCodeV2 } from '@/api/store'
import { now } from '@/common/clock'
import { held, hold } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderType, setOrderType } from '@/common/orderType'
import { entryOf } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { keepDestination } from '@/features/address/delivery'
import { emptiesCart, leavesCart, otherCart } from '@/features/store/leavesCart'
import { ADDRESS_SELECTION, STORE_PICKER } from '@/features/store/nearestStore'
import { ABSENCE } from '@/features/store/store'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { Dining } from './dining'
import { GoodsPopup } from './goodsPopup'
import { menuSections } from './menu'
import { MenuAddress } from './menuAddress'
import { MenuCart } from './menuCart'
import { goodsOf } from './menuRequests'
import { MenuStore } from './menuStore'
import { NearbyStores } from './nearbyStores'

/**
 * A page on which a customer fills the cart of one store and goes to the checkout. Each of its parts is passed to
 * components: `CartBar`, `CartSheet`, `PromotionSheet`, `GiftSheet`, `GoodsSheet`, `MenuRow`,
 * `ClosedStoreSheet`, `DiningSheet`.
 */
export abstract class MenuPage extends Page {
  leadsTo = [
    'packageOrder/pages/orderSubmit/orderSubmit',
    'packageOrder/pages/groupGoodsDetail/groupGoodsDetail',
    'packageOrder/pages/goodsListSearch/goodsListSearch',
  ] as const

  store = new MenuStore(message => this.say(message))
  /** replaced by pages with other `CartRules` */
  cart = new MenuCart(this.store, message => this.say(message))
  popup = new GoodsPopup(message => this.say(message))
  nearby = new NearbyStores(() => this.address.where())
  address = new MenuAddress(address => this.addressMoved(address))
  dining = new Dining(this)

  /** the goods of a link that this store doesn't have */
  soldOut: { image: string, name: string } | undefined = undefined
  /** a message that the page above has left for the customer */
  goodsGroupMesg = ''
  /** set by the checkout after a refusal that makes the whole cart useless */
  isBlackListClearCart = false

  private leftAt = Infinity
  /** the question whether the cart of another store may be emptied */
  private claiming: Promise<boolean> | undefined = undefined
  /** the goods on the screen are older than `ABSENCE` */
  protected isOld = false

  /** ms for which a message shows */
  protected messageTime = 2000
  /** message for an attempt to pay for an empty cart */
  protected nothingYet = '请添加购买商品'

  /** Loads the goods on the screen and in the cart again. */
  protected abstract readAgain(): unknown

  /** Loads the goods of another store. */
  protected abstract showStore(): unknown

  /** Changes the store and takes the cart along. */
  goShop({ storeCode, distanceStr }: StoreInfo): void {
    this.nearby.close()
    this.popup.close()
    this.store.choose(storeCode, distanceStr)
    this.cart.bring()
    void this.store.queryByStoreCode()
    void this.showStore()
  }

  /** Shows the goods of a friend's link, on pages that can. */
  goToOrder(): unknown { return undefined }

  /** Opens the list of stores. */
  onChangeShop() { void this.open(STORE_PICKER) }

  /** Called when the address of a delivery has moved; only the menu needs to look for another store then. */
  protected addressMoved(_: DeliveryAddress): void {}

  /** Opens the list of addresses. */
  addrChose() { void this.open(ADDRESS_SELECTION) }

  // --- another store, another way of dining --------------------------------------------------

  /**
   * Changes the store and the order type. If that empties the cart, asks the customer first, unless `asked`.
   * False: he wants to stay.
   */
  async moveTo(store: StoreInfo, orderType = this.store.orderType, asked = false): Promise<boolean> {
    const stays = store.storeCode === this.store.shopCode
    if (!stays && this.cart.totalNum && !asked && !await emptiesCart(this)) return false
    setOrderType(orderType)
    this.store.orderType = orderType
    if (stays) {
      void this.store.queryByStoreCode()
    } else {
      if (this.cart.totalNum) this.cart.replace({})
      this.goShop(store)
    }
    return true
  }

  /** Changes to a store that delivers to `to`. */
  async deliver(to: Destination, store: StoreInfo, asked?: boolean): Promise<boolean> {
    if (!await this.moveTo(store, OrderType.delivery, asked)) return false
    keepDestination(to, store.storeCode)
    this.address.take(to)
    return true
  }

  protected say(message: string): void { void this.toast(message, { duration: this.messageTime }) }

  /** Whether the store is known; a printed code can name any. */
  protected get settled(): boolean { return this.store.known }

  /** Takes the stored cart, which other pages may have filled, ordered or taken to another store. */
  protected takeCart() {
    const store = this.cart.elsewhere()
    // another store may not deliver to this menu's destination
    if (store && (!this.store.delivery || this.address.isKept())) this.goShop(store)
    else if (this.settled || this.cart.isHere()) void this.claimCart()
  }

  /** Takes the stored cart, once the customer agrees to lose that of another store. False: he doesn't, and goes back. */
  protected async claimCart(): Promise<boolean> {
    const { shopCode } = this.store
    if (otherCart(shopCode)) this.claiming ??= leavesCart(this, shopCode).finally(() => { this.claiming = undefined })
    const claimed = !this.claiming || await this.claiming
    if (claimed) {
      this.cart.take()
      this.keepWay()
    } else {
      // another page may have closed the question, with a newer link
      if (this.inFront) globalData.shareInitFlg = false
      void this.back()
    }
    return claimed
  }

  /** Loads the store. Only then takes the cart, which drops that of another store. */
  protected async readStore() {
    await this.store.queryByStoreCode()
    if (this.inFront && this.settled) await this.claimCart()
  }

  onShow() {
    this.address.takeBack()
    this.takeCart()
    this.keepWay()
    if (!this.store.shopFlag) void this.store.queryByStoreCode()
    if (this.goodsGroupMesg) this.say(this.goodsGroupMesg)
    this.goodsGroupMesg = ''
    this.isOld ||= now() - this.leftAt > ABSENCE
    if (this.isOld) {
      this.popup.close()
      this.store.distance = ''
    }
    if (this.isBlackListClearCart) {
      this.say('商品信息有变动，请重新添加商品')
      this.cart.replace({})
    }
    if (this.isOld || this.isBlackListClearCart) void this.readAgain()
    this.isBlackListClearCart = false
  }

  onHide() { this.leftAt = now() }

  /**
   * Stores this menu's order type and destination again before another page opens, since other menus may have stored theirs.
   * Not before the customer has given up the cart of another store, which he may want to have delivered.
   */
  private keepWay(): void {
    const { delivery, orderType, shopCode } = this.store
    if (!shopCode || otherCart(shopCode)) return
    setOrderType(orderType)
    if (delivery) this.address.keep(shopCode)
  }

  /** Reads the store and the goods to show from a link or a printed code. */
  protected readEntry(query: Query) {
    const entry = entryOf(query)
    const { shopCode, shopId, sType, sId, sIndex } = entry
    if (shopCode) globalData.shopSn = shopCode
    if (shopId) shell.storage.set('resgisterShopId', shopId)
    if (sType || sId) setGlobalData({ shareType: sType, shareId: sId, shareIndex: sIndex, shareInitFlg: true, shareChangeFlg: false })
    return entry
  }

  protected async readMenu(read: typeof getGoodsByShopCode = getGoodsByShopCodeV2) {
    const answer = await read(goodsOf(this.store.shortCode))
    if (answer.data) this.isOld = false
    return answer
  }

  /** Updates goods in the cart that were added at another store. */
  protected async renewCart() {
    if (!this.cart.totalNum) return
    const { data } = await this.readMenu()
    if (data) await this.cart.renew(data.goodsCategoryDTOList ?? [])
  }

  /** Loads whether this store has the prices of the new member levels. */
  protected async getShowMember() {
    const answer = await getShowMember({ shopCode: this.store.shortCode, isShowModel: true })
    if (answer.ok) globalData.isUpgraded = !!answer.data
  }

  /** Opens a goods by its id, or says that it is sold out. Returns why the menu couldn't be loaded, else "". */
  protected async showById(id: string): Promise<string> {
    const { data, message } = await hold(this, () => this.readMenu())
    if (!data) return message
    void this.cart.renew(data.goodsCategoryDTOList ?? [])
    // loads the store first, since goods can only be opened while it is open
    await hold(this, () => this.store.queryByStoreCode())
    const row = menuSections(data.goodsCategoryDTOList ?? []).flatMap(({ rows }) => rows).find(({ goods }) => String(goods.id) === id)
    await (row ? this.showGoodsDetailPop(row) : this.setGoodsSoldOutList(id))
    return ''
  }

  async setGoodsSoldOutList(id: number | string) {
    const { data } = await getGoodsDetail({ id })
    if (data) this.soldOut = { image: data.goodsPictureUrlList?.[0] ?? '', name: data.goodsName }
  }

  // --- goods into the cart -------------------------------------------------------------------

  /** Opens a goods; a set meal has its own page. */
  async showGoodsDetailPop(row: MenuRow) {
    if (row.setMeal) return this.onGoGroupDetail(row)
    const refused = this.store.refusal()
    if (refused) return this.say(refused)
    if (!await this.popup.open(row, this.store.shortCode, this.cart.countOf(row))) return
    // the customer has opened another page meanwhile
    if (!this.inFront) return this.popup.close()
    const { plain, sku } = this.popup
    if (plain && sku) this.cart.noteStock(row, sku.stock)
  }

  onGoGroupDetail({ goods, wrapindex, indexs }: MenuRow) {
    const { shortCode, shopCode } = this.store
    void this.open('packageOrder/pages/groupGoodsDetail/groupGoodsDetail', {
      groupId: goods.goodsGroupId,
      shopCode: shortCode,
      shopSn: shopCode,
      chosedWrapIndex: wrapindex,
      chosedIndex: indexs,
    })
  }

  /** The button "加入购物车". Goods with options are added to the cart; for others the count replaces that of the line. */
  onPutInCart() {
    const line = this.popup.line()
    if (!line) return this.say('请先将规格选择完整')
    const { plain, goodNum } = this.popup
    if (this.cart.put(line, goodNum, !plain)) this.popup.close()
  }

  // --- to the checkout -----------------------------------------------------------------------

  goPayWithLogin = held(this, () => {
    const { cart, store } = this
    if (cart.totals.payable < store.orderMinPrice) return this.toast(`外送订单满${store.shopInfo.defaultDeliveryPrice}元起送，请继续添加购买商品`)
    if (!cart.totalNum) return this.toast(this.nothingYet)
    return isSignedIn() ? this.goPay() : getLoginToken_ali()
  })

  protected async goPay(): Promise<void> {
    const { cart, store } = this
    if (cart.take()) return
    if (!store.known) await store.queryByStoreCode()
    if (this.closed || !store.known || !cart.totalNum || cart.totals.payable < store.orderMinPrice) return
    const refused = store.refusal()
    if (refused) return this.say(refused)
    cart.handOver()
    this.keepWay()
    const { shopCode, distance } = store
    await this.open('packageOrder/pages/orderSubmit/orderSubmit', { shopSn: shopCode, distance })
  }
}
