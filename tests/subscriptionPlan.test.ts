/*
 * Follows a subscription that is already running: its plan is changed, paused or sent elsewhere,
 * and its bottles are handed out against a code. The tests act on the screen, and those that
 * change a plan read it back through the app's API, because the screen alone doesn't prove what
 * was kept. control.scan plays the till with the code read from the page. Time matters, as codes
 * are renewed every 30 seconds and the days of a plan are counted from the sandbox's clock.
 */
import { findMember } from '@sandbox/accounts'
import { addressesOf } from '@sandbox/accounts/addresses'
import { control } from '@sandbox/control'
import { findOrder } from '@sandbox/orders/order'
import { describe, expect, it } from 'vitest'
import { changePlan, planDetail } from '@/api/cycleBuy'
import { chainTime } from '@/common/date'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { openApp, startAtNoon, wait } from './app'

const HOME = 'pages/index/index/index'
const LIST = 'pages/order/orderList/orderList'
const CODE = 'packageActivity/pages/cycleBuy/verification'
const PLAN = 'packageActivity/pages/cycleBuy/cyclePlan'

/** orders with daily deliveries */
const BROUGHT = 'sc88830033'
/** the same for pick-up */
const COLLECTED = 'sc88830034'

startAtNoon()

async function openPlan(zqg: string, stored = {}) {
  const customer = await openApp(PLAN, { as: '13800000005', query: { zqg, status: 20 }, stored: { latitude: 30.2571, longitude: 120.1334, ...stored } })
  // Switches the page to editing. A save ends that state, so tests tap this again to show that the
  // save is over.
  await customer.taps('修改计划')
  return customer
}

async function kept(orderNo: string) {
  const { data } = await planDetail({ orderNo, searchAddress: true })
  return data!
}

/**
 * Counts from the sandbox's clock, so the days agree with those of the plan. The default form
 * matches `time` in the plan list, the one with 年 and 月 the days in the calendar.
 */
const later = (days: number, form = 'YYYY-MM-DD') => chainTime(control.clock.now()).add(days, 'day').format(form)

