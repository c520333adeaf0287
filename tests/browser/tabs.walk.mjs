/*
 * Goes from the start page to the mall, the orders and the customer's own page and home again, by
 * taps alone, checking each of them with `isForAll` on the way.
 */
import { it } from 'vitest'
import { walk } from './customer.mjs'

it('leads through the four tabs', () => walk('', async customer => {
  await customer.sees('到店自取')
  await customer.isForAll()
  await customer.taps('积分商城')
  await customer.comesTo('packageMall/pages/diyPage/diyPage')
  await customer.sees('帆布包')
  await customer.isForAll()
  await customer.taps('返回')
  await customer.taps(/^订单$/)
  await customer.comesTo('pages/order/orderList/orderListApp')
  await customer.isForAll()
  await customer.taps(/^我的$/)
  await customer.comesTo('pages/my/my-index/my-index')
  await customer.isForAll()
  await customer.taps(/^首页$/)
  await customer.sees('到店自取')
}))
