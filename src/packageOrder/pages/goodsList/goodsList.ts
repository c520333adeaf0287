import type { LinkItem } from '@/api/records/decoration'
import type { GoodsCategory, MenuGoods } from '@/api/records/menu'
import type { StoreInfo } from '@/api/records/store'
import type { Query } from '@/shell'
import { markRaw } from 'vue'
import { getDecorationByType, getGoodsDetail, getMemberInfo, getShowMember } from '@/api'
import { getHomePageUserData } from '@/api/activ'
import { getDeliveryTime, getGoodsByShopCode, getGoodsByShopCodeV2, queryByStoreCode, setCollect } from '@/api/store'
import { enterCampaign } from '@/common/campaign'
import { now } from '@/common/clock'
import { isBirthdayWeek } from '@/common/member'
import { toFen } from '@/common/money'
import { STORE_PICKER } from '@/common/nearestStore'
import { getLoginToken_ali } from '@/common/oneClick'
import { isWithin } from '@/common/openHours'
import { decodeText, GetQueryString, readScene } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { globalData, setGlobalData } from '@/globalData'
import { addPieces, orderLines, settle } from '@/packageOrder/cart'
import { GoodsPopup } from '@/packageOrder/menu/goodsPopup'
import { menuSections, plainLine } from '@/packageOrder/menu/menu'
import { MenuCart } from '@/packageOrder/menu/menuCart'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const LONG = { duration: 2000 }

/** A picture above the goods that stands for one of them. */
export interface GoodsBanner extends LinkItem { goodsId?: number, goodsType?: number }

/** The menu of one store: browse it, fill the cart, go to the checkout. */
export class GoodsList extends Page {
  leadsTo = ['packageOrder/pages/orderSubmit/orderSubmit'] as const

  /** full code of the store; its last four characters name it in requests about goods */
  shopCode = ''
  /** the same as the menu's answer says it */
  shopNo = ''
  distance = ''
  /** "1" take-away, "2" dine-in, "3" delivery */
  orderType = '2'
  /** a hint beside the delivery address: 6 for some seconds, 7 until tapped */
  tipsIndex = 9
  addressName = ''
  /** opened by a friend's link or a printed code: back leads home */
  fromOutside = false

  goodsArray: GoodsCategory[] = []
  sections = derived(() => menuSections(this.goodsArray))
  goodsListSkeletonShow = true
  failure = ''
  shopImgs: GoodsBanner[] = []
  /** banners one below the other */
  goodsType = false
  private pageId = ''

  shopInfo: Partial<StoreInfo> = {}
  /** the store takes orders: now, or for later */
  shopFlag = true
  goPayText = '去结算'
  shopOpenTime = ''
  shopCollect = false

  cart = new MenuCart()
  popup = new GoodsPopup()
  /** a shared or promoted goods that this store doesn't have */
  soldOut: { image: string, name: string } | undefined = undefined
  /** the category that the goods pane is to show */
  shownSection = { index: 0 }

  memberLevel = 0
  birthdayFlag = false
  lockGopay = false
  /** other pages leave a word for the customer, or have the cart emptied */
  goodsGroupMesg = ''
  isBlackListClearCart = false

  delivery = derived(() => this.orderType === '3')
  orderMin = derived(() => this.delivery ? toFen(this.shopInfo.defaultDeliveryPrice) : 0)
  belowMinimum = derived(() => this.cart.totals.payable < this.orderMin)
  pointsRate = derived(() => this.birthdayFlag ? { 3: '1.5', 4: '2' }[this.memberLevel] ?? '1' : '1')

  /** What the cart bar says of the delivery. */
  deliveryText = derived(() => {
    const { payable } = this.cart.totals
    if (payable < this.orderMin) return `满${this.shopInfo.defaultDeliveryPrice}起送`
    const less = payable >= toFen(this.shopInfo.freeDeliveryPrice) ? toFen(this.shopInfo.freeDeliveryAmount) : 0
    const fee = toFen(this.shopInfo.deliveryAmount) - less
    return fee > 0 ? `另需配送费￥${fee / 100}` : ''
  })

  // --- coming in -----------------------------------------------------------------------------

