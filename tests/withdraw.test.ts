import type { Ending } from '@sandbox/endings'
import { findMember } from '@sandbox/accounts'
import { app } from '@sandbox/backEnd'
import { control } from '@sandbox/control'
import { amountOf } from '@sandbox/ledger'
import { expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

const SITE = 'packageIndex/pages/web-view/web-view'
const WITHDRAW = 'packageDist/pages/withdraw/withdraw'
const DISTRIBUTOR = '13800000004'
const CHECK = '/corvel/api/withdrawCheck/checkWithdrawVerifyCode'
const COST = '/corvel/api/withdrawCheck/computeTaxAndHandlingFee'

startAtNoon()

const earnings = () => amountOf(findMember(DISTRIBUTOR)!, 'earnings')!
const frame = () => document.querySelector('iframe')

/** Sends a message of the distributors' site that opens a page. */
function ask(route: string, query = {}, origin = location.origin) {
  const event = new MessageEvent('message', { data: { open: { route, query } }, origin })
  Object.defineProperty(event, 'source', { value: frame()!.contentWindow })
  dispatchEvent(event)
}

async function withdraw(amount: string) {
  const customer = await openApp(SITE, { as: DISTRIBUTOR, query: { link: '/distribution-h5/prod/index.html' } })
  await vi.waitFor(() => expect(frame()).toBeTruthy())
  const before = frame()
  ask(WITHDRAW, { token: shell.storage.get('java_token'), settledAmount: earnings() })
  await customer.types('请输入金额', amount)
  await customer.taps('提现')
  await customer.sees('验证码已发送至')
  return { customer, before }
}

const codeField = () => document.querySelector<HTMLInputElement>('[aria-label="验证码"]')

async function typeCode(wrong = '') {
  const { code } = await (await app.request(`/sandbox/sms?mobile=${DISTRIBUTOR}`)).json()
  const field = await vi.waitFor(() => codeField() ?? Promise.reject(new Error('no field')))
  field.value = wrong || code
  // some keyboards send the last digit twice
  for (let times = 2; times--;) field.dispatchEvent(new Event('input', { bubbles: true }))
}

it('pays out what was asked for, once, and shows the site anew', async () => {
  const had = 68480
  const { customer, before } = await withdraw('4.35')
  await customer.sees('¥0.03 (0.6%)')
  await typeCode()
  await customer.sees('提现成功')
  await customer.comesTo(SITE)
  expect(earnings()).toBe(had - 435)
  await vi.waitFor(() => expect(frame()).not.toBe(before))
})

it.each<[string, Ending, number]>([
  ['has gone through', { done: 'none' }, 435],
  ['has gone through behind a gateway', { done: 'text' }, 435],
  ['has gone through, says a busy back end not', { done: 'busy' }, 435],
  ['has gone through, which a busy back end calls refused', { done: { code: 500, success: false, message: '系统繁忙' } }, 435],
  ['has not', 'none', 0],
])('a withdrawal without an answer that %s is not called a failure', async (_, end, paid) => {
  const { customer } = await withdraw('4.35')
  control.next(CHECK, end)
  await typeCode()
  await customer.sees('这笔提现可能已经成功')
  expect(customer.text()).not.toContain('提现失败')
  await customer.taps('查看收益')
  await customer.comesTo(SITE)
  expect(earnings()).toBe(68480 - paid)

  // the withdrawal may still be booked, even if new earnings came meanwhile
  ask(WITHDRAW, { token: shell.storage.get('java_token'), settledAmount: earnings() + (paid ? 0 : 100) })
  await customer.comesTo(WITHDRAW)
  await customer.types('请输入金额', '4.35')
  await customer.taps('提现')
  await customer.sees(paid ? '验证码已发送至' : '上一笔提现可能已经成功')
  if (paid) return
  // a wrong code for a new withdrawal doesn't decide about the last one
  await customer.taps('继续提现')
  await customer.sees('验证码已发送至')
  await typeCode('0000')
  await customer.sees('短信验证码校验失败')
  await customer.taps('关闭')
  await customer.taps('提现')
  await customer.sees('上一笔提现可能已经成功')
  await customer.taps('查看收益')
  await customer.comesTo(SITE)

  // nor does the page forget the last one when it opens again
  ask(WITHDRAW, { token: shell.storage.get('java_token'), settledAmount: earnings() + 100 })
  await customer.comesTo(WITHDRAW)
  await customer.types('请输入金额', '4.35')
  await customer.taps('提现')
  await customer.sees('上一笔提现可能已经成功')
})

it('leads to the earnings also when no other page is open', async () => {
  const customer = await openApp(WITHDRAW, { as: DISTRIBUTOR })
  const token = shell.storage.get('java_token')
  await shell.relaunch(WITHDRAW, { token, settledAmount: 68480 })
  await customer.types('请输入金额', '4.35')
  await customer.taps('提现')
  await customer.sees('验证码已发送至')
  control.next(CHECK, 'none')
  await typeCode()
  await customer.taps('查看收益')
  await customer.comesTo('packageDist/pages/h5/index')
  expect((shell.pages()[0]!.page as unknown as { link: string }).link).toContain(`#/personManageData?token=${token}`)
})

it('whoever is refused what was paid after all, since his phone has sent it twice, is told before he gets another code', async () => {
  const { customer } = await withdraw('4.35')
  control.next(CHECK, { done: { code: 500, success: false, message: '短信验证码校验失败' } })
  await typeCode()
  await customer.sees('短信验证码校验失败')
  await wait(60000)
  await customer.taps('重新获取')
  await customer.sees('上一笔提现可能已经成功')
  await customer.taps('查看收益')
  await customer.comesTo(SITE)
  expect(earnings()).toBe(68480 - 435)
})

it('takes no code before the customer has seen what this amount costs', async () => {
  const { customer } = await withdraw('100')
  await customer.sees('¥0.60 (0.6%)')
  await customer.taps('关闭')
  await customer.types('请输入金额', '200')
  control.next(COST, 'busy')
  const sent = vi.spyOn(app, 'request')
  await customer.taps('提现')
  await customer.sees('查询手续费、税费异常')
  expect(customer.text()).not.toContain('¥0.60')
  expect(codeField()).toBeNull()
  await customer.taps('重新查询费用')
  await customer.sees('¥1.20 (0.6%)')
  await typeCode()
  await customer.sees('提现成功')
  const body = sent.mock.calls.find(([url]) => String(url).endsWith(CHECK))![1]!.body
  expect(JSON.parse(String(body))).toMatchObject({ amount: 20000, handlingFee: 120, taxes: 600, withdrawType: 0 })
})

it('takes another code after a wrong one, and offers a new one when none could be sent', async () => {
  const { customer } = await withdraw('4.35')
  await typeCode('0000')
  await customer.sees('短信验证码校验失败')
  expect(codeField()!.value).toBe('')
  await wait(60000)
  control.next('/corvel/api/withdrawCheck/sendWithdrawVerifyCode', 'busy')
  await customer.taps('重新获取')
  await customer.taps('继续提现')
  await customer.sees('获取验证码失败')
  await customer.taps('重新获取')
  await customer.sees('秒后重新获取')
  await typeCode()
  await customer.sees('提现成功')
})

it('the site opens its own pages of the app, and nobody else does', async () => {
  await openApp(SITE, { as: DISTRIBUTOR, query: { link: '/distribution-h5/prod/index.html' } })
  await vi.waitFor(() => expect(frame()).toBeTruthy())
  ask(WITHDRAW, {}, 'https://elsewhere.example')
  ask('packageMy/pages/my-set/my-set')
  await wait(500)
  expect(shell.pages()).toHaveLength(1)
  ask('packageDist/pages/h5/index', { pathH5: 'goodsList', token: 'a&b' })
  await vi.waitFor(() => expect(shell.pages()).toHaveLength(2))
  expect((shell.pages()[1]!.page as unknown as { link: string }).link).toMatch(/\/distribution-h5\/prod\/index\.html#\/goodsList\?token=a%26b&timeStamp=\d+$/)
})
