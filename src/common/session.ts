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

/** The result of a sign-in. */
export interface LoginResult {
  /** the main back end's token */
  token: string
  /** the older back end's token, if it differs */
  olderToken?: string
  /** empty: the account has no mobile number yet */
  mobile: string
  vxOpenId?: string
  unionId?: string
  /** true or 1: the member existed before */
  isRegister?: boolean | number | string
  isAuth?: boolean
  cardDetailId?: string
  inviterMobile?: string
}

/** Whether a member is signed in; the one place that decides it. Stays true until the back end refuses the token. */
export function isSignedIn(): boolean {
  const token = mainToken()
  return !!token && token !== globalData.refusedToken
}

/**
 * The member as the back end knows him; undefined if nobody is signed in or no answer came. The service chat
 * then gets a visitor's number.
 */
export async function currentUser(options: object) {
  const { data } = await getRedisByUserInfo(options)
  if (data?.mobile) {
    noteMember()
    return data
  }
  // an account without a mobile number isn't a member yet
  if (data) globalData.refusedToken = mainToken()
  await noteVisitor()
  return undefined
}

/**
 * Closes all pages, then forgets the member, so that nothing of his stays on the screen and nothing that
 * a page still sends or stores counts for the next one. `then` runs before the next page opens.
 */
async function startAnew(route: Route, query: Query = {}, then = () => {}): Promise<void> {
  const change = async () => {
    // requests that pages send while they close still carry his token
    await new Promise(resolve => setTimeout(resolve))
    clearMessages()
    // no account has these, so only the phone can find them
    const ofGuests = (shell.storage.get('placedOrders') || []).filter(({ guest }) => guest)
    shell.storage.clear(phoneKeys)
    shell.storage.set('placedOrders', ofGuests)
    forgetMember()
    then()
  }
  await shell.relaunch(route, query, change)
}

/**
 * Starts the app anew if it still shows a member who has signed out, or was followed by another one, in another window.
 * If he has signed in again there, that counts here, too.
 */
export function heedOtherWindows(): void {
  const { mobile, java_token } = globalData
  if (!mobile) return
  const stored = shell.storage.get('java_token')
  if (mobile !== shell.storage.get('userIDs')) shell.restart()
  // the next request reads the new tokens
  else if (stored && stored !== java_token) setGlobalData({ token: '', java_token: '' })
}

/** Removes all data of the member from the phone and the running app, and opens `route` alone. */
export const signOut = (route: Route = HOME): Promise<void> => startAnew(route)

export const SIGN_IN_PAGES: Route[] = [
  'packageIndex/pages/loginWebWiew/loginWebWiew',
  'packageIndex/pages/tripartiteWebView/tripartiteWebView',
  'packageIndex/pages/loginPhone/loginPhone',
  'packageIndex/pages/wxLogin/wxLogin',
  'packageIndex/pages/wxloginCode/wxloginCode',
  'packageIndex/pages/login/login',
  // shows the agreements, and the sign-in page packaged with the app
  'packageIndex/pages/web-view/web-view',
]

/** Query fields that are never about a person: store, goods, campaign, and what a page shows of them. */
const OF_NOBODY = new Set(
  `
  shopSn shopCode shopId distance storeName sType sId sIndex infoId infoWrapIndex infoIndex indexFlag tipsIndex jump naviType dcType falseFlag
  g goodsId groupId itemId gpId clubGroupId chosedWrapIndex chosedIndex qrType skuId skuCode goodsGroupId goodsGroupParam
  p pType pageType pageId pageCid parentId categoryId jumpType type
  user distributionInviteUserId qd aType termQd channel activityId popupPointCard registerId voteId giftId aId isIndex activeIndex navType isBirthday parentPageName
`
    .trim()
    .split(/\s+/),
)

/** Query fields that are stored as well: who sent the customer, and where a guest's order goes. */
const SENDER = ['shareMobile', 'distributionInviteUserId']
const PLACE = ['addressName', 'addrInfo', 'lng', 'lat']

/** The page for another member: the one that asked for the sign-in, unless its query may be about the former member; then the home tab. */
function pageForAnother(): [Route, Query] {
  const asked = shell.pages().findLast(({ route }) => !SIGN_IN_PAGES.includes(route))
  if (!asked) return [HOME, {}]
  const stored = shell.storage.get('former') ? [...SENDER, ...PLACE] : SENDER
  const query = Object.fromEntries(Object.entries(asked.query).filter(([key]) => !stored.includes(key)))
  const { ofNobody = [] } = pageTable.get(asked.route)!
  const isPersonal = (key: string) => !OF_NOBODY.has(key) && !ofNobody.includes(key)
  return isHandedOver(asked.route, query) || Object.keys(entryOf(query)).some(isPersonal) ? [HOME, {}] : [asked.route, query]
}

/** Stores a sign-in. True: another member was signed in before, and all his pages were closed. */
export async function storeSession(user: LoginResult): Promise<boolean> {
  const { vxOpenId, unionId, token: java_token, olderToken: token = java_token, isAuth } = user
  // a web page may send it as a number
  const mobile = String(user.mobile || '')
  const keep = () => {
    noteMember()
    // an invitation counts for one person
    noteSender({ invitation: undefined })
    setGlobalData({ token, java_token, mobile, refusedToken: '', readPolicy: '' })
    shell.storage.setAll({ token, java_token, userIDs: mobile, userInfoData: { vxOpenId, unionId, mobile }, isAuth: mobile ? isAuth : true })
    void noteVisitor()
  }
  // also set if the last sign-in has expired
  const before = shell.storage.get('userIDs')
  const another = !!before && before !== mobile
  if (!another) {
    keep()
    return false
  }
  // kept, since a menu that stays open goes on with this order type
  const orderType = shell.storage.get('orderType')
  const choice = await choiceOfGuest()
  await startAnew(...pageForAnother(), () => {
    shell.storage.setAll(choice)
    setOrderType(orderType)
    keep()
  })
  return true
}

/** Stores a random number by which the service chat knows a guest; never rejects. */
export async function noteVisitor(): Promise<void> {
  try {
    const { hex_md5 } = await import('./md5')
    shell.storage.set('visitorId', { visitorId: hex_md5(new Date(now()).toISOString()) })
  } catch (error) {
    console.warn(error)
  }
}
