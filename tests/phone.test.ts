/*
 * Puts other phones under the app and checks that it copes when an ability fails, stays silent or
 * is refused. The phone is shared by the whole app: takePhone swaps it, and the simulated one has
 * to be put back after a story, or the next test would run on the wrong phone. Most stories do
 * this through onPhone, and silence stands for a call that nobody answers.
 */
import type { Phone } from '@/shell/phone'
import { findMember } from '@sandbox/accounts'
import { app as backEnd } from '@sandbox/index'
import { expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { messages } from '@/shell/messages'
import { takePhone } from '@/shell/phone'
import { simulated } from '@/simulated/phone'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const MEMBER = '13800000001'

it('another phone takes a payment, and one that it refuses can be made again', async () => {
  const requestPayment = vi.fn<Phone['requestPayment']>()
  const customer = await openApp('packageMy/pages/my-recharge/my-recharge', { as: MEMBER, stored: { locationAuth: 1, rechargeShow: true } })
  // This phone has just the abilities named here, hence the cast; a call to another one would find
  // nothing.
  takePhone({ platform: 'ios', permissions: simulated.permissions, locationService: false, requestPayment } as Partial<Phone> as Phone)
  try {
    await customer.taps('充值')
    await customer.taps('充值加赠5元券')
    await customer.taps('确 定')
    await customer.taps('同意协议')
    await customer.taps('充 值')
    await customer.taps('微信支付')
    // Rejects the first payment alone. The order stays unpaid, so it can be paid from the order
    // list later.
    requestPayment.mockRejectedValueOnce(new Error('left'))
    await customer.taps('确 定')
    await customer.sees('支付失败')
    expect(findMember(MEMBER)!.balance).toBe(26850)

    // as a payment service does, this reports the payment to the back end
    requestPayment.mockImplementation(async (_, order) => {
      // The order is a string for some payment services and an object for others; the cast takes
      // the object, whose prepayid tells the back end which payment to settle.
      const { prepayid: payment } = order as Exclude<typeof order, string>
      await backEnd.request('/sandbox/payment', {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ payment, end: 'paid' }),
      })
    })
    await shell.relaunch('pages/order/orderList/orderListApp')
    await customer.taps('立即支付')
    await customer.sees('成功充值100元')
    // The balance grows by 10500 cents, from 26850 to 37350: the 100 yuan paid and 5 on top.
    expect(findMember(MEMBER)!.balance).toBe(37350)
    expect(requestPayment).toHaveBeenLastCalledWith('wxpay', {
      appid: 'sandbox',
      noncestr: 'sandbox',
      package: 'Sign=Sandbox',
      partnerid: 'sandbox',
      prepayid: expect.stringContaining('pay-2'),
      timestamp: expect.stringMatching(/^\d{10}$/),
      sign: 'sandbox',
    })
  } finally {
    takePhone(simulated)
  }
})

/**
 * The promise never settles. The function has a name because the sign-in story compares with it to
 * pick out this case.
 */
const silence = () => new Promise<never>(() => {})

/** Runs a story on a phone that differs from the usual one. */
async function onPhone(different: Partial<Phone>, story: () => Promise<void>) {
  takePhone({ ...simulated, ...different })
  await story().finally(() => takePhone(simulated))
}

// Throwing at once is a case of its own, since a handler attached to the returned promise wouldn't
// catch it.
it.each<[string, () => unknown]>([
  ['fails', () => Promise.reject(new Error('the client isn\'t ready'))],
  ['fails at once', () => { throw new Error('no client') }],
  ['answers nothing', async () => null],
  ['never answers, at his next tap', silence],
])('who can\'t use the one-click sign-in gets the web page: the phone %s', async (_, getNumberToken) => {
  const customer = await openApp('pages/my/my-index/my-index')
  await onPhone({ getNumberToken: getNumberToken as Phone['getNumberToken'] }, async () => {
    await customer.taps('登录')
    // Just over ten seconds. A phone that is still silent then needs a second tap to get to the
    // web page; in the other cases the first tap has led there.
    await wait(10001)
    if (getNumberToken === silence) await customer.taps('登录')
    await customer.comesTo('packageIndex/pages/loginWebWiew/loginWebWiew')
  })
})

it.each<[string, () => Promise<unknown>]>([
  ['never comes', silence],
  ['is none', async () => ({ latitude: 0, longitude: 0 })],
])('a delivery goes on without the customer\'s position if that %s', async (_, getPosition) => {
  const customer = await openApp('pages/index/index/index', { as: MEMBER, stored: { locationAuth: 1 } })
  // With the permission granted, the position itself is what fails. Latitude and longitude 0 have
  // to count as no position.
  await onPhone({ permissions: { ...simulated.permissions, location: 'granted' }, getPosition: getPosition as Phone['getPosition'] }, async () => {
    await customer.taps('外送到家')
    await wait(15000)
    await customer.sees('以下地址超出配送范围')
  })
})

it('who comes back from another app without its answer can go on', async () => {
  await openApp('pages/index/index/index')
  await onPhone({ requestPayment: silence, shareCard: silence }, async () => {
    // Both calls start while the app is in front and aren't awaited yet, so that it can leave and
    // return meanwhile. Soon after the return the payment counts as failed and the sharing as
    // done.
    const ends = Promise.allSettled([shell.requestPayment('alipay', 'order'), shell.shareCard({ title: '', path: '' })])
    shell.running.front = false
    await wait(60000)
    shell.running.front = true
    await wait(3000)
    expect(await ends).toMatchObject([{ status: 'rejected' }, { value: true }])
  })
})

it.each([
  ['stays', true],
  ['has gone back meanwhile', false],
])('who refuses calls is led to the settings if he %s', async (_, stays) => {
  const customer = await openApp('pages/index/index/index', { phone: { permissions: { ...simulated.permissions, phone: 'denied' } } })
  await shell.open('packageMy/pages/my-redemption/my-redemption')
  await customer.taps('400-000-0000')
  await customer.sees('请开启电话权限')
  if (!stays) await shell.back()
  await wait(2000)
  expect(!!messages.question).toBe(stays)
})
