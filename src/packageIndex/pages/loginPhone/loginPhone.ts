import type { LoginResult } from '@/common/session'
import type { Query } from '@/shell'
import { getImageCaptcha, sendCode } from '@/api'
import { countDown } from '@/common/countDown'
import { locked } from '@/common/locked'
import { afterSignIn, getRegister } from '@/common/signIn'
import { REVIEW_NUMBER } from '@/config'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

const SEND = '获取验证码'

/** Sign-in with a picture captcha and a code sent by text message. */
export class LoginPhone extends Page {
  mobile = ''
  codeValue = ''
  verifyCode = ''
  codeImg = ''
  private requestId = ''
  /** whether the picture was used; each is valid for one text message */
  private used = false

  codeMsg = SEND
  code_btnDis = false
  mobileFocus = false
  codeFocus = false

  isChecked = false
  shaking = false
  /** why the number can't be used here; shown until the customer closes it */
  tipWord = ''

  private invitation: { cardDetailId?: string, inviterMobile?: string } = {}

  onLoad({ cardDetailId, inviterMobile }: Query) {
    this.invitation = { cardDetailId, inviterMobile }
    this.after(100, () => { this.mobileFocus = true })
    void this.getVerify()
  }

  private say(message: string) { void this.toast(message, { mask: true }) }

  /** Loads a new picture, which makes the old one invalid. */
  async getVerify() {
    const { data, message } = await getImageCaptcha({})
    if (!data) return this.say(message)
    this.codeImg = `data:image/png;base64,${data.captcha}`
    this.requestId = data.requestId
    this.codeValue = ''
    this.used = false
  }

  private checkInput(): boolean {
    const wrong = !this.mobile
      ? '请先输入手机号'
      : !/^1[3-9]\d{9}$/.test(this.mobile)
          ? '请输入正确的手机号'
          : this.mobile !== REVIEW_NUMBER() && !this.codeValue && '请先输入图形验证码'
    if (wrong) this.say(wrong)
    return !wrong
  }

  getCode = locked(async () => {
    if (this.code_btnDis) return
    if (this.used) await this.getVerify()
    if (!this.checkInput()) return
    const { ok, message } = await sendCode({ captcha: this.codeValue, requestId: this.requestId, mobile: this.mobile })
    if (!ok) {
      this.say(message)
      return this.getVerify()
    }
    this.used = true
    this.codeFocus = true
    countDown(this, 60, left => {
      this.codeMsg = left < 0 ? SEND : `${left}s`
      this.code_btnDis = left >= 0
    })
  }, 0)

  formSubmit = locked(async () => {
    if (!this.checkInput()) return
    if (!this.verifyCode) return this.say('请输入短信验证码')
    if (!this.isChecked) {
      this.shaking = true
      this.after(2000, () => { this.shaking = false })
      return this.say('请先同意Brenvo会员协议和隐私政策')
    }
    const { data, code, message } = await getRegister({
      registerType: globalData.registerType,
      tel: this.mobile,
      verifyCode: this.verifyCode,
      requestId: this.requestId,
      registerId: globalData.registerId,
    })
    if (code === 407) this.tipWord = message
    else if (!data) this.say(message)
    else await this.finish(data)
  }, 0)

  private async finish(user: LoginResult) {
    shell.agreePrivacy()
    this.say('注册成功')
    await afterSignIn({ ...user, ...this.invitation })
  }
}
