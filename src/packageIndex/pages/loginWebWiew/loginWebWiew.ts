import type { Answer } from '@/api/types'
import type { LoginResult } from '@/common/session'
import type { WebLogin } from '@/common/signIn'
import type { Query } from '@/shell'
import { iosRegisterAPI, wechatRegisterAPI } from '@/api'
import { inviter, sentBy } from '@/common/invitation'
import { giveUp } from '@/common/oneClick'
import { recordText } from '@/common/query'
import { reportDevice, takeWebLogin } from '@/common/signIn'
import { LOGIN_HTML_URL } from '@/config'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { signInWithApple, signInWithWechat } from '@/shell/account'
import { Page } from '@/shell/page'

/**
 * The address of the web sign-in page, with the store, campaign and inviter that brought the customer. Takes nothing from the
 * page's own link: it could name a stranger's account, which would then be bound to this customer's number.
 */
export function signInAddress(more: Record<string, unknown>): string {
  const known = Object.fromEntries((['promotionChannel', 'activityType', 'activityId', 'cardDetailId'] as const).map(key => [key, globalData[key] || '']))
  const initData = {
    shopId: globalData.shopId || '',
    ...known,
    inviterMobile: sentBy().inviterMobile ?? '',
    registerType: globalData.registerType,
    ...inviter(),
    ...more,
  }
  return `${LOGIN_HTML_URL()}?initData=${recordText(initData)}`
}

interface AccountAnswer { user?: LoginResult, sub?: string, unionid?: string }

/** The front end's sign-in page in a web view. The customer can choose another account there. */
export class LoginWebView extends Page {
  link = ''
  parentPageName = ''

  onLoad({ parentPageName = '' }: Query) {
    this.parentPageName = parentPageName
    this.link = signInAddress({ shopId: globalData.shopId || shell.storage.get('resgisterShopId'), parentPageName })
  }

  onUnload() { giveUp() }

  async onMessage({ returnRegisterData: record }: { returnRegisterData?: WebLogin }) {
    if (!record) return
    if (record.type === 'apple') return this.appleAuth()
    if (record.type === 'weixin') return this.weixinAuth()
    await takeWebLogin(record)
  }

  async appleAuth() {
    const account = await signInWithApple()
    if (account) await this.takeAccount(true, await iosRegisterAPI(account) as Answer<AccountAnswer>)
  }

  async weixinAuth() {
    const code = await signInWithWechat()
    if (code) await this.takeAccount(false, await wechatRegisterAPI({ code }) as Answer<AccountAnswer>)
  }

  /** Signs in with an Apple or WeChat account, after binding it to a number if it has none. */
  private async takeAccount(apple: boolean, { code, data, message }: Answer<AccountAnswer>) {
    // who has left the page may have signed in as somebody else
    if (this.closed) return
    if (code !== 200 || !data) return this.toast(message)
    void reportDevice()
    const { user } = data
    if (user?.mobile && user.token) return takeWebLogin({ token: user.token, isAuth: user.isAuth, info: user })
    setGlobalData({ isTripartiteApple: apple, tripartiteOpenId: (apple ? data.sub : data.unionid) ?? '' })
    await this.open('packageIndex/pages/tripartiteWebView/tripartiteWebView', { parentPageName: this.parentPageName })
  }
}
