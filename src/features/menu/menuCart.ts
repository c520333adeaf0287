import type { MenuRow } from './menu'
import type { MenuStore } from './menuStore'
import type { GoodsCategory, MenuGoods } from '@/api/records/menu'
import type { StoreInfo } from '@/api/records/store'
import type { Cart, CartHandoff, CartLine, CartRules, Change, GiftLine } from '@/features/cart'
import { markRaw } from 'vue'
import { addPieces, alternatives, chooseGift, counts, goodsKey, orderLines, renew, setQuantity, totals } from '@/features/cart'
import { copyCart, keepCart, keptCart } from '@/features/cart/kept'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { readNews } from './lineNews'
import { menuSections, plainLine } from './menu'

/**
 * The cart as a page shows and changes it, with its sheets. All pages share the stored cart: each change is
 * made to its present state and stored at once.
 */
export class MenuCart extends Model {
  cartData: Cart = markRaw({})
  /** the cart sheet is open */
  cartPopupStatus = false

  readonly totals = derived(() => totals(this.cartData))
  readonly counts = derived(() => counts(this.cartData))
  readonly totalNum = derived(() => this.totals.pieces)
  readonly cartItemList = derived(() => Object.values(this.cartData).filter(({ allGoodsNum }) => allGoodsNum))

  /** parts of the set meal whose details are open */
  preGoodsGroupBOList: { name?: string, choice?: string, quantity: number }[] | undefined = undefined

  /** the line whose promotions are shown */
  private activityLine: CartLine | undefined = undefined
  readonly activityComputedList = derived(() => this.activityLine ? alternatives(this.cartData, this.activityLine, this.rules) : [])
  /** index of the marked promotion */
  selectActivityIdx = 0
  activityOpen = false

  /** the gift whose options are open */
  gift: { activityKey: string, position: number, line: GiftLine } | undefined = undefined

  /** stock of goods without options, where it was loaded after the menu */
  private stocks = new WeakMap<MenuGoods, number>()

  /** full code of the store whose cart this page has taken; empty before the first menu */
  private shopCode = ''

  /** `say` shows why a change was refused */
  constructor(private readonly store: MenuStore, private readonly say: (message: string) => unknown, private readonly rules: CartRules = {}) {
    super()
  }

  // --- the stored cart, shared by all pages --------------------------------------------------

  /** Takes the stored cart if it belongs to this store, else starts a new one. True: some of its goods were ordered meanwhile. */
  take(): boolean {
    this.restore()
    this.shopCode = this.store.shopCode
    const { shopCode, cartData, ordered } = keptCart()
    const gone = !!ordered && this.totalNum > 0
    this.replace(shopCode === this.shopCode ? cartData : {})
    if (gone) this.say('商品已下单，可在“订单”中查看')
    return gone
  }

  /** Stores this page's cart again if the system has emptied the phone's store while the app runs. */
  private restore(): void {
    const { shopCode, cartData } = this
    if (this.totalNum && !shell.storage.get('cartDataStorage')) keepCart({ shopCode, cartData })
  }

  /** Whether the stored cart belongs to this page's store. */
  isHere(): boolean { return keptCart().shopCode === this.store.shopCode }

  /** The other store for which another page has gone on with the cart, if any. */
  elsewhere(): StoreInfo | undefined {
    const { shopCode: storeCode, distance: distanceStr } = keptCart()
    return this.shopCode && storeCode && storeCode !== this.shopCode ? { storeCode, distanceStr } as StoreInfo : undefined
  }

  /** Takes the cart along to this page's new store. A page that had no store takes the stored cart only if it is for the new one. */
  bring(): void {
    this.restore()
    const { shopCode, distance } = this.store
    const kept = keptCart()
    if (!this.shopCode && kept.shopCode !== shopCode) return
    keepCart({ ...kept, shopCode, distance })
    this.take()
  }

  /** Updates the cart to the prices and stock of a menu that was just loaded. */
  async renew(menu: GoodsCategory[]): Promise<void> {
    const { shopCode, shortCode } = this.store
    const lines = Object.values(this.cartData).flatMap(({ goodsInfoData }) => Object.values(goodsInfoData))
    if (!lines.length) return
    const news = await readNews(lines, menuSections(menu).flatMap(({ rows, soldOut }) => [...rows, ...soldOut]), shortCode)
    // stops if another page has moved the cart to another store, or has ordered it
    if (this.shopCode !== shopCode || keptCart().shopCode !== shopCode || this.take()) return
    const renewed = renew(this.cartData, news)
    if (totals(renewed).pieces < this.totalNum) this.say('部分商品已售罄或库存不足，购物车已更新')
    this.replace(renewed)
  }

  private show(cart: Cart): void {
    this.cartData = markRaw(cart)
    if (!this.totalNum) this.cartPopupStatus = false
  }