  onLoad(query: Query) {
    this.cart.start()
    this.readShare(query)
    if (query.shopSn) {
      this.orderType = String(shell.storage.get('orderType') || '2')
      this.distance = query.distance ?? ''
      this.fromOutside ||= !!(query.infoId && query.infoWrapIndex && query.infoIndex)
      this.showStore(query.shopSn)
    }
    shell.storage.remove('indexFlag')
    this.addressName = query.addressName ?? this.addressName
    if (this.delivery && query.storeName) this.shopInfo.storeName = query.storeName
    this.tipsIndex = Number(query.tipsIndex ?? 9)
    if (this.tipsIndex !== 7) this.after(5000, () => { this.tipsIndex = 9 })
    void this.getMemberInfo()
  }

  /** The menu may differ for a member. */
  onSignedIn() {
    this.onShow()
    void this.loadMenu(getGoodsByShopCodeV2)
  }

  onShow() {
    if (this.goodsGroupMesg) void this.toast(this.goodsGroupMesg, LONG)
    this.goodsGroupMesg = ''
    if (!this.shopCode && !this.enterWithoutStore()) return
    void this.queryByStoreCode()
    void this.getShowMember()
    void this.getDecorationByType()
    if (this.isBlackListClearCart) return this.startAgain()
    this.takeCartBack()
  }

  onHide() { this.cart.keep(this.shopCode) }

  onBackPress() {
    void this.goBack()
    return true
  }

  /** A menu shared by a friend or printed as a code: what it points at is looked for once the menu is there. */
  private readShare({ q, scene = '', sType, sId, sIndex }: Query) {
    const share = (type?: string, id?: string, index?: string) => {
      if (!type && !id) return
      setGlobalData({ shareType: type, shareId: id, shareIndex: index, shareInitFlg: true, shareChangeFlg: false })
    }
    if (q) {
      const code = decodeText(decodeText(q))
      const read = (key: string) => GetQueryString(key, code)
      globalData.shopSn = read('shopCode')
      shell.storage.set('resgisterShopId', read('shopId'))
      this.pageId = read('pageId') ?? ''
      share(read('sType'), read('sId'), read('sIndex'))
    }
    if (scene) {
      this.pageId = readScene(scene, 'pageId') ?? this.pageId
      share(readScene(scene, 'sType'), readScene(scene, 'sId'), readScene(scene, 'sIndex'))
    }
    share(sType, sId, sIndex)
  }

  /** A scanned code names the store app-wide; without any store the customer chooses one. */
  private enterWithoutStore(): boolean {
    if (globalData.shopSn) {
      this.fromOutside = true
      this.orderType = '1'
      shell.storage.set('orderType', '1')
      this.showStore(globalData.shopSn)
      return true
    }
    if (globalData.shareType) {
      globalData.promotionChannel = `goodsShare${globalData.shareType}${globalData.shareId ?? ''}`
      void enterCampaign()
    }
    void this.redirect(STORE_PICKER, { tipsIndex: 3 })
    return false
  }

  private showStore(shopCode: string) {
    this.shopCode = shopCode
    void this.getGoodsByShopCode2()
  }

  /** The menu search hands its cart back here. */
  private takeCartBack() {
    const text = shell.storage.get('cartDataInfo')
    if (!text) return
    shell.storage.remove('cartDataInfo')
    try { this.cart.replace(settle(JSON.parse(text))) } catch { /* the cart stays as it is */ }
  }

  /** The checkout was refused in a way that makes the cart worthless. */
  private startAgain() {
    this.isBlackListClearCart = false
    void this.toast('商品信息有变动，请重新添加商品', LONG)
    shell.storage.remove('cartDataInfo')
    this.cart.forget()
    void this.loadMenu(getGoodsByShopCode)
  }

  // --- the menu ------------------------------------------------------------------------------

  async getGoodsByShopCode2() {
    this.goodsListSkeletonShow = true
    await this.loadMenu(getGoodsByShopCodeV2)
  }

