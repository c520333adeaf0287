import type { LoginResult } from './session'
import type { Answer } from '@/api/types'
import { createUserInfo, getRegisterCoupon } from '@/api'
import { getWelfareResident } from '@/api/activ'
import { post, USUAL } from '@/api/endpoint'
import { globalData } from '@/globalData'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { inviter, noteSender, sentBy, takePointCard } from './invitation'
import { SIGN_IN_PAGES, storeSession } from './session'

/** A sign-in from a web page; `token` is that of the older back end. */
export interface WebLogin {
  token: string
  isAuth?: boolean
  info: LoginResult
  cardDetailId?: string
  inviterMobile?: string
  /** the customer wants to sign in with another account instead */
  type?: 'apple' | 'weixin'
}

/** Tells the back end the phone's model, once the customer has agreed to the privacy policy. */
export async function reportDevice(): Promise<void> {
  if (shell.privacyAgreed()) await createUserInfo({ content: shell.systemInfo().model, infoType: 10 })
}

/** Registers a new member or signs an old one in. */
const registerAutoLoginAPI = post<LoginResult & { aliCardId?: string }>('/corvel/user/registerAutoLogin')

const TAB_PAGES = ['index', 'my-index']

const wasMember = (isRegister: LoginResult['isRegister']) => !!isRegister && isRegister !== '0'

/** True for a newly registered member. If he signed in on the home or "my" tab, also opens the page with his welcome gifts. */
export function joinRegister(isRegister: LoginResult['isRegister'], { delta = 2, pageName = '' }: { delta?: number | '', pageName?: string } = {}): boolean {
  if (wasMember(isRegister)) return false
  if (TAB_PAGES.includes(pageName)) void shell.open('packageIndex/pages/register-result/register-result', { id: globalData.shopId || '', delta })
  return true
}

/** The store, campaign and inviter that brought the customer. */
function registrationContext() {
  globalData.shopId ||= String(shell.storage.get('resgisterShopId'))
  const { shopId, promotionChannel, activityType, activityId } = globalData
  const { acceptInviteId } = sentBy()
  return {
    shopId: shopId || '',
    ...(promotionChannel && { promotionChannel }),
    ...(activityType && { activityType }),
    ...(activityId && { activityId }),
    ...(acceptInviteId && { distributionInviteUserId: acceptInviteId }),
    ...inviter(),
  }
}

/** Sends a sign-in. The caller shows the message if it is refused, else calls `afterSignIn`. */
export async function getRegister(body: Record<string, unknown>): Promise<Answer<LoginResult>> {
  const context = registrationContext()
  const answer = await registerAutoLoginAPI({ inviteUserId: '', activityId: '', ...body, ...context })
  const isLost = !answer.data && !answer.code
  if (answer.data) void reportDevice()
  globalData.signInLost ||= isLost
  if (isLost || (answer.data && !wasMember(answer.data.isRegister))) noteSender({ registeredBy: context.distributionInviteUserId })
  return answer
}

/** Lets the page on top react to the sign-in; `shown`: its `onShow` has just run, so it isn't called again. */
async function refreshPage(shown: boolean): Promise<void> {
  const page = shell.pages().at(-1)?.page
  try {
    if (page?.onSignedIn) await page.onSignedIn()
    else if (!shown) await page?.onShow?.()
  } catch (error) {
    console.error('错误！！！fromPath', error)
  }
}

/** Takes the point card that a member was invited to and opens it; if he has one already or it fails, says so and goes to the home tab. */
async function claimWelfare(cardDetailId: string, inviterMobile?: string): Promise<void> {
  const page = shell.pages().at(-1)?.page
  const resident = await getWelfareResident({ ...USUAL })
  const { ok, data, message } = resident.data ? { ok: true, data: undefined, message: '' } : await takePointCard(cardDetailId, { inviterMobile })
  if (data) return shell.open('packageActivity/pages/pointCard/pointCard', { joinId: String(data) })
  void shell.toast(ok ? '已领取福利' : message)
  await new Promise(resolve => setTimeout(resolve, 1500))
  if (page?.inFront) await page.switchTab(HOME)
}

/** Closes all sign-in pages: back to the page that asked, else to the home tab. False: none was open. */
async function leaveSignIn(): Promise<boolean> {
  const open = shell.pages()
  const asked = open.findLastIndex(({ route }) => !SIGN_IN_PAGES.includes(route))
  if (asked === open.length - 1) return false
  if (asked < 0) await shell.switchTab(HOME)
  else await shell.back(open.length - 1 - asked)
  return true
}

/**
 * Stores a sign-in and goes on: back to the page that asked for it, which is opened anew for another member; then
 * to the point card he was invited to, or that page is refreshed; then, for a new member, to the
 * register gift. `pageName`: the page that asked.
 */
export async function afterSignIn(user: LoginResult, pageName = ''): Promise<void> {
  const cardDetailId = globalData.cardDetailId || user.cardDetailId
  globalData.cardDetailId = ''
  const anew = await storeSession(user)
  const left = !anew && await leaveSignIn()
  if (cardDetailId) await claimWelfare(cardDetailId, user.inviterMobile)
  else if (!anew) await refreshPage(left)
  const { registerId, signInLost, shopId } = globalData
  const invited = registerId || shell.storage.get('qrCodeSubmitFlag')
  shell.storage.remove('qrCodeSubmitFlag')
  globalData.signInLost = false
  const isNew = joinRegister(user.isRegister, { delta: 1, pageName })
  // if the answer to the registration was lost, the next sign-in says "old member"; so the back end is asked for the gift, which it gives once
  const joined = registerId && !isNew && signInLost ? await getRegisterCoupon({ ...USUAL, isShowModel: true, shopId, registerId }) : undefined
  if (registerId && (isNew ? !TAB_PAGES.includes(pageName) : joined && (joined.ok || !joined.code))) {
    await shell.open('packageIndex/pages/registerGiftPopup/registerGiftPopup')
  } else if (invited && !isNew && !cardDetailId) {
    globalData.registerId = ''
    void shell.toast('你已经是老会员了,暂时无法参与注册有礼活动。', { duration: 2500 })
  }
}

/** Stores a sign-in from the web sign-in page and goes on where it was asked for. */
export async function takeWebLogin({ token, isAuth, info, cardDetailId, inviterMobile }: WebLogin): Promise<void> {
  if (!info?.token) return
  await afterSignIn({ ...info, isAuth, olderToken: token, cardDetailId: info.cardDetailId || cardDetailId, inviterMobile: info.inviterMobile || inviterMobile })
}
