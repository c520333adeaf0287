/*
 * Plays a customer who taps through the mall's checkout, order page, refund form and order list,
 * while the back end runs in the same process and can be changed behind the app's back. A test
 * opens a page, may queue an odd answer with control.next for a coming request, taps, and then
 * compares the text on the screen with the orders the back end holds. An answer has to be queued
 * before the step that sends its request. Amounts in code are in fen and those on the screen in
 * yuan, so 4900 is read as 49.00.
 */
import type { Order } from '@sandbox/orders/order'
import type { MallCheckoutItem } from '@/features/mall/orderLine'
import type { SubmitOrder } from '@/packageMall/pages/submitOrder/submitOrder'
import type { Stored } from '@/stored'
import { signOut as endSessions, findMember } from '@sandbox/accounts'
import { mallAddressesOf } from '@sandbox/accounts/addresses'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { book } from '@sandbox/ledger'
import { findGoods, variantsOf } from '@sandbox/mall/catalogue'
import { take } from '@sandbox/mall/goods'
import { allOrders, findOrder } from '@sandbox/orders/order'
import { holdDeliveries, releaseDeliveries } from '@sandbox/subscriptions/refund'
import { usableCoupons } from '@sandbox/wallet/coupons'
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { chainTime } from '@/common/date'
import { noteSender } from '@/common/invitation'
import { afterSignIn } from '@/common/signIn'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { clearMessages } from '@/shell/messages'
import { simulated } from '@/simulated/phone'
import { openApp, startAtNoon, wait } from './app'

const CHECKOUT = 'packageMall/pages/submitOrder/submitOrder'
const DETAIL = 'packageMall/pages/orderDetail/orderDetail'
const REFUND = 'packageMall/pages/refund/refund'
const CHOOSER = 'packageMall/pages/chooseDeliveryAddress/chooseDeliveryAddress'
const LIST = 'pages/order/orderList/orderListApp'

const PREVIEW = '/corvel/mallOrder/preCreate'
const CREATE = '/corvel/mallOrder/v2/create'
const APPLY = '/corvel/mallOrder/createReturnApply'

/** a member with enough money in his balance */
const RICH = '13800000001'
/** a member with too little money */
const POOR = '13800000003'

startAtNoon()

/**
 * The fields in more are spread last and so replace the defaults. The salePrice of 100 is no
 * expected amount: goods 7001 are ordered with it, yet the checkout shows 49.00, the price the
 * back end gives.
 */
const line = (goodsId: number, more: Partial<MallCheckoutItem> = {}): MallCheckoutItem =>
  ({ goodsId, goodsName: `商品${goodsId}`, goodsType: 1, quantity: 1, salePrice: 100, skuCode: `M${goodsId}00`, storeCode: '8883', storeName: '', ...more })

/**
 * The text in shown is awaited before a test gets its customer. By default it is the start of the
 * amount due, so the first price has arrived by then. Tests in which the checkout opens with a
 * complaint or with points pass another text.
 */
interface Wanted { as?: string, express?: boolean, query?: object, stored?: Partial<Stored>, shown?: string }

/** Opens the checkout with these goods. */
async function checkOut(lines: MallCheckoutItem[], { as = RICH, express, query, stored, shown = '应付：￥' }: Wanted = {}) {
  const customer = await openApp(CHECKOUT, {
    as,
    stored,
    query: { data: encodeURIComponent(JSON.stringify(lines)), isDelivery: express ? 1 : 0, memberBuyFlag: 1, ...query },
  })
  await customer.sees(shown)
  return customer
}

/** The customer comes back from another app. */
function showAgain() {
  const { page } = shell.pages().at(-1)!
  // Hiding comes before showing, as when a phone really leaves the app and returns. The page on
  // top of the stack gets both calls, and a page without one of these handlers simply skips it.
  page!.onHide?.()
  page!.onShow?.()
}

/** Chooses a coupon of 12.50 yuan for two bags, which cost 84.00 with the freight. */
async function chooseCoupon(customer: Awaited<ReturnType<typeof checkOut>>) {
  await customer.taps('12.5元券可用')
  await customer.taps('会员商城满50减12.5元券')
  await customer.taps('确 定')
  // Two bags at 39.00 and 6.00 of freight make 84.00, and less 12.50 that is 71.50. Waiting for
  // this amount makes sure that the price with the coupon has come before the test goes on.
  await customer.sees('应付：￥71.50')
}

/**
 * Reads the back end's own orders and not the screen, so a second order that the app doesn't show
 * is noticed too. A newer order stands before an older one. The time limit leaves out orders the
 * member had before the test.
 */
const placed = (mobile = RICH) => allOrders().filter(({ memberId, mall, createTime }) => mall && memberId === findMember(mobile)!.id && createTime >= today())
/**
 * Goes back one hour from the back end's clock. The format runs from year to second with leading
 * zeros, so comparing the texts gives the same result as comparing the times.
 */
const today = () => chainTime(control.clock.now() - 3600000).format('YYYY-MM-DD HH:mm:ss')

