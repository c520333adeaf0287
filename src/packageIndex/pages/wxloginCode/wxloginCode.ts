import type { Query } from '@/shell'
import { checkVerificationNew, getMobileCaptchaBySvcWeixin } from '@/api'
import { checkHuman } from '@/common/captcha'
import { countDown } from '@/common/countDown'
import { locked } from '@/common/locked'
import { recordOf } from '@/common/query'
import { afterSignIn, getRegister } from '@/common/signIn'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** From the page before: the number, and the ticket that allows a text message to it. */
export interface SmsLogin {
  mobile: string
  ticket: string
  channelType: 2
  checkType: 2
  parentPageName: string
  sixDigit: true
}

/** seconds */
const RESEND_AFTER = 60
export const LENGTH = 6

/** Sign-in by text message, second page: the code. */
export class WxloginCode extends Page {
  private getCodeData: SmsLogin = { mobile: '', ticket: '', channelType: 2, checkType: 2, parentPageName: '', sixDigit: true }
  code = ''
  /** seconds until a new code can be requested */
  sec = RESEND_AFTER
  isFlicker = false
  sent = false

  readonly tips = derived(() => `接收手机号 +86 ${this.getCodeData.mobile.replace(/^(.{3}).{4}/, '$1****')}`)

  private stopWaiting = () => {}
  private stopCounting = () => {}

  onLoad({ data = '' }: Query) {
    // only these fields, since all of them are sent with the registration
    const { mobile = '', ticket = '', parentPageName = '' } = recordOf<SmsLogin>(data) ?? {}
    Object.assign(this.getCodeData, { mobile: String(mobile), ticket, parentPageName })
    return mobile ? this.getPhoneCode() : this.redirect('packageIndex/pages/wxLogin/wxLogin')
  }

  private async getPhoneCode() {
    const { ok, message } = await getMobileCaptchaBySvcWeixin({ ...this.getCodeData, isShowModel: false })
    this.stopCounting()
    this.sent = ok
    if (!ok) {
      this.sec = 0
      return this.toast(message, { icon: 'error' })
    }
    this.stopCounting = countDown(this, RESEND_AFTER, left => { this.sec = Math.max(left, 0) })
  }

  /** Sends another code, after another check that the customer is human. */
  getCode = locked(async () => {
    this.code = ''
    const { ticket } = await checkHuman('puzzle')
    if (!ticket) return
    this.getCodeData.ticket = ticket
    await this.getPhoneCode()
  }, 0)

  /** Checks a complete code after a short pause in typing. */
  type(text: string) {
    this.code = text.slice(0, LENGTH)
    this.stopWaiting()
    if (this.code.length === LENGTH) this.stopWaiting = this.after(300, () => this.rulePhoneCode())
  }

  private async rulePhoneCode() {
    const { code } = this
    const answer = await checkVerificationNew({ mobile: this.getCodeData.mobile, verification: code })
    if (answer.data) return this.submitRegister(code)
    // a wrong code is only reported if an answer came
    if (answer.code) {
      this.isFlicker = true
      void this.toast('验证码输入错误')
    }
    this.after(300, () => { this.code = ''; this.isFlicker = false })
  }

  private async submitRegister(verifyCode: string) {
    const { data, message } = await getRegister({
      ...this.getCodeData,
      tel: this.getCodeData.mobile,
      registerType: 3,
      loginType: 2,
      verifyCode,
      isShowModel: false,
    })
    if (!data) return this.toast(message, { icon: 'error' })
    void this.toast('登录成功', { icon: 'success', duration: 2000 })
    await afterSignIn(data, this.getCodeData.parentPageName)
  }
}
