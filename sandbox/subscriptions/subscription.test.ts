/*
 * Runs the subscription back end through its HTTP routes, as the mini program would, and moves the
 * sandbox clock by hand to let days pass. The small tests check how days and stores are found; the
 * long ones follow one order each from choice to completion or refund. Their steps build on each
 * other, so moving a clock step or a request changes the dates, statuses and amounts expected
 * after it.
 */
import { findMember } from '@sandbox/accounts'
import { DAY } from '@sandbox/clock'
import { control } from '@sandbox/control'
import { app } from '@sandbox/index'
import { findOrder } from '@sandbox/orders/order'
import { beforeEach, expect, it } from 'vitest'
import { timeOf } from '../../src/common/date'
import { mallOrder } from '../../tests/mallOrders'

// Every test gets a fresh sandbox and the same moment, because the dates expected below are
// counted from it.
beforeEach(() => {
  control.reset()
  // a Wednesday; the Friday after it is New Year's Day
  control.clock.set(timeOf('2026-12-30 09:00:00'))
})

/**
 * Logs in anew for each request and sends it as a POST. A refusal comes back as `code` and
 * `message` in the answer instead of throwing, so tests compare those.
 */
async function ask(path: string, body: object, mobile = '13800000001') {
  const { java_token: token } = control.login(mobile)
  const answer = await app.request(`/corvel/${path}`, { method: 'POST', headers: { token }, body: JSON.stringify({ isJava: true, ...body }) })
  return await answer.json() as { code: number, message: string, data: any }
}

const choice = {
  activityId: 81,
  goodsId: 7018,
  skuId: 701800,
  deliveryType: 1,
  shopCode: '310038883',
  deliveryRule: 'WEEKDAY',
  cycle: 7,
  deliveryNum: 2,
  deliveryTimeMode: 1,
}
const count = (more: object) => ask('zqg/activity/info/calculatePurchaseNum', { ...choice, ...more })

// The count starts on 1 January, so a cycle of 7 ends on the 7th. The 1st is a holiday and the 2nd
// and 3rd are a weekend, which leaves 4 working days with 2 bottles each: 8. The two Saturdays
// make 2 * 2 = 4. The rule of three picks the 3rd and the 6th. `toMatchObject` ignores fields that
// aren't named, but a list must match in full.
it.each<[string, object, object]>([
  [
    'working days of a week, from the day after tomorrow on',
    {},
    { purchaseNum: 8, minimumDeliveryQuantity: 5, deliveryPlanList: ['2027-01-04', '2027-01-05', '2027-01-06', '2027-01-07'] },
  ],
  [
    'Saturdays between two days',
    { deliveryRule: 'SATURDAY', cycle: '', startTime: '2026-12-30', endTime: '2027-01-09' },
    { purchaseNum: 4, deliveryPlanList: ['2027-01-02', '2027-01-09'] },
  ],
  ['multiples of three', { deliveryRule: 'THREE_DAY' }, { deliveryPlanList: ['2027-01-03', '2027-01-06'] }],
  ['nothing before a length is chosen', { cycle: '' }, { purchaseNum: 0, firstDeliveryDay: '2027-01-04' }],
])('counts %s', async (_, more, wanted) => {
  expect((await count(more)).data).toMatchObject(wanted)
})

it('finds the nearest stores, one by its short code, and the store that serves an address', async () => {
  const here = { longitude: 120.13026, latitude: 30.25961 }
  const stores = async (more: object) =>
    (await ask('zqg/activity/info/storeList', { activityId: 81, ...here, ...more })).data.list.map(({ storeName }: any) => storeName)
  expect((await stores({}))[0]).toBe('Brenvo鲜奶吧(曙光路店)')
  expect(await stores({ storeShortCode: '3112' })).toEqual(['Brenvo鲜奶吧(浙大玉泉店)'])
  expect(await stores({ city: '绍兴市', keyword: '鲁迅' })).toEqual(['Brenvo鲜奶吧(鲁迅故里店)'])
  expect(await stores({ longitude: 116.4, latitude: 39.9 })).toEqual([])

  const { data } = await ask('zqg/common/listUserAddress', { activityId: 81 })
  expect(data.map(({ supportDelivery }: any) => supportDelivery)).toEqual([true, true, true, false])
  expect((await ask('zqg/common/selectUserDefaultAddress', {})).data).toMatchObject({
    id: 11,
    zqgStoreStoreResult: { storeShortCode: '8883', address: '曙光路18号1层' },
  })
})

/**
 * The defaults fit the plan made from `choice`: 8 bottles at 880 each are 7040.
 */
