/*
 * Plays whole customer journeys in a real browser against the previewed build, and exits with the
 * number of those that failed. Each story gets a fresh phone from `start`, goes through store,
 * cart, checkout and payment with the step functions, and ends with `close`, which also fails the
 * story if the page has thrown an error. The stories share one server, one browser and one sandbox
 * back end, so they run one after the other. An argument on the command line keeps only the
 * stories whose name contains it.
 */
import assert from 'node:assert/strict'
import process from 'node:process'
import { preview } from 'vite'
import { openBrowser, openPhone } from '../../scripts/browser.mjs'

// A customer's first breakfast, in the built app and a real browser.
const server = await preview({ preview: { port: 4199 }, logLevel: 'error' })
const address = server.resolvedUrls.local[0].replace(/\/$/, '')
const browser = await openBrowser()

const sandbox = (path, body = {}) => fetch(`${address}/sandbox/${path}`, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) })
/**
 * Asks the back end and not the screen: it logs in by number for a token, then reads the first 50
 * orders. Stories count them to prove that a second try at ordering or paying has not made a
 * second order.
 */
const orders = async mobile => {
  const { java_token: token } = await (await sandbox('login', { mobile })).json()
  const answer = await fetch(`${address}/corvel/mallOrder/queryInfo`, { method: 'POST', headers: { 'content-type': 'application/json', token }, body: JSON.stringify({ pageNum: 1, pageSize: 50, orderType: 0 }) })
  return (await answer.json()).data.list
}

class Customer {
  constructor(page) { this.page = page }

  /** What is on the screen, the topmost last. */
  shown(text) { return this.page.getByText(text).or(this.page.getByLabel(text)).filter({ visible: true }).last() }
  async sees(text, timeout = 15000) { await this.shown(text).waitFor({ timeout }) }
  async taps(text) { await this.shown(text).click({ timeout: 15000 }) }
  /**
   * Compares only the start of the hash, so a query after the route doesn't matter.
   */
  async at(route) { await this.page.waitForURL(url => url.hash.startsWith(`#/${route}`), { timeout: 15000 }) }

  /** Taps until the next thing is seen: whoever meets a failure tries again. */
  async insists(text, next) {
    // Four tries, each a tap and up to four seconds of waiting. The tap itself throws if `text`
    // isn't there within 15 seconds, so this helps only while the button stays on the screen.
    for (let tries = 0; tries < 4; tries++) {
      await this.taps(text)
      if (await this.sees(next, 4000).then(() => true, () => false)) return
    }
    throw new Error(`“${text}” never led to “${next}”`)
  }
}

