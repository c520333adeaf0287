import { findMember } from '@sandbox/accounts'
import { addressOf } from '@sandbox/accounts/addresses'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { book } from '@sandbox/ledger'
import { allOrders } from '@sandbox/orders/order'
import { describe, expect, it } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

const CHECKOUT = 'packageMall/pages/submitOrder/submitOrder'
const DETAIL = 'packageMall/pages/orderDetail/orderDetail'
const CREATE = '/corvel/mallOrder/v2/create'
const MEMBER = '13800000001'

startAtNoon()

const HOME = { id: 11, name: '林小满', mobile: MEMBER, estate: '黄龙时代广场', address: 'A座301', shopCode: '310038883', shopName: 'Brenvo鲜奶吧(曙光路店)' }

/** The query of the checkout for a subscription: some bottles a day for a week, delivered or collected. */
async function chosen(isDelivery: 0 | 1, deliveryNum = 2) {
  const { java_token: token } = control.login(MEMBER)
  const choice = {
    activityId: 81,
    goodsId: 7018,
    skuId: 701800,
    deliveryType: isDelivery,
    shopCode: HOME.shopCode,
    deliveryRule: 'EVERY_DAY',
    cycle: 7,
    deliveryNum,
    deliveryTimeMode: 1,
    needSave: true,
  }
  const answer = await backEnd.request('/corvel/zqg/activity/info/calculatePurchaseNum', { method: 'POST', headers: { token }, body: JSON.stringify(choice) })
  const { data: { purchaseNum, zqgOrderNo } } = await answer.json() as any
  const line = {
    goodsId: 7018,
    goodsName: '每日鲜牛奶 周期购',
    goodsType: 1,
    quantity: purchaseNum,
    salePrice: 880,
    skuCode: 'M701800',
    storeCode: isDelivery ? HOME.shopCode : '8883',
    storeName: HOME.shopName,
    activityId: '',
    activityType: '',
    deliveryAddressId: HOME.id,
  }
  return { data: encodeURIComponent(JSON.stringify([line])), addrInfo: encodeURIComponent(JSON.stringify(HOME)), isDelivery, zqg: zqgOrderNo }
}

async function checkOut(isDelivery: 0 | 1, deliveryNum?: number) {
  const customer = await openApp('pages/index/index/index', { as: MEMBER })
  // choices that another order has left
  shell.storage.setAll({ deliveryAddress: JSON.stringify({ ...HOME, id: 12 }), orderChooseStore: '3111' })
  await shell.open(CHECKOUT, await chosen(isDelivery, deliveryNum))
  await customer.sees('应付：￥')
  return customer
}

const placed = () => allOrders().filter(({ memberId, mall }) => memberId === findMember(MEMBER)!.id && mall?.zqgOrderNo)

describe('a subscription at the checkout', () => {
  it('is brought to the address that it was chosen for', async () => {
    const customer = await checkOut(1)
    for (const text of ['黄龙时代广场', '每次配送： 2瓶 总瓶数： 14瓶', '晨配（清晨7:00前）', '曙光路店', '应付：￥123.20']) await customer.sees(text)
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    await customer.sees('开始配送')
    expect(placed()).toMatchObject([{ orderStatus: 20, orderType: 3, payType: 1, realTotalMoney: 12320, shopCode: '8883', addressEstate: '黄龙时代广场' }])
  })

  it('is brought to another address by the store that serves that one', async () => {
    const customer = await checkOut(1)
    await customer.taps('配送地址')
    await customer.sees('以下地址超出配送范围')
    await customer.taps('绍兴鲁迅故里')
    await customer.taps('浙江大学玉泉校区')
    await customer.sees('是否继续？')
    await customer.taps('确认')
    await customer.comesTo(CHECKOUT)
    await customer.sees('配送门店： Brenvo鲜奶吧(黄龙时代店)')
    await wait(100)
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ shopCode: '3111', addressEstate: '浙江大学玉泉校区' }])
  })

  it('follows an address that has moved meanwhile to the store that serves it now', async () => {
    const customer = await checkOut(1)
    await customer.taps('配送地址')
    await customer.sees('以下地址超出配送范围')
    Object.assign(addressOf(findMember(MEMBER)!, HOME.id)!, { longitude: 120.12385, latitude: 30.26372 })
    await shell.back()
    await customer.sees('配送门店： Brenvo鲜奶吧(黄龙时代店)')
  })

  it.each([
    ['微信支付', 2],
    ['支付宝支付', 3],
  ])('is collected, paid by %s', async (way, payType) => {
    const customer = await checkOut(0)
    await customer.sees('提货方式： 每天')
    await customer.taps(way)
    await wait(100)
    await customer.taps('立即支付')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    await customer.sees('开始自提')
    expect(placed()).toMatchObject([{ orderStatus: 20, orderType: 1, payType, shopCode: '8883' }])
    await shell.relaunch('pages/order/orderList/orderListApp')
    await customer.sees('每日鲜牛奶 周期购')
    expect(customer.text()).not.toContain('核销码')
  })

  it('is paid by a card and an app together, or by a recharge', async () => {
    const customer = await checkOut(0)
    await customer.taps('联谊卡支付')
    await customer.sees('余额不足，支持组合支付')
    await customer.taps('支付宝支付')
    await customer.sees('联谊卡￥112.00 + 支付宝￥11.20')
    await wait(100)
    // the friendship card is used at a till meanwhile
    book(findMember(MEMBER)!, 'card:668800000001', -1000, 'order')
    await customer.taps('立即支付')
    await customer.sees('请确认金额和支付方式')
    await customer.sees('联谊卡￥102.00 + 支付宝￥21.20')
    await customer.taps('立即支付')
    await customer.taps('确认付款')
    await wait(4000)
    await customer.comesTo(DETAIL)
    expect(placed()).toMatchObject([{ orderStatus: 20, payType: 12 }])

    const poorer = await checkOut(0, 5)
    await poorer.taps('充值并支付')
    await wait(100)
    await poorer.taps('立即支付')
    await poorer.sees('¥40.00')
    await poorer.taps('确认付款')
    await wait(4000)
    await poorer.comesTo(DETAIL)
    expect(placed().filter(({ productOrderNo }) => !productOrderNo)).toMatchObject([{ orderStatus: 20, payType: 1, realTotalMoney: 30800 }])
  })

  it('is ordered once, though the answer was lost, and no second time for the same plan', async () => {
    const customer = await checkOut(1)
    const query = shell.pages().at(-1)!.query
    control.next(CREATE, { done: 'none' })
    await customer.taps('立即支付')
    await customer.comesTo(DETAIL)
    await shell.relaunch(CHECKOUT, query)
    await customer.sees('应付：￥123.20')
    await customer.taps('立即支付')
    await customer.sees('该订奶计划已下单')
    expect(placed()).toHaveLength(1)
  })

  it('waits for its plan, and for a store that has so many bottles', async () => {
    const customer = await openApp('pages/index/index/index', { as: MEMBER })
    const query = await chosen(1, 99)
    control.next('/corvel/zqg/activity/info/planDetail*', { code: 500, message: '系统繁忙' })
    await shell.open(CHECKOUT, query)
    await customer.sees('系统繁忙')
    await customer.taps('重新计算')
    await customer.sees('总瓶数： 693瓶')
    await customer.taps('支付宝支付')
    await wait(100)
    await customer.taps('立即支付')
    await customer.sees('当前门店今日库存不足')
    expect(placed()).toEqual([])
  })
})
