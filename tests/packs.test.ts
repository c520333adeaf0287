/*
 * Lets a customer tap through the coupon pack pages, then compares the screen with the orders,
 * coupons and balance in the sandbox back end. A story opens a page with openApp, lines up special
 * answers with control.next and taps on; an answer has to be lined up before the tap whose request
 * should get it. The first group follows a pack through purchase, pick-up plan and refund, with
 * lost answers and changed prices on the way. The second tries the ways into a campaign.
 */
import type { CouponPack } from '@/packageActivity/pages/couponGroup/detail/detail'
import type { Stored } from '@/stored'
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { allOrders } from '@sandbox/orders/order'
import { describe, expect, it } from 'vitest'
import { timeOf } from '@/common/date'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const LIST = 'packageActivity/pages/couponGroup/coupon/coupon'
const DETAIL = 'packageActivity/pages/couponGroup/detail/detail'
const ORDER = 'packageActivity/pages/couponGroup/couponDetail/couponDetail'
const PLAN = 'packageActivity/pages/couponGroup/conDetail/conDetail'
const RESULT = 'packageActivity/pages/couponGroup/couponResult/couponResult'
const REFUND = 'packageActivity/pages/couponRefund/couponRefund'
const MEMBER = '13800000001'
const PACK = '/corvel/market/marketTicketActivity/getByIdIgnoreDelete'
const CREATE = '/corvel/order/createCouponOrder'

const located = {
  stored: { locationAuth: 1 } as Partial<Stored>,
  phone: { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } },
} as const
const nowhere = {
  stored: { locationAuth: 1 } as Partial<Stored>,
  phone: { permissions: { location: 'denied', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } },
} as const
type Customer = Awaited<ReturnType<typeof openApp>>

/**
 * The newest order comes first, on which the stories rely when they take [0] or compare a list of
 * states. An order without lines gives NaN here and drops out.
 */
const packOrders = () =>
  allOrders().filter(({ orderType, memberId, detailGroupDTOList: [line] }) => orderType === 4 && memberId === 1 && [11, 12].includes(Number(line?.activityId)))
const teas = () => findMember(MEMBER)!.coupons.filter(({ name, usedBy, validTo }) => name === '鲜奶茶兑换券' && !usedBy && timeOf(validTo) > Date.now())

/**
 * Stops once a way to pay is tapped. The balance pays at once, while the payment apps still wait
 * for 确认付款 or 取消付款. Consent comes first, since buying without it just brings up a message.
 */
async function choosePayment(customer: Customer, way: string) {
  await customer.taps('我同意')
  await customer.taps('立即购买')
  await customer.taps(way)
}

