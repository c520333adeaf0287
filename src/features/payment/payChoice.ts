import type { Way } from './payWay'
import type { FriendShipCard } from '@/api/records/purse'
import type { CouponChoice } from '@/features/coupon/couponChoice'
import { getUserInfo, selectCardInfoByMobile } from '@/api'
import { IN_PASSING } from '@/api/endpoint'
import { newest } from '@/common/newest'
import { Pager } from '@/common/pager'
import { isSignedIn } from '@/common/session'
import { HIGHEST_BALANCE, purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { CARD_FROZEN, isEquityCardPay, paymentApp, paymentApps, PayType } from './payment'
import { payWay } from './payWay'

/** fen; recharges are whole tens of yuan */
const STEP = 1000

/** What must be recharged before the balance can pay. */
function rechargeFor(payable: number, balance: number): number {
  return Math.ceil(Math.max(0, payable - balance) / STEP) * STEP
}

/** What the back end says of the ways to pay an order as it stands. */
interface Payable {
  /** fen */
  realTotalMoney: number
  /** 1: the order's promotions allow no payment app */
  consumeType?: number
  /** fen that the chosen friendship card leaves to a payment app */
  mixedPaymentMoney?: number
  paymentList?: { payId: number }[]
}

/** How a request about the price says that the order is going to be paid. */
export interface PricedFor { payConsumeType: string, topUpAndPlaceAnOrder: boolean }

const nothing: Way = { payType: '', payGroupType: '' }

/**
 * How an order is paid: from the balance, after a recharge of what is missing, with a friendship card, or
 * by a payment app. A page owns one, tells it what there is to pay, and places `PayChoice.vue` and
 * `PayBar.vue`. It keeps what was read and what is ticked; `payWay` makes the way to pay of it.
 */
export class PayChoice extends Model {
  /** fen; nothing until the order has a price */
  totalMoney: number | undefined = undefined
  balanceOnly = false
  mixedPaymentMoney = 0
  paymentList: string[] | undefined = undefined

  /** undefined until that is known */
  isLogin: boolean | undefined = undefined
  userId: number | string = ''
  /** a guest, or a member without a balance account */
  private hasNoAccount = false
  /** fen; undefined: nobody knows */
  readonly balance = derived(() => purse.balance ?? (this.hasNoAccount ? 0 : undefined))
  untold = false
  /** why nobody knows who pays, and what he has */
  failure = ''
  private reading = newest()

  equityCards = new Pager<FriendShipCard>(page => selectCardInfoByMobile({ zeroIsNull: 1, lykXsdjbj: 0, sort: 'DESC', ...page, isShowModel: true }), ({ code, message }) => { if (code) void shell.toast(message) }, 5)
  /** the list of them is open */
  choosingCard = false
  /** the friendship card on the page */
  selectCardEquityItem: FriendShipCard | undefined = undefined

  /** by the customer, or by the first price */
  private ticked = nothing
  readonly giftFlag = derived(() => !!this.coupons?.giftFlag)
  private readonly way: Way = derived(() => payWay(this, this.ticked))
  readonly payType = derived(() => this.way.payType)
  readonly payGroupType = derived(() => this.way.payGroupType)
  /** number of the friendship card that pays */
  readonly uniqueId = derived(() => isEquityCardPay(this.payType) ? this.selectCardEquityItem?.cardNo ?? '' : '')
  readonly pricedFor = derived((): PricedFor => ({ payConsumeType: this.payType || PayType.balance, topUpAndPlaceAnOrder: !!this.payGroupType }))

  readonly short = derived(() => this.balance !== undefined && (this.totalMoney ?? 0) > this.balance)
  /** fen; what is to be recharged, what the balance comes to then, and what is to be paid now */
  readonly getPrePrice = derived(() => rechargeFor(this.totalMoney ?? 0, this.balance ?? 0))
  readonly recharged = derived(() => this.getPrePrice + (this.balance ?? 0))
  readonly due = derived(() => this.payGroupType ? this.getPrePrice : this.totalMoney)

  /** fen that the friendship card leaves to an app; no order names them, and the card may have paid elsewhere since */
  readonly leftToApp = derived(() => this.uniqueId && paymentApp(this.payType) ? this.mixedPaymentMoney : 0)

  /** the friendship card can't pay alone, and nothing else was added */
  readonly cardShort = derived(() => this.payType === PayType.friendshipCard && this.mixedPaymentMoney > 0)

  /** why the order can't be paid as it stands */
  readonly refusal = derived(() => {
    if (!this.payType) return this.giftFlag ? '本单优惠仅限余额支付，不可使用礼品卡' : '请先选择支付类型'
    if (this.cardShort) return '联谊卡余额不足'
    return this.payGroupType && this.recharged >= HIGHEST_BALANCE ? '可得的余额不能大于900' : ''
  })

  /** `changed`: the order may cost something else when it is paid another way. `coupons`: what else the order uses. `fillsUp`: where only the balance may pay, what it lacks is recharged. */
  constructor(private readonly changed: () => unknown, readonly coupons?: CouponChoice, readonly fillsUp = false) { super() }

  /** The same at a tap. Who has topped up at a counter meanwhile can pay at the next one. */
  refuse(): string {
    if (this.refusal && this.isLogin) void purse.account.read()
    return this.refusal
  }

  /** Finds out who pays and what he has. */
  async load(): Promise<void> {
    const answers = await this.reading(Promise.all([getUserInfo({ ...IN_PASSING }), purse.account.read()]))
    if (!answers) return
    const [user, balance] = answers
    const isGuest = !isSignedIn() || (!!user.data && !user.data.user?.mobile)
    this.hasNoAccount = isGuest || balance.code === 402
    this.untold = balance.ok && this.balance === undefined
    this.failure = !user.data && !isGuest ? user.message : this.balance === undefined && !this.untold ? balance.message : ''
    if (this.failure) return
    this.belongsTo(isGuest ? '' : user.data!.user.id!)
    this.isLogin = !isGuest
    if (!this.isLogin) return
    void purse.standing.read()
    void this.getEquityCard()
  }

  /** What was chosen before a sign-in is nothing for whoever pays now. */
  private belongsTo(userId: number | string) {
    if (this.isLogin !== undefined && this.userId !== userId) {
      this.coupons?.clear()
      this.equityCards.clear()
      this.selectCardEquityItem = undefined
      this.ticked = nothing
    }
    this.userId = userId
  }

  /** Takes over what the order costs, and how it may be paid. False: so it isn't paid in the way that was `asked` for, and needs another price. */
  price({ realTotalMoney, consumeType, mixedPaymentMoney, paymentList }: Payable, asked: PricedFor): boolean {
    this.totalMoney = realTotalMoney
    this.balanceOnly = consumeType === 1
    this.mixedPaymentMoney = mixedPaymentMoney ?? 0
    this.paymentList = paymentList?.map(({ payId }) => String(payId))
    this.ticked = this.way
    const { payConsumeType, topUpAndPlaceAnOrder } = this.pricedFor
    return payConsumeType === asked.payConsumeType && topUpAndPlaceAnOrder === asked.topUpAndPlaceAnOrder
  }

  /** The first friendship cards, anew; the one on the page stays there. */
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
      // a coupon that is still being looked for doesn't take the place of the card
      this.coupons?.drop()
      this.choosingCard = false
      this.selectCardEquityItem = card
      this.mixedPaymentMoney = 0
    }
    const app = paymentApp(payType)
    // a friendship card that doesn't hold enough leaves the rest to the app
    const beside = app && this.uniqueId && this.mixedPaymentMoney && paymentApps[app].besideFriendshipCard
    // within recharge-and-pay it is the recharge that is paid another way
    this.tick(beside || payType, app ? this.payGroupType : '')
  }

  /** The friendship card on the page pays; another tap lets go of it. */
  tapCard(): void {
    if (this.payType === PayType.friendshipCard) this.payTypeChange(PayType.balance)
    else this.payTypeChange(PayType.friendshipCard, this.selectCardEquityItem)
  }

  payGroupTypeChange(group: '' | '11'): void {
    // it is the only way there is
    if (this.balanceOnly && this.payGroupType) return
    this.tick(PayType.alipay, group)
  }

  private tick(payType: string, payGroupType: '' | '11') {
    this.ticked = { payType, payGroupType }
    this.changed()
  }
}