describe('the plan of a subscription', () => {
  it.each(['none', 'busy'] as const)('comes to another store with more bottles, after a refusal too, and has a pause, told or not: %s', async end => {
    const customer = await openPlan(COLLECTED)
    await customer.taps('修改')
    await customer.taps('增加数量')
    await customer.taps('确定')
    await customer.taps('修改门店')
    // Waits until the list has loaded and marked the present store, so that this mark can't come
    // after the tap on another one.
    await expect.poll(() => document.querySelector('article [aria-current=true]')?.textContent).toContain('曙光路店')
    await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
    await customer.taps('确定')
    // The refusal must keep both changes, so that the second tap on 保存计划 sends them without new
    // input.
    control.next('/corvel/zqg/sku/delivery/plan/changePlan', { code: 500, message: '系统繁忙' })
    await customer.taps('保存计划')
    await customer.sees('系统繁忙')
    await customer.taps('保存计划')
    await customer.taps('修改计划')
    expect(await kept(COLLECTED)).toMatchObject({ deliveryNum: 2, shopInfo: { shopName: 'Brenvo鲜奶吧(黄龙时代店)' } })

    await customer.taps('暂停计划')
    await customer.taps(later(2, 'YYYY年M月D日'))
    await customer.taps(later(3, 'YYYY年M月D日'))
    await customer.taps('确定')
    await customer.taps('保存计划')
    await customer.sees('内的2个提货单，暂停的提货单将顺延')
    // the answer gets lost, and the customer must not be led to pause other days as well
    control.next('/corvel/zqg/sku/delivery/plan/changePlan', { done: end })
    await customer.taps('确认配送计划')
    await customer.taps('修改计划')
    const days = (await kept(COLLECTED)).planList!.map(({ time }) => time)
    // Entry 1 is tomorrow. Days 2 and 3 are paused, so day 4 follows it. The change was made
    // although its answer got lost, and it must not be made twice.
    expect(days.slice(1, 3)).toEqual([later(1), later(4)])
  })

  it('keeps its number of bottles when none are left to come', async () => {
    const customer = await openPlan(BROUGHT)
    // Read before the answer below is prepared, since kept() would use that up. The copy then
    // differs from the real plan in `surplusNum` alone.
    const data = await kept(BROUGHT)
    await customer.sees('每次配送： 2瓶 修改')
    control.next('/corvel/zqg/activity/info/planDetail', { code: 200, message: '', data: { ...data, surplusNum: 0 } })
    await shell.relaunch(PLAN, { zqg: BROUGHT, status: 20 })
    await customer.taps('修改计划')
    await customer.sees('暂停计划')
    // The lookahead wants the 2 bottles without 修改 behind them. 暂停计划 is awaited first, so that the
    // plan is on the screen by then.
    expect(customer.text()).toMatch(/每次配送： 2瓶 (?!修改)/)
  })

  it('has another number of bottles or a pause, not both at once', async () => {
    const customer = await openPlan(COLLECTED)
    await customer.taps('修改')
    await customer.taps('增加数量')
    await customer.taps('确定')
    await customer.taps('暂停计划')
    for (const days of [2, 3]) await customer.taps(later(days, 'YYYY年M月D日'))
    await customer.taps('确定')
    await customer.taps('保存计划')
    await customer.sees('不可同时修改每日配送/自提数量订奶周期')
    expect(await kept(COLLECTED)).toMatchObject({ deliveryNum: 1 })
  })

  it('keeps the address to which it was sent elsewhere when its bottles are changed here', async () => {
    const customer = await openPlan(BROUGHT)
    const book = addressesOf(findMember('13800000005')!)
    book.push({ ...book[0]!, id: 59, name: '常妈妈', default: false })
    const { deliveryNum } = await kept(BROUGHT)
    // Sent past the open page, which still holds the old receiver. Saving the bottles there must
    // not send that one along: the plan has to end with receiver 59 and one bottle more.
    await changePlan({ orderNo: BROUGHT, deliveryNum, receiverId: 59 })
    await customer.taps('修改')
    await customer.taps('增加数量')
    await customer.taps('确定')
    control.next('/corvel/zqg/sku/delivery/plan/changePlan', { delay: 2000 })
    await customer.taps('保存计划')
    await wait(500)
    // no question about unsaved changes while they are being saved
    await systemBack()
    expect([customer.at(), customer.text()]).toEqual([HOME, expect.not.stringContaining('当前页面有修改')])
    await wait(2000)
    expect(await kept(BROUGHT)).toMatchObject({ deliveryNum: deliveryNum! + 1, receiverInfo: { receiverId: 59 } })
  })

  it('goes to another address, and asks before that is lost', async () => {
    // `deliveryAddress` holds an address that has nothing to do with this plan. Going back without
    // choosing must not take it over.
    const customer = await openPlan(BROUGHT, { deliveryAddress: '{"id":99,"name":"别人"}' })
    const book = addressesOf(findMember('13800000005')!)
    book.push({ ...book[0]!, id: 59, name: '常妈妈', address: 'B座102', default: false })
    await customer.taps('修改地址')
    await customer.taps('返回')
    await customer.sees('收货人： 常来来')
    // The order counts: 不保存 comes first and finds receiver 51 still in the plan, then 保存计划 stores
    // 59. The other way round, 59 would already be there when 51 is expected.
    for (const answer of ['不保存', '保存计划']) {
      await customer.taps('修改地址')
      await customer.taps('常妈妈')
      await customer.taps('确认')
      await customer.sees('收货地址： 浙江省杭州市西湖区曙光路122号黄龙时代广场B座102')
      await customer.taps('首页')
      await customer.sees('当前页面有修改，请保存计划后离开')
      // the question is closed without an answer, so the changes stay
      await systemBack()
      await wait(1000)
      await customer.sees('收货地址： 浙江省杭州市西湖区曙光路122号黄龙时代广场B座102')
      await customer.taps('首页')
      await customer.taps(answer)
      await customer.taps('修改计划')
      expect((await kept(BROUGHT)).receiverInfo!.receiverId).toBe(answer === '不保存' ? 51 : 59)
      expect(findOrder(BROUGHT)!.addressName).toBe(answer === '不保存' ? '常来来' : '常妈妈')
    }
  })
})

