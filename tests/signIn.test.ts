import type { LoginResult } from '@/common/session'
import { control } from '@sandbox/control'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { now, setClock } from '@/common/clock'
import { clearSession, joinRegister } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { closeApp, openApp } from './app'

const HOME = 'pages/index/index/index'
const ORDERS = 'pages/order/orderList/orderListApp'
const WEB_SIGN_IN = 'packageIndex/pages/loginWebWiew/loginWebWiew'
const BINDING = 'packageIndex/pages/tripartiteWebView/tripartiteWebView'
const OLD_MEMBER = '你已经是老会员了'

const openRoutes = () => shell.pages().map(({ route }) => route)

// between two tests a customer takes his time: taps that follow at once count as one
let moment = now()
beforeEach(() => setClock(moment += 5000))
afterEach(() => { closeApp(); setClock() })

/** What the web page in the view on top posts. */
function post(returnRegisterData: object, origin = location.origin) {
  const event = new MessageEvent('message', { data: { data: { returnRegisterData } }, origin })
  Object.defineProperty(event, 'source', { value: [...document.querySelectorAll('iframe')].at(-1)!.contentWindow })
  dispatchEvent(event)
}

function signedIn(mobile: string, more: Partial<LoginResult> = {}) {
  const { token, java_token } = control.login(mobile)
  return { token, isAuth: true, info: { token: java_token, mobile, isRegister: true, ...more } }
}

describe('with the number of the phone', () => {
  it('signs in on the page that asked, and loads it again', async () => {
    const customer = await openApp(ORDERS)
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees('曙光路店')
    expect(openRoutes()).toEqual([ORDERS])
    expect(shell.storage.get('userInfoData')).toMatchObject({ mobile: '13800000001' })
    await expect.poll(() => shell.storage.get('visitorId')).toMatchObject({ visitorId: expect.stringMatching(/^[\da-f]{32}$/) })
  })

  it('says why a sign-in was refused, and lets the customer try again', async () => {
    const customer = await openApp(ORDERS)
    control.next('/corvel/user/registerAutoLogin', { code: 407, message: '该手机号已绑定其他帐号' })
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees('该手机号已绑定其他帐号')
    expect(shell.storage.get('java_token')).toBe('')
    setClock(now() + 1001)
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees('曙光路店')
  })

  it('gives a new member the register gift once', async () => {
    const customer = await openApp(HOME, { query: { registerId: '88' }, phone: { simNumber: '13911112222' } })
    const signIn = async () => {
      await customer.taps('登录查看订单')
      await customer.taps('本机号码一键登录')
    }
    await customer.taps('订单')
    await signIn()
    await customer.sees('新人鲜奶茶立减券')
    await customer.sees('上午6:30～上午10:00')
    await customer.taps('关闭')
    await customer.comesTo(ORDERS)
    await customer.seesNo('登录查看订单')

    clearSession()
    await shell.relaunch(ORDERS)
    setClock(now() + 1001)
    await signIn()
    await customer.sees(OLD_MEMBER)
    expect(openRoutes()).toEqual([ORDERS])
    expect(globalData.registerId).toBe('')
  })

  it('gives the benefits of an invitation once', async () => {
    const customer = await openApp(ORDERS)
    globalData.cardDetailId = '9'
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.comesTo('packageActivity/pages/pointCard/pointCard')
    expect(shell.pages().at(-1)!.query).toEqual({ joinId: '501' })
    expect(globalData.cardDetailId).toBe('')
  })
})

describe('on the web sign-in page', () => {
  it('signs in a customer without a SIM card, who comes back to the page that asked', async () => {
    const customer = await openApp(ORDERS, { phone: { simNumber: '' } })
    await customer.taps('登录查看订单')
    await customer.comesTo(WEB_SIGN_IN)
    expect(openRoutes()).toEqual([ORDERS, WEB_SIGN_IN])

    post(signedIn('13800000001'), 'https://elsewhere.example')
    post({ token: 'old', info: {} })
    expect(shell.storage.get('token')).toBe('')
    post(signedIn('13800000001'))
    await customer.comesTo(ORDERS)
    await customer.sees('曙光路店')
    expect(openRoutes()).toEqual([ORDERS])
  })

  it('binds a WeChat account to a number, and leaves all sign-in pages at once', async () => {
    const customer = await openApp(ORDERS, { phone: { simNumber: '' }, stored: { qrCodeSubmitFlag: true } })
    await customer.taps('登录查看订单')
    await customer.comesTo(WEB_SIGN_IN)
    post({ type: 'weixin' })
    await customer.taps('继续')
    await customer.comesTo(BINDING)
    const { link } = shell.pages().at(-1)!.page as unknown as { link: string }
    expect(JSON.parse(decodeURIComponent(link.split('initData=')[1]!))).toEqual({ shopId: '', promotionChannel: '', activityType: '', activityId: '', cardDetailId: '', inviterMobile: '', registerType: 9, vxOpenId: 'wechat-owner' })
    post(signedIn('13800000001'))
    await customer.sees(OLD_MEMBER)
    expect(openRoutes()).toEqual([ORDERS])
    expect(shell.storage.get('qrCodeSubmitFlag')).toBe('')
  })
})

it('shows a new member of the home tab what he has got, and leads back', async () => {
  const customer = await openApp(HOME, { as: '13800000002' })
  Object.assign(globalData, { registerId: '88', shopId: '12' })
  expect([joinRegister(true, { pageName: 'index' }), joinRegister(0)]).toEqual([false, true])
  expect(joinRegister(false, { pageName: 'index' })).toBe(true)
  await customer.sees('恭喜您注册成功')
  expect(shell.pages().at(-1)!.query).toEqual({ id: '12', delta: '2' })
  await customer.sees('新人鲜奶茶立减券')
  await expect.poll(customer.at, { timeout: 6000 }).toBe(HOME)
})

it('forgets the member at sign-out', async () => {
  await openApp(HOME, { as: '13800000001', stored: { userIDs: '13800000001', userInfoData: { mobile: '13800000001' }, isAuth: true } })
  await expect.poll(() => globalData.java_token).not.toBe('')
  clearSession()
  expect((['token', 'java_token', 'userIDs', 'userInfoData', 'isAuth'] as const).map(key => shell.storage.get(key))).toEqual(['', '', '', '', ''])
  expect([globalData.token, globalData.java_token]).toEqual(['', ''])
})
