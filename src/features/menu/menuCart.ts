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
 * The cart as a page shows and changes it, with the sheets for that. All pages share the one that the phone's
 * store keeps: every change is made on it as it is by then, and kept at once.
 */
export class MenuCart extends Model {
  cartData: Cart = markRaw({})
  /** the cart sheet is open */
  cartPopupStatus = false

  readonly totals = derived(() => totals(this.cartData))
  readonly counts = derived(() => counts(this.cartData))
  readonly totalNum = derived(() => this.totals.pieces)
  readonly cartItemList = derived(() => Object.values(this.cartData).filter(({ allGoodsNum }) => allGoodsNum))

  /** what the set meal consists of that the customer looks into */
  preGoodsGroupBOList: { name?: string, choice?: string, quantity: number }[] | undefined = undefined

  /** the promotions that the tapped line can stand under, and the one that is marked */
  private activityLine: CartLine | undefined = undefined
  readonly activityComputedList = derived(() => this.activityLine ? alternatives(this.cartData, this.activityLine, this.rules) : [])
  selectActivityIdx = 0
  activityOpen = false

  /** the gift whose options are being chosen */
  gift: { activityKey: string, position: number, line: GiftLine } | undefined = undefined

  /** pieces of plain goods, where they were learned after the menu was read */
  private stocks = new WeakMap<MenuGoods, number>()

  /** full code of the store for which this page has taken the cart; none before its first menu */
  private shopCode = ''

  /** `say` shows why something can't be done */
  constructor(private readonly store: MenuStore, private readonly say: (message: string) => unknown, private readonly rules: CartRules = {}) {
    super()
  }

  // --- the one cart --------------------------------------------------------------------------

  /** Takes the cart as it is now for the store of this page; that of another store is given up. True: goods of it were ordered meanwhile. */
  take(): boolean {
    this.shopCode = this.store.shopCode
    const { shopCode, cartData, ordered } = keptCart()
    const gone = !!ordered && this.totalNum > 0
    this.replace(shopCode === this.shopCode ? cartData : {})
    if (gone) this.say('商品已下单，可在“订单”中查看')
    return gone
  }

  /** The cart that is kept is one of this page's store. */
  isHere(): boolean { return keptCart().shopCode === this.store.shopCode }

  /** The store at which another page has gone on with the cart, if so. */
  elsewhere(): StoreInfo | undefined {
    const { shopCode: storeCode, distance: distanceStr } = keptCart()
    return this.shopCode && storeCode && storeCode !== this.shopCode ? { storeCode, distanceStr } as StoreInfo : undefined
  }

  /** The page goes on at another store, and the cart comes along. A page that has had none yet finds the one of its store. */
  bring(): void {
    const { shopCode, distance } = this.store
    const kept = keptCart()
    if (!this.shopCode && kept.shopCode !== shopCode) return
    keepCart({ ...kept, shopCode, distance })
    this.take()
  }

  /** The menu has been read: what was put in before is sold as it says, or not any more. */
  async renew(menu: GoodsCategory[]): Promise<void> {
    const { shopCode, shortCode } = this.store
    const lines = Object.values(this.cartData).flatMap(({ goodsInfoData }) => Object.values(goodsInfoData))
    if (!lines.length) return
    const news = await readNews(lines, menuSections(menu).flatMap(({ rows, soldOut }) => [...rows, ...soldOut]), shortCode)
    // another page may have gone on with it, or ordered it
    if (this.shopCode !== shopCode || keptCart().shopCode !== shopCode || this.take()) return
    const renewed = renew(this.cartData, news, this.rules)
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

  /** Takes a change over, or tells why there is none. */
  private apply(make: () => Change): boolean {
    // the count on the screen was that of the goods ordered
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

  /** Sets how many pieces of a line there are; 0 takes it out. */
  setQuantity(line: CartLine, quantity: number): boolean {
    return this.apply(() => setQuantity(this.cartData, line, quantity, this.rules))
  }

  /** Puts in what a sheet has just shown: `adds` to the pieces that are there, or sets them. They all cost what it says. */
  put(line: CartLine, pieces: number, adds: boolean): boolean {
    return this.apply(() => (adds ? addPieces : setQuantity)(renew(this.cartData, new Map([[goodsKey(line), line]]), this.rules), line, pieces, this.rules))
  }

  // --- the goods of the menu -----------------------------------------------------------------

  /** Sets how many pieces there are of a goods without anything to choose. */
  setPlain(row: MenuRow, quantity: number): boolean {
    return this.setQuantity(plainLine(row, this.stockOf(row)), quantity)
  }

  countOf({ goods }: MenuRow): number {
    return this.counts.get(goods.goodsGroupId ? `set-${goods.goodsGroupId}` : String(goods.id)) ?? 0
  }

  /** Up to how many pieces there can be of a goods without anything to choose. */
  maxOf(row: MenuRow): number {
    const line = Object.values(this.cartData).map(({ goodsInfoData }) => goodsInfoData[`${row.goods.id}--`]).find(Boolean)
    return line?.goodsStockMax ?? this.stockOf(row)
  }

  private stockOf({ goods }: MenuRow): number {
    return this.stocks.get(goods) ?? goods.goodsStock ?? 0
  }

  /** The store has other pieces of a plain goods than the menu said. */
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
    if (!this.take() && this.gift) this.replace(chooseGift(this.cartData, this.gift.activityKey, this.gift.position, choice, this.rules))
    this.closeGift()
  }

  // --- to the checkout -----------------------------------------------------------------------

  /** Leaves a copy of the cart, as it is at this tap, for the checkout. */
  handOver(): void {
    const handoff: CartHandoff = { cartDataTemp: orderLines(this.cartData), cartData: this.cartData, id: copyCart() }
    shell.storage.set('cartData', JSON.stringify(handoff))
  }
}
