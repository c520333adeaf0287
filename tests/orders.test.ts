import type { Route } from '@/pageTable'
import type { PlacedOrder } from '@/stored'
import { findMember, signOut } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { addOrder, findOrder, ordersOf } from '@sandbox/orders/order'
import { describe, expect, it, vi } from 'vitest'
import { chainTime } from '@/common/date'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { spoken } from '@/shell/messages'
import { deliver, simulated } from '@/simulated/phone'
import { at, openApp, startAtNoon, wait } from './app'

const LIST = 'pages/order/orderList/orderListApp'
const DETAIL = 'packageOrder/pages/orderDetail/orderDetail'
const RIDER = 'packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp'
const PACK = 'packageActivity/pages/couponGroup/couponDetail/couponDetail'
const GROUP = 'packageOrder/pages/collage/collageOrder/collageOrder'
const MENU = 'packageOrder/pages/goodsList/goodsList'

startAtNoon()

async function checkOut(as: string, orderType: string, goods: string[]) {
  const customer = await openApp(MENU, { as, query: { shopSn: '310038883' }, stored: { orderType, addrIn: '2', animationShow: true } })
  for (const one of goods) await customer.taps(one)
  await customer.taps('去结算')
  await customer.sees('应付：￥')
  return customer
}

async function order(as: string, orderType: string, goods = ['添加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶']) {
  const customer = await checkOut(as, orderType, goods)
  await customer.taps('立即下单')
  await customer.comesTo(DETAIL)
  return customer
}

it('who pays again on a slow network can go to another tab, and isn\'t led into a payment app there', async () => {
  const customer = await openApp(LIST, { as: '13800000005' })
  await customer.sees('立即支付')
  control.next('/corvel/order/rePay', { delay: 3000 })
  await customer.taps('立即支付')
  await wait(500)
  await customer.taps('我的')
  await customer.comesTo('pages/my/my-index/my-index')
  expect(shell.waiting()).toBe(false)
  await wait(5000)
  expect(customer.text()).not.toContain('确认付款')
})

describe('an order that looks unpaid', () => {
  const UNPAID = 'mm88830001'
  const open = (route: Route, known: Partial<PlacedOrder>) =>
    openApp(route, {
      as: '13800000005',
      query: { orderNo: UNPAID },
      stored: { placedOrders: [{ since: Date.now(), orderNo: UNPAID, app: 'wxpay', ...known }] },
    })

  it.each([
    [LIST, '取消订单', '立即支付'],
    ['pages/order/orderList/orderList', '取消订单', '立即支付'],
    [DETAIL, '取消支付', '立即付款'],
  ] as const)('is neither cancelled nor paid again once its payment app has taken the money: %s', async (route, cancel, pay) => {
    const customer = await open(route, { paid: true })
    for (const button of [cancel, pay]) {
      await customer.taps(button)
      await customer.sees('支付确认中，请稍候')
      await wait(3000)
    }
    expect(findOrder(UNPAID)).toMatchObject({ orderStatus: 0 })
  })

  it('may have been paid when the phone was restarted meanwhile', async () => {
    const customer = await open(LIST, {})
    await customer.taps('取消订单')
    await customer.sees('支付确认中')
    control.order(UNPAID, { orderStatus: 1 })
    await customer.sees('支付成功')
    await customer.sees('等待门店接单')
  })

  it('is paid once from the balance, though the answer gets lost', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo: UNPAID } })
    findOrder(UNPAID)!.payType = 1
    const { balance } = findMember('13800000005')!
    await wait(5000)
    control.next('/corvel/order/rePay', { done: 'none' })
    await customer.taps('立即付款')
    await customer.sees('支付成功')
    await customer.sees('等待门店接单')
    expect(findMember('13800000005')!.balance).toBe(balance! - findOrder(UNPAID)!.realTotalMoney)
  })

  it('can be paid after all when the balance seemed to have done it', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo: UNPAID } })
    findOrder(UNPAID)!.payType = 1
    await wait(5000)
    control.next('/corvel/order/rePay', { code: 200, message: 'success' })
    await customer.taps('立即付款')
    await customer.sees('支付确认中')
    await wait(30000)
    await customer.taps('立即付款')
    await customer.sees('等待门店接单')
  })

  it.each([{}, { paid: true }])('asks for a new sign-in where the old one has ended, then goes on: %o', async known => {
    const customer = await open(DETAIL, known)
    await customer.sees('立即付款')
    signOut(findMember('13800000005')!)
    simulated.simNumber = '13800000005'
    await customer.taps('立即付款')
    await customer.taps('本机号码一键登录')
    if (known.paid) control.order(UNPAID, { orderStatus: 1 })
    else await customer.taps('立即付款')
    await customer.sees(known.paid ? '等待门店接单' : '确认付款')
  })

  it('asks for one also where the recharge that was to pay it could not be read yet', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    await customer.sees('立即支付')
    for (const end of [{ delay: 0 }, 'busy'] as const) control.next('/corvel/order/get', end)
    await shell.open(DETAIL, { orderNo: UNPAID, productOrderNo: 'mm88830005' })
    await customer.sees('系统繁忙')
    signOut(findMember('13800000005')!)
    simulated.simNumber = '13800000005'
    await customer.taps('立即付款')
    await customer.taps('本机号码一键登录')
    await wait(500)
    await customer.taps('立即付款')
    await customer.sees('确认付款')
  })

  it('may have closed while it was being paid: its page says that the money goes back', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    await customer.taps('立即支付')
    await customer.taps('确认付款')
    await customer.sees('支付确认中')
    control.order(UNPAID, { orderStatus: -1 })
    await customer.comesTo(DETAIL)
    await customer.sees('款项已原路退回')
  })

  it('is cancelled when the back end has still heard of no payment, also if that answer is lost', async () => {
    const customer = await open(DETAIL, {})
    control.next('/corvel/order/cancelPay', { done: 'none' })
    await customer.taps('取消支付')
    await wait(5000)
    await customer.sees('订单取消成功')
    await customer.sees('订单未支付，已为您关闭')
  })
})

