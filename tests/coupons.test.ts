import type { OrderSubmit } from '@/packageOrder/pages/orderSubmit/orderSubmit'
import { signOut as endSessions, findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { book } from '@sandbox/ledger'
import { allOrders } from '@sandbox/orders/order'
import { cardBalance } from '@sandbox/wallet/cards'
import { friendshipCardOf } from '@sandbox/wallet/friendshipCards'
import { giftCardsOf } from '@sandbox/wallet/giftCards'
import { describe, expect, it, vi } from 'vitest'
import { jumpUse } from '@/features/coupon/couponUse'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { simulated } from '@/simulated/phone'
import { openApp, startAtNoon, wait } from './app'

const MENU = 'packageOrder/pages/goodsList/goodsList'
const CHECKOUT = 'packageOrder/pages/orderSubmit/orderSubmit'
const DETAIL = 'packageOrder/pages/orderDetail/orderDetail'
const ORDERS = 'pages/order/orderList/orderListApp'
const RECHARGE = 'packageMy/pages/my-recharge/my-recharge'
const STORE = '310038883'
const MEMBER = '13800000001'
/** a coupon of 5 yuan for orders from 20 yuan */
const COUPON = 'C1001'

type Customer = Awaited<ReturnType<typeof openApp>>

startAtNoon()

/** goods for 27.00 yuan */
const few = ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶']
/** goods for 77.40 yuan */
const many = ['现烤烘焙', '添加鲜奶厚吐司', '增加鲜奶厚吐司', '增加鲜奶厚吐司', '添加火腿芝士三明治', '增加火腿芝士三明治']

/** Fills the cart and opens the checkout. */
async function checkOut({ goods = few, stored = {}, before = () => {} } = {}) {
  const customer = await openApp(MENU, { as: MEMBER, query: { shopSn: STORE }, stored: { orderType: '1', addrIn: '2', ...stored } })
  for (const one of goods) await customer.taps(one)
  await wait(100)
  before()
  await customer.taps('去结算')
  await customer.sees('应付：￥')
  return customer
}

const member = () => findMember(MEMBER)!
const placed = () => allOrders().filter(({ memberId, takes }) => memberId === member().id && takes.length)
const coupon = () => member().coupons.find(({ billNo }) => billNo === COUPON)!
const giftCard = () => giftCardsOf(member()).find(card => cardBalance(card) === 6350)!

describe('a coupon', () => {
  it('lowers the price, pays once, and comes back when the order is cancelled', async () => {
    const customer = await checkOut()
    await customer.taps('7张可用')
    await customer.sees('仅限外卖订单使用')
    await customer.taps('鲜奶茶立减券')
    await customer.taps('确 定')
    await customer.sees('-5.00元')
    await customer.sees('应付：￥22.00')
    await customer.sees('联谊卡支付不可用优惠券')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    const [order] = placed()
    expect(order).toMatchObject({ realTotalMoney: 2200, couponFee: 500, payType: 1, couponBillNoList: [COUPON] })
    expect(coupon().usedBy).toBe(order!.orderNo)
    control.order(order!.orderNo, { orderStatus: 5 })
    expect(coupon().usedBy).toBeUndefined()
  })

  it('that the customer has come to use is applied as soon as an order can use it, until he chooses otherwise', async () => {
    const customer = await checkOut({ goods: ['添加黑芝麻核桃鲜牛奶'], stored: { couponBillNoToUse: COUPON } })
    const orderMore = async () => {
      await shell.back()
      await customer.taps('增加黑芝麻核桃鲜牛奶')
      await wait(100)
      await customer.taps('去结算')
    }
    await customer.sees('实付满20.00元可用')
    await orderMore()
    await customer.taps('-5.00元')
    expect(shell.storage.get('couponBillNoToUse')).toBe('')
    await customer.taps('确 定')
    await orderMore()
    await customer.taps('-5.00元')
    await customer.taps('鲜奶茶立减券')
    await customer.taps('确 定')
    await customer.sees('张可用')
    await orderMore()
    await customer.sees('张可用')
    await wait(1000)
    expect(customer.text()).not.toContain('-5.00元')
  })

  it('is only applied by itself on the day of the wish', async () => {
    const customer = await checkOut({ goods: ['添加黑芝麻核桃鲜牛奶'] })
    const seenAfter = async (hours: number) => {
      shell.running.front = false
      await wait(1)
      vi.setSystemTime(Date.now() + hours * 3600000)
      shell.running.front = true
      await shell.relaunch(CHECKOUT, { shopSn: STORE })
      await customer.sees('应付：￥')
      await wait(1000)
      return customer.text().includes('实付满20.00元可用')
    }
    jumpUse(new Page(), { writeOffScenario: 0, couponBillNo: COUPON })
    expect([await seenAfter(23), await seenAfter(2)]).toEqual([true, false])
    // as an older version of the app has stored it
    shell.storage.remove('couponWishes')
    shell.storage.set('couponBillNoToUse', COUPON)
    expect([await seenAfter(1), await seenAfter(25)]).toEqual([true, false])
  })

  it.each([
    ['was answered', []],
    ['was lost, and found at the menu', ['none']],
    ['was lost, and found among the orders', ['none', 'none']],
  ] as const)('isn\'t applied again by itself once an order has used it, whose answer %s', async (_, unseen) => {
    const customer = await checkOut({ stored: { couponBillNoToUse: COUPON } })
    await customer.sees('应付：￥22.00')
    if (unseen.length) control.next('/corvel/order/create', { done: 'none' })
    for (const end of unseen) control.next('/corvel/mallOrder/queryInfo', end)
    await customer.taps('立即下单')
    if (unseen.length) {
      await customer.sees('请求失败')
      await shell.relaunch(unseen.length > 1 ? ORDERS : MENU, { shopSn: STORE })
      await wait(1000)
    } else {
      await customer.comesTo(DETAIL)
    }
    control.order(placed()[0]!.orderNo, { orderStatus: 5 })
    await shell.relaunch(CHECKOUT, { shopSn: STORE })
    await customer.sees('7张可用')
    await wait(1000)
    await customer.sees('应付：￥27.00')
  })

  it.each(['12:10-13:00', '12:10-02:00'])('whose hours begin while the checkout is open can be chosen from then on: %s', async hours => {
    const customer = await checkOut({ before: () => { coupon().hours = hours } })
    await customer.taps('张可用')
    await customer.sees(`仅限${hours}使用`)
    await customer.taps('关闭')
    await wait(10 * 60000)
    await customer.taps('张可用')
    await customer.seesNo(`仅限${hours}使用`)
    await customer.taps('鲜奶茶立减券')
    await customer.taps('确 定')
    await customer.sees('应付：￥22.00')
  })

  it('leaves Alipay ticked, though the balance suffices with it', async () => {
    const customer = await checkOut({ before: () => book(member(), 'balance', 2500 - 26850, 'refund') })
    await customer.sees('余额不足，还需充值')
    await customer.taps('7张可用')
    await customer.taps('鲜奶茶立减券')
    await customer.taps('确 定')
    await customer.sees('应付：￥22.00')
    await customer.taps('立即下单')
    await customer.sees('确认付款')
    expect(placed()).toMatchObject([{ payType: 3, orderStatus: 0 }])
  })

  it('that was only marked counts for nothing', async () => {
    const customer = await checkOut()
    await customer.taps('7张可用')
    await customer.taps('鲜奶茶立减券')
    await customer.taps('关闭')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ realTotalMoney: 2700, couponBillNoList: [] }])
  })

  it.each([
    ['ordering', (customer: Customer) => customer.taps('立即下单')],
    ['coming back to the page', async () => { await shell.open(RECHARGE); await shell.back() }],
  ])('that has been used elsewhere is taken off when %s, and the order can be placed', async (_, meet) => {
    const customer = await checkOut({ stored: { couponBillNoToUse: COUPON } })
    await customer.sees('应付：￥22.00')
    coupon().usedBy = 'elsewhere'
    await meet(customer)
    await customer.sees('所选优惠券已不可用')
    await customer.sees('应付：￥27.00')
    await wait(2500)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ realTotalMoney: 2700 }])
  })

  it('isn\'t said to be gone when the customer comes back while it is being ordered with', async () => {
    const customer = await checkOut({ stored: { couponBillNoToUse: COUPON } })
    await customer.sees('应付：￥22.00')
    control.next('/corvel/order/create', { done: 'none' })
    control.next('/corvel/mallOrder/queryInfo', { delay: 2000 })
    await customer.taps('立即下单')
    await wait(500)
    expect(coupon().usedBy).toBeDefined()
    shell.pages().at(-1)!.page!.onShow?.()
    await wait(500)
    await customer.sees('应付：￥22.00')
    await customer.seesNo('所选优惠券已不可用')
    await customer.comesTo(DETAIL)
  })

  it.each(['is answered', 'isn\'t answered'])('isn\'t said to be gone by a slow answer that comes after the order with it, which %s', async how => {
    const customer = await checkOut({ stored: { couponBillNoToUse: COUPON } })
    await customer.sees('应付：￥22.00')
    control.next('/corvel/coupon/couponQueryWithUnavailable', { delay: 1500 })
    control.next('/corvel/order/create', how === 'is answered' ? { delay: 100 } : { done: 'none' })
    control.next('/corvel/mallOrder/queryInfo', { delay: 3000 })
    await customer.taps('-5.00元')
    await customer.taps('关闭')
    await customer.taps('立即下单')
    for (let tenths = 0; tenths < 20; tenths++) {
      await wait(100)
      expect(customer.text()).not.toContain('所选优惠券已不可用')
    }
    expect(coupon().usedBy).toBeDefined()
    await customer.comesTo(DETAIL)
  })

  it('goes from a recharge to the order that it pays, however late that is paid', async () => {
    const customer = await checkOut({ stored: { couponBillNoToUse: COUPON } })
    book(member(), 'balance', -26850, 'refund')
    await shell.open(RECHARGE)
    await shell.back()
    await customer.taps('充值并支付')
    await wait(100)
    await customer.taps('立即下单')
    await customer.sees('确认付款')
    coupon().validTo = '2020-01-01 00:00:00'
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ couponBillNoList: [COUPON], couponFee: 500 }])
    expect(coupon().usedBy).toBe(placed()[0]!.orderNo)
  })
})

