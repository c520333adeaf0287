import assert from 'node:assert/strict'
import { it } from 'vitest'
import { sandbox, walk } from './customer.mjs'

const orderNo = 'mm88830012'

it('keeps the rider in sight while he comes nearer', () => walk('pages/order/orderList/orderListApp', async customer => {
  const { page } = customer
  await customer.taps('登录查看订单')
  await customer.taps('本机号码一键登录')
  await customer.sees('立即支付')
  await page.evaluate(orderNo => {
    // so that the hint for the first visit shows
    localStorage.removeItem('app:animationShow')
    location.hash = `/packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp?orderNo=${orderNo}`
  }, orderNo)
  // a tap on the hint closes it, and doesn't reach the map
  await customer.taps('上下滑动')
  const rider = page.locator('.map-callout').last()
  await rider.getByText('距离商家600m').waitFor()
  await sandbox('order', { orderNo, orderStatus: 2, deliverStatus: 4 })
  await rider.getByText('骑手已到店').waitFor()
  // the map moves to the rider
  await page.waitForTimeout(1000)
  const { x, width } = await rider.boundingBox()
  assert.ok(x >= 0 && x + width <= 390, `he is at ${x}`)
}, { simNumber: '13800000005' }))
