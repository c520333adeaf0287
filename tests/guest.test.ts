/*
 * Follows people who use the app without a sign-in, or on a phone where another member's sign-in
 * has ended. The sandbox ends the sessions while the app keeps its old token, so a test relaunches
 * or reopens the app to make it notice. Then a guest acts and somebody signs in, either through
 * the buttons or by storing a session directly. The tests compare what passes over to that person:
 * cart, delivery place, open page, orders and the record of who has sent him.
 */
import type { GoodsList } from '@/packageOrder/pages/goodsList/goodsList'
import type { Stored } from '@/stored'
import { signOut as endSessions, findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { findOrder } from '@sandbox/orders/order'
import { describe, expect, it, vi } from 'vitest'
import { sentBy } from '@/common/invitation'
import { setOrderType } from '@/common/orderType'
import { isSignedIn, signOut, storeSession } from '@/common/session'
import * as shell from '@/shell'
import { openCard } from '@/simulated/people'
import { simulated } from '@/simulated/phone'
import { ended, openApp, startAtNoon, wait } from './app'

const HOME = 'pages/index/index/index'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const GOODS = 'packageMall/pages/goodsDetail/goodsDetail'
const CHECKOUT = 'packageOrder/pages/orderSubmit/orderSubmit'
const ORDERS = 'pages/order/orderList/orderListApp'
const CARD = 'packageActivity/pages/pointCard/pointCard'
const [FORMER, NEXT, NEWCOMER] = ['13800000001', '13800000005', '13911112222']
const DISTRIBUTOR = 4
/**
 * The address is encoded twice and the goods id is repeated in the skuId with 00 behind it, so
 * goods 1 has sku 100 and goods 101 has sku 10100.
 */
const printed = (goodsId: number) =>
  encodeURIComponent(encodeURIComponent(`https://x.example/?qrType=1&shopCode=310038883&goodsId=${goodsId}&skuId=${goodsId}00`))
const DRINK = printed(1)

startAtNoon()

type Customer = Awaited<ReturnType<typeof openApp>>

async function signIn(customer: Customer, mobile: string, button = '登录查看订单') {
  // The one-tap sign-in uses the number of the SIM card, so it has to be set before the button is
  // tapped.
  simulated.simNumber = mobile
  await customer.taps(button)
  await customer.taps('本机号码一键登录')
  await expect.poll(isSignedIn).toBe(true)
}

/**
 * Signs in without touching the page, for tests that ask what the open page does when the session
 * changes under it.
 */
function signedInAs(mobile: string) {
  const { java_token: token } = control.login(mobile)
  return storeSession({ mobile, token })
}

/** Opens a friend's card from a chat. */
const opens = (path: string) => ended(openCard({ title: '', path, picture: '' }))

/** Collects the requests to a path. */
function told(path: string) {
  // The spy still passes requests on, but sees only those made from now on, so call this before
  // the action. The function returned reads the list when called and gives the body of each
  // request, or its query where there is no body.
  const asked = vi.spyOn(backEnd, 'request')
  return () =>
    asked.mock.calls
      .filter(([url]) => String(url).includes(path))
      .map(([url, init]) => (init?.body ? JSON.parse(String(init.body)) : Object.fromEntries(new URL(String(url), location.origin).searchParams)))
}

describe('on a phone where somebody\'s sign-in has expired', () => {
  it('a guest keeps what he has chosen, and nothing of what lay there', async () => {
    const customer = await openApp(MENU, { as: FORMER, query: { shopSn: '310038883' } })
    await customer.taps('添加今日鲜牛奶 260ml')
    // Ends the session in the sandbox alone; the app finds out with the requests of the relaunch.
    endSessions(findMember(FORMER)!)
    await shell.relaunch(HOME)
    await customer.sees('立即登录')
    await shell.open(MENU, { shopSn: '310038883' })
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.taps('添加高钙鲜牛奶 260ml')
    await signIn(customer, NEXT, '去结算')
    await customer.sees('高钙鲜牛奶')
    // Two are the guest's own taps. The bottle that the former member had added would make it
    // three.
    await expect.poll(() => (shell.pages().at(-1)!.page as GoodsList).cart?.totalNum).toBe(2)
  })

  it.each([
    ['where he has chosen it', '湖滨花园', '湖滨花园'],
    ['nowhere that lay there', '', ''],
  ])('a guest goes on in a menu that delivers, and %s', async (_, addressName, place) => {
    // The place stored here belongs to the former member and must not turn up for the guest or for
    // who signs in next.
    const customer = await openApp(HOME, { as: FORMER, stored: { addrIn: '2', addressLocationInfo: '曙光新村' } })
    endSessions(findMember(FORMER)!)
    await shell.relaunch(HOME)
    await customer.sees('立即登录')
    setOrderType('3')
    await shell.open(MENU, { shopSn: '310038883', addressName })
    await customer.taps('添加高钙鲜牛奶 260ml')
    await ended(signedInAs(NEXT))
    // Without a place of his own the customer must be asked for one, so the empty string stands
    // for the prompt here.
    await customer.sees(place || '请选择收货地址')
    const menu = shell.pages().at(-1)!.page as GoodsList
    await expect.poll(() => menu.cart?.totalNum).toBe(1)
    expect([menu.store.orderType, menu.address.addressName]).toEqual(['3', place])
  })

  it.each<[string, Partial<Stored>]>([
    ['a place', { addrIn: '2', addressLocationInfo: '曙光新村' }],
    ['an address', { addrIn: '1', addrInfo: { id: 12, name: '林小满', mobile: FORMER, address: '曙光新村', longitude: 120.14, latitude: 30.26 } }],
  ])('the menu shows only him where his deliveries go: %s', async (_, stored) => {
    const customer = await openApp(MENU, { as: FORMER, query: { shopSn: '310038883' }, stored: { orderType: '3', ...stored } })
    await customer.sees('曙光新村')
    endSessions(findMember(FORMER)!)
    // The app spends eleven minutes in the background with the menu open. It has to notice the
    // ended session on its return and take the place off the page.
    shell.running.front = false
    await wait(11 * 60000)
    shell.running.front = true
    await customer.seesNo('曙光新村')
    await shell.open(MENU, { shopSn: '310038883' })
    await customer.taps('添加高钙鲜牛奶')
    // Checked again after a goods was added, since that draws the menu anew.
    expect(customer.text()).not.toContain('曙光新村')
    await ended(signedInAs(FORMER))
    await customer.sees('曙光新村')
    await shell.back()
    await customer.sees('曙光新村')
  })

  it('the member himself finds all of it', async () => {
    const customer = await openApp(MENU, { as: FORMER, query: { shopSn: '310038883' } })
    await customer.taps('添加今日鲜牛奶 260ml')
    endSessions(findMember(FORMER)!)
    await shell.relaunch(HOME)
    await customer.sees('立即登录')
    await shell.open(MENU, { shopSn: '310038883' })
    await customer.taps('添加高钙鲜牛奶 260ml')
    await signIn(customer, FORMER, '去结算')
    // One bottle from before and one added as a guest: for the same member both count, unlike for
    // a stranger.
    await expect.poll(() => (shell.pages().at(-1)!.page as GoodsList).cart?.totalNum).toBe(2)
  })

  // The last column is the query expected after the sign-in. Codes must keep their encoding
  // exactly, while the friend's number is no longer part of the query.
  it.each([
    ['a friend\'s card', `/${GOODS}?g=7010&shareMobile=13800000003`, { g: '7010' }],
    ['a distributor\'s printed code', `/${GOODS}?scene=g%3D7010%26user%3D${DISTRIBUTOR}`, { scene: `g%3D7010%26user%3D${DISTRIBUTOR}` }],
    ['the printed code of a drink', `/${CHECKOUT}?q=${DRINK}`, { q: DRINK }],
  ])('who comes by %s is still there when he has signed in', async (_, link, query) => {
    const customer = await openApp(HOME, { as: FORMER })
    endSessions(findMember(FORMER)!)
    await shell.relaunch(HOME)
    await customer.sees('立即登录')
    await opens(link)
    const asked = customer.at()
    await ended(signedInAs(NEXT))
    // Compares the whole stack, so the page must be there with its query and with no other page
    // beneath it.
    expect(shell.pages().map(({ route, query }) => ({ route, query }))).toEqual([{ route: asked, query }])
    // Rules out that the link had merely led to the home tab, where the comparison above would
    // prove little.
    expect(asked).not.toBe(HOME)
  })

  it('a newcomer belongs to who has sent him, and to nobody who had sent the one before', async () => {
    const customer = await openApp(HOME, { as: FORMER, stored: { sentBy: { acceptInviteId: String(DISTRIBUTOR), inviterMobile: '13800000003' } } })
    // Binding to the earlier sender gets no answer, so his record is still waiting in storage when
    // the session ends.
    control.next('/corvel/api/invitation/userBindingInvitation', 'none', 9)
    await customer.sees('会员权益')
    await wait(500)
    endSessions(findMember(FORMER)!)
    // the card opens the app before the expired sign-in is noticed
    await opens('/pages/index/index/index?userId=5&activityId=1058&inviteFlag=1')
    await customer.sees('立即登录')
    // The whole record is compared: the sender from the new link is in it, and both entries of the
    // one before are gone.
    expect(sentBy()).toEqual({ invitation: { inviteUserId: '5', inviteActivityId: '1058', inviteUserName: '' } })
    await customer.taps('订单')
    await signIn(customer, NEWCOMER)
    await customer.sees('还没有相关订单')
    expect(findMember(NEWCOMER)!.coupons).toMatchObject([{ name: '新会员充值立减券' }])
    // The distributor had sent the former member; a newcomer bound to him would have inherited a
    // stranger's sender.
    expect(findMember(NEWCOMER)).not.toHaveProperty('distributor')
    expect(sentBy()).toEqual({})
  })
})

it('an order without a sign-in stands in the order tab for a day, also for who has signed in or out since', async () => {
  const customer = await openApp(CHECKOUT, { query: { q: printed(101) } })
  await customer.sees('应付：￥8.80')
  await customer.taps('店内就餐')
  await customer.sees('应付：￥8.80')
  await wait(500)
  await customer.taps('立即下单')
  await customer.taps('取消付款')
  // the gift for who registers now
  await customer.taps('关闭')
  await customer.taps('立即付款')
  await customer.taps('确认付款')
  await customer.sees('等待门店接单')
  // The number is taken from the query of the order page, so it must be read before going back.
  const { orderNo } = shell.pages().at(-1)!.query
  await customer.taps('返回')
  await customer.comesTo(ORDERS)
  await customer.sees('今日鲜牛奶 260ml')
  await signIn(customer, NEWCOMER)
  // The sign-in button has to disappear first, which shows that the tab has taken in the new
  // session before it is ended again.
  await customer.seesNo('登录查看订单')
  await ended(signOut())
  await shell.relaunch(ORDERS)
  await customer.sees('今日鲜牛奶 260ml')
  // the button ignores taps soon after the last one
  await wait(3000)
  await signIn(customer, NEWCOMER)
  // Status 3 is set in the sandbox, so the order tab shows the pick-up number only after it has
  // been opened again.
  control.order(orderNo!, { orderStatus: 3 })
  await shell.relaunch(ORDERS)
  await customer.sees(`取餐号${findOrder(orderNo)!.pickUpNumber}`)
  expect(customer.text()).not.toContain('还没有相关订单')
  await customer.taps('待取餐')
  await customer.taps('确认取餐')
  await customer.taps('确认取餐')
  await customer.sees('订单已完成')
  await shell.back()
  // he may have said so too early
  await customer.taps('已完成')
  await customer.sees(`取餐号： ${findOrder(orderNo)!.pickUpNumber}`)
  await shell.back()
  // A day later the order is no longer listed, neither for the guest nor for the account that has
  // signed in since.
  control.clock.advance(86400000)
  await shell.relaunch(ORDERS)
  await customer.sees('还没有相关订单')
  expect(customer.text()).not.toContain('今日鲜牛奶')
})

describe('who has sent a customer', () => {
  it('is still known when he has closed the app and registers later, and is named once', async () => {
    await openApp(HOME)
    await opens(`/${GOODS}?distributionInviteUserId=${DISTRIBUTOR}&g=7010`)
    // Opening the app again with only this entry stands for closing it in between. A missing entry
    // reads as an empty string, which is turned into undefined so that nothing is stored.
    const customer = await openApp(HOME, { stored: { sentBy: shell.storage.get('sentBy') || undefined } })
    await customer.taps('订单')
    await signIn(customer, NEWCOMER)
    await customer.taps('首页')
    // Leaves time for the binding and for its message to go away, so that a second message would
    // be noticed.
    await wait(5000)
    expect(findMember(NEWCOMER)!.distributor).toBe(DISTRIBUTOR)
    expect(customer.text()).not.toContain('绑定')
    expect(sentBy().acceptInviteId).toBeUndefined()
  })

  it('has nothing of who signs in after somebody has signed out', async () => {
    const customer = await openApp(GOODS, { as: FORMER, query: { g: '7010', shareMobile: '13800000003' } })
    await customer.sees('黄油曲奇礼盒')
    // Shows that the sender was recorded at all; otherwise the empty record after signing out
    // would prove nothing.
    expect(sentBy().shareMobile).toBe('13800000003')
    await ended(signOut())
    expect(sentBy()).toEqual({})
  })

  // The second row sends a member a link with his own number, which must not be passed on as an
  // inviter.
  it.each([
    ['hears of the point card that a member takes', '13800000003', '13800000003'],
    ['isn\'t himself', FORMER, undefined],
  ])('%s', async (_, mobile, inviterMobile) => {
    const customer = await openApp(HOME, { as: FORMER })
    await opens(`/${HOME}?mobile=${mobile}`)
    // Has to come before the tap that takes the card, or its request would be missed.
    const taken = told('marketPointCardJoin/create')
    await shell.open(CARD, { popupPointCard: 51 })
    await customer.taps('领取任务')
    await customer.sees('立即下单')
    // A list of one also proves that the card was taken with a single request; an absent inviter
    // appears in it as undefined.
    expect(taken().map(one => one.inviterMobile)).toEqual([inviterMobile])
    expect(sentBy().inviterMobile).toBeUndefined()
  })
})
