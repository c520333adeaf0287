import assert from 'node:assert/strict'
import { describe, it } from 'vitest'
import { ask, sandbox, walk } from './customer.mjs'

const MEMBER = '13800000001'
const phone = { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' }, simNumber: MEMBER }

const orders = async () => (await ask(MEMBER, '/corvel/mallOrder/queryInfo', { pageNum: 1, pageSize: 50, orderType: 2 })).list

/** Somebody chooses a goods in the mall, signs in for it, and puts it into the cart. */
async function fillCart(customer, before) {
  await customer.taps('积分商城')
  await before('/corvel/mall/mallGoodsDetail/getGoodsById')
  await customer.taps(/^帆布包$/)
  await customer.insists(/^(?:重新加载|下一步)$/, '曙光路122号')
  await customer.insists('加入购物车', '颜色')
  await customer.taps('草莓粉')
  await customer.insists(/^确定$/, '本机号码一键登录')
  await customer.taps('本机号码一键登录')
  await before('/corvel/mall/mallCarts/addToCarts')
  await customer.insists(/^(?:确定|加入购物车)$/, '加入购物车成功')
}

async function goToCheckout(customer, before) {
  await before('/corvel/mall/mallCarts/getUserCarts')
  await customer.taps(/^购物车/)
  await customer.insists(/^(?:重新加载|快递商品.*)$/, '草莓粉')
  await customer.taps('全选')
  await before('/corvel/mall/mallGoodsDetail/checkStockAndUpDownStatus')
  await before('/corvel/mallOrder/preCreate')
  await customer.insists(/^结算$/, '应付')
  if (!await customer.sees('12.5元券可用', 3000).then(() => true, () => false)) await customer.insists('重新计算', '12.5元券可用')
}

async function pay(customer, before) {
  await customer.taps('12.5元券可用')
  await customer.taps('会员商城满50减12.5元券')
  await customer.taps('确 定')
  await customer.sees('-12.50元')
  await customer.taps(/^支付宝/)
  await before('/corvel/mallOrder/v2/create')
  await customer.insists('立即支付', '确认付款')
  await customer.taps('确认付款')
  await customer.comesTo('packageMall/pages/orderDetail/orderDetail')
  await customer.sees('等待快递发货')
}

async function askForRefund(customer, before) {
  await customer.taps('详细信息')
  await customer.sees('快递员已取件')
  await customer.taps('我知道了')
  await before('/corvel/mallOrder/findRefundInfoByOrderNo')
  await before('/corvel/mallOrder/createReturnApply')
  await customer.insists('申请退款', '退款原因：')
  await customer.insists('退款原因：', '不想要了')
  await customer.taps('不想要了')
  await customer.insists('提交', '售后中')
}

/** From the mall tab to the money of one line that comes back; `before` hears which request comes next. */
async function road(before) {
  await sandbox('reset')
  const known = (await orders()).length
  await walk('', async customer => {
    await fillCart(customer, before)
    await goToCheckout(customer, before)
    await pay(customer, before)
    const [{ orderNo, orderStatus, realTotalMoney }, ...others] = await orders()
    assert.deepEqual([orderStatus, realTotalMoney, others.length], [1, 7150, known])
    await sandbox('ship', { orderNo })
    await sandbox('ship', { orderNo })
    await customer.sees('城际速递')
    await askForRefund(customer, before)
    await sandbox('refund', { orderNo })
    await customer.sees('售后完成')
    assert.equal((await orders()).length, known + 1)
  }, phone)
}

describe('a bag from the mall', () => {
  it('is ordered, paid, followed, and one of two given back', () => road(async () => {}), 90000)

  it('is so too with a back end that fails once at every step', () =>
    road(path => sandbox('next', { path, end: { code: 500, message: '系统繁忙，请稍后重试' } })), 150000)
})
