import type { FriendShipCard } from '@/api/records/purse'
import type { CouponChoice } from '@/components/couponChoice/couponChoice'
import { getBalance, getUserInfo, selectCardInfoByMobile } from '@/api'
import { toFen } from '@/common/money'
import { newest } from '@/common/newest'
import { Pager } from '@/common/pager'
import { PayType } from '@/common/payment'
import { wantsSignIn } from '@/common/session'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** fen; recharges are whole tens of yuan, and the balance stays below 900 yuan */
const STEP = 1000
const HIGHEST_BALANCE = 90000

/** What must be recharged before the balance can pay. */
function rechargeFor(payable: number, balance: number): number {
  return Math.ceil(Math.max(0, payable - balance) / STEP) * STEP
}

/** A friendship card that doesn't hold enough leaves the rest to a payment app. */
const combined: Record<string, string> = { [PayType.wechat]: PayType.friendshipCardWechat, [PayType.alipay]: PayType.friendshipCardAlipay }

/** What the back end says of the ways to pay an order as it stands. */
interface Payable {
  /** fen */
  realTotalMoney: number | string
  /** 1: the order's promotions allow no payment app */
  consumeType?: number | string
  /** fen that the chosen friendship card leaves to a payment app */
  mixedPaymentMoney?: number | string
  paymentList?: { payId: number | string }[]
}

/**
 * How an order is paid: from the balance, after a recharge of what is missing, with a friendship card, or
 * by a payment app. A page owns one, tells it what there is to pay, and places `PayChoice.vue` and
 * `PayBar.vue`. What is read here is what the screen shows; a way that the customer has tapped holds as
 * long as it can pay.
 */
export class PayChoice extends Model {
  /** fen; nothing until the order has a price */
  totalMoney: number | undefined = undefined
  balanceOnly = false
  mixedPaymentMoney = 0
  private paymentList: string[] | undefined = undefined

  /** undefined until that is known */
  isLogin: boolean | undefined = undefined
  userId: number | string = ''
  /** fen */
  balance = 0
  /** why nobody knows who pays, and what he has */
  failure = ''

  tapped = false
  private fromBalance = true
  private recharges = false
  private app: string = PayType.alipay
  private reading = newest()

  equityCards = new Pager<FriendShipCard>(page => selectCardInfoByMobile({ zeroIsNull: 1, lykXsdjbj: 0, sort: 'DESC', ...page, isShowModel: true }), ({ code, message }) => { if (code) void shell.toast(message) }, 5)
  /** the list of them is open */
  choosingCard = false
  /** the friendship card on the page, and whether it pays, alone or with the app */
  selectCardEquityItem: FriendShipCard | undefined = undefined
  private cardPays = false
  private withApp = false
  /** friendship cards may pay */
  takesCards = derived(() => !this.balanceOnly || !this.fillsUp)
  /** number of the friendship card that pays; coupons and gift cards exclude it */
  uniqueId = derived(() => this.cardPays && this.takesCards && !this.coupons?.selectCouponNo.length && !this.coupons?.giftFlag ? this.selectCardEquityItem?.cardNo ?? '' : '')

  short = derived(() => (this.totalMoney ?? 0) > this.balance)
  /** "11": the payment app recharges what is missing, then the balance pays */
  payGroupType = derived(() => this.short && (this.balanceOnly ? this.fillsUp : this.recharges) && !this.uniqueId && !this.coupons?.giftFlag ? '11' : '')
  payType = derived((): string => {
    if (this.totalMoney === undefined && !this.tapped) return ''
    // the app isn't asked for what the card can pay by now
    if (this.uniqueId) return this.withApp && this.mixedPaymentMoney && (this.paymentList?.includes(combined[this.app]!) ?? true) ? combined[this.app]! : PayType.friendshipCard
    // a payment app pays what a gift card leaves
    if (this.coupons?.giftFlag) return this.balanceOnly && this.totalMoney ? '' : this.app
    if (this.isLogin && !this.short && (this.fromBalance || this.balanceOnly)) return PayType.balance
    return this.balanceOnly && !this.payGroupType ? '' : this.app
  })

