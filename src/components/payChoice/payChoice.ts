import { getBalance, getUserInfo } from '@/api'
import { toFen } from '@/common/money'
import { newest } from '@/common/newest'
import { PayType } from '@/common/payment'
import { derived, Model } from '@/shell/model'

/** fen; recharges are whole tens of yuan, and the balance stays below 900 yuan */
const STEP = 1000
const HIGHEST_BALANCE = 90000

/** What must be recharged before the balance can pay. */
export function rechargeFor(payable: number, balance: number): number {
  return Math.ceil(Math.max(0, payable - balance) / STEP) * STEP
}

/**
 * How an order is paid: from the balance, after a recharge of what is missing, or by a payment app. A page
 * owns one, tells it what there is to pay, and places `PayChoice.vue` and `PayBar.vue`. What is read here is
 * what the screen shows; a way that the customer has tapped holds as long as it can pay.
 */
export class PayChoice extends Model {
  /** fen; nothing until the order has a price */
  totalMoney: number | undefined = undefined
  /** the order's promotions allow no payment app */
  balanceOnly = false

  /** undefined until that is known */
  isLogin: boolean | undefined = undefined
  /** fen */
  balance = 0
  /** why nobody knows who pays, and what he has */
  failure = ''

  tapped = false
  private fromBalance = true
  private recharges = false
  private app: string = PayType.alipay
  private reading = newest()

  short = derived(() => (this.totalMoney ?? 0) > this.balance)
  /** "11": the payment app recharges what is missing, then the balance pays */
  payGroupType = derived(() => this.recharges && this.short && !this.balanceOnly ? '11' : '')
  payType = derived((): string => {
    if (this.totalMoney === undefined) return ''
    if (this.isLogin && !this.short && (this.fromBalance || this.balanceOnly)) return PayType.balance
    return this.balanceOnly ? '' : this.app
  })

  /** fen; what is to be recharged, and what is to be paid now */
  getPrePrice = derived(() => rechargeFor(this.totalMoney ?? 0, this.balance))
  due = derived(() => this.payGroupType ? this.getPrePrice : this.totalMoney)

  /** why the order can't be paid as it stands */
  refusal = derived(() => {
    if (!this.payType) return '请先选择支付类型'
    return this.payGroupType && this.getPrePrice + this.balance >= HIGHEST_BALANCE ? '可得的余额不能大于900' : ''
  })

  /** `changed`: the order may cost something else when it is paid another way */
  constructor(private readonly changed: () => unknown) { super() }

  /** Finds out who pays and what he has. */
  async load(): Promise<void> {
    const answers = await this.reading(Promise.all([getUserInfo({ isShowModel: true, isJump: false }), getBalance({ isJump: false })]))
    if (!answers) return
    const [user, balance] = answers
    const isGuest = [401, 4404].includes(Number(user.code)) || (!!user.data && !user.data.user?.mobile)
    // 402: a member without a balance account
    const known = isGuest || balance.data || Number(balance.code) === 402
    this.failure = !user.data && !isGuest ? user.message : known ? '' : balance.message
    if (this.failure) return
    this.isLogin = !isGuest
    this.balance = toFen(balance.data?.balance)
  }

  payTypeChange(payType: string): void {
    this.tapped = true
    if (payType !== PayType.balance) this.app = payType
    // within recharge-and-pay it is the recharge that is paid another way
    if (!this.payGroupType) Object.assign(this, { recharges: false, fromBalance: payType === PayType.balance })
    this.changed()
  }

  payGroupTypeChange(group: '' | '11'): void {
    this.tapped = true
    this.recharges = this.fromBalance = group === '11'
    this.app = PayType.alipay
    this.changed()
  }
}