/** The customer has to sign in again, and does so. */
async function signInAgain(customer: Customer, button: string) {
  endSessions(member())
  simulated.simNumber = MEMBER
  await customer.taps(button)
  await customer.sees('登录已过期')
  await wait(2500)
  await customer.taps(button)
  await customer.taps('本机号码一键登录')
  await wait(2500)
}

describe('what was tapped is there again after an expired sign-in', () => {
  it.each<[string, string[], object]>([
    ['a coupon and the payment app', ['7张可用', '鲜奶茶立减券', '确 定', '微信支付'], { payType: 2, couponBillNoList: [COUPON], realTotalMoney: 2200 }],
    ['a gift card', ['7张可用', '礼品卡', '￥63.50', '使用礼品卡'], { payType: 4, giftCardAmount: 2700 }],
    ['a friendship card', ['联谊卡支付'], { payType: 10 }],
  ])('%s', async (_, taps, order) => {
    const customer = await checkOut()
    for (const one of taps) await customer.taps(one)
    await wait(500)
    await signInAgain(customer, '立即下单')
    await customer.taps('立即下单')
    await wait(500)
    expect(placed()).toMatchObject([order])
  })

  it('a recharge too, which a guest can\'t make', async () => {
    const customer = await checkOut({ before: () => book(member(), 'balance', 1000 - 26850, 'refund') })
    await customer.taps('充值并支付')
    await wait(500)
    await signInAgain(customer, '立即下单')
    await customer.sees('支付后账户内剩余')
  })
})