describe('the order tab', () => {
  it('shows every kind of order under its own filter, page by page', async () => {
    const customer = await openApp(LIST, { as: '13800000001' })
    await customer.sees('黄龙时代店')
    const page = shell.pages()[0]!.page as unknown as { orders: { list: unknown[] }, onReachBottom: () => void, onClickItem: (tab: number) => void }
    expect(page.orders.list).toHaveLength(10)

    // a page without an answer is loaded again
    control.next('/corvel/mallOrder/queryInfo', 'none')
    page.onReachBottom()
    await customer.sees('请求失败')
    await customer.taps('重新加载')
    await vi.waitFor(() => expect(page.orders.list).toHaveLength(20))

    await customer.taps('储值/卡券')
    await customer.sees('鲜奶茶 10 杯券包')
    await customer.seesNo('黄油可颂')
    page.onClickItem(2)
    await customer.sees('陶瓷牛奶杯')
  })

  it('offers a new sign-in when the old one has ended', async () => {
    const customer = await openApp(LIST, { stored: { java_token: 'main-0-13800000001' } })
    await customer.taps('登录查看订单')
    await customer.taps('本机号码一键登录')
    await customer.sees('黄龙时代店')
  })

  it('does not say that there are no orders when the sign-in ends at a tap', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    await customer.sees('取消订单')
    signOut(findMember('13800000005')!)
    await customer.taps('取消订单')
    await customer.sees('登录查看订单')
  })

  it('stands as it stood when the customer comes back from an order, and knows what has happened to it', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    await customer.taps('门店订单')
    await customer.taps('待取餐')
    await customer.sees('请凭取餐号前往取餐区取餐')
    await customer.taps('确认取餐')
    await customer.taps('确认取餐')
    await customer.sees('订单已完成')
    await shell.back()
    await customer.comesTo(LIST)
    await customer.seesNo('待取餐')
    expect((shell.pages()[0]!.page as unknown as { current: number }).current).toBe(1)
  })

  it('has the order that was placed since it was left', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    await customer.taps('待取餐')
    await customer.sees('请凭取餐号前往取餐区取餐')
    const [newest] = ordersOf(findMember('13800000005')!)
    addOrder({ ...newest!, orderNo: 'new', shopName: '新订单的门店' })
    await shell.back()
    await customer.sees('新订单的门店')
    const { list } = (shell.pages()[0]!.page as unknown as { orders: { list: { orderNo: string }[] } }).orders
    expect(new Set(list.map(({ orderNo }) => orderNo)).size).toBe(list.length)
  })

  it('has shown nothing to a customer who left before it was there', async () => {
    const placedOrders: PlacedOrder[] = [{ since: Date.now(), orderNo: 'mm88830004', sent: { route: DETAIL, amount: 1380, record: {} } }]
    const customer = await openApp('pages/index/index/index', { as: '13800000005', stored: { placedOrders } })
    control.next('/corvel/mallOrder/queryInfo', { delay: 1000 })
    await shell.switchTab(LIST)
    await shell.switchTab('pages/index/index/index')
    await wait(2000)
    await customer.sees('您刚才提交的订单在这里')
  })

  it('names the day of a pick-up, which is another one after midnight', async () => {
    vi.setSystemTime(at('23:50'))
    const customer = await openApp(LIST, { as: '13800000005' })
    findOrder('mm88830004')!.deliveryTime = chainTime(at('09:00', 1)).format('YYYY-MM-DD HH:mm:ss')
    await shell.relaunch(LIST)
    await customer.sees('于 明天 09:00 到店取餐')
    await wait(11 * 60000)
    await customer.sees('于 09:00 到店取餐')
  })

  it('says where a refund has failed, and whom to call', async () => {
    const customer = await openApp(LIST, { as: '13800000005', stored: { animationShow: true } })
    const pages = { mm88830008: DETAIL, mm88830013: RIDER, mm88830032: PACK, mm88830041: GROUP } as const
    for (const [orderNo, route] of Object.entries(pages)) {
      control.order(orderNo, { orderStatus: -2 })
      await customer.taps('门店订单')
      await customer.sees('订单异常')
      const entry = [...document.querySelectorAll('article')].find(({ textContent }) => textContent.includes('订单异常'))!
      expect([...entry.querySelectorAll('button')].map(({ textContent }) => textContent)).toEqual([expect.stringContaining('联系')])
      await shell.open(route, { orderNo })
      await customer.sees('退款异常，将转由人工处理')
      expect(customer.text()).toContain('联系门店')
      expect(customer.text()).not.toContain('预计')
      await shell.back()
    }
  })

  it('keeps no list that it hasn\'t got, and loads anew what turns out to be old', async () => {
    const customer = await openApp(LIST, { as: '13800000005', stored: { orderListPageMark: 'orderListPage' } })
    await customer.sees('待取餐')
    control.order('mm88830003', { orderStatus: 5 })
    control.order('mm88830004', { orderStatus: 5 })
    await customer.taps('确认取餐')
    await customer.taps('确认取餐')
    await customer.sees('订单状态已变化')
    await customer.seesNo('待取餐')
  })

  it('pays an order again, and shows it as paid', async () => {
    const customer = await checkOut('13800000002', '1', ['添加今日鲜牛奶'])
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    await shell.switchTab(LIST)
    await customer.sees('后将取消')
    await customer.taps('立即支付')
    await customer.taps('确认付款')
    await wait(3000)
    await customer.sees('等待门店接单')
    await customer.seesNo('立即支付')
  })

  it('lets one order after the other be cancelled, however soon', async () => {
    const mine = ordersOf(findMember('13800000005')!).filter(({ orderNo }) => orderNo.startsWith('mm')).slice(0, 2)
    const customer = await openApp(LIST, { as: '13800000005' })
    for (const { orderNo } of mine) control.order(orderNo, { orderStatus: 0 })
    await shell.relaunch(LIST)
    const began = Date.now()
    await customer.taps('取消订单')
    await customer.sees('订单取消成功')
    await customer.taps('取消订单')
    await customer.seesNo('后将取消')
    expect(Date.now() - began).toBeLessThan(2500)
  })
})

