/*
 * Lets a customer shop in the rendered app, from lists and the page of a goods through cart and
 * store picker to the checkout, with a sandbox as back end. The helpers read the topmost page or,
 * through held, the cart as the back end has it, so that what was saved can be told from what is
 * shown. Answers are refused, lost or delayed through control.next, before the step that asks for
 * them. Where taps can't bring about a state, a story changes the loaded data, the clock or the
 * network, or calls the page object itself.
 */
import type { DiySearchGoods } from '@/packageMall/pages/diySearchGoods/diySearchGoods'
import type { DiyShoppingCart } from '@/packageMall/pages/diyShoppingCart/diyShoppingCart'
import type { GoodsDetail } from '@/packageMall/pages/goodsDetail/goodsDetail'
import type { SubmitOrder } from '@/packageMall/pages/submitOrder/submitOrder'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { allOrders } from '@sandbox/orders/order'
import { describe, expect, it, vi } from 'vitest'
import { getDate } from '@/common/date'
import { afterSignIn } from '@/common/signIn'
import { Shopper } from '@/features/mall/shopper'
import { Purchase } from '@/features/purchase/purchase'
import * as shell from '@/shell'
import { setNetwork } from '@/shell/network'
import { closeTopSheet } from '@/shell/sheets'
import { at, openApp, startAtNoon, wait } from './app'

const DETAIL = 'packageMall/pages/goodsDetail/goodsDetail'
const CART = 'packageMall/pages/diyShoppingCart/diyShoppingCart'
const CHECKOUT = 'packageMall/pages/submitOrder/submitOrder'
const PICKER = 'packageMall/pages/selectAddress/selectAddressApp'
const WEB_PICKER = 'packageMall/pages/selectAddress/selectAddress'
const UPDATE = '/corvel/mall/mallCarts/updateBatchCarts'
const CHECK = '/corvel/mall/mallGoodsDetail/checkStockAndUpDownStatus'

/**
 * A phone that may tell its location, together with the stored flag for it. The stories about
 * distances and delivery addresses need both, and the ones that leave this out start without a
 * known place.
 */
const located = {
  phone: { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } },
  stored: { locationAuth: 1 },
} as const
const me = { as: '13800000001', ...located }
/**
 * Belongs to whatever page is on top at the moment of the call, so a story has to wait for the
 * page it means before it reads this.
 */
const query = () => shell.pages().at(-1)!.query
/**
 * The order lines travel to the checkout as encoded JSON in its query. On a page without data this
 * throws.
 */
const lines = () => JSON.parse(decodeURIComponent(query().data!))
/**
 * The cast checks nothing at run time, so this makes sense only while the cart is on top.
 */
const cartPage = () => shell.pages().at(-1)!.page as DiyShoppingCart

/** The lines of a member's cart in the sandbox. */
async function held(mobile = me.as): Promise<string[]> {
  // Logs in by itself instead of borrowing the app's token, so the cart can be read whatever page
  // is open and whatever the app knows.
  const { java_token: token } = control.login(mobile)
  const answer = await backEnd.request('/corvel/mall/mallCarts/getUserCarts', { method: 'POST', headers: { token }, body: '{"isJava":true}' })
  const { data } = await answer.json() as any
  // Lines to be collected come before those sent by express, which may be missing from the answer.
  // Express lines have -1 in place of a store, as in '帆布包 原色 1 -1'.
  return [...data.cartsDetailList, ...data.cartsDetailDeliveryList ?? []].map(line => `${line.goodsName} ${line.skuName} ${line.quantity} ${line.storeCode}`)
}
/**
 * What the cart of me holds before a story touches it: a mug to be collected at store 8883 and a
 * bag by express.
 */
const START = ['陶瓷牛奶杯 草莓粉;单只 1 8883', '帆布包 原色 1 -1']

startAtNoon()