const create = (zqgOrderNo: string, more: object = {}) =>
  ask(
    'mallOrder/v2/create',
    mallOrder({
      preGoodsBOList: [{ goodsId: 7018, skuCode: 'M701800', quantity: 8 }],
      orderType: 3,
      addressId: 11,
      deliveryTime: '2027-01-04 00:00:00',
      realTotalMoney: 7040,
      zqgOrderNo,
      ...more,
    }),
  )

/**
 * Takes the answer of `findRefundInfoByOrderNo` as it is; its `minTime` becomes the `startTime` of
 * the request.
 */
const askBack = (orderId: number, { refuseMoney, minTime: startTime }: { refuseMoney: number, minTime: string }) =>
  ask('mallOrder/userApplyRefund', {
    orderId,
    returnType: 1,
    refuseResult: 1,
    refuseOriginator: 1,
    refuseReasonType: 1,
    refuseMoney,
    totalMoney: refuseMoney,
    startTime,
    needSave: true,
  })

it('lives through a subscription: chosen, ordered, changed, brought, given back in part', async () => {
  const { data: { zqgOrderNo } } = await count({ needSave: true })
  expect((await ask('zqg/activity/info/planDetail', { orderNo: zqgOrderNo })).data).toMatchObject({
    cycle: 4,
    deliveryNum: 2,
    surplusNum: 8,
    firstDeliveryTime: '2027-01-04',
    shopInfo: { shortShopCode: '8883' },
  })

  // Each case spoils one thing. The third lowers the price along with the quantity, 1 * 880, so
  // that the amount is right and only the mismatch with the planned 8 bottles is left to refuse. A
  // refused order doesn't use up the plan, which is why the next `create` still succeeds.
  for (const [more, message] of [
    [{ realTotalMoney: 7000 }, '订单金额有变动，请重新确认'],
    [{ addressId: 13 }, '当前地址暂无可配送门店，请更换地址'],
    [{ preGoodsBOList: [{ goodsId: 7018, skuCode: 'M701800', quantity: 1 }], realTotalMoney: 880 }, '商品与订奶计划不符，请重新选择'],
    [{ zqgOrderNo: 'zq1' }, '订奶计划不存在'],
  ] as const) expect(await create(zqgOrderNo, more)).toMatchObject({ code: 500, message })

  const { data: { orderSn } } = await create(zqgOrderNo)
  expect(await create(zqgOrderNo)).toMatchObject({ message: '该订奶计划已下单，请勿重复提交' })
  const plan = async () => (await ask('zqg/activity/info/planDetail', { orderNo: orderSn })).data
  // One text per delivery: month and day, status, bottles.
  const days = async () => (await plan()).planList.map(({ time, status, deliveryNum }: any) => `${time.slice(5)} ${status} ${deliveryNum}`)
  const change = (more: object) => ask('zqg/sku/delivery/plan/changePlan', { orderNo: orderSn, deliveryNum: 2, receiverId: 11, ...more })
  expect(await plan()).toMatchObject({ orderNo: orderSn, currentCycle: 1, nextDeliveryTime: '2027-01-04', receiverInfo: { receiverId: 11 } })
  expect(findOrder(orderSn)!.orderStatus).toBe(20)

  // Sunday: Monday's bottles are being prepared
  control.clock.advance(4 * DAY)
  const pause = { startTime: '2027-01-04', endTime: '2027-01-05' }
  expect((await ask('zqg/sku/delivery/plan/planListInTimeRange', { orderNo: orderSn, ...pause })).data).toEqual({
    suspendPlanNum: 1,
    beenPlanSum: 1,
    oldPlanList: ['2027-01-05'],
  })
  // Pausing and changing the number at once is refused. The pause alone then moves only the 5th,
  // to Friday the 8th, as the 4th is no longer open.
  expect(await change({ ...pause, deliveryNum: 3 })).toMatchObject({ code: 500 })
  await change(pause)
  expect(await days()).toEqual(['01-04 2 2', '01-06 1 2', '01-07 1 2', '01-08 1 2'])
  // The three open deliveries hold 6 bottles, so 4 at a time gives one of 4 and one of 2, and the
  // 8th is no longer needed.
  await change({ deliveryNum: 4 })
  expect(await days()).toEqual(['01-04 2 2', '01-06 1 4', '01-07 1 2'])

  // Monday, after 7
  control.clock.advance(DAY)
  expect(await plan()).toMatchObject({
    currentCycle: 2,
    nextDeliveryTime: '2027-01-06',
    surplusNum: 6,
    todayDeliveryPlan: { status: 4 },
    latestDeliveryPlan: { deliveryTime: '2027-01-04 06:24:00' },
  })

  const member = findMember('13800000001')!
  const before = member.balance!
  const orderId = Number(orderSn.slice(-6))
  const { data: refund } = await ask('mallOrder/findRefundInfoByOrderNo', { orderId })
  // The 6 bottles still to come, at 880 each, are 5280.
  expect(refund).toMatchObject({ refuseMoney: 5280, minTime: '2027-01-06', maxTime: '2027-01-07' })
  await askBack(orderId, refund)
  expect(await askBack(orderId, refund)).toMatchObject({ code: 500 })
  expect(await change({})).toMatchObject({ message: '当前订单状态不支持修改计划' })

  // the refund is refused on Wednesday, so the missed deliveries come later
  control.clock.advance(2 * DAY)
  // With a reason the refund is refused, without one it is granted. It is now the 6th, too late
  // for the deliveries of the 6th and 7th, so both move behind the last day: to Friday the 8th
  // and, after the weekend, Monday the 11th.
  control.refund(orderSn, '牛奶已经在路上了')
  expect(await days()).toEqual(['01-04 4 2', '01-08 1 4', '01-11 1 2'])
  const again = (await ask('mallOrder/findRefundInfoByOrderNo', { orderId })).data
  await askBack(orderId, again)
  control.refund(orderSn)
  expect(member.balance).toBe(before + 5280)
  // The bottles of the 4th were delivered and not refunded, so the order ends as 4, not 6.
  expect(findOrder(orderSn)!.orderStatus).toBe(4)
})

