import { app as backEnd } from '@sandbox/backEnd'
import { control } from '@sandbox/control'
import { expect, it, vi } from 'vitest'
import { isSignedIn } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { deliver } from '@/simulated/phone'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const HOME = 'pages/index/index/index'
const WEB = 'packageIndex/pages/web-view/web-view'

it('opens the page of the notification that has started the app', async () => {
  const link = '/packageIndex/pages/storeSelect/storeSelectApp'
  deliver({ notificationEventType: 'notificationOpened', extras: { url_intentAndroid: link } })
  const customer = await openApp(HOME)
  await customer.comesTo(link.slice(1))
  expect(shell.pages()).toHaveLength(2)
})

it.each([
  ['https://x.example/?a=1', WEB],
  ['/pages/order/orderList/orderList', 'pages/order/orderList/orderListApp'],
  ['/packageMall/pages/diyPage/diyPage?p=301', 'packageMall/pages/diyPage/diyPage'],
])('opens what a notification names: %s', async (link, route) => {
  const customer = await openApp(HOME)
  deliver({ notificationEventType: 'notificationArrived', extras: { url_intentAndroid: link } })
  expect(customer.at()).toBe(HOME)
  deliver({ notificationEventType: 'notificationOpened', extras: { url_intentAndroid: link } })
  await customer.comesTo(route)
})

it('keeps the store of a register-gift link, and a version policy without a word on the file', async () => {
  await openApp(HOME, { query: { registerId: '88', shopId: '12' } })
  control.next('/corvel/app/version/*', { code: 200, message: '', data: { needUpdate: true, description: '更快\n更稳', fileInfo: '' } }, 9)
  // some things are delayed by a second at the start
  await wait(1100)
  await vi.waitFor(() => expect(globalData.hotUpdata.descriptionList).toEqual(['更快', '更稳']), 3000)
  expect(globalData).toMatchObject({ needUpdate: true, updateType: 1, shopId: '12', registerId: '88' })
})

it.each([
  [false, undefined, undefined],
  [true, 'Pixel 9', expect.stringMatching(/^[\da-f]{32}$/)],
])('names the phone to the back end only with consent: %s', async (privacyConsent, model, id) => {
  const asked = vi.spyOn(backEnd, 'request')
  await openApp(HOME, { stored: { privacyConsent } })
  await wait(1100)
  const fields = asked.mock.calls.map(([, init]) => JSON.parse(String(init?.body ?? '{}')))
  const version = fields.find(({ versionNumber }) => versionNumber)
  expect([fields.find(({ infoType }) => infoType === 10)?.content, version.deviceNumber]).toEqual([model, id])
})

it('tells a mistake of a page that nobody waited for', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  const customer = await openApp(HOME)
  const mistake = new Error('odd record')
  dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: mistake }))
  await customer.sees('请求失败')
  expect(logged).toHaveBeenCalledWith(mistake)
})

it('takes a sign-in and an order on a phone whose store is full', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(window, 'localStorage', 'get').mockReturnValue({
    getItem: () => null,
    setItem: () => {
      throw new Error('full')
    },
    removeItem: () => {},
  } as unknown as Storage)
  const customer = await openApp('packageOrder/pages/goodsList/goodsList', { query: { shopSn: '310038883' }, stored: { locationAuth: 1 } })
  await customer.taps('添加今日鲜牛奶 260ml')
  await customer.taps('去结算')
  await customer.taps('本机号码一键登录')
  await expect.poll(isSignedIn).toBe(true)
  await customer.taps('去结算')
  await customer.comesTo('packageOrder/pages/orderSubmit/orderSubmit')
  await customer.sees('今日鲜牛奶 260ml')
})
