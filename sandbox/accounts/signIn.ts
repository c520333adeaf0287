import type { Member } from '.'
import type { LoginResult } from '../../src/common/session'
import { allMembers, createMember, findMember, signIn } from '.'
import { app, open, refuse } from '../backEnd'
import { happened } from '../events'
import { state } from '../state'

/** Codes sent by text message; whoever holds the simulated phone reads them at /sandbox/sms. */
const sms = state(() => ({ codes: new Map<string, string>(), count: 0 }))

app.get('/sandbox/sms', c => c.json({ code: sms.codes.get(c.req.query('mobile') ?? '') ?? '' }))

open.post('/corvel/public/sms/getMobileCaptcha', ({ body }) => {
  const mobile = String(body.mobile ?? '')
  if (!/^1\d{10}$/.test(mobile)) refuse(500, '手机号格式不正确')
  sms.codes.set(mobile, String(135791 + ++sms.count * 7919).slice(-6))
  return { requestId: `sms-${sms.count}` }
})

function login(member: Member, existed: boolean): LoginResult & { legacyToken: string } {
  const { token, java_token } = signIn(member.mobile)
  return { token: java_token, legacyToken: token, mobile: member.mobile, vxOpenId: `open-${member.id}`, unionId: `union-${member.id}`, isRegister: existed, isAuth: true }
}

/** The number that a sign-in proves: by the phone's own SIM card or by a code that was sent to it. */
function provenNumber({ userMobilePhoneBO, tel, verifyCode }: any): string {
  const sim = String(userMobilePhoneBO?.token ?? '').match(/^sim:(1\d{10})$/)?.[1]
  if (sim) return sim
  if (!tel || !verifyCode || sms.codes.get(String(tel)) !== String(verifyCode)) return refuse(500, '验证码错误或已失效')
  sms.codes.delete(String(tel))
  return String(tel)
}

open.post('/corvel/user/registerAutoLogin', ({ body }) => {
  const mobile = provenNumber(body)
  const known = findMember(mobile)
  const account = body.unionId ? { appleId: String(body.unionId) } : body.vxOpenId ? { wechatId: String(body.vxOpenId) } : {}
  for (const [key, id] of Object.entries(account) as ['appleId' | 'wechatId', string][]) {
    if (known?.[key] && known[key] !== id) refuse(407, '该手机号已绑定其他帐号')
  }
  const { shopId, promotionChannel, activityType, activityId, distributionInviteUserId } = body
  const member = known ?? createMember(mobile, { registration: { shopId, promotionChannel, activityType, activityId, distributionInviteUserId } })
  Object.assign(member, account)
  if (!known) happened('registered', member)
  return login(member, !!known)
})

/** An account of another provider: the member that it belongs to, else its id, to be bound to a number. */
open.post('/corvel/user/iosRegister', ({ body }) => {
  const sub = String(body.openId || refuse(500, 'Apple登录失败'))
  const member = allMembers().find(({ appleId }) => appleId === sub)
  return member ? { user: login(member, true) } : { sub }
})
open.post('/corvel/user/wechatRegister', ({ body }) => {
  const unionid = String(body.code || refuse(500, '微信登录失败'))
  const member = allMembers().find(({ wechatId }) => wechatId === unionid)
  return member ? { user: login(member, true) } : { unionid }
})