  /** fen; what is to be recharged, and what is to be paid now */
  getPrePrice = derived(() => rechargeFor(this.totalMoney ?? 0, this.balance))
  due = derived(() => this.payGroupType ? this.getPrePrice : this.totalMoney)

  /** the friendship card can't pay alone, and nothing else was added */
  cardShort = derived(() => this.payType === PayType.friendshipCard && this.mixedPaymentMoney > 0)

  /** why the order can't be paid as it stands */
  refusal = derived(() => {
    if (!this.payType) return this.coupons?.giftFlag ? '本单优惠仅限余额支付，不可使用礼品卡' : '请先选择支付类型'
    if (this.cardShort) return '联谊卡余额不足'
    return this.payGroupType && this.getPrePrice + this.balance >= HIGHEST_BALANCE ? '可得的余额不能大于900' : ''
  })

  /** `changed`: the order may cost something else when it is paid another way. `coupons`: what else the order uses. `fillsUp`: where only the balance may pay, what it lacks is recharged. */
  constructor(private readonly changed: () => unknown, readonly coupons?: CouponChoice, readonly fillsUp = false) { super() }

  /** Finds out who pays and what he has. */
  async load(): Promise<void> {
    const answers = await this.reading(Promise.all([getUserInfo({ isShowModel: true, isJump: false }), getBalance({ isJump: false })]))
    if (!answers) return
    const [user, balance] = answers
    const isGuest = wantsSignIn(user) || (!!user.data && !user.data.user?.mobile)
    // 402: a member without a balance account
    const known = isGuest || balance.data || Number(balance.code) === 402
    this.failure = !user.data && !isGuest ? user.message : known ? '' : balance.message
    if (this.failure) return
    this.isLogin = !isGuest
    this.balance = toFen(balance.data?.balance)
    this.belongsTo(isGuest ? '' : user.data!.user!.id)
    if (this.isLogin) void this.getEquityCard()
  }

  /** What one member has chosen is nothing for the next. */
  private belongsTo(userId: number | string) {
    if (this.userId && this.userId !== userId) {
      this.coupons?.clear()
      this.equityCards.clear()
      Object.assign(this, { selectCardEquityItem: undefined, cardPays: false })
    }
    this.userId = userId
  }

  /** Takes over what the order costs now, and how it may be paid. */
  price({ realTotalMoney, consumeType, mixedPaymentMoney, paymentList }: Payable): void {
    this.totalMoney = Number(realTotalMoney)
    this.balanceOnly = Number(consumeType) === 1
    this.mixedPaymentMoney = Number(mixedPaymentMoney ?? 0)
    this.paymentList = paymentList?.map(({ payId }) => String(payId))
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
    this.tapped = true
    if (card) {
      Object.assign(this, { selectCardEquityItem: card, cardPays: true, withApp: false, recharges: false })
      return void this.changed()
    }
    if (payType !== PayType.balance) this.app = payType
    if (this.uniqueId && this.mixedPaymentMoney && payType !== PayType.balance) {
      this.withApp = true
    } else if (!this.payGroupType) {
      // within recharge-and-pay it is the recharge that is paid another way
      Object.assign(this, { recharges: false, cardPays: false, fromBalance: payType === PayType.balance })
    }
    this.changed()
  }

  /** The friendship card on the page pays; another tap lets go of it. */
  tapCard(): void {
    if (this.payType === PayType.friendshipCard) this.payTypeChange(PayType.balance)
    else this.payTypeChange(PayType.friendshipCard, this.selectCardEquityItem)
  }

  payGroupTypeChange(group: '' | '11'): void {
    // it is the only way there is
    if (this.balanceOnly && this.payGroupType) return
    this.tapped = true
    this.recharges = this.fromBalance = group === '11'
    this.cardPays = false
    this.app = PayType.alipay
    this.changed()
  }
}
