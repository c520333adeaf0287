/*
 * Plays group buying of one goods from the side of who opens a group, joins it, pays late or comes
 * by an invitation. The customer acts through the pages, while other members order straight at the
 * sandbox, so the app learns of them only when it next asks. Sandbox groups such as g1, full and
 * failed give the starting positions. Prices are in hundredths: in a group of three the opener
 * pays 4792 and a joiner 5271. Many tests end at the checkout and compare the order line that was
 * handed to it.
 */
import type { Order } from '@sandbox/orders/order'
import type { GoodsDetail } from '@/packageMall/pages/goodsDetail/goodsDetail'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { findGoods } from '@sandbox/mall/catalogue'
import { goodsFor } from '@sandbox/mall/goods'
import { allOrders } from '@sandbox/orders/order'
import { describe, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'
import { mallOrder } from './mallOrders'

const GOODS = 'packageMall/pages/goodsDetail/goodsDetail'
const CHECKOUT = 'packageMall/pages/submitOrder/submitOrder'
const ORDER = 'packageMall/pages/orderDetail/orderDetail'
const GROUP = 'packageMall/pages/groupDetails/groupDetails'
const INVITATION = 'packageMall/pages/groupBuy/groupBuyDetail/groupBuyDetail'
const LOOK = '/corvel/app/mallClubTogetherOrder/showClubTogetherPageInfo'

const me = {
  as: '13800000001',
  phone: { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } },
  stored: { locationAuth: 1 },
} as const
/**
 * Reads the order line that the checkout was opened with: the `data` of its query is a URI-encoded
 * JSON list, of which the first entry counts. It works only while the checkout is the top page.
 */
const line = () => JSON.parse(decodeURIComponent(shell.pages().at(-1)!.query.data!))[0]

startAtNoon()

/** Another member joins a group of three, or opens one. */
async function joins(mobile: string, clubGroupId?: unknown) {
  // The token goes only into this request and not into the app's storage, so the customer on the
  // phone stays signed in as himself.
  const { java_token: token } = control.login(mobile)
  // Without a clubGroupId the order opens a new group and costs 4792; with one it joins at 5271.
  // The total has to follow that choice.
  const body = mallOrder({
    preGoodsBOList: [{ goodsId: 7008, skuCode: 'M700801', quantity: 1 }],
    clubTogetherId: 55,
    ladderId: 550,
    clubGroupId,
    mobile,
    payType: '2',
    realTotalMoney: clubGroupId ? 5271 : 4792,
  })
  const answer = await backEnd.request('/corvel/mallOrder/v2/create', { method: 'POST', headers: { token }, body: JSON.stringify(body) })
  const { data } = await answer.json() as any
  // The order is created unpaid; status 1 marks it as paid without going through a payment.
  control.order(data.orderSn, { orderStatus: 1 })
}

/** Opens a group of three as a member and pays; the order stays unpaid for the next `times` requests. */
async function opensGroup(times = 0) {
  const customer = await openApp(GOODS, { ...me, query: { g: 7008 } })
  await customer.sees('黄龙时代店')
  await customer.taps('开团价')
  await customer.taps('¥47.92/3人团')
  await customer.taps('下一步')
  await customer.comesTo(CHECKOUT)
  await customer.sees('应付：￥47.92')
  // Set after the checkout has loaded and before the payment, so the unpaid answers go to the
  // questions that follow the payment.
  if (times) control.next('/corvel/mallOrder/get', { code: 200, message: '', data: { orderStatus: 0 } }, times)
  await customer.taps('立即支付')
  await customer.comesTo(GROUP)
  // The opener takes one of the three places himself, which leaves two.
  await customer.sees('还差2人成团')
  return customer
}