it.each([
  ['', 20, '第1次/共10次', '第1次取货已完成'],
  [', though he has asked for the money for the rest', 5, '售后中', '售后中'],
])('who collects at the store finds from the home tab what the till wants to see%s', async (_, orderStatus, state, then) => {
  const customer = await openApp(HOME, { as: '13800000005' })
  // Set after the app has opened but before the orders are looked at. With status 5 the page says
  // 售后中, yet the code has to work at the till as it does with 20.
  control.order(COLLECTED, { orderStatus })
  await customer.taps('订单')
  await customer.comesTo('pages/order/orderList/orderListApp')
  document.querySelectorAll<HTMLElement>('.phone [role=tab]')[2]!.click()
  await customer.taps('核销码')
  await customer.sees('核销码每30秒自动刷新')
  await shell.back()
  await customer.taps(state)
  await customer.sees('今日订单待取餐')
  await customer.taps('核销码')
  await customer.sees('还没有核销过')
  const code = () => document.querySelector('.phone [role=img]')?.getAttribute('aria-label') ?? ''
  // The label is empty until there is a code, so the poll waits for 8 digits before the till reads
  // them.
  await expect.poll(code).toMatch(/\d{8}/)
  control.scan({ code: code(), amount: 1 })
  await wait(5000)
  await customer.sees('您已确认取餐')
  await shell.back()
  await customer.sees(then)
  await customer.seesNo('核销码')
  await shell.back()
  await customer.comesTo('pages/order/orderList/orderListApp')
  await customer.seesNo('核销码')
})

it('a link without a code opens the newest one', async () => {
  await openApp(CODE, { as: '13800000005', query: { zqg: COLLECTED } })
  await expect.poll(() => document.querySelector('.phone [role=img]')?.getAttribute('aria-label')).toMatch(/\d{8}/)
})

it('a code that is scanned before its page has loaded the records counts, too', async () => {
  const customer = await openApp(HOME, { as: '13800000005' })
  // Holds the records back for 9 seconds, so the scan comes before them. The page must still
  // report this pick-up and not take it for one from before.
  control.next('/corvel/zqg/verification/record/*', { delay: 9000 })
  void shell.open(CODE, { zqg: COLLECTED })
  const code = () => document.querySelector('.phone [role=img]')?.getAttribute('aria-label') ?? ''
  await expect.poll(code).toMatch(/\d{8}/)
  control.scan({ code: code(), amount: 1 })
  await customer.sees('您已确认取餐')
})

it('the newest code of a subscription hands out its bottles', async () => {
  const customer = await openApp(LIST, { as: '13800000005' })
  await customer.taps('会员商城')
  await customer.taps('核销码')
  const code = () => document.querySelector('[role=img]')?.getAttribute('aria-label') ?? ''
  await customer.sees('核销码每30秒自动刷新')
  await expect.poll(code).toMatch(/\d{8}/)
  const first = code()
  // the code was renewed, but the answer gets lost
  control.next('/corvel/zqg/sku/delivery/plan/refreshVerificationCode', { done: 'none' })
  // The renewal falls due within these 30 seconds. As its answer is lost, the screen keeps a code
  // that the server has already replaced. Ten more seconds must bring a new one, and the till
  // refuses the old one.
  await wait(30000)
  await customer.sees('请求失败')
  expect(code()).toBe(first)
  await wait(10000)
  await expect.poll(code).not.toBe(first)
  expect(() => control.scan({ code: first, amount: 1 })).toThrow()
  control.scan({ code: code(), amount: 1 })
  // the page updates by itself
  await wait(5000)
  await customer.sees('您已确认取餐')
  await customer.sees('第1次/共10次')
  // Moves the sandbox's clock on by a day. The 31 seconds after it leave the page time for another
  // renewal, which must bring a code other than the first.
  control.clock.advance(86400000)
  await wait(31000)
  await expect.poll(code).toMatch(/\d{8}/)
  expect(code()).not.toBe(first)
})