describe('the checkout of the mall', () => {
  it('pays from the balance what is collected at a store', async () => {
    const customer = await checkOut([line(7001, { quantity: 4 })])
    await customer.sees('曙光路店')
    await customer.types('请填写电话', '13900000000')
    await customer.types('留言建议提前协商(50字以内)', '要礼品袋')
    await customer.taps('立即支付')
    await customer.sees('支付成功')
    expect(customer.text()).not.toContain('余额不足')
    await customer.comesTo(DETAIL)
    // Four pieces at 49.00 make 196.00, which the balance of 268.50 covers. In these tests payType
    // is 1 for the balance, 2 for WeChat and 3 for Alipay. An orderStatus of 0 is unpaid, 1 paid,
    // 4 collected, 5 waiting for a refund and -1 cancelled.
    expect(placed()).toMatchObject([
      { orderStatus: 1, realTotalMoney: 19600, payType: 1, mobile: '13900000000', orderRemarks: '要礼品袋', deliveryTime: expect.stringMatching(/00:00:00$/) },
    ])
    // Going back from the order leads to the list and not to the checkout, where the same goods
    // could be ordered once more.
    await shell.back()
    await customer.comesTo(LIST)
  })

  it('lowers the price by a coupon, sends by express and takes Alipay', async () => {
    const customer = await checkOut([line(7002, { quantity: 2 })], { express: true })
    await customer.sees('黄龙时代广场A座301')
    await chooseCoupon(customer)
    await customer.taps('支付宝支付')
    // Choosing a way to pay asks the back end for the price again. A tap on the pay button before
    // the answer is there would be met with a request to wait, so the test gives it a moment.
    await wait(100)
    await customer.taps('立即支付')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    await customer.sees('等待快递发货')
    expect(placed()).toMatchObject([{ orderStatus: 1, couponFee: 1250, deliverMoney: 600, payType: 3 }])
  })

  it('goes on without a coupon that was used elsewhere meanwhile', async () => {
    const customer = await checkOut([line(7002, { quantity: 2 })], { express: true })
    await chooseCoupon(customer)
    // The coupons run out in the back end while the screen still shows 71.50. The first tap must
    // therefore order nothing at the higher price: it brings back 84.00, and a second tap agrees
    // to that.
    for (const coupon of usableCoupons(findMember(RICH)!)) coupon.validTo = '2020-01-01 00:00:00'
    await customer.taps('立即支付')
    await customer.sees('所选优惠券已不可用')
    await customer.sees('应付：￥84.00')
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
  })

  it('keeps coupon and payment app through an expired sign-in', async () => {
    const customer = await checkOut([line(7002, { quantity: 2 })], { express: true })
    await chooseCoupon(customer)
    await customer.taps('微信支付')
    await wait(500)
    // Ends the sessions in the back end, while the app still believes that it is signed in and
    // finds out with its next request. The SIM card gets the same number, so that the one-tap
    // sign-in brings back the same member.
    endSessions(findMember(RICH)!)
    simulated.simNumber = RICH
    await customer.taps('立即支付')
    await customer.seesNo('黄龙时代广场A座301')
    // Looks into the page as well as at the screen, because an address that is merely hidden would
    // still be there for the next order.
    expect((shell.pages().at(-1)!.page as SubmitOrder).receiver.addressMobile).toBe('')
    await customer.taps('本机号码一键登录')
    await customer.sees('黄龙时代广场A座301')
    await wait(2500)
    await customer.taps('立即支付')
    await customer.sees('¥71.50')
    expect(placed()).toMatchObject([{ payType: 2, couponFee: 1250 }])
  })

  it('asks who opens his coupons after the sign-in has expired for a new one', async () => {
    const customer = await checkOut([line(7002, { quantity: 2 })], { express: true })
    await customer.sees('12.5元券可用')
    endSessions(findMember(RICH)!)
    simulated.simNumber = RICH
    // Opening the coupons is what meets the expired session. After the sign-in the coupons can be
    // chosen at once, without a second tap to open them.
    await customer.taps('12.5元券可用')
    await customer.taps('本机号码一键登录')
    await customer.taps('会员商城满50减12.5元券')
    await customer.taps('确 定')
    await customer.sees('应付：￥71.50')
  })

  it('asks for no address while the freight is still unknown, but takes the default one', async () => {
    const customer = await openApp('pages/index/index/index', { as: RICH })
    const book = mallAddressesOf(findMember(RICH)!)
    const other = { ...book[0]!, id: 990, address: '文三路9号', defaultAddressValue: false }
    // One copy goes before the default address and another one behind it. A checkout that simply
    // took the first or the last entry would show the wrong street. This array is the back end's
    // own, so it has to be changed before the checkout asks for it.
    book.unshift(other)
    book.push({ ...other, id: 991 })
    // Holds the price back for five seconds. In that time the address is already on the screen and
    // the freight is a dash, which must not be mistaken for a missing address.
    control.next(PREVIEW, { delay: 5000 })
    await shell.open(CHECKOUT, { data: encodeURIComponent(JSON.stringify([line(7002)])), isDelivery: 1, memberBuyFlag: 1 })
    await customer.sees('黄龙时代广场A座301')
    expect(customer.text()).toContain('配送运费 --')
    await customer.sees('配送运费 ￥6.00')
  })

  it('offers no gift cards for a pack of coupons', async () => {
    // This member does own a gift card, with which another test pays for cereal. The empty list is
    // therefore due to the goods, and coupons are still offered for them.
    const customer = await checkOut([line(7004, { goodsType: 2, storeCode: '-1' })])
    await customer.taps('8.5折券可用')
    await customer.taps('礼品卡')
    await customer.sees('没有可用的礼品卡')
  })

  it('names the points before it knows where the goods go', async () => {
    const exchange = { activityId: 903, activityType: 4, pointsExchangeType: 2, pointCost: 500, additionalCost: 5900, cost: { fen: 5900, points: 500 } }
    // This member has no address, so the price has to come without one. Two pieces at 500 points
    // and 59.00 each give 1000 points and 118.00.
    await checkOut([line(7007, { ...exchange, quantity: 2 })], { as: POOR, express: true, shown: '总计1000积分+￥118.00' })
  })

  it('recharges what a balance lacks that alone may pay', async () => {
    const customer = await checkOut([line(7006, { activityId: 902, activityType: 4, pointsExchangeType: 1 })], { as: POOR, shown: '支付后账户内剩余' })
    await customer.sees('还需要214积分')
    // The points arrive while the checkout is open and still says that 214 are lacking. The 300
    // booked here cover that, and the tap on the pay button has to go by the new number.
    book(findMember(POOR)!, 'points', 300, 'activity')
    await customer.taps('立即支付')
    await customer.sees('¥10.00')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    await customer.sees('余额充值')
    expect(placed(POOR).filter(({ orderNo }) => orderNo.startsWith('sc'))).toMatchObject([{ orderStatus: 1, payType: 1 }])
    // The goods cost 29.90 and the balance is 19.99, so 9.91 is lacking. That is rounded up to a
    // recharge of 10.00, which leaves 0.09 once the order is paid.
    expect(findMember(POOR)!.balance).toBe(1999 + 1000 - 2990)
  })

  it('orders what is left, at its new price and in the way that was chosen', async () => {
    const customer = await checkOut([line(7015, { quantity: 3, salePrice: 29900 }), line(7001, { salePrice: 4900 })], { shown: '用户购买超过限购次数' })
    await customer.taps('微信支付')
    await wait(100)
    await customer.taps('立即支付')
    await customer.sees('超出购买限制,数量减少1件')
    await customer.taps('继续结算')
    // One of three pots is over the limit, so two at 299.00 and one piece at 49.00 remain, which
    // is 647.00. WeChat shows this amount before it takes the money, so the checkout needs no
    // further tap. The balance stays at 268.50.
    await customer.sees('¥647.00')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ realTotalMoney: 64700, payType: 2 }])
    expect(findMember(RICH)!.balance).toBe(26850)
  })

  it('takes another tap for a piece that got dearer while the customer was asked whether the rest will do', async () => {
    const cereal = line(7013, { skuCode: 'M701300', quantity: 2, activityId: 302, activityType: 2 })
    const customer = await checkOut([cereal, line(7002)], { express: true })
    await customer.sees('应付：￥111.00')
    const tote = findGoods(7002)!
    // Takes the bags off the stock after the price was shown, so that the order can't be filled
    // and the customer is asked whether the rest will do.
    take(tote, variantsOf(tote)[0]!, 60, findMember(RICH)!)
    await customer.taps('立即支付')
    await customer.sees('继续结算')
    // Three days pass while the question is open, and the lower price of the cereal ends. Two
    // packs now cost 45.00 each, and with 6.00 of freight the rest comes to 96.00. The customer
    // hasn't read that amount, so agreeing to the question isn't enough to place the order.
    vi.setSystemTime(Date.now() + 3 * 86400000)
    await customer.taps('继续结算')
    await customer.sees('请确认金额和支付方式')
    await customer.sees('应付：￥96.00')
    expect(placed()).toEqual([])
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ realTotalMoney: 9600 }])
  })

  it('takes no more points than the customer has read', async () => {
    const exchange = findGoods(7005)!.exchange!
    // The test writes into the catalogue itself, so the old price in points is put back when it
    // ends, even if an expectation fails.
    onTestFinished(() => { exchange.points = 800 })
    const customer = await checkOut([line(7005, { activityId: 901, activityType: 4, pointsExchangeType: 0 })], { shown: '总计800积分' })
    // the order costs only points, so the card has nothing to pay
    await customer.taps('联谊卡')
    await wait(500)
    exchange.points = 1200
    await customer.taps('立即支付')
    await customer.sees('请确认金额和支付方式')
    await customer.sees('总计1200积分')
    // The points are still complete, so the first tap has taken nothing at the new price. The
    // second one takes 1200 of the 1280, which leaves 80.
    expect(findMember(RICH)!.points).toBe(1280)
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    expect(findMember(RICH)!.points).toBe(80)
  })

  it('has a price again once there are enough goods', async () => {
    const customer = await checkOut([line(7001)])
    // The refusal is meant for the price that is asked for when Alipay is chosen. The next request
    // is answered normally, and so asking again is enough to get a price.
    control.next(PREVIEW, { code: 500, message: '商品库存不足' })
    await customer.taps('支付宝支付')
    await customer.taps('重新计算')
    await customer.seesNo('重新计算')
    await customer.taps('立即支付')
    await customer.sees('确认付款')
  })

  it('leads back to the goods, whatever the back end has against them', async () => {
    const customer = await checkOut([line(7001)])
    // Puts a second checkout on top of the first, so that there is a page to return to. Leaving it
    // brings the stack from two pages down to one.
    await shell.open(CHECKOUT, shell.pages()[0]!.query)
    control.next(PREVIEW, { code: 500, message: '该商品仅限新用户购买' }, 2)
    await customer.taps('支付宝支付')
    await customer.sees('该商品仅限新用户购买 重新计算')
    await customer.taps('重新选购')
    await vi.waitFor(() => expect(shell.pages()).toHaveLength(1))
  })

  it('takes nothing from a balance before the customer has seen what that pays', async () => {
    const customer = await checkOut([line(7016), line(7001)], { shown: '商品已下架' })
    await customer.taps('立即支付')
    await customer.sees('继续结算')
    await systemBack()
    expect(customer.at()).toBe(CHECKOUT)
    await customer.taps('立即支付')
    await customer.taps('继续结算')
    // The balance pays without any further screen that names an amount. The page therefore shows
    // the 49.00 for what is left and wants another tap, unlike with WeChat, whose own screen shows
    // the sum.
    await customer.sees('请确认金额和支付方式')
    expect(placed()).toEqual([])
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ realTotalMoney: 4900, payType: 1 }])
  })

  it('offers another way to pay when the balance was spent elsewhere', async () => {
    const customer = await checkOut([line(7001)])
    // Leaves 18.50 of the 268.50, too little for 49.00. The first tap reports this, and the second
    // goes to Alipay. Its order has status 0, since the payment hasn't been confirmed yet.
    book(findMember(RICH)!, 'balance', -25000, 'order')
    await customer.taps('立即支付')
    await customer.sees('余额不足，还需充值')
    await customer.taps('立即支付')
    await customer.sees('确认付款')
    expect(placed()).toMatchObject([{ orderStatus: 0, payType: 3 }])
  })

  it('sends to the address that is chosen for it, and to none that was meant for something else', async () => {
    // An address left in the storage that isn't in the member's address book. The checkout has to
    // pass over it and show the default one.
    const other = JSON.stringify({ id: 99, name: '别人', address: '别处' })
    const customer = await checkOut([line(7002)], { express: true, stored: { deliveryAddress: other } })
    await customer.sees('黄龙时代广场A座301')
    await customer.taps('收货地址')
    await customer.comesTo(CHOOSER)
    await customer.taps('黄龙时代广场A座301')
    await customer.sees('是否继续？')
    await customer.taps('确认')
    await customer.comesTo(CHECKOUT)
    await customer.sees('应付：￥45.00')
    // A chosen address is used once and then removed from the storage, so that it can't turn up in
    // a later checkout.
    expect(shell.storage.get('deliveryAddress')).toBe('')
  })

  it('names the goods that can\'t be sent to the customer', async () => {
    const customer = await openApp('pages/index/index/index', { as: RICH })
    // Has to be changed before the checkout opens, since the first price already depends on the
    // province. Of the two goods, the message has to name the one that can't be sent there.
    mallAddressesOf(findMember(RICH)!)[0]!.province = '新疆维吾尔自治区'
    await shell.open(CHECKOUT, { data: encodeURIComponent(JSON.stringify([line(7002), line(7003)])), isDelivery: 1 })
    await customer.sees('商品7003无法配送至您现在的地址')
  })

  it('sends to the address that was chosen last, though a price for the one before comes later', async () => {
    const customer = await checkOut([line(7002)], { express: true })
    const book = mallAddressesOf(findMember(RICH)!)
    book.push({ ...book[0]!, id: 990, address: '文三路9号' })
    // The tap on Alipay asks for a price with the old address, and its answer takes two seconds.
    // Meanwhile the new address is put into the storage and the page is shown again. After six
    // seconds both answers are in, and the late one must not have brought the old address back.
    control.next(PREVIEW, { delay: 2000 })
    await customer.taps('支付宝支付')
    shell.storage.set('deliveryAddress', JSON.stringify(book[1]))
    control.next('/corvel/user/balance/getBalance', { delay: 4000 })
    showAgain()
    await wait(6000)
    await customer.sees('文三路9号')
  })

  it('orders for a day on which the chosen store has the goods, whatever is tapped before that is known', async () => {
    const customer = await checkOut([line(7001)])
    shell.storage.set('orderChooseStore', '310033111')
    // On its return the page takes over the store from the storage and needs a new delivery day
    // for it. When no answer comes, it offers to ask again and doesn't keep the day of the former
    // store.
    control.next('/corvel/mallOrder/getDeliveryTime', 'none')
    showAgain()
    await customer.sees('重新计算')
    control.next('/corvel/mallOrder/getDeliveryTime', { delay: 3000 })
    await customer.taps('立即支付')
    await customer.sees('请求失败')
    await customer.taps('支付宝支付')
    await wait(1000)
    await customer.taps('立即支付')
    // The new price may be there by now, but the delivery day takes three seconds. An order sent
    // at this point could carry a day that doesn't fit the store, so the page asks for patience.
    await customer.sees('订单正在计算，请稍候')
    await wait(3000)
    await customer.taps('立即支付')
    await customer.sees('确认付款')
    expect(placed()).toMatchObject([{ shopCode: '3111', deliveryTime: expect.stringMatching(/00:00:00$/) }])
  })

  it.each([PREVIEW, '/corvel/mallOrder/getDeliveryTime', '/corvel/user/balance/getBalance'])('can ask again when no answer comes: %s', async path => {
    const customer = await checkOut([line(7001)])
    control.next(path, { delay: 50000 })
    showAgain()
    // The answer would take 50 seconds. The page has to give up within ten and a half and offer
    // another try, whichever of the three requests is the slow one.
    await wait(10500)
    await customer.taps('重新计算')
    await wait(500)
    await customer.taps('立即支付')
    await customer.sees('支付成功')
  })

  it('closes when another member signs in', async () => {
    const customer = await checkOut([line(7001)])
    void afterSignIn({ mobile: POOR, token: control.login(POOR).java_token })
    await customer.comesTo('pages/index/index/index')
  })

  it('says what is missing: an address, a store', async () => {
    const customer = await checkOut([line(7002)], { as: POOR, express: true, shown: '请添加收货地址' })
    await customer.taps('立即支付')
    await customer.sees('请选择收货地址')
    // The stored value 3111 doesn't count as a chosen store, while the longer 310033111 does in
    // another test. With neither a price nor a store, a tap on any way to pay repeats what is
    // missing.
    const atStore = await checkOut([line(7001, { storeCode: '-1' })], { shown: '应付：￥', stored: { orderChooseStore: '3111' } })
    await atStore.sees('请选择自提门店')
    await atStore.taps('支付宝支付')
    await atStore.sees('请选择门店')
    await atStore.taps('立即支付')
    await atStore.sees('请选择门店')
    expect(placed()).toEqual([])
  })
})

