/*
 * Plays a customer who buys goods by subscription, from the goods page, the search or the list of
 * subscriptions, up to the checkout. A test taps what is on the screen and checks the text, the
 * page on top and the query handed to it. Answers of the server are changed with control.next just
 * before the step that asks for them, because a prepared answer goes to the next request for its
 * path. Prices in handed data are in fen, totals on the screen in yuan.
 */
import type { CycleBuy } from '@/packageActivity/pages/cycleBuy/cycleBuy'
import type { DiySearchGoods } from '@/packageMall/pages/diySearchGoods/diySearchGoods'
import type { GoodsDetail } from '@/packageMall/pages/goodsDetail/goodsDetail'
import { control } from '@sandbox/control'
import { describe, expect, it } from 'vitest'
import { chainTime } from '@/common/date'
import * as shell from '@/shell'
import { closeTopSheet } from '@/shell/sheets'
import { customer, openApp, startAtNoon, wait } from './app'

const DETAIL = 'packageMall/pages/goodsDetail/goodsDetail'
const LIST = 'packageActivity/pages/cycleBuy/cycleBuy'
const CHECKOUT = 'packageMall/pages/submitOrder/submitOrder'
const CONFIG = '/corvel/zqg/activity/info/findBySkuId'
const COUNT = '/corvel/zqg/activity/info/calculatePurchaseNum'
const OFFERS = '/corvel/zqg/activity/info/queryZqgSkuList'
const FAILED = { code: 500, message: '系统繁忙' }

/**
 * There is no `as` in it: passed alone it starts a guest, while `me` adds the number of a member.
 */
const located = {
  phone: { permissions: { location: 'granted', phone: 'granted', camera: 'ask', album: 'ask', notification: 'ask' } },
  stored: { locationAuth: 1 },
} as const
const me = { as: '13800000001', ...located }
const topPage = () => shell.pages().at(-1)!
/**
 * Undoes the encoding of a query value that holds JSON. A key that the page was not given fails
 * the test here, since the text "undefined" is no JSON.
 */
const handed = (key: string) => JSON.parse(decodeURIComponent(topPage().query[key]!))

startAtNoon()

/** Opens the second step for a milk of 3.70 yuan. */
async function begins(start: object = me) {
  await openApp(DETAIL, { ...start, query: { g: 7105 } })
  await buys()
}

async function buys() {
  await customer.taps('立即购买')
  // Seeing the district means that the address has arrived before the next step is tapped.
  await customer.sees('西湖区')
  await customer.taps('下一步：选择订奶周期')
  await customer.sees('每周末')
}

