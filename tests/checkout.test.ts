import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { allOrders } from '@sandbox/orders/order'
import { describe, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { openApp, startAtNoon, wait } from './app'

const MENU = 'packageOrder/pages/goodsList/goodsList'
const CHECKOUT = 'packageOrder/pages/orderSubmit/orderSubmit'
const STORE = '310038883'

startAtNoon()

const DETAIL = 'packageOrder/pages/orderDetail/orderDetail'

/** What a member orders who has put these goods into the cart. */
async function checkOut(as: string | undefined, goods: string[], orderType = '1') {
  const customer = await openApp(MENU, { as, query: { shopSn: STORE }, stored: { orderType, addrIn: '2' } })
  for (const one of goods) await customer.taps(one)
  await customer.taps('去结算')
  await customer.comesTo(CHECKOUT)
  return customer
}

const placed = (mobile: string) => allOrders().filter(({ memberId, takes }) => memberId === findMember(mobile)?.id && takes.length)
describe('the checkout', () => {
  it('opens the order at the next tap when its page could not be opened, and orders nothing twice', async () => {
    const customer = await checkOut('13800000004', ['添加今日鲜牛奶 260ml'])
    const open = vi.spyOn(Page.prototype, 'open').mockRejectedValueOnce(new Error('no page'))
    await customer.sees('￥8.80')
    await customer.taps('立即下单')
    await expect.poll(() => open.mock.calls.length).toBe(1)
    await wait(3000)
    await customer.taps('立即下单')
    await customer.comesTo(DETAIL)
    expect(placed('13800000004')).toHaveLength(1)
  })

  it('pays from the balance and shows the order', async () => {
    const customer = await checkOut('13800000001', ['添加今日鲜牛奶', '增加今日鲜牛奶'])
    await customer.sees('应付：￥13.20')
    await customer.sees('尽快取餐 | 约2~8分钟')
    await customer.taps('立即下单')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    await customer.sees('等待门店接单')
    expect(findMember('13800000001')!.balance).toBe(26850 - 1320)
    expect(placed('13800000001')).toMatchObject([{ realTotalMoney: 1320, orderStatus: 1 }])
  })

  it('places one order, however often the customer taps', async () => {
    const customer = await checkOut('13800000002', ['添加今日鲜牛奶'])
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.taps('确认付款')
    await wait(1000)
    await customer.taps('立即下单').catch(() => {})
    await wait(4000)
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    expect(placed('13800000002')).toMatchObject([{ orderStatus: 1 }])
  })

  it('recharges what is missing and pays, in one go', async () => {
    const customer = await checkOut('13800000003', ['添加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶', '增加黑芝麻核桃鲜牛奶'])
    await customer.sees('应付：￥41.40')
    await customer.taps('充值并支付')
    await customer.sees('支付后账户内剩余49.99元,41.40元商品金额将从余额账户中扣除')
    await customer.taps('立即下单')
    await customer.sees('¥30.00')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    expect(findMember('13800000003')!.balance).toBe(1999 + 3000 - 4140)
    expect(placed('13800000003')).toHaveLength(1)
  })

  it('creates nothing when only a balance may pay that does not suffice', async () => {
    const customer = await checkOut('13800000003', ['鲜奶咖啡', '鲜奶拿铁', '大杯', '加入购物车', '鲜奶拿铁', '热', '加入购物车'])
    await customer.sees('应付：')
    await customer.taps('立即下单')
    await customer.sees('请先选择支付类型')
    expect(placed('13800000003')).toEqual([])
  })

  it('leads to the unpaid order instead of making a second one', async () => {
    const customer = await checkOut('13800000002', ['添加今日鲜牛奶'])
    await customer.taps('立即下单')
    await customer.taps('取消付款')
    await wait(3000)
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    await shell.open(CHECKOUT, { shopSn: STORE })
    await customer.sees('应付：￥8.80')
    await customer.taps('立即下单')
    await customer.sees('您有一笔未支付的订单')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    expect(placed('13800000002')).toHaveLength(1)
  })

  it('lets the customer go on after a refusal, an answer that never came, and a lost price', async () => {
    const customer = await checkOut('13800000002', ['添加今日鲜牛奶'])
    await customer.sees('应付：￥8.80')
    for (const end of [{ code: 500, message: '门店忙碌，请稍后' }, 'none'] as const) {
      control.next('/corvel/order/create', end)
      await customer.taps('立即下单')
      await customer.sees(typeof end === 'string' ? '请求失败' : end.message)
      await wait(2600)
    }
    await customer.taps('立即下单')
    await customer.sees('确认付款')
    expect(placed('13800000002')).toHaveLength(1)
  })

  it('books only a time that the customer has tapped', async () => {
    const customer = await checkOut('13800000001', ['添加今日鲜牛奶'])
    await customer.taps('取餐时间：')
    await customer.taps('13:00')
    await customer.sees('(今天) 13:00')
    await customer.taps('立即下单')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    expect(placed('13800000001')[0]!.deliveryTime).toMatch(/ 13:00:00$/)
  })

  it('delivers to the address chosen here, also after a look elsewhere', async () => {
    const customer = await checkOut('13800000001', ['添加今日鲜牛奶', '增加今日鲜牛奶', '添加黑芝麻核桃鲜牛奶'], '3')
    await customer.sees('A&B座=3#1室 50%折后再右转')
    await customer.taps('黄龙时代广场')
    await customer.taps('湖滨花园')
    await shell.open('packageMy/pages/my-recharge/my-recharge')
    await shell.back()
    await customer.sees('湖滨花园')
    await customer.taps('立即下单')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    expect(placed('13800000001')[0]).toMatchObject({ addressEstate: '湖滨花园', deliverMoney: 500, packingMoney: 100 })
  })

  it('takes a printed code of a goods, also from somebody unknown', async () => {
    const code = encodeURIComponent(encodeURIComponent(`https://x.example/?qrType=1&shopCode=${STORE}&goodsId=101&skuId=10100`))
    const customer = await openApp(CHECKOUT, { query: { q: code } })
    await customer.sees('今日鲜牛奶 260ml')
    await customer.sees('应付：￥8.80')
    const broken = await openApp(CHECKOUT, { query: { q: '%E0%A4%A' } })
    await broken.sees('重新计算')
  })
})
