import type { Page } from '@/shell/page'
import { getbaseUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { ONE_CLICK_AUTH } from '@/config'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { phoneNumber } from '@/shell/phoneNumber'
import { wantsSignIn } from './session'
import { afterSignIn, getRegister } from './signIn'
import { throttle } from './util'

/** Prepares the one-click sign-in; it may not run before the customer has agreed to the privacy policy. */
export function setUpOneClick(): void {
  phoneNumber.setAuthSDKInfo(globalData.isIos ? ONE_CLICK_AUTH.ios() : ONE_CLICK_AUTH.android())
}

export function openWebSignIn(): Promise<void> {
  return shell.open('packageIndex/pages/loginWebWiew/loginWebWiew')
}

/** The invitation to a point card that has asked for a sign-in ends with it. */
export function giveUp(): void { globalData.cardDetailId = '' }

/** Signs in whoever owns the number that the token stands for. */
async function signIn(token: string): Promise<void> {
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
phoneNumber.onToken(signIn)

/** One attempt: the phone's own number, or the web sign-in page where that can't be had or isn't wanted. */
async function aliGetLoginToken(): Promise<void> {
  const result = await phoneNumber.getLoginToken()
  if (result.code === 'closed') return giveUp()
  if (result.code !== '600000') return openWebSignIn()
  await signIn(result.token)
}

let attempt: Promise<void> | undefined
const newStart = () => throttle(() => {
  attempt ??= aliGetLoginToken().catch(() => {}).finally(() => { attempt = undefined })
})
let start = newStart()

/** Starts a sign-in wherever a member is needed; one at a time, and at most one a second. */
export const getLoginToken_ali = (): void => start()

/** Whether a member is there for what was tapped, and hasn't left since; else a sign-in starts. Who can't be asked for is let through: the back end decides. */
export async function memberThere(page: Page): Promise<boolean> {
  const answer = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
  if (page.closed) return false
  if (answer.data?.mobile) return true
  if (answer.ok || wantsSignIn(answer)) getLoginToken_ali()
  else if (answer.code) return true
  else void page.toast(answer.message)
  return false
}

/** An app that has just started has begun no sign-in yet. */
export function forgetAttempt(): void {
  attempt = undefined
  start = newStart()
}
