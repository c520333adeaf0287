/*
 * Drives the checkout end to end against a simulated back end: a test usually fills a cart on the
 * menu page, opens the checkout, taps visible labels and compares the screen with the orders and
 * balances that the back end holds. Faults are arranged through control.next, which has to be
 * called before the tap whose request it should meet, or through setNetwork where the request
 * itself must be caught. Time is simulated too, so a wait of half an hour costs nothing, and the
 * exact waits decide which of two events comes first.
 */
import type { Order } from '@sandbox/records'
import type { SentOrder } from '@/stored'
import { signOut as endSessions, findMember } from '@sandbox/accounts'
import { addressesOf } from '@sandbox/accounts/addresses'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { book } from '@sandbox/ledger'
import { addOrder, allOrders, newOrder, rechargeLines } from '@sandbox/orders/order'
import { stores } from '@sandbox/stores/data'
import { describe, expect, it, vi } from 'vitest'
import { getRedisByUserInfo } from '@/api'
import { setClock } from '@/common/clock'
import { chainTime } from '@/common/date'
import { afterSignIn } from '@/common/signIn'
import { rememberOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { setNetwork } from '@/shell/network'
import { simulated } from '@/simulated/phone'
import { at, ended, openApp, startAtNoon, customer as theCustomer, wait } from './app'

const HOME = 'pages/index/index/index'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const CHECKOUT = 'packageOrder/pages/orderSubmit/orderSubmit'
const DETAIL = 'packageOrder/pages/orderDetail/orderDetail'
const RECHARGE = 'packageMy/pages/my-recharge/my-recharge'
const STORE = '310038883'

const CREATE = '/corvel/order/create'
const READ = '/corvel/order/get'
const LIST = '/corvel/mallOrder/queryInfo'

/** a member with enough money in his balance */
const RICH = '13800000001'
/** a member without a balance account */
const NEW = '13800000002'
/** a member with too little money */
const POOR = '13800000003'

startAtNoon()

/**
 * Opens the menu with the order type already stored, then taps the given labels in order; a label
 * can be an add button or a step in a dialog, such as a cup size. Type '1' is collected at the
 * store and '3' is delivered, so tests about addresses pass '3'.
 */
async function fillCart(as: string, goods = ['添加今日鲜牛奶'], orderType = '1', shopSn = STORE) {
  const customer = await openApp(MENU, { as, query: { shopSn }, stored: { orderType, addrIn: '2' } })
  for (const one of goods) await customer.taps(one)
  await wait(100)
  return customer
}

/** Fills the cart of a member and opens the checkout. */
async function checkOut(...cart: Parameters<typeof fillCart>) {
  const customer = await fillCart(...cart)
  await customer.taps('去结算')
  // Waits for the label without a sum, so it fits whatever cart was given. Once it shows, the
  // price has arrived; a tap on 立即下单 before that would be answered with a notice instead of an
  // order.
  await customer.sees('应付：￥')
  return customer
}

/**
 * Lists the newest order first, which tests rely on when they take [0] or compare sequences.
 * Orders without takes are left out, and so are those that the helper elsewhere adds further down.
 */
const placed = (mobile: string) => allOrders().filter(({ memberId, takes }) => memberId === findMember(mobile)?.id && takes.length)

/**
 * Five answers that don't tell whether an order exists. They are used inside done, so the order
 * has been created in each case and the app has to find it by itself.
 */
const lost = [
  ['silence', 'none'],
  ['a gateway\'s page', 'text'],
  ['an empty success', { code: 200, message: 'success' }],
  ['a refusal without a word', { code: 500, message: '' }],
  ['a busy back end', 'busy'],
] as const

describe('the checkout', () => {
  it('pays from the balance and shows the order', async () => {
    const customer = await checkOut(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶'])
    await customer.sees('应付：￥13.20')
    await customer.sees('尽快取餐 | 约2~8分钟')
    await customer.types('留言建议提前协商(50字以内)', '多给一根吸管')
    await customer.types('请填写电话', '13900000000')
    // The last way tapped has to win: the balance pays in the end, as the expectation on the
    // member's balance shows, although 微信支付 was ticked before it.
    for (const way of ['微信支付', '余额支付']) {
      await customer.taps(way)
      await wait(100)
    }
    await customer.taps('立即下单')
    await customer.sees('支付成功')
    await customer.comesTo(DETAIL)
    await customer.sees('等待门店接单')
    // The back end counts in hundredths: ￥13.20 on the screen is 1320 here. The first milk costs
    // 8.80 and the second adds 4.40, so 268.50 shrinks to 255.30.
    expect(findMember(RICH)!.balance).toBe(26850 - 1320)
    // toMatchObject compares the length of an array as well, so this line also proves that exactly
    // one order was placed. Many tests below depend on that.
    expect(placed(RICH)).toMatchObject([{ realTotalMoney: 1320, orderStatus: 1, mobile: '13900000000', orderRemarks: '多给一根吸管' }])
  })

  it('recharges what is missing and pays, in one go', async () => {
    const customer = await checkOut(POOR, ['添加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶'])
    await customer.sees('应付：￥41.40')
    await customer.taps('会员储值卡')
    await customer.sees('支付后账户内剩余49.99元,41.40元商品金额将从余额账户中扣除')
    await customer.taps('微信支付')
    await wait(100)
    await customer.taps('立即下单')
    await customer.sees('¥30.00')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    await customer.sees('等待门店接单')
    // He has 19.99 and owes 41.40. The card adds 30.00, which makes the 49.99 announced above, and
    // after the order 8.59 remain: 1999 + 3000 - 4140 = 859.
    expect(findMember(POOR)!.balance).toBe(1999 + 3000 - 4140)
    expect(placed(POOR)).toHaveLength(1)
  })

  it('creates nothing when only a balance may pay that does not suffice', async () => {
    const customer = await checkOut(POOR, ['鲜奶咖啡', '鲜奶拿铁', '大杯', '加入购物车', '鲜奶拿铁', '热', '加入购物车'])
    await customer.taps('立即下单')
    await customer.sees('请先选择支付类型')
    expect(placed(POOR)).toEqual([])

    // he recharges in the store and can then pay
    book(findMember(POOR)!, 'balance', 5000, 'recharge')
    await customer.taps('立即下单')
    await wait(500)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    // He has tapped 立即下单 twice since the recharge, yet the array holds a single order, and payType
    // 1 says that the balance paid for it.
    expect(placed(POOR)).toMatchObject([{ payType: 1 }])
  })

  it('sells to somebody without a balance what has only a promotion for balances', async () => {
    const customer = await checkOut(NEW, ['鲜奶咖啡', '鲜奶拿铁', '加入购物车'])
    await customer.taps('立即下单')
    await customer.sees('请先选择支付类型')
    await shell.back()
    await customer.taps('购物车，1件')
    await customer.taps('切换活动')
    await customer.taps('不使用优惠')
    await customer.taps('确认')
    await wait(2500)
    await customer.taps('去结算')
    await customer.sees('应付：￥19.00')
    await customer.taps('立即下单')
    await customer.taps('确认付款')
    await customer.comesTo(DETAIL)
  })

  it('takes a printed code of a goods, also from somebody unknown', async () => {
    // The link is encoded twice, so its "?" becomes "%3F" and then "%253F", and two decodings are
    // needed to get it back. The printed codes in the tests below are built in the same way.
    const code = encodeURIComponent(encodeURIComponent(`https://x.example/?qrType=1&shopCode=${STORE}&goodsId=101&skuId=10100`))
    const customer = await openApp(HOME)
    control.next('/corvel/user/getUserInfo/V2', { code: 200, message: 'success', data: null })
    await shell.open(CHECKOUT, { q: code })
    await customer.sees('今日鲜牛奶 260ml')
    await customer.sees('应付：￥8.80')
    await customer.sees('可用余额：****')
    // This is a cut-off percent sequence, on which decodeURIComponent throws. The page has to
    // survive that and offer 重新计算 instead of staying blank.
    const broken = await openApp(CHECKOUT, { query: { q: '%E0%A4%A' } })
    await broken.sees('重新计算')
  })

  it('leaves the cart of the menu alone when a printed code is ordered', async () => {
    const customer = await fillCart(RICH)
    await shell.open(CHECKOUT, { q: encodeURIComponent(encodeURIComponent(`https://x.example/?qrType=1&shopCode=${STORE}&goodsId=102&skuId=10200`)) })
    await customer.sees('应付：￥9.80')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await shell.relaunch(MENU, { shopSn: STORE })
    // The printed code sold another milk for 9.80, and the one for 8.80 that was put into the cart
    // on the menu is still there. Clearing the cart after any order would lose it.
    await customer.sees('预计到手 ￥8.8')
  })

  it('delivers to the address chosen here, also after a look elsewhere', async () => {
    const customer = await checkOut(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], '3')
    // The default address contains &, =, # and a bare %, which have a meaning in a URL. Seeing the
    // text whole shows that none of them cut it short or was taken for an encoded character.
    await customer.sees('A&B座=3#1室 50%折后再右转')
    await customer.taps('黄龙时代广场')
    await customer.taps('湖滨花园')
    // Going to another page and back makes the checkout show again. The address chosen by hand has
    // to survive that and not fall back to the default one.
    await shell.open(RECHARGE)
    await shell.back()
    await customer.sees('湖滨花园')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await customer.sees('： 浙江省杭州市上城区东坡路7号湖滨花园7幢2单元1201')
    expect(placed(RICH)[0]).toMatchObject({ addressEstate: '湖滨花园', deliverMoney: 500, packingMoney: 100 })
  })
})

describe('a delivery', () => {
  it('can go elsewhere once its address was deleted on another phone', async () => {
    const customer = await checkOut(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], '3')
    await customer.sees('黄龙时代广场')
    const book = addressesOf(findMember(RICH)!)
    // Works on the back end's own list, so the page goes on showing an address that no longer
    // exists. The member needs a default address here: without one findIndex gives -1, and splice
    // would remove the last entry. Inside this test book is the address list, not the imported
    // ledger function.
    book.splice(book.findIndex(address => address.default), 1)
    await customer.taps('立即下单')
    await customer.taps('请添加收货地址')
    await customer.taps('湖滨花园')
    await wait(2500)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)[0]).toMatchObject({ addressEstate: '湖滨花园' })
  })

  it('names the street once, if the place has no other name', async () => {
    const customer = await fillCart(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], '3')
    const home = addressesOf(findMember(RICH)!).find(address => address.default)!
    home.estate = home.business
    await customer.taps('去结算')
    await customer.sees('立即下单')
    await customer.sees(home.address)
    // Splitting by the street name gives one part more than there are occurrences, so two parts
    // mean that the name stands on the page exactly once.
    expect(customer.text().split(home.business!)).toHaveLength(2)
  })

  it.each([['asks again for an address that couldn\'t be read', 1], ['can go to another one while it can\'t be', 2]])('%s', async (_, times) => {
    const customer = await fillCart(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], '3')
    // The last argument says how many requests in a row get the prepared answer. With 1 the reload
    // succeeds and brings the default address; with 2 the reload fails as well, and the customer
    // has to get on by choosing 湖滨花园 himself.
    control.next('/corvel/user/address/getDefaultAddress', 'none', times)
    await customer.taps('去结算')
    await customer.taps('收货地址没有加载出来，重新加载')
    if (times === 2) await customer.taps('湖滨花园')
    await customer.sees(times === 2 ? '湖滨花园' : '黄龙时代广场')
    await customer.seesNo('收货地址没有加载出来')
  })
})