describe('a gift card', () => {
  it('is offered at once where there is no coupon to use', async () => {
    const customer = await checkOut({ before: () => { member().coupons = [] } })
    await customer.taps('张可用')
    await customer.sees('使用礼品卡')
  })

  it('pays the whole order, and only that card', async () => {
    const customer = await checkOut()
    await customer.taps('7张可用')
    await customer.taps('礼品卡')
    await customer.taps('￥63.50')
    await customer.taps('使用礼品卡')
    await customer.sees('-27.00元')
    await customer.seesNo('会员储值卡')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await customer.sees('礼品卡支付')
    expect(placed()).toMatchObject([{ realTotalMoney: 0, giftCardAmount: 2700, payType: 4, orderStatus: 1 }])
    expect(giftCardsOf(member()).map(cardBalance)).toContain(3650)
    expect(member().balance).toBe(26850)
    control.order(placed()[0]!.orderNo, { orderStatus: 5 })
    await wait(5000)
    await customer.sees('退款: 礼品卡27.00元已退回')
  })

  it('leaves the rest to a payment app, and gets its money back when nobody pays that', async () => {
    const customer = await checkOut({ goods: many })
    await customer.taps('张可用')
    await customer.taps('礼品卡')
    await customer.taps('￥63.50')
    await customer.taps('使用礼品卡')
    await customer.sees('-63.50元')
    await customer.taps('微信支付')
    await wait(100)
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    expect(placed()).toMatchObject([{ giftCardAmount: 6350, payType: 5, orderStatus: 0 }])
    control.order(placed()[0]!.orderNo, { orderStatus: -1 })
    expect(giftCard()).toBeDefined()
  })

  it('gives way to a coupon, and travels no more', async () => {
    const customer = await checkOut()
    await customer.taps('7张可用')
    await customer.taps('礼品卡')
    await customer.taps('￥63.50')
    await customer.taps('使用礼品卡')
    await customer.taps('-27.00元')
    await customer.taps('优惠券')
    await customer.taps('鲜奶茶立减券')
    await customer.taps('确 定')
    await customer.sees('应付：￥22.00')
    await customer.taps('立即下单')
    await customer.sees('确认付款')
    expect(placed()).toMatchObject([{ realTotalMoney: 2200, giftCardAmount: 0, payType: 3 }])
    expect(giftCard()).toBeDefined()
  })
})

