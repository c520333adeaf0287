import type { MenuRow } from './menu'
import type { MenuGoods } from '@/api/records/menu'
import type { ActivityAlternative, Cart, CartLine, CartRules, Change, GiftLine } from '@/packageOrder/cart'
import { markRaw } from 'vue'
import { recordOf } from '@/common/query'
import { addPieces, alternatives, chooseGift, counts, orderLines, setQuantity, settle, totals } from '@/packageOrder/cart'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { plainLine } from './menu'

/** Where the cart of the store visited last waits for the customer to come back. */
const KEPT = 'cartDataStorage'

/** The cart of one store with the sheets that show it; every change replaces it as a whole, and is kept at once. */
export class MenuCart extends Model {
  cartData: Cart = markRaw({})
  /** the cart sheet is open */
  cartPopupStatus = false

  totals = derived(() => totals(this.cartData))
  counts = derived(() => counts(this.cartData))
  totalNum = derived(() => this.totals.pieces)
  cartItemList = derived(() => Object.values(this.cartData).filter(({ allGoodsNum }) => allGoodsNum))

  /** what the set meal consists of that the customer looks into */
  preGoodsGroupBOList: { name?: string, choice?: string, quantity: number }[] | undefined = undefined

  /** the promotions that the tapped line can stand under, and the one that is marked */
  activityComputedList: ActivityAlternative[] = []
  selectActivityIdx = 0
  activityOpen = false

  /** the gift whose options are being chosen */
  gift: { activityKey: string, position: number, line: GiftLine } | undefined = undefined

  /** pieces of plain goods, where they were learned after the menu was read */
  private stocks = new WeakMap<MenuGoods, number>()

  /** the store whose kept cart has been looked for; before that there is nothing to keep */
  private shopCode = ''
  private kept = false
  /** another page works on it, or it belongs to the page below */
  private lent = false
  private borrowed = false

  /** `say` shows why something can't be done; `refusal` tells why nothing can be ordered at the moment, if so */
  constructor(private readonly say: (message: string) => unknown, private readonly refusal: () => string = () => '', private readonly rules: CartRules = {}) {
    super()
  }

  replace(cart: Cart): void {
    this.cartData = markRaw(cart)
    this.lent = false
    if (!this.totalNum) this.cartPopupStatus = false
    this.keep()
  }

  /** Takes a change over, or tells why there is none. */
  private apply(make: () => Change): boolean {
    // the count on the screen was that of the goods ordered
    if (this.dropOrdered()) return false
    const refused = this.refusal()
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

  /** Adds pieces to those that are there. */
  add(line: CartLine, pieces: number): boolean {
    return this.apply(() => addPieces(this.cartData, line, pieces, this.rules))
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
    this.activityComputedList = alternatives(this.cartData, line, this.rules).map(markRaw)
    this.selectActivityIdx = this.activityComputedList.findIndex(({ current }) => current)
    this.cartPopupStatus = false
    this.activityOpen = true
  }

  closeActivity(): void {
    this.activityOpen = false
    this.cartPopupStatus = true
  }

  submitActivity(): void {
    const chosen = this.activityComputedList[this.selectActivityIdx]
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
    this.cartPopupStatus = true
  }

  giftAttrSubmit(choice: { specGroupItemId: string[], attributeId: string[] }): void {
    if (this.gift) this.replace(chooseGift(this.cartData, this.gift.activityKey, this.gift.position, choice, this.rules))
    this.closeGift()
  }

  // --- to other pages and back ---------------------------------------------------------------

  /** Leaves the cart for the checkout. */
  handOver(): void {
    shell.storage.set('cartData', JSON.stringify({ cartDataTemp: orderLines(this.cartData), cartData: this.cartData }))
  }

  /** Leaves the cart for a page that opens above this one and hands it back the same way. */
  lend(): void {
    shell.storage.set('cartDataInfo', JSON.stringify(this.cartData))
    this.lent = true
  }

  /** Nobody else's cart is taken, whatever has been left lying there. */
  takeBack(): void {
    const cart = this.lent && lentCart()
    this.lent = false
    shell.storage.remove('cartDataInfo')
    if (cart) this.restore(cart)
    else if (this.kept) this.catchUp()
  }

  /** Another menu may have stood above: it has filled the cart of the same store, or kept its own in place of this one. */
  private catchUp(): void {
    const { shopCode, cartData = {} } = recordOf<{ shopCode: string, cartData: Cart }>(shell.storage.get(KEPT)) ?? {}
    if (shopCode !== this.shopCode) this.keep()
    else if (JSON.stringify(cartData) !== JSON.stringify(this.cartData)) this.restore(cartData)
  }

  /** Takes the cart that the page below has lent, else the one kept for this store. */
  borrow(shopCode: string): void {
    const cart = lentCart()
    shell.storage.remove('cartDataInfo')
    this.borrowed = !!cart
    if (!cart) return this.initCart(shopCode)
    this.shopCode = shopCode
    this.restore(cart)
  }

  /** Hands a borrowed cart back; false: it was none. */
  giveBack(): boolean {
    if (!this.borrowed) return false
    this.keep()
    shell.storage.set('cartDataInfo', JSON.stringify(this.cartData))
    return true
  }

  /** One that an older app has written may not be readable. */
  private restore(cart: Cart): void {
    try { this.replace(settle(cart, this.rules)) } catch (error) { console.warn(error) }
  }

  private keep(): void {
    if (!this.shopCode) return
    shell.storage.set(KEPT, JSON.stringify({ shopCode: this.shopCode, cartData: this.cartData }))
    this.kept = true
  }

  /** The checkout removes the kept cart once its order exists: then there is nothing left to order here. True: goods have gone. */
  dropOrdered(): boolean {
    if (!this.kept || shell.storage.get(KEPT)) return false
    const ordered = this.totalNum > 0
    if (ordered) this.say('商品已下单，可在“订单”中查看')
    this.forget()
    return ordered
  }

  /** Brings the cart kept for this store back; one of another store gives way to what is here. */
  initCart(shopCode: string): void {
    if (this.shopCode === shopCode) return
    this.shopCode = shopCode
    const kept = recordOf<{ shopCode: string, cartData: Cart }>(shell.storage.get(KEPT))
    if (kept?.shopCode === shopCode && !this.totalNum) this.restore(kept.cartData ?? {})
    else this.keep()
  }

  /** A new visit: nothing in the cart, and a kept one is still to be looked for. */
  start(): void {
    Object.assign(this, { shopCode: '', kept: false })
    this.replace({})
  }

  /** Empties the cart, wherever it also lies. */
  forget(): void {
    this.replace({})
    this.kept = false
    shell.storage.remove(KEPT)
    shell.storage.remove('cartDataInfo')
  }
}

/** The cart that another page hands over. */
const lentCart = () => recordOf<Cart>(shell.storage.get('cartDataInfo')) as Cart | undefined
