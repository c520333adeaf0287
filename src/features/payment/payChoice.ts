import type { Way } from './payWay'
import type { FriendShipCard } from '@/api/records/purse'
import type { CouponChoice } from '@/features/coupon/couponChoice'
import { getUserInfo, selectCardInfoByMobile } from '@/api'
import { IN_PASSING } from '@/api/endpoint'
import { now } from '@/common/clock'
import { newest } from '@/common/newest'
import { Pager } from '@/common/pager'
import { isSignedIn } from '@/common/session'
import { HIGHEST_BALANCE, purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { CARD_FROZEN } from './payment'
import { isEquityCardPay, paymentApp, paymentApps, PayType } from './payTypes'
import { payWay } from './payWay'

/** fen; a recharge is a multiple of 10 yuan */
const STEP = 1000

/** The recharge that the balance needs to pay an amount. */
function rechargeFor(payable: number, balance: number): number {
  return Math.ceil(Math.max(0, payable - balance) / STEP) * STEP
}

/** What the back end says about paying the order at its present price. */
interface Payable {
  /** fen */
  realTotalMoney: number
  /** 1: can only be paid from the balance */
  consumeType?: number
  /** fen left for a payment app after the chosen friendship card */
  mixedPaymentMoney?: number
  paymentList?: { payId: number }[]
}

/** The fields of a price request that say how the order will be paid. */
export interface PricedFor { payConsumeType: string, topUpAndPlaceAnOrder: boolean }

/** Shown if the price or the way to pay isn't the one that the customer has seen. */
export const CONFIRM = '请确认金额和支付方式'

/** ms in which nobody reads a price */
const UNREAD = 1000

const nothing: Way = { payType: '', payGroupType: '' }

/**
 * How an order is paid: from the balance, after a recharge, with a friendship card, or by a payment app.
 * The page that creates it calls `load()`, `price()` and `ordered()`, and places `PayChoice.vue` and
 * `PayBar.vue`. This class holds the data and the customer's choice; `payWay` decides how to pay.
 */
export class PayChoice extends Model {
  /** fen; undefined until the order has a price */
  totalMoney: number | undefined = undefined
  balanceOnly = false
  mixedPaymentMoney = 0
  paymentList: string[] | undefined = undefined

  /** undefined until known */
  isLogin: boolean | undefined = undefined
  /** nobody is signed in, or no longer: nothing of a member may be shown, since the phone may be in other hands */
  readonly guest = derived(() => this.isLogin === false || !isSignedIn())
  userId: number | string = ''
  /** fen that the member had when the order was placed */
  private had: number | undefined = undefined
  /** a guest, or a member without a balance account */
  private hasNoAccount = false
  /** fen; undefined: unknown */
  readonly balance = derived(() => this.had ?? purse.balance ?? (this.hasNoAccount ? 0 : undefined))
  untold = false
  /** when the customer last tapped to pay although there was no price */
  private unpricedAt = 0
  /** why the customer or his balance couldn't be loaded */
  failure = ''
  private reading = newest()

  equityCards = new Pager<FriendShipCard>(
    page => selectCardInfoByMobile({ zeroIsNull: 1, lykXsdjbj: 0, sort: 'DESC', ...page, isShowModel: true }),
    ({ code, message }) => {
      if (code) void shell.toast(message)
    },
    5,
  )

  /** the list of friendship cards is open */
  choosingCard = false
  /** the friendship card shown on the page */
  selectCardEquityItem: FriendShipCard | undefined = undefined

  /** chosen by the customer, or by the app with the first price */
  private ticked = nothing
  /** what the customer has tapped himself, as far as the last price allowed it; waits for him while nobody is signed in */
  private tapped = nothing
  readonly giftFlag = derived(() => !!this.coupons?.giftFlag)
  private readonly way: Way = derived(() => payWay(this, this.ticked))
  readonly payType = derived(() => this.way.payType)
  readonly payGroupType = derived(() => this.way.payGroupType)
  /** number of the friendship card that pays; empty if none does */
  readonly uniqueId = derived(() => (isEquityCardPay(this.payType) ? (this.selectCardEquityItem?.cardNo ?? '') : ''))
  readonly pricedFor = derived((): PricedFor => ({ payConsumeType: this.payType || PayType.balance, topUpAndPlaceAnOrder: !!this.payGroupType }))

  readonly short = derived(() => this.balance !== undefined && (this.totalMoney ?? 0) > this.balance)
  /** fen to recharge */
  readonly getPrePrice = derived(() => rechargeFor(this.totalMoney ?? 0, this.balance ?? 0))
  /** fen; the balance after that recharge */
  readonly recharged = derived(() => this.getPrePrice + (this.balance ?? 0))
  /** fen to pay now */
  readonly due = derived(() => (this.payGroupType ? this.getPrePrice : this.totalMoney))

  /** fen that a payment app pays after the friendship card; orders don't contain this amount, and the card's balance can change */
  readonly leftToApp = derived(() => (this.uniqueId && paymentApp(this.payType) ? this.mixedPaymentMoney : 0))

  /** the friendship card can't pay alone, and no payment app was chosen for the rest */
  readonly cardShort = derived(() => this.payType === PayType.friendshipCard && this.mixedPaymentMoney > 0)

  /** why the order can't be paid */
  readonly refusal = derived(() => {
    if (!this.payType) return this.giftFlag ? '本单优惠仅限余额支付，不可使用礼品卡' : '请先选择支付类型'
    if (this.cardShort) return '联谊卡余额不足'
    return this.payGroupType && this.recharged >= HIGHEST_BALANCE ? '可得的余额不能大于900' : ''
  })

  /** `changed`: called when another way to pay needs a new price. `fillsUp`: recharges the balance if nothing else may pay. */
  constructor(
    private readonly changed: () => unknown,
    readonly coupons?: CouponChoice,
    readonly fillsUp = false,
  ) {
    super()
  }

  /**
   * Why nothing can be paid, when the customer taps to pay. `unpriced`: why there is no price yet; whoever taps again within
   * a second of that hasn't read the price which has come meanwhile.
   */
  refuse(unpriced = ''): string {
    if (unpriced) {
      this.unpricedAt = now()
      return unpriced
    }
    // he may have recharged the balance elsewhere
    if (this.refusal && this.isLogin) void purse.account.read()
    return this.refusal || (now() - this.unpricedAt < UNREAD ? CONFIRM : '')
  }

  /** Finds out who is signed in and what he can pay with. */
  async load(): Promise<void> {
    const answers = await this.reading(Promise.all([getUserInfo({ ...IN_PASSING }), purse.account.read()]))
    if (!answers) return
    const [user, balance] = answers
    const isGuest = !isSignedIn() || (!!user.data && !user.data.user?.mobile)
    this.hasNoAccount = isGuest || balance.code === 402
    this.untold = balance.ok && this.balance === undefined
    this.failure = !user.data && !isGuest ? user.message : this.balance === undefined && !this.untold ? balance.message : ''
    if (this.failure) return
    // the same customer, whose sign-in has expired or is new: for another one the page opens anew
    if (this.isLogin === isGuest) this.ticked = this.tapped
    this.coupons?.serve(isGuest)
    this.userId = isGuest ? '' : user.data!.user.id!
    this.isLogin = !isGuest
    if (isGuest) {
      this.choosingCard = false
      return this.equityCards.clear()
    }
    void purse.standing.read()
    void this.getEquityCard()
  }

  /** Sets the price of the order. False: it was `asked` for another way to pay than the one that now applies, so a new price is needed. */
  price({ realTotalMoney, consumeType, mixedPaymentMoney, paymentList }: Payable, asked: PricedFor): boolean {
    this.totalMoney = realTotalMoney
    this.balanceOnly = consumeType === 1
    this.mixedPaymentMoney = mixedPaymentMoney ?? 0
    this.paymentList = paymentList?.map(({ payId }) => String(payId))
    this.ticked = this.way
    if (this.isLogin && this.tapped.payType) this.tapped = this.way
    const { payConsumeType, topUpAndPlaceAnOrder } = this.pricedFor
    return payConsumeType === asked.payConsumeType && topUpAndPlaceAnOrder === asked.topUpAndPlaceAnOrder
  }

  /** Loads the friendship cards again; the one shown on the page stays. */
  async getEquityCard(): Promise<void> {
    await this.equityCards.start()
    const { list } = this.equityCards
    this.selectCardEquityItem = list.find(({ cardNo }) => cardNo === this.selectCardEquityItem?.cardNo) ?? this.selectCardEquityItem ?? list[0]
  }

  showSelectEquity(): void {
    this.choosingCard = true
    void this.getEquityCard()
  }

  payTypeChange(payType: string, card?: FriendShipCard): void {
    if (card?.inLineFreezing === 1) return void shell.toast(CARD_FROZEN)
    if (card) {
      // so that a coupon which is still loading doesn't replace the card
      this.coupons?.drop()
      this.choosingCard = false
      this.selectCardEquityItem = card
      this.mixedPaymentMoney = 0
    }
    const app = paymentApp(payType)
    // the payment app pays what the friendship card leaves
    const beside = app && this.uniqueId && this.mixedPaymentMoney && paymentApps[app].besideFriendshipCard
    // in recharge-and-pay, `payType` says how the recharge is paid
    this.tick(beside || payType, app ? this.payGroupType : '')
  }

  /** A tap on the friendship card: pays with it, or no longer. */
  tapCard(): void {
    if (this.payType === PayType.friendshipCard) this.payTypeChange(PayType.balance)
    else this.payTypeChange(PayType.friendshipCard, this.selectCardEquityItem)
  }

  /** There is an order: the screen shows how that is paid, whatever is left of the balance afterwards. */
  ordered(): void {
    this.had = this.balance
  }

  payGroupTypeChange(group: '' | '11'): void {
    // it can't be unticked, as there is no other way to pay
    if (this.balanceOnly && this.payGroupType) return
    this.tick(PayType.alipay, group)
  }

  private tick(payType: string, payGroupType: '' | '11') {
    this.ticked = this.tapped = { payType, payGroupType }
    this.changed()
  }
}