  replace(cart: Cart): void {
    this.show(cart)
    const { shopCode, distance } = this.store
    keepCart({ shopCode, distance, cartData: cart })
  }

  // --- changes -------------------------------------------------------------------------------

  /** Makes a change, or says why it was refused. */
  private apply(make: () => Change): boolean {
    // goods were ordered meanwhile, so the count that the customer tapped on was out of date
    if (this.take()) return false
    const refused = this.store.refusal()
    const change = refused ? { refused } : make()
    if (change.refused !== undefined) {
      this.say(change.refused)
      return false
    }
    this.replace(change.cart)
    const { group } = change
    if (group?.isMaxDiscount) this.say(`已达最大折扣金额${group.discountsMoneyTotal}元`)
    return true
  }

  /** Sets the pieces of a line; 0 removes it. */
  setQuantity(line: CartLine, quantity: number): boolean {
    return this.apply(() => setQuantity(this.cartData, line, quantity, this.rules))
  }

  /** Adds the goods of a sheet to the cart, or sets its pieces. All pieces get the price that the sheet showed. */
  put(line: CartLine, pieces: number, adds: boolean): boolean {
    return this.apply(() => (adds ? addPieces : setQuantity)(renew(this.cartData, new Map([[goodsKey(line), line]])), line, pieces, this.rules))
  }

  // --- the goods of the menu -----------------------------------------------------------------

  /** Sets the pieces of a goods without options. */
  setPlain(row: MenuRow, quantity: number): boolean {
    return this.setQuantity(plainLine(row, this.stockOf(row)), quantity)
  }

  countOf({ goods }: MenuRow): number {
    return this.counts.get(goods.goodsGroupId ? `set-${goods.goodsGroupId}` : String(goods.id)) ?? 0
  }

  /** The most pieces that the cart can hold of a goods without options. */
  maxOf(row: MenuRow): number {
    const line = Object.values(this.cartData).map(({ goodsInfoData }) => goodsInfoData[`${row.goods.id}--`]).find(Boolean)
    return line?.goodsStockMax ?? this.stockOf(row)
  }

  private stockOf({ goods }: MenuRow): number {
    return this.stocks.get(goods) ?? goods.goodsStock ?? 0
  }

  /** Notes a newer stock than that of the menu, for a goods without options. */
  noteStock({ goods }: MenuRow, stock: number): void {
    this.stocks.set(goods, stock)
  }

  // --- the cart sheet ------------------------------------------------------------------------

  openCart(): void {
    this.cartPopupStatus = !this.cartPopupStatus && this.totalNum > 0
  }

  async clearCart(): Promise<void> {
    if (await shell.modal({ title: '删除提示', content: '确定要清空购物车吗？' })) this.replace({})
  }

  showPopupDetail({ preGoodsGroupBOList = [] }: CartLine): void {
    this.preGoodsGroupBOList = preGoodsGroupBOList.map(({ goodsName: name, saInfo: choice, quantity }) => ({ name, choice, quantity }))
  }

  // --- which promotion -----------------------------------------------------------------------

  openMore(line: CartLine): void {
    this.activityLine = markRaw(line)
    this.selectActivityIdx = this.activityComputedList.findIndex(({ current }) => current)
    this.cartPopupStatus = false
    this.activityOpen = true
  }

  closeActivity(): void {
    this.activityOpen = false
    this.cartPopupStatus = this.totalNum > 0
  }

  submitActivity(): void {
    const chosen = this.take() ? undefined : this.activityComputedList[this.selectActivityIdx]
    if (chosen && !chosen.current) this.replace(chosen.cart)
    this.closeActivity()
  }

  // --- which gift ----------------------------------------------------------------------------

  showGiftItemAttr(activityKey: string, giftKey: string): void {
    const group = this.cartData[activityKey]
    const line = group?.giftGoodsList?.[giftKey]
    if (!group?.isValid || !line) return
    this.gift = { activityKey, position: Number(giftKey.split('-').at(-1)), line: markRaw(line) }
    this.cartPopupStatus = false
  }

  closeGift(): void {
    this.gift = undefined
    this.cartPopupStatus = this.totalNum > 0
  }

  giftAttrSubmit(choice: { specGroupItemId: string[], attributeId: string[] }): void {
    if (!this.take() && this.gift) this.replace(chooseGift(this.cartData, this.gift.activityKey, this.gift.position, choice))
    this.closeGift()
  }

  // --- to the checkout -----------------------------------------------------------------------

  /** Stores a copy of the present cart for the checkout. */
  handOver(): void {
    const handoff: CartHandoff = { cartDataTemp: orderLines(this.cartData), cartData: this.cartData, id: copyCart() }
    shell.storage.set('cartData', JSON.stringify(handoff))
  }
}
