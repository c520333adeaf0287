import type { StoreInfo } from '@/api/records/store'
import type { Query } from '@/shell'
import { STORE_PICKER } from '@/common/nearestStore'
import { setOrderType, wantedOrderType } from '@/common/orderType'
import { globalData } from '@/globalData'
import { SCAN_RULES } from '@/packageOrder/cart'
import { MenuCart } from '@/packageOrder/menu/menuCart'
import { MenuPage } from '@/packageOrder/menu/menuPage'

/** The cart of a store. A code on a table or shelf opens it, and can name a goods for it. */
export class GoodsListScan extends MenuPage {
  cart = new MenuCart(message => this.say(message), () => this.refusal(), SCAN_RULES)
  private goodsId = ''
  /** why the goods can't be shown */
  failure = ''

  onLoad(query: Query) {
    this.goodsId = globalData.goodsId = this.readEntry(query).goodsId ?? ''
    // there is no menu here that could show it
    globalData.shareInitFlg = false
    const { shopCode = '', distance } = query
    if (!shopCode) setOrderType('1')
    this.store.orderType = wantedOrderType() ?? '2'
    this.store.choose(shopCode || globalData.shopSn || '', distance)
    if (!this.store.shopCode) return void this.redirect(STORE_PICKER, { tipsIndex: 3 })
    this.address.read({})
    this.cart.borrow(this.store.shopCode)
    void this.member.getMemberInfo()
    void this.showGoods()
  }

  onShow() {
    super.onShow()
    if (!this.store.shopCode) return
    void this.store.queryByStoreCode()
    void this.getShowMember()
  }

  onUnload(back: boolean) { if (back) this.giveBack() }

  /** Shows the goods that the code has named. */
  async showGoods() {
    this.failure = ''
    if (this.goodsId) this.failure = await this.showById(this.goodsId)
  }

  protected readAgain() {}

  goShop({ storeCode, distanceStr }: StoreInfo) {
    this.nearby.close()
    this.store.choose(storeCode, distanceStr)
    this.cart.initCart(storeCode)
    void this.store.queryByStoreCode()
    void this.showGoods()
  }
}
