import type { MockInstance } from 'vitest'
import type { JumpLink } from '@/api/records/decoration'
import { app as backEnd } from '@sandbox/index'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { onClickBanner, onClickJumpUrl, openRoute, openWebPage, webAddress } from '@/common/links'
import * as shell from '@/shell'
import { setNetwork } from '@/shell/network'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const START = 'packageMall/pages/diyPage/diyPage'
const WEB = 'packageIndex/pages/web-view/web-view'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const PICKER = 'packageIndex/pages/storeSelect/storeSelectApp'
const here = { latitude: 30.25, longitude: 120.13 }

const start = (stored = {}) => openApp(START, { query: { pageCid: 301 }, as: '13800000001', stored })
const top = () => { const { route, query } = shell.pages().at(-1)!; return { route, query } }
/** Waits until a link has been followed. */
const settled = () => wait(40)

describe('a link of the back end', () => {
  it.each<[string, JumpLink, string, object?]>([
    ['a page', { jumpPageType: 9, jumpUrl: '/packageIndex/pages/web-view/web-view?link=a%20b' }, WEB, { link: 'a%20b' }],
    ['a page whose twin the app draws', { jumpPageType: 1, jumpUrl: '/packageIndex/pages/storeSelect/storeSelect?id=7?x=1' }, PICKER, { id: '7' }],
    ['that twin itself', { jumpPageType: 1, jumpUrl: `/${PICKER}?id=7` }, PICKER, { id: '7' }],
    ['the menu', { jumpPageType: 1, basePageType: 4, jumpUrl: `/${MENU}?shopSn=310038883` }, MENU, { shopSn: '310038883' }],
    ['the my tab', { jumpPageType: 1, basePageType: 2, jumpUrl: '/pages/my/my-index/my-index' }, 'pages/my/my-index/my-index'],
    ['the order tab', { jumpPageType: 1, basePageType: 8, jumpUrl: '/pages/order/orderList/orderList' }, 'pages/order/orderList/orderListApp'],
    [
      'a web page',
      { jumpPageType: 7, jumpType: 2, jumpUrl: '', jumpUrlH5: 'HTTPS://x.example/?a=1&b=2#c' },
      WEB,
      { link: 'HTTPS%3A%2F%2Fx.example%2F%3Fa%3D1%26b%3D2%23c' },
    ],
    [
      'a web page that stands where a page should',
      { jumpPageType: 9, jumpUrl: ' https://x.example/?from=pages/index/index/index' },
      WEB,
      { link: 'https%3A%2F%2Fx.example%2F%3Ffrom%3Dpages%2Findex%2Findex%2Findex' },
    ],
    [
      'a page though a line break was copied along',
      { jumpPageType: 9, jumpUrl: '/packageMall/pages/evaluationList/evaluationList?goodsId=7001\n' },
      'packageMall/pages/evaluationList/evaluationList',
      { goodsId: '7001' },
    ],
    ['the store picker in place of a menu without a store', { jumpPageType: 1, jumpUrl: `/${MENU}` }, PICKER, { tipsIndex: '3' }],
    ['a web page where no other app is named', { jumpPageType: 7, jumpType: 1, jumpUrlH5: 'https://x.example/' }, WEB, { link: 'https%3A%2F%2Fx.example%2F' }],
  ])('leads to %s', async (_, link, route, query = {}) => {
    const customer = await start(here)
    onClickJumpUrl(link)
    await customer.comesTo(route)
    expect(top().query).toEqual(query)
  })

  it('leads to the store picker in place of the menu while nobody knows where the customer is', async () => {
    const customer = await start()
    onClickJumpUrl({ jumpPageType: 1, jumpUrl: `/${MENU}?shopSn=310038883` })
    await customer.comesTo(PICKER)
    expect(top().query).toEqual({ tipsIndex: '3' })
  })

  it('hands links to the home page back', async () => {
    await start()
    const toHome = vi.fn()
    onClickJumpUrl({ jumpPageType: 1, jumpUrl: '/pages/index/index/index?popupPointCard=1' }, toHome)
    await settled()
    expect(toHome).toHaveBeenCalledWith('/pages/index/index/index?popupPointCard=1')
    expect(top().route).toBe(START)
  })

  it('scrolls to a module of the page shown', async () => {
    const customer = await start()
    await customer.sees('早餐计划')
    const scroll = vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(function (this: Element) { this.setAttribute('data-seen', '') })
    onClickJumpUrl({ jumpPageType: 12, moduleKey: 'order' })
    await vi.waitFor(() => expect(scroll).toHaveBeenCalled())
    expect(document.querySelector('[data-seen]')!.id).toBe('order')
  })

  it.each<[string, JumpLink]>([
    ['nothing', { jumpPageType: 1, jumpUrl: '', jumpUrlZfb: undefined }],
    ['an address of the app\'s own scheme', { jumpPageType: 1, jumpUrl: 'KVO://coupon' }],
    ['a script', { jumpPageType: 7, jumpType: 2, jumpUrlH5: 'javascript:alert(1)' }],
    ['another platform\'s app only', { jumpPageType: 7, jumpType: 4, jumpUrl: 'x', jumpUrlAppIos: 'other://' }],
  ])('stays where it is for %s', async (_, link) => {
    const customer = await start()
    onClickJumpUrl(link)
    await settled()
    expect(top().route).toBe(START)
    expect(customer.text()).not.toContain('打开')
  })

  it.each<[string, JumpLink]>([
    ['an unknown page', { jumpPageType: 9, jumpUrl: '/packageOld/pages/gone/gone?id=1' }],
    ['a tab that is none', { jumpPageType: 1, basePageType: 1, jumpUrl: `/${MENU}` }],
  ])('tells of %s and stays', async (_, link) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    const customer = await start()
    onClickJumpUrl(link)
    await customer.sees('页面打开失败')
    expect(top().route).toBe(START)
  })

  it.each<[string, JumpLink, string]>([
    ['another app', { jumpUrl: 'x', jumpUrlApp: 'com.example.other' }, 'com.example.other'],
    ['a WeChat mini-program', { appIdOriginal: 'gh_1', jumpUrl: 'pages/a?b=1' }, 'gh_1/pages/a?b=1'],
    ['an Alipay mini-program', { appIdZfb: '2021', jumpUrlZfb: 'pages/a?b=1&c=2' }, 'alipays://platformapi/startapp?appId=2021&page=pages/a?b%3D1%26c%3D2'],
  ])('hands over to %s', async (_, link, address) => {
    const customer = await start()
    onClickJumpUrl({ jumpPageType: 7, jumpType: 4, ...link })
    await customer.sees(address)
  })

  it('offers a sign-in in place of another app, but opens pages, before the privacy policy is agreed to', async () => {
    const customer = await openApp(START, { query: { pageCid: 301 }, phone: { simNumber: '' }, stored: { privacyConsent: undefined } })
    onClickJumpUrl({ jumpPageType: 1, jumpUrl: `/${PICKER}` })
    await customer.comesTo(PICKER)
    await settled()
    expect(top().route).toBe(PICKER)
    onClickJumpUrl({ jumpPageType: 7, jumpType: 4, jumpUrl: 'x', jumpUrlApp: 'com.example.other' })
    await customer.comesTo('packageIndex/pages/loginWebWiew/loginWebWiew')
    expect(customer.text()).not.toContain('com.example.other')
  })
})