describe('a store order', () => {
  it('is heard by who can\'t see it, and keeps its number once it is confirmed', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo: 'mm88830003' } })
    await customer.sees('出餐完成')
    const { pickUpNumber } = findOrder('mm88830003')!
    control.order('mm88830003', { orderStatus: 3 })
    await wait(5000)
    expect(spoken.text).toBe(`待取餐，取餐号 ${pickUpNumber}`)
    await customer.taps('确认取餐')
    await customer.taps('确认取餐')
    await customer.sees('订单已完成')
    await customer.sees(`取餐号： ${pickUpNumber}`)
  })

  it.each([['礼品卡', 6], ['余额充值', 1]])('that buys value is none to wait for or to eat: %s', async (goods, orderType) => {
    const customer = await openApp(LIST, { as: '13800000001' })
    const bought = ordersOf(findMember('13800000001')!).find(one => one.orderType === orderType && JSON.stringify(one).includes(goods))!
    bought.orderStatus = 1
    await shell.open(DETAIL, { orderNo: bought.orderNo })
    await customer.sees('订单信息')
    expect(customer.text()).not.toMatch(/接单|就餐|取餐/)
  })

  it('tells what comes next until it has been collected', async () => {
    const customer = await order('13800000001', '1')
    await customer.sees('等待门店接单')
    await wait(12000)
    await customer.sees('等待出餐')
    await customer.sees('取餐号')
    await wait(20000)
    await customer.sees('待取餐')
    await customer.taps('确认取餐')
    await customer.sees('确认取到餐品了吗？')
    await customer.taps('确认取餐')
    await customer.sees('订单已完成')
    await customer.sees('积分+2')
    // an order that has ended isn't loaded any more
    await wait(1000)
    const reads = vi.spyOn(await import('@/shell/network'), 'request')
    await wait(11000)
    expect(reads).not.toHaveBeenCalled()
    await customer.taps('返回')
    await customer.comesTo(LIST)
  })

  it('is not confirmed by who meanwhile sees another one', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo: 'mm88830004' } })
    await customer.taps('确认取餐')
    await customer.sees('确认取到餐品了吗？')
    deliver({ notificationEventType: 'notificationOpened', extras: { url_intentAndroid: `/${DETAIL}?orderNo=mm88830003` } })
    await customer.sees('等待出餐')
    expect(customer.text()).not.toContain('确认取到餐品了吗？')
    await shell.back()
    await customer.sees('待取餐')
    expect(findOrder('mm88830004')!.orderStatus).toBe(3)
  })

  it('closes when nobody pays, and gives back what it held', async () => {
    const customer = await checkOut('13800000002', '1', ['现烤烘焙', '添加北海道牛奶卷', '增加北海道牛奶卷'])
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    await customer.comesTo(DETAIL)
    await customer.sees('等待支付')
    await customer.taps('返回')
    await customer.comesTo(LIST)
    await wait(901000)
    await customer.taps('后将取消')
    await customer.sees('订单已取消')
    await shell.open(MENU, { shopSn: '310038883' })
    await customer.taps('现烤烘焙')
    await customer.sees('北海道牛奶卷')
  })

  it('is shown however slow its answers are', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    control.next('/corvel/order/get', { delay: 12000 }, 9)
    await shell.open(DETAIL, { orderNo: 'mm88830004' })
    await wait(12500)
    await customer.sees('请凭取餐号前往取餐区取餐')
  })

  it('tells what it has earned after the message of its payment, one thing after the other, and once', async () => {
    const customer = await order('13800000004', '1', ['添加黑芝麻核桃鲜牛奶', ...Array.from({ length: 9 }, () => '增加黑芝麻核桃鲜牛奶')])
    await customer.sees('恭喜您获得支付有礼奖励')
    expect(customer.text()).not.toMatch(/支付成功|获得以下奖品/)
    await systemBack()
    await wait(7000)
    await customer.sees('获得以下奖品')
    await systemBack()
    await customer.seesNo('获得以下奖品')
    const { orderNo } = shell.pages().at(-1)!.query
    await shell.back()
    await customer.comesTo(LIST)
    await shell.open(DETAIL, { orderNo })
    await customer.sees('出餐完成')
    await wait(4000)
    expect(customer.text()).not.toContain('恭喜')
  })

  it('leads on from a recharge that is paid later to the order that it pays', async () => {
    const customer = await checkOut('13800000003', '1', ['添加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶'])
    await customer.taps('充值并支付')
    await wait(3000)
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    await customer.comesTo(DETAIL)
    await customer.sees('余额充值')
    await customer.taps('立即付款')
    await customer.taps('确认付款')
    await wait(12000)
    await customer.sees('取餐号')
  })

  it.each([
    ['its page', DETAIL, '请凭取餐号前往取餐区取餐', '订单已完成'],
    ['the list', LIST, '待取餐', '已完成'],
  ] as const)('is collected although the answer gets lost: on %s', async (_, route, before, after) => {
    const customer = await openApp(route, { as: '13800000005', query: { orderNo: 'mm88830004' } })
    await customer.sees(before)
    expect(customer.text()).toMatch(new RegExp(`\\b${findOrder('mm88830004')!.pickUpNumber}(请凭)?取餐号`))
    control.order('mm88830003', { orderStatus: 4 })
    control.next('/corvel/order/confirmOrder', { done: 'none' })
    await customer.taps('确认取餐')
    await customer.taps('确认取餐')
    await vi.waitFor(() => expect(findOrder('mm88830004')!.orderStatus).toBe(4))
    await customer.seesNo(before)
    await customer.sees(after)
    expect(customer.text()).not.toContain('请求失败')
  })

  it('complains once while there is no network', async () => {
    const customer = await openApp(LIST, { as: '13800000005', stored: { animationShow: true } })
    await shell.open(RIDER, { orderNo: 'mm88830013' })
    await customer.sees('骑手已到店')
    control.next('/corvel/order/get', 'none', 99)
    await wait(5000)
    await customer.sees('请求失败')
    await customer.seesNo('请求失败')
    for (let second = 0; second < 12; second++) {
      await wait(1000)
      expect(customer.text()).not.toContain('请求失败')
    }
  })

  it('still shows a reward after the phone was locked', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    control.next('/corvel/miniapp/collect/point/card/view/rewardListNoView', {
      code: 200,
      message: '',
      data: [{ popupType: 1, prizeList: [{ id: 1, type: 1, couponsName: '早餐券' }] }],
    })
    await shell.open(DETAIL, { orderNo: 'mm88830004' })
    await wait(2000)
    await customer.sees('早餐券')
    const { page } = shell.pages().at(-1)!
    page!.onHide!()
    page!.onShow!()
    await wait(3000)
    await customer.sees('早餐券')
    await customer.taps('关闭')
    await customer.seesNo('早餐券')
  })

  it('opens the link of a reward on top of itself', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    control.next(
      '/corvel/miniapp/collect/point/card/view/rewardListNoView',
      { code: 200, message: '', data: [{ popupType: 2, popupPicture: '/pictures/gift-tote.svg', popupLink: '/packageMy/pages/my-coupon/my-coupon?x=1' }] },
      9,
    )
    await shell.open(DETAIL, { orderNo: 'mm88830004' })
    await wait(2000)
    await customer.taps('奖励')
    await customer.comesTo('packageMy/pages/my-coupon/my-coupon')
    expect(shell.pages().map(({ route }) => route)).toEqual([LIST, DETAIL, 'packageMy/pages/my-coupon/my-coupon'])
  })

  it.each([
    [DETAIL, { orderType: 1, orderStatus: 1 }, '等待门店接单'],
    [RIDER, { orderType: 3, orderStatus: 2, deliverStatus: 3 }, '骑手正赶往门店'],
  ] as const)('is shown although its record lacks times and texts: %s', async (route, data, text) => {
    const customer = await openApp(LIST, { as: '13800000005', stored: { animationShow: true } })
    control.next('/corvel/order/get', { code: 200, message: 'success', data: { ...data, shopName: null, createTime: null } })
    await shell.open(route, { orderNo: 'mm88830004' })
    await customer.sees(text)
    await customer.sees('订单信息')
  })

  it('says so when a link names none', async () => {
    const customer = await openApp(RIDER, { as: '13800000001' })
    await customer.sees('没有找到这个订单')
  })

  it('can be asked for again when it doesn\'t arrive', async () => {
    const customer = await openApp(LIST, { as: '13800000005' })
    control.next('/corvel/order/get', 'busy')
    await shell.open(DETAIL, { orderNo: 'mm88830004' })
    await customer.taps('重新加载')
    await customer.sees('待取餐')
  })

  it('leads home when there is no such order', async () => {
    const customer = await openApp(DETAIL, { as: '13800000001', query: { orderNo: 'nothing' } })
    await customer.sees('订单不存在')
    expect(customer.text()).not.toContain('重新加载')
    await customer.taps('返回首页')
    await customer.comesTo('pages/index/index/index')
  })
})

it('follows the rider to the door, and leads back to the order tab', async () => {
  const customer = await order('13800000001', '3')
  await wait(11000)
  await customer.comesTo(RIDER)
  await customer.sees('等待骑手接单')
  await wait(10000)
  await customer.sees('骑手正赶往门店')
  await wait(75000)
  await customer.sees('商品已送达')
  await customer.taps('确认收货')
  await customer.sees('去评价')
  await customer.taps('返回')
  await customer.comesTo(LIST)
  await wait(6000)
  expect(customer.at()).toBe(LIST)
})

it.each([
  ['mm88830003', '确认取餐', false],
  ['mm88830004', '确认取餐', true],
  ['mm88830021', '确认收货', false],
  ['mm88830022', '确认收货', true],
])('invites the customer of %s to tap "%s" only once the store has prepared his order', async (orderNo, name, prepared) => {
  const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo } })
  await customer.sees(name)
  expect(document.querySelector('.foot-bar .button-primary')?.textContent).toBe(prepared ? name : undefined)
})