describe('a goods of the mall', () => {
  it('doesn\'t tell a member that he has too few points, or saves nothing, while nobody knows', async () => {
    // Starts on another page, so that the failure can be arranged before the page of the goods
    // sends its first requests.
    const customer = await openApp('packageMy/pages/my-set/my-set', me)
    control.next('/corvel/coupon/getUserCouponSumPoints', 'none')
    await shell.open(DETAIL, { g: 7005 })
    await customer.sees('请求失败')
    // Unknown points are not zero points: the failure is told, and the exchange stays on offer.
    expect(customer.text()).not.toContain('积分不足')
    await customer.sees('立即兑换')
    control.next('/corvel/mall/mallGoodsMember/getMemberPriceByGoodsId', 'none')
    await shell.open(DETAIL, { g: 7010 })
    await customer.sees('尊贵的')
    // Gives the failed price time to arrive, since the absence of a text can't be waited for.
    await wait(500)
    expect(customer.text()).not.toContain('最高省')
    await customer.taps('尊贵的')
    await customer.sees('本单预计享专属优惠')
  })

  it('goes into the cart and on to the checkout as it was chosen', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7001 } })
    await customer.sees('黄龙时代店) 768m')
    await customer.taps('已选：草莓粉；单只')
    await customer.taps('桂花黄')
    await customer.taps('对杯礼盒') // isn't made in this colour
    await customer.sees('已选 桂花黄；单只')
    await customer.taps('增加数量')
    await customer.taps('加入购物车')
    await customer.sees('加入购物车成功')
    expect(await held()).toContain('陶瓷牛奶杯 桂花黄;单只 2 3111')
    // Two pieces went into the cart, and the sheet is back at one. Otherwise the purchase that
    // follows would order two.
    expect((shell.pages().at(-1)!.page as GoodsDetail).purchase.quantity).toBe(1)

    await wait(2500)
    await customer.taps('立即购买')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
    // The choice survives the way to the checkout: the colour and size last accepted, one piece,
    // and the store that was shown, with isDelivery 0 for collecting.
    expect(lines()).toMatchObject([{ skuCode: 'M700104', skuName: '桂花黄；单只', quantity: 1, storeCode: '3111', storeHasStock: true }])
    expect(query()).toMatchObject({ isDelivery: '0', memberBuyFlag: '1' })
  })

  it('starts a sign-in at the tap of who isn\'t signed in any more, then is sent to his own address', async () => {
    // The stored token makes the app take the customer for signed in until the back end refuses
    // it. So the page first names the address where the phone is, and his saved one after the
    // sign-in.
    const customer = await openApp(DETAIL, {
      phone: { ...located.phone, simNumber: me.as },
      stored: { locationAuth: 1, java_token: 'expired' },
      query: { goodsId: 7002 },
    })
    await customer.taps('立即购买')
    await customer.sees('送至浙江省杭州市西湖区曙光路122号')
    await customer.taps('确定')
    await customer.taps('本机号码一键登录')
    await customer.sees('送至浙江省杭州市西湖区黄龙时代广场A座')
  })

  it.each([
    ['a refusal', { code: 500, message: '系统繁忙' }, '系统繁忙'],
    ['silence', 'none' as const, '请求失败'],
    ['a goods that has just gone', { code: 200, message: '', data: [{ goodsId: 7001, skuCode: 'M700100', status: 1, stock: 0 }] }, '商品已售罄'],
  ])('stays in the sheet after %s', async (_, end, text) => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7001 } })
    await customer.taps('已选：草莓粉；单只')
    // Replaces one answer. The same tap works the next time, which also proves that the sheet was
    // left open with its choice.
    control.next(CHECK, end)
    await customer.taps('加入购物车')
    await customer.sees(text)
    expect(await held()).toEqual(START)
    await wait(2500)
    await customer.taps('加入购物车')
    await customer.sees('加入购物车成功')
  })

  it('says so when nobody can say who the customer is, and asks again at the next tap', async () => {
    const customer = await openApp(CART, me)
    await customer.sees('帆布包')
    // Two failures: one for opening the page and one for the first tap on loading again. The
    // second tap gets through.
    control.next('/corvel/user/getRedisByUserInfo', { code: 500, message: '系统繁忙' }, 2)
    await shell.open(DETAIL, { g: 7005 })
    await customer.taps('重新加载')
    await customer.sees('请求失败')
    await customer.taps('重新加载')
    await customer.sees('立即兑换')
  })

  it('can be bought alone by who comes from a group, before anybody knows his address', async () => {
    // With this flag the sheet opens without a tap. It has to lead to the checkout although the
    // address may still be unknown when the customer confirms.
    const toClubDetailObj = JSON.stringify({ OriginalPriceFlag: true, goodsId: 7002 })
    const customer = await openApp(DETAIL, { ...me, query: { toClubDetailObj } })
    await customer.sees('购买数量')
    await customer.sees('送至')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
  })

  it('has its only variant, whatever that is called', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7015 } })
    await customer.sees('￥299.00')
    const { goods } = shell.pages().at(-1)!.page as GoodsDetail
    // Renames the variant in the data already loaded. With a single variant there is nothing to
    // choose, so its name must not decide whether it can be bought.
    goods!.goodsSkuInfoList![0]!.specGroupItem = '5'
    await customer.taps('立即购买')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
  })

  it('can be bought after the customer had gone on before the answer', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7001 } })
    await customer.taps('立即购买')
    // The answer comes when the customer is already in his cart. It must not open the checkout
    // over that, nor leave the purchase busy: the same taps work after he returns.
    control.next(CHECK, { delay: 20000 })
    await customer.taps('确定')
    await shell.open(CART)
    await wait(20000)
    expect(customer.at()).toBe(CART)
    await shell.back()
    await customer.taps('立即购买')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
  })

  it('isn\'t bought any more by who has closed its sheet before the answer', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7001 } })
    await customer.taps('立即购买')
    control.next(CHECK, { delay: 5000 })
    await customer.taps('确定')
    // Closing the sheet withdraws the purchase whose stock check is still under way.
    closeTopSheet()
    await customer.taps('已选：草莓粉；单只')
    expect(customer.at()).toBe(DETAIL)
    // it isn't added to the cart either
    control.next('/corvel/mall/mallCarts/getUserCarts', { delay: 3000 })
    await customer.taps('加入购物车')
    await wait(1000)
    closeTopSheet()
    // By now more than seven seconds have passed since the first order was confirmed, longer than
    // the delays of 5 and 3 seconds. An addition still on its way would have reached the cart.
    await wait(6000)
    expect(await held()).toEqual(START)
  })

  it('by express asks at the tap for the address that nobody knows yet, and then is sent there', async () => {
    // Nothing tells where to send the goods: the location is denied, and this member has no saved
    // address. After the sign-in the tap to buy therefore leads to the choice of an address.
    const lost = { phone: { simNumber: '13800000002', permissions: { ...located.phone.permissions, location: 'denied' } }, stored: { locationAuth: 1 } } as const
    const customer = await openApp(DETAIL, { ...lost, query: { g: 7002 } })
    await customer.sees('选择配送地址')
    await customer.taps('立即购买')
    await customer.taps('本机号码一键登录')
    await customer.comesTo(DETAIL)
    await wait(2500)
    await customer.taps('立即购买')
    await customer.comesTo('packageMall/pages/chooseDeliveryAddress/chooseDeliveryAddress')
    await shell.back()

    // the address couldn't be read before
    const other = await openApp('pages/index/index/index', { ...lost, as: me.as })
    // This member does have an address, but the first reading of it fails. The tap must ask again
    // and not send him off to choose one.
    control.next('/corvel/mall/mallCarts/getMallUserDefaultAddress', { code: 500, message: '系统繁忙' })
    await shell.open(DETAIL, { g: 7002 })
    await other.sees('选择配送地址')
    await other.taps('立即购买')
    await other.taps('确定')
    await other.comesTo(CHECKOUT)
    expect(lines()[0].deliveryAddressId).toBeTruthy()
  })

  it('is sent to where the customer is, though nobody can name the place', async () => {
    const customer = await openApp('pages/index/index/index', { ...me, as: '13800000003' })
    // Up to nine lookups of the city are refused. The position alone has to do for the address and
    // for opening the sheet.
    control.next('/corvel/store/getCurrentCity', { code: 500, message: '系统繁忙' }, 9)
    await shell.open(DETAIL, { g: 7002 })
    await customer.sees('送至浙江省杭州市西湖区曙光路122号')
    await customer.taps('立即购买')
    await customer.sees('购买数量')
  })

  it('is collected where the chosen variant lies, and no store promises what it lacks', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7001 } })
    await customer.sees('门店今日有货可提')
    await customer.taps('已选：草莓粉；单只')
    await customer.taps('抹茶绿') // sold out
    await customer.taps('关闭')
    // For the variant in stock the page names a store 768 m away that has it. For one that is sold
    // out it names the nearer store at 173 m, without the promise for today.
    await customer.sees('曙光路店) 173m')
    expect(customer.text()).not.toContain('门店今日有货可提')
    await shell.open(CART)
    // Showing the page again reads the stock anew, which must not bring back the promise made for
    // the first variant.
    await shell.back()
    await customer.sees('暂无现货,当天发货')
  })

  it('keeps what was chosen when the page shows again', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7001 } })
    await customer.taps('已选：草莓粉；单只')
    await customer.taps('桂花黄')
    await customer.taps('关闭')
    await customer.taps('黄龙时代店')
    await customer.comesTo(PICKER)
    // The picker is asked about the chosen variant, M700104, not about the one that the page
    // started with. needStock is set for a choice made from here.
    expect(query()).toEqual({ goodsId: '7001', skuCode: 'M700104', needStock: '1' })
    await customer.taps('曙光路店')
    await customer.comesTo(DETAIL)
    // The store picked by hand stays although it has none in stock, and the colour chosen before
    // is still there.
    await customer.sees('曙光路店) 173m')
    await customer.sees('暂无现货,当天发货')
    await customer.sees('已选：桂花黄；单只')
  })

  // Where a link names several ids, goodsId wins: 7002 is the bag, while g and id point to the
  // mug. The unreadable group contains a broken escape that can't be decoded, and goodsId beside
  // it still opens the page.
  it.each([
    ['a printed code', { scene: encodeURIComponent('g=7002') }, '帆布包'],
    ['a link with several ids', { g: '7001', id: '7001', goodsId: '7002' }, '帆布包'],
    ['a group that can\'t be read', { goodsId: '7002', toClubDetailObj: '{"goodsId":%E0%A4%A' }, '帆布包'],
    ['a goods that there isn\'t', { goodsId: '1' }, '商品不存在'],
    ['one that was taken away', { goodsId: '7001', goodsIsDelete: '1' }, '抱歉，商品已售空咯'],
  ])('opens from %s', async (_, entry, text) => {
    const customer = await openApp(DETAIL, { ...me, query: entry })
    await customer.sees(text)
  })

  it('joins the group of a friend, in its size only', async () => {
    // A group that a friend has opened comes with its size settled, here 5 under ladder 551, so no
    // choice of sizes may appear. The & in the name would cut the text short if it went through a
    // query without encoding.
    const toClubDetailObj = JSON.stringify({
      goodsId: 7008,
      clubGroupId: 'g1',
      ladderId: 551,
      ladderNum: 5,
      openGroup: 2,
      groupToDetailFlag: true,
      nickName: '小&满',
    })
    const customer = await openApp(DETAIL, { ...me, query: { toClubDetailObj } })
    await customer.sees('拼团享优惠')
    await customer.sees('和小&满一起拼')
    expect(customer.text()).not.toContain('拼团人数')
    await customer.taps('下一步')
    await customer.comesTo(CHECKOUT)
    expect(lines()).toMatchObject([{ openGroup: 2, clubGroupId: 'g1', ladderId: 551, salePrice: 4672 }])
  })

  it('isn\'t sold out in a friend\'s group because its first variant is', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7008 } })
    await customer.sees('去凑团')
    const { purchase } = shell.pages().at(-1)!.page as GoodsDetail
    for (const entry of purchase.group!.goodSkuList!) {
      // Sells out just the variant that the page has preselected. The group must then start with
      // another one that can still be had.
      if (entry.skuId === purchase.variant!.id) entry.stock = 0
    }
    await customer.taps('去凑团')
    await customer.sees('已选 24盒；纯牛奶')
    await customer.taps('下一步')
    await customer.comesTo(CHECKOUT)
  })

  it('counts down to the end of the discount that the chosen variant has', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7013 } })
    await customer.sees('距结束 02天')
    const { goods } = shell.pages().at(-1)!.page as GoodsDetail
    // The second variant's discount now ends at 23:00 today. Shortly after noon a little less than
    // 11 hours remain, so the countdown has to begin with 10, not with the two days of the first
    // variant.
    goods!.goodsSkuInfoList![1]!.timeLimitDiscountMallVOList![0]!.endTime = getDate('time').replace(/ .*/, ' 23:00:00')
    await customer.taps('已选：400g')
    await customer.taps('800g')
    await customer.sees('距结束 10')
  })

  it('has its usual price as soon as the discount has ended, also without a network', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7013 } })
    await customer.sees('立即购买¥36.00')
    await wait(2000)
    // From here every request fails, so the usual price has to come from what the page has already
    // loaded, without any word about a failure.
    setNetwork(() => Promise.reject(new Error('offline')))
    // The clock jumps past the end of the discount, which had about two days to go.
    vi.setSystemTime(at('12:00', 3))
    await customer.sees('立即购买¥45.00')
    expect(customer.text()).not.toMatch(/限时折扣|请求失败/)
  })

  it('is asked for again until its groups can be opened, also when the back end is behind', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7009 } })
    await customer.sees('即将开团')
    const { purchase } = shell.pages().at(-1)!.page as GoodsDetail
    // A copy, so that the changes below reach the page through an answer and not behind its back.
    const data = JSON.parse(JSON.stringify(purchase.goods))
    const group = data.clubTogetherMallDetail
    // The group is to open one minute after noon, while its status still says otherwise.
    group.startTime = getDate('time').replace(/ .*/, ' 12:01:00')
    control.next('/corvel/mall/mallGoodsDetail/getGoodsById', { code: 200, message: '', data }, 99)
    await purchase.load(7009)
    // The hour has passed, but the answers still describe a group that hasn't opened. The page
    // must go by them and keep asking.
    await wait(63_000)
    await customer.sees('即将开团')
    // Changes the very object that the arranged answers hand out. The next question within 4
    // seconds learns of it.
    group.status = 2
    await wait(4000)
    await customer.sees('开团价')
  })

  it('can\'t be had in a group before its hour', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7009 } })
    await customer.sees('即将开团')
    // Called on the purchase itself, to show that the choice is barred by the hour too and not
    // just by the label on the page.
    await (shell.pages().at(-1)!.page as GoodsDetail).purchase.choose()
    await customer.taps('未到开团时间')
    expect(customer.at()).toBe(DETAIL)
  })

  it('is given for points, to who has them and may', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7006 } })
    await customer.taps('积分兑换')
    await customer.sees('300积分+29.90储值')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
    // Money is counted in cents on the order line: 29.90 becomes 2990, next to the 300 points.
    expect(lines()).toMatchObject([{ activityId: 902, pointsExchangeType: 1, pointCost: 300, additionalCost: 2990 }])

    const staff = await openApp(DETAIL, { ...me, as: '13800000003', query: { g: 7006 } })
    await staff.sees('晴雨两用伞')
    // Opens the exchange without its button. The rule for the staff has to hold here as well, and
    // no sheet may appear.
    await (shell.pages().at(-1)!.page as GoodsDetail).purchase.open('points', 'points')
    await staff.sees('内部员工暂不支持参与本次活动')
    expect(staff.text()).not.toContain('购买数量')

    // his level is high enough for this one
    const gold = await openApp(DETAIL, { ...me, query: { g: 7007 } })
    await gold.sees('积分兑换')
  })

  it.each([
    ['积分兑换', '确定', '总计200积分+￥55.00', { integral: 200 }],
    ['立即购买¥90.00', '确定', '总计￥96.00', {}],
  ])('is exchanged, or bought at the member price, as the button says: %s', async (way, sure, total, mall) => {
    // Both totals lie 6.00 above the price of the goods: 49.00 becomes 55.00 beside the points,
    // and 90.00 becomes 96.00. The label tapped decides which of the two ways reaches the order.
    const customer = await openApp(DETAIL, { ...me, query: { g: 7021 } })
    await customer.sees('200积分+49.00元')
    await customer.taps(way)
    await customer.taps(sure)
    await customer.comesTo(CHECKOUT)
    await customer.sees(total)
    await customer.taps('立即支付')
    await customer.sees('您已完成支付')
    // The latest order stands first. An exchange has its 200 points noted on it.
    expect(allOrders()[0]).toMatchObject({ mall })
  })

  it.each([
    ['a member price', '13800000003', 7011, '立即购买', 2, '还需要14积分', '￥132.00'],
    ['an exchange', me.as, 7006, '积分兑换', 5, '还需要220积分', '￥395.00'],
  ])('is bought at its original price by whose points don\'t pay for all pieces: %s', async (_, as, g, way, pieces, missing, amount) => {
    const customer = await openApp(DETAIL, { ...me, as, query: { g } })
    await customer.taps(way)
    await customer.sees('确定')
    // The sheet starts at one piece, so five pieces take four taps. The exchange then needs 5 *
    // 300 = 1500 points, and 1280 are there: 220 are missing.
    for (let piece = 1; piece < pieces; piece++) await customer.taps('增加数量')
    await customer.sees(missing)
    await customer.taps('原价购买')
    await customer.comesTo(CHECKOUT)
    await customer.sees(`应付：${amount}`)
  })

  it.each([
    ['a member price', '0', true],
    ['its usual price', '1', false],
  ])('shows its points beside a goods at %s, too', async (_, memberBuyFlag, memberDiscount) => {
    // Goes through a real exchange once to get a valid order line, which is then put beside
    // another goods by hand.
    const customer = await openApp(DETAIL, { ...me, query: { g: 7006 } })
    await customer.taps('积分兑换')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
    const [umbrella] = lines()
    const biscuits = { goodsId: 7010, goodsName: '黄油曲奇礼盒', goodsType: 1, saleType: 1, skuId: 701000, skuCode: 'M701000', quantity: 1, storeCode: '-1' }
    await shell.open(CHECKOUT, { ...query(), memberBuyFlag, data: encodeURIComponent(JSON.stringify([{ ...umbrella, quantity: 2 }, biscuits])) })
    const { price } = shell.pages().at(-1)!.page as SubmitOrder
    // The figures below are settled once the preview has come back with both goods. Two umbrellas
    // at 300 points make 600, whether or not the biscuits beside them have the member price: flag
    // 0 grants it, flag 1 doesn't.
    await vi.waitFor(() => expect(price.preview?.orderGoodsDTOList).toHaveLength(2))
    expect(price).toMatchObject({ memberDiscount, totalPoint: 600, integralFlag: 1 })
  })

  it('is bought from a list of goods too, without any store', async () => {
    const customer = await openApp('pages/index/index/index', me)
    // Sets up a purchase on the index page, the way a list would, with no page of the goods behind
    // it.
    const purchase = new Purchase(shell.pages().at(-1)!.page!, new Shopper(), { type: 'task' })
    await purchase.show(7013)
    expect(purchase.offers.map(({ text }) => text)).toEqual(['加入购物车', '立即购买'])
    control.next('/corvel/mall/mallCarts/addToCarts', { done: 'none' })
    purchase.take('cart')
    await customer.sees('加入购物车成功')
    // The addition was made but its answer was lost, so its success has to be seen in the cart
    // itself: two pieces from the start and one more make three.
    await vi.waitFor(() => expect(purchase.shopper.cartQuantity).toBe(3))
    expect(await held()).toContain('早餐麦片 400g 1 -1')
    await wait(2500)
    await purchase.show(7013)
    purchase.take('cash')
    await customer.comesTo(CHECKOUT)
    // Without a store the line goes by express: -1 as the store, an empty name and isDelivery 1.
    // The type given to the purchase is passed on to the checkout.
    expect(lines()).toMatchObject([{ storeCode: '-1', storeName: '', activityId: 302, activityType: 2 }])
    expect(query()).toMatchObject({ isDelivery: '1', type: 'task' })
  })

  it('is not in the cart because something else came into it elsewhere', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7001 } })
    await customer.taps('已选：草莓粉；单只')
    const { java_token: token } = control.login(me.as)
    // Adds three bags past the app, as another device might. The cart has grown, but not by the
    // mug.
    await backEnd.request('/corvel/mall/mallCarts/addToCarts', {
      method: 'POST',
      headers: { token },
      body: '{"isJava":true,"userId":1,"cartsSource":3,"goodsType":1,"goodsId":7002,"skuId":700200,"skuCode":"M700200","quantity":3}',
    })
    // Without done the request isn't carried out. The page may not take the growth of the cart for
    // its own success: the bags went from 1 to 4, and the mug still counts 1.
    control.next('/corvel/mall/mallCarts/addToCarts', 'none')
    await customer.taps('加入购物车')
    await customer.sees('请求失败')
    await wait(3000)
    expect(customer.text()).toContain('购买数量')
    expect(await held()).toEqual([START[0], '帆布包 原色 4 -1'])
  })

  it('doesn\'t open any more over a list that the customer had left for something else', async () => {
    const customer = await openApp('packageMall/pages/diyPage/diyPage', { ...me, query: { pageType: 2 } })
    control.next('/corvel/mall/mallGoodsDetail/getGoodsById', { delay: 3000 })
    await customer.taps('关闭')
    await customer.taps('选购帆布包')
    // Leaves the list while the goods is still being read. After the 3 seconds no sheet may open,
    // neither over the cart nor on return, and a new tap has to work.
    await shell.open(CART)
    await wait(4000)
    await shell.back()
    await wait(1000)
    expect(customer.text()).not.toContain('购买数量')
    await customer.taps('选购帆布包')
    await customer.sees('购买数量')
  })

  it('as a prepaid pack asks for a word to its terms', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7004 } })
    // The first tap just brings up the terms. Agreeing doesn't buy anything by itself, so the
    // button has to be tapped again.
    await customer.taps('立即购买')
    await customer.sees('请先同意预付费券包购买协议')
    await customer.taps('我同意')
    await customer.taps('立即购买')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
    expect(lines()).toMatchObject([{ goodsType: 2, skuCode: 'M700400' }])
  })

  it('as a pack with a discount is paid for what its page has said', async () => {
    const customer = await openApp(DETAIL, { ...me, query: { g: 7020 } })
    await customer.sees('79.2')
    await customer.taps('立即购买')
    await customer.taps('我同意')
    await customer.taps('立即购买')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
    await customer.sees('应付：￥79.20')
    await customer.taps('立即支付')
    await customer.sees('支付成功')
    // The order has the amount in cents: 79.20 is 7920.
    expect(allOrders()[0]).toMatchObject({ payType: 1, realTotalMoney: 7920 })
  })
})

