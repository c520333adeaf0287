import type { Page } from '@/shell/page'
import type { NumberToken } from '@/shell/phone'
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

/** Ends an attempt to sign in, and with it the point-card invitation that asked for it. */
export function giveUp(): void {
  globalData.cardDetailId = ''
  wanted = false
}

/** Signs in with the token for the phone's own number. */
export async function signIn(token: string): Promise<void> {
  const { data, message } = await getRegister({
    registerType: globalData.registerType,
    requestId: '',
    registerId: '',
    registerChannel: 'KVOAPP',
    loginType: 3,
    userMobilePhoneBO: { systemType: globalData.registerType === 9 ? 2 : 1, token, userId: 0 },
  })
  // not awaited: the attempt is over, even if the page takes long to load again
  if (data) return void afterSignIn(data).catch(console.warn)
  giveUp()
  void shell.toast(message)
}

/** ms; a phone that is silent for longer may have closed its sign-in screen without telling */
const SILENT = 10000
/** Stops waiting for a phone that has been silent for that long. */
let endSilence = () => {}

/** One attempt: with the phone's own number, else on the web sign-in page. */
async function aliGetLoginToken(): Promise<void> {
  const agreements = [{ name: '《Brenvo会员协议》', address: USER_AGREEMENT_URL() }, { name: '《隐私政策》', address: PRIVATE_HTML_URL() }]
  const silence = new Promise<undefined>(resolve => setTimeout(() => { endSilence = () => resolve(undefined) }, SILENT))
  let result: NumberToken | undefined
  try {
    result = await Promise.race([shell.phone.getNumberToken(agreements), silence])
  } catch (error) {
    console.warn('one-click sign-in', error)
  }
  if (result?.code === 'closed') return giveUp()
  if (result?.code !== '600000') return openWebSignIn()
  await signIn(result.token)
}

let attempt: Promise<void> | undefined

/** Whether the customer has tapped or opened something since he was last asked to sign in, or came back to a page. */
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
  endSilence()
  attempt ??= aliGetLoginToken().catch(() => {}).finally(() => { attempt = undefined })
})
let start = newStart()

/** Starts a sign-in, one at a time and at most one a second. Once the customer has declined, it starts only after another tap. */
export function getLoginToken_ali(): void {
  if (wanted) start()
}

/** Whether a member is signed in; if not, starts a sign-in. True also if the back end refuses to say, since it checks each request itself. */
export async function memberThere(page: Page): Promise<boolean> {
  const asker = mainToken()
  const answer = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
  // somebody else has signed in meanwhile, and has to tap himself
  if (page.closed || asker !== mainToken()) return false
  if (answer.data?.mobile) return true
  if (answer.ok || wantsSignIn(answer)) getLoginToken_ali()
  else if (answer.code) return true
  else void page.toast(answer.message)
  return false
}

/** For a restart of the app: no sign-in has been tried yet. */
export function forgetAttempt(): void {
  attempt = undefined
  wanted = true
  start = newStart()
}
