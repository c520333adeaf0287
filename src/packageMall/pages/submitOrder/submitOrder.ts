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

/** ms for which the message "nothing to order" shows */
const EMPTY = 3000

/** The checkout of the mall. Each part of it is a class of its own; this page connects them. */
export class SubmitOrder extends Page {
  leadsTo = ['packageMall/pages/orderDetail/orderDetail'] as const

  entry = new Entry()
  plan = new Plan(this, this.entry)
  receiver = new Receiver(this, this.entry, this.plan)
  coupons = new CouponChoice(
    this,
    {
      coupons: () => this.price.getCoupons(),
      // gift cards can't pay for packs of coupons
      giftCards: async () =>
        this.entry.selectShopFlag ? getGiftCardUsableTypeList({ ...USUAL, ...IN_PASSING, listInput: [] }) : { ok: true, code: 200, message: '', data: [] },
      kind: 'mall',
    },
    () => this.update(),
  )

  pay = new PayChoice(() => this.payWay(), this.coupons, true)
  price: Price = new Price(this, this.entry, this.receiver, this.pay, this.coupons)
  placing: Placing = new Placing(this)

  remarks = ''

  private loading = newest()
  private isLoading = false

  /** why the order has no valid price; `load` tries again */
  readonly failure = derived(() => this.plan.failure || this.receiver.failure || this.pay.failure || this.price.failure)

  /** the order has no valid price yet, although it is known where it goes */
  get pending(): boolean {
    const { price, coupons, receiver } = this
    return !this.failure && !receiver.refusal && (price.pending || coupons.pending || !price.preview)
  }

  onLoad(query: Query) {
    // a link to join a group: the goods are chosen on their own page first
    const group = query.data ? undefined : query.toClubOrderSubmitObj
    if (group) return void this.redirect('packageMall/pages/goodsDetail/goodsDetail', { toClubDetailObj: group })
    this.entry.read(query)
    this.receiver.begin()
    // deletes choices that other orders have left; those for this order are in the query
    shell.storage.remove('deliveryAddress')
    shell.storage.remove('orderChooseStore')
  }

  onShow() {
    // keeps the page as it is once the order is placed or being placed
    if (this.placing.orderNo || this.held || !this.entry.goodsList.length) return
    this.receiver.takeChoice()
    return this.load()
  }

  onHide() {
    this.pay.choosingCard = false
  }

  onSignedIn() {
    return this.onShow()
  }

  goToMall() {
    void this.open('packageMall/pages/diyPage/diyPage', { pageType: 2 })
  }

  /** Loads all that the price depends on: address or store, the customer, and then the price. */
  async load(): Promise<void> {
    // the last price was for another address, store or customer
    this.price.outdate()
    this.isLoading = true
    if (!(await this.loading(Promise.all([this.plan.load(), this.receiver.load(), this.pay.load()])))) return
    this.isLoading = false
    if (!this.pay.isLogin) this.receiver.forgetMobile(this.price.preview?.phone)
    const failure = this.plan.failure || this.receiver.failure || this.pay.failure
    if (failure) return void this.toast(failure)
    await this.priced(() => this.price.amountCalculation())
  }

  /** Called when the customer has chosen another way to pay; also reminds him that a store is missing. */
  private payWay(): Promise<void> {
    if (!this.entry.isDelivery && this.receiver.refusal) void this.toast(this.receiver.refusal)
    return this.update()
  }

  /** Prices the order again after a change on the page; not while it loads, since it is priced after that. */
  async update(): Promise<void> {
    if (!this.isLoading) await this.priced(() => this.price.preCreateOrder())
  }

  private async priced(pricing: () => Promise<void>): Promise<void> {
    if (this.placing.orderNo) return
    // without an address there is no price, as the freight is unknown
    if (this.entry.isDelivery && !this.receiver.deliveryAddress.id) return void (this.price.failure = '')
    await pricing()
    const { failure } = this.price
    if (!failure) return
    if (failure !== '预创建订单商品不能为空!') return void this.toast(failure)
    void this.toast(failure, { duration: EMPTY })
    this.after(EMPTY, () => this.back())
  }
}