describe('from the list to the checkout a goods costs the same', () => {
  const LIST = 'packageMall/pages/categoryNav/categoryNav'
  const breakfast = { query: { jumpType: 1, parentId: 1 } }
  const [SILVER, GOLD] = ['13800000003', me.as]

  // A guest pays 88.00. Silver takes 5 percent off, 88 * 0.95 = 83.6, and gold 10 percent, 88 *
  // 0.9 = 79.2. Lists and sheets drop the last zero, totals keep it, hence two spellings of one
  // price.
  it.each([
    ['silver', SILVER, '83.6', '83.60'],
    ['gold', GOLD, '79.2', '79.20'],
  ])('for %s', async (_, as, shown, total) => {
    const customer = await openApp(LIST, { ...me, ...breakfast, as })
    await customer.sees(`${shown}起`)
    await customer.taps('黄油曲奇礼盒')
    await customer.comesTo(DETAIL)
    await customer.sees(`会员价￥${total}`)
    await customer.taps('已选：小盒')
    await customer.sees(`¥${shown}`)
    await customer.taps('加入购物车')
    await customer.sees('加入购物车成功')
    await shell.open(CART)
    // The goods was put in for collecting, so its line stands on this tab and not among the
    // express goods.
    await customer.taps('到店自提')
    await customer.taps('勾选黄油曲奇礼盒')
    await customer.sees(`合计：￥${total}`)
    await customer.taps('结算')
    await customer.comesTo(CHECKOUT)
    await customer.sees(`总计￥${total}`)
  })

  it('for a guest who signs in before the open sheet', async () => {
    const customer = await openApp(LIST, { ...breakfast, phone: { ...located.phone, simNumber: GOLD } })
    await customer.sees('￥88.00')
    await customer.taps('选购黄油曲奇礼盒')
    await wait(2500) // a sign-in starts once a second at most, and every story at noon
    await customer.taps('立即购买')
    await wait(2500)
    // Holds up the goods for the sheet, so that the list already shows the price of a gold member
    // while the sheet still has that of a guest.
    control.next('/corvel/mall/mallGoodsDetail/getGoodsById', { delay: 5000 })
    await customer.taps('本机号码一键登录')
    await customer.sees('79.2起')
    await customer.taps('立即购买') // the sheet still names the price of a guest
    // The tap finds a price other than the one shown. It has to show the new one and stay, and a
    // further tap accepts it and goes on to the checkout.
    await customer.sees('￥79.2金卡到手价')
    expect(customer.at()).toBe(LIST)
    await wait(2500)
    await customer.taps('立即购买')
    await customer.comesTo(CHECKOUT)
    await customer.sees('总计￥79.20')
  })

  it('for who can\'t have the discount of others, and for who can', async () => {
    const customer = await openApp(LIST, { ...me, ...breakfast, as: SILVER })
    await customer.sees('黑金会员限定咖啡豆')
    // The discount is for others, so a silver member reads the full 99.00. For gold it is 99 * 0.7
    // = 69.30.
    expect(customer.text()).toContain('黑金会员限定咖啡豆 ￥99.00')
    await customer.taps('选购黑金会员限定咖啡豆')
    await customer.sees('仅限定会员专享')
    expect(customer.text()).not.toMatch(/69\.3|限时特惠,/)

    // Opens the app anew for the gold member. The customer from above goes on with this one.
    await openApp(LIST, { ...me, ...breakfast })
    await customer.sees('折后￥69.3')
    await customer.taps('选购黑金会员限定咖啡豆')
    await customer.taps('立即购买')
    await customer.comesTo(CHECKOUT)
    await customer.sees('总计￥69.30')
  })

  it('also when a discount begins before the open sheet', async () => {
    const customer = await openApp(LIST, { ...me, query: { jumpType: 2, parentId: 1, categoryId: 13 } })
    await customer.taps('选购草莓果酱')
    await customer.sees('剩余50')
    // A day later the discount has begun, but the sheet was opened before it. As with a sign-in,
    // the first tap brings the new price and the second one buys.
    vi.setSystemTime(Date.now() + 86400000)
    await customer.taps('立即购买')
    await customer.sees('折扣后￥17.40')
    expect(customer.at()).toBe(LIST)
    await wait(2500)
    await customer.taps('立即购买')
    await customer.comesTo(CHECKOUT)
    await customer.sees('￥17.40')
    await shell.back()
    await customer.sees('折后￥17.40')
  })

  it('for who has signed in on the page of a goods that he had searched for', async () => {
    const customer = await openApp('packageMall/pages/diySearchGoods/diySearchGoods', located)
    await customer.types('搜索', '曲奇')
    ;(shell.pages().at(-1)!.page as DiySearchGoods).search()
    await customer.taps('黄油曲奇礼盒')
    await customer.comesTo(DETAIL)
    // Signs in without tapping through the sign-in, while the results of the search wait
    // underneath with the price of a guest. They must be up to date on return.
    await afterSignIn({ mobile: GOLD, token: control.login(GOLD).java_token })
    await customer.sees('会员价￥79.20')
    await shell.back()
    await customer.sees('￥79.2起')
  })

  it('also before anybody knows where it is sent', async () => {
    // This member has no address. The checkout opens nevertheless and leaves open just what
    // depends on it, while the discounted price stays 36.00.
    const customer = await openApp(DETAIL, { ...me, as: '13800000002', query: { g: 7013 } })
    await customer.sees('￥36.00')
    await customer.taps('立即购买')
    await customer.taps('确定')
    await customer.comesTo(CHECKOUT)
    await customer.sees('选择地址后计算')
    await customer.sees('总计￥36.00')
  })
})