describe('a mall order is placed and paid once', () => {
  // With done, the back end carries out the request and just the answer is replaced. The order
  // therefore exists although the app hears nothing useful, and the app has to find it without
  // ordering again.
  it.each([
    ['silence', { done: 'none' as const }],
    ['a gateway\'s page', { done: 'text' as const }],
    ['an empty success', { done: { code: 200, message: 'success' } }],
  ])('when its answer was %s, and whoever has shared the goods hears of it', async (_, end) => {
    const customer = await checkOut([line(7001)])
    noteSender({ shareMobile: POOR })
    const asked = vi.spyOn(backEnd, 'request')
    control.next(CREATE, end)
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    expect(placed()).toHaveLength(1)
    // The answer to the order was unusable, so the number sent here must have been found
    // afterwards. There has to be exactly one such message: the list is compared with a single
    // entry.
    const told = asked.mock.calls.filter(([url]) => String(url).includes('/mallOrder/orderShare'))
    expect(told.map(([, init]) => JSON.parse(String(init?.body)))).toMatchObject([{ mallOrderNo: placed()[0]!.orderNo, shareMobile: POOR }])
  })

  // Without done the request isn't carried out, so no order exists after the first tap. Silence
  // leaves that open for the customer, and the button then speaks of another order. A clear
  // refusal keeps the usual pay button.
  it.each([
    ['silence', 'none' as const, 30000, '没有收到订单结果，订单可能已经生成', '再下一单'],
    ['a refusal', { code: 500, message: '下单失败' }, 0, '下单失败', '立即支付'],
  ])('by a second tap after %s', async (_, end, ms, text, again) => {
    const customer = await checkOut([line(7001)])
    control.next(CREATE, end)
    await customer.taps('立即支付')
    await wait(ms)
    await customer.sees(text)
    expect(placed()).toEqual([])
    await wait(3000)
    await customer.taps(again)
    await customer.comesTo(DETAIL)
    expect(placed()).toHaveLength(1)
  })

  it('however often the customer taps, and wherever he goes meanwhile', async () => {
    const customer = await checkOut([line(7001)])
    await customer.taps('支付宝支付')
    await wait(100)
    control.next(CREATE, { delay: 4000 })
    const pay = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '立即支付')!
    pay.click()
    await wait(3000)
    expect(pay.closest('[inert]')).toBeTruthy()
    // A click from a script reaches the button although it lies in an inert part of the page, so
    // the second one also tests that the page itself lets no further order through. The answer
    // comes after 4 seconds, and the waits up to the payment add up to 4.5.
    pay.click()
    showAgain()
    await wait(1500)
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ orderStatus: 1 }])
  })

  it('and the screen stays as it was, though its coupon is used up', async () => {
    const customer = await checkOut([line(7002, { quantity: 2 })], { express: true })
    await chooseCoupon(customer)
    await customer.taps('支付宝支付')
    await wait(100)
    control.next(CREATE, { delay: 1000 })
    await customer.taps('立即支付')
    // The order is made after one second and uses up the coupon, while the balance for the
    // returning page takes two. A price worked out then would be 84.00, but the screen has to keep
    // the 71.50 that is being paid.
    control.next('/corvel/user/balance/getBalance', { delay: 2000 })
    showAgain()
    await wait(4000)
    await customer.sees('确认付款')
    expect(customer.text()).toContain('应付：￥71.50')
  })

  it('but what costs the same is another order', async () => {
    const customer = await checkOut([line(7001)])
    control.next(CREATE, { delay: 3000 })
    await customer.taps('立即支付')
    // Another variant of the same goods at the same 49.00, opened while the first order is still
    // on its way. Comparing amounts would take the two for one order, so the goods themselves must
    // make the difference.
    await shell.relaunch(CHECKOUT, { data: encodeURIComponent(JSON.stringify([line(7001, { skuCode: 'M700104' })])), isDelivery: 0, memberBuyFlag: 1 })
    await customer.sees('桂花黄')
    await customer.sees('应付：￥49.00')
    await customer.taps('立即支付')
    await wait(3000)
    await customer.taps('再下一单')
    await customer.comesTo(DETAIL)
    // Both orders exist, the later one first. The second was placed after the customer had said
    // that he wants another one.
    expect(placed().map(({ kvoOrderGoodsList: [goods] }) => goods?.skuCode)).toEqual(['M700104', 'M700100'])
  })

  it('when the first payment was given up: the order is paid from its page or from the list', async () => {
    const customer = await checkOut([line(7001)])
    await customer.taps('支付宝支付')
    await wait(100)
    await customer.taps('立即支付')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await wait(1000)
    await customer.comesTo(DETAIL)
    await customer.sees('后将自动关闭订单')
    await shell.back()
    await customer.comesTo(LIST)
    await customer.taps('立即支付')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.sees('商品待发货')
    // The list holds a single order, so the payment from the list has completed the one that was
    // given up and has made no new one.
    expect(placed()).toMatchObject([{ orderStatus: 1 }])
  })

  it('by a recharge whose answer was lost after a refusal, though the money isn\'t known yet', async () => {
    const customer = await checkOut([line(7001)], { as: POOR })
    control.next(CREATE, { code: 500, message: '您的账户暂时不能下单' })
    await customer.taps('立即支付')
    await customer.sees('您的账户暂时不能下单')
    await wait(4000)
    await customer.taps('充值并支付')
    await wait(100)
    // The recharge and the order are made, but the app isn't told. It has to find them and open
    // the order's page, from which the recharge can still be paid.
    control.next('/corvel/mallOrder/rechargeAndUseBalanceToOrder', { done: 'none' })
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    await customer.taps('立即付款')
    // The order costs 49.00 and the balance holds 19.99. The missing 29.01 is rounded up to whole
    // tens, which gives 30.00.
    await customer.sees('¥30.00')
    await customer.taps('确认付款')
    // Leaves right after the payment was confirmed, before the back end has reported the money.
    // The list must then ask for patience and not start a second payment.
    await shell.relaunch(LIST)
    await customer.taps('立即支付')
    await customer.sees('支付确认中，请稍候')
  })

  it('by a recharge whose page was never opened: the order is found behind it', async () => {
    const customer = await checkOut([line(7015)], { shown: '余额不足，还需充值' })
    await customer.taps('充值并支付')
    await wait(100)
    await customer.taps('立即支付')
    await customer.sees('确认付款')
    // the app is closed during the payment
    clearMessages()
    // The number is that of the recharge, whose productOrderNo points to the order of the goods.
    // The page has to follow it and show the pot. The missing 30.50 of 299.00 becomes a recharge
    // of 40.00.
    await shell.relaunch(DETAIL, { orderNo: allOrders().find(({ productOrderNo }) => productOrderNo)!.orderNo })
    await customer.sees('等待支付')
    await customer.sees('限量珐琅锅')
    await customer.taps('立即付款')
    await customer.sees('¥40.00')
    // without the recharge, the order can be paid by itself
    await customer.taps('取消付款')
    // Cancels the recharge in the back end and leaves the order of the goods open. From then on
    // the page asks for the full 299.00, because the balance no longer has a part in it.
    control.order(allOrders().find(({ productOrderNo }) => productOrderNo)!.orderNo, { orderStatus: -1 })
    await wait(2500)
    await customer.taps('立即付款')
    await customer.sees('¥299.00')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.sees('商品待发货')
    expect(customer.text()).not.toContain('余额充值')
  })

  it('by an app, without the recharge that was to pay it: nothing is ordered again by who left before he saw that', async () => {
    const customer = await checkOut([line(7015)], { shown: '余额不足，还需充值' })
    const { query } = shell.pages()[0]!
    await customer.taps('充值并支付')
    await wait(100)
    await customer.taps('立即支付')
    await customer.taps('取消付款')
    await customer.comesTo(DETAIL)
    await customer.sees('等待支付')
    control.order(allOrders().find(({ productOrderNo }) => productOrderNo)!.orderNo, { orderStatus: -1 })
    await wait(2500)
    await customer.taps('立即付款')
    await customer.sees('¥299.00')
    // The customer returns to the checkout with the same goods while the payment is still open.
    // Once it has gone through, a tap there has to lead to the paid order and must not place a
    // second one.
    await shell.relaunch(CHECKOUT, query)
    await customer.taps('确认付款')
    await wait(4000)
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    await customer.sees('商品待发货')
    expect(placed().filter(({ orderNo }) => orderNo.startsWith('sc'))).toMatchObject([{ orderStatus: 1 }])
  })

  it('on another phone, without the recharge that this one had begun', async () => {
    const customer = await checkOut([line(7015)], { shown: '余额不足，还需充值' })
    const { query } = shell.pages()[0]!
    await customer.taps('充值并支付')
    await wait(100)
    await customer.taps('立即支付')
    await customer.sees('确认付款')
    clearMessages()
    await shell.relaunch(CHECKOUT, query)
    const recharge = allOrders().find(({ productOrderNo }) => productOrderNo)!
    // Plays the other phone: the goods are paid and the recharge is given up, both in the back end
    // alone. This phone still remembers the recharge it began, and has to find the paid order
    // behind it.
    control.order(recharge.productOrderNo!, { orderStatus: 1 })
    control.order(recharge.orderNo, { orderStatus: -1 })
    await customer.sees('应付：￥')
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    await customer.sees('商品待发货')
    expect(placed().filter(({ orderNo }) => orderNo.startsWith('sc'))).toHaveLength(1)
  })
})