describe('other links', () => {
  it.each([
    ['HTTP://x.example/a?b=1', WEB],
    ['wxappid=wx123?path=pages/a?b=1', START],
    [`/${PICKER}`, PICKER],
    ['kvo://x', START],
  ])('of a recharge banner: %s', async (link, route) => {
    const customer = await start()
    onClickBanner(link)
    await settled()
    await customer.comesTo(route)
    expect(customer.text().includes('wx123/pages/a?b=1')).toBe(link.startsWith('wx'))
  })

  it('of a recharge banner lead nobody anywhere who is not signed in', async () => {
    await openApp(START, { query: { pageCid: 301 } })
    onClickBanner(`/${PICKER}`)
    await settled()
    expect(top().route).toBe(START)
  })

  it.each([
    ['https%3A%2F%2Fx.example%2F%3Fa%3D1', WEB, { link: 'https%3A%2F%2Fx.example%2F%3Fa%3D1' }],
    ['https://x.example/?q=A%26B', WEB, { link: 'https%3A%2F%2Fx.example%2F%3Fq%3DA%2526B' }],
    ['%2Fpages%2Fmy%2Fmy-index%2Fmy-index', 'pages/my/my-index/my-index', {}],
    ['packageIndex/pages/storeSearch/storeSearch?city=A%26B', 'packageIndex/pages/storeSearch/storeSearchApp', { city: 'A%26B' }],
    ['data:text/html,x', START, { pageCid: '301' }],
  ])('inside a text: %s', async (link, route, query) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    const customer = await start()
    await openRoute(link)
    await customer.comesTo(route)
    expect(top().query).toEqual(query)
  })
})

