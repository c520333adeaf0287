/*
 * Walks through a withdrawal as the app does it: ask for a code, read it from the simulated SMS,
 * then send the amount with its cost. Wrong requests come first and must leave both the earnings
 * and the code untouched, since the right request afterwards uses that same code.
 */
import { beforeEach, expect, it } from 'vitest'
import { memberById } from '../accounts'
import { control } from '../control'
import { app } from '../index'
import { amountOf } from '../ledger'

const DISTRIBUTOR = '13800000004'

beforeEach(() => control.reset())

async function ask(path: string, body: object) {
  const answer = await app.request(`/corvel/api/withdrawCheck/${path}`, {
    method: 'POST',
    headers: { token: control.login(DISTRIBUTOR).java_token },
    body: JSON.stringify(body),
  })
  return answer.json()
}

it('pays once for each code, and only what is there at its right cost', async () => {
  await ask('sendWithdrawVerifyCode', {})
  const { code: captcha } = await (await app.request(`/sandbox/sms?mobile=${DISTRIBUTOR}`)).json()
  // 0.6% of 435 is 2.61, rounded to 3, and 3% is 13.05, rounded to 13.
  const right = { amount: 435, handlingFee: 3, taxes: 13, withdrawType: 0, captcha }
  const earnings = () => amountOf(memberById(4)!, 'earnings')
  for (const [wrong, message] of [
    [{ amount: 434.99999999999994 }, '提现金额不正确'],
    [{ amount: 68481, handlingFee: 411, taxes: 2054 }, '提现金额不能大于可提现金额'],
    [{ handlingFee: undefined }, '手续费或税费有变化，请重新确认'],
    [{ captcha: '0000' }, '短信验证码校验失败'],
  ] as const) {
    expect(await ask('checkWithdrawVerifyCode', { ...right, ...wrong })).toMatchObject({ success: false, message })
  }
  expect(earnings()).toBe(68480)
  expect(await ask('checkWithdrawVerifyCode', right)).toMatchObject({ success: true })
  expect(await ask('checkWithdrawVerifyCode', right)).toMatchObject({ success: false })
  // 68480 less 435, taken once although the request was sent twice.
  expect(earnings()).toBe(68045)
})