describe('a group that a member has opened', () => {
  it('is shown once the back end knows that the balance has paid', () => opensGroup(5))

  it('succeeds when others join', async () => {
    const customer = await opensGroup()
    await customer.taps('邀请好友去拼团')
    await customer.sees('暂不支持分享')
    await customer.taps('订单')
    await customer.comesTo(ORDER)
    await customer.sees('还差 2 人成团')
    // allOrders lists the newest order first, so entry 0 is the one that the customer has just
    // paid. Read it before others join, as their orders would come in front.
    const { clubGroupId } = allOrders()[0]!.mall!
    await joins('13800000004', clubGroupId)
    await joins('13800000007', clubGroupId)
    // The others joined without the app knowing; coming back to the group page makes it look
    // again.
    await shell.back()
    await customer.sees('恭喜你，拼团成功')
    expect(customer.text()).not.toContain('邀请好友')
  })

  it('is just full for who has left it when others fill it', async () => {
    const customer = await opensGroup()
    const [{ orderNo, mall }] = allOrders() as [Order]
    await joins('13800000004', mall!.clubGroupId)
    // The order is taken out with status 6 only after one friend has joined, so the group goes on
    // without him. Two more members then make three.
    control.order(orderNo, { orderStatus: 6 })
    await joins('13800000007', mall!.clubGroupId)
    await joins('13800000006', mall!.clubGroupId)
    await shell.open(ORDER, { orderNo })
    await customer.taps('拼团已满查看团详情')
    await customer.comesTo(GROUP)
    await customer.sees('拼团已满')
  })

  it('fails when its time is up, also while the customer looks at it', async () => {
    const customer = await opensGroup()
    // Puts the clock 8 seconds before a full day from now, so the group runs out during the wait
    // of 9 seconds that follows.
    vi.setSystemTime(Date.now() + 86400000 - 8000)
    // The first look after the end gets an error. The page must drop the invitation all the same
    // and ask again, which the second wait leaves time for.
    control.next('/corvel/mallOrder/get', { code: 500, message: '' })
    await wait(9000)
    await customer.seesNo('邀请好友去拼团')
    await wait(7000)
    await customer.sees('人数不足，拼团失败')
    expect(allOrders()[0]).toMatchObject({ orderStatus: 6 })
    await customer.taps('重新开团')
    await customer.comesTo(GOODS)
  })
})

it('tells who has paid that he came into another group, also when that is known late', async () => {
  const customer = await openApp('pages/index/index/index', me)
  // The two answers are used in this order: the first knows nothing of a group, the second names
  // the order with its new state. The page therefore has to ask more than once.
  for (const clubTogetherPageInfo of [null, { selfOrder: { orderNo: 'sc1', orderId: 1, togetherStatus: 1 } }]) {
    control.next('/corvel/mallOrder/get', { code: 200, message: '', data: { orderNo: 'sc1', clubTogetherPageInfo } })
  }
  await shell.open(GROUP, { in: 'pay', orderNo: 'sc1' })
  await wait(3500)
  await customer.sees('当前拼团已满，已自动为你匹配其他团')
})

it.each([
  ['the page of his order', ORDER, '立即付款'],
  ['the order tab', 'pages/order/orderList/orderList', '立即支付'],
])('tells who pays later on %s that his group was full, once', async (_, route, pay) => {
  const customer = await openApp('pages/index/index/index', me)
  const { java_token: token } = control.login(me.as)
  // An unpaid order for g1, made directly at the sandbox. It must exist before the other member
  // pays for the last place, so that the group is full when this customer pays.
  const body = mallOrder({
    preGoodsBOList: [{ goodsId: 7008, skuCode: 'M700801', quantity: 1 }],
    clubTogetherId: 55,
    ladderId: 550,
    clubGroupId: 'g1',
    payType: '2',
    realTotalMoney: 5271,
  })
  const answer = await backEnd.request('/corvel/mallOrder/v2/create', { method: 'POST', headers: { token }, body: JSON.stringify(body) })
  const { data: { orderSn: orderNo } } = await answer.json() as any
  await joins('13800000004', 'g1')
  await shell.relaunch(route as typeof ORDER, { orderNo })
  await customer.taps(pay)
  await customer.taps('确认付款')
  await customer.sees('当前拼团已满，你已自动成为新团长')
  await customer.taps('知道了')
  await shell.open(ORDER, { orderNo })
  await customer.sees('待成团')
  await customer.sees('申请退款')
  // The notice could come with a later request as well, so the page is watched for six seconds
  // before its absence counts.
  await wait(6000)
  expect(customer.text()).not.toContain('当前拼团已满')
})

