import { checkHuman } from '@/common/captcha'
import { countDown } from '@/common/countDown'
import { inviter } from '@/common/invitation'
import { locked } from '@/common/locked'
import { JAVA_HTTP_REQUEST_URL, LEGACY_BASE_URL } from '@/config'
import { derived } from '@/shell/model'
import { request } from '@/shell/network'
import { Page } from '@/shell/page'

const SEND = '获取验证码'
const NUMBER = /^1(?:3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/

interface Envelope { code?: number | string, message?: string, data?: object }

/** Sends a request to either back end; resolves with an empty record if no answer comes. */
async function post(url: string, data: object): Promise<Envelope> {
  const answer = await request({ url, method: 'POST', data }).catch(() => undefined)
  return (answer?.data || {}) as Envelope
}

/** 10 on iOS, 9 on Android, undefined elsewhere. */
function registerType(): number | undefined {
  if (/iphone|ipod|ipad/i.test(navigator.userAgent)) return 10
  return /android/i.test(navigator.userAgent) ? 9 : undefined
}

/** Signs in at the older back end with a code from a text message. The page is in a web view, whose app gets the result. */
export class LocalSignIn extends Page {
  phone = ''
  code = ''
  selectBtn = false
  /** text of the button that sends a code */
  label = SEND
  sending = false
  private counting = false

  private userMobile = derived(() => NUMBER.test(String(Number(this.phone))) ? Number(this.phone) : 0)
  private codeVal = derived(() => /^\d{4}$/.test(this.code) ? this.code : '')

  say(text: string) { void this.toast(text, { duration: 2000 }) }

  checkNumber() {
    if (Number(this.phone) === 0) this.say('手机号不能为空')
    else if (!this.userMobile) this.say('手机号输入有误')
  }

  checkCode() {
    if (!this.codeVal) this.say('请输入4位纯数字验证码')
  }

  private mayGoOn(): boolean {
    if (!this.userMobile) this.say('请输入正确的手机号')
    else if (!this.selectBtn) this.say('请同意Brenvo会员协议和隐私协议')
    return !!this.userMobile && this.selectBtn
  }

  /** Sends a code, after the captcha service has checked that the customer is human. */
  sendCode = locked(async () => {
    if (!this.mayGoOn() || this.counting) return
    this.sending = true
    const trusted = await checkHuman('seamless')
    const { ret, ticket, randstr } = trusted.ret === 0 ? trusted : await checkHuman('puzzle')
    if (ret === 0) await this.requestCode({ checkType: trusted.ret === 0 ? 1 : 2, mobile: this.userMobile, randstr, ticket })
    this.sending = false
  }, 0)

  private async requestCode(fields: object) {
    const { code, message } = await post(`${JAVA_HTTP_REQUEST_URL()}/corvel/public/sms/getMobileCaptchaBySvc`, fields)
    if (Number(code) !== 200) return this.say(message || '请求失败')
    countDown(this, 60, left => {
      this.counting = left >= 0
      this.label = this.counting ? `${String(left).padStart(2, '0')}s` : SEND
    })
  }

  signIn = locked(async () => {
    if (!this.mayGoOn()) return
    if (!this.codeVal) return this.checkCode()
    const { code, message = '', data } = await post(`${LEGACY_BASE_URL()}/Login/register`, {
      registerType: registerType(),
      tel: this.userMobile,
      verifyCode: this.codeVal,
      requestId: '',
      inviteUserId: '',
      activityId: '',
      ...inviter(),
      registerId: '',
    })
    // the message begins with a code of five characters
    if (Number(code) !== 200 || !data) return this.say(message.slice(5) === '短信验证码校验失败' ? '验证码校验失败,请重新输入' : '登陆失败,请稍后再试')
    parent.postMessage({ data }, location.origin)
    this.after(500, () => parent.postMessage({ back: true }, location.origin))
  }, 0)
}