/** The first start of the app on a new phone. */
async function start(phone = {}) {
  // The stories use the same phone number and two of them expect exactly one order, so this has to
  // come before the page opens.
  await sandbox('reset')
  // The spread is shallow: a `permissions` object in `phone` replaces the whole set and isn't
  // merged with it.
  const context = await openPhone(browser, { scale: 1, phone: { privacyAgreed: false, permissions: { location: 'ask', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' }, simNumber: '13800000002', ...phone } })
  const page = await context.newPage()
  const errors = []
  // Listens before the page is loaded, so that errors during the start count too.
  page.on('pageerror', error => errors.push(error))
  await page.goto(address)
  const customer = new Customer(page)
  await customer.taps('同意并继续')
  await customer.sees('到店自取')
  return { customer, close: async () => { await context.close(); assert.deepEqual(errors, []) } }
}

async function findStore(customer, located) {
  await customer.taps('到店自取')
  await customer.taps(located ? '下一步' : '暂不开启')
  if (located) {
    await customer.taps(/^允许$/)
  } else {
    await customer.taps('搜索门店')
    await customer.page.getByRole('searchbox').or(customer.page.getByRole('textbox')).last().fill('曙光')
    await customer.page.keyboard.press('Enter')
  }
  await customer.insists(/曙光路店/, '搜索商品')
}

/**
 * Puts two bottles of milk and one large milk tea with half sugar into the cart: 2 + 1 gives the 3
 * in the cart's label. The sum in `placeOrder` belongs to exactly this choice.
 */
async function fillCart(customer) {
  await customer.insists(/^添加今日鲜牛奶/, /^增加今日鲜牛奶/)
  await customer.taps(/^增加今日鲜牛奶/)
  await customer.taps(/^鲜奶茶$/)
  await customer.insists(/^招牌鲜奶茶$/, '加入购物车')
  await customer.taps('大杯')
  await customer.taps('半糖')
  await customer.taps('加入购物车')
  await customer.sees('购物车，3件')
}

/** Signs in with the number of the phone as soon as the checkout asks for it. */
async function goToCheckout(customer) {
  await customer.insists('去结算', '本机号码一键登录')
  await customer.taps('本机号码一键登录')
  await customer.insists('去结算', '应付')
}

/**
 * Stops at the payment sheet, so that the story decides whether to pay or to cancel.
 */
async function placeOrder(customer) {
  await customer.sees(/￥\s*31\.20/)
  await customer.taps(/^支付宝/)
  await customer.insists('立即下单', '确认付款')
}

const stories = {
  'from the first start to the collected order': async function () {
    const { customer, close } = await start()
    await findStore(customer, true)
    await fillCart(customer)
    await goToCheckout(customer)
    await placeOrder(customer)
    await customer.taps('确认付款')
    await customer.sees('支付成功')
    await customer.at('packageOrder/pages/orderDetail/orderDetail')
    await sandbox('clock', { advance: 7000 })
    await sandbox('clock', { advance: 15000 })
    await customer.sees('待取餐')
    await customer.insists('确认取餐', '确认取到餐品了吗？')
    await customer.taps(/^确认取餐$/)
    await customer.sees('订单已完成')
    await customer.taps('返回')
    await customer.at('pages/order/orderList/orderListApp')
    await customer.sees('已完成')
    await close()
  },

  'without a position, and with a payment that is cancelled first': async function () {
    const { customer, close } = await start()
    await findStore(customer, false)
    await fillCart(customer)
    await goToCheckout(customer)
    await placeOrder(customer)
    await customer.taps('取消付款')
    await customer.sees('支付失败')
    await customer.insists('立即支付', '确认付款')
    await customer.taps('确认付款')
    await customer.sees('等待门店接单')
    assert.equal((await orders('13800000002')).length, 1)
    await close()
  },

  'with a back end that fails once at every step': async function () {
    const { customer, close } = await start()
    // Arms a failure for the next call of one path, so it has to stand right before the step that
    // makes this call.
    const fails = path => sandbox('next', { path, end: { code: 500, message: '系统繁忙，请稍后重试' } })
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
    // If `goToCheckout` gives up, one more tap on 去结算 stands in for it, and `placeOrder` then
    // waits for the sum.
    await goToCheckout(customer).catch(async () => { await customer.taps('去结算') })
    await fails('/corvel/order/create')
    await placeOrder(customer)
    await customer.taps('确认付款')
    await customer.sees('支付成功')
    assert.equal((await orders('13800000002')).length, 1)
    await close()
  },
}

let failed = 0
for (const [name, story] of Object.entries(stories)) {
  if (process.argv[2] && !name.includes(process.argv[2])) continue
  const started = Date.now()
  try {
    await story()
    console.log(`passed: ${name} (${((Date.now() - started) / 1000).toFixed(1)} s)`)
  } catch (error) {
    failed++
    console.log(`FAILED: ${name}\n${error.stack}`)
    // The newest context belongs to the story that failed. The picture and the text must be taken
    // before it is closed below.
    const [page] = browser.contexts().at(-1)?.pages() ?? []
    await page?.screenshot({ path: 'pictures/failed.png' })
    console.log(await page?.locator('.phone').textContent())
    for (const context of browser.contexts()) await context.close()
  }
}
await browser.close()
// Ends the process even though the preview server is still listening; 0 means that no story
// failed.
process.exit(failed)