describe('who follows the link to a group', () => {
  // Each row has a group, the account that looks at it, and then the texts to be seen. The rest
  // parameter gathers the texts, so a row may have more of them.
  it.each([
    ['g1', me.as, '仅剩1个名额，距离结束还剩', '和周末一起拼'],
    ['full', me.as, '拼团已满', '重新开团'],
    ['failed', me.as, '人数不足，拼团失败', '以下团可直接参与'],
    ['void', me.as, '该团已失效，请重新参团', '原价购买'],
    ['own', '13800000005', '恭喜你，拼团成功', '查看物流信息'],
    ['nobody\'s', me.as, '该团不存在', '返回首页'],
  ])('of “%s” sees how it stands', async (clubGroupId, as, ...texts) => {
    const customer = await openApp(INVITATION, { ...me, as, query: { clubGroupId } })
    for (const text of texts) await customer.sees(text)
  })

  it('joins it', async () => {
    // The two group ids differ on purpose. The scene decodes to clubGroupId=g1, and the order line
    // below shows that it wins over the plain parameter.
    const customer = await openApp(INVITATION, { ...me, query: { clubGroupId: 'full', scene: 'clubGroupId%3Dg1' } })
    await customer.taps('和周末一起拼')
    await customer.comesTo(GOODS)
    await customer.taps('下一步')
    await customer.comesTo(CHECKOUT)
    expect(line()).toMatchObject({ clubGroupId: 'g1', ladderId: 550, openGroup: 2, salePrice: 5271 })

    // another member takes the last place
    await customer.sees('应付：￥52.71')
    // The place goes after the checkout has shown the joiner's price but before the payment, so
    // the customer ends up opening a group of his own.
    await joins('13800000004', 'g1')
    await customer.taps('立即支付')
    await customer.comesTo(GROUP)
    await customer.sees('当前拼团已满，你已自动成为新团长')
    await customer.taps('知道了')
    await customer.sees('还差2人成团')
  })

  it('joins another one of the same goods too, though the answer for the first was lost', async () => {
    // Stops at the tap on pay, because the two calls end differently: one in a failed request, the
    // other in a question about ordering again.
    const joinsFriend = async (clubGroupId: unknown) => {
      await shell.relaunch(INVITATION, { clubGroupId: String(clubGroupId) })
      await customer.taps('和周末一起拼')
      await customer.taps('下一步')
      await customer.sees('应付：￥52.71')
      await customer.taps('立即支付')
    }
    const customer = await openApp('pages/index/index/index', me)
    await joins('13800000004')
    const { clubGroupId } = allOrders()[0]!.mall!
    // The order is carried out but its answer is lost, and the lookup after it fails too. The app
    // can't know whether the first order exists, so the next one has to ask.
    control.next('/corvel/mallOrder/v2/create', { done: 'none' })
    control.next('/corvel/mallOrder/queryInfo', 'none')
    await joinsFriend('g1')
    await customer.sees('请求失败')
    await joinsFriend(clubGroupId)
    await customer.taps('再下一单')
    await customer.comesTo(GROUP)
    // Both orders exist, the newest first: the lost answer had not kept the order for g1 from
    // being made.
    expect(allOrders().slice(0, 2).map(({ mall }) => mall!.clubGroupId)).toEqual([clubGroupId, 'g1'])
  })

  it('is led on from one that has failed to another, where there is still a place', async () => {
    const customer = await openApp(INVITATION, { ...me, query: { clubGroupId: 'failed' } })
    await customer.sees('周末')
    // Fills g1 after the page has listed it, so the tap below is made on a place that has just
    // gone.
    await joins('13800000004', 'g1')
    await customer.taps('去拼团：周末')
    await customer.sees('来晚啦，该团已满或已结束')
    await customer.seesNo('周末')

    // only one choice in the group, so the checkout opens directly
    const goods = { goodsList: [{ goodId: 7008 }], goodSkuList: [{ id: 1 }] }
    control.next(LOOK, { code: 200, message: '', data: { clubTogetherDetail: goods } })
    await customer.taps('去拼团：常来来')
    await customer.comesTo(GOODS)
    await customer.sees('购买数量')
    await customer.taps('下一步')
    await customer.comesTo(CHECKOUT)
    expect(line()).toMatchObject({ openGroup: 2, ladderId: 551 })
  })

  it('comes to his own order, and back', async () => {
    const customer = await openApp(INVITATION, { ...me, as: '13800000005', query: { clubGroupId: 'own' } })
    await customer.taps('点击查看订单详情')
    await customer.comesTo(ORDER)
    // Must be read before going back, while the order page is still on top.
    expect(shell.storage.get('clubTogetherClick')).toBe(true)
    await shell.back()
    await customer.comesTo(INVITATION)
  })
})