describe('a subscription', () => {
  // One bottle a day for 7 days is 7 × 3.70 = 25.90 yuan; a second bottle a day doubles that to 14
  // and 51.80. The order must carry the 14 of the whole period as its quantity, not the 2 of a
  // day.
  it('is brought to the customer as he has chosen it', async () => {
    await begins()
    await customer.taps('每天')
    await customer.sees('订奶周期内，每天为您配送')
    await customer.taps('7天')
    await customer.sees('总瓶数:7, 总金额:¥25.9')
    await customer.taps('增加数量')
    await customer.taps('晨配 (清晨 7:00前)')
    await customer.taps('夜配')
    await customer.taps('确 认')
    await customer.sees('总瓶数:14, 总金额:¥51.8')
    // Both clicks come in the same turn, before an answer to the first can arrive. Two pages on
    // the stack afterwards, goods and checkout, prove that the second click opened no checkout of
    // its own.
    const order = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '立即下单')!
    order.click()
    order.click()
    await customer.comesTo(CHECKOUT)
    expect(shell.pages()).toHaveLength(2)
    const [line] = handed('data')
    const address = handed('addrInfo')
    expect(line).toMatchObject({
      goodsId: 7105,
      quantity: 14,
      salePrice: 370,
      storeCode: address.shopCode,
      storeName: address.shopName,
      deliveryAddressId: address.id,
      activityId: '',
      activityType: '',
    })
    expect(topPage().query).toMatchObject({ isDelivery: '1', zqg: expect.stringMatching(/./) })
  })

  it('with a discount is paid with money, whatever others get', async () => {
    await openApp(DETAIL, { ...me, query: { g: 7103 } })
    await buys()
    const { sku } = (topPage().page as GoodsDetail).purchase.subscription!
    // Puts a discount for `vipRank` 4 into the goods that the open subscription already holds, so
    // it has to come after buys(). The 7 bottles cost 64.40 yuan, 9.20 apiece.
    sku!.goodsSkuInfoList![0]!.timeLimitDiscountMallVOList!.push({ id: 9, vipRank: '4' })
    await customer.taps('每天')
    await customer.taps('7天')
    await customer.sees('总瓶数:7,')
    await customer.taps('立即下单')
    await customer.comesTo(CHECKOUT)
    await customer.sees('应付：￥64.40')
    await customer.taps('立即支付')
    await customer.sees('您已完成支付')
  })

  it('is collected at a store, on days of the customer\'s own', async () => {
    await openApp('packageMall/pages/diySearchGoods/diySearchGoods', me)
    await customer.types('搜索', '桂花酸奶')
    ;(topPage().page as DiySearchGoods).search()
    await wait(300)
    await customer.taps('选购现做桂花酸奶 到店自提')
    await customer.sees('曙光路店) 173m')
    await customer.taps('下一步：选择订奶周期')
    await customer.taps('每周末')
    await customer.taps('自定义')
    // The first Saturday of the month after next, so between the 1st and the 7th. From there to
    // the Sunday 8 days later lie two Saturdays and two Sundays: 4 bottles at 15 yuan make the 60
    // below. The last day is the 15th at the latest, so both days are in one month of the
    // calendar.
    const saturday = chainTime().add(2, 'month').startOf('month').day(6)
    await customer.taps(saturday.format('YYYY年M月D日'))
    await customer.taps(saturday.add(8, 'day').format('YYYY年M月D日'))
    await customer.sees('总瓶数:4, 总金额:¥60')
    await customer.taps('确定')
    await customer.sees('起止日期')
    await customer.taps('立即下单')
    await customer.comesTo(CHECKOUT)
    expect(topPage().query).toMatchObject({ isDelivery: '0' })
    expect(handed('data')).toMatchObject([{ goodsId: 7107, quantity: 4, storeCode: '8883' }])
  })

  it('counts what was chosen last, however late the first answer comes', async () => {
    await begins()
    await customer.taps('每天')
    // The delay is taken by the count for 7天, while the one for 30天 is answered without it. When
    // the late answer comes, it must not put 7 in place of 30.
    control.next(COUNT, { delay: 3000 })
    await customer.taps('7天')
    await customer.taps('30天')
    await customer.sees('总瓶数:30,')
    await wait(3000)
    expect(customer.text()).toContain('总瓶数:30,')
  })

  it.each([
    ['a refusal', FAILED, '系统繁忙'],
    ['silence', 'none' as const, '请求失败'],
    ['an answer without a plan', { code: 200, message: '', data: { purchaseNum: 7 } }, '请求失败'],
  ])('stays as it was chosen after %s', async (_, end, text) => {
    await begins()
    await customer.taps('每天')
    await customer.taps('7天')
    await customer.sees('总瓶数:7,')
    // Prepared after the total is on the screen, so it isn't used up by the choice of 7天 but by
    // the new count that 立即下单 asks for. The total has to survive the failure, so that a second tap
    // orders without choosing anew. In the third case code 200 without a plan counts as a failure,
    // too.
    control.next(COUNT, end)
    await customer.taps('立即下单')
    await customer.sees(text)
    await customer.sees('总瓶数:7,')
    await customer.taps('立即下单')
    await customer.comesTo(CHECKOUT)
  })

  it('is not ordered by who has gone back meanwhile', async () => {
    await begins()
    await customer.taps('每天')
    await customer.taps('7天')
    control.next(COUNT, { delay: 3000 })
    await customer.taps('立即下单')
    // The sheet is closed while the count for the order is still on its way. Its answer must not
    // open the checkout for a customer who is back at 第一步.
    closeTopSheet()
    await customer.sees('第一步')
    await wait(3000)
    expect(customer.at()).toBe(DETAIL)
  })

  it('can go on after each answer that failed', async () => {
    await openApp(DETAIL, { ...me, query: { g: 7105 } })
    control.next(CONFIG, FAILED)
    await customer.taps('立即购买')
    await customer.sees('西湖区')
    await customer.taps('下一步：选择订奶周期')
    await customer.taps('重新加载')
    await customer.sees('每周末')
    await customer.taps('每天')
    control.next(COUNT, 'none')
    await customer.taps('30天')
    // 每天 and 30天 must survive the silence: the new count gives 30 bottles without another choice.
    await customer.taps('重新计算')
    await customer.sees('总瓶数:30,')
  })

  it('isn\'t sold as a single bottle because nobody answered', async () => {
    await openApp('packageMall/pages/diySearchGoods/diySearchGoods', me)
    await customer.types('搜索', '桂花酸奶')
    ;(topPage().page as DiySearchGoods).search()
    await wait(300)
    control.next(OFFERS, 'text')
    await customer.taps('选购现做桂花酸奶 到店自提')
    await customer.sees('请求失败')
    // Nothing on the screen tells that a sheet has stayed away, so a short wait comes before the
    // check. 购买数量 belongs to the purchase of single bottles, which must not stand in while the
    // offers are unknown.
    await wait(300)
    expect(customer.text()).not.toContain('购买数量')
    control.next(OFFERS, 'busy', 2)
    await shell.open(DETAIL, { g: 7105 })
    await customer.taps('立即购买')
    await wait(300)
    expect(customer.text()).not.toContain('购买数量')
    await customer.taps('立即购买')
    await customer.sees('选择取货方式')
  })

  it('has a least number of bottles', async () => {
    await begins()
    await customer.taps('每周六')
    await customer.taps('15天')
    // 15 days hold 2 or 3 Saturdays, so one bottle each time stays below 5. Two more make 3
    // bottles a time, at least 6 in all, and 立即下单 can be tapped.
    await customer.taps('5瓶起订')
    await customer.taps('增加数量')
    await customer.taps('增加数量')
    await customer.taps('立即下单')
    await customer.comesTo(CHECKOUT)
  })

  it('stays as it was chosen when a guest signs in', async () => {
    await begins(located)
    await customer.taps('每天')
    await customer.taps('7天')
    await customer.taps('确认')
    await customer.taps('本机号码一键登录')
    await customer.taps('立即下单')
    await customer.comesTo(CHECKOUT)
    expect(handed('data')).toMatchObject([{ quantity: 7 }])
  })

  it('is collected in the store that a guest has agreed to, however long his sign-in takes', async () => {
    await openApp(LIST, located)
    await customer.taps('选购现做桂花酸奶 到店自提')
    await customer.sees('曙光路店')
    await customer.taps('下一步：选择订奶周期')
    await customer.taps('每天')
    await customer.taps('28天')
    await wait(11 * 60000)
    // A search for stores after the long pause would meet this refusal, so the order has to go on
    // with the store agreed to before.
    control.next('/corvel/zqg/activity/info/storeList', FAILED)
    await customer.taps('确认')
    await customer.taps('本机号码一键登录')
    await customer.taps('立即下单')
    await customer.comesTo(CHECKOUT)
  })

  it('begins anew for another member who signs in, and goes to his address', async () => {
    await begins({ ...me, phone: { ...located.phone, simNumber: '13800000005' } })
    await customer.taps('每天')
    await customer.taps('7天')
    await customer.sees('总瓶数:7,')
    // The session turns out to be expired when the order asks for its count. The phone's number
    // belongs to another member, so the choices of the first one must be gone, and buys() goes
    // through the first step again.
    control.next(COUNT, { code: 401, message: '登录已过期，请重新登录' })
    await customer.taps('立即下单')
    await wait(5000) // sign-ins start one at a time, those of other tests too
    await customer.taps('确认')
    await customer.taps('本机号码一键登录')
    await customer.seesNo('总瓶数:7,')
    await buys()
    await customer.taps('每天')
    await customer.taps('7天')
    await customer.taps('立即下单')
    await customer.comesTo(CHECKOUT)
    expect(handed('addrInfo')).toMatchObject({ mobile: '13800000005' })
  })
})

