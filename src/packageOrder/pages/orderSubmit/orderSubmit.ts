import type { OrderTypeCode } from '@/common/orderType'
import type { Query, QueryInput } from '@/shell'
import { IN_PASSING } from '@/api/endpoint'
import { getGiftCardUsableTypeList } from '@/api/giftCard'
import { now } from '@/common/clock'
import { newest } from '@/common/newest'
import { setOrderType } from '@/common/orderType'
import { isSoldOut } from '@/common/stock'
import { CouponChoice } from '@/features/coupon/couponChoice'
import { PayChoice } from '@/features/payment/payChoice'
import { MENU } from '@/features/store/nearestStore'
import { ABSENCE } from '@/features/store/store'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { Activity } from './activity'
import { Entry } from './entry'
import { Placing } from './placing'
import { OrderPrice } from './price'
import { Receiver } from './receiver'
import { Slots } from './slots'

/** The checkout of the stores. Each part of it is a class of its own; this page connects them. */
export class OrderSubmit extends Page {
  leadsTo = ['packageOrder/pages/orderDetail/orderDetail'] as const

  entry = new Entry(this)
  activity = new Activity(this, this.entry, () => {
    this.coupons.dropCoupon()
    void this.update()
  })

  receiver = new Receiver(this, this.entry)
  slots = new Slots(this, this.entry)
  coupons = new CouponChoice(this, {
    coupons: () => this.price.getCoupons(),
    giftCards: () => getGiftCardUsableTypeList({ listInput: this.entry.goodsCart.map(({ activityId: id, groupType: type }) => ({ id, type })), ...IN_PASSING }),
    kind: 'store',
  }, () => this.update())

  pay = new PayChoice(() => this.update(), this.coupons)
  price: OrderPrice = new OrderPrice(this, this.entry, this.pay, this.coupons)
  placing = new Placing(this)

  mobile = ''
  mobileRefused = false
  remarks = ''

  /** why the order has no valid price; `load` tries again */
  readonly failure = derived(() => this.entry.failure || this.pay.failure || this.price.failure)

  /** the order has no valid price yet */
  get pending(): boolean {
    const { price, coupons, entry } = this
    return !this.failure && (price.pending || coupons.pending || !price.preview || !entry.shopInfo.storeCode)
  }

  private loading = newest()
  private leftAt = Infinity

  onLoad(query: Query) {
    globalData.orderSubmitEndFlg = false
    this.entry.read(query)
  }

  onShow() {
    if (now() - this.leftAt > ABSENCE) this.entry.distance = ''
    void this.receiver.load()
    // not while an order is being placed, which may have used up coupons already
    if (!globalData.orderSubmitEndFlg && !this.held) return this.load()
  }

  onHide() {
    this.leftAt = now()
    this.pay.choosingCard = false
  }

  onSignedIn() { return this.onShow() }

  /** Loads all that the price depends on: goods, customer and store, and then the price. */
  async load(): Promise<void> {
    const failure = await this.loading(this.prepare())
    // it was asked for again meanwhile
    if (failure === undefined) return
    if (failure) return this.refuse(failure)
    await this.priced(this.price.amountCalculation())
  }

  /** Loads goods and customer. Returns why that has failed, or "". */
  private async prepare(): Promise<string> {
    if (!await this.entry.loadGoods()) return this.entry.failure
    this.activity.compareGetShowData()
    await this.pay.load()
    return this.pay.failure
  }

  /** Prices the order again after a change on the page. */
  update(): Promise<void> { return this.priced(this.price.getPageInfo()) }

  private async priced(pricing: Promise<void>): Promise<void> {
    void this.loadStore()
    const before = this.price.preview?.phone
    await pricing
    // keeps a number that the customer has typed
    if (!this.mobile || this.mobile === before) this.mobile = this.price.preview?.phone ?? ''
    if (this.price.failure) this.refuse(this.price.failure)
  }

  /** Loads the store and its times again, since it may have closed. */
  private async loadStore() {
    await this.entry.loadStore()
    await this.slots._onGetTime()
  }

  orderTypeChange(orderType: OrderTypeCode) {
    this.entry.orderType = orderType
    void this.slots._onGetTime()
  }

  selectMore() { void this.back() }

  /** Shows a refusal of the back end, with a way to go on. */
  refuse(message: string) {
    if (isSoldOut(message)) return void this.offerMenu(message)
    if (message === '内部员工暂不支持参与本次活动') {
      const below = shell.pages().at(-2)?.page as { isBlackListClearCart?: boolean } | undefined
      if (below) below.isBlackListClearCart = true
    }
    void this.toast(message)
  }

  private async offerMenu(message: string) {
    if (await this.modal({ content: `${message}，请重新选购`, cancelText: '暂不处理', confirmText: '重新选择' })) await this.toMenu({ indexFlag: 3, tipsIndex: 9 })
  }

  /** Opens the menu, where the customer can change his cart. */
  toMenu(query?: QueryInput): Promise<void> {
    setOrderType(this.entry.orderType)
    return this.open(MENU, { shopSn: this.entry.shopSn, ...query })
  }
}