  private async loadMenu(read: typeof getGoodsByShopCodeV2) {
    const { shopCode } = this
    this.failure = ''
    const answer = await read({
      shopCode: shopCode.slice(-4),
      latitude: shell.storage.get('latitude'),
      longitude: shell.storage.get('longitude'),
      isVerified: 1,
      isShowModel: true,
      isJump: false,
    })
    if (shopCode !== this.shopCode) return
    if (!answer.data) {
      this.failure = answer.message
      return
    }
    this.goodsArray = markRaw(answer.data.goodsCategoryDTOList ?? [])
    this.shopNo = answer.data.shopCode
    this.goodsListSkeletonShow = false
    // a store picked on another page comes after the show that reads the store
    if (this.shopInfo.storeCode !== shopCode) void this.queryByStoreCode()
    this.cart.initCart(shopCode)
    if (globalData.shareInitFlg) this.goToOrder()
  }

  /** Shows the goods or the category that a friend has shared. */
  goToOrder() {
    const { shareType, shareId } = globalData
    globalData.shareInitFlg = false
    if (!shareId) return
    if (Number(shareType) === 1) {
      const found = this.findGoods(shareId)
      if (found) void this.showGoodsDetailPop(found)
      else void this.setGoodsSoldOutList(shareId)
    } else if (Number(shareType) === 2) {
      const index = this.goodsArray.findIndex(({ id }) => String(id) === String(shareId))
      if (index >= 0) this.shownSection = { index }
    }
  }

  private findGoods(id: number | string): MenuGoods | undefined {
    return this.sections.flatMap(({ rows }) => rows).find(({ goods }) => String(goods.id) === String(id))?.goods
  }

  async setGoodsSoldOutList(id: number | string) {
    const { data } = await getGoodsDetail({ id })
    if (data) this.soldOut = { image: data.goodsPictureUrlList[0] ?? '', name: data.goodsName }
  }

  async getDecorationByType() {
    const answer = await getDecorationByType({ pageType: 1, pageId: this.pageId ? Number(this.pageId) : undefined, isShowModel: true })
    if (!answer.ok) return
    const module = answer.data?.diypagePageDetailDTOList?.findLast(({ moduleCode }) => moduleCode === 'banner_goods')
    if (!module) return
    this.shopImgs = module.data ?? []
    this.goodsType = Number(module.showType) === 1
  }

  goodsSwiperClick({ goodsId = Number(globalData.shareId) || undefined }: GoodsBanner) {
    if (!goodsId) return
    const goods = this.findGoods(goodsId)
    if (goods) void this.showGoodsDetailPop(goods)
    else void this.setGoodsSoldOutList(goodsId)
  }

  // --- the store -----------------------------------------------------------------------------

  async queryByStoreCode() {
    const { shopCode } = this
    const answer = await queryByStoreCode({ storeCode: shopCode, isShowModel: true })
    if (shopCode !== this.shopCode) return
    if (!answer.data) return this.toast(answer.message, LONG)
    this.shopInfo = answer.data
    this.shopCollect = !!Number(answer.data.isCollect)
    const { deliveryTime, openTime, isSupportDelivery, isBusiness } = answer.data
    const hours = this.delivery ? deliveryTime : openTime
    const takesOrders = Number(this.delivery ? isSupportDelivery : isBusiness) === 1
    const open = takesOrders && isWithin(hours, now())
    const forLater = !open && takesOrders && this.orderType !== '2' && await this.opensTomorrow()
    if (shopCode !== this.shopCode) return
    this.shopOpenTime = hours?.split('-')[0] ?? ''
    this.shopFlag = open || forLater
    this.goPayText = forLater ? '去预定' : '去结算'
  }

  private async opensTomorrow(): Promise<boolean> {
    const answer = await getDeliveryTime({ storeCode: this.shopCode, orderType: this.orderType, isShowModel: true })
    return answer.ok && !!answer.data?.some(({ time }) => time.includes('明天'))
  }

  async onCollect() {
    if (!isSignedIn()) return getLoginToken_ali()
    const { ok, message } = await setCollect({ sid: this.shopInfo.id, isVerified: 1, isHeader: 1 })
    if (ok) this.shopCollect = !this.shopCollect
    else void this.toast(message, LONG)
  }

