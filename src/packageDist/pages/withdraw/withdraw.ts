import type { WithdrawCost } from '@/api/records/invitation'
import type { UserSummary } from '@/api/records/member'
import type { ApiResponse } from '@/api/types'
import type { Query } from '@/shell'
import { getUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { tidied } from '@/api/numbers'
import { forMember, hasDecided } from '@/api/request'
import { countDown } from '@/common/countDown'
import { held, locked } from '@/common/locked'
import { toFen, yuanText } from '@/common/money'
import { newest } from '@/common/newest'
import { recordOf } from '@/common/query'
import { JAVA_HTTP_REQUEST_URL } from '@/config'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { amountFault } from './amount'

/** digits of the code that confirms a withdrawal */
export const CODE_LENGTH = 4

/** An answer about distributors. Without `success` it is unknown whether the request was carried out. */
interface Reply<T> { success?: boolean, message?: string, data?: T }

/** Pays out a distributor's earnings. */
export class Withdraw extends Page {
  private token = ''
  /** fen; NaN if the site has sent something else */
  settledAmount = 0
  /** yuan, as typed */
  value = ''
  userInfo: NonNullable<UserSummary['user']> | undefined = undefined
  remark = ''

  asking = false
  /** fen */
  private amount = 0
  /** the cost of the withdrawal; without it no code can be typed, so that the customer sees the cost first */
  costData: WithdrawCost | undefined = undefined
  calculating = false
  private costing = newest()
  code = ''
  codeSent = false
  /** a code was requested, and no answer has come yet */
  sending = false
  /** seconds until a new code can be requested */
  count = 0
  /** a withdrawal that was refused here; the phone may have sent it twice, so that the first one was paid */
  private refused: { amount: number, settledAmount: number } | undefined = undefined

  readonly mobile = derived(() => {
    const stored = (shell.storage.get('userInfoData') || undefined)?.mobile
    return stored ? `尾号${stored.slice(-4)}` : this.userInfo?.mobile ?? '您'
  })

  onLoad({ token = '', settledAmount }: Query) {
    this.token = token
    this.settledAmount = settledAmount === 'undefined' ? 0 : Math.round(Number(settledAmount ?? 0))
  }

  async onShow() {
    void this.loadRemark()
    const { data } = await getUserInfo({ ...USUAL, ...IN_PASSING })
    if (data?.user?.mobile) this.userInfo = data.user
    else void this.toast('获取用户信息失败')
  }

  /** Sends a request with the distributors' token, which `api/endpoint.ts` can't do. */
  private async ask<T>(path: string, data: object): Promise<Reply<T>> {
    const asked = shell.request({ url: `${JAVA_HTTP_REQUEST_URL()}/corvel/api/${path}`, method: 'POST', headers: { token: this.token }, data, timeout: 30000 })
    const answer = await forMember(asked).catch(() => undefined)
    const told = answer?.data as ApiResponse | undefined
    // ignores an answer of a broken or busy server, even if it says something about success
    return told && typeof told === 'object' && answer!.status < 500 && (told.success || hasDecided({ ...told, code: 500 })) ? tidied(told) : {}
  }

  private async loadRemark() {
    const { success, data } = await this.ask<{ value?: string }>('distConfig/queryDistBasisConfig', { type: 2 })
    if (success) this.remark = recordOf<{ remark: string }>(data?.value)?.remark ?? ''
    else void this.toast('查询提现说明异常')
  }

  /** The button "提现": fixes the amount, shows the cost and sends a code. */
  confirm = held(this, async () => {
    const fault = amountFault(this.value, this.settledAmount)
    if (fault) return this.toast(fault)
    if (!await this.mayGoOn()) return
    this.amount = toFen(this.value)
    this.costData = undefined
    this.code = ''
    this.codeSent = false
    this.asking = true
    void this.loadCost()
    void this.sendCode()
  })

  /** The last withdrawal may still be paid, unless the earnings have already fallen by it. In that case the customer decides. */
  private async mayGoOn(): Promise<boolean | undefined> {
    const sent = this.refused ?? shell.storage.get('sentWithdrawal')
    if (!sent) return true
    if (this.settledAmount <= sent.settledAmount - sent.amount) {
      shell.storage.remove('sentWithdrawal')
      return true
    }
    const goesOn = await this.modal({
      title: '上一笔提现可能已经成功',
      content: `¥${yuanText(sent.amount)}可能已经提现或仍在处理中，再次提现可能会重复。`,
      cancelText: '查看收益',
      confirmText: '继续提现',
    })
    if (goesOn) this.refused = undefined
    if (goesOn === false) void this.leave()
    return goesOn
  }

  close() { this.asking = false }

  async loadCost() {
    this.calculating = true
    const answer = await this.costing(this.ask<WithdrawCost>('withdrawCheck/computeTaxAndHandlingFee', { amount: this.amount }))
    if (!answer) return
    this.calculating = false
    if (answer.success && answer.data) this.costData = answer.data
    else void this.toast('查询手续费、税费异常')
  }

  sendCode = locked(async () => {
    this.sending = true
    const { success } = await this.ask('withdrawCheck/sendWithdrawVerifyCode', {})
    this.sending = false
    if (!success) return this.toast('获取验证码失败')
    this.codeSent = true
    if (!this.count) countDown(this, 60, left => { this.count = Math.max(left, 0) })
  }, 0)

  /** The button "重新获取". Asks again about the refused withdrawal, since only a new code could pay it twice. */
  async renewCode() {
    if (!this.refused || await this.mayGoOn()) await this.sendCode()
  }

  type(text: string) {
    this.code = text.slice(0, CODE_LENGTH)
    if (this.code.length < CODE_LENGTH) return
    const captcha = this.code
    this.code = ''
    void this.submit(captcha)
  }

  private submit = held(this, (captcha: string) => {
    const lift = shell.block('提现中...')
    return this.withdraw(captcha).finally(lift)
  })

  private async withdraw(captcha: string) {
    const { amount } = this
    const { handlingFee, taxes } = this.costData!
    const before = shell.storage.get('sentWithdrawal') || undefined
    shell.storage.set('sentWithdrawal', { amount, settledAmount: this.settledAmount })
    const { success, message } = await this.ask('withdrawCheck/checkWithdrawVerifyCode', { amount, handlingFee, taxes, withdrawType: 0, captcha })
    // a refusal doesn't say whether an earlier withdrawal was paid
    if (typeof success === 'boolean') shell.storage.set('sentWithdrawal', success ? undefined : before)
    if (success === false) {
      this.refused = { amount, settledAmount: this.settledAmount }
      void this.toast(message || '提现失败')
      // the cost may have changed
      void this.loadCost()
      return
    }
    this.value = ''
    this.asking = false
    if (success) {
      void this.toast('提现成功')
      this.after(500, () => this.leave())
    } else {
      void this.lost()
    }
  }

  /** No answer came, so the money may be on its way. */
  private async lost() {
    await this.modal({ title: '正在确认提现结果', content: '暂时没有收到结果，这笔提现可能已经成功。请先查看最新的收益明细，不要重复提现。', showCancel: false, confirmText: '查看收益' })
    await this.leave()
  }

  /** Goes back to the distributors' site, which shows the earnings. */
  private leave(): Promise<void> {
    return shell.pages().length > 1 ? this.back() : this.redirect('packageDist/pages/h5/index', { pathH5: 'personManageData', token: this.token })
  }
}
