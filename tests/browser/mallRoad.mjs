/*
 * Plays one purchase in the mall from the goods to the refund, shared by tests that differ only in
 * how requests fail. `road` calls the steps in a fixed order, as each starts on the screen where
 * the last one ended. Without trouble it checks the screens for accessibility; with trouble the
 * steps rely on `insists` to repeat taps.
 */
import assert from 'node:assert/strict'
import { ask, sandbox, walk } from './customer.mjs'

const MEMBER = '13800000001'
const phone = { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' }, simNumber: MEMBER }

/**
 * Gets at most 50 orders, so the counts in `road` hold only below that.
 */
const orders = async () => (await ask(MEMBER, '/corvel/mallOrder/queryInfo', { pageNum: 1, pageSize: 50, orderType: 2 })).list

/** Chooses a mall goods, signs in for it and adds it to the cart. */
async function fillCart(customer, look) {
  await customer.insists('积分商城', /^帆布包$/)
  await customer.insists(/^帆布包$/, '下一步')
  await customer.taps('下一步')
  await look()
  await customer.insists('加入购物车', '颜色')
  await look()
  await customer.taps('草莓粉')
  await customer.insists(/^确定$/, '本机号码一键登录')
  await customer.taps('本机号码一键登录')
  // A failed step may leave the customer at any of these three buttons, so whichever is shown gets
  // the tap.
  await customer.insists(/^(?:本机号码一键登录|确定|加入购物车)$/, '加入购物车成功')
}

async function goToCheckout(customer, look) {
  await customer.insists(/^购物车/, '快递商品')
  await customer.insists('快递商品', '草莓粉')
  await look()
  await customer.taps('全选')
  // The cart may lead to an error screen first; either text shows that the checkout has opened.
  await customer.insists(/^结算$/, /12.5元券可用|重新加载/)
  await look()
}

async function pay(customer) {
  await customer.insists(/12.5元券可用|重新加载/, '会员商城满50减12.5元券')
  await customer.taps('会员商城满50减12.5元券')
  await customer.taps('确 定')
  await customer.sees('-12.50元')
  await customer.taps(/^支付宝/)
  // after a lost answer the app may ask whether to order again
  await customer.insists(/^(?:立即支付|再下一单)$/, '确认付款')
  await customer.taps('确认付款')
  await customer.comesTo('packageMall/pages/orderDetail/orderDetail')
  await customer.sees('等待快递发货')
}

async function askForRefund(customer) {
  await customer.taps('详细信息')
  await customer.sees('快递员已取件')
  await customer.taps('我知道了')
  await customer.insists('申请退款', '退款原因：')
  await customer.insists('退款原因：', '不想要了')
  await customer.taps('不想要了')
  await customer.insists('提交', '售后中')
}

/** Lets the first request to each path fail in this way. */
async function meets(customer, trouble) {
  const met = new Set()
  await customer.page.route('**/corvel/**', route => {
    const { pathname } = new URL(route.request().url())
    // Paths are compared without their query, so a second request with other parameters passes.
    if (met.has(pathname)) return route.continue()
    // Noted before the failure is played, so a repeat that comes meanwhile gets through.
    met.add(pathname)
    return trouble(route)
  })
}

/** Buys goods in the mall and gets a line refunded, while the first request to each path fails. */
export async function road(trouble) {
  const known = (await orders()).length
  await walk('', async customer => {
    if (trouble) await meets(customer, trouble)
    // Any trouble is a function and thus truthy, which skips the check.
    const look = async () => trouble || customer.isForAll()
    await fillCart(customer, look)
    await goToCheckout(customer, look)
    await pay(customer)
    const [{ orderNo, orderStatus, realTotalMoney }, ...others] = await orders()
    // Exactly one order was added, although taps were repeated.
    assert.deepEqual([orderStatus, realTotalMoney, others.length], [1, 7150, known])
    await sandbox('ship', { orderNo })
    await sandbox('ship', { orderNo })
    await customer.sees('城际速递')
    await look()
    await askForRefund(customer)
    await sandbox('refund', { orderNo })
    await customer.sees('售后完成')
    assert.equal((await orders()).length, known + 1)
  }, phone)
}
