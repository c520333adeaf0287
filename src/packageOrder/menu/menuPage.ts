import type { MenuRow } from './menu'
import { locked } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { GoodsPopup } from './goodsPopup'
import { MenuCart } from './menuCart'
import { MenuMember } from './menuMember'
import { MenuStore } from './menuStore'

const LONG = { duration: 2000 }
const CLOSED = '本店已打烊'

/**
 * A page on which a customer fills the cart of one store and goes to the checkout. Each of its parts has
 * components that take it: `CartBar`, `CartSheet`, `PromotionSheet`, `GiftSheet`, `GoodsSheet`, `MenuRow`.
 */
export abstract class MenuPage extends Page {
  leadsTo = ['packageOrder/pages/orderSubmit/orderSubmit'] as const

  store = new MenuStore(message => this.say(message))
  /** a page with other `CartRules` makes its own */
  cart = new MenuCart({}, () => this.refusal())
  popup = new GoodsPopup(message => this.say(message))
  member = new MenuMember()

  /** a word for the customer that the page above has left here */
  goodsGroupMesg = ''
  /** set by the checkout when it was refused in a way that makes the cart worthless */
  isBlackListClearCart = false

  /** Reads the goods on the screen anew. */
  protected abstract readAgain(): unknown

  protected say(message: string): void { void this.toast(message, LONG) }

  protected refusal(): string { return this.store.shopFlag ? '' : CLOSED }

  onShow() {
    this.cart.dropOrdered()
    if (this.goodsGroupMesg) this.say(this.goodsGroupMesg)
    this.goodsGroupMesg = ''
    if (!this.isBlackListClearCart) return
    this.isBlackListClearCart = false
    this.say('商品信息有变动，请重新添加商品')
    this.cart.forget()
    void this.readAgain()
  }

  onHide() { this.cart.keep() }

  // --- goods into the cart -------------------------------------------------------------------

  /** A tap on a goods: a set meal is put together on a page of its own. */
  async showGoodsDetailPop(row: MenuRow) {
    if (row.setMeal) return this.onGoGroupDetail(row)
    if (this.refusal()) return this.say(this.refusal())
    if (!await this.popup.open(row, this.store.shortCode, this.cart.countOf(row))) return
    const { plain, sku } = this.popup
    if (plain && sku) this.cart.noteStock(row, sku.stock)
  }

  onGoGroupDetail({ goods, wrapindex, indexs }: MenuRow) {
    const { shortCode, shopCode } = this.store
    void this.open('packageOrder/pages/groupGoodsDetail/groupGoodsDetail', { groupId: goods.goodsGroupId, shopCode: shortCode, shopSn: shopCode, chosedWrapIndex: wrapindex, chosedIndex: indexs })
  }

  /** "加入购物车": a choice adds to the cart, the count of a plain goods is the whole line. */
  onPutInCart() {
    const line = this.popup.line()
    if (!line) return this.say('请先将规格选择完整')
    const { plain, goodNum } = this.popup
    if (plain ? this.cart.setQuantity(line, goodNum) : this.cart.add(line, goodNum)) this.popup.close()
  }

  // --- to the checkout -----------------------------------------------------------------------

  goPayWithLogin() {
    const { cart, store } = this
    if (cart.totals.payable < store.orderMinPrice) return void this.toast(`外送订单满${store.shopInfo.defaultDeliveryPrice}元起送，请继续添加购买商品`)
    if (!cart.totalNum) return void this.toast('请添加购买商品')
    if (isSignedIn()) void this.goPay()
    else getLoginToken_ali()
  }

  async goPay() {
    const { cart, store } = this
    cart.dropOrdered()
    if (!store.known) {
      const lift = shell.block('加载中...')
      await store.queryByStoreCode()
      lift()
    }
    if (!store.known || !cart.totalNum || cart.totals.payable < store.orderMinPrice) return
    if (this.refusal()) return this.say(this.refusal())
    void this.toCheckout()
  }

  private toCheckout = locked(() => {
    this.cart.handOver()
    const { shopCode, distance } = this.store
    void this.open('packageOrder/pages/orderSubmit/orderSubmit', { shopSn: shopCode, distance })
  })
}