it('leads a link to the service chat, and back to where it was tapped', async () => {
  const customer = await openApp('pages/index/index/index', { as: RICH })
  await shell.open('packageMall/pages/weChatOficialAccount/weChatOficialAccount')
  await customer.comesTo('packageIndex/pages/web-view/web-view')
  // The page behind the link merely passes the customer on. Going back has to skip it, or he would
  // be sent to the chat again.
  await shell.back()
  await customer.comesTo('pages/index/index/index')
})

it('that nobody has paid is cancelled on its page', async () => {
  const customer = await checkOut([line(7001)])
  await customer.taps('支付宝支付')
  await wait(100)
  await customer.taps('立即支付')
  await customer.taps('取消付款')
  await customer.comesTo(DETAIL)
  await customer.taps('取消支付')
  await customer.sees('订单取消成功')
  expect(placed()).toMatchObject([{ orderStatus: -1 }])
})

describe('a mall order', () => {
  /** Places an order that is paid from the balance, and sends its goods. */
  async function sent(steps: number) {
    const customer = await checkOut([line(7002, { quantity: 2 }), line(7013)], { express: true })
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    const [order] = placed()
    // Each call moves the parcel one stage further. With no step the goods are still waiting to be
    // sent, and with more the page has a parcel to show. The order costs 123.00: 78.00 for two
    // bags and 45.00 for the cereal, with no freight on top.
    for (let step = 0; step < steps; step++) control.ship(order!.orderNo)
    // The page isn't touched in this time. It fetches the new state of the order by itself within
    // five seconds, which the tests also rely on after a refund.
    await wait(5000)
    return { customer, orderNo: order!.orderNo }
  }

  it('shows its parcel, and gives back the money of one line', async () => {
    const { customer, orderNo } = await sent(2)
    await customer.sees('城际速递')
    await customer.taps('详细信息')
    await customer.sees('快递员已取件')
    await customer.taps('我知道了')
    await customer.taps('申请退款')
    await customer.comesTo(REFUND)
    await customer.sees('￥45.00')
    await customer.taps('提交')
    await customer.sees('请选择退款原因')
    await wait(2500)
    await customer.taps('退款原因：')
    await customer.taps('不想要了')
    // the answer gets lost, but the order shows the requested refund
    control.next(APPLY, { done: 'none' })
    await customer.taps('提交')
    await customer.comesTo(DETAIL)
    await customer.sees('售后中')
    const balance = findMember(RICH)!.balance!
    control.refund(orderNo)
    await wait(5000)
    await customer.sees('售后完成')
    // The refund covers the line of 45.00 and nothing else of the 123.00. The balance was read
    // after the request, so the difference comes from the refund being granted.
    expect(findMember(RICH)!.balance).toBe(balance + 4500)
  })

  it('says no more that a refund was turned down once it is asked for again', async () => {
    const { customer, orderNo } = await sent(1)
    const ask = async () => {
      await customer.taps('申请退款')
      await customer.taps('退款原因：')
      await customer.taps('不想要了')
      await customer.taps('提交')
      await customer.comesTo(DETAIL)
      await customer.sees('售后中')
    }
    await ask()
    // With a reason as its second argument, the refund is turned down and not paid. The reason
    // belongs to that request and has to disappear from the page when a new one is made.
    control.refund(orderNo, '已拆封')
    await wait(5000)
    await customer.sees('失败原因：已拆封')
    await ask()
    expect(customer.text()).not.toContain('已拆封')
  })

  it.each<[string, (order: Order) => void]>([
    ['sc88830030', ({ orderNo }) => { control.order(orderNo, { orderStatus: 5 }); control.refund(orderNo) }],
    ['sc88830033', order => { holdDeliveries(order); releaseDeliveries(order, true) }],
  ])('leaves the form when %s was refunded from another phone meanwhile', async (orderNo, refund) => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo } })
    await customer.taps('退款')
    await customer.taps('退款原因：')
    await customer.taps('不想要了')
    // The refund happens while the form is already filled in, so sending it can't succeed. The
    // form has to close and show the order as it now is, and not hold the customer with an error.
    refund(findOrder(orderNo)!)
    await customer.taps('提交')
    await customer.comesTo(DETAIL)
  })

  it('gives back what is left of a subscription when the form is sent, not when it was opened', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo: 'sc88830033' } })
    await customer.taps('退款')
    await customer.sees('￥70.40')
    await customer.taps('退款原因：')
    await customer.taps('不想要了')
    // Two days of deliveries go by while the form is open. At 70.40 for eight bottles one is worth
    // 8.80, so the new amount of 35.20 stands for four. The form can't be sent with the old sum
    // and shows the new one first.
    control.clock.advance(2 * 86400000)
    await customer.taps('提交')
    await customer.sees('请重新申请')
    await customer.sees('￥35.20')
    await wait(2500)
    // The reason isn't chosen again, so the form has to keep it when the amount changes.
    await customer.taps('提交')
    await customer.comesTo(DETAIL)
    await customer.sees('售后中')
  })

  it('offers no refund of a subscription once its rest was refunded', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { orderNo: 'sc88830033' } })
    await customer.taps('退款')
    // half of the bottles are left, with half of the money
    await customer.sees('x8')
    await customer.taps('退款原因：')
    await customer.taps('不想要了')
    await customer.taps('提交')
    await customer.comesTo(DETAIL)
    control.refund('sc88830033')
    await wait(5000)
    await customer.sees('退款: 70.40元')
    // Compares the complete row of buttons, so an offer of a refund under any wording would be
    // noticed.
    expect([...document.querySelectorAll('.phone footer button')].map(({ textContent }) => textContent)).toEqual(['配送计划', '联系门店'])
  })

  it('gives back what a gift card has paid, as its page and the list say', async () => {
    const customer = await checkOut([line(7013)], { express: true })
    await customer.taps('1张可用')
    await customer.taps('礼品卡')
    await customer.taps('￥63.50')
    await customer.taps('使用礼品卡')
    // The cereal costs 45.00 and its freight 6.00. The card holds 63.50 and pays the 51.00 in
    // full, which is why the refund goes back to the card and not to the balance.
    await customer.sees('-51.00元')
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    await shell.relaunch('pages/order/orderList/orderList')
    await customer.taps('早餐麦片')
    await customer.taps('退款')
    await customer.sees('不可修改,最多￥51.00元,含发货运费￥6.00')
    await shell.back()
    await customer.taps('退款')
    await customer.sees('不可修改,最多￥51.00元,含发货运费￥6.00')
    await customer.taps('退款原因：')
    await customer.taps('不想要了')
    await customer.taps('提交')
    await customer.comesTo(DETAIL)
    control.refund(placed()[0]!.orderNo)
    await wait(5000)
    await customer.sees('退款: 礼品卡51.00元已退回')
  })

  it('asks for nothing before it knows how much that is', async () => {
    const { customer } = await sent(0)
    control.next('/corvel/mallOrder/findRefundInfoByOrderNo', { code: 500, message: '系统繁忙' })
    await customer.taps('退款')
    await customer.comesTo(REFUND)
    await customer.taps('退款原因：')
    await customer.taps('其他原因')
    await customer.types('请输入其他原因', '买多了')
    await customer.taps('提交')
    // The amount couldn't be fetched when the form opened, so sending is held back and the amount
    // is asked for again. Reason and text stay, and the next tap sends them with the 123.00.
    await customer.sees('正在计算退款金额')
    await wait(2500)
    await customer.sees('不可修改,最多￥123.00元')
    await customer.taps('提交')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ orderStatus: 5 }])
  })

  it('gives back points for points, and lets the customer choose a reason that was late', async () => {
    const customer = await checkOut([line(7005, { activityId: 901, activityType: 4, pointsExchangeType: 0 })], { express: true })
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    // The reasons don't arrive with the form, so a tap on the field has to be able to fetch them.
    // The 6.00 is the freight, paid in money beside the 800 points for the goods.
    control.next('/corvel/mallOrder/mallOrder/order/selectRefuseReason', 'none')
    await customer.taps('退款')
    await customer.sees('最多6.00元+800积分')
    await customer.taps('退款原因：')
    await customer.taps('不想要了')
    // the phone has repeated the request by itself, and only gets the second answer
    control.next(APPLY, { done: { code: 500, message: '退款申请已提交，请勿重复申请' } })
    await customer.taps('提交')
    await customer.comesTo(DETAIL)
    await customer.sees('我们将会在1-3个工作日处理完成')
  })

  it('asks for a sign-in when the last one has expired', async () => {
    const customer = await openApp(DETAIL, { as: RICH, stored: { token: 'old', java_token: 'old' }, query: { orderNo: 'sc1' } })
    await customer.sees('登录已过期')
    await customer.sees('去登录')
  })

  it('is gone from the screen once somebody else has signed in', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', stored: { userIDs: '13800000005' }, query: { orderNo: 'sc88830032' } })
    await customer.sees('城际速递')
    // The page still shows the parcel of the member who was signed in before. It has to close by
    // itself, without a tap from the new one.
    void afterSignIn({ mobile: RICH, token: control.login(RICH).java_token })
    await customer.comesTo('pages/index/index/index')
    expect(customer.text()).not.toContain('城际速递')
  })

  it('is collected when it has come to the store', async () => {
    const customer = await checkOut([line(7001)])
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    await customer.sees('商品待发货')
    const [order] = placed()
    for (let step = 0; step < 4; step++) control.ship(order!.orderNo)
    await wait(5000)
    await customer.sees('已到店')
    await customer.taps('查看详情')
    await customer.sees('发货信息')
    await customer.taps('关闭')
    await customer.taps('确认收货')
    await customer.taps('确认提货')
    await customer.sees('已完成')
    // The order was fetched before it was shipped and is not looked up again. It is the back end's
    // own object, so its status follows what happened since.
    expect(order).toMatchObject({ orderStatus: 4 })
  })
})

