/*
 * Follows recharges from the choice of amount and gift through the payment app to the result page,
 * then the wallet with its coupons and gift cards, and the exchange of codes. Many cases are about
 * answers that are lost, late or refused: control.next queues them just before the step that sends
 * the request, and several answers for one path are used in turn. The screen is then compared with
 * what the simulated back end holds, so that money and gifts are seen to arrive once. Amounts
 * there are in fen, 10000 for 100 yuan. The helper recharge stops at the confirmation of the
 * sheet; agreeing and paying are left to the tests, which differ from there on.
 */
import type { MyRechargePage } from '@/packageMy/pages/my-rechargePage/my-rechargePage'
import { findMember, signOut } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { allOrders, pay } from '@sandbox/orders/order'
import { findStore } from '@sandbox/stores/data'
import { giftCardsOf } from '@sandbox/wallet/giftCards'
import { findActivity } from '@sandbox/wallet/rechargeGifts'
import { describe, expect, it } from 'vitest'
import { rememberOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { inShanghai, openApp, startAtNoon, wait } from './app'

startAtNoon()

const RECHARGE = 'packageMy/pages/my-rechargePage/my-rechargePage'
const RESULT = 'packageMy/pages/my-rechargeFinish/my-rechargeFinish'
const WALLET = 'packageMy/pages/my-coupon/my-coupon'
const EXCHANGE = 'packageMy/pages/my-redemption/my-redemption'
const MEMBER = '13800000001'
const NEW_MEMBER = '13800000002'
/** skips explanations that are only shown once */
const known = { locationAuth: 1, rechargeShow: true } as const
const GIFTS = '/corvel/market/marketRechargeGift/getRechargeGift'
const CLAIM = '/corvel//market/rechargeGift/receiveWelfareGrayB'

const has = (mobile: string) => findMember(mobile)!
/**
 * Counts by the exact name, so that a gift handed out twice shows up as 2.
 */
const count = (name: string, mobile = NEW_MEMBER) => has(mobile).coupons.filter(coupon => coupon.name === name).length
/**
 * Recharges are told from other orders by the cz at the start of their number. The list runs from
 * the newest to the oldest, which the tests below rely on.
 */
const recharges = () => allOrders().filter(({ orderNo, memberId }) => orderNo.startsWith('cz') && memberId === has(NEW_MEMBER).id)

/** Recharges 100 yuan with the milk as a gift, until the payment app opens. */
async function recharge(customer: Awaited<ReturnType<typeof openApp>>) {
  // The gift has to be tapped first; without one the page asks before it goes on.
  await customer.taps('今日鲜牛奶兑换券')
  await customer.taps('充 值')
  // waits for the sheet to open
  await wait(500)
  await customer.taps('确 定')
}

describe('a recharge', () => {
  it('never leads beyond 900 yuan', async () => {
    const customer = await openApp(RECHARGE, { as: '13800000004', stored: known })
    await customer.taps('关闭')
    await customer.taps('今日鲜牛奶兑换券')
    await customer.taps('充 值')
    await customer.taps('支付宝支付')
    await customer.taps('确 定')
    await customer.sees('一个用户的账户余额不可超过900元')
  })

  it('puts the money and the gifts into the account, each once, whatever answer gets lost', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: { ...known, latitude: 30.25961, longitude: 120.13026 } })
    await recharge(customer)
    // The order is made but its answer can't be read, so the customer confirms again and a second
    // order is made. The first is never paid.
    control.next('/corvel/order/createStoreOrder2', { done: 'text' })
    await customer.taps('同意')
    await customer.sees('请求失败')
    await customer.taps('确 定')
    // Two readings of the order get no answer; the page has to keep asking until one does.
    control.next('/corvel/order/get', 'none', 2)
    await customer.taps('确认付款')
    // The gifts are handed out, but the page can't know it. It says they are not there yet and has
    // to claim them again later without getting them twice.
    control.next(CLAIM, { done: 'none' })
    await wait(5000)
    await customer.comesTo(RESULT)
    await customer.sees('成功充值100元')
    await customer.sees('福利还未到账')
    await shell.back()
    await wait(1000)
    // Coming back from the result must not lead straight to it again.
    expect(customer.at()).toBe(RECHARGE)
    await shell.relaunch(RECHARGE)
    await customer.sees('1张 | 30天内有效')
    expect(has(NEW_MEMBER).balance).toBe(10000)
    expect(count('今日鲜牛奶兑换券')).toBe(1)
    // Newest first: the second order was paid, the first one, whose answer was unreadable, was
    // not.
    expect(recharges().map(({ orderStatus }) => orderStatus)).toEqual([4, 0])

    await shell.back()
    await customer.sees('账户余额（元）100.00')
  })

  it('isn\'t paid twice by a customer who left before it was known, and hands out its gifts when he comes back', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    await customer.taps('同意')
    await customer.taps('确认付款')
    await customer.sees('支付确认中')
    // Leaves while the payment is still being confirmed. The next attempt must then be held back,
    // because the first may already have been paid.
    await shell.relaunch(RECHARGE)
    await recharge(customer)
    await customer.sees('支付确认中，请稍候')
    await shell.relaunch('pages/index/index/index')
    // the phone remembers only the last ten orders without gifts
    for (let order = 0; order < 11; order++) rememberOrder(`mm${order}`, { settled: true })
    await wait(3000)
    // The home page doesn't hand out the gifts; opening the member's own tab does.
    expect(count('今日鲜牛奶兑换券')).toBe(0)
    await shell.switchTab('pages/my/my-index/my-index')
    await customer.comesTo(RESULT)
    await customer.sees('1张 | 30天内有效')
    expect(recharges()).toHaveLength(1)
    expect(has(NEW_MEMBER).balance).toBe(10000)
  })

  it('leads nobody into a payment app who has closed its sheet meanwhile', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    // The answer takes three seconds and the sheet is closed after one. The further four seconds
    // reach past the moment when the payment app would have opened.
    control.next('/corvel/order/createStoreOrder2', { delay: 3000 })
    await customer.taps('同意')
    await wait(1000)
    await customer.taps('首页')
    await wait(4000)
    // Compares place and text together, so that a failure shows both.
    expect([customer.at(), customer.text()]).toEqual([RECHARGE, expect.not.stringContaining('确认付款')])
  })

  it('is told to a customer who looked at another page meanwhile', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    await customer.taps('同意')
    // Forty readings without an answer keep the outcome unknown for long enough that the page
    // offers the details instead.
    control.next('/corvel/order/get', 'none', 40)
    await customer.taps('确认付款')
    await wait(35000)
    await customer.taps('查看明细')
    await customer.comesTo('packageMy/pages/my-rechargeRecord/my-rechargeRecord')
    // The payment becomes known while another page is on top; the customer is to be led to the
    // result once he is back, not torn away from what he reads.
    await wait(20000)
    await shell.back()
    await customer.comesTo(RESULT)
  })

  it('brings its gifts too when it is paid later, among the orders, and money that comes for the one before it goes back', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    for (let tries = 0; tries < 2; tries++) {
      await recharge(customer)
      // Agreeing is asked for only at the first attempt on this page.
      if (!tries) await customer.taps('同意')
      await customer.taps('取消付款')
      await customer.sees('支付失败')
      await wait(2000)
    }
    await shell.relaunch('pages/order/orderList/orderListApp')
    await customer.sees('取消订单')
    // Newest first, so the second attempt comes before the first.
    const [last, first] = recharges()
    // The older order is paid first, then the newer one. Since the second attempt has replaced the
    // older, its money goes back, and the balance grows by 10000 and not by 20000.
    for (const one of [first!, last!]) pay(one)
    await wait(2000)
    await shell.relaunch(RECHARGE)
    await customer.comesTo(RESULT)
    await expect.poll(() => count('今日鲜牛奶兑换券')).toBe(1)
    expect(first).toMatchObject({ orderStatus: -1, textTip: '款项已原路退回' })
    expect(has(NEW_MEMBER).balance).toBe(10000)
  })

  // In this test pay is the label of the button and hides the imported function of that name.
  it.each([
    ['pages/order/orderList/orderListApp', '立即支付'],
    ['packageOrder/pages/orderDetail/orderDetail', '立即付款'],
  ] as const)('hands out its gifts at once when it is paid again: %s', async (route, pay) => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    await customer.taps('同意')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    // The newest recharge is the only one here. Both pages get its number, though the list shows
    // the button without it being looked for.
    await shell.relaunch(route, { orderNo: recharges()[0]!.orderNo })
    await customer.taps(pay)
    await customer.taps('确认付款')
    await customer.comesTo(RESULT)
    await customer.sees('1张 | 30天内有效')
  })

  it('hands them out too when an earlier payment comes in while it is to be paid again', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    await customer.taps('同意')
    await customer.sees('确认付款')
    // The answer can't be read and the payment itself comes in three seconds later, when the
    // customer is already among his orders. He taps to pay again, but has to reach the result
    // without a second confirmation in the payment app.
    control.next('/sandbox/payment', { done: 'text', later: 3000 })
    await customer.taps('确认付款')
    await shell.relaunch('pages/order/orderList/orderListApp')
    await customer.taps('立即支付')
    await customer.comesTo(RESULT)
    await customer.sees('1张 | 30天内有效')
  })

  it('that was given up keeps nobody from ordering', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: { ...known, orderType: '1', addrIn: '2' } })
    await recharge(customer)
    await customer.taps('同意')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    // The recharge given up is still unpaid. It must not be taken for an open order that blocks
    // this one in a store.
    await shell.relaunch('packageOrder/pages/goodsList/goodsList', { shopSn: '310038883' })
    await customer.taps('添加今日鲜牛奶')
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.sees('确认付款')
  })

  it('still brings its gifts to who has left because the back end was busy', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    await customer.taps('同意')
    // Only the first claim is refused, so opening the recharge page again is enough to bring the
    // gifts.
    control.next(CLAIM, { code: 500, message: '当前访问人数过多，请稍后再试' })
    await customer.taps('确认付款')
    await customer.sees('福利还未到账')
    await customer.taps('回首页')
    await shell.relaunch(RECHARGE)
    await customer.sees('1张 | 30天内有效')
  })

  it('whose gifts can\'t be had keeps nobody from the page, nor do two of them', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    // 99 stands for more claims than the test can send, so both recharges stay without their gifts
    // throughout.
    control.next(CLAIM, 'none', 99)
    for (let tries = 0; tries < 2; tries++) {
      await recharge(customer)
      if (!tries) await customer.taps('同意')
      await customer.taps('确认付款')
      await customer.comesTo(RESULT)
      await shell.back()
      await wait(2000)
      expect(customer.at()).toBe(RECHARGE)
    }
    await shell.relaunch(RECHARGE)
    // Opening the page again shows each of the two results once. After that the customer has to be
    // left alone, or he could never recharge again.
    for (let results = 0; results < 2; results++) {
      await customer.comesTo(RESULT)
      await shell.back()
    }
    await wait(2000)
    expect(customer.at()).toBe(RECHARGE)
  })

  // 23 and 25 hours lie on either side of a limit of one day. Before it the unknown payment still
  // holds back a new one, after it the payment app opens.
  it.each([
    ['for a day', 23, '支付确认中，请稍候'],
    ['but not for ever', 25, '确认付款'],
  ])('that was paid, but has no record any more, is waited for %s', async (_, hours, text) => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    // Puts an order into the phone's memory that the back end has never heard of, paid the given
    // number of hours ago.
    rememberOrder('cz0', { since: Date.now() - hours * 3600000, app: 'wxpay', paid: true, result: { money: 10000 } })
    await customer.taps('同意协议')
    await recharge(customer)
    await customer.sees(text)
  })

  it('isn\'t paid twice while the record of the first is refused, and the customer reads why', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    await customer.taps('同意')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await wait(3000)
    // From here on no reading of the first order succeeds. Whether it was paid can't be known, so
    // the second attempt stops before the payment app.
    control.next('/corvel/order/get', { code: 500, message: '订单不存在' }, 99)
    await recharge(customer)
    await customer.sees('订单不存在')
    await wait(500)
    // Looked at again after half a second, because a reason that is at once replaced by another
    // message couldn't be read.
    expect(customer.text()).toContain('订单不存在')
    expect(customer.text()).not.toContain('确认付款')
  })

  it('offers its gifts once the customer has signed in again', async () => {
    // The number of the SIM card is what the one-tap sign-in uses, so the customer comes back as
    // the same member.
    const customer = await openApp('pages/index/index/index', { as: NEW_MEMBER, stored: known, phone: { simNumber: NEW_MEMBER } })
    signOut(has(NEW_MEMBER))
    control.next(GIFTS, { code: 401, message: '登录已过期' })
    await shell.open(RECHARGE)
    await customer.sees('选择充值金额')
    await wait(3000)
    // Without a sign-in no gifts may be offered, yet the amounts are there. They appear once he
    // has signed in, without the page being opened again.
    expect(customer.text()).not.toContain('券必选')
    await customer.taps('充 值')
    await customer.taps('本机号码一键登录')
    await customer.sees('鲜奶茶立减3元券')
  })

  it('keeps its gifts while the customer signs in again', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known, phone: { simNumber: NEW_MEMBER } })
    await recharge(customer)
    await customer.taps('同意')
    // The money is paid when the sign-in turns out to have expired. The claim must survive the
    // sign-in and go on after it.
    control.next(CLAIM, { code: 401, message: '登录已过期' })
    await customer.taps('确认付款')
    await wait(4000)
    await customer.taps('重新领取')
    await customer.taps('本机号码一键登录')
    await customer.sees('1张 | 30天内有效')
  })

  // The first column is what the customer taps in the payment app. The order is closed right after
  // that tap, before the page has learnt how it ended: a failed payment leaves him where he was,
  // money that was paid leads to the order, which tells of the refund.
  it.each([
    ['付款失败', RECHARGE, ['支付失败']],
    ['确认付款', 'packageOrder/pages/orderDetail/orderDetail', ['款项已原路退回']],
  ])('that was closed meanwhile is no success: %s', async (end, route, texts) => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await recharge(customer)
    await customer.taps('同意')
    await customer.taps(end)
    control.order(recharges()[0]!.orderNo, { orderStatus: -1 })
    for (const text of texts) await customer.sees(text)
    expect(customer.at()).toBe(route)
  })

  it('brings what a coupon puts on top in place of the gifts', async () => {
    // The remembered coupon doesn't exist, so the customer has to choose one by hand.
    const customer = await openApp(RECHARGE, { as: MEMBER, stored: { ...known, couponBillNoToUseRecharge: 'spent' } })
    await customer.taps('充值加赠5元券')
    await customer.taps('确 定')
    await customer.sees('您已选择使用充值券，无法获得活动奖励！')
    await customer.taps('同意协议')
    await customer.taps('充 值')
    await customer.taps('支付宝支付')
    await customer.taps('确 定')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(RESULT)
    await wait(2000)
    expect(customer.text()).not.toContain('充值福利已到账')
    // 268.50 yuan before, 100 paid and 5 from the coupon make 373.50. The gifts of the activity
    // are left out in exchange.
    expect(has(MEMBER).balance).toBe(26850 + 10000 + 500)
    expect(shell.storage.get('couponBillNoToUseRecharge')).toBe('')
  })

  it('can go on without a coupon that was used elsewhere', async () => {
    const customer = await openApp(RECHARGE, { as: MEMBER, stored: known })
    await customer.taps('充值加赠5元券')
    await customer.taps('确 定')
    await customer.taps('同意协议')
    const { coupons } = has(MEMBER)
    // Takes the coupon out of the member's own list after it was chosen on the page, as if it had
    // been used on another phone.
    coupons.splice(coupons.findIndex(({ name }) => name === '充值加赠5元券'), 1)
    await customer.taps('充 值')
    await wait(500)
    await customer.taps('确 定')
    // The refusal also drops the choice, so that a gift can be taken instead and the same page
    // leads to a payment.
    await customer.sees('优惠券不可用于本次充值')
    await customer.seesNo('已选充值券')
    await customer.taps('今日鲜牛奶兑换券')
    await customer.taps('充 值')
    await wait(500)
    await customer.taps('确 定')
    await customer.taps('确认付款')
    await customer.comesTo(RESULT)
    // The 5 yuan of the lost coupon are missing: 26850 and 10000 make 36850.
    expect(has(MEMBER).balance).toBe(26850 + 10000)
  })

  it('waits for the coupon that the customer has come to use', async () => {
    // A function, so that the coupon is looked up only after the app was opened. Until then the
    // stored number is a word that fits no coupon.
    const coupon = () => has(MEMBER).coupons.find(({ name }) => name === '充值加赠5元券')!
    const customer = await openApp(RECHARGE, { as: MEMBER, query: { giftId: 0 }, stored: { ...known, couponBillNoToUseRecharge: 'soon' } })
    await customer.sees('100元')
    shell.storage.set('couponBillNoToUseRecharge', coupon().billNo)
    // The two answers are used in turn: the first is lost, which brings up the reload, and the
    // second comes after five seconds.
    control.next('/corvel/coupon/couponMemberEnabledRecharge2', 'none')
    control.next('/corvel/coupon/couponMemberEnabledRecharge2', { delay: 5000 })
    await customer.taps('100元')
    await customer.taps('加载失败，重新加载')
    await customer.taps('充 值')
    await wait(1000)
    // While it is open whether the coupon applies, the tap must not go on to the payment, or the
    // customer would pay without his 5 yuan.
    expect(customer.text()).not.toContain('请选择支付方式')
    await customer.sees('已选充值券赠送5元')
    await customer.taps('充 值')
    await customer.sees('请选择支付方式')
  })

  it('begins with the smallest amount that takes the coupon that the customer has come to use', async () => {
    const customer = await openApp(WALLET, { as: MEMBER, stored: known })
    // The number is stored before the recharge page opens, since the page picks its first amount
    // by it: 300 yuan, the lowest one that takes this coupon.
    shell.storage.set('couponBillNoToUseRecharge', has(MEMBER).coupons.find(({ name }) => name === '充值加赠20元券')!.billNo)
    await shell.open(RECHARGE)
    await customer.sees('已选充值券赠送20元')
    await customer.taps('同意协议')
    await customer.taps('充 值')
    await customer.sees('￥300.00')
  })

  it('has the gifts of the store where the customer is by now', async () => {
    const customer = await openApp(RECHARGE, { as: MEMBER, stored: { ...known, latitude: 30.25961, longitude: 120.13026 }, phone: inShanghai() })
    await customer.sees('100元')
    // The stored position is from elsewhere, while the phone is in Shanghai now. The store is read
    // from the page object itself.
    expect((shell.pages()[0]!.page as MyRechargePage).offer.storeCode).toBe('310032110')
  })

  it('can be had without a position and without the activity', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER })
    await customer.taps('暂不开启')
    await customer.sees('礼品三选一')
    // A refusal with a reason is an answer too: there are no gifts, and the recharge goes on
    // without them.
    control.next(GIFTS, { code: 500, message: '活动已结束' })
    await shell.relaunch(RECHARGE)
    await customer.taps('暂不开启')
    await customer.taps('充 值')
    await customer.sees('请选择支付方式')
  })

  it.each(['none', 'busy'] as const)('waits until it is known what is given with it: %s', async end => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await customer.sees('礼品三选一')
    // Neither a missing nor a busy answer says whether there are gifts. The page has to offer a
    // reload here, not go on as if there were none.
    control.next(GIFTS, end)
    await shell.relaunch(RECHARGE)
    await customer.taps('重新加载')
    await customer.sees('礼品三选一')
  })

  it('can be asked for again while its gifts take long to come', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await customer.sees('礼品三选一')
    control.next(GIFTS, { delay: 50000 })
    await shell.relaunch(RECHARGE)
    await wait(5000)
    await customer.taps('充 值')
    await customer.sees('正在加载，请稍候')
    // Together with the five seconds before, that is 10.5 seconds of waiting. By then a reload has
    // to be offered, although the answer itself would take 50.
    await wait(5500)
    await customer.taps('重新加载')
    await customer.sees('礼品三选一')
    await customer.taps('今日鲜牛奶兑换券')
    await customer.taps('充 值')
    await customer.sees('请选择支付方式')
  })

  it('is for what the customer has tapped, however late the gifts of another store are known', async () => {
    // The opening isn't awaited at first, so that both answers are queued before the page asks for
    // the gifts.
    const opening = openApp(RECHARGE, { as: NEW_MEMBER, stored: { rechargeShow: true } })
    // The first answer brings no gifts, and the one after the position is known takes three
    // seconds. It arrives while the sheet for 500 yuan is open, and must not change the amount
    // that is paid.
    control.next(GIFTS, { code: 200, message: '', data: {} })
    control.next(GIFTS, { delay: 3000 })
    const customer = await opening
    await customer.taps('下一步')
    await customer.taps('允许')
    await customer.taps('500元')
    await customer.taps('同意协议')
    await customer.taps('充 值')
    await customer.taps('支付宝支付')
    await customer.sees('￥500.00')
    await wait(3000)
    await customer.sees('礼品三选一')
    await customer.taps('确 定')
    await customer.sees('支付宝')
    await customer.taps('确认付款')
    await customer.sees('成功充值500元')
  })

  // The rows differ in whether the customer has tapped anything: untouched, the page follows the
  // store's recommendation of 200 yuan; a tapped gift keeps its 100 yuan.
  it.each([
    ['with the amount that the nearest store recommends', '3111', '200元', '满30减10元券'],
    ['with the gift that was tapped before the position was known', '8883', '100元', '幸运转盘抽奖机会1次'],
  ])('begins %s', async (_, near, amount, gift) => {
    const [longitude, latitude] = findStore(near)!.point
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: { rechargeShow: true }, phone: { position: { longitude, latitude } } })
    // Gives the texts of all elements that match. Compared with a list of one, it also proves that
    // nothing else is chosen at the same time.
    const pressed = (role: string) => [...document.querySelectorAll(role)].map(({ textContent }) => textContent)
    await customer.sees('礼品三选一')
    control.next(GIFTS, { delay: 3000 })
    await customer.taps('下一步')
    await customer.taps('允许')
    // Falls into the three seconds in which the gifts of the nearest store are still on their way.
    if (near === '8883') await customer.taps(gift)
    await wait(4000)
    expect(pressed('[role="radio"][aria-checked="true"]')).toEqual([expect.stringContaining(amount)])
    expect(pressed('[aria-pressed="true"]')).toEqual([expect.stringContaining(gift)])
  })

  it('is still for the chosen amount with its gifts after a payment that was given up', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    for (const tap of ['200元', '现烤可颂兑换券', '芒果酸奶昔兑换券', '同意协议', '充 值']) await customer.taps(tap)
    await wait(500)
    await customer.taps('确 定')
    await customer.taps('继续充值')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await wait(3000)
    // Nothing is chosen again here: amount, gifts and consent have to be kept from the first
    // attempt.
    await customer.taps('充 值')
    await customer.sees('￥200.00')
    await wait(500)
    await customer.taps('确 定')
    await customer.taps('继续充值')
    await customer.taps('确认付款')
    await customer.sees('成功充值200元')
    expect(count('现烤可颂兑换券')).toBe(1)
  })

  it('takes another tap when its amount has changed', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await customer.taps('同意协议')
    await customer.taps('今日鲜牛奶兑换券')
    await customer.taps('充 值')
    // Queued when the sheet is already open, so that the confirmation is what meets the changed
    // list. It must stop without making an order, as 150 yuan is not what the customer agreed to.
    control.next('/corvel/user/RechargeList', { code: 200, message: '', data: { list: [{ id: 702, price: 150 }] } }, 2)
    await customer.taps('确 定')
    await customer.sees('页面信息变更,请重新确认')
    await customer.seesNo('请选择支付方式')
    await customer.sees('150元')
    expect(recharges()).toEqual([])
  })

  it('asks before it goes on without gifts, and offers only what there still is', async () => {
    const customer = await openApp(RECHARGE, { as: NEW_MEMBER, stored: known })
    await customer.taps('今日鲜牛奶兑换券')
    // The first rank is skipped; the next two are held to be changed and checked.
    const [, rank, higher] = findActivity(32)!.ranks
    // Changes the simulated activity while the page still shows the old gifts, so that the tapped
    // one is gone when it is confirmed.
    rank!.left = 0
    await customer.taps('充 值')
    await customer.taps('确 定')
    await customer.taps('看看其他充值档位')
    await customer.seesNo('请选择支付方式')
    await customer.taps('充 值')
    await wait(500)
    // Empties the third rank and those above it. With nothing left to move up to, the page has to
    // take the gifts away and ask for a new confirmation.
    for (const one of findActivity(32)!.ranks.slice(2)) one.left = 0
    await customer.taps('确 定')
    await customer.sees('页面信息变更,请重新确认')
    await customer.seesNo('礼品三选一')
    expect(recharges()).toEqual([])
    // Proves that the loop reached the rank that the page could still have offered.
    expect(higher!.left).toBe(0)
  })
})