  /** Another store; the picker hands it back to this page. */
  onChangeShop() {
    void this.open(STORE_PICKER, { jump: 'goodList' })
  }

  // --- the member ----------------------------------------------------------------------------

  async getMemberInfo() {
    const [member, birthday] = await Promise.all([getMemberInfo({ isShowModel: true, isJump: false }), this.birthday()])
    if (!member.data) return
    this.memberLevel = Number(member.data.level)
    this.birthdayFlag = isBirthdayWeek(birthday)
    shell.storage.set('memberLevel', this.memberLevel)
    shell.storage.set('birthdayFlag', this.birthdayFlag)
  }

  private async birthday(): Promise<string> {
    const stored = shell.storage.get('birthday')
    if (stored) return stored
    const answer = await getHomePageUserData({ isShowModel: true })
    return answer.data?.birthday ?? ''
  }

  private async getShowMember() {
    const answer = await getShowMember({ isShowModel: true })
    if (answer.ok) globalData.isUpgraded = !!answer.data
  }

  // --- goods into the cart -------------------------------------------------------------------

  async showGoodsDetailPop(goods: MenuGoods) {
    if (goods.goodsGroupId) return this.onGoGroupDetail(goods.goodsGroupId)
    if (!this.shopFlag) return
    await this.popup.open(goods, this.shopCode, this.cart.lineOf(`${goods.id}--`)?.quantity ?? 0)
    // what the store has left may have changed since the menu was read
    const stock = this.popup.sku?.stock
    if (!this.popup.plain || stock === undefined || stock === goods.goodsStock || this.popup.goods !== goods) return
    this.goodsArray = markRaw(this.goodsArray.map(category => ({
      ...category,
      goodsDetailList: category.goodsDetailList?.map(one => one.id === goods.id ? { ...one, goodsStock: stock } : one),
    })))
  }

  onGoGroupDetail(groupId: number) {
    void this.open('packageOrder/pages/groupGoodsDetail/groupGoodsDetail', { groupId, shopCode: this.shopNo, shopSn: this.shopCode })
  }

  /** The plus and minus of a goods without anything to choose. */
  setPlain(goods: MenuGoods, quantity: number) {
    if (this.shopFlag) this.cart.setQuantity(plainLine(goods), quantity)
  }

  /** "加入购物车": a choice adds to the cart, the count of a plain goods is the whole line. */
  onPutInCart() {
    const line = this.popup.line()
    if (!this.shopFlag) return
    if (!line) return void this.toast('请先将规格选择完整', LONG)
    const done = this.popup.plain
      ? this.cart.setQuantity(line, this.popup.goodNum)
      : this.cart.apply(addPieces(this.cart.cartData, line, this.popup.goodNum))
    if (done) this.popup.shown = false
  }

  // --- going on ------------------------------------------------------------------------------

  goPayWithLogin() {
    if (this.belowMinimum) return void this.toast(`外送订单满${this.shopInfo.defaultDeliveryPrice}元起送，请继续添加购买商品`)
    if (!this.cart.totalNum) return void this.toast('请添加购买商品')
    if (isSignedIn()) void this.goPay()
    else getLoginToken_ali()
  }

  async goPay() {
    if (this.lockGopay) return
    if (!this.shopFlag) return this.toast('本店已打烊', LONG)
    this.lockGopay = true
    this.after(2500, () => { this.lockGopay = false })
    const { cartData } = this.cart
    shell.storage.set('cartData', JSON.stringify({ cartDataTemp: orderLines(cartData), cartData }))
    await this.open('packageOrder/pages/orderSubmit/orderSubmit', { shopSn: this.shopCode, distance: this.distance })
  }

  toSearch() {
    shell.storage.set('cartDataInfo', JSON.stringify(this.cart.cartData))
    void this.open('packageOrder/pages/goodsListSearch/goodsListSearch', { shopSn: this.shopCode, distance: this.distance })
  }

  goNutritionCal() { void this.open('packageOrder/pages/nutritionCal/nutritionCal') }

  async goBack() {
    this.cart.keep(this.shopCode)
    await (this.fromOutside ? this.switchTab(HOME) : this.back())
  }
}
