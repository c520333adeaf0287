import { control } from '@sandbox/control'
import { findOrder } from '@sandbox/orders/order'
import { expect, it } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon } from './app'

const MENU = 'packageOrder/pages/goodsList/goodsList'
const SET_MEAL = 'packageOrder/pages/groupGoodsDetail/groupGoodsDetail'

startAtNoon()

it('is put together, priced with each choice, ordered and charged as it was shown', async () => {
  const customer = await openApp(MENU, { as: '13800000001', query: { shopSn: '310038883' }, stored: { orderType: '1' } })
  await customer.taps('超值套餐')
  await customer.taps('双人下午茶')
  await customer.sees('套餐已包含 葡式蛋挞x1')
  await customer.taps('加入购物车')
  await customer.sees('请选择2件商品')
  await customer.taps('招牌鲜奶茶')
  await customer.taps('茉莉鲜奶绿')
  await customer.taps('桂花乌龙鲜奶')
  await customer.sees('最多选择2件')
  await customer.sees('选择未完成，优惠计算中')
  await customer.taps('加入购物车')
  await customer.sees('请选择商品规格')

  for (const [size, sweet] of [['大杯', '半糖'], ['中杯', '标准糖']]) {
    // opens the part whose options are still missing
    document.querySelector<HTMLElement>('.row .open')!.click()
    await customer.taps(size!)
    await customer.taps('关闭')
    await customer.sees('请选择温度、甜度')
    await customer.taps('热')
    await customer.taps(sweet!)
    await customer.taps('选好了')
    await customer.seesNo('选好了')
  }
  // 85 % of 18 + 16 + 6
  await customer.sees('￥34.00￥40.00')
  await customer.sees('招牌鲜奶茶（大杯/热）（半糖）')
  await customer.taps('加入购物车')
  await customer.comesTo(MENU)
  await customer.sees('选规格1')
  await customer.sees('预计到手 ￥34')

  await customer.taps('去结算')
  await customer.comesTo('packageOrder/pages/orderSubmit/orderSubmit')
  await customer.sees('34.00')
  await customer.taps('详情')
  await customer.sees('招牌鲜奶茶(大杯|热 半糖)')
  await customer.taps('确认')
  await customer.taps('立即下单')
  await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
  await customer.taps('详情')
  await customer.sees('招牌鲜奶茶(大杯/热 半糖)')
  const order = findOrder(shell.pages().at(-1)!.query.orderNo)
  expect(order).toMatchObject({ realTotalMoney: 3400, takes: [{ sku: 20105 }, { sku: 20302 }, { sku: 40200 }] })
})

it('keeps to the stock that its parts share with the rest of the cart', async () => {
  const customer = await openApp(MENU, { query: { shopSn: '310038883' } })
  // two different ones
  await customer.taps('现烤烘焙')
  await customer.taps('添加北海道牛奶卷')
  for (const end of [MENU, SET_MEAL]) {
    await customer.taps('超值套餐')
    await customer.taps('元气早餐套餐')
    await customer.taps('北海道牛奶卷')
    await customer.sees('￥21.00￥26.80')
    await customer.taps('加入购物车')
    await customer.comesTo(end)
  }
  await customer.sees('商品库存不足、无法继续添加商品')
  await customer.taps('返回')
  await customer.taps('购物车，2件')
  await customer.taps('增加元气早餐套餐')
  await customer.sees('商品库存不足、无法继续添加商品')
  await customer.taps('详情')
  await customer.sees('今日鲜牛奶 260mlx1 北海道牛奶卷x1')
})

it('leads back to the menu when it can\'t be had, which says why', async () => {
  const customer = await openApp(MENU, { query: { shopSn: '310038883' } })
  control.next('/corvel/goods/goodsGroup/get', { code: 500, message: '套餐已下架' })
  await customer.taps('超值套餐')
  await customer.taps('拿铁早餐')
  await customer.sees('套餐已下架')
  expect(customer.at()).toBe(MENU)
})

it('belongs to a menu, which a link alone doesn\'t open', async () => {
  const customer = await openApp(SET_MEAL, { query: { groupId: 901, shopSn: '310038883' } })
  await customer.comesTo(MENU)
  await customer.sees('新鲜牛奶')
})
