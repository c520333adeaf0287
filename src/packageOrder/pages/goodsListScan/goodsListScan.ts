import type { Query } from '@/shell'
import { OrderType, setOrderType, wantedOrderType } from '@/common/orderType'
import { SCAN_RULES } from '@/features/cart'
import { purse } from '@/features/member/purse'
import { MenuCart } from '@/features/menu/menuCart'
import { MenuPage } from '@/features/menu/menuPage'
import { STORE_PICKER } from '@/features/store/nearestStore'
import { globalData } from '@/globalData'

/** The cart of a store, opened by a printed code on a table or shelf, which can also name a goods. */
export class GoodsListScan extends MenuPage {
  cart = new MenuCart(this.store, message => this.say(message), SCAN_RULES)
  private goodsId = ''
  /** why the goods couldn't be loaded */
  failure = ''

  onLoad(query: Query) {
    this.goodsId = globalData.goodsId = this.readEntry(query).goodsId ?? ''
    // a friend's shared menu can't be shown on this page
    globalData.shareInitFlg = false
    const { shopCode = '', distance } = query
    if (!shopCode) setOrderType(OrderType.takeAway)
    this.store.orderType = wantedOrderType() ?? OrderType.dineIn
    this.store.choose(shopCode || globalData.shopSn || '', distance)
    if (!this.store.shopCode) return void this.redirect(STORE_PICKER, { tipsIndex: 3 })
    this.address.read({})
    this.takeCart()
    void purse.standing.read()
    void this.showStore()
  }

  onShow() {
    super.onShow()
    if (!this.store.shopCode) return
    void this.readStore()
    void this.getShowMember()
  }

  /** Opens the goods that the code names. */
  async showGoods() {
    this.failure = ''
    if (this.goodsId) this.failure = await this.showById(this.goodsId)
  }

  protected readAgain() { return this.renewCart() }

  protected showStore() { return this.goodsId ? this.showGoods() : this.renewCart() }
}
