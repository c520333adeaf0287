import { findMember } from '@sandbox/accounts'
import { app as backEnd } from '@sandbox/backEnd'
import { control } from '@sandbox/control'
import { describe, expect, it, vi } from 'vitest'
import { enter } from '@/app'
import { openRoute } from '@/common/links'
import { recordText } from '@/common/query'
import { openServiceChat } from '@/features/service/serviceChat'
import { pageTable } from '@/pageTable'
import * as shell from '@/shell'
import { readAddress, watchAddress } from '@/shell/address'
import { openCard } from '@/simulated/people'
import { deliver } from '@/simulated/phone'
import { ended, openApp, startAtNoon, wait } from './app'

startAtNoon()

const HOME = 'pages/index/index/index'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const CHECKOUT = 'packageOrder/pages/orderSubmit/orderSubmit'
const CODE = 'packageIndex/pages/wxloginCode/wxloginCode'
const NUMBER = 'packageIndex/pages/wxLogin/wxLogin'
const CARD_FACE = 'packageActivity/pages/vipCard/uploadCard/uploadCard'
const CARD_ADDRESS = 'packageActivity/pages/vipCard/selectAddr/selectAddr'
const GOODS = 'packageMall/pages/goodsDetail/goodsDetail'
const WEB = 'packageIndex/pages/web-view/web-view'
const GROUP = 'packageOrder/pages/collage/inCollage/inCollage'
const group = JSON.stringify({ activityId: 61, goodsId: 6100, gpId: 'G61' })
const mobile = '13800000001'
/** data of a link with a stranger's WeChat account, which must not be bound to the mobile number of the customer who opens it */
const takeover = recordText({ mobile, ticket: 'solved', vxOpenId: 'stranger' })

describe('who comes by a link', () => {
  it.each<[string, string, string, object?]>([
    ['is on the page that it names', `${GOODS}?g=7001&shareMobile=13800000002`, GOODS, { g: '7001', shareMobile: '13800000002' }],
    ['is there though a blank was copied along', `${MENU}?shopSn=310038883%20`, MENU, { shopSn: '310038883' }],
    ['says himself where to deliver', `${MENU}?shopSn=310038883&addressName=X&addrInfo=${recordText({ id: 1, address: 'X' })}`, MENU, { shopSn: '310038883' }],
    ['can join the group that it names', `${GROUP}?orderInfo=${encodeURIComponent(group)}`, GROUP, { orderInfo: group }],
    ['pays with a card of his own', `pages/my/vipCode/vipCode?cradItem=${recordText({ cardId: 1, cardNo: '668800000011' })}`, 'pages/my/vipCode/vipCode'],
    ['chooses what to buy', `${CHECKOUT}?shopSn=310038883`, MENU, { shopSn: '310038883' }],
    [
      'pays what a printed code names',
      `${CHECKOUT}?q=https%253A%252F%252Fx.example%252F%253FqrType%253D1&shopName=X`,
      CHECKOUT,
      { q: 'https%3A%2F%2Fx.example%2F%3FqrType%3D1' },
    ],
    ['types his own number for a sign-in', `${CODE}?data=${takeover}`, NUMBER],
    ['binds no account of a stranger', 'packageIndex/pages/tripartiteWebView/tripartiteWebView', 'packageIndex/pages/loginWebWiew/loginWebWiew'],
    ['has a card of his own made from the beginning', `${CARD_ADDRESS}?from=AddressSelect&vipAddr=X&vipName=X&addrPhone=1&cardImg=X`, CARD_FACE],
    ['and with a picture of his own', `${CARD_FACE}?cardImg=X`, CARD_FACE],
    ['sees no payment that never was', 'packageActivity/pages/couponGroup/couponResult/couponResult?money=100', 'pages/order/orderList/orderListApp'],
    ['is at home when the link leads nowhere', 'packageOld/pages/gone/gone?id=1', HOME],
  ])('%s', (_, link, route, query = {}) => {
    sessionStorage.clear()
    location.hash = `#/${link}`
    expect(readAddress()).toEqual({ route, query })
  })

  it('is never led on by a page that gives way to another one', () => {
    const begins = [...pageTable.values()].flatMap(({ handedOver }) => handedOver ?? [])
    expect(begins.filter(route => pageTable.get(route)!.handedOver)).toEqual([])
  })

  it('finds the menu of the store, and not a delivery as his last order was', async () => {
    const customer = await openApp(HOME, { as: mobile, stored: { orderType: '3', addrIn: '2', addressLocationInfo: '湖滨花园' } })
    await ended(openCard({ title: '', path: `/${MENU}?shopSn=310038883` }))
    await customer.sees('今日鲜牛奶')
    expect(customer.text()).not.toContain('湖滨花园')
  })

  it.each([
    ['a card', (link: string) => openCard({ title: '', path: link })],
    ['a notification', async (link: string) => deliver({ notificationEventType: 'notificationOpened', extras: { url_intentAndroid: link } })],
    ['a text', openRoute],
  ])('gets no text message by %s', async (_, follow) => {
    const customer = await openApp(HOME)
    await ended(follow(`/${CODE}?data=${takeover}`))
    await customer.comesTo(NUMBER)
    await wait(500)
    expect(await (await backEnd.request(`/sandbox/sms?mobile=${mobile}`)).json()).toMatchObject({ count: 0 })
  })
})