describe('an order is placed once', () => {
  it('however often the customer taps', async () => {
    const customer = await checkOut(NEW)
    await customer.taps('立即下单', 2)
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    expect(placed(NEW)).toMatchObject([{ orderStatus: 1 }])
  })

  it('when an unpaid one is waiting', async () => {
    const customer = await checkOut(NEW)
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await wait(1000)
    await customer.comesTo(DETAIL)
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.taps('添加高钙鲜牛奶')
    await customer.taps('去结算')
    // Just the newly added milk is priced. The one for 8.80 has left the cart together with the
    // unpaid order, otherwise the sum would be higher.
    await customer.sees('应付：￥9.80')
    await customer.taps('立即下单')
    await customer.sees('您有一笔未支付的订单')
    await customer.comesTo(DETAIL)
    expect(placed(NEW)).toHaveLength(1)
    // the order had the old cart, so goods added later are still there
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥9.8')
  })

  it('when its page can\'t be opened at first', async () => {
    const customer = await checkOut(RICH)
    // Only the first attempt to open a page fails. The order exists by then, so 查看订单 has to open
    // it and must not send another one.
    vi.spyOn(shell.pages().at(-1)!.page!, 'open').mockRejectedValueOnce(new Error('no page'))
    await customer.taps('立即下单')
    await customer.taps('查看订单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it.each(lost)('when its answer is lost to %s', async (_, end) => {
    const customer = await checkOut(RICH)
    // With done the back end really creates the order and then the answer is replaced by the given
    // one. Without done, as in the tests that pass a bare 'none', the request has no effect and no
    // order exists. Mixing up the two forms turns a test into its opposite.
    control.next(CREATE, { done: end })
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await customer.sees('等待门店接单')
    expect(placed(RICH)).toHaveLength(1)
  })

  it('when it is the eleventh of a phone, which remembers ten', async () => {
    const customer = await checkOut(RICH)
    // Fills the phone's memory with ten settled orders. The wait moves the clock by a millisecond
    // each time, so they don't share one moment. The eleventh still needs a place in it, because
    // its answer gets lost and the app has to know what to look for.
    for (let order = 0; order < 10; order++) {
      rememberOrder(`mm${order}`, { settled: true })
      await wait(1)
    }
    control.next(CREATE, { done: 'none' })
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('when nobody could look for it before the app was started again', async () => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { done: 'none' })
    // The search for the lost order fails too, so the app is left with an order it can neither
    // confirm nor rule out. That uncertainty has to outlive the relaunch below.
    control.next(LIST, 'none')
    await customer.taps('立即下单')
    await customer.sees('请求失败')
    await shell.relaunch(CHECKOUT, { shopSn: STORE })
    await customer.sees('应付：￥8.80')
    // The first search after the restart is refused as well. If the tap took that for "no such
    // order", it would place a second one; it has to search again until it gets a real answer.
    control.next(LIST, 'busy')
    await customer.taps('立即下单')
    await wait(3000)
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it.each(['text', { code: 500, message: 'Read timed out' }] as const)('when it comes later than its answer', async end => {
    const customer = await checkOut(RICH)
    // The answer comes at once, but the order enters the records 20 seconds later. After 10
    // seconds the app must still be looking, and at 24 seconds it has found the order. 'Read timed
    // out' has the form of a refusal and still must not count as one.
    control.next(CREATE, { done: end, later: 20000 })
    await customer.taps('立即下单')
    await wait(10000)
    await customer.sees('正在确认订单')
    await wait(14000)
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('unless it comes after the customer has ordered once more: then the home tab tells of it', async () => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { done: 'busy', later: 40000 })
    await customer.taps('立即下单')
    await customer.sees('系统繁忙')
    await wait(30000)
    await customer.taps('再下一单')
    await customer.comesTo(DETAIL)
    await customer.sees('等待门店接单')
    await wait(10000)
    // The first order was held back for 40 seconds and the second was placed after about 30, so
    // the late one entered last and comes first in the list.
    const [late, next] = placed(RICH)
    expect(shell.pages().at(-1)!.query.orderNo).toBe(next!.orderNo)
    await shell.relaunch(HOME)
    await customer.taps('您刚才提交的订单在这里')
    await customer.comesTo(DETAIL)
    expect(shell.pages().at(-1)!.query.orderNo).toBe(late!.orderNo)
  })

  it('when nobody knows whether there is one: the customer decides', async () => {
    const customer = await checkOut(RICH)
    // Without done the request is lost on its way and no order is made, as the empty list below
    // confirms. The app can't know that, so it has to ask before it sends another.
    control.next(CREATE, 'none')
    await customer.taps('立即下单')
    await wait(30000)
    await customer.sees('没有收到订单结果，订单可能已经生成')
    expect(placed(RICH)).toEqual([])
    await customer.taps('再下一单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('when the connection was gone for a while: the menu finds it', async () => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { done: 'none' })
    control.next(LIST, 'none')
    await customer.taps('立即下单')
    await customer.sees('请求失败')
    await shell.back()
    await customer.taps('您刚才提交的订单在这里')
    await customer.sees('等待门店接单')
    // the ordered goods have left the cart
    await shell.back()
    await customer.sees('预计到手 ￥0.00')
  })

  it('when its page could only say that it can\'t be read', async () => {
    const customer = await checkOut(RICH)
    // The order exists, but six requests for its details are refused. The cart is therefore still
    // priced at 8.80 when the checkout opens again, and the next tap has to lead to the existing
    // order instead of paying twice.
    control.next(READ, { code: 500, message: '查询失败' }, 6)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await customer.sees('重新加载')
    await shell.relaunch(CHECKOUT, { shopSn: STORE })
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.sees('等待门店接单')
    expect(placed(RICH)).toHaveLength(1)
  })

  it.each(['before', 'at'])('when its customer has to sign in again, which was known %s the next tap', async when => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { done: 'none' })
    control.next(LIST, 'none')
    await customer.taps('立即下单')
    await customer.sees('请求失败')
    await shell.relaunch(CHECKOUT, { shopSn: STORE })
    await customer.sees('应付：￥8.80')
    endSessions(findMember(RICH)!)
    // The one-tap sign-in takes the number of the simulated phone, so this has to be the same
    // member. What the app remembers of the lost order must still be there after he has signed in
    // again.
    simulated.simNumber = RICH
    // With 'before' the app learns of the ended session from this request; with 'at' it finds out
    // through the tap on 立即下单.
    if (when === 'before') await getRedisByUserInfo({ isJump: false, isShowModel: true })
    await customer.taps('立即下单')
    await customer.taps('本机号码一键登录')
    await wait(1000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it.each(['before', 'after'])('when its answer is lost with the sign-in, which the app notices %s that', async when => {
    const customer = await checkOut(RICH)
    // Passes requests on until the order is sent. That one is carried out first, so the order
    // exists; then the plain network is put back, the session ends and the error takes the place
    // of the answer. Putting the network back before anything else is requested keeps the trap
    // from catching a second order.
    setNetwork(async (url, init) => {
      const answer = await backEnd.request(url, init)
      if (!url.endsWith(CREATE)) return answer
      setNetwork((url, init) => backEnd.request(url, init))
      endSessions(findMember(RICH)!)
      // In this case the app hears of the ended session while the checkout is still waiting for
      // its answer. In the other one the lost answer comes first and the sign-in is missed
      // afterwards.
      if (when === 'before') await getRedisByUserInfo({ isJump: false, isShowModel: true })
      throw new Error('no answer')
    })
    simulated.simNumber = RICH
    await customer.taps('立即下单')
    if (when === 'before') {
      await customer.sees('请求失败')
      await shell.relaunch(CHECKOUT, { shopSn: STORE })
      await customer.taps('登录')
    }
    await customer.taps('本机号码一键登录')
    await customer.sees('可用余额：¥')
    await wait(1000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('when the phone is hours fast, and doesn\'t know that yet after a restart', async () => {
    const customer = await fillCart(RICH)
    // Setting the back end's clock back by three hours makes the phone three hours fast. Times of
    // the phone and of the order records then differ by that much, which must not hide the lost
    // order from the search.
    control.clock.advance(-3 * 3600000)
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    control.next(CREATE, { done: 'none' })
    control.next(LIST, 'none')
    await customer.taps('立即下单')
    await customer.sees('请求失败')
    // Called without an argument this forgets what the app has learnt about the difference between
    // the clocks, as a restart would.
    setClock()
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('but another printed goods of the same price is another order', async () => {
    const printed = (sku: string) => ({ q: encodeURIComponent(encodeURIComponent(`https://x.example/?qrType=1&shopCode=${STORE}&goodsId=201&skuId=${sku}`)) })
    const customer = await openApp(CHECKOUT, { as: RICH, query: printed('20100') })
    await customer.sees('应付：￥15.00')
    // Keeps the first order unanswered while the second code is opened. Both goods cost 15.00, so
    // the price can't tell them apart; the expected SKUs, newest first, show that each was ordered
    // once.
    control.next(CREATE, { delay: 1000 })
    await customer.taps('立即下单')
    await shell.relaunch(CHECKOUT, printed('20101'))
    await customer.sees('应付：￥15.00')
    await customer.taps('立即下单')
    await wait(1000)
    await customer.taps('再下一单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH).map(({ takes: [goods] }) => goods?.sku)).toEqual([20101, 20100])
  })

  // The answers are functions because the question has to be on the screen before one of them
  // runs. The first order was 8.80 and the changed cart costs 13.20: ordering again gives [1320,
  // 880], while the back key counts as a no and leads to the existing order.
  it.each([
    ['unless the customer wants another one', () => theCustomer.taps('再下一单'), [1320, 880]],
    ['also when he answers by the back key', systemBack, [880]],
  ])('%s', async (_, answer, amounts) => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { done: 'none' })
    control.next(LIST, 'none')
    await customer.taps('立即下单')
    await customer.sees('请求失败')
    await shell.back()
    await customer.taps('增加今日鲜牛奶')
    await wait(2500)
    await customer.taps('去结算')
    await customer.sees('应付：￥13.20')
    await customer.taps('立即下单')
    await customer.sees('您上次提交的订单已经生成')
    await answer()
    await customer.comesTo(DETAIL)
    expect(placed(RICH).map(({ realTotalMoney }) => realTotalMoney)).toEqual(amounts)
  })

  it('by the next tap after a refusal in a busy hour, without a wait or a question', async () => {
    const customer = await checkOut(RICH)
    // This message is a plain no, unlike 'Read timed out' above, and nothing is created. So the
    // next tap may order at once, and a second later the order has to be there.
    control.next(CREATE, { code: 500, message: '当前访问人数过多，请稍后再试' })
    await customer.taps('立即下单')
    await customer.sees('当前访问人数过多')
    await wait(1000)
    expect(placed(RICH)).toEqual([])
    await customer.taps('立即下单')
    await wait(1000)
    expect(placed(RICH)).toHaveLength(1)
    await customer.comesTo(DETAIL)
  })

  it('when it was refused, and comes before the next tap', async () => {
    const customer = await checkOut(RICH)
    // The refusal is told immediately, yet the order still enters the records after 5 seconds,
    // which is when the customer taps again. So even after a refusal the app has to look for the
    // order before it sends another.
    control.next(CREATE, { done: { code: 500, message: '下单失败' }, later: 5000 })
    await customer.taps('立即下单')
    await customer.sees('下单失败')
    await wait(5000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('unless it was refused, and comes after the next tap: then the home tab tells of it', async () => {
    const customer = await checkOut(RICH)
    // The same refusal with a later arrival: the second tap comes at 5 seconds, finds nothing and
    // places a new order, and the first one enters at 8. Two orders can't be avoided here, so the
    // customer has to be told of the late one.
    control.next(CREATE, { done: { code: 500, message: '下单失败' }, later: 8000 })
    await customer.taps('立即下单')
    await customer.sees('下单失败')
    await wait(5000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await wait(10000)
    const [late, next] = placed(RICH)
    expect(shell.pages().at(-1)!.query.orderNo).toBe(next!.orderNo)
    await shell.relaunch(HOME)
    await customer.taps('您刚才提交的订单在这里')
    await customer.comesTo(DETAIL)
    expect(shell.pages().at(-1)!.query.orderNo).toBe(late!.orderNo)
  })

  it('when the phone has sent it twice, and hears only that one waits for its money', async () => {
    const customer = await checkOut(NEW)
    setNetwork(async (url, init) => {
      // Sends the order twice and hands over just the second answer, which speaks of an unpaid
      // order in the way. That order is the customer's own, so it has to open and its goods have
      // to leave the cart, hence ￥0.00 at the end.
      if (url.includes(CREATE)) await backEnd.request(url, init)
      return backEnd.request(url, init)
    })
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await shell.back()
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥0.00')
  })

  // In both rows he is back before the answer is due, after 2500 of 3000 ms and after 33000 of
  // 45000 ms. The first request is still open when he taps again, so the app has to recognise the
  // same order rather than rely on an answer.
  it.each([[3000, 2500], [45000, 33000]])('when the customer leaves before it is answered, and orders again: %s ms, %s ms', async (ms, away) => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { delay: ms })
    await customer.taps('立即下单')
    await shell.back()
    await wait(away)
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await wait(1000)
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('and is no part of the next one', async () => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { delay: 500 })
    await customer.taps('立即下单')
    await shell.back()
    await wait(1000)
    // The milk on the screen belongs to the order that has been answered meanwhile. Adding to it
    // must not revive it, so the tap is met with a notice and the cart then holds just the new
    // milk for 9.80.
    await customer.taps('增加今日鲜牛奶')
    await customer.sees('商品已下单')
    await customer.taps('添加高钙鲜牛奶')
    await customer.sees('预计到手 ￥9.8')
  })

  it('unless who has read that his payment is on its way wants the same for a friend', async () => {
    const customer = await checkOut(NEW)
    await customer.taps('微信支付')
    await wait(100)
    await customer.taps('立即下单')
    await customer.taps('确认付款')
    await customer.comesTo(DETAIL)
    await customer.sees('立即付款')
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.taps('添加今日鲜牛奶')
    // the money arrives
    await wait(3000)
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    // Goods and price are the same as in the order he has just paid. He put them into the cart
    // after reading about that payment, so the app asks instead of taking the tap for a repeat,
    // and two paid orders are right.
    await customer.taps('再下一单')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    expect(placed(NEW).map(({ orderStatus }) => orderStatus)).toEqual([1, 1])
  })

  it('and is found again after leaving while it was being paid', async () => {
    const customer = await checkOut(NEW)
    await customer.taps('立即下单')
    await customer.taps('确认付款')
    await customer.sees('支付确认中')
    await shell.back()
    await customer.sees('您刚才提交的订单在这里')
    // The notice on the payment belongs to the page he has left. Only the hint that leads to the
    // order may follow him to the menu.
    expect(customer.text()).not.toContain('支付确认中')
    await customer.taps('查看订单')
    await customer.comesTo(DETAIL)
    await wait(5000)
    await customer.sees('等待门店接单')
    await shell.back()
    await customer.seesNo('您刚才提交的订单在这里')
    await customer.sees('预计到手 ￥0.00')
  })
})

describe('an order is known by what it says itself', () => {
  /** An order that the same member places elsewhere: on another phone or at a till. */
  const elsewhere = (as: string, more: Partial<Order>) => addOrder(newOrder(findMember(as), stores[0]!, {
    orderType: 1,
    orderStatus: 1,
    payType: 1,
    realTotalMoney: 880,
    kvoOrderGoodsList: [{ goodsName: '今日鲜牛奶', goodsImgUrl: '', price: 880, quantity: 1, skuCode: '101' }],
    ...more,
  }))
  const otherGoods = { kvoOrderGoodsList: [{ goodsName: '黑芝麻核桃鲜牛奶', goodsImgUrl: '', price: 880, quantity: 1 }] }

  /** The answer to the order gets lost, and he goes back to the menu before it was found. */
  async function losesAnswer(...cart: Parameters<typeof checkOut>) {
    const customer = await checkOut(...cart)
    control.next(CREATE, { done: 'none' })
    control.next(LIST, 'none')
    await customer.taps('立即下单')
    await customer.sees('请求失败')
    await ended(shell.back())
    await wait(2500)
    return customer
  }

  it.each<[string, Partial<Order>]>([
    ['other goods', otherGoods],
    ['the same at another store', { shopName: 'Brenvo鲜奶吧(文三路店)' }],
    ['the same, eaten in', { orderType: 2 }],
    ['two of them with a coupon', { kvoOrderGoodsList: [{ goodsName: '今日鲜牛奶', goodsImgUrl: '', price: 880, quantity: 2 }] }],
    ['a recharge', { kvoOrderGoodsList: rechargeLines(880) }],
    ['a gift card', { orderType: 6, kvoOrderGoodsList: [], detailGroupDTOList: [{ goodsName: '今日鲜牛奶', price: 880, quantity: 1 }] }],
    ['goods of the mall', { mall: {} }],
  ])('so a refusal is told and the cart is kept, though there is an order of the same sum: %s', async (_, more) => {
    const customer = await checkOut(RICH)
    elsewhere(RICH, more)
    // The back end refuses and creates nothing. An app that went by the sum of 880 alone would
    // take the order from elsewhere for its own, open it and empty the cart; each row differs in
    // something else that it has to compare.
    control.next(CREATE, { code: 500, message: '您的账户暂时不能下单' })
    await customer.taps('立即下单')
    await customer.sees('您的账户暂时不能下单')
    expect(customer.at()).toBe(CHECKOUT)
    await ended(shell.back())
    await customer.sees('预计到手 ￥8.8')
  })

  it('so an unpaid one that stands in the way, but isn\'t named, is only told of', async () => {
    const customer = await checkOut(RICH)
    // The answer carries no order number, so there is no order to open. The customer is told and
    // stays on the checkout, still there three seconds later.
    control.next(CREATE, { code: 9002, message: '您有一笔未支付的订单' })
    await customer.taps('立即下单')
    await customer.sees('您有一笔未支付的订单')
    await wait(3000)
    expect(customer.at()).toBe(CHECKOUT)
  })

  it('so none of another phone is taken for one whose answer was lost', async () => {
    const customer = await checkOut(RICH)
    elsewhere(RICH, otherGoods)
    // For 5 seconds the other phone's order is the one recent order that can be found. The app has
    // to pass it over and go on looking until its own appears.
    control.next(CREATE, { done: 'none', later: 5000 })
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await customer.sees('今日鲜牛奶')
    expect(placed(RICH)).toHaveLength(1)
  })

  it('and while its record can\'t be read, no older one that was the same takes its place', async () => {
    const customer = await checkOut(RICH)
    elsewhere(RICH, {})
    // Makes the identical order 30 seconds older. While the details of the new one can't be read,
    // the app might fall back on the older, whose goods, store and sum are all the same; the order
    // number at the end shows which was opened.
    await wait(30000)
    control.next(CREATE, { done: 'none' })
    control.next(READ, 'busy', 2)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(shell.pages().at(-1)!.query.orderNo).toBe(placed(RICH)[0]!.orderNo)
  })

  it('nor is it taken for an earlier one, which was never made', async () => {
    const customer = await checkOut(RICH)
    control.next(CREATE, 'none')
    // Prepared answers for one path are used up in turn: the first order is lost without being
    // made, the second is made but its answer gets lost. The order found in the end belongs to the
    // second attempt.
    control.next(CREATE, { done: 'none' })
    await customer.taps('立即下单')
    await wait(30000)
    control.next(READ, 'busy')
    await customer.taps('再下一单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  // The third column changes one thing in the checkout after the lost answer, and the fourth is
  // what the new order must show for it. Goods and quantities stay the same, so that one change
  // has to be enough to make it another order.
  it.each<[string, string, () => Promise<void>, Partial<Order>]>([
    ['eaten in', '1', () => theCustomer.taps('店内就餐'), { orderType: 2 }],
    ['for tomorrow', '1', async () => {
      await theCustomer.taps('取餐时间：')
      await theCustomer.taps('(明天)')
      await theCustomer.taps('10:00')
    }, { deliveryTime: expect.stringMatching(/ 10:00:00$/) }],
    ['for another address', '3', async () => {
      await theCustomer.taps('黄龙时代广场')
      await theCustomer.taps('湖滨花园')
    }, { addressEstate: '湖滨花园' }],
  ])('so the same goods %s are another order after a lost answer', async (_, orderType, change, wanted) => {
    const customer = await losesAnswer(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], orderType)
    await customer.taps('去结算')
    await customer.sees('应付：￥')
    await change()
    await wait(100)
    await customer.taps('立即下单')
    await customer.taps('再下一单')
    await customer.comesTo(DETAIL)
    // The empty object matches whatever the first order contains but still counts as an element,
    // so exactly two orders are expected, the changed one first.
    expect(placed(RICH)).toMatchObject([wanted, {}])
  })

  it('and one that was cancelled elsewhere is in nobody\'s way', async () => {
    const customer = await checkOut(RICH)
    control.next(CREATE, { delay: 1000 })
    await customer.taps('立即下单')
    await ended(shell.back())
    await wait(2500)
    // Cancels the order behind the app's back. The app still remembers it, and has to see from its
    // status that the same goods may be ordered again without a question.
    control.order(placed(RICH)[0]!.orderNo, { orderStatus: 5 })
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.taps('添加今日鲜牛奶')
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH).map(({ orderStatus }) => orderStatus)).toEqual([1, 5])
  })

  it('and nothing is asked about one that was looked for and isn\'t there', async () => {
    const customer = await checkOut(RICH)
    // The order is never made, and the search for it works this time. A minute later its absence
    // is certain enough to order again without asking, unlike above, where the customer is asked
    // after 30 seconds.
    control.next(CREATE, 'none')
    await customer.taps('立即下单')
    await customer.sees('请求失败')
    await ended(shell.back())
    await wait(60000)
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toHaveLength(1)
  })

  it('and the home tab tells of it for two hours, however long the app is open', async () => {
    const customer = await openApp(HOME, {
      as: RICH,
      stored: { placedOrders: [{ since: Date.now(), orderNo: 'mm1', sent: { route: DETAIL, amount: 880, record: {} } }] },
    })
    await customer.sees('您刚才提交的订单在这里')
    shell.running.front = false
    await wait(1000)
    // Moves the date without running the timers, as if the app had been asleep in the background.
    // The notice therefore has to be judged anew when the app comes to the front, because no timer
    // has removed it.
    vi.setSystemTime(Date.now() + 7200000)
    shell.running.front = true
    await customer.seesNo('您刚才提交的订单在这里')
  })

  // The offset is added to the current time: -7260000 is two hours and one minute ago, 86400000 is
  // a day ahead, and -60000 would be recent enough, but its stored form can't be read.
  it.each<[string, number, object?]>([
    ['after two hours', -7260000],
    ['when the phone\'s clock was a day fast, and is right again', 86400000],
    ['if an older version has stored it in another form', -60000, [null]],
  ])('and nothing is said of it any more %s', async (_, ms, form = { route: DETAIL, amount: 880, record: {} }) => {
    const since = Date.now() + ms
    const sent = form as SentOrder
    // One entry is an order that was found; the other has no number and stands for one still being
    // looked for. Neither may show a notice or keep the new order below from being placed.
    const placedOrders = [{ since, orderNo: 'mm1', sent }, { since: since + 1, until: since + 30000, sent }]
    const customer = await openApp(HOME, { as: RICH, stored: { placedOrders } })
    await customer.seesNo('您刚才提交的订单在这里')
    // Written once more so that the checkout meets the same entries, whatever the home tab has
    // done to them.
    shell.storage.set('placedOrders', placedOrders)
    await shell.open(CHECKOUT, { q: encodeURIComponent(encodeURIComponent(`https://x.example/?qrType=1&shopCode=${STORE}&goodsId=102&skuId=10200`)) })
    await customer.sees('应付：￥')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
  })
})

describe('a payment is what it was at the tap, and successful when the back end says so', () => {
  it('whatever is tapped while the order is on its way', async () => {
    const customer = await checkOut(RICH)
    await customer.taps('支付宝支付')
    await wait(100)
    control.next(CREATE, { delay: 500 })
    await customer.taps('立即下单')
    // Clicks the element directly, while the order is still on its way. The payment must stay what
    // it was at the tap on 立即下单: payType 3 belongs to 支付宝支付, and the balance of 26850 remains
    // untouched.
    document.querySelector<HTMLElement>('[aria-label="余额支付"]')!.click()
    await wait(600)
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await wait(1000)
    await customer.sees('等待支付')
    expect(placed(RICH)).toMatchObject([{ payType: 3, orderStatus: 0 }])
    expect(findMember(RICH)!.balance).toBe(26850)
  })

  it('and the order opens soon, however long that takes', async () => {
    const customer = await checkOut(RICH)
    // The order's record takes 20 seconds to arrive. Its page has to open after about three
    // seconds anyway, and must not claim a success that nobody has confirmed yet.
    control.next(READ, { delay: 20000 })
    await customer.taps('立即下单')
    await wait(3100)
    await customer.comesTo(DETAIL)
    expect(customer.text()).not.toContain('支付成功')
  })

  it('so a recharge whose answer was lost is found, and leads to the order that it pays', async () => {
    const customer = await checkOut(POOR, ['添加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶'])
    await customer.taps('充值并支付')
    await wait(100)
    control.next('/corvel/order/rechargeAndUseBalanceToOrder', { done: 'none' })
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    await customer.sees('等待支付')
    await customer.taps('立即付款')
    await customer.taps('确认付款')
    await wait(3000)
    await customer.sees('等待门店接单')
    expect(placed(POOR)).toHaveLength(1)
  })

  it('so who has just paid isn\'t asked to pay again', async () => {
    const customer = await checkOut(NEW)
    await customer.taps('微信支付')
    await wait(100)
    await customer.taps('立即下单')
    await customer.taps('确认付款')
    await customer.comesTo(DETAIL)
    await customer.sees('立即付款')
    expect(customer.text()).toContain('支付确认中')
    expect(customer.text()).not.toMatch(/等待支付|后将自动关闭订单|立即支付/)
    await customer.taps('立即付款')
    await customer.sees('支付确认中，请稍候')
  })

  it('so an app may call it failed although the money has gone', async () => {
    const customer = await checkOut(NEW)
    await customer.taps('立即下单')
    // The payment goes through, but the phone doesn't hear of it and may call it failed. What
    // counts is the state of the order at the back end, so the app asks there before it tells the
    // customer anything final.
    control.next('/sandbox/payment', { done: 'none' })
    await customer.taps('确认付款')
    await customer.sees('支付确认中')
    await customer.sees('支付成功')
    await customer.comesTo(DETAIL)
    expect(placed(NEW)).toMatchObject([{ orderStatus: 1 }])
  })

  it('so one that the store cancels meanwhile isn\'t told as paid', async () => {
    const customer = await checkOut(NEW)
    await customer.taps('立即下单')
    await customer.taps('确认付款')
    await customer.sees('支付确认中')
    control.order(placed(NEW)[0]!.orderNo, { orderStatus: 5 })
    // A success that shows up briefly would escape a single look, so the screen is read 30 times,
    // 100 ms apart, for three seconds after the store has cancelled.
    for (let tries = 0; tries < 30; tries++) {
      await wait(100)
      expect(customer.text()).not.toContain('支付成功')
    }
    await customer.sees('订单已取消')
  })

  const pay = async () => {
    await theCustomer.taps('确认付款')
    await theCustomer.sees('支付确认中')
  }
  const close = () => control.order(placed(NEW)[0]!.orderNo, { orderStatus: -1 })
  // The same two steps run in both orders: paid and then closed, or closed and then paid. They are
  // functions so that the order number is looked up when the step runs, after the order exists.
  it.each([
    ['closes meanwhile', [pay, close]],
    ['has closed', [close, pay]],
  ])('so money that comes for an order that %s goes back', async (_, steps) => {
    const customer = await checkOut(NEW)
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    await wait(1000)
    await customer.taps('立即付款')
    await customer.sees('确认付款')
    for (const step of steps) await step()
    await customer.sees('款项已原路退回')
  })

  it('so a recharge whose balance was spent elsewhere leaves the order to be paid by itself', async () => {
    const customer = await checkOut(POOR, ['添加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶'])
    await customer.taps('充值并支付')
    await wait(100)
    await customer.taps('立即下单')
    await customer.sees('¥10.00')
    // He owes 27.60 and has 19.99, so a recharge of 10.00 would have been enough. With the 19.99
    // spent elsewhere just 10.00 is left after it, the order stays unpaid, and the full 27.60 is
    // asked for afterwards.
    book(findMember(POOR)!, 'balance', -1999, 'order')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    await customer.sees('已获得奖励')
    expect(customer.text()).not.toContain('支付确认中')
    await customer.taps('关闭')
    await customer.taps('立即付款')
    await customer.sees('¥27.60')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.sees('等待门店接单')
  })
})

describe('nothing is ordered that the screen doesn\'t show', () => {
  it.each([
    ['who pays', '/corvel/user/getUserInfo/V2'],
    ['the balance', '/corvel/user/balance/getBalance'],
    ['the store', '/corvel/store/queryByStoreCode'],
    ['the way to pay', '/corvel/order/amountCalculation'],
    ['the price', '/corvel/order/preCreate'],
  ])('without %s', async (_, path) => {
    const customer = await fillCart(RICH)
    control.next(path, { code: 500, message: '系统繁忙' }, 2)
    await customer.taps('去结算')
    await customer.sees('系统繁忙 重新计算')
    await customer.taps('立即下单')
    await wait(100)
    expect(placed(RICH)).toEqual([])
    await customer.taps('重新计算')
    await customer.seesNo('重新计算')
    // the price has come under his finger
    await customer.taps('立即下单')
    await customer.sees('请确认金额和支付方式')
    expect(placed(RICH)).toEqual([])
    // The first tap after the price appeared was refused, since the button may have been hit
    // before the sum could be read. A second later the same tap counts.
    await wait(1000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toMatchObject([{ payType: 1, shopName: 'Brenvo鲜奶吧(曙光路店)' }])
  })

  it.each([
    ['the balance', '/corvel/user/balance/getBalance'],
    ['the store', '/corvel/store/queryByStoreCode'],
    ['the price', '/corvel/order/preCreate'],
  ])('and %s can be asked for again when no answer comes', async (_, path) => {
    const customer = await fillCart(RICH)
    // The answer would take 50 seconds. After about 9 the page still asks for patience, and after
    // about 10.5 it has given up waiting and offers 重新计算. Just one request is delayed, so asking
    // again succeeds.
    control.next(path, { delay: 50000 })
    await customer.taps('去结算')
    await wait(9000)
    await customer.taps('立即下单')
    await customer.sees('订单正在计算，请稍候')
    expect(customer.text()).not.toContain('重新计算')
    await wait(1500)
    expect(customer.text()).not.toContain('加载中...')
    await customer.taps('重新计算')
    await wait(500)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
  })

  it('and nobody who went back hears that its price never came', async () => {
    const customer = await fillCart(RICH)
    control.next('/corvel/order/preCreate', { delay: 70000 })
    await customer.taps('去结算')
    await wait(10500)
    await shell.back()
    // With the 10.5 seconds before, the loop below watches from about 58.5 to 61.5 seconds after
    // the tap, across the full minute, while the answer isn't due before 70. A request that gives
    // up in that time must not bother a customer who has left the checkout.
    await wait(48000)
    for (let tries = 0; tries < 30; tries++) {
      await wait(100)
      expect(customer.text()).not.toContain('请求失败')
    }
  })

  it('with what the back end doesn\'t sell like that: the cart can be changed', async () => {
    const customer = await fillCart(RICH)
    control.next('/corvel/order/preCreate', { code: 500, message: '每人每天限购1件' }, 2)
    await customer.taps('去结算')
    await customer.sees('每人每天限购1件 重新计算')
    await customer.taps('重新选购')
    await customer.comesTo(MENU)
    await customer.sees('去结算')
  })

  it.each([{ balance: null }, null])('and a balance that the back end doesn\'t say can\'t pay, but an app can: %j', async data => {
    const customer = await fillCart(RICH)
    // Repeated 99 times so that asking again doesn't bring the real balance. An unknown balance is
    // shown as -- and not as zero, and the payment moves on to another way, payType 3.
    control.next('/corvel/user/balance/getBalance', { code: 200, message: '操作成功', data }, 99)
    await customer.taps('去结算')
    await customer.sees('可用余额：--')
    await customer.taps('立即下单')
    await customer.taps('确认付款')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toMatchObject([{ payType: 3 }])
  })

  it.each([
    ['goods', 'qrType=1&goodsId=101&skuId=10100', '/corvel/goods/getSkuInfoAndSpecDataByGoodsId', '今日鲜牛奶 260ml'],
    ['set meal', `qrType=3&goodsGroupId=901&goodsGroupParam=${encodeURIComponent('[{"goodsId":101},{"goodsId":403}]')}`, '/corvel/goods/goodsGroup/get', '详情'],
  ])('without the %s of a printed code', async (_, code, path, name) => {
    const customer = await openApp('pages/index/index/index', { as: RICH })
    // A success without data is no usable answer. It has to end in an error with a retry, not in a
    // checkout that lacks its goods.
    control.next(path, { code: 200, message: 'success' })
    // The parameter of the set meal is already encoded inside the code, so it carries one layer
    // more than the rest of the link and needs a decoding of its own.
    await shell.open(CHECKOUT, { q: encodeURIComponent(encodeURIComponent(`https://x.example/?shopCode=${STORE}&${code}`)) })
    await customer.sees('请求失败 重新计算')
    await customer.taps('重新计算')
    await customer.sees(name)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
  })

  it('and what the customer has tapped holds when the page shows again', async () => {
    const customer = await checkOut(RICH)
    await customer.taps('微信支付')
    await customer.taps('取餐时间：')
    await customer.taps('(明天)')
    await customer.sees('(明天) 00:00')
    // The customer has picked the day but not yet the hour. Leaving the page and coming back must
    // reset neither this half-made choice nor the way to pay, which the order confirms with
    // payType 2 and 10:00.
    await shell.open(RECHARGE)
    await shell.back()
    await wait(100)
    await customer.sees('(明天) 00:00')
    await customer.taps('10:00')
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    expect(placed(RICH)).toMatchObject([{ payType: 2, deliveryTime: expect.stringMatching(/ 10:00:00$/) }])
  })

  it('and is closed when another member signs in, with the cart that it came from', async () => {
    const customer = await checkOut(RICH)
    void afterSignIn({ mobile: POOR, token: control.login(POOR).java_token })
    await customer.comesTo('pages/index/index/index')
    expect([shell.storage.get('cartData'), shell.storage.get('cartDataStorage')]).toEqual(['', ''])
  })

  it('as soon as possible counts from the tap on', async () => {
    const customer = await checkOut(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], '3')
    await customer.sees('尽快送达')
    // Half an hour passes between opening the page and the tap. The order is due 45 minutes after
    // the tap, 12:30 plus 45 giving 13:15; counted from the opening it would be 12:45.
    await wait(1800000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)[0]!.deliveryTime).toMatch(/ 13:15:00$/)
  })

  it('and a store that rests at noon brings what it can until then', async () => {
    vi.setSystemTime(at('12:10'))
    const customer = await checkOut(RICH, ['添加高钙鲜牛奶', '增加高钙鲜牛奶', '增加高钙鲜牛奶'], '3', '310033112')
    await customer.taps('期望送达时间')
    await customer.sees('14:00')
    expect(customer.text()).not.toContain('13:00')
    await customer.taps('关闭')
    // The tap comes at 12:20, and 45 minutes later is 13:05. That is still possible as soon as
    // possible, although the list of times offers no 13:00 and goes on with 14:00 after the rest.
    await wait(600000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)[0]!.deliveryTime).toMatch(/ 13:05:00$/)
  })

  it('and an address that was chosen stays when the default one comes late', async () => {
    const customer = await fillCart(RICH, ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], '3')
    // The default address arrives 3 seconds late, after the customer has chosen another. The wait
    // of 4 seconds lets it come in before the tap, so a late answer that overwrote his choice
    // would show in the order.
    control.next('/corvel/user/address/getDefaultAddress', { delay: 3000 })
    await customer.taps('去结算')
    await customer.taps('请添加收货地址')
    await customer.taps('湖滨花园7幢2单元1201')
    await wait(4000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)).toMatchObject([{ addressEstate: '湖滨花园' }])
  })

  it('and supper comes tomorrow only if the customer says so', async () => {
    vi.setSystemTime(at('19:00'))
    const customer = await checkOut(RICH, ['添加高钙鲜牛奶', '增加高钙鲜牛奶', '增加高钙鲜牛奶'], '3', '310033111')
    await customer.sees('请选择送达时间')
    // the store stops delivering while he is away
    shell.running.front = false
    // Takes the clock from 19:00 to 20:35 while the app is in the background. The page has to
    // notice on its return that nothing is delivered today any more, and must ask for a time
    // instead of moving the order to tomorrow by itself.
    await wait(95 * 60000)
    shell.running.front = true
    await wait(500)
    await customer.taps('立即下单')
    await customer.sees('请选择期望送达时间')
    await customer.taps('期望送达时间')
    await customer.taps('(明天)')
    await customer.taps('08:30')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)[0]!.deliveryTime).toBe(`${chainTime().add(1, 'day').format('YYYY-MM-DD')} 08:30:00`)
  })

  it('and a time that has passed meanwhile is chosen again', async () => {
    vi.setSystemTime(at('21:55'))
    const customer = await fillCart(RICH, ['添加高钙鲜牛奶'], '1', '310033111')
    await customer.taps('去结算')
    await customer.sees('应付：￥9.80')
    await customer.sees('尽快取餐')
    // Six minutes lead from 21:55 to 22:01, past the last time at which the goods could be
    // collected. The tap opens the choice of times and orders nothing.
    await wait(360000)
    await customer.taps('立即下单')
    await customer.sees('可选时间范围变化')
    await customer.sees('选择取餐时间')
    expect(placed(RICH)).toEqual([])
  })

  it('and nobody eats in at a store that is closed', async () => {
    vi.setSystemTime(at('05:00'))
    const customer = await fillCart(RICH, ['添加高钙鲜牛奶'], '1', '310033111')
    await customer.taps('去预定')
    await customer.sees('应付：￥9.80')
    await customer.taps('店内就餐')
    await customer.taps('立即下单')
    await customer.sees('本店已打烊')
    expect(placed(RICH)).toEqual([])
  })

  it('and who eats in after all does so now, whatever time he had chosen to collect it', async () => {
    const customer = await checkOut(RICH)
    await customer.taps('取餐时间：')
    await customer.taps('(明天)')
    await customer.taps('10:00')
    await customer.taps('店内就餐')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    // He had chosen 10:00 tomorrow before he switched to eating in. The order has to carry today's
    // date and an hour of 12, so the time chosen for collecting must not be sent along.
    expect(placed(RICH)[0]!.deliveryTime).toMatch(new RegExp(`^${chainTime().format('YYYY-MM-DD')} 12:`))
  })

  it('and times that can\'t be had are asked for again, those on their way waited for', async () => {
    const customer = await fillCart(RICH)
    control.next('/corvel/store/getDeliveryTime', { code: 500, message: '系统繁忙' })
    await customer.taps('去结算')
    await customer.sees('系统繁忙')
    // Two failures for two actions: the tap on 立即下单 asks for the times again, and so does opening
    // the list of times. The tap after that gets a real answer and the page shows 尽快取餐.
    control.next('/corvel/store/getDeliveryTime', { code: 500, message: '暂时查不到时间' }, 2)
    await customer.taps('立即下单')
    await customer.sees('暂时查不到时间')
    await customer.taps('取餐时间：')
    await customer.sees('暂时查不到时间')
    await customer.taps('关闭')
    await customer.taps('立即下单')
    await customer.sees('尽快取餐')
    await shell.back()
    // Now the times are slow instead of refused. A tap in the meantime has to say that they are
    // being looked up, rather than order without a time or report an error.
    control.next('/corvel/store/getDeliveryTime', { delay: 3000 })
    await wait(2500)
    await customer.taps('去结算')
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.sees('正在查询可选时间')
    await customer.sees('尽快取餐')
    await customer.taps('取餐时间：')
    await customer.taps('13:00')
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed(RICH)[0]!.deliveryTime).toMatch(/ 13:00:00$/)
  })

  it.each([2, null])('and the price is the one for the way that is ticked, also after the advice %s', async data => {
    const customer = await fillCart(POOR, ['添加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶'])
    const priced: string[] = []
    setNetwork((url, init) => {
      // Notes with which way to pay each price was asked for and lets the request through
      // unchanged.
      if (url.endsWith('/order/preCreate')) priced.push(JSON.parse(String(init.body)).payConsumeType)
      return backEnd.request(url, init)
    })
    control.next('/corvel/order/amountCalculation', { code: 200, message: 'success', data })
    await customer.taps('去结算')
    await customer.sees('应付：￥27.60')
    await wait(100)
    // The balance of 19.99 can't cover 27.60, so the ticked way changes and the price has to be
    // asked for again. A missing second entry would leave the price of a way no longer ticked; a
    // third would be a needless request, for which the short wait above leaves time.
    expect(priced).toEqual(['1', '3'])
  })

  it('and every notice on the price can be read', async () => {
    const customer = await checkOut(RICH)
    const { getOrderInfo } = await import('@/api/store')
    const { data } = await getOrderInfo({ shopCode: '8883', orderType: 1, preGoodsBOList: JSON.parse(shell.storage.get('cartData')).cartDataTemp })
    // Takes a real price answer and adds two notices to it, so the page works as usual otherwise.
    // Shown at the same moment, the second would cover the first; the test expects one and then,
    // after 5 seconds, the other.
    control.next('/corvel/order/preCreate', { code: 200, message: 'success', data: { ...data, tips: '部分商品已换购', payMultipleChoice: '余额支付更优惠' } })
    await customer.taps('微信支付')
    await customer.sees('部分商品已换购')
    await wait(5000)
    await customer.sees('余额支付更优惠')
  })
})
