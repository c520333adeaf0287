/*
 * Checks that the balance and points on the pages agree with the accounts after a change, a failed
 * request or a recharge. Stories book changes directly in the sandbox ledger or line up failing
 * answers, then read the pages again. The accounts hold cents, the pages show yuan. Two stories
 * also watch how the app repeats a failed request for the balance: quietly, at growing intervals,
 * and while a page that needs it is open.
 */
import type { Route } from '@/pageTable'
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { book } from '@sandbox/ledger'
import { expect, it } from 'vitest'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { setNetwork } from '@/shell/network'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const MEMBER = '13800000001'
const known = { locationAuth: 1, rechargeShow: true } as const

it('what a member has is the same on every page, before and after it has changed', async () => {
  const pages: [Route, string][] = [
    ['pages/index/index/index', '268.50余额 1280积分'],
    ['pages/my/my-index/my-index', '268.50账户余额 1280我的积分'],
    ['pages/my/vipCode/vipCode', '268.50余额去充值 1280我的积分'],
    ['packageMy/pages/vipCode/vipCode', '￥268.50账户余额 1280我的积分'],
    ['packageMy/pages/my-wallte/my-wallte', '账户余额268.50 去充值 积分1280'],
    ['packageIndex/pages/integralList/integralList', '1280 去兑换'],
    ['packageMy/pages/my-rechargePage/my-rechargePage', '账户余额（元）268.50'],
    ['packageMy/pages/my-recharge/my-recharge', '账户余额 268.50'],
  ]
  const customer = await openApp('packageMy/pages/my-set/my-set', { as: MEMBER, stored: known })
  for (const [route, text] of pages) {
    await shell.relaunch(route)
    await customer.sees(text)
  }
  // 26850 less 1250 is 25600 cents, shown as 256.00, and 1280 points plus 20 make 1300. The second
  // round expects these on the same pages.
  book(findMember(MEMBER)!, 'balance', -1250, 'correction')
  book(findMember(MEMBER)!, 'points', 20, 'correction')
  for (const [route, text] of pages) {
    await shell.relaunch(route)
    await customer.sees(text.replace('268.50', '256.00').replace('1280', '1300'))
  }
})

it('the head of the home tab has a reward as soon as it is told', async () => {
  // Not awaited yet: the booking and the answers below are to be in place while the page is still
  // loading.
  const opening = openApp('pages/index/index/index', { as: MEMBER })
  book(findMember(MEMBER)!, 'points', 20, 'activity')
  // the tab was read before the reward came
  control.next('/corvel/coupon/getUserCouponSumPoints', { code: 200, data: { availablePoints: 1280, sum: 9 } })
  // The sum of points lined up above is still the old 1280. The page has to come to 1300 by the 20
  // points of this reward.
  control.next('/corvel/miniapp/collect/point/card/view/rewardListNoView', {
    code: 200,
    data: [{ popupType: 1, prizeList: [{ id: 1, type: 3, integral: 20 }, { id: 2, type: 1, prizeName: '鲜奶券' }] }],
  })
  const customer = await opening
  await customer.sees('已获得奖励')
  await customer.sees('1300积分')
})

it('a balance that nobody could say comes by itself, and nobody hears how often that was tried', async () => {
  const customer = await openApp('packageMy/pages/my-set/my-set', { as: MEMBER, stored: known })
  // Both the first request and the first repetition fail. The message may appear for the first
  // one, but has to stay away after that.
  control.next('/corvel/user/balance/getBalance', 'none', 2)
  await shell.open('packageMy/pages/my-rechargePage/my-rechargePage')
  await customer.sees('请求失败')
  await customer.seesNo('请求失败')
  await wait(6000)
  expect(customer.text()).not.toContain('请求失败')
  await customer.sees('账户余额（元）268.50')
})

it('without a network that is tried less and less often, and only while the page is open and somebody signed in', async () => {
  const customer = await openApp('packageMy/pages/my-set/my-set', { as: MEMBER, stored: known })
  let asked = 0
  // Replaces the network for the whole app. Each request fails, and those for the balance are
  // counted.
  setNetwork(async url => { if (url.includes('/getBalance')) asked++; throw new Error('no network') })
  // Starts the count anew for each period. The waits grow as 5, 10, 20 and 40 s, which makes four
  // tries in 100 s; the next would come after 155 s.
  const tries = async (ms: number) => { asked = 0; await wait(ms); return asked }
  // Opens the page 25 times and closes it 24 times. If closed pages went on trying, the count
  // below would be far above four.
  for (let page = 0; page < 25; page++) {
    await shell.open('packageMy/pages/my-recharge/my-recharge')
    await wait(100)
    if (page < 24) await shell.back()
  }
  // tries after 5, 15, 35 and 75 s
  expect(await tries(100_000)).toBe(4)
  // Another page now covers the one that needs the balance, and that has to pause the tries. Going
  // back two pages then closes it for good.
  await shell.open('packageMy/pages/my-set/my-set')
  expect(await tries(100_000)).toBe(0)
  await shell.back(2)
  expect(await tries(100_000)).toBe(0)
  // the pay code asks anew every 10 s, and for the balance as well
  await shell.open('pages/my/vipCode/vipCode')
  // Ten rounds of the pay code in 100 s and up to four repetitions come to 14 at most.
  expect(await tries(100_000)).toBeLessThan(15)
  await shell.open('packageMy/pages/my-recharge/my-recharge')
  await wait(100)
  // The token is kept both in storage and in globalData, so both have to go for nobody to be
  // signed in.
  shell.storage.remove('java_token')
  globalData.java_token = ''
  expect(await tries(100_000)).toBe(0)
  expect(customer.text()).not.toContain('加载中')
})

it('a recharge never shows the balance from before it, on its result or below', async () => {
  const customer = await openApp('packageMy/pages/my-recharge/my-recharge', { as: MEMBER, stored: known })
  await customer.sees('268.50')
  await customer.taps('充值')
  await customer.taps('充值加赠5元券')
  await customer.taps('确 定')
  await customer.taps('同意协议')
  await customer.taps('充 值')
  await customer.taps('支付宝支付')
  await customer.taps('确 定')
  // one request after the payment, and one by the page that shows it
  control.next('/corvel/user/balance/getBalance', { code: 500, message: '系统繁忙' }, 2)
  // With both requests refused the result has to show a dash, not the outdated 268.50. The page
  // below then reads 373.50, which is 268.50 plus 105.
  await customer.taps('确认付款')
  await wait(4000)
  await customer.sees('成功充值100元 当前余额：-')
  await shell.back(2)
  await customer.sees('账户余额 373.50')
  expect(customer.at()).toBe('packageMy/pages/my-recharge/my-recharge')
})