describe('the page of a goods', () => {
  it('offers its group also to who can\'t have its discount', async () => {
    const customer = await openApp(GOODS, { ...me, query: { g: 7008 } })
    await customer.sees('开团价')
    const { goods } = (shell.pages().at(-1)!.page as GoodsDetail).purchase
    // Gives every variant a discount for rank 9, directly in the data of the open page, so that
    // the member sees a discount he isn't entitled to.
    for (const variant of goods!.goodsSkuInfoList!) variant.timeLimitDiscountMallVOList = [{ id: 1, startTime: '', vipRank: '9' }]
    // The group price was already on the page, so the check needs time for the changed data to be
    // drawn.
    await wait(100)
    expect(customer.text()).toContain('开团价')
  })

  it('opens a group in the size that was chosen, for another variant too, or in the first that can be had', async () => {
    const customer = await openApp(GOODS, { ...me, query: { g: 7008 } })
    await customer.taps('开团价')
    await customer.taps('¥46.72/5人团')
    // The variant is changed after the size. The line must still carry ladder 551 for five people,
    // now with the new variant.
    await customer.taps('24盒')
    await customer.taps('下一步')
    await customer.comesTo(CHECKOUT)
    expect(line()).toMatchObject({ ladderId: 551, skuName: '24盒；纯牛奶' })

    await shell.relaunch(GOODS, { g: 7008 })
    await customer.sees('开团价')
    const { purchase } = shell.pages().at(-1)!.page as GoodsDetail
    // Empties the stock of all groups of three before the sheet opens. The first size still to be
    // had is then the one for five, ladder 551.
    for (const entry of purchase.group!.goodSkuList!) {
      if (entry.number === 3) entry.stock = 0
    }
    await customer.taps('开团价')
    await customer.taps('下一步')
    await customer.comesTo(CHECKOUT)
    expect(line()).toMatchObject({ ladderId: 551 })
  })

  it('lets somebody join a group, or still open his own', async () => {
    const customer = await openApp(GOODS, { ...me, query: { g: 7008 } })
    await customer.taps('去凑团：周末')
    await customer.sees('购买数量')
    // The size of an existing group is fixed, so who joins is asked only for variant and quantity;
    // the choice of size returns when he opens his own.
    expect(customer.text()).not.toContain('拼团人数')
    await customer.taps('关闭')
    await customer.taps('开团价')
    await customer.sees('拼团人数')
    await customer.taps('关闭')
    await customer.taps('去凑团：周末')
    await customer.taps('下一步')
    await customer.comesTo(CHECKOUT)
    // Opening the other sheet in between must leave nothing behind: the line names g1 and the
    // joiner's price, not a new group.
    expect(line()).toMatchObject({ clubGroupId: 'g1', openGroup: 2, salePrice: 5271 })
  })

  it('leads straight to the checkout where there is nothing to choose', async () => {
    const customer = await openApp('pages/index/index/index', me)
    const goods = goodsFor(findGoods(7008)!)
    // Setting the length to 1 cuts off all but the first choice, so there is nothing to ask before
    // the checkout.
    goods.clubTogetherMallDetail!.goodSkuList!.length = 1
    control.next('/corvel/mall/mallGoodsDetail/getGoodsById', { code: 200, message: '', data: goods })
    await shell.open(GOODS, { g: 7008 })
    await customer.taps('去凑团：周末')
    await customer.comesTo(CHECKOUT)
    expect(line()).toMatchObject({ clubGroupId: 'g1', ladderId: 550 })
  })

  it('is sold alone once its group sale has ended, also in a sheet that was open', async () => {
    const customer = await openApp(GOODS, { ...me, query: { g: 7008 } })
    await customer.taps('开团价')
    await customer.sees('拼团人数')
    // Another page is laid over the goods and closed again, so that the goods are loaded anew
    // while the sheet stays open.
    await shell.open('packageMy/pages/privacy-setting/privacy-setting')
    const goods = { ...goodsFor(findGoods(7008)!), clubTogetherMallDetail: null }
    control.next('/corvel/mall/mallGoodsDetail/getGoodsById', { code: 200, message: '', data: goods }, 2)
    await shell.back()
    await customer.seesNo('拼团')
    await customer.sees('购买数量')
    // With the group gone its price is gone too; the sheet must fall back to the price of the
    // variant instead of showing zero.
    expect(customer.text()).not.toContain('￥0.00')
    await customer.taps('立即购买')
    await customer.comesTo(CHECKOUT)
    expect(line()).toMatchObject({ salePrice: goods.goodsSkuInfoList![0]!.price })
  })

  it('shows who is already in a group that group', async () => {
    const customer = await openApp(GOODS, { ...me, as: '13800000005', query: { g: 7008 } })
    await customer.taps('去凑团：常来来')
    await customer.comesTo(GROUP)
    // Four missing besides the member himself means that this is a group of five.
    await customer.sees('还差4人成团')
  })
})
