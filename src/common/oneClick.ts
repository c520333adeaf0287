import type { Page } from '@/shell/page'
import { getbaseUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { mainToken } from '@/api/request'
import { ONE_CLICK_AUTH, PRIVATE_HTML_URL, USER_AGREEMENT_URL } from '@/config'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { SIGN_IN_PAGES, wantsSignIn } from './session'
import { afterSignIn, getRegister } from './signIn'
import { throttle } from './util'

/** Prepares the one-click sign-in; it may not run before the customer has agreed to the privacy policy. */
export function setUpOneClick(): void {
  shell.phone.setUpOneClick(globalData.isIos ? ONE_CLICK_AUTH.ios() : ONE_CLICK_AUTH.android())
}

export function openWebSignIn(): Promise<void> {
  return shell.open('packageIndex/pages/loginWebWiew/loginWebWiew')
}

/** The invitation to a point card that has asked for a sign-in ends with it. */
export function giveUp(): void {
  globalData.cardDetailId = ''
  wanted = false
}

/** Signs in whoever owns the number that the token stands for. */
export async function signIn(token: string): Promise<void> {
  const { data, message } = await getRegister({
    registerType: globalData.registerType,
    requestId: '',
    registerId: '',
    registerChannel: 'KVOAPP',
    loginType: 3,
    userMobilePhoneBO: { systemType: globalData.registerType === 9 ? 2 : 1, token, userId: 0 },
  })
  // the attempt is over, however long the page takes to load again
  if (data) return void afterSignIn(data).catch(console.warn)
  giveUp()
  void shell.toast(message)
}

/** One attempt: the phone's own number, or the web sign-in page where that can't be had or isn't wanted. */
async function aliGetLoginToken(): Promise<void> {
  const result = await shell.phone.getNumberToken([{ name: '《Brenvo会员协议》', address: USER_AGREEMENT_URL() }, { name: '《隐私政策》', address: PRIVATE_HTML_URL() }])
  if (result.code === 'closed') return giveUp()
  if (result.code !== '600000') return openWebSignIn()
  await signIn(result.token)
}

let attempt: Promise<void> | undefined

/** Since he was last asked to sign in, or came back to where he is, the customer has tapped something or gone on to another page. */
let wanted = true
const want = () => { wanted = true }
document.addEventListener('click', want, true)
const seen = new WeakSet<object>()
shell.watchPages({
  hidden: want,
  unloaded: want,
  shown({ route, page = {} }) {
    if (seen.has(page) || SIGN_IN_PAGES.includes(route)) wanted = false
    seen.add(page)
  },
})

const newStart = () => throttle(() => {
  wanted = false
  attempt ??= aliGetLoginToken().catch(() => {}).finally(() => { attempt = undefined })
})
let start = newStart()

/** Starts a sign-in wherever a member is needed: one at a time, at most one a second, and one for all that was tapped before. Who declines isn't asked again before he taps something. */
export function getLoginToken_ali(): void {
  if (wanted) start()
}

/** Whether a member is there for what was tapped, and hasn't left since; else a sign-in starts. Who can't be asked for is let through: the back end decides. */
export async function memberThere(page: Page): Promise<boolean> {
  const asker = mainToken()
  const answer = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
  // who has signed in meanwhile taps again
  if (page.closed || asker !== mainToken()) return false
  if (answer.data?.mobile) return true
  if (answer.ok || wantsSignIn(answer)) getLoginToken_ali()
  else if (answer.code) return true
  else void page.toast(answer.message)
  return false
}

/** An app that has just started has begun no sign-in yet. */
export function forgetAttempt(): void {
  attempt = undefined
  wanted = true
  start = newStart()
}
