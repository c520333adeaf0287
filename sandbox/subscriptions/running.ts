/*
 * Carries a paid subscription from payment to its last delivery. Payment moves the order to status
 * 20 and starts a chain of timers that check, when a delivery's time is over, whether the order is
 * complete. Until then a member can move open deliveries or change the bottles in each, unless a
 * refund is open. Handing out marks today's delivery and runs the same check. All of this works on
 * the days of the shared plan, which are changed in place.
 */
import type * as cycleBuyApi from '../../src/api/cycleBuy'
import type { VerificationRecord } from '../../src/api/records/subscription'
import type { Order } from '../orders/order'
import type { Delivery, Plan } from './plans'
import { chainTime } from '../../src/common/date'
import { handsOut } from '../../src/common/orderStatus'
import { addressOnOrder } from '../accounts/addresses'
import { post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { picture } from '../decoration/modules'
import { demand } from '../demand'
import { on } from '../events'
import { enter } from '../orders/order'
import { findStore } from '../stores/data'
import { daysAfter } from './days'
import { servedAddress } from './ordering'
import { bottlesOf, childNumber, comingDays, endOf, newCode, openDays, orderOfPlan, planByCode, planOf, planOfOrder, statusOf, todayOf } from './plans'

// --- deliveries over time ---

/** Completes an order without open deliveries. */
export function finish(order: Order): void {
  const plan = planOfOrder(order)!
  const isOver = plan.days.every(delivery => [4, 6].includes(statusOf(plan, delivery)))
  // One delivery without a refund is enough for status 4; the order gets 6 only when there is
  // none. An order outside status 20 is left alone.
  if (order.orderStatus === 20 && isOver) enter(order, { orderStatus: plan.days.some(({ refund }) => !refund) ? 4 : 6 })
}

/** Checks after each delivery whether the order is complete. */
function follow(order: Order): void {
  const plan = planOfOrder(order)!
  const [next] = comingDays(plan)
  // a refused refund can bring deliveries back, so this checks again the next day
  const moment = next ? chainTime(endOf(plan, next)).valueOf() : clock.now() + DAY
  // Each round plans the next, and the chain stops once the order has left status 20. The next
  // delivery is looked up anew every time, because changes to the plan move the days.
  clock.after(moment - clock.now(), () => {
    finish(order)
    if (order.orderStatus === 20) follow(order)
  })
}

on('orderPaid', order => {
  if (!planOfOrder(order)) return
  clock.after(0, () => {
    if (order.orderStatus === 1) enter(order, { orderStatus: 20 })
    follow(order)
  })
})

// --- changes ---

function runningPlan(...of: Parameters<typeof planOf>): Plan {
  const plan = planOf(...of)
  // The refund mark sits on single deliveries, and `spread` rebuilds those from a copy of the
  // first open one, so the days must not change while a refund is open.
  if (orderOfPlan(plan)?.orderStatus !== 20 || plan.days.some(({ refund }) => refund === 'open')) refuse(500, '当前订单状态不支持修改计划')
  return plan
}

/**
 * Dates are compared as text, which works because YYYY-MM-DD sorts by time. Both ends count, and a
 * missing start or end selects nothing.
 */
const between = (days: Delivery[], { startTime, endTime }: any) =>
  days.filter(({ time }) => startTime && endTime && startTime.slice(0, 10) <= time && time <= endTime.slice(0, 10))

/** How many deliveries of a period can be paused or refunded, and which can't any more. */
post<typeof cycleBuyApi.planListInTimeRange>('/corvel/zqg/sku/delivery/plan/planListInTimeRange', ({ member, body }) => {
  const plan = planOf(member, body.orderNo)
  const open = between(openDays(plan), body)
  return { suspendPlanNum: open.length, beenPlanSum: between(plan.days, body).length - open.length, oldPlanList: open.map(({ time }) => time) }
})

/** Moves skipped deliveries to days after the last one. */
export function postpone(plan: Plan, skipped: Delivery[], until = ''): void {
  // `until` is the end of the pause, so a pause that reaches past the last delivery doesn't get
  // its bottles back inside itself. With working days 4 to 7 January and the 5th skipped, its
  // bottles move to the 8th. Skipped deliveries are copied, so the old objects no longer belong to
  // the plan.
  const times = daysAfter(plan.rule, [until, ...plan.days.map(({ time }) => time)], skipped.length)
  plan.days = [...plan.days.filter(delivery => !skipped.includes(delivery)), ...skipped.map((delivery, index) => ({ ...delivery, time: times[index]! }))]
}

/** Spreads the paid bottles over more or fewer days, after their number for each delivery has changed. */
function spread(plan: Plan, deliveryNum: number): void {
  const open = openDays(plan)
  const bottles = bottlesOf(open)
  // Six open bottles at 4 each make ceil(6 / 4) = 2 deliveries, of min(4, 6) = 4 and min(4, 6 - 4)
  // = 2. The total stays the same.
  const count = Math.ceil(bottles / deliveryNum)
  const times = [...open.map(({ time }) => time), ...daysAfter(plan.rule, plan.days.map(({ time }) => time), count)].slice(0, count)
  plan.days = [
    ...plan.days.filter(delivery => !open.includes(delivery)),
    ...times.map((time, index) => ({ ...open[0]!, time, deliveryNum: Math.min(deliveryNum, bottles - index * deliveryNum) })),
  ]
}

post<typeof cycleBuyApi.changePlan>('/corvel/zqg/sku/delivery/plan/changePlan', ({ member, body }) => {
  const plan = runningPlan(member, body.orderNo)
  const open = openDays(plan)
  const deliveryNum = Number(body.deliveryNum)
  const paused = between(open, body)
  const [next] = open
  if (!next) return refuse(500, '剩余订单已开始制作，无法修改计划')
  // The limit counts the bottles of all coming days, but `spread` deals out only the open ones.
  // Asking for 8 with 6 open still works: one delivery of min(8, 6) = 6.
  if (!Number.isInteger(deliveryNum) || deliveryNum < 1 || deliveryNum > bottlesOf(comingDays(plan))) refuse(500, '每次数量不能超过剩余瓶数')
  if (body.startTime && !paused.length) refuse(500, '暂停日期内无可暂停提货单，请重新选择暂停日期')
  if (paused.length && deliveryNum !== next.deliveryNum) refuse(500, '不可同时修改每日配送/自提数量订奶周期')

  demand(body, { shopId: findStore(body.shopCode)?.id })
  const moved = plan.way === 1 && String(body.receiverId) !== String(plan.receiver?.id) ? servedAddress(member, body.receiverId) : undefined
  // Home delivery keeps the store of the next delivery unless the address changes; pickup needs a
  // store that exists. This comes before the first write, so a refusal leaves plan and order as
  // they were.
  const store = plan.way ? moved?.store ?? next.store : findStore(body.shopCode) ?? refuse(500, '请选择门店')
  if (moved) {
    plan.receiver = { ...moved.address }
    Object.assign(orderOfPlan(plan)!, addressOnOrder(moved.address))
  }
  // Must come before the days are rebuilt, since `postpone` and `spread` copy the store from these
  // objects.
  for (const delivery of open) delivery.store = store
  if (paused.length) postpone(plan, paused, body.endTime.slice(0, 10))
  else if (deliveryNum !== next.deliveryNum) spread(plan, deliveryNum)
})

// --- handing out ---

function receive(plan: Plan, refusal: string): Order {
  const today = todayOf(plan)
  const order = orderOfPlan(plan)
  if (!today || !order || !handsOut(order.orderStatus) || statusOf(plan, today) !== 3) return refuse(500, refusal)
  // The mark has to be set before `finish` looks, so that handing out the last open delivery
  // completes the order at once.
  today.received = clock.text()
  finish(order)
  return order
}

post<typeof cycleBuyApi.confirmReceipt>('/corvel/zqg/sku/delivery/plan/confirmReceipt', ({ member, body }) => {
  // A delivery's number is the order number with a suffix: `x-2` leads to order `x`. Comparing the
  // full number with today's then rejects a confirmation for another day.
  const plan = planOf(member, String(body.orderNo).replace(/-\d+$/, ''))
  const today = todayOf(plan)
  const changed = '订单状态已变化，请刷新后重试'
  if (!today || childNumber(plan, today) !== body.orderNo) refuse(500, changed)
  receive(plan, changed)
})

/** A store scans a code; if it is that of a subscription, hands out today's bottles. */
export function handOut(code: string): Order | undefined {
  const plan = planByCode(code)
  return plan && receive(plan, '今日暂无待取商品')
}

/** Makes a new code, which replaces the old one. */
post<typeof cycleBuyApi.refreshVerificationCode>('/corvel/zqg/sku/delivery/plan/refreshVerificationCode', ({ member, body }) => {
  const plan = planOf(member, body.orderNo)
  const today = todayOf(plan)
  if (plan.way || !today || statusOf(plan, today) !== 3) refuse(500, '今日暂无待取商品')
  if (String(body.verificationCode) !== plan.code) refuse(500, '核销码已失效，请刷新')
  return plan.code = newCode()
})

post<typeof cycleBuyApi.zqgVerificationRecordList>('/corvel/zqg/verification/record/zqgVerificationRecordList', ({ member, body }) => {
  const plan = planOf(member, body.orderNo)
  const { goods: { goodsName, pictures: [first] }, days } = plan
  // `index` runs over all days, so `currentCycle` is the place in the whole plan even if earlier
  // days are left out. Home deliveries give no records.
  const list = days.flatMap((delivery, index): VerificationRecord[] =>
    !plan.way && statusOf(plan, delivery) === 4
      ? [
          {
            imageUrl: picture(first!),
            goodsName,
            verificationNum: delivery.deliveryNum,
            verificationTime: delivery.received ?? `${delivery.time} 08:16:00`,
            currentCycle: index + 1,
            totalCycle: days.length,
          },
        ]
      : [],
  )
  return { list: list.reverse(), total: list.length }
})