it('gives back all the money of a subscription that nobody has made anything for', async () => {
  // Four working days with 1 bottle each are 4, one below the minimum of 5.
  expect(await count({ needSave: true, deliveryNum: 1 })).toMatchObject({ message: '5瓶起订' })
  const member = findMember('13800000001')!
  // Read before the order is placed, so the last line proves that payment and refund cancel out.
  const { balance } = member
  const { data: { zqgOrderNo } } = await count({ needSave: true, deliveryType: 0, shopCode: '310033112' })
  expect(await create(zqgOrderNo)).toMatchObject({ message: '取货方式与订奶计划不符，请重新选择' })
  const { data: { orderSn } } = await create(zqgOrderNo, { orderType: 1, addressId: undefined, shopCode: '3112', shopName: 'Brenvo鲜奶吧(浙大玉泉店)' })
  expect(findOrder(orderSn)!.store.storeShortCode).toBe('3112')
  const orderId = Number(orderSn.slice(-6))
  const { data: refund } = await ask('mallOrder/findRefundInfoByOrderNo', { orderId })
  await askBack(orderId, refund)
  control.refund(orderSn)
  expect([findOrder(orderSn)!.orderStatus, member.balance]).toEqual([6, balance])
})

it('hands out what lies ready at the store, once a day, until nothing is left', async () => {
  control.clock.set()
  const orderNo = 'sc88830034'
  const me = '13800000005'
  const today = async () => (await ask('zqg/activity/info/planDetail', { orderNo }, me)).data
  const { todayDeliveryPlan: { verificationCode, status } } = await today()
  expect(status).toBe(3)
  const { data: code } = await ask('zqg/sku/delivery/plan/refreshVerificationCode', { orderNo, verificationCode }, me)
  // The refreshed code has replaced this one, so only the new one can be scanned, and only once
  // today.
  expect(() => control.scan({ code: verificationCode, amount: 1 })).toThrow()
  expect(control.scan({ code, amount: 1 }).orderNo).toBe(orderNo)
  expect(() => control.scan({ code, amount: 1 })).toThrow('今日暂无待取商品')
  expect((await ask('zqg/verification/record/zqgVerificationRecordList', { orderNo }, me)).data.list).toMatchObject([
    { currentCycle: 1, totalCycle: 10, verificationNum: 1 },
  ])

  control.clock.advance(DAY)
  const { todayDeliveryPlan: { childrenOrderNo } } = await today()
  await ask(`zqg/sku/delivery/plan/confirmReceipt?orderNo=${childrenOrderNo}`, {}, me)
  expect(await today()).toMatchObject({ currentCycle: 3, todayDeliveryPlan: { status: 4 } })
  // This reaches day 10 of 10. Nobody collected anything since day 2, yet the order stays in
  // status 20 until the last day is over; the next step then completes it, so uncollected bottles
  // don't keep it open.
  control.clock.advance(8 * DAY)
  expect(findOrder(orderNo)!.orderStatus).toBe(20)
  control.clock.advance(DAY)
  expect(findOrder(orderNo)!.orderStatus).toBe(4)
})