describe('the cart of the mall', () => {
  it('keeps every line, whatever the customer does', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('增加帆布包')
    await customer.taps('到店自提（1）')
    await customer.taps('增加陶瓷牛奶杯')
    await customer.taps('会员商城')
    await customer.comesTo('packageMall/pages/diyPage/diyPage')
    // Leaving the cart is what sends the edits of both tabs, so the sandbox learns of them a
    // little later and has to be waited for.
    await vi.waitFor(async () => expect(await held()).toEqual(['陶瓷牛奶杯 草莓粉;单只 2 8883', '帆布包 原色 2 -1']))

    // another goods is added from there
    await shell.open(DETAIL, { g: 7013 })
    await customer.taps('已选：400g')
    await customer.taps('加入购物车')
    await customer.sees('加入购物车成功')
    // Goes back over the page of the goods and the shop to the cart that was left open. Two bags
    // and the new cereal make three by express.
    await shell.back(2)
    await customer.sees('快递商品（3）')
    await shell.back()
    expect(await held()).toHaveLength(3)
  })

  it.each([
    ['couldn\'t be saved', 'none' as const],
    ['is saved slowly', { delay: 3000 }],
  ])('keeps what is put in while an edit %s', async (_, end) => {
    const customer = await openApp(CART, me)
    await customer.taps('增加帆布包')
    // Meets the saving that starts when the cart is left. The edited bag and the goods added in
    // the meantime must both survive, whichever reaches the back end first.
    control.next(UPDATE, end)
    await shell.open(DETAIL, { g: 7013 })
    await customer.taps('已选：400g')
    await customer.taps('加入购物车')
    await customer.sees('加入购物车成功')
    await shell.back()
    await customer.sees('快递商品（3）')
    await vi.waitFor(async () => expect(await held()).toEqual(expect.arrayContaining(['帆布包 原色 2 -1', expect.stringContaining('400g 1')])))
  })

  it('deletes nothing when an answer doesn\'t say what is collected at stores', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('增加帆布包')
    // This answer counts two pieces but leaves out the lines to be collected. Taken for an empty
    // list, it would wipe out the mug at the next saving.
    control.next('/corvel/mall/mallCarts/getUserCarts', { code: 200, message: '', data: { cartsId: 4001, totalCount: 2 } })
    await customer.taps('编辑')
    await customer.taps('结束编辑')
    await customer.sees('请求失败')
    expect(await held()).toEqual(START)
    await shell.back()
    // The edit was kept through the unusable answer and is sent on leaving.
    await vi.waitFor(async () => expect(await held()).toEqual([START[0], '帆布包 原色 2 -1']))
  })

  it('sends nothing back before it has been read', async () => {
    const customer = await openApp('pages/index/index/index', me)
    // The customer is gone before the cart is complete. Sending back what the page has at that
    // point could empty the cart.
    control.next(CHECK, { delay: 3000 })
    await shell.open(CART)
    await shell.back()
    await customer.comesTo('pages/index/index/index')
    expect(await held()).toEqual(START)
  })

  it.each([
    ['unanswered: the edit is sent again', 'none' as const, 2],
    ['refused: what the back end holds is shown', { code: 500, message: '购物车已更新' }, 1],
  ])('%s', async (_, end, quantity) => {
    const customer = await openApp(CART, me)
    await customer.taps('增加帆布包')
    // Silence leaves open whether the edit arrived, so it is kept and two bags are shown. A
    // refusal settles the matter, and the page goes back to the one bag that the back end has.
    control.next(UPDATE, end)
    await customer.taps('编辑')
    await customer.taps('结束编辑')
    await customer.sees(end === 'none' ? '请求失败' : '购物车已更新')
    await customer.sees(`快递商品（${quantity}）`)
    await shell.back()
    await vi.waitFor(async () => expect(await held()).toContain(`帆布包 原色 ${quantity} -1`))
  })

  it('counts on from an edit that was made although its answer got lost', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('增加帆布包')
    control.next(UPDATE, { done: 'none' })
    await customer.taps('编辑')
    await customer.taps('结束编辑')
    await customer.sees('请求失败')
    await customer.taps('增加帆布包')
    // The sandbox already holds two bags, although the customer read of a failure. One more tap
    // must lead to three, neither lost nor counted twice.
    await customer.sees('快递商品（3）')
    await shell.back()
    await vi.waitFor(async () => expect(await held()).toContain('帆布包 原色 3 -1'))
  })

  it('stays on the tab that was tapped before it was there', async () => {
    const customer = await openApp('pages/index/index/index', me)
    control.next('/corvel/mall/mallCarts/getUserCarts', { delay: 3000 })
    await shell.open(CART)
    // The tap comes while the lines are still on their way. Their arrival must not throw the
    // customer back to another tab.
    await customer.taps('到店自提')
    await wait(3000)
    await customer.sees('自提点：')
  })

  it('shows nothing more of it once the sign-in has expired', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('勾选帆布包')
    // The sign-in is refused for up to nine requests while the cart lies underneath. On return
    // neither its lines nor the button to pay for the ticked ones may remain.
    control.next('/corvel/user/getRedisByUserInfo', { code: 401, message: '登录已过期，请重新登录' }, 9)
    await shell.open(DETAIL, { g: 7001 })
    await shell.back()
    await customer.sees('去登录')
    expect(customer.text()).not.toMatch(/帆布包|结算/)
  })

  it('deletes what was ticked, and nothing else', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('编辑')
    await customer.taps('勾选帆布包')
    await customer.taps('删除')
    await customer.sees('删除成功')
    expect(await held()).toEqual(START.slice(0, 1))
    // The express tab in view is empty, while the mug on the other tab is untouched.
    await customer.sees('购物车为空')
  })

  it('moves the lines of a store to another one', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('到店自提（1）')
    await customer.taps('曙光路店')
    await customer.comesTo(PICKER)
    await customer.taps('黄龙时代店')
    await customer.comesTo(CART)
    await customer.sees('自提点：Brenvo鲜奶吧(黄龙时代店)')
    expect(await held()).toContain('陶瓷牛奶杯 草莓粉;单只 1 3111')

    // also if the app was closed before
    const chooseStore = JSON.stringify({ storeCode: '310033112', storeName: '浙大玉泉店', oldStoreCode: '8883' })
    await openApp(CART, { ...me, stored: { locationAuth: 1, chooseStore } })
    await customer.sees('到店自提（1）')
    await vi.waitFor(async () => expect(await held()).toContain('陶瓷牛奶杯 草莓粉;单只 1 3112'))
  })

  it('tells what can\'t be ordered as wanted, and orders the rest', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('结算')
    await customer.sees('请先勾选商品')
    await customer.taps('勾选帆布包')
    await customer.sees('合计：￥39.00')
    for (let more = 0; more < 4; more++) await customer.taps('增加帆布包')
    await customer.sees('合计：￥195.00')
    await wait(2500)
    // The stock falls to 2 after 5 pieces were ticked: 1 + 4 taps, 5 * 39.00 = 195.00. So 3 pieces
    // drop out of the order.
    control.next(CHECK, { code: 200, message: '', data: [{ goodsId: 7002, skuCode: 'M700200', status: 1, stock: 2 }] })
    await customer.taps('结算')
    await customer.sees('数量减少3件')
    await customer.taps('继续结算')
    await customer.comesTo(CHECKOUT)
    expect(lines()).toMatchObject([{ id: 2, goodsId: 7002, quantity: 2, storeCode: '-1' }])
    expect(query()).toMatchObject({ cartsId: '4001', isDelivery: '1' })
    // Only the order is cut down to two. The cart keeps the five that the customer asked for.
    expect(await held()).toContain('帆布包 原色 5 -1')
  })

  it('loses what was ordered, also when the answer was lost and the customer had left', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('勾选帆布包')
    await customer.taps('结算')
    await customer.sees('应付：￥')
    control.next('/corvel/mallOrder/v2/create', { done: 'none' })
    // The order exists, but neither its creation nor the question about it gets an answer, and the
    // customer leaves. The app has to come back to it later and then take the bag out of the cart.
    control.next('/corvel/mallOrder/queryInfo', 'none')
    await customer.taps('立即支付')
    await customer.sees('请求失败')
    await shell.relaunch('pages/index/index/index')
    await customer.taps('您刚才提交的订单在这里')
    await customer.comesTo('packageMall/pages/orderDetail/orderDetail')
    await vi.waitFor(async () => expect(await held()).toEqual([START[0]]))
  })

  it('loses what was ordered, also when the request to remove it was lost', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('勾选帆布包')
    await customer.taps('结算')
    await customer.sees('应付：￥')
    // The first removal isn't carried out at all, so it has to be sent again until the bag is
    // gone.
    control.next('/corvel/mall/mallCarts/removeBatchCartsGoods', 'none')
    await customer.taps('立即支付')
    await customer.comesTo('packageMall/pages/orderDetail/orderDetail')
    await vi.waitFor(async () => expect(await held()).toEqual([START[0]]))
  })

  it('keeps what is put into it again while nobody knows whether the ordered pieces were removed', async () => {
    const customer = await openApp(CART, me)
    await customer.taps('勾选帆布包')
    await customer.taps('结算')
    await customer.sees('应付：￥')
    // These removals do happen, but nobody hears of it, so the app can't tell that it is done.
    control.next('/corvel/mall/mallCarts/removeBatchCartsGoods', { done: 'none' }, 99)
    await customer.taps('立即支付')
    await customer.comesTo('packageMall/pages/orderDetail/orderDetail')
    await vi.waitFor(async () => expect(await held()).toEqual([START[0]]))
    await shell.open(DETAIL, { g: 7002 })
    await customer.taps('已选：原色')
    await customer.taps('加入购物车')
    await customer.sees('加入购物车成功')
    await shell.back()
    await wait(10_000)
    // The bag put in after the order looks just like the one that was ordered. A removal repeated
    // during these ten seconds would take it away, so the cart has to be back at both lines.
    expect(await held()).toEqual(START)
  })

  it('says that the points don\'t pay for all pieces', async () => {
    const customer = await openApp(DETAIL, { ...me, as: '13800000003', query: { g: 7011 } })
    await customer.taps('加入购物车')
    await customer.taps('确定')
    await customer.sees('加入购物车成功')
    await shell.open(CART)
    await customer.taps('勾选桂花冻干粉')
    // The points pay for one piece but are 14 short of two. The cart may say so, yet must not go
    // on to the checkout.
    await customer.taps('增加桂花冻干粉')
    await customer.sees('还需要14积分')
    await customer.taps('结算')
    await customer.sees('积分不足')
    expect(customer.at()).toBe(CART)
  })

  it('orders from one store at a time', async () => {
    const customer = await openApp(CART, { ...me, as: '13800000005' })
    await customer.taps('到店自提（80）')
    // This member's lines belong to several stores, so choosing all of them can't become one
    // order. They stay ticked, and their total is still there.
    await customer.taps('全选')
    await customer.taps('结算')
    await customer.sees('只能选择同一家门店商品')
    expect(cartPage().totalPrice).toBeGreaterThan(0)
  })
})

