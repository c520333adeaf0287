import type { Answer } from '@/api/types'
import type { Route } from '@/pageTable'
import { createUserInfo, getRedisByUserInfo } from '@/api'
import { getReceiveBenefits, getWelfareResident } from '@/api/activ'
import { post } from '@/api/endpoint'
import { forgetMember, globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { memberKeys } from '@/stored'
import { now } from './clock'

/** What a sign-in brings, by whatever road. */
export interface LoginResult {
  /** the main back end's token */
  token: string
  /** empty: the account has no number yet */
  mobile: string
  vxOpenId?: string
  unionId?: string
  /** true or 1: the member existed before */
  isRegister?: boolean | number | string
  isAuth?: boolean
  cardDetailId?: string
  inviterMobile?: string
}

/** The back end answers this only to a member. */
export const wantsSignIn = ({ code }: Answer): boolean => [401, 4404].includes(Number(code))

/** A sign-in that a web page hands over; `token` is the older back end's. */
export interface WebLogin {
  token: string
  isAuth?: boolean
  info: LoginResult
  cardDetailId?: string
  inviterMobile?: string
  /** the customer wants to sign in with another account instead */
  type?: 'apple' | 'weixin'
}

const mainToken = () => globalData.java_token || shell.storage.get('java_token')

/** Whether a member is signed in; nothing else in the app decides that. A sign-in counts until the back end refuses it. */
export function isSignedIn(): boolean {
  const token = mainToken()
  return !!token && token !== globalData.refusedToken
}

/**
 * The member as the back end knows him; nobody when he isn't signed in or it can't be asked. Whoever that
 * is then gets a visitor's number for the service chat.
 */
export async function currentUser(options: object) {
  const token = mainToken()
  const { ok, data } = await getRedisByUserInfo(options)
  if (data?.mobile) return data
  // an account without a number is no member yet
  if (ok) globalData.refusedToken = token
  await noteVisitor()
  return undefined
}

/** Signs out: nothing of the member stays on the phone or in the running app. */
export function clearSession(): void {
  for (const key of memberKeys) shell.storage.remove(key)
  forgetMember()
}

/** Keeps a sign-in. Web pages hand over two tokens; every other road has one for both. */
export function storeSession({ vxOpenId, unionId, mobile, token: java_token, isAuth }: LoginResult, token = java_token): void {
  // the sign-in of another member may have expired before
  const before = shell.storage.get('userIDs')
  if (before && before !== mobile) clearSession()
  setGlobalData({ token, java_token, refusedToken: '', readPolicy: '', isPopupAuth: true })
  shell.storage.set('token', token)
  shell.storage.set('java_token', java_token)
  shell.storage.set('userIDs', mobile)
  shell.storage.set('userInfoData', { vxOpenId, unionId, mobile })
  shell.storage.set('isAuth', mobile ? isAuth : true)
}

/** A number by which the service chat knows somebody who is not signed in. */
export async function noteVisitor(): Promise<void> {
  const { hex_md5 } = await import('./md5')
  shell.storage.set('visitorId', { visitorId: hex_md5(new Date(now()).toISOString()) })
}

export const reportDevice = () => createUserInfo({ content: shell.systemInfo().model, infoType: 10 })

/** Registers a new member or signs an old one in. */
const registerAutoLoginAPI = post<LoginResult & { aliCardId?: string }>('/corvel/user/registerAutoLogin')

const TAB_PAGES = ['index', 'my-index']

/** True for a member registered just now, who is also shown what he has got when he asked on the home or the my tab. */
export function joinRegister(isRegister: LoginResult['isRegister'], { delta = 2, pageName = '' }: { delta?: number | '', pageName?: string } = {}): boolean {
  if (isRegister && isRegister !== '0') return false
  if (TAB_PAGES.includes(pageName)) void shell.open('packageIndex/pages/register-result/register-result', { id: globalData.shopId || '', delta })
  return true
}

/** What the sign-in says of the store, the campaign and the inviter that brought the customer. */
function registrationContext() {
  globalData.shopId ||= String(shell.storage.get('resgisterShopId'))
  const { shopId, promotionChannel, activityType, activityId, acceptInviteId } = globalData
  return {
    shopId: shopId || '',
    ...(promotionChannel && { promotionChannel }),
    ...(activityType && { activityType }),
    ...(activityId && { activityId }),
    ...(acceptInviteId && { distributionInviteUserId: acceptInviteId }),
  }
}

/**
 * Sends a sign-in and keeps the session. The answer goes back to the caller, who shows its message
 * when it was refused.
 */
export async function getRegister(body: Record<string, unknown>): Promise<Answer<LoginResult>> {
  const answer = await registerAutoLoginAPI({ ...body, ...registrationContext() })
  if (!answer.data) return answer
  void reportDevice()
  storeSession(answer.data)
  noteVisitor()
  return answer
}

/** Lets the page that the customer is on see that somebody has signed in; `shown`: its show handler has just run. */
async function refreshPage(shown: boolean): Promise<void> {
  const page = shell.pages().at(-1)?.page
  try {
    if (page?.onSignedIn) await page.onSignedIn()
    else if (!shown) await page?.onShow?.()
  } catch (error) {
    console.error('错误！！！fromPath', error)
  }
}

const HOME = 'pages/index/index/index'

/** Gives an invited member the benefits of a point card and shows them. */
async function claimWelfare(cardDetailId: string, inviterMobile?: string): Promise<void> {
  const options = { isHeader: true, isVerified: 1 }
  const page = shell.pages().at(-1)?.page
  const home = (message: string) => {
    void shell.toast(message)
    page?.after(1500, () => page.switchTab(HOME))
  }
  const resident = await getWelfareResident({ ...options })
  if (resident.data) {
    globalData.cardDetailId = ''
    return home('已领取福利')
  }
  const { ok, data, message } = await getReceiveBenefits({ ...options, cardDetailId, inviterMobile })
  if (!ok) return home(message)
  globalData.cardDetailId = ''
  await shell.open('packageActivity/pages/pointCard/pointCard', { joinId: String(data) })
}

const SIGN_IN_PAGES: Route[] = [
  'packageIndex/pages/loginWebWiew/loginWebWiew',
  'packageIndex/pages/tripartiteWebView/tripartiteWebView',
  'packageIndex/pages/loginPhone/loginPhone',
  'packageIndex/pages/wxLogin/wxLogin',
  'packageIndex/pages/wxloginCode/wxloginCode',
  'packageIndex/pages/login/login',
]

/** Leaves all sign-in pages at once: back to the page that asked, else to the home tab. False: there were none. */
async function leaveSignIn(): Promise<boolean> {
  const open = shell.pages()
  const asked = open.findLastIndex(({ route }) => !SIGN_IN_PAGES.includes(route))
  if (asked === open.length - 1) return false
  if (asked < 0) await shell.switchTab(HOME)
  else await shell.back(open.length - 1 - asked)
  return true
}

/**
 * What follows every sign-in: back to the page that asked for it, and there the benefits of an
 * invitation, else the page refreshed, and for a new member the register gift. `pageName`: who asked, as
 * pages call themselves.
 */
export async function afterSignIn(user: LoginResult, pageName = ''): Promise<void> {
  const left = await leaveSignIn()
  const cardDetailId = globalData.cardDetailId || user.cardDetailId
  if (cardDetailId) return claimWelfare(cardDetailId, globalData.inviterMobile || user.inviterMobile)
  await refreshPage(left)
  const { registerId } = globalData
  const invited = registerId || shell.storage.get('qrCodeSubmitFlag')
  shell.storage.remove('qrCodeSubmitFlag')
  if (!invited) return
  if (!joinRegister(user.isRegister, { delta: 1, pageName: registerId && pageName })) {
    globalData.registerId = ''
    void shell.toast('你已经是老会员了,暂时无法参与注册有礼活动。', { duration: 2500 })
  } else if (registerId && !TAB_PAGES.includes(pageName)) {
    await shell.open('packageIndex/pages/registerGiftPopup/registerGiftPopup')
  }
}

/** Keeps a sign-in that the web sign-in page hands over, and goes on where it was asked for. */
export async function takeWebLogin({ token, isAuth, info, cardDetailId, inviterMobile }: WebLogin): Promise<void> {
  if (!info?.token) return
  storeSession({ ...info, isAuth }, token)
  await afterSignIn({ ...info, cardDetailId: info.cardDetailId || cardDetailId, inviterMobile: info.inviterMobile || inviterMobile })
}
