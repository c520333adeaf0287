import type { ActivityAlternative, Cart, CartLine, Change, GiftLine } from '@/packageOrder/cart'
import { markRaw } from 'vue'
import { alternatives, chooseGift, counts, setQuantity, settle, totals } from '@/packageOrder/cart'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** Where the cart of the store visited last waits for the customer to come back. */
const KEPT = 'cartDataStorage'

/** The cart of the menu with the sheets that show it; every change replaces it as a whole. */
export class MenuCart extends Model {
  cartData: Cart = markRaw({})
  /** the cart sheet is open */
  cartPopupStatus = false

  totals = derived(() => totals(this.cartData))
  counts = derived(() => counts(this.cartData))
  totalNum = derived(() => this.totals.pieces)
  cartItemList = derived(() => Object.values(this.cartData))

  /** the promotions that the tapped line can stand under, and the one that is marked */
  activityComputedList: ActivityAlternative[] = []
  selectActivityIdx = 0
  activityOpen = false

  /** the gift whose options are being chosen */
  gift: { activityKey: string, position: number, line: GiftLine } | undefined = undefined

  /** the store whose kept cart has been looked for; before that there is nothing to keep */
  private restoredFor = ''

  replace(cart: Cart): void {
    this.cartData = markRaw(cart)
    if (!this.totalNum) this.cartPopupStatus = false
  }

  /** Takes a change over, or tells why there is none. */
  apply(change: Change): boolean {
    if (change.refused !== undefined) {
      void shell.toast(change.refused, { duration: 2000 })
      return false
    }
    this.replace(change.cart)
    const { group } = change
    if (group?.isMaxDiscount) void shell.toast(`已达最大折扣金额${group.discountsMoneyTotal}元`, { duration: 2000 })
    return true
  }

  setQuantity(line: CartLine, quantity: number): boolean {
    return this.apply(setQuantity(this.cartData, line, quantity))
  }

  lineOf(key: string): CartLine | undefined {
    return Object.values(this.cartData).map(({ goodsInfoData }) => goodsInfoData[key]).find(Boolean)
  }

  openCart(): void {
    this.cartPopupStatus = !this.cartPopupStatus && this.totalNum > 0
  }

  async clearCart(shopCode: string): Promise<void> {
    if (!await shell.modal({ title: '删除提示', content: '确定要清空购物车吗？' })) return
    this.replace({})
    this.keep(shopCode)
  }

  // --- which promotion -----------------------------------------------------------------------

  openMore(line: CartLine): void {
    this.activityComputedList = alternatives(this.cartData, line).map(markRaw)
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
    if (this.gift) this.replace(chooseGift(this.cartData, this.gift.activityKey, this.gift.position, choice))
    this.closeGift()
  }

  // --- leaving and coming back ---------------------------------------------------------------

  /** Keeps the cart while the customer is away. */
  keep(shopCode: string): void {
    if (shopCode && this.restoredFor === shopCode) shell.storage.set(KEPT, JSON.stringify({ shopCode, cartData: this.cartData }))
  }

  /** Brings a cart kept for this store back; one of another store is forgotten. */
  initCart(shopCode: string): void {
    if (this.restoredFor === shopCode) return
    this.restoredFor = shopCode
    const kept = readKept()
    if (kept?.shopCode === shopCode && !this.totalNum) this.replace(settle(kept.cartData ?? {}))
    else shell.storage.remove(KEPT)
  }

  /** A new visit: nothing in the cart, and a kept one is still to be looked for. */
  start(): void {
    this.restoredFor = ''
    this.replace({})
  }

  forget(): void {
    this.replace({})
    shell.storage.remove(KEPT)
  }
}

function readKept(): { shopCode: string, cartData?: Cart } | undefined {
  try {
    return JSON.parse(shell.storage.get(KEPT) || 'null') ?? undefined
  } catch {
    return undefined
  }
}
