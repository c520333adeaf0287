import type { Member } from '.'
import type * as api from '../../src/api'
import type { LoginResult } from '../../src/common/session'
import { allMembers, createMember, findMember, signIn } from '.'
import { open, Refusal, refuse } from '../backEnd'
import { happened } from '../events'
import { state } from '../state'
import { provenBy } from './sms'

function login(member: Member, existed: boolean): LoginResult & { legacyToken: string } {
  const { token, java_token } = signIn(member.mobile)
  return {
    token: java_token,
    legacyToken: token,
    mobile: member.mobile,
    vxOpenId: `open-${member.id}`,
    unionId: `union-${member.id}`,
    isRegister: existed,
    isAuth: true,
  }
}

/** The mobile number that a sign-in proves, by the SIM card or by a code from a text message. */
function provenNumber({ userMobilePhoneBO, tel, verifyCode }: any): string {
  return String(userMobilePhoneBO?.token ?? '').match(/^sim:(1\d{10})$/)?.[1] ?? provenBy(tel, verifyCode)
}

/** The Apple or WeChat account with which each phone, by its network address, has signed in last. */
const lastAccounts = state((): Record<string, string> => ({}))

/** Signs a member in, or registers a new one. */
function register(body: any, phone: string) {
  const account = body.unionId ? { appleId: String(body.unionId) } : body.vxOpenId ? { wechatId: String(body.vxOpenId) } : {}
  // anybody can write the address of the sign-in page, and so name an account of his own there
  if (Object.values(account).some(id => id !== lastAccounts[phone])) refuse(500, '请先用该帐号登录，再绑定手机号')
  const mobile = provenNumber(body)
  const known = findMember(mobile)
  for (const [key, id] of Object.entries(account) as ['appleId' | 'wechatId', string][]) {
    if (known?.[key] && known[key] !== id) refuse(407, '该手机号已绑定其他帐号')
  }
  const { shopId, promotionChannel, activityType, activityId, distributionInviteUserId } = body
  const member = known ?? createMember(mobile, { registration: { shopId, promotionChannel, activityType, activityId, distributionInviteUserId } })
  Object.assign(member, account)
  if (!known) happened('registered', member)
  if (body.inviteUserId) happened('invited', { friend: member, inviteUserId: body.inviteUserId, activityId, isNew: !known })
  return login(member, !!known)
}

open.post('/corvel/user/registerAutoLogin', ({ body, client }) => register(body, client))

/** The answer of the older back end, with its code at the beginning. */
open.post('/webKvo/Login/register', ({ body, client }) => {
  try {
    const { legacyToken, ...info } = register(body, client)
    return { token: legacyToken, info, isAuth: info.isAuth }
  } catch (error) {
    throw error instanceof Refusal ? new Refusal(error.code, `[${error.code}]${error.message}`) : error
  }
})

/** Signs in with another provider's account. If no member has it yet, returns its id, which is then bound to a number. */
open.post<typeof api.iosRegisterAPI>('/corvel/user/iosRegister', ({ body, client }) => {
  const sub = lastAccounts[client] = String(body.openId || refuse(500, 'Apple登录失败'))
  const member = allMembers().find(({ appleId }) => appleId === sub)
  return member ? { user: login(member, true) } : { sub }
})
open.post<typeof api.wechatRegisterAPI>('/corvel/user/wechatRegister', ({ body, client }) => {
  const unionid = lastAccounts[client] = String(body.code || refuse(500, '微信登录失败'))
  const member = allMembers().find(({ wechatId }) => wechatId === unionid)
  return member ? { user: login(member, true) } : { unionid }
})