describe('a coupon pack', () => {
  it('is found by its campaign, bought, and given back', async () => {
    const customer = await openApp(LIST, { as: MEMBER, query: { code: 901 }, ...located })
    // Accounts count in cents: the pack at ￥128.00 takes 12800 off this value, and the refund has
    // to restore it exactly.
    const balance = findMember(MEMBER)!.balance!
    await customer.sees('鲜奶茶畅饮券包 ￥128188')
    await customer.taps('鲜奶茶畅饮券包')
    await customer.comesTo(DETAIL)
    expect(shell.pages().at(-1)!.query).toEqual({ id: '11', qd: 'lb901' })
    await customer.sees('优惠券X8张鲜奶茶兑换券*8')
    await customer.sees('8.5折X2张')
    await customer.taps('立即购买')
    await customer.sees('请先同意Brenvo购券协议')
    await choosePayment(customer, '储值余额')
    await customer.comesTo(RESULT)
    await customer.sees('￥128.00')
    await customer.sees('余额支付')
    expect(teas()).toHaveLength(8)
    expect(findMember(MEMBER)!.balance).toBe(balance - 12800)

    const { orderNo } = packOrders()[0]!
    await shell.open(ORDER, { orderNo })
    await customer.sees('订单已完成')
    await customer.taps('退款')
    await customer.comesTo(REFUND)
    await customer.sees('不可修改,最多￥128元')
    await customer.taps('提交')
    await customer.sees('请选择退款原因')
    await wait(2500)
    await customer.taps('退款原因：')
    await customer.taps('买错商品')
    // With done: 'none' the back end carries out the request, but its answer is lost. The page
    // still has to reach the order with its refund under way.
    control.next('/corvel/order/orderReturnApply/userCreateOrderReturnApply', { done: 'none' })
    await customer.taps('提交')
    await customer.comesTo(ORDER)
    await customer.sees('订单退款中')
    await customer.sees('售后中')

    // Given a text, this refuses the refund and the text is shown as the reason; the later call
    // without one lets it through. The page is relaunched after both to read the new state.
    control.refund(orderNo, '请到门店办理')
    await shell.relaunch(ORDER, { orderNo })
    await customer.sees('退款失败 请到门店办理')
    await customer.taps('退款')
    await customer.taps('退款原因：')
    await customer.taps('不想要了')
    await customer.taps('提交')
    await customer.comesTo(ORDER)
    control.refund(orderNo)
    await shell.relaunch(ORDER, { orderNo })
    await customer.sees('退款: 128.00元已退回至支付账户')
    expect(teas()).toEqual([])
    expect(findMember(MEMBER)!.balance).toBe(balance)
  })

  it('that is collected asks for a store, then for a plan, which is made once', async () => {
    const customer = await openApp(DETAIL, { as: MEMBER, query: { id: 12 }, ...nowhere })
    await customer.sees('定位服务未开启')
    await customer.taps('我同意')
    await customer.taps('立即购买')
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
    expect(shell.pages().at(-1)!.query).toEqual({ naviType: '5', id: '12' })
    // Opens the page with what a chosen store would hand over, on top of the picker. The stack is
    // now detail, picker, detail, which is why the story ends by going back two pages at once.
    await shell.open(DETAIL, { id: 12, shopCode: '3111', storeName: '黄龙时代店', distance: '768m' })
    await customer.sees('距离您768m')
    await choosePayment(customer, '微信支付')
    await customer.taps('确认付款')
    await customer.comesTo(PLAN)
    expect(packOrders()[0]).toMatchObject({ orderStatus: 4, shopCode: '3111' })

    await customer.taps('自定义')
    await customer.taps('首次自提时间')
    await customer.taps('确认')
    // The plan is stored although its answer is lost. Going back from the order has to show that
    // plan, every three days, and not an empty form.
    control.next('/corvel/order/cyclePickUpCreate', { done: 'none' })
    await customer.taps('确 认')
    await customer.comesTo(ORDER)
    await shell.back()
    await customer.sees('自定义，每3天提货一次')
    await shell.back()
    await customer.sees('您已购买')
    // also on the page below the store picker
    await shell.back(2)
    await customer.sees('您已购买')
  })

  it('of which something was used stays with its buyer', async () => {
    const customer = await openApp(ORDER, { as: '13800000005', query: { orderNo: 'mm88830034' } })
    await customer.sees('订单退款中')
    const coupon = (orderNo: string) => findMember('13800000005')!.coupons.find(({ boughtWith }) => boughtWith === orderNo)!
    // Marks one coupon of both orders as used, directly in the accounts. That is enough for the
    // refund under way to fail without a text being given, and for the other order to offer none.
    coupon('mm88830034').usedBy = coupon('mm88830032').usedBy = 'somewhere'
    control.refund('mm88830034')
    await shell.relaunch(ORDER, { orderNo: 'mm88830034' })
    await customer.sees('退款失败 券已使用，无法退款')
    await shell.relaunch(ORDER, { orderNo: 'mm88830032' })
    await customer.sees('订单已完成')
    await customer.sees('8.5折')
    await customer.seesNo('退款')
  })

  it('can still be planned after its content couldn\'t be read at first', async () => {
    const customer = await openApp(ORDER, { as: '13800000005', query: { orderNo: 'mm88830033' } })
    await customer.sees('自提信息')
    control.next(PACK, 'busy')
    await shell.relaunch(ORDER, { orderNo: 'mm88830033' })
    await customer.taps('重新加载')
    await customer.taps('自提信息')
    await customer.comesTo(PLAN)
  })

  it('isn\'t bought at a price or in a state that nobody has seen', async () => {
    const customer = await openApp(DETAIL, { as: MEMBER, query: { id: 11 }, ...located })
    await customer.sees('￥128.00')
    const { record } = shell.pages().at(-1)!.page as CouponPack
    await customer.taps('我同意')
    // The open page now holds ￥99.00 while the back end still sells at ￥128.00. The tap on buy has
    // to notice that and ask again before anything is ordered.
    record.data = { ...record.data!, marketPrice: 9900 }
    await customer.taps('立即购买')
    await customer.sees('价格有变动，请重新确认')
    // also while the choice of payment is open
    await customer.taps('立即购买')
    await customer.sees('选择支付方式')
    // Raises the price to ￥158.00 after the choice of payment has opened, so the check has to be
    // made once more when a way to pay is tapped.
    control.next(PACK, { code: 200, data: { ...record.data, marketPrice: 15800 } })
    await customer.taps('储值余额')
    await customer.sees('￥158.00')
    await wait(2500)
    expect(packOrders()).toEqual([])
    control.clock.advance(61 * 86400000)
    await customer.taps('立即购买')
    await customer.sees('活动已结束')
    expect(customer.text()).not.toContain('选择支付方式')
  })

  it('is ordered once when the answer gets lost, and can be paid or given up on its own page', async () => {
    const customer = await openApp(DETAIL, { as: MEMBER, query: { id: 11 }, ...located })
    // The order is made, but the page isn't told. It has to find that order and open it; a
    // repeated request would leave two in the list at the end.
    control.next(CREATE, { done: 'none' })
    await choosePayment(customer, '支付宝支付')
    await customer.comesTo(ORDER)
    await customer.sees('等待支付')
    await customer.taps('立即支付')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await wait(2500)
    await customer.taps('取消订单')
    await customer.sees('订单已关闭')
    expect(packOrders().map(({ orderStatus }) => orderStatus)).toEqual([-1])
  })

  it('is another order for another store, also when the first answer was lost', async () => {
    const at = (shopCode: string) => ({ id: 12, shopCode, storeName: `Brenvo鲜奶吧(${shopCode})` })
    const customer = await openApp(DETAIL, { as: MEMBER, query: at('8883'), ...located })
    control.next(CREATE, { done: 'none' })
    // The lookup that follows the lost answer fails too, so the page can't tell whether store 8883
    // has an order and reports 请求失败.
    control.next('/corvel/mallOrder/queryInfo', 'none')
    await choosePayment(customer, '支付宝支付')
    await customer.sees('请求失败')
    await shell.relaunch(DETAIL, at('3111'))
    await choosePayment(customer, '支付宝支付')
    // The unpaid order for 8883 has turned up by now, so a second one needs the customer's word.
    // The old one ends closed (-1), behind the paid one (4).
    await customer.taps('再下一单')
    await customer.taps('确认付款')
    await customer.comesTo(PLAN)
    expect(packOrders()).toMatchObject([{ orderStatus: 4, shopCode: '3111' }, { orderStatus: -1, shopCode: '8883' }])
  })

  it('that was given up in one payment app is bought in another way, and the money is told of however late', async () => {
    const customer = await openApp(DETAIL, { as: MEMBER, query: { id: 11 }, ...located })
    await choosePayment(customer, '微信支付')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    expect(customer.at()).toBe(DETAIL)
    await wait(2500)
    await customer.taps('立即购买')
    await customer.taps('支付宝支付')
    await customer.sees('确认付款')
    // The next 40 questions about the order get no answer. The order page therefore opens before
    // the payment is known, and has to learn of it by asking on.
    control.next('/corvel/order/get', 'none', 40)
    await customer.taps('确认付款')
    await wait(30000)
    await customer.comesTo(ORDER)
    await wait(40000)
    await customer.sees('订单已完成')
    expect(packOrders().map(({ orderStatus }) => orderStatus)).toEqual([4, -1])
    await shell.back()
    await customer.sees('您已购买')
  })

  // After one minute the first order may still turn out to be paid, so its refusal is shown and it
  // stays the only one. After 16 minutes (960000 ms) that is ruled out, and a second order is
  // made.
  it.each([
    ['as long as the first one may have been paid', 60000, 1],
    ['once it can\'t have been', 16 * 60000, 2],
  ])('whose record is refused is bought anew: %s', async (_, ms, orders) => {
    const customer = await openApp(DETAIL, { as: MEMBER, query: { id: 11 }, ...located })
    await choosePayment(customer, '微信支付')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await wait(ms)
    control.next('/corvel/order/get', { code: 500, message: '订单不存在' }, 99)
    await customer.taps('立即购买')
    await customer.taps('支付宝支付')
    await customer.sees(orders > 1 ? '确认付款' : '订单不存在')
    expect(packOrders()).toHaveLength(orders)
  })

  it.each([
    ['nobody is signed in', undefined, '其他方式登录'],
    ['the account has no number', MEMBER, '暂不登录'],
  ])('isn\'t paid before there is a member: %s', async (_, as, text) => {
    const customer = await openApp(DETAIL, { as, query: { id: 11 }, ...located })
    control.next('/corvel/user/get', { code: 200, message: '', data: { id: 1 } }, 9)
    await customer.taps('我同意')
    await customer.taps('立即购买')
    await customer.sees(text)
  })
})

