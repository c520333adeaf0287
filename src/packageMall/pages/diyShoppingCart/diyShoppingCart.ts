import type { Edits } from './cartEdits'
import type { CartRow } from './cartRows'
import type { MallCart, MallCartLine, MallSkuCheck } from '@/api/records/mall'
import type { SettledLine } from '@/features/mall/settle'
import { updateBatchCarts } from '@/api/mall'
import { FAILED } from '@/api/request'
import { held, locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { recordOf, recordText } from '@/common/query'
import { buyer } from '@/features/mall/buyer'
import { inTurn } from '@/features/mall/cartTurn'
import { checkSkus } from '@/features/mall/checkSkus'
import { cartOrderLine, NO_STORE } from '@/features/mall/orderLine'
import { cartCostOf } from '@/features/mall/prices'
import { settleLines } from '@/features/mall/settle'
import { Shopper } from '@/features/mall/shopper'
import { purse } from '@/features/member/purse'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { edited, withEdit, withoutSent, withUnanswered } from './cartEdits'
import { linesOf, sortLines } from './cartRows'

type Tab = 'express' | 'atStore'
type Lines = Record<Tab, MallCartLine[]>

const withEdits = ({ express, atStore }: Lines, edits: Edits): Lines => ({ express: edited(express, edits), atStore: edited(atStore, edits) })

/**
 * The mall cart. Each request replaces the whole cart of the back end, so the customer's changes are kept apart
 * and applied to the newest cart when they are sent.
 */
export class DiyShoppingCart extends Page {
  leadsTo = ['packageMall/pages/submitOrder/submitOrder'] as const

  shopper = new Shopper()
  cart: MallCart | undefined = undefined
  private loaded: Lines = linesOf({})
  private edits: Edits = {}
  readonly lines = derived(() => withEdits(this.loaded, this.edits))
  check: MallSkuCheck[] = []
  failure = ''
  /** express or store pick-up; undefined until the cart is loaded or a tab was tapped */
  isDelivery: boolean | undefined = undefined
  /** counts how often changes were sent, to ignore carts that were requested before */
  private saved = 0
  private reading = newest()

  editFlag = false
  /** ids of the ticked lines, to be ordered or (in edit mode) deleted */
  ticked: number[] = []
  /** the lines that can't be ordered as chosen */
  settled: SettledLine<MallCartLine>[] = []
  showChanges = false

  readonly tab = derived((): Tab => this.isDelivery === false ? 'atStore' : 'express')
  readonly sorted = derived(() => sortLines(this.lines[this.tab], this.check, buyer.level))
  readonly rows = derived(() => this.sorted.groups.flatMap(({ rows }) => rows))
  readonly chosen = derived(() => this.rows.filter(row => this.isTicked(row)).map(({ line }) => line))
  readonly totalPrice = derived(() => this.chosen.reduce((sum, line) => sum + cartCostOf(line, buyer.level).price.fen * line.quantity, 0))
  readonly totalPoint = derived(() => this.chosen.reduce((sum, line) => sum + (cartCostOf(line, buyer.level).price.points ?? 0) * line.quantity, 0))
  readonly tickable = derived(() => this.editFlag ? [...this.rows, ...this.sorted.invalid] : this.rows)
  readonly allIn = derived(() => this.tickable.length > 0 && this.tickable.every(row => this.isTicked(row)))
  readonly changes = derived(() => this.settled.filter(({ state }) => state !== 0))

  /** The number of pieces in a tab, for its name; empty if unknown. */
  count(tab: Tab): string {
    if (!this.cart) return ''
    const gone = tab === 'express' ? this.cart.cartsDetailDeliveryDisableCount : this.cart.cartsDetailDisableCount
    return `（${Math.max(0, this.lines[tab].reduce((sum, { quantity }) => sum + quantity, 0) - (gone ?? 0))}）`
  }

  async onShow() {
    await this.shopper.ask()
    // the cart must not be shown to the next member, or sent in his name
    if (!this.shopper.userId) {
      this.cart = undefined
      this.loaded = linesOf({})
      this.edits = {}
      this.ticked = []
      this.failure = globalData.refusal || FAILED
      return
    }
    void purse.sums.read()
    await this.reload()
    if (this.cart && this.changeStore()) await this.reload()
  }

  onHide() { void this.save() }
  onUnload() { void this.save() }

  async reload() {
    if (await this.save()) await this.getAllGoodsList()
  }

  async getAllGoodsList(): Promise<void> {
    const { saved } = this
    const read = await this.reading(readCart(this.shopper))
    if (!read) return
    if (saved !== this.saved) return this.getAllGoodsList()
    this.failure = read.cart ? '' : read.message
    if (!read.cart) return void (this.cart && this.toast(read.message))
    if (read.refusal) void this.toast(read.refusal)
    const { cart, lines: loaded, check } = read
    this.isDelivery ??= !loaded.atStore.length || loaded.express.length > 0
    this.cart = cart
    this.loaded = loaded
    this.check = check
  }

  // --- sending edits back ---

  /** Applies the changes to the newest cart and saves it. False: that failed, and the customer was told. */
  private save(): Promise<boolean> { return inTurn(() => this.send()) }

  private async send(): Promise<boolean> {
    const { edits, cart } = this
    if (!cart || !Object.keys(edits).length) return true
    const read = await readLines(this.shopper)
    // another member may have signed in
    if (read.cart && read.cart.cartsId !== cart.cartsId) return false
    const { express, atStore } = withEdits(read.lines, edits)
    const { ok, code, message } = read.cart
      ? await updateBatchCarts({ cartsId: cart.cartsId, mallCartsDetailBOList: [...express, ...atStore], isShowModel: true })
      : { ...read, ok: false, code: '' }
    if (ok || code) {
      // after a refusal the back end's cart counts; after a lost answer the changes are sent again
      this.edits = ok ? withoutSent(this.edits, edits) : {}
      this.loaded = ok ? { express, atStore } : read.lines
      this.saved++
    } else if (read.cart) {
      this.edits = withUnanswered(this.edits, edits)
    }
    if (!ok) void this.toast(message)
    return ok
  }

  bindChange({ line }: CartRow, quantity: number) {
    this.edits = withEdit(this.edits, line, { more: quantity - line.quantity })
  }

  // --- ticks ---

  isTicked({ ids }: CartRow): boolean { return ids.every(id => this.ticked.includes(id)) }

  tick(rows: CartRow[], on = !rows.every(row => this.isTicked(row))) {
    const ids = rows.flatMap(row => row.ids)
    this.ticked = [...this.ticked.filter(id => !ids.includes(id)), ...on ? ids : []]
  }

  getShoppingCartList(index: number) {
    this.isDelivery = index === 1
    this.ticked = []
  }

  // --- edit mode ---

  editShoppingCart() {
    this.editFlag = !this.editFlag
    this.ticked = []
    if (!this.editFlag) void this.save()
  }

  deleteGoods = locked(async () => {
    const gone = this.ticked
    if (!gone.length) return
    for (const line of this.lines[this.tab].filter(({ id }) => gone.includes(id))) this.edits = withEdit(this.edits, line, { more: -line.quantity })
    this.ticked = []
    if (!await this.save()) return
    void this.toast('删除成功')
    await this.getAllGoodsList()
  })

  // --- another store ---

  chooseStoreAddress(storeCode: string) {
    if (!this.editFlag && storeCode !== NO_STORE)
      void this.open('packageMall/pages/selectAddress/selectAddressApp', { mallCartFlag: true, oldStoreCode: storeCode })
  }

  /** Moves lines to another store, if one was chosen in the store picker. */
  private changeStore(): boolean {
    const picked = recordOf<{ storeCode: string, storeName: string, oldStoreCode: string }>(shell.storage.get('chooseStore'))
    shell.storage.remove('chooseStore')
    if (!picked?.storeCode) return false
    const { storeCode, storeName = '', oldStoreCode } = picked
    const store = { storeCode: storeCode.slice(-4), storeName }
    for (const line of this.lines.atStore.filter(line => line.storeCode === String(oldStoreCode))) this.edits = withEdit(this.edits, line, { store })
    return true
  }

  // --- to the checkout ---

  getOrder = held(this, async () => {
    const lines = this.chosen
    if (new Set(lines.map(({ storeCode }) => storeCode).filter(code => code !== NO_STORE)).size > 1) return void this.toast('只能选择同一家门店商品')
    if (!lines.length) return void this.toast('请先勾选商品')
    const refusal = await purse.refuse(this.totalPoint)
    if (refusal) return void this.toast(refusal)
    const { data, message } = await checkSkus(lines)
    if (!data) return void this.toast(message)
    this.settled = settleLines(lines, data)
    if (this.changes.length) this.showChanges = true
    else await this.order()
  })

  /** The button "继续结算". */
  submitOrder = held(this, () => this.order())

  private async order() {
    const order = this.settled.filter(({ quantity }) => quantity > 0).map(({ line, quantity }) => cartOrderLine(line, quantity, buyer.level))
    if (!order.length) return void this.toast('请重新选择商品')
    // saves first: the order removes its lines from the cart, and later changes must not add them again
    if (!await this.save()) return
    this.showChanges = false
    void this.open('packageMall/pages/submitOrder/submitOrder', {
      data: recordText(order),
      cartsId: this.cart!.cartsId,
      noChoosedStoreFlag: false,
      isDelivery: this.isDelivery ? 1 : 0,
    })
  }

  returnMallCart() {
    this.showChanges = false
    void this.reload()
  }

  goToMall() {
    void this.open('packageMall/pages/diyPage/diyPage', { pageType: 2 })
  }
}

async function readLines(shopper: Shopper) {
  const { data: cart, message } = await shopper.readCart()
  return { cart, message, lines: linesOf(cart ?? {}) }
}

/** Loads the cart and the stock of its lines; if the stock is unknown, all lines count as available. */
async function readCart(shopper: Shopper) {
  const read = await readLines(shopper)
  const all = [...read.lines.express, ...read.lines.atStore]
  const [check, refusal] = await Promise.all([all.length ? checkSkus(all) : undefined, buyer.learn(all)])
  return { ...read, check: check?.data ?? [], refusal }
}