describe('a friendship card', () => {
  it('pays in place of the balance, and excludes coupons', async () => {
    const customer = await checkOut()
    const before = cardBalance(friendshipCardOf(member(), '668800000001'))
    await customer.taps('联谊卡支付')
    await customer.sees('不能与联谊卡同时使用')
    await wait(100)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ payType: 10, orderStatus: 1 }])
    expect([cardBalance(friendshipCardOf(member(), '668800000001')), member().balance]).toEqual([before - 2700, 26850])
  })

  it('that is frozen for online use can\'t be chosen, the others can', async () => {
    const customer = await checkOut({ before: () => { friendshipCardOf(member(), '668800000001').frozen = 'online' } })
    await customer.taps('联谊卡支付')
    await customer.sees('该卡已冻结，请联系客服处理')
    await customer.seesNo('该卡已冻结，请联系客服处理')
    await customer.taps('查看全部卡片')
    await customer.taps('卡号：668800000001')
    await customer.sees('该卡已冻结，请联系客服处理')
    await customer.taps('卡号：668800000002')
    await customer.sees('不能与联谊卡同时使用')
    await wait(100)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ payType: 10, orderStatus: 1 }])
  })

  it('pays, though the coupon that was to be used is found by now', async () => {
    const customer = await checkOut({
      stored: { couponBillNoToUse: COUPON },
      before: () => control.next('/corvel/coupon/couponQueryWithUnavailable', { delay: 2000 }),
    })
    await customer.taps('联谊卡支付')
    await wait(3000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ realTotalMoney: 2700, payType: 10 }])
    expect(shell.storage.get('couponBillNoToUse')).toBe('')
  })

  it('that holds too little leaves the rest to a payment app', async () => {
    const customer = await checkOut({ goods: many })
    await customer.taps('查看全部卡片')
    await customer.taps('卡号：668800000002')
    await customer.sees('余额不足，支持组合支付')
    await customer.taps('立即下单')
    await customer.taps('支付宝支付')
    await customer.sees('联谊卡￥50.00 + 支付宝￥27.00')
    await wait(100)
    // the friendship card is used at a till meanwhile
    book(member(), `card:${friendshipCardOf(member(), '668800000002').no}`, -3000, 'order')
    await customer.taps('立即下单')
    await customer.sees('支付金额有变动，请重新确认')
    await customer.sees('联谊卡￥20.00 + 支付宝￥57.00')
    expect(placed()).toEqual([])
    await customer.taps('立即下单')
    await customer.sees('57.00')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ payType: 12, orderStatus: 1 }])
    expect(cardBalance(friendshipCardOf(member(), '668800000002'))).toBe(0)
  })
})

describe('the goods of a printed code', () => {
  const open = (goodsId: number, skuId: number) =>
    openApp(CHECKOUT, {
      as: MEMBER,
      query: { q: encodeURIComponent(encodeURIComponent(`https://x.example/?qrType=1&shopCode=${STORE}&goodsId=${goodsId}&skuId=${skuId}`)) },
    })

  it('are ordered under the best promotion, or without', async () => {
    const customer = await open(103, 10300)
    await customer.sees('应付：￥9.80')
    await customer.taps('优惠信息')
    await customer.sees('优惠2.00 元')
    await customer.taps('不使用优惠')
    await customer.taps('确认')
    await customer.sees('应付：￥11.80')
    expect((shell.pages().at(-1)!.page as OrderSubmit).entry.goodsCart).toMatchObject([{ activityId: undefined, groupType: undefined }])
  })

  it('save nothing by a promotion that one piece doesn\'t reach', async () => {
    const customer = await open(101, 10100)
    await customer.sees('应付：￥8.80')
    await customer.taps('优惠信息')
    await customer.taps('确认')
    await customer.sees('请选择要切换的活动')
  })
})

it('an order needs neither coupons nor cards', async () => {
  const customer = await openApp(MENU, { as: MEMBER, query: { shopSn: STORE }, stored: { orderType: '1', addrIn: '2' } })
  for (const path of ['/corvel/coupon/*', '/corvel/giftCard/*', '/corvel/public/friendShipCard/*']) control.next(path, 'text', 9)
  for (const one of few) await customer.taps(one)
  await wait(100)
  await customer.taps('去结算')
  await customer.taps('加载失败，重新加载')
  await customer.sees('请求失败 重新加载')
  await customer.taps('关闭')
  await customer.taps('立即下单')
  await customer.comesTo(DETAIL)
  expect(placed()).toMatchObject([{ realTotalMoney: 2700 }])
})