describe('the wallet', () => {
  it('lists each kind of coupon by itself, page by page, and hands one over to where it is used', async () => {
    const customer = await openApp(WALLET, { as: '13800000004' })
    await customer.sees('全部 60')
    // The list for delivery is held up, and the customer moves on to another kind before it comes.
    // Its late answer must not replace the list now shown: coupon 59 stays, and 58, of another
    // kind, doesn't appear.
    control.next('/corvel/coupon/query2', { delay: 300 })
    await customer.taps('外卖点餐 15')
    await customer.taps('充值使用 15')
    await customer.sees('会员日第59张立减券')
    await wait(500)
    expect(customer.text()).not.toContain('会员日第58张立减券')
    await customer.taps('去使用')
    await customer.comesTo(RECHARGE)
    await customer.sees('已选充值券赠送5元')
  })

  it('shows every coupon that is left, though others expire while the list is scrolled', async () => {
    const customer = await openApp(WALLET, { as: '13800000004' })
    await customer.sees('会员日第51张立减券')
    // The first page of ten went from 60 down to 51. With 58 to 60 gone, the second ten of what is
    // left are 47 to 38, so simply asking for the next page would skip 50 to 48. The loop below
    // therefore checks each number from 38 to 57.
    for (const coupon of has('13800000004').coupons.slice(-3)) coupon.validTo = '2020-01-01 00:00:00'
    shell.pages()[0]!.page!.onReachBottom!()
    await customer.sees('会员日第38张立减券')
    for (let number = 38; number <= 57; number++) expect(customer.text()).toContain(`会员日第${number}张立减券`)
    await customer.seesNo('会员日第58张立减券')
  })

  it('leaves the friendship cards where they are when the customer comes back from one', async () => {
    const customer = await openApp(WALLET, { as: '13800000004', query: { activeIndex: 2 } })
    await customer.sees('668800000015')
    shell.pages()[0]!.page!.onReachBottom!()
    // This card comes with the second page of the list. Starting the list afresh on return would
    // lose it.
    await customer.taps('668800000017')
    await customer.comesTo('packageIndex/pages/equityCardInfo/equityCardInfo')
    await shell.back()
    await wait(1000)
    await customer.sees('668800000017')
  })

  it('promises no more coupons than there are, though equal ones stand as one', async () => {
    const customer = await openApp(WALLET, { as: MEMBER })
    await customer.taps('到店使用')
    // Equal coupons are drawn as one entry with x2, so there are fewer entries than coupons. The
    // difference must not be taken for coupons still to be loaded.
    await customer.sees('已无更多可用优惠券')
    await customer.sees('x2')
    expect(customer.text()).not.toContain('加载更多')
  })

  it('binds the gift cards of a link once, although the answer got lost', async () => {
    const customer = await openApp(WALLET, { as: NEW_MEMBER, query: { activeIndex: 1, bindId: 'company2026' } })
    await customer.sees('一键绑定2件礼物')
    const path = '/corvel/giftCard/giftCardBuyRecord/batchBinging'
    // Both cards are bound at the first try, though the customer reads that it failed. The second
    // try has to end in success, with two cards and not four.
    control.next(path, { done: 'none' })
    await customer.taps('一键绑定')
    await customer.taps('立即激活')
    await customer.sees('请求失败')
    await customer.taps('一键绑定')
    await customer.taps('立即激活')
    await customer.sees('绑定成功')
    expect(giftCardsOf(has(NEW_MEMBER))).toHaveLength(2)
    await shell.open('packageMy/pages/my-recharge/my-recharge')
    // Coming back to the wallet, whose query still names the link, must not offer the same cards
    // again.
    await shell.back()
    await wait(100)
    expect(customer.text()).not.toContain('一键绑定')
  })

  it('pays with a gift card by a code that is never old', async () => {
    const customer = await openApp(WALLET, { as: MEMBER, query: { activeIndex: 1 } })
    control.next('/corvel/giftCard/giftCardBuyRecord/refreshQrcode', { code: 500, message: '该卡已冻结' })
    await customer.taps('去使用')
    await customer.sees('该卡已冻结')
    await customer.taps('刷新')
    await customer.seesNo('该卡已冻结')
    // A payment code is 28 followed by sixteen digits; without one on the screen this gives an
    // empty text.
    const code = () => customer.text().match(/28\d{16}/)?.[0] ?? ''
    await customer.sees('出示二维码')
    const first = code()
    shell.running.front = false
    // Seventy seconds in the background are enough for the code to become old. A new one has to be
    // there soon after the return, and it is the new one that is scanned.
    await wait(70000)
    shell.running.front = true
    await expect.poll(code).not.toBe(first)
    control.scan({ code: code(), amount: 1000 })
    await customer.taps('关闭')
  })
})

