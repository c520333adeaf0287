/*
 * Walks a new customer to a first order, and then repeats the way with a cancelled payment, lost
 * requests and a failing back end. `road` starts the app on a new phone and hands the customer to
 * the story. The steps `findStore`, `fillCart`, `goToCheckout` and `placeOrder` have to run in
 * this order, because each begins where the one before has ended. Whether an order exists is asked
 * from the back end with `ordersOf`, not read from the screen. The last test starts at the menu as
 * a known customer and checks where hasty taps land.
 */
import assert from 'node:assert/strict'
import { describe, it } from 'vitest'
import { ask, line, sandbox, walk } from './customer.mjs'

/**
 * Nothing is agreed to or allowed yet, so the app has to ask for it on the way. The number is the
 * one whose orders the stories count.
 */
const newPhone = {
  privacyAgreed: false,
  permissions: { location: 'ask', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' },
  simNumber: '13800000002',
}

/** The first start of the app on a new phone. */
async function road(story) {
  await walk('', async customer => {
    await customer.taps('同意并继续')
    await customer.sees('到店自取')
    await story(customer)
  }, newPhone)
}

/**
 * Reads a single page of 50, so a comparison such as `known + 1` holds only for customers with
 * fewer orders than that.
 */
const ordersOf = async mobile => (await ask(mobile, '/corvel/mallOrder/queryInfo', { pageNum: 1, pageSize: 50, orderType: 0 })).list.length

async function findStore(customer, located) {
  await customer.taps('到店自取')
  if (located) {
    await customer.insists('下一步', /^允许$/)
    await customer.insists(/^允许$/, /曙光路18号/)
  } else {
    await customer.taps('暂不开启')
    await customer.taps('搜索门店')
    await customer.page.getByRole('searchbox').or(customer.page.getByRole('textbox')).last().fill('曙光')
    await customer.page.keyboard.press('Enter')
  }
  // the menu also shows the store's name, which opens the list of stores there
  await customer.insists(/曙光路18号/, '搜索商品')
}

/** `look`: called at each page and sheet on the way */
async function fillCart(customer, look = () => {}) {
  await customer.insists(/^添加今日鲜牛奶/, /^增加今日鲜牛奶/)
  await customer.taps(/^增加今日鲜牛奶/)
  await customer.taps(/^鲜奶茶$/)
  await look()
  await customer.insists(/^招牌鲜奶茶$/, '加入购物车')
  await look()
  await customer.taps('大杯')
  await customer.taps('半糖')
  await customer.taps('加入购物车')
  await customer.sees('购物车，3件')
}

/** Goes to the checkout and signs in with the phone's number. */
async function goToCheckout(customer) {
  await customer.insists('去结算', '本机号码一键登录')
  await customer.taps('本机号码一键登录')
  await customer.insists('去结算', '应付')
}

/**
 * Expects the sum of the three items from `fillCart`; whoever changes the cart has to change it
 * here too.
 */
async function placeOrder(customer) {
  await customer.sees(/￥\s*31\.20/)
  await customer.taps(/^支付宝/)
  await customer.insists('立即下单', '确认付款')
}

describe('a first breakfast', () => {
  it('from the first start to the collected order', () => road(async customer => {
    const look = () => customer.isForAll()
    await findStore(customer, true)
    await fillCart(customer, look)
    await customer.taps(/^购物车/)
    await customer.sees('清空购物车')
    await look()
    await goToCheckout(customer)
    await look()
    await customer.taps(/张可用$/)
    await customer.sees('卡/券')
    await look()
    await customer.taps('关闭')
    await placeOrder(customer)
    await customer.taps('确认付款')
    await customer.sees('支付成功')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    await look()
    // Moves the sandbox's clock on, so that the order gets ready without the test waiting for it
    // in real time.
    await sandbox('clock', { advance: 7000 })
    await sandbox('clock', { advance: 15000 })
    await customer.sees('待取餐')
    await customer.insists('确认取餐', '确认取到餐品了吗？')
    await customer.taps(/^确认取餐$/)
    await customer.sees('订单已完成')
    await customer.taps('返回')
    await customer.comesTo('pages/order/orderList/orderListApp')
    await customer.sees('已完成')
  }))

  it('without a position, and with a payment that is cancelled first', () => road(async customer => {
    await findStore(customer, false)
    await fillCart(customer)
    await goToCheckout(customer)
    await placeOrder(customer)
    // the notice is gone after two seconds
    await Promise.all([customer.shown('支付失败').waitFor(), customer.taps('取消付款')])
    await customer.insists('立即支付', '确认付款')
    await customer.taps('确认付款')
    await customer.sees('等待门店接单')
    assert.equal(await ordersOf('13800000002'), 1)
  }))

  it('on a line that loses the first request for every file, without a restart', () => road(async customer => {
    // A reload would wipe this mark from the window, so finding it at the end proves that the app
    // got over the losses while running.
    await customer.page.evaluate(() => { window.sameRun = true })
    // Set only once the first page is there, so the start itself isn't disturbed. The set collects
    // what was lost.
    const lost = line.lost = new Set()
    await findStore(customer, true)
    await fillCart(customer)
    await goToCheckout(customer)
    await placeOrder(customer)
    await customer.taps('确认付款')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    await customer.sees('等待门店接单')
    // Without this the test would also pass if hardly anything had been lost.
    assert.ok(lost.size > 9)
    assert.ok(await customer.page.evaluate('window.sameRun'))
  }))

  it('with a back end that fails once at every step', () => road(async customer => {
    const fails = (path, message = '系统繁忙，请稍后重试') => sandbox('next', { path, end: { code: 500, message } })
    await fails('/corvel/store/queryNearlyStore')
    await customer.taps('到店自取')
    await customer.taps('下一步')
    await customer.taps(/^允许$/)
    await customer.insists('重新加载', /曙光路店/)
    await fails('/corvel/goods/getGoodsCategoryByShopCode/V2')
    await customer.taps(/曙光路店/)
    await customer.insists('重新加载', '搜索商品')
    await fails('/corvel/goods/getSkuInfoAndSpecDataByGoodsId')
    await fillCart(customer)
    await fails('/corvel/user/registerAutoLogin')
    await customer.insists('去结算', '本机号码一键登录')
    await customer.taps('本机号码一键登录')
    await customer.sees('系统繁忙')
    await goToCheckout(customer).catch(async () => { await customer.taps('去结算') })
    // whether the order exists after a vague failure is tested elsewhere
    await fails('/corvel/order/create', '下单失败')
    await placeOrder(customer)
    await customer.taps('确认付款')
    await customer.sees('支付成功')
    // The first try to create the order was refused and `placeOrder` tapped again, which must
    // leave one order and not two.
    assert.equal(await ordersOf('13800000002'), 1)
  }))
})

it('orders nothing for a customer who taps on because the checkout is slow to come', () => walk('packageOrder/pages/goodsList/goodsList?shopSn=310038883', async customer => {
  const { page } = customer
  // Later counts are compared with this one, as this customer may have ordered before.
  const known = await ordersOf('13800000001')
  await customer.taps(/^添加今日鲜牛奶/)
  await customer.sees(/^增加今日鲜牛奶/)
  // only goes on between the taps, however busy the machine is
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000))
  // Gives a point and not an element, so that later taps hit the same spot whatever lies there by
  // then. Tapping by text would wait for the right button and hide the mistake this test looks
  // for.
  const middleOf = async text => {
    const { x, y, width, height } = await customer.shown(text).boundingBox()
    return [x + width / 2, y + height / 2]
  }
  const tapsOn = async (place, times) => {
    for (let tap = 0; tap < times; tap++) {
      await page.touchscreen.tap(...place)
      await customer.pass(300)
    }
  }
  // One from the first tap and five from these make the 6 in the cart's label.
  await tapsOn(await middleOf(/^增加今日鲜牛奶/), 5)
  await customer.sees('购物车，6件')
  // Keeps tapping for 12 × 300 ms, so that some taps can still fall on the checkout once it has
  // replaced the menu.
  await tapsOn(await middleOf('去结算'), 12)
  await customer.sees('应付')
  await customer.pass(1000)

  // the button of the sheet lies over the one that orders
  const order = await middleOf('立即下单')
  await customer.taps(/券可用/)
  // Holds the element itself, because its states are awaited below, even after it is hidden and
  // can't be found by its visible text.
  const confirm = await customer.shown('确 定').elementHandle()
  await customer.pass(1000)
  await confirm.waitForElementState('stable')
  await tapsOn(order, 1)
  await confirm.waitForElementState('hidden')
  // however often he taps, the page counts again a second after the sheet
  await tapsOn(order, 3)
  assert.equal(await ordersOf('13800000001'), known)
  // The three taps before came 300, 600 and 900 ms after the one that closed the sheet. This one
  // comes at 1200 ms, past the second, and is the first to order.
  await tapsOn(order, 1)
  await customer.sees('等待门店接单')
  assert.equal(await ordersOf('13800000001'), known + 1)
}, { as: '13800000001' }))
