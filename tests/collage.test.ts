/*
 * Walks through the group-buying pages by taps and visible texts, then compares the orders,
 * coupons and balance that the sandbox back end holds afterwards. The helper chooses brings a
 * member from the link of a group to a priced checkout; buys goes on to a way of paying and leaves
 * the outcome to the test. Answers are bent with control.next ahead of the tap that requests them,
 * while control.fill and the clock change a group behind the open page, so the place of these
 * calls among the taps is part of what is tested.
 */
import { endSignIns, findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { allOrders, pay } from '@sandbox/orders/order'
import { usableCoupons } from '@sandbox/wallet/coupons'
import { describe, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

const GROUP = 'packageOrder/pages/collage/inCollage/inCollage'
const CHECKOUT = 'packageOrder/pages/collage/collageSubmitOrder/collageSubmitOrder'
const ORDER = 'packageOrder/pages/collage/collageOrder/collageOrder'
const ORDER_TAB = 'pages/order/orderList/orderListApp'
const RESULT = 'packageOrder/pages/orderResult/orderResult'
const WALLET = 'packageMy/pages/my-coupon/my-coupon'
const CREATE = '/corvel/order/create'

const ME = '13800000001'
const COUPON = '芒果酸奶昔兑换券'
/**
 * Counted in hundredths of a yuan: 1500 is the ￥15.00 that the checkout shows.
 */
const PRICE = 1500

startAtNoon()

/** The query in the link of a group. */
const link = (gpId?: string) => ({ activityId: 61, goodsId: 6100, gpId, shopCode: '310038883' })
/**
 * Leaves out group G62, so that a test sees just the orders it placed itself. The newest order
 * comes first: tests that place two of them rely on this, and so does coupons, which takes
 * placed()[0].
 */
const placed = () =>
  allOrders().filter(
    ({ orderType, memberId, createTime, detailGroupDTOList: [line] }) => orderType === 5 && memberId === 1 && line!.gpId !== 'G62' && createTime,
  )
/**
 * Ties the coupon to the newest order by its number, so a coupon of the same name from elsewhere
 * doesn't count. It tells something only after an order was placed, as the number is undefined
 * before.
 */
const coupons = () => usableCoupons(findMember(ME)!).filter(({ name, boughtWith }) => name === COUPON && boughtWith === placed()[0]?.orderNo).length

/** Opens a group as a member, and goes on to the checkout. */
async function chooses(gpId?: string) {
  const customer = await openApp(GROUP, { as: ME, query: link(gpId), phone: { simNumber: ME } })
  // With a gpId the customer joins that group; without one the page offers 重新开团, which starts a
  // group of his own.
  await customer.taps(gpId ? '立即参团' : '重新开团')
  await customer.comesTo(CHECKOUT)
  // The price has to be there before a caller taps 立即下单, because without it that tap asks for the
  // price again instead of ordering.
  await customer.sees('应付：￥15.00')
  return customer
}

/**
 * Stops right after the way of paying is tapped. The balance still wants 确定 and the outside ways
 * 确认付款 or a refusal, which each test does itself.
 */
async function buys(gpId?: string, way = '储值余额') {
  const customer = await chooses(gpId)
  await customer.taps('立即下单')
  await customer.taps(way)
  return customer
}

describe('who follows the link to a group', () => {
  it('takes the last place, and has the coupon', async () => {
    const customer = await buys('G63')
    await customer.sees('支付成功')
    await customer.taps('确定')
    await customer.comesTo(ORDER)
    await customer.sees('恭喜你,拼团成功')
    // toMatchObject compares the length of an array too, so this also proves that there is exactly
    // one order.
    expect(placed()).toMatchObject([{ orderStatus: 4, realTotalMoney: PRICE }])
    expect(coupons()).toBe(1)
    await customer.taps('查看优惠券')
    await customer.comesTo(WALLET)
    await customer.sees(COUPON)
  })

  it('signs in first, and with a number before he buys', async () => {
    const customer = await openApp(GROUP, { query: link('G63'), phone: { simNumber: '13800000002' } })
    await customer.sees('登录后查看好友的拼团')
    expect(customer.text()).not.toContain('本机号码一键登录')
    await customer.taps('去登录')
    await customer.taps('本机号码一键登录')
    await customer.sees('还差1人成团')
    // The sign-in now has an id but no phone number. Joining must therefore ask for a number and
    // leave the customer on the page of the group.
    control.next('/corvel/user/get', { code: 200, message: '', data: { id: 2 } })
    await customer.taps('立即参团')
    await customer.sees('其他登录方式')
    expect(customer.at()).toBe(GROUP)
  })

  it.each([
    ['G64', '您来晚了,拼团已成功', '重新开团'],
    ['G65', '人数不足,拼团失败', '重新开团'],
    ['G67', '仅限新用户', '仅限新用户'],
    ['G68', '活动已结束', '返回首页'],
    ['G99', '拼团信息不存在', '返回首页'],
  ])('%s reads “%s”', async (gpId, ...texts) => {
    // Here the link arrives as one encoded JSON text in orderInfo, not as separate fields as in
    // the other tests; the page has to read both forms.
    const customer = await openApp(GROUP, { as: ME, query: { orderInfo: encodeURIComponent(JSON.stringify(link(gpId))) } })
    for (const text of texts) await customer.sees(text)
  })

  it('sees how it fills', async () => {
    const customer = await openApp(GROUP, { as: ME, query: link('G61') })
    await customer.sees('还差1人成团')
    control.fill('G61')
    // Nothing is tapped after the group fills up: the open page has to find out by itself within
    // these five seconds.
    await wait(5000)
    await customer.sees('您来晚了,拼团已成功')
  })

  it('opens no group of his own by a tap that was to join one', async () => {
    const customer = await openApp(GROUP, { as: ME, query: link('G61') })
    await customer.sees('还差1人成团')
    // Holds the tap for 8 seconds in the check of the user. The group fills up meanwhile, and the
    // button turns from joining into 重新开团; the old tap must not be carried out with the new
    // meaning.
    control.next('/corvel/user/get', { delay: 8000 })
    await customer.taps('立即参团')
    control.fill('G61')
    await wait(9000)
    // A wrong move to the checkout could still be waiting for a page module to load. Letting the
    // imports settle, and a second more, gives it time to show before the place is checked.
    await vi.dynamicImportSettled()
    await wait(1000)
    expect(customer.at()).toBe(GROUP)
    await customer.sees('重新开团')
  })
})

it('a printed code of a campaign leads to its goods, whatever they are called', async () => {
  const customer = await openApp('pages/index/index/index', { as: ME })
  // Loses the answer that tells which campaign the code belongs to, so the page first finds no
  // group; 重新加载 asks again and gets the real answer.
  control.next('/corvel/activity/getActivityPromotion', 'none')
  await shell.open(GROUP, { scene: encodeURIComponent('qd=group&aType=7&shopCode=1') })
  await customer.sees('没有找到这个拼团')
  await customer.taps('重新加载')
  await customer.taps('重新开团')
  await customer.comesTo(CHECKOUT)
  // The cart travels as JSON in the query, and this name holds both & and %. Unencoded, the &
  // would cut the query in two; decoded once too often, "%少" would throw.
  expect(JSON.parse(shell.pages().at(-1)!.query.cart!)).toMatchObject([
    { goodsId: 6201, groupType: 7, activityId: 62, name: expect.stringContaining('& 50%少糖') },
  ])
  await customer.sees('应付：￥12.90')
})

describe('who opens a group', () => {
  it('waits for others, who fill it', async () => {
    const customer = await buys(undefined, '微信支付')
    await customer.taps('确认付款')
    await customer.comesTo(ORDER)
    await customer.sees('还差2人成团')
    await customer.taps('邀请好友拼团')
    await customer.sees('邀请好友一起拼')
    await customer.taps('取消')
    // A group stays open for 24 hours, and the countdown has just begun, hence 23 hours and 59
    // minutes.
    await customer.sees('拼团订单需在0天23时59分内邀请2位好友参团')
    // Two places are missing after the opener has joined, so two friends complete the group.
    control.fill(placed()[0]!.detailGroupDTOList[0]!.gpId!, 2)
    await wait(5000)
    await customer.sees('优惠券已放入你的账户,请注意查收')
    expect(coupons()).toBe(1)
  })

  it('has the money back when they don\'t come', async () => {
    const before = findMember(ME)!.balance
    const customer = await buys()
    await customer.taps('确定')
    await customer.sees('等待成团')
    expect(findMember(ME)!.balance).toBe(before! - PRICE)
    await customer.taps('邀请好友拼团')
    await customer.sees('邀请好友一起拼')
    // 86400000 ms are the 24 hours a group has to fill up. The invitation is left open on purpose,
    // since it has to close once the group has failed.
    control.clock.advance(86400000)
    await wait(5000)
    await customer.sees('拼团失败,资金已经原路退回')
    await customer.seesNo('邀请好友一起拼')
    expect(findMember(ME)!.balance).toBe(before)
    expect(coupons()).toBe(0)
    // Going back from the order leads to the list of orders, not to the checkout, where the same
    // goods could be ordered again.
    await shell.back()
    await customer.comesTo(ORDER_TAB)
  })
})

describe('one order comes of it', () => {
  it('with its coupons counted, although the price couldn\'t be read at first', async () => {
    const customer = await openApp(GROUP, { as: ME, query: link('G63') })
    await customer.sees('立即参团')
    control.next('/corvel/order/preCreate', 'busy')
    await customer.taps('立即参团')
    await customer.taps('重新加载')
    await customer.sees('张可用')
  })

  it('although the store couldn\'t be read at first', async () => {
    const customer = await openApp(GROUP, { as: ME, query: link('G63') })
    await customer.sees('立即参团')
    // Two reads of the store fail: the one at the opening of the checkout and the one that the
    // first 立即下单 starts. That tap brings no choice of payment, and the second one does.
    control.next('/corvel/store/queryByStoreCode', 'busy', 2)
    await customer.taps('立即参团')
    await customer.sees('应付：￥15.00')
    await customer.taps('立即下单')
    await wait(1000)
    expect(customer.text()).not.toContain('选择支付方式')
    await customer.taps('立即下单')
    await customer.taps('储值余额')
    await customer.taps('确定')
    await customer.comesTo(ORDER)
    expect(placed()).toMatchObject([{ shopName: 'Brenvo鲜奶吧(曙光路店)' }])
  })

  it('when the group fills up during the payment, and the money goes back', async () => {
    const customer = await buys('G63', '微信支付')
    await customer.sees('确认付款')
    // The group fills up between the order and its payment, so the money arrives for a place that
    // is gone.
    control.fill('G63')
    await customer.taps('确认付款')
    await customer.comesTo(ORDER)
    await customer.sees('拼团失败,资金已经原路退回')
    expect(placed()).toMatchObject([{ orderStatus: 5 }])
  })

  it('when the answer is lost', async () => {
    const customer = await chooses('G63')
    // With done the back end carries out the request and just its answer is lost. The app has to
    // find the order that exists instead of creating a second one.
    control.next(CREATE, { done: 'none' })
    await customer.taps('立即下单')
    await customer.taps('储值余额')
    await customer.comesTo(ORDER)
    await customer.sees('恭喜你,拼团成功')
    expect(placed()).toHaveLength(1)
  })

  it('and the customer hears of his coupon, even if nobody can say at first what became of the group', async () => {
    const customer = await buys('G63')
    // The first question about the group stays unanswered after the payment; the order page must
    // ask again and still announce the coupon.
    control.next('/corvel/marketGpbuyingUnion/queryByOrderNo', 'none')
    await customer.taps('确定')
    await customer.comesTo(ORDER)
    await customer.sees('恭喜你,拼团成功')
    await customer.sees('优惠券已放入你的账户')
  })

  it('when the money for one that was given up comes after the next one: it goes back', async () => {
    const customer = await buys(undefined, '微信支付')
    await customer.taps('付款失败')
    await customer.comesTo(ORDER_TAB)
    await customer.sees('取消订单')
    // Kept now, because the next order will take the first place in the list.
    const [first] = placed()
    await shell.open(GROUP, link())
    await customer.taps('重新开团')
    await customer.sees('应付：￥15.00')
    await customer.taps('立即下单')
    await customer.taps('微信支付')
    await customer.taps('确认付款')
    // The late money for the order given up arrives after the second one is paid. The second keeps
    // status 2, while the first ends at -1 with its refund noted.
    pay(first!)
    await customer.comesTo(ORDER)
    expect(placed()).toMatchObject([{ orderStatus: 2 }, { orderStatus: -1, textTip: '款项已原路退回' }])
  })

  it('but another group of the same goods is another order', async () => {
    const customer = await chooses('G63')
    // Keeps the first order under way while the app is relaunched with another group, so the app
    // must not take the second purchase for a repetition of the first.
    control.next(CREATE, { delay: 500 })
    await customer.taps('立即下单')
    await customer.taps('储值余额')
    await shell.relaunch(GROUP, link('G61'))
    await customer.taps('立即参团')
    await customer.sees('应付：￥15.00')
    await customer.taps('立即下单')
    await customer.taps('储值余额')
    await customer.taps('再下一单')
    await customer.taps('确定')
    await customer.comesTo(ORDER)
    expect(placed().map(({ detailGroupDTOList: [line] }) => line!.gpId)).toEqual(['G61', 'G63'])
  })
})

it('who looks at the result of a payment and isn\'t in the group yet joins that one', async () => {
  const customer = await openApp(RESULT, { as: '13800000005', query: { orderNo: 'mm88830041', orderType: 5, orderInfo: JSON.stringify(link()) } })
  await customer.sees('还差1人成团')
  control.next('/corvel/marketGpbuyingUnion/getGpbuyingUnionInfo', { code: 200, message: '', data: { pageButtonStatus: '1' } })
  await shell.open(RESULT, { orderNo: 'mm88830041', orderType: 5, orderInfo: JSON.stringify(link()) })
  await customer.taps('立即参团')
  await customer.comesTo(CHECKOUT)
  const { cart, ...handed } = shell.pages().at(-1)!.query
  // The link passed to this page names no group, so G61 must come from the order that is looked
  // at. toEqual also rules out further fields beside the cart.
  expect(handed).toEqual({ shopSn: '8883', gpId: 'G61' })
  expect(JSON.parse(cart!)).toMatchObject([{ groupType: 4, gpId: 'G61' }])
})

it('whose sign-in expires at the checkout signs in there, and goes on', async () => {
  const customer = await chooses('G63')
  endSignIns()
  await customer.taps('立即下单')
  await customer.taps('本机号码一键登录')
  await customer.sees('应付：￥15.00')
  await wait(2500)
  // Signing in doesn't place the order by itself; the customer has to tap again.
  await customer.taps('立即下单')
  await customer.sees('选择支付方式')
})

it('without a price nothing is ordered; the tap asks for it again', async () => {
  const customer = await openApp(GROUP, { as: ME, query: link('G63') })
  control.next('/corvel/order/preCreate', 'busy')
  await customer.taps('立即参团')
  await customer.sees('系统繁忙')
  await customer.taps('立即下单')
  await customer.sees('应付：￥15.00')
  expect(customer.text()).not.toContain('选择支付方式')
  expect(placed()).toEqual([])
})

it('an order that waits for its money says so, and is paid or given up', async () => {
  const customer = await buys('G63', '支付宝支付')
  await customer.taps('取消付款')
  await customer.comesTo(ORDER_TAB)
  // An order without payment has no group yet, so the page must cope with null and show neither a
  // paid state nor an error.
  control.next('/corvel/marketGpbuyingUnion/queryByOrderNo', { code: 200, message: '', data: null })
  await shell.open(ORDER, { orderNo: placed()[0]!.orderNo })
  await customer.sees('等待支付')
  await wait(500)
  for (const text of ['买家已付款,', '请求失败']) expect(customer.text()).not.toContain(text)
  await customer.taps('立即支付')
  await customer.taps('付款失败')
  await wait(6000)
  await customer.taps('取消订单')
  await customer.sees('订单已关闭')
  // No money was paid, so the closed order must not speak of a refund.
  expect(customer.text()).not.toContain('退回')
  expect(placed()).toMatchObject([{ orderStatus: -1 }])
})