it('registers with nothing but the number and its code, whatever else was handed over', async () => {
  await openApp(HOME)
  control.next('/corvel/public/sms/*', { code: 200, message: '', data: true }, 2)
  const asked = vi.spyOn(backEnd, 'request')
  await shell.open(CODE, { data: takeover })
  await wait(100)
  const field = document.querySelector<HTMLInputElement>('[aria-label="验证码"]')!
  field.value = '123456'
  field.dispatchEvent(new Event('input'))
  const register = () => asked.mock.calls.find(([url]) => String(url).endsWith('/registerAutoLogin'))
  await vi.waitFor(async () => { await wait(100); expect(register()).toBeTruthy() })
  expect(JSON.parse(register()![1]!.body as string)).toMatchObject({ tel: mobile })
  expect(register()![1]!.body).not.toContain('stranger')
  expect(findMember(mobile)!.wechatId).toBeUndefined()
})

it('keeps its page in a reload, and shows nobody what only pages say to each other', async () => {
  const customer = await openApp(HOME, { as: mobile })
  watchAddress(enter)
  const menu = { shopSn: '310038883', addressName: '湖滨花园' }
  for (const [route, query, shown] of [
    [CARD_ADDRESS, { from: 'AddressSelect', vipAddr: '湖滨花园', cardImg: 'x' }, ''],
    [WEB, { contactDataUrl: encodeURIComponent(`${location.origin}/chat/?tel=${mobile}`) }, ''],
    [MENU, menu, '?shopSn=310038883'],
  ] as const) {
    await shell.open(route, query)
    await expect.poll(() => location.hash).toBe(`#/${route}${shown}`)
    expect(readAddress()).toEqual({ route, query, reloaded: true })
  }
  // a link pasted into the address bar may contain no more than one that starts the app
  location.hash = `#/${GOODS}?g=7001&distributionInviteUserId=4`
  dispatchEvent(new PopStateEvent('popstate', { state: null }))
  await customer.comesTo(GOODS)
  await expect.poll(() => findMember(mobile)!.distributor).toBe(4)
  // the same address opened by somebody else
  location.hash = `#/${MENU}?shopSn=310038883`
  sessionStorage.clear()
  expect(readAddress()).toEqual({ route: MENU, query: { shopSn: '310038883' } })
})

describe('a web page', () => {
  const LINK = 'https://www.brenvolarkmoor.com.member-center.account-check.evil.example/login'
  const rights = () => vi.mocked(HTMLIFrameElement.prototype.setAttribute).mock.calls.findLast(([name]) => name === 'sandbox')![1]

  it.each([
    ['of a stranger says whose it is, and can do nothing in the name of the chain', LINK, '…kmoor.com.member-center.account-check.evil.example', false],
    ['of the chain is called as it calls itself', `${location.origin}/agreement.html`, '', true],
  ])('%s', async (_, link, title, trusted) => {
    vi.spyOn(HTMLIFrameElement.prototype, 'setAttribute')
    await openApp(HOME)
    await ended(openCard({ title: '', path: `/${WEB}?link=${encodeURIComponent(link)}` }))
    expect(document.querySelector('.stack-page:not([inert]) h1')?.textContent ?? '').toBe(title)
    expect(rights().includes('allow-same-origin')).toBe(trusted)
  })

  it('of the service chat is trusted if the app opens it, not by a link to a chat of somebody else on the same host', async () => {
    vi.spyOn(HTMLIFrameElement.prototype, 'setAttribute')
    vi.stubEnv('VITE_CHAT_ADDRESS', 'https://chat.example/')
    const title = () => document.querySelector('.stack-page:not([inert]) h1')?.textContent ?? ''
    await openApp(WEB, { query: { link: 'https://chat.example/?accessId=theirs' } })
    expect([title(), rights()]).toEqual(['chat.example', 'allow-scripts allow-forms allow-popups'])
    await openServiceChat('service')
    expect([title(), rights()]).toEqual(['', expect.stringContaining('allow-same-origin')])
    vi.unstubAllEnvs()
  })

  it('of a partner, whom the chain itself has named, keeps what it needs', async () => {
    vi.spyOn(HTMLIFrameElement.prototype, 'setAttribute')
    await openApp(HOME)
    await openRoute('https://partner.example/')
    expect(document.querySelector('.stack-page:not([inert]) h1')!.textContent).toBe('partner.example')
    expect(rights()).toContain('allow-same-origin')
  })
})
