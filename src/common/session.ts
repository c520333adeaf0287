import type { Route } from '@/pageTable'
import type { Query } from '@/shell'
import { getRedisByUserInfo } from '@/api'
import { mainToken } from '@/api/request'
import { forgetMember, globalData, setGlobalData } from '@/globalData'
import { HOME, pageTable } from '@/pageTable'
import * as shell from '@/shell'
import { clearMessages } from '@/shell/messages'
import { isHandedOver } from '@/shell/route'
import { phoneKeys } from '@/stored'
import { now } from './clock'
import { choiceOfGuest, noteMember } from './guest'
import { noteSender } from './invitation'
import { setOrderType } from './orderType'
import { entryOf } from './query'

export { wantsSignIn } from '@/api/request'

/** What a sign-in brings, by whatever road. */
export interface LoginResult {
  /** the main back end's token */
  token: string
  /** the older one's, where a web page hands over both; every other road has one for both */
  olderToken?: string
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
  const { data } = await getRedisByUserInfo(options)
  if (data?.mobile) {
    noteMember()
    return data
  }
  // an account without a number is no member yet
  if (data) globalData.refusedToken = mainToken()
  await noteVisitor()
  return undefined
}

/**
 * Closes all pages, also those out of sight, before the member is forgotten: nothing of him is left on the
 * screen, and nothing that they still send or store goes to the next one. `then` says who that is.
 */
async function startAnew(route: Route, query: Query = {}, then = () => {}): Promise<void> {
  const change = async () => {
    // what a page sends while it closes goes out in his name
    await new Promise(resolve => setTimeout(resolve))
    clearMessages()
    shell.storage.clear(phoneKeys)
    forgetMember()
    then()
  }
  // the code of another page may not be there; that of the home tab always is
  await shell.relaunch(route, query, change).catch(() => shell.relaunch(HOME, {}, change))
}

/** Nothing of the member stays on the phone or in the running app, which goes on with this page alone. */
export const signOut = (route: Route = HOME): Promise<void> => startAnew(route)

export const SIGN_IN_PAGES: Route[] = [
  'packageIndex/pages/loginWebWiew/loginWebWiew',
  'packageIndex/pages/tripartiteWebView/tripartiteWebView',
  'packageIndex/pages/loginPhone/loginPhone',
  'packageIndex/pages/wxLogin/wxLogin',
  'packageIndex/pages/wxloginCode/wxloginCode',
  'packageIndex/pages/login/login',
  // agreements, and the sign-in page that is packaged with the app
  'packageIndex/pages/web-view/web-view',
]

/** What a query can say without saying anything of anybody: the store, the goods, the campaign, and what the page is to show of it. */
const OF_NOBODY = new Set(`
  shopSn shopCode shopId distance storeName sType sId sIndex infoId infoWrapIndex infoIndex indexFlag tipsIndex jump naviType dcType falseFlag
  g goodsId groupId itemId gpId clubGroupId chosedWrapIndex chosedIndex qrType skuId skuCode goodsGroupId goodsGroupParam
  p pType pageType pageId pageCid parentId categoryId jumpType type
  user distributionInviteUserId qd aType termQd channel activityId popupPointCard registerId voteId giftId aId isIndex activeIndex navType isBirthday parentPageName
`.trim().split(/\s+/))

/** Who has sent a customer, and where the order of a guest goes: what he has chosen of it lies in the phone's store. */
const SENDER = ['shareMobile', 'distributionInviteUserId']
const PLACE = ['addressName', 'addrInfo', 'lng', 'lat']

/** Where another member goes on: on the page that asked, if nothing that it was opened with can be about the one before him. */
function pageForAnother(): [Route, Query] {
  const asked = shell.pages().findLast(({ route }) => !SIGN_IN_PAGES.includes(route))
  if (!asked) return [HOME, {}]
  const stored = shell.storage.get('former') ? [...SENDER, ...PLACE] : SENDER
  const query = Object.fromEntries(Object.entries(asked.query).filter(([key]) => !stored.includes(key)))
  const { ofNobody = [] } = pageTable.get(asked.route)!
  const isPersonal = (key: string) => !OF_NOBODY.has(key) && !ofNobody.includes(key)
  return isHandedOver(asked.route, query) || Object.keys(entryOf(query)).some(isPersonal) ? [HOME, {}] : [asked.route, query]
}

/** Keeps a sign-in. True: it was another member before, whose pages have closed. */
export async function storeSession(user: LoginResult): Promise<boolean> {
  const { vxOpenId, unionId, token: java_token, olderToken: token = java_token, isAuth } = user
  // a web page may hand it over as a number
  const mobile = String(user.mobile || '')
  const keep = () => {
    noteMember()
    // one invitation is for one person
    noteSender({ invitation: undefined })
    setGlobalData({ token, java_token, refusedToken: '', readPolicy: '', isPopupAuth: true })
    shell.storage.setAll({ token, java_token, userIDs: mobile, userInfoData: { vxOpenId, unionId, mobile }, isAuth: mobile ? isAuth : true })
    void noteVisitor()
  }
  // his sign-in may have expired long ago
  const before = shell.storage.get('userIDs')
  const another = !!before && before !== mobile
  if (!another) {
    keep()
    return false
  }
  // a menu goes on ordering in the way that it says
  const orderType = shell.storage.get('orderType')
  const choice = await choiceOfGuest()
  await startAnew(...pageForAnother(), () => {
    shell.storage.setAll(choice)
    setOrderType(orderType)
    keep()
  })
  return true
}

/** A number by which the service chat knows somebody who is not signed in. No page waits for it in vain. */
export async function noteVisitor(): Promise<void> {
  try {
    const { hex_md5 } = await import('./md5')
    shell.storage.set('visitorId', { visitorId: hex_md5(new Date(now()).toISOString()) })
  } catch (error) {
    console.warn(error)
  }
}
