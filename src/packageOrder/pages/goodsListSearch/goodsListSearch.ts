import type { MenuRow } from '@/features/menu/menu'
import type { Query } from '@/shell'
import { markRaw } from 'vue'
import { getbaseUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { getGoodsByKey } from '@/api/store'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderType, wantedOrderType } from '@/common/orderType'
import { isSignedIn } from '@/common/session'
import { SEARCH_RULES } from '@/features/cart'
import { purse } from '@/features/member/purse'
import { foundRow } from '@/features/menu/menu'
import { MenuCart } from '@/features/menu/menuCart'
import { MenuPage } from '@/features/menu/menuPage'
import { MenuStore } from '@/features/menu/menuStore'
import { STORE_PICKER } from '@/features/store/nearestStore'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

/** code of the back end for "members only" */
const SIGN_IN = 4404

/** Searches the goods of a store and adds them to the cart. */
export class GoodsListSearch extends MenuPage {
  store = new MenuStore(message => this.say(message), true)
  cart = new MenuCart(this.store, message => this.say(message), SEARCH_RULES)
  protected messageTime = 1000
  protected nothingYet = '请选择商品'

  keyword = ''
  /** the results; undefined until a search has succeeded */
  goodsArray: MenuRow[] | undefined = undefined
  searching = false
  /** what the customer has searched for last, even if that failed */
  private searched: string | undefined = undefined
  private answers = newest()

  onLoad({ shopSn = '', distance }: Query) {
    if (!shopSn) return void this.redirect(STORE_PICKER, { tipsIndex: 3 })
    this.store.orderType = wantedOrderType() ?? OrderType.dineIn
    this.store.choose(shopSn, distance)
    const below = shell.pages().at(-2)?.page
    // shares the destination with the menu below
    if (below instanceof MenuPage && below.store.shopCode === shopSn) this.address = below.address
    else this.address.read({})
    if (this.store.delivery) void this.getGoodsByShopCode()
    void purse.standing.read()
  }

  onShow() {
    super.onShow()
    if (!this.store.shopCode) return
    void this.readStore()
    void this.getShowMember()
  }

  /** Loads again, since much may differ for a member. */
  onSignedIn() {
    this.onShow()
    void purse.standing.read()
    void this.readAgain()
  }

  // --- searching -----------------------------------------------------------------------------

  async getGoodsByShopCode(keyword = this.keyword) {
    this.popup.close()
    this.searching = true
    this.searched = keyword
    const answer = await this.answers(getGoodsByKey({ storeCode: this.store.shortCode, keyword, isVerified: 1, isShowModel: true }))
    if (!answer) return
    this.searching = false
    if (answer.data) {
      this.goodsArray = markRaw(answer.data.map(foundRow))
      this.isOld = false
      return this.dining.shareInit()
    }
    // keeps the earlier results
    this.say(answer.message)
    if (answer.code === SIGN_IN) this.after(1500, () => this.open('packageIndex/pages/login/login'))
  }

  /** Opens the goods that a friend has shared while this page was open. */
  async goToOrder() {
    const { shareType, shareId } = globalData
    if (Number(shareType) !== 1 || !shareId) return
    const failure = await this.showById(shareId)
    if (failure) this.say(failure)
  }

  protected readAgain() {
    void this.renewCart()
    // not for what is only typed yet
    if (this.searched !== undefined) void this.getGoodsByShopCode(this.searched)
  }

  /** Clears the results, since they are for the former store. */
  protected showStore() {
    this.goodsArray = undefined
    void this.renewCart()
    return this.getGoodsByShopCode(this.searched)
  }

  // --- to the checkout -----------------------------------------------------------------------

  /** A delivery needs a member with a phone number. */
  protected async goPay() {
    const unknown = this.store.delivery && await this.lacksNumber()
    if (!unknown) await super.goPay()
    else if (this.inFront) getLoginToken_ali()
  }

  private async lacksNumber(): Promise<boolean> {
    const { ok, data } = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
    return ok ? !data?.mobile : !isSignedIn()
  }
}