it('stands behind the recharge that is to pay it, also in the list', async () => {
  const customer = await checkOut([line(7015)], { shown: '余额不足，还需充值' })
  await customer.taps('充值并支付')
  await wait(100)
  await customer.taps('立即支付')
  await customer.taps('取消付款')
  await customer.comesTo(DETAIL)
  await shell.relaunch(LIST)
  await customer.sees('余额充值')
  // The first look at the order fails and the page opens without its goods. It still has to offer
  // the payment, since a tap on that loads the order again.
  control.next('/corvel/order/get', 'busy')
  await customer.taps('余额充值')
  await customer.comesTo(DETAIL)
  await customer.sees('系统繁忙')
  // The session ends too, so the same tap needs a sign-in first. After it the goods appear, which
  // shows that the page has gone on with loading.
  endSessions(findMember(RICH)!)
  simulated.simNumber = RICH
  await customer.taps('立即付款')
  await customer.taps('本机号码一键登录')
  await customer.sees('限量珐琅锅')
  await shell.back()
  await customer.taps('立即支付')
  await customer.sees('¥40.00')
  await customer.taps('确认付款')
  await wait(4000)
  await customer.sees('商品待发货')
  expect(placed().find(({ orderNo }) => orderNo.startsWith('sc'))).toMatchObject({ orderStatus: 1 })
})