describe('a campaign of coupon packs', () => {
  // Encodes the address twice, so that a colon becomes %3A and then %253A. The page has to undo
  // both steps to read the query.
  const q = (query: string) => encodeURIComponent(encodeURIComponent(`https://a.cn/s?${query}`))

  // The last two columns are the text to see and the promotion channel to be kept. A campaign that
  // is over still shows its pack but leaves the channel empty. The code %E0%A4%A ends in a broken
  // escape, on which decodeURIComponent throws, and the customer has to get a message for it.
  it.each([
    ['a link', LIST, { qd: 'packs', aType: 92 }, '鲜奶茶畅饮券包', 'packs'],
    ['one that is over', LIST, { qd: 'oldpacks', aType: 92 }, '鲜奶茶畅饮券包', ''],
    ['a scene', LIST, { scene: encodeURIComponent('qd=x&aType=1&aId=901') }, '鲜奶茶畅饮券包', 'x'],
    ['a printed code', LIST, { q: q('code=901') }, '鲜奶茶畅饮券包', ''],
    ['a link to one pack', DETAIL, { qd: 'milk', aType: 1 }, '鲜牛奶自提套餐', 'milk'],
    ['a code that can\'t be read', LIST, { q: '%E0%A4%A' }, '没有找到这个活动', ''],
    ['a channel that nobody knows', LIST, { qd: 'nothing', aType: 92 }, '没有找到这个活动', 'nothing'],
  ] as const)('is entered by %s', async (_, route, query, text, channel) => {
    const customer = await openApp(route, { query, ...located })
    await customer.sees(text)
    expect(globalData.promotionChannel).toBe(channel)
  })

  it('has general terms', async () => {
    const customer = await openApp('packageActivity/pages/couponGroup/couponProtocal/couponProtocal')
    await customer.sees('本券包为预付费商品')
  })

  it('leads to the store of a printed code, not to the nearest', async () => {
    const customer = await openApp(DETAIL, { query: { id: 12, q: q('shopCode=310033111') }, ...located })
    await customer.sees('黄龙时代店')
    // The location is granted, so the nearest store may become known late. The store of the code
    // has to outlast that.
    await wait(1000)
    await customer.sees('黄龙时代店')
  })
})