it('what customers say comes page by page, also after a page was lost', async () => {
  const customer = await openApp('packageMall/pages/evaluationList/evaluationList', { ...me, query: { goodsId: 7001 } })
  const page = shell.pages().at(-1)!.page!
  await customer.sees('上拉加载更多')
  control.next('/corvel/mall/mallGoodsComment/listComments', { code: 500, message: '系统繁忙' })
  // Calls what scrolling to the end would call. This page of comments is refused, and it must be
  // asked for again instead of being skipped.
  page.onReachBottom!()
  await customer.sees('重新加载')
  for (const _ of [2, 3]) {
    page.onReachBottom!()
    // Lets the comments arrive before more are asked for.
    await wait(50)
  }
  await customer.sees('我也是有底线的~')
  page.onReachBottom!()
  await customer.sees('没有更多数据了')
})

describe('the store picker of the mall', () => {
  // The store that the rows below expect to be handed over.
  const store = { storeCode: '3111', storeName: 'Brenvo鲜奶吧(黄龙时代店)' }
  // Each taker reads other keys of the storage: the cart one JSON text that also names the store
  // to move from, the checkout the bare code, the page of a goods single values with distance and
  // stock.
  it.each([
    [
      'the cart',
      PICKER,
      { mallCartFlag: true, oldStoreCode: '8883', checkOrderFlag: true },
      { chooseStore: JSON.stringify({ ...store, oldStoreCode: '8883' }) },
    ],
    ['the checkout', WEB_PICKER, { mallCartFlag: true, checkOrderFlag: true }, { orderChooseStore: '3111' }],
    ['a goods', PICKER, { goodsId: 7001, skuCode: 'M700100' }, { ...store, storeDistance: 768, storeHasStock: true, goodsId: '7001' }],
  ] as const)('hands a store to %s', async (_, route, mode, choice) => {
    const customer = await openApp('pages/index/index/index', me)
    await shell.open(route, mode)
    await customer.sees('有现货,请跟门店确认后下单')
    await customer.taps('黄龙时代店')
    await customer.comesTo('pages/index/index/index')
    // Compares strictly, so the JSON text has to match down to the order of its keys. Keys beyond
    // the expected ones aren't looked at.
    for (const [key, value] of Object.entries(choice)) expect(shell.storage.get(key as keyof typeof choice)).toBe(value)
  })

  it('tells no distance while nobody knows where the customer is', async () => {
    const customer = await openApp('pages/index/index/index', { as: '13800000001' })
    // The back end names a distance although it has no position to measure from. The first digits,
    // 12879, would give it away in metres as well as in kilometres.
    control.next('/corvel/mall/mallGoodsShopRelation/queryCollectStore', { code: 200, message: '', data: [{ ...store, distance: 12879240, hasStock: true }] })
    await shell.open(PICKER)
    await customer.taps('暂不开启')
    await customer.taps('常去&收藏')
    await customer.sees('黄龙时代店')
    expect(customer.text()).not.toContain('12879')
  })

  it.each([
    [PICKER, '暂无现货,现在下单3天后可提'],
    [WEB_PICKER, '暂无现货,1天后可提'],
  ] as const)('refuses a store that takes no mall orders: %s', async (picker, late) => {
    const customer = await openApp(picker, me)
    await customer.sees(late)
    await customer.taps('查看更多')
    await customer.sees('该门店暂不支持下单')
    await customer.taps('西湖文化广场店')
    // The words stand once beside the store already. The second time they come as the answer to
    // the tap, which must not choose the store.
    await vi.waitFor(() => expect(customer.text().match(/该门店暂不支持下单/g)).toHaveLength(2))
    expect(customer.at()).toBe(picker)
  })

  it('tells the search for whom it looks', async () => {
    const customer = await openApp(PICKER, { ...me, query: { checkOrderFlag: true } })
    await customer.taps('搜索门店')
    await customer.comesTo('packageIndex/pages/storeSearch/storeSearch')
    // The search is a page of its own and learns through the storage that it looks for a store for
    // an order of the mall. Its results then refuse the same store as the picker does.
    expect([shell.storage.get('isMall'), shell.storage.get('checkOrderFlag')]).toEqual([true, true])
    await customer.types('搜索', '西湖文化广场')
    await customer.taps('西湖文化广场店')
    await customer.sees('该门店暂不支持下单')
  })
})