describe('the page of subscriptions', () => {
  it('lists what the chain sells there, and knows the store that a link names', async () => {
    await openApp(LIST, { ...me, query: { shopSn: '310033111' } })
    await customer.sees('高钙鲜牛奶 180ml')
    ;(topPage().page as CycleBuy).onReachBottom()
    await customer.sees('已经到底了')
    control.next('/corvel/zqg/activity/info/storeList', FAILED)
    await customer.taps('选购现做桂花酸奶 到店自提')
    await customer.sees('系统繁忙')
    await customer.taps('到店自提请选择取货门店')
    await customer.sees('黄龙时代店)')
  })

  it('asks again whether the chosen address is served when other goods are opened', async () => {
    await openApp(LIST, me)
    await customer.taps('选购高钙鲜牛奶 180ml')
    const { subscription } = topPage().page as CycleBuy
    await customer.sees('下一步：选择订奶周期')
    await customer.sees('默认')
    void subscription.places.open()
    await customer.taps('湖滨花园7幢2单元1201')
    await customer.taps('确认')
    await customer.seesNo('选择收货地址')
    expect(subscription.places.address).toMatchObject({ id: 12 })
    subscription.close()
    // The same address comes back, but now without a store that delivers. It stays chosen while
    // `placed` turns false, so an earlier yes doesn't carry over to goods with another
    // `activityId`.
    control.next('/corvel/zqg/common/listUserAddress', {
      code: 200,
      message: '',
      data: [{ ...subscription.places.address, supportDelivery: false, zqgStoreStoreResult: null }],
    })
    subscription.open({ ...subscription.sku!, activityId: 83 })
    await customer.sees('当前位置附近暂无可配送门店，敬请期待')
    expect(subscription.places.address).toMatchObject({ id: 12, supportDelivery: false })
    expect(subscription.placed).toBe(false)
  })

  it('proposes another store when the chosen one doesn\'t have the other goods', async () => {
    await openApp(LIST, { ...me, query: { shopSn: '310033111' } })
    await customer.taps('选购现做桂花酸奶 到店自提')
    await customer.sees('黄龙时代店)')
    const { subscription } = topPage().page as CycleBuy
    subscription.close()
    // The empty list is given out once and stands for a chosen store without these goods; the
    // search after it can find 曙光路店.
    control.next('/corvel/zqg/activity/info/storeList', { code: 200, message: '', data: { list: [] } })
    subscription.open({ ...subscription.sku!, activityId: 84 })
    await customer.sees('曙光路店)')
  })

  it('can be asked for again', async () => {
    await openApp(DETAIL, { ...me, query: { g: 7105 } })
    control.next('/corvel/decoration/diypagePage/getDecorationByTypeNew', 'none')
    await shell.open(LIST)
    await customer.taps('重新加载')
    await customer.sees('草莓牛奶 250ml')
  })
})