it('a guest who wants to recharge in a store signs in by his tap, and has a code', async () => {
  const customer = await openApp('packageMy/pages/my-rechargeCode/my-rechargeCode', { phone: { simNumber: MEMBER } })
  await customer.sees('请先登录')
  // The page only says that he should sign in; the sign-in opens by this tap, not by itself.
  await customer.taps('刷新')
  await customer.taps('本机号码一键登录')
  await expect.poll(customer.text).toMatch(/为您充值 28\d{16}/)
})

describe('a code', () => {
  it.each([
    ['none', '请求失败'],
    ['busy', '系统繁忙'],
  ] as const)('is exchanged once, and an answer that is lost doesn\'t leave the customer in doubt: %s', async (done, text) => {
    const customer = await openApp(EXCHANGE, { as: NEW_MEMBER })
    await customer.types('请输入兑换码', 'milk2026')
    // The exchange is carried out in both cases, only the answer differs. The second tap therefore
    // meets a used code, and has to lead to the coupons instead of calling it an error.
    control.next('/corvel/market/douyin/discountCode/exchange', { done })
    await customer.taps('兑 换')
    await customer.sees(text)
    await customer.taps('兑 换')
    await customer.taps('去查看')
    await customer.comesTo(WALLET)
    await customer.sees('鲜奶茶立减5元券')
    expect(has(NEW_MEMBER).coupons).toHaveLength(3)
  })

  // The page gets a whole address, encoded twice: a colon becomes %3A and then %253A. The code is
  // found only when both layers are taken off.
  const addressOf = (code: string) => encodeURIComponent(encodeURIComponent(`https://x.example/?exchangeCode=${code}`))
  const q = addressOf('GIFT2026A')

  it('of coupons that an address brought is shown, and put aside by a tap beside it', async () => {
    const customer = await openApp(EXCHANGE, { as: NEW_MEMBER, query: { q: addressOf('MILK2026') } })
    await customer.sees('此兑换码可兑换以下优惠券')
    // The area beside the popup has no text to tap, so its overlay is clicked directly.
    document.querySelector<HTMLElement>('.van-overlay')!.click()
    await customer.seesNo('此兑换码可兑换以下优惠券')
  })

  it('of a gift card that an address brought may have been exchanged although the answer got lost', async () => {
    const opening = openApp(EXCHANGE, { as: NEW_MEMBER, query: { q } })
    // The page exchanges a gift card code without a tap, so the lost answer has to be queued while
    // the app is still opening.
    control.next('/corvel/market/douyin/discountCode/exchange', { done: 'none' })
    const customer = await opening
    await customer.sees('请求失败')
    await shell.open(WALLET)
    await shell.back()
    // On returning, the page can't tell whether the exchange went through, and says so rather than
    // calling it failed.
    await customer.sees('您上一次兑换可能已经成功')
  })

  it('of a gift card that an address brought is used up by its exchange', async () => {
    const customer = await openApp(EXCHANGE, { as: NEW_MEMBER, query: { q } })
    await customer.sees('￥99.5')
    await customer.taps('查看礼品卡')
    await customer.comesTo('packageActivity/pages/giftCard/paySucc/paySucc')
    await shell.back()
    await wait(100)
    // Coming back must not send the code again, which would now be refused as used.
    expect(customer.text()).not.toContain('兑换码已被使用')
    expect(giftCardsOf(has(NEW_MEMBER))).toHaveLength(1)
  })
})
