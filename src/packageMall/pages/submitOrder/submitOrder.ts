import type { Query } from '@/shell'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { getGiftCardUsableTypeList } from '@/api/giftCard'
import { newest } from '@/common/newest'
import { CouponChoice } from '@/features/coupon/couponChoice'
import { PayChoice } from '@/features/payment/payChoice'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { Entry } from './entry'
import { Placing } from './placing'
import { Plan } from './plan'
import { Price } from './price'
import { Receiver } from './receiver'

/** ms for which the customer can read that there is nothing to order */
const EMPTY = 3000

/** Turns goods of the mall into a priced and paid order. Each part answers one question; the page brings them together. */
export class SubmitOrder extends Page {
  leadsTo = ['packageMall/pages/orderDetail/orderDetail'] as const

  entry = new Entry()
  plan = new Plan(this, this.entry)
  receiver = new Receiver(this, this.entry, this.plan)
  coupons = new CouponChoice(this, {
    coupons: () => this.price.getCoupons(),
    // they don't pay for packs of coupons
    giftCards: async () => this.entry.selectShopFlag ? getGiftCardUsableTypeList({ ...USUAL, ...IN_PASSING, listInput: [] }) : { ok: true, code: 200, message: '', data: [] },
    handedOver: ['couponIdToUseMall', 'couponBillNoToUseMall'],
  }, () => this.update())

  pay = new PayChoice(() => this.payWay(), this.coupons, true)
  price: Price = new Price(this, this.entry, this.receiver, this.pay, this.coupons)
  placing: Placing = new Placing(this)

  remarks = ''

  private loading = newest()
  private isLoading = false

  /** why the order has no price that holds; `load` is the way out */
  readonly failure = derived(() => this.plan.failure || this.receiver.failure || this.pay.failure || this.price.failure)

  onLoad(query: Query) {
    // a place in somebody's group: what is to be bought there is chosen on the page of the goods
    const group = query.data ? undefined : query.toClubOrderSubmitObj
    if (group) return void this.redirect('packageMall/pages/goodsDetail/goodsDetail', { toClubDetailObj: group })
    this.entry.read(query)
    this.receiver.begin()
    // chosen for something else, and never taken; what was chosen for this order stands in the query
    shell.storage.remove('deliveryAddress')
    shell.storage.remove('orderChooseStore')
  }

  onShow() {
    // an order that was placed stays as it is, and so does one that is being placed
    if (this.placing.orderNo || this.held || !this.entry.goodsList.length) return
    this.receiver.takeChoice()
    return this.load()
  }

  onHide() { this.pay.choosingCard = false }

  onSignedIn() { return this.onShow() }

  goToMall() { void this.open('packageMall/pages/diyPage/diyPage', { pageType: 2 }) }

  /** Finds out all that decides what the order costs: where it goes, who pays, the price. */
  async load(): Promise<void> {
    // the last price was for another address, store or purse
    this.price.outdate()
    this.isLoading = true
    if (!await this.loading(Promise.all([this.plan.load(), this.receiver.load(), this.pay.load()]))) return
    this.isLoading = false
    const failure = this.plan.failure || this.receiver.failure || this.pay.failure
    if (failure) return void this.toast(failure)
    await this.priced(() => this.price.amountCalculation())
  }

  /** The way to pay was tapped; it holds, but nothing can be paid before there is a store. */
  private payWay(): Promise<void> {
    if (!this.entry.isDelivery && this.receiver.refusal) void this.toast(this.receiver.refusal)
    return this.update()
  }

  /** Another choice on the page may change the price. What is being loaded will be priced with it. */
  async update(): Promise<void> {
    if (!this.isLoading) await this.priced(() => this.price.preCreateOrder())
  }

  private async priced(pricing: () => Promise<void>): Promise<void> {
    if (this.placing.orderNo) return
    // without an address nobody knows what sending it costs
    if (this.entry.isDelivery && !this.receiver.deliveryAddress.id) return void (this.price.failure = '')
    await pricing()
    const { failure } = this.price
    if (!failure) return
    if (failure !== '预创建订单商品不能为空!') return void this.toast(failure)
    void this.toast(failure, { duration: EMPTY })
    this.after(EMPTY, () => this.back())
  }
}
