import { control } from '@sandbox/control'
import { app } from '@sandbox/index'
import { beforeEach, expect, it } from 'vitest'

beforeEach(() => {
  control.reset()
  // a Wednesday; the Friday after it is New Year's Day
  control.clock.set(new Date('2026-12-30T09:00:00').getTime())
})

async function ask(path: string, body: object, mobile = '13800000001') {
  const { java_token: token } = control.login(mobile)
  const answer = await app.request(`/corvel/${path}`, { method: 'POST', headers: { token }, body: JSON.stringify({ isJava: true, ...body }) })
  return await answer.json() as { code: number, message: string, data: any }
}

const choice = { activityId: 81, goodsId: 7018, skuId: 701800, deliveryType: 1, shopCode: '310038883', deliveryRule: 'WEEKDAY', cycle: 7, deliveryNum: 2, deliveryTimeMode: 1 }
const count = (more: object) => ask('zqg/activity/info/calculatePurchaseNum', { ...choice, ...more })

it.each<[string, object, object]>([
  ['working days of a week, from the day after tomorrow on', {}, { purchaseNum: 8, minimumDeliveryQuantity: 5, deliveryPlanList: ['2027-01-04', '2027-01-05', '2027-01-06', '2027-01-07'] }],
  ['Saturdays between two days', { deliveryRule: 'SATURDAY', cycle: '', startTime: '2026-12-30', endTime: '2027-01-09' }, { purchaseNum: 4, deliveryPlanList: ['2027-01-02', '2027-01-09'] }],
  ['multiples of three', { deliveryRule: 'THREE_DAY' }, { deliveryPlanList: ['2027-01-03', '2027-01-06'] }],
  ['nothing before a length is chosen', { cycle: '' }, { purchaseNum: 0, firstDeliveryDay: '2027-01-04' }],
])('counts %s', async (_, more, wanted) => {
  expect((await count(more)).data).toMatchObject(wanted)
})