it('is neither cancelled nor paid again while its recharge is on its way, even after a restart', async () => {
  const customer = await checkOut([line(7015)], { as: POOR, shown: '余额不足，还需充值' })
  await customer.taps('充值并支付')
  await wait(100)
  await customer.taps('立即支付')
  await customer.taps('确认付款')
  // the balance falls, so that the recharge won't be enough
  book(findMember(POOR)!, 'balance', -1999, 'order')
  // The balance was 19.99, so 279.01 was lacking and the recharge is 280.00. With the balance now
  // at nothing, that can't pay the 299.00, and the order stays open. The new start shows whether
  // the app still knows about the payment on its way.
  await shell.relaunch(LIST)
  // Looks for the button inside the entry that names the pot, as other entries in the list can
  // carry the same words. Waiting for the name first makes sure that the list has loaded.
  const tap = async (action: string) => {
    await customer.sees('限量珐琅锅')
    const entry = [...document.querySelectorAll('article')].find(({ textContent }) => textContent.includes('限量珐琅锅'))!
    const button = [...entry.querySelectorAll('button')].find(({ textContent }) => textContent.includes(action))!
    button.click()
  }
  // Both actions have to be held back: a cancelled order could no longer use the incoming money,
  // and a second payment would be one too many.
  for (const action of ['取消订单', '立即支付']) {
    await tap(action)
    await customer.sees('支付确认中，请稍候')
  }
  expect(placed(POOR)).toMatchObject([{ orderStatus: 0 }])
  // after that the order can be cancelled
  await wait(3000)
  await shell.relaunch(LIST)
  await tap('取消订单')
  await customer.sees('订单取消成功')
})

it('is given back from the list with all its pieces', async () => {
  const customer = await openApp('pages/order/orderList/orderList', { as: '13800000005' })
  await customer.taps('会员商城')
  await customer.taps('退款')
  await customer.comesTo(REFUND)
  // The form covers both pieces, with 78.00 for the two, when it is opened from the list without
  // choosing a line.
  await customer.sees('x2')
  await customer.sees('￥78.00')
})

it('offers no refund of what is on its way to the store, neither in the list nor on its page', async () => {
  const customer = await openApp('pages/order/orderList/orderList', { as: '13800000005' })
  await customer.taps('会员商城')
  await customer.sees('商品送往门店中')
  const entry = [...document.querySelectorAll('article')].find(({ textContent }) => textContent.includes('商品送往门店中'))!
  // The whole set of buttons in this entry is compared. The order's page has no button list to
  // compare here, so there the word for a refund must be missing from the text.
  expect([...entry.querySelectorAll('button')].map(({ textContent }) => textContent)).toEqual(['联系客服'])
  await customer.taps('商品送往门店中')
  await customer.sees('订单信息')
  expect(customer.text()).not.toContain('退款')
})