describe('the web-view page', () => {
  let frame: MockInstance<(address: string) => void>
  beforeEach(() => { frame = vi.spyOn(HTMLIFrameElement.prototype, 'src', 'set') })

  it.each([
    ['https://x.example/a?b=1&c=%25#/d', 'https://x.example/a?b=1&c=%25#/d'],
    // links in notifications may be encoded as a whole
    ['https%3A%2F%2Fx.example%2Fa%3Fb%3D1%26c%3D2', 'https://x.example/a?b=1&c=2'],
  ])('shows the address that it is opened for: %s', async (address, shown) => {
    const customer = await start()
    openWebPage(address)
    await customer.comesTo(WEB)
    expect(frame.mock.lastCall?.[0]).toBe(shown)
  })

  it.each([
    [{ link: 'https%3A%2F%2Fx.example%2F', token: 't', contactDataUrl: 'https%3A%2F%2Fchat.example%2F%3Fq%3D%2525' }, 'https://chat.example/?q=%25'],
    [{ link: 'https://x.example/#/a', token: 't' }, 'https://x.example/#/a?token=t'],
    [{ link: '/hybrid/page.html' }, '/hybrid/page.html'],
    [{ link: 'javascript:alert(1)' }, undefined],
    [{ link: 'JavaScript%3Aalert(1)' }, undefined],
    [{ link: 'data:text/html,x' }, undefined],
    [{ link: 'file:///etc/hosts' }, undefined],
    [{ link: '%E0%A4%A' }, undefined],
    [{ link: 'https://%' }, undefined],
    [{}, undefined],
  ])('shows for %o: %s', async (query, shown) => {
    await openApp(WEB, { query })
    expect(frame.mock.lastCall?.[0]).toBe(shown)
  })

  it('is shown safely where the app is', () => {
    vi.stubGlobal('location', { protocol: 'https:' })
    expect(['http://x.example/?a=http://b', 'HTTPS://x.example/', '/hybrid/page.html', '/\\x.example', '%2F%09%2Fx.example'].map(webAddress)).toEqual([
      'https://x.example/?a=http://b',
      'HTTPS://x.example/',
      '/hybrid/page.html',
      '',
      '',
    ])
    vi.unstubAllGlobals()
  })

  it('says that an address can\'t be reached, and tries again', async () => {
    const customer = await start()
    setNetwork(() => Promise.reject(new Error('offline')))
    openWebPage('https://x.example/')
    await customer.sees('网页打不开')
    setNetwork((url, init) => backEnd.request(url, init))
    await customer.taps('重新加载')
    await customer.seesNo('网页打不开')
    expect(frame).toHaveBeenCalledTimes(2)
  })

  it('takes a sign-in from the chain\'s own front end only', async () => {
    await openApp(WEB, { query: { link: 'https://x.example/' } })
    const post = (origin: string, data: object) => {
      const event = new MessageEvent('message', { data: { data }, origin })
      Object.defineProperty(event, 'source', { value: document.querySelector('iframe')!.contentWindow })
      dispatchEvent(event)
    }
    const record = { token: 'old', isAuth: false, info: { token: 'new', mobile: '' } }
    post('https://x.example', record)
    post(location.origin, { info: record.info })
    expect(shell.storage.get('token')).toBe('')
    post(location.origin, record)
    expect((['token', 'java_token', 'isAuth'] as const).map(key => shell.storage.get(key))).toEqual(['old', 'new', true])
  })
})
