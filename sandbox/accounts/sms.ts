import type * as api from '../../src/api'
import { REVIEW_NUMBER } from '../../src/config'
import { app, open, refuse } from '../backEnd'
import { clock } from '../clock'
import { state } from '../state'
import { checkPicture, checkTicket } from './captcha'

const MINUTE = 60000

/** Codes in text messages: valid for five minutes and one sign-in. */
const sms = state(() => ({ codes: new Map<string, { code: string, until: number }>(), count: 0 }))

// for the simulated phone, which shows its text messages; without a number the last one
app.get('/sandbox/sms', c => {
  const mobile = c.req.query('mobile') ?? [...sms.codes.keys()].at(-1) ?? ''
  return c.json({ mobile, code: sms.codes.get(mobile)?.code ?? '', count: sms.count })
})

export function send(mobile: string, digits: 4 | 6): void {
  if (!/^1\d{10}$/.test(mobile)) refuse(500, '手机号格式不正确')
  sms.codes.delete(mobile)
  sms.codes.set(mobile, { code: String(135791 + ++sms.count * 7919).slice(-digits), until: clock.now() + 5 * MINUTE })
}

open.post<typeof api.sendCode>('/corvel/public/sms/getMobileCaptcha', ({ body }) => {
  if (body.mobile !== REVIEW_NUMBER()) checkPicture(body.requestId, body.captcha)
  send(String(body.mobile), 4)
})

for (const path of ['getMobileCaptchaBySvc', 'getMobileCaptchaBySvcWeixin']) {
  open.post(`/corvel/public/sms/${path}`, ({ body }) => {
    checkTicket(body.ticket)
    send(String(body.mobile), body.sixDigit ? 6 : 4)
  })
}

function isRight(mobile: unknown, code: unknown): boolean {
  const sent = sms.codes.get(String(mobile))
  return !!sent && sent.until > clock.now() && sent.code === String(code)
}
open.post<typeof api.checkVerificationNew>(
  '/corvel/public/sms/checkVerificationNew',
  ({ body }) => isRight(body.mobile, body.verification) || refuse(500, '验证码错误或已失效'),
)

/** Returns the number that a code proves; each code can be used once. */
export function provenBy(mobile: unknown, code: unknown): string {
  if (!isRight(mobile, code)) refuse(500, '短信验证码校验失败')
  sms.codes.delete(String(mobile))
  return String(mobile)
}
