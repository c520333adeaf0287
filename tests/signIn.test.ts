import type { Ending } from '@sandbox/endings'
import type { DeliveryAddress } from '@/api/records/address'
import type { LoginResult } from '@/common/session'
import type { Route } from '@/pageTable'
import type { Stored } from '@/stored'
import { signOut as endSessions, findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { describe, expect, it, vi } from 'vitest'
import { mainToken } from '@/api/request'
import { currentUser, isSignedIn, signOut } from '@/common/session'
import { afterSignIn, joinRegister } from '@/common/signIn'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { aliveEntries } from '@/shell/stack'
import { simulated } from '@/simulated/phone'
import { ended, openApp, startAtNoon, wait } from './app'

const HOME = 'pages/index/index/index'
const ORDERS = 'pages/order/orderList/orderListApp'
const WEB_SIGN_IN = 'packageIndex/pages/loginWebWiew/loginWebWiew'
const PROFILE = 'packageMy/pages/my-set/my-set'
const BINDING = 'packageIndex/pages/tripartiteWebView/tripartiteWebView'
const OLD_MEMBER = '你已经是老会员了'

const expire = (mobile: string) => endSessions(findMember(mobile)!)
type Customer = Awaited<ReturnType<typeof openApp>>
const openRoutes = () => shell.pages().map(({ route }) => route)

startAtNoon()

/** Posts a message from the web page on top. */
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

  it('is not undone by what a guest was told', async () => {
    const customer = await openApp('packageMy/pages/my-coupon/my-coupon')
    await customer.sees('登录查看')
    control.next('/corvel/user/get', { delay: 3000 })
    void shell.pages()[0]!.page!.onShow!()
    await customer.taps('登录查看')
    await customer.taps('本机号码一键登录')
    await customer.sees('生日免单券')
    await wait(4000)
    await customer.sees('生日免单券')
    expect(customer.text()).not.toContain('登录查看')
  })

  it('shows on the my tab what has waited for the member', async () => {
    const customer = await openApp('pages/my/my-index/my-index')
    await customer.sees('立即登录')
    control.next('/corvel/miniapp/collect/point/card/view/rewardListNoView', {
      code: 200,
      message: '',
      data: [{ popupType: 1, prizeList: [{ id: 1, type: 1, couponsName: '早餐券' }] }],
    })
    await customer.taps('立即登录')
    await customer.taps('本机号码一键登录')
    await customer.sees('早餐券')
  })

  it('asks for consent to its agreements, once', async () => {
    const customer = await openApp(ORDERS, { phone: { termsAccepted: false } })
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees('请先阅读并勾选协议')
    expect([...document.querySelectorAll<HTMLAnchorElement>('.phone a')].map(({ textContent, pathname }) => [textContent, pathname]))
      .toEqual([['《Brenvo会员协议》', '/agreement.html'], ['《隐私政策》', '/kvoPrivateNewProd.html']])
    await customer.taps('同意协议')
    await customer.taps('本机号码一键登录')
    await customer.sees('曙光路店')
    expect(simulated.termsAccepted).toBe(true)
  })

  it.each<[string, Ending]>([
    ['该手机号已绑定其他帐号', { code: 407, message: '该手机号已绑定其他帐号' }],
    ['系统繁忙', { code: 500, message: '系统繁忙' }],
    ['请求失败', { code: 200, message: '' }],
    ['请求失败', 'text'],
    ['请求失败', 'none'],
  ])('says why a sign-in came to nothing (%s, %j), and lets the customer try again', async (said, end) => {
    const customer = await openApp(ORDERS)
    control.next('/corvel/user/registerAutoLogin', end)
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees(said)
    expect(shell.storage.get('java_token')).toBe('')
    await wait(1001)
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees('曙光路店')
  })

  it.each<[string, Ending?, string?]>([
    [''],
    [', also when the first answer gets lost', { done: 'none' }, '请求失败'],
    [', also when it isn\'t true', { done: 'busy' }, '系统繁忙'],
  ])('gives a new member the register gift once%s', async (_, end, said = '') => {
    const customer = await openApp(HOME, { query: { registerId: '88' }, phone: { simNumber: '13911112222' } })
    const signIn = async () => {
      await customer.taps('登录查看订单')
      await customer.taps('本机号码一键登录')
    }
    await customer.taps('订单')
    if (end) {
      control.next('/corvel/user/registerAutoLogin', end)
      await signIn()
      await customer.sees(said)
      await wait(1001)
    }
    await signIn()
    await customer.sees('新人鲜奶茶立减券')
    await customer.sees('上午6:30～上午10:00')
    await customer.taps('关闭')
    await customer.comesTo(ORDERS)
    await customer.seesNo('登录查看订单')

    await ended(signOut(ORDERS))
    await wait(1001)
    await signIn()
    await customer.sees(OLD_MEMBER)
    expect(openRoutes()).toEqual([ORDERS])
    expect(globalData.registerId).toBe('')
  })

  it('keeps the register gift for a new member whom the back end didn\'t hear at first', async () => {
    const customer = await openApp(ORDERS, { phone: { simNumber: '13911112222' } })
    globalData.registerId = '88'
    control.next('/corvel/activity/joinRegisterActivity', 'none')
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees('注册好礼领取失败')
    await customer.taps('重新加载')
    await customer.sees('新人鲜奶茶立减券')
  })

  it.each<[string, Ending | undefined]>([
    ['the point card, then the register gift', undefined],
    ['the register gift, also when the card is gone', { code: 500, message: '奖品已被抢光' }],
  ])('gives a new member who takes a point card %s', async (_, end) => {
    const customer = await openApp('packageActivity/pages/pointCard/pointCard', { phone: { simNumber: '13911112222' }, query: { popupPointCard: 51 } })
    globalData.registerId = '88'
    if (end) control.next('/corvel/market/marketPointCardJoin/create', end)
    await customer.taps('领取任务')
    await customer.taps('本机号码一键登录')
    if (end) await customer.sees('奖品已被抢光')
    await customer.sees('新人鲜奶茶立减券')
    await wait(3000)
    await customer.taps('关闭')
    await customer.sees(end ? '到店自取' : '购买含指定商品订单5单')
  })

  it.each<[string, Ending, string]>([
    ['a wrong code', { code: 500, message: '短信验证码校验失败' }, '短信验证码校验失败'],
    ['a busy back end', 'busy', '系统繁忙'],
  ])('tells an old member that the register gift isn\'t for him, also after %s', async (_, end, said) => {
    const customer = await openApp(ORDERS)
    globalData.registerId = '88'
    control.next('/corvel/user/registerAutoLogin', end)
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees(said)
    await wait(1001)
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees(OLD_MEMBER)
    expect(customer.at()).toBe(ORDERS)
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

  it.each<[string, (customer: Customer) => Promise<void>]>([
    ['was refused', async customer => {
      control.next('/corvel/market/marketPointCardJoin/create', { code: 500, message: '活动太火爆了' })
      await customer.taps('本机号码一键登录')
      await customer.sees('活动太火爆了')
    }],
    ['brought nothing new', async customer => {
      control.next('/corvel/market/marketPointCardJoin/create', { code: 200, message: '', data: null })
      await customer.taps('本机号码一键登录')
      await customer.sees('已领取福利')
    }],
    ['was given up', customer => customer.taps('暂不登录')],
  ])('ends an invitation that %s', async (_, answer) => {
    const customer = await openApp(ORDERS)
    globalData.cardDetailId = '9'
    await customer.taps('登录查看订单')
    await answer(customer)
    await wait(50)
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
    expect(JSON.parse(decodeURIComponent(link.split('initData=')[1]!))).toEqual({
      shopId: '',
      promotionChannel: '',
      activityType: '',
      activityId: '',
      cardDetailId: '',
      inviterMobile: '',
      registerType: 9,
      vxOpenId: 'wechat-owner',
    })
    post(signedIn('13800000001'))
    await customer.sees(OLD_MEMBER)
    expect(openRoutes()).toEqual([ORDERS])
    expect(shell.storage.get('qrCodeSubmitFlag')).toBe('')
  })

  it('leaves the pages of the same member open, also if his number comes without quotes', async () => {
    await openApp(HOME, { as: '13800000001' })
    await shell.open(PROFILE)
    await shell.open(WEB_SIGN_IN)
    const record = signedIn('13800000001', { mobile: 13800000001 as unknown as string })
    post(record)
    await expect.poll(() => shell.storage.get('java_token')).toBe(record.info.token)
    await expect.poll(openRoutes).toEqual([HOME, PROFILE])
  })

  it('can use an account after one that never answered, which counts no more once he has left', async () => {
    let answer = (_: undefined | string) => {}
    vi.spyOn(shell.phone, 'signInWithWechat').mockImplementationOnce(() => new Promise(resolve => { answer = resolve }))
    const customer = await openApp(WEB_SIGN_IN)
    post({ type: 'weixin' })
    await wait(1000)
    post({ type: 'weixin' })
    await customer.taps('继续')
    await customer.comesTo(BINDING)
    post(signedIn('13800000001'))
    await customer.comesTo(HOME)
    control.next('/corvel/user/wechatRegister', { code: 200, message: '', data: { user: signedIn('13800000004').info } })
    answer('wechat-owner')
    await wait(5000)
    expect(customer.at()).toBe(HOME)
    expect(shell.storage.get('userIDs')).toBe('13800000001')
  })
})

describe('who goes back from it', () => {
  const declines = async (customer: Customer) => {
    await customer.comesTo(WEB_SIGN_IN)
    await wait(1001)
    await ended(shell.back())
    await wait(3000)
    expect(customer.at()).not.toBe(WEB_SIGN_IN)
  }

  it.each([
    ['gift card', 'packageActivity/pages/giftCard/paySucc/paySucc', { giveKey: 'G100000000000000' }],
    ['group', 'packageOrder/pages/collage/inCollage/inCollage', { activityId: 1, goodsId: 1 }],
  ] as const)('has declined, and is asked again when he taps, on the page of a friend\'s %s', async (_, route, query) => {
    const customer = await openApp(route, { phone: { simNumber: '' }, query })
    await customer.sees('去登录')
    await wait(2000)
    expect(customer.at()).toBe(route)
    for (const _ of [1, 2]) {
      await customer.taps('去登录')
      await declines(customer)
    }
  })

  it('has declined, also when his sign-in has expired and the page is read anew', async () => {
    const customer = await openApp(HOME, { as: '13800000001', phone: { simNumber: '' } })
    await customer.sees('会员权益')
    expire('13800000001')
    await shell.open('packageDist/pages/taskLogging/taskLogging')
    await declines(customer)
  })

  it('had tapped often, and is asked once', async () => {
    const customer = await openApp('packageMy/pages/my-rechargePage/my-rechargePage', { phone: { simNumber: '' } })
    await customer.sees('查看明细')
    for (const delay of [1000, 2500, 4000]) control.next('/corvel/user/get', { delay })
    for (const _ of [1, 2, 3]) await customer.taps('查看明细')
    await customer.comesTo(WEB_SIGN_IN)
    await wait(4000)
    expect(openRoutes()).toHaveLength(2)
    await declines(customer)
  })
})

describe('a prepared link', () => {
  const stranger = `${location.origin}/kvo-login-h5/prod4/#/?initData=${encodeURIComponent('{"vxOpenId":"stranger"}')}`
  it.each([
    [WEB_SIGN_IN, stranger],
    ['packageIndex/pages/web-view/web-view', stranger],
    ['packageIndex/pages/web-view/web-view', encodeURIComponent(stranger.replace('kvo-login', '%6bvo-login'))],
    ['packageIndex/pages/web-view/web-view', encodeURIComponent(stranger.replace('prod4', 'b%2F..%2F../other/../prod4'))],
    ['packageIndex/pages/web-view/web-view', stranger.replace('/kvo', '/x%2F..%2Fkvo')],
  ] as const)('to %s binds no account of somebody else: %s', async (route, link) => {
    const customer = await openApp(route, { query: { link } })
    await customer.comesTo(WEB_SIGN_IN)
    const page = shell.pages().at(-1)!.page as unknown as { link: string }
    expect(decodeURIComponent(page.link)).toMatch(/^[^?]+#\/\?initData=\{"shopId"/)
    expect(page.link).not.toContain('stranger')
  })

  it('to a page of ours that leads on to the sign-in binds none either', async () => {
    const customer = await openApp('packageIndex/pages/web-view/web-view', { query: { link: `${location.origin}/agreement.html` } })
    const frame = document.querySelector('iframe')!
    Object.defineProperty(frame, 'contentWindow', { value: { location: { href: stranger } } })
    frame.dispatchEvent(new Event('load'))
    await customer.comesTo(WEB_SIGN_IN)
  })
})

describe('a sign-in that has expired', () => {
  it('is told by the first tap, and the next one starts a new sign-in, after which the page goes on', async () => {
    const customer = await openApp(ORDERS, { as: '13800000005', phone: { simNumber: '13800000005' } })
    await shell.open('packageOrder/pages/orderDetail/orderDetail', { orderNo: 'mm88830004' })
    await customer.sees('确认取餐')
    expire('13800000005')
    const collect = async () => {
      await customer.taps('确认取餐')
      await customer.sees('确认取到餐品了吗')
      await customer.taps('确认取餐')
    }
    await collect()
    await customer.sees('请先登录')
    expect(isSignedIn()).toBe(false)
    await collect()
    await customer.taps('本机号码一键登录')
    await expect.poll(isSignedIn).toBe(true)
    await collect()
    await customer.sees('订单已完成')
  })

  it('leaves a page that can\'t be read with a way to sign in', async () => {
    const customer = await openApp(HOME, { as: '13800000005', phone: { simNumber: '13800000005' } })
    await customer.sees('会员权益')
    expire('13800000005')
    await shell.open('packageOrder/pages/orderDetail/orderDetail', { orderNo: 'mm88830004' })
    await customer.taps('去登录')
    await customer.taps('本机号码一键登录')
    await customer.sees('确认取餐')
    await shell.back()
    await customer.sees('会员权益')
  })

  it('is seen by every page', async () => {
    const customer = await openApp(HOME, { as: '13800000001' })
    await customer.sees('会员权益')
    expire('13800000001')
    await shell.relaunch(HOME)
    await customer.sees('立即登录')
    await customer.taps('会员充值')
    await customer.sees('本机号码一键登录')
    await customer.taps('暂不登录')
    await customer.taps('订单')
    await customer.sees('登录查看订单')
  })

  it('is no matter of an answer without a record', async () => {
    const customer = await openApp(HOME, { as: '13800000001' })
    await customer.sees('会员权益')
    control.next('/corvel/user/getRedisByUserInfo', { code: 200, message: '' })
    await currentUser({})
    expect(isSignedIn()).toBe(true)
  })
})

describe('another member, who signs in on the same phone', () => {
  const FORMER = '13800000001'
  const NEXT = '13800000005'
  const next = () => ended(afterSignIn({ mobile: NEXT, token: control.login(NEXT).java_token }))

  it('finds the page made anew and no other one open, and changes nothing but his own', async () => {
    const customer = await openApp(HOME, { as: FORMER, phone: { simNumber: NEXT } })
    await customer.taps('我的')
    await customer.sees('林小满')
    await shell.open(PROFILE)
    await customer.sees('林小满')
    expire(FORMER)
    const choose = async () => {
      await customer.taps('性别')
      await customer.taps('男')
    }
    await choose()
    await customer.sees('登录已过期')
    await choose()
    await customer.taps('本机号码一键登录')
    await customer.sees('常来来')
    expect(aliveEntries.map(({ fullPath }) => fullPath)).toEqual([`/${PROFILE}`])
    const { headPortrait, birthday } = findMember(NEXT)!
    await choose()
    await customer.sees('修改成功')
    expect(findMember(NEXT)).toMatchObject({ gender: 1, headPortrait, birthday })
  })

  it.each<[string, Route, Record<string, string>]>([
    ['a checkout', 'packageOrder/pages/orderSubmit/orderSubmit', { shopSn: '310033111' }],
    ['a refund', 'packageMall/pages/refund/refund', { orderId: '1' }],
    ['a withdrawal of earnings', 'packageDist/pages/withdraw/withdraw', { token: 'of the former' }],
    ['a menu that delivers to an address', 'packageOrder/pages/goodsList/goodsList', { shopSn: '310033111', addressName: '湖滨花园' }],
    ['a yearly bill, to which he has not agreed', 'packageActivity/pages/bill/billSwiper/billSwiper', {}],
    [
      'a card of his own that goes to an address',
      'packageActivity/pages/vipCard/selectAddr/selectAddr',
      { vipAddr: '湖滨花园', vipName: '林小满', addrPhone: FORMER, cardImg: '/a.svg' },
    ],
    ['an address', 'packageMy/pages/addressAdd/addressAdd', { id: '11' }],
    ['a task', 'packageActivity/pages/pointCard/pointCard', { joinId: '7' }],
    ['whatever a later version opens', 'pages/my/vipCode/vipCode', { something: 'new' }],
  ])('comes to the home tab from %s', async (_, route, query) => {
    const customer = await openApp(route, { as: FORMER, query })
    await next()
    expect(aliveEntries.map(({ fullPath }) => fullPath)).toEqual([`/${HOME}`])
    await customer.sees('银卡会员')
  })

  it('goes on at the same goods, and at the same menu in the way that it says', async () => {
    const goods = await openApp('packageMall/pages/goodsDetail/goodsDetail', { as: FORMER, query: { id: '7010' } })
    await next()
    await goods.sees('黄油曲奇礼盒')
    const menu = await openApp('packageOrder/pages/goodsList/goodsList', {
      as: FORMER,
      stored: { orderType: '1' },
      query: { shopSn: '310038883', distance: '120m' },
    })
    await menu.sees('曙光路店')
    await next()
    await menu.sees('曙光路店')
    expect(shell.pages()[0]!.page).toMatchObject({ store: { orderType: '1' } })
  })

  it('signs in by a tap in the panel beside the phone, and sees his own', async () => {
    const customer = await openApp(PROFILE, { as: FORMER })
    await customer.sees('林小满')
    const member = () => document.querySelector<HTMLElement>(`.panel [title="${NEXT}"]`)
    await expect.poll(member).toBeTruthy()
    member()!.click()
    await customer.sees('常来来')
    await customer.seesNo('林小满')
    expect(simulated.simNumber).toBe(NEXT)
  })

  it('is left nothing that was stored, asked for or said to the one before', async () => {
    const address = { id: 1, name: '林小满', mobile: FORMER, address: '湖滨花园', longitude: 120.1, latitude: 30.2 } as DeliveryAddress
    const customer = await openApp(HOME, { as: FORMER, stored: { addrIn: '1', addrInfo: address, cartDataStorage: '{}' } })
    await customer.sees('会员权益')
    control.next('/corvel/user/getHomePageUserData/V2', { delay: 500 })
    void shell.pages()[0]!.page!.onShow!()
    await wait(200)
    void shell.modal({ content: '删除湖滨花园？' })
    await customer.sees('删除湖滨花园？')
    await next()
    await customer.sees('银卡会员')
    await wait(500)
    expect(customer.text()).not.toContain('湖滨花园')
    expect((['userIDs', 'birthday', 'addrIn', 'addrInfo', 'cartDataStorage'] as const).map(key => shell.storage.get(key))).toEqual([
      NEXT,
      findMember(NEXT)!.birthday,
      '',
      '',
      '',
    ])
  })
})

describe('a member in two windows', () => {
  const MEMBER = '13800000001'
  it.each([
    ['is gone from both when he signs out in one', 'storage', '', 1],
    ['is gone from the one that the browser\'s way back shows again', 'pageshow', '13800000005', 1],
    ['stays in one when he signs in again in the other, which counts for both', 'storage', MEMBER, 0],
  ])('%s', async (_, event, userIDs, restarts) => {
    const restart = vi.spyOn(location, 'reload').mockReturnValue()
    const customer = await openApp(HOME, { as: MEMBER })
    await customer.sees('会员权益')
    shell.storage.setAll({ userIDs, java_token: 'new' })
    dispatchEvent(new Event(event))
    expect([restart.mock.calls.length, mainToken() === 'new']).toEqual([restarts, !restarts])
  })
})

it('lets a guest who signs in go on where he is, with all that he has chosen', async () => {
  const stored = { cartDataStorage: '{}', addressLocationInfo: '湖滨花园' }
  await openApp(HOME, { stored })
  await shell.open('packageMall/pages/diyPage/diyPage', { pageType: 2 })
  const open = shell.pages().map(({ page }) => page)
  await ended(afterSignIn({ mobile: '13800000005', token: control.login('13800000005').java_token }))
  expect(shell.pages().map(({ page }) => page)).toEqual(open)
  expect([shell.storage.get('cartDataStorage'), shell.storage.get('addressLocationInfo')]).toEqual(Object.values(stored))
})

it('shows a new member of the home tab what he has got, as soon as it can be had, and leads back', async () => {
  const customer = await openApp(HOME, { as: '13800000002' })
  findMember('13800000002')!.registration = {}
  Object.assign(globalData, { registerId: '88', shopId: '12' })
  expect([joinRegister(true, { pageName: 'index' }), joinRegister(0)]).toEqual([false, true])
  control.next('/corvel/activity/joinRegisterActivity', 'none')
  expect(joinRegister(false, { pageName: 'index' })).toBe(true)
  await customer.sees('恭喜您注册成功')
  await customer.sees('注册好礼领取失败')
  await wait(5000)
  await customer.taps('重新加载')
  expect(shell.pages().at(-1)!.query).toEqual({ id: '12', delta: '2' })
  await customer.sees('新人鲜奶茶立减券')
  await expect.poll(customer.at, { timeout: 6000 }).toBe(HOME)
})

it('forgets the member at sign-out, and all that he has chosen', async () => {
  const his: Partial<Stored> = {
    userIDs: '13800000001',
    userInfoData: { mobile: '13800000001' },
    cartDataStorage: '[]',
    addressLocationInfo: '湖滨花园',
    couponBillNoToUse: 'C1',
    prizesSeen: ['mm1'],
    ajoinId: 7,
  }
  await openApp(HOME, { as: '13800000001', stored: { ...his, locationAuth: 1 } })
  // left by an earlier version of the app
  localStorage.setItem('app:totalList', '[{"name":"林小满"}]')
  await expect.poll(() => globalData.java_token).not.toBe('')
  await shell.switchTab('pages/my/my-index/my-index')
  await ended(signOut())
  expect(aliveEntries.map(({ fullPath }) => fullPath)).toEqual([`/${HOME}`])
  expect((Object.keys(his) as (keyof Stored)[]).map(key => shell.storage.get(key))).toEqual(Object.keys(his).map(() => ''))
  expect([globalData.token, globalData.java_token, shell.storage.get('locationAuth'), localStorage.getItem('app:totalList')]).toEqual(['', '', 1, null])
})
