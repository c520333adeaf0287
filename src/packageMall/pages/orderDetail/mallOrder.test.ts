/*
 * Checks what an order page says and offers, by feeding small orders to the pure functions of
 * `mallOrder` and to `planHead`. Each table row overrides a few fields of one default order and
 * names the expected text, buttons, price or mark. The warehouse state is derived from the same
 * order before it is passed on, as `headOf` and `actionsOf` expect. The clock stands still during
 * each test, because the refund period depends on the current time.
 */
import type { Action } from './mallOrder'
import type { ClubOrder } from '@/api/records/clubTogether'
import type { MallOrder, MallOrderLine } from '@/api/records/mallOrder'
import type { ZqgPlan } from '@/api/records/subscription'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { timeOf } from '@/common/date'
import { actionsOf, headOf, isRefundable, refundHandover, refundMark, refundText, warehouseOf } from './mallOrder'
import { planHead } from './planHead'

// `isRefundable` measures the age of `createTime` against now, so without a fixed clock the rows
// about old orders would change their result as time passes.
beforeEach(() => { vi.useFakeTimers({ now: timeOf('2026-05-01 12:00:00') }) })
afterEach(() => { vi.useRealTimers() })

const line = { id: 1, goodsName: '杯子', quantity: 2, price: '￥10.00' }
/**
 * By default a paid order that is collected in a store, one day old, with one line worth 2 × 10.00
 * = 20.00 yuan. `more` is spread last, so a row can also unset a field, as `storeTel: undefined`
 * does.
 */
const order = (more: Partial<MallOrder> = {}): MallOrder => ({
  orderNo: 'sc1',
  orderId: 1,
  orderType: 1,
  orderStatus: 1,
  goodsType: 0,
  payType: 2,
  createTime: '2026-04-30 12:00:00',
  storeTel: '1',
  orderSkuDTOList: [line],
  ...more,
})
/**
 * One split for each number. `warehouseOf` counts 2 as secured, 1 and 4 as pushed, 3 and -2 as
 * failed, so `splits(2, 2, 1, 3)` gives 2 handled and 4 - 2 = 2 waiting. With nothing secured the
 * pushed ones count as handled: `splits(1, 3)` gives 1 and 1.
 */
const splits = (...states: number[]) => ({ mallOrderSapSplitList: states.map(status => ({ status })) })
const express = { orderType: 3 }
const coupons = { goodsType: 1, ticketAllowRefund: 1 }
/**
 * The number is the state of the group, not of the order; `orderStatus` is set apart from it.
 */
const group = (status: number) => ({ clubTogetherPageInfo: { clubOrderList: [{ clubGroupId: 'g', status } as ClubOrder] } })

// An empty text means that `headOf` leaves the state to the group or the parcel. Status 5 comes
// before that choice, so a requested refund is told even for an order in a group.
it.each<[says: string, more: Partial<MallOrder>]>([
  ['等待支付', { orderStatus: 0 }],
  ['商品待发货 正在安排仓库备货，预计1-3天备货完成', splits(1, 4)],
  ['商品待发货 仓库正在处理订单(已处理1件)', splits(2, 1)],
  ['商品待发货 当前商品库存不足，继续等待请点击催发货，取消订单请联系客服', splits(3, -2)],
  ['商品待发货 您的订单部分商品（已处理2件）正在分拣，还有部分商品待处理（待处理2件）', splits(2, 2, 1, 3)],
  ['商品待发货 您的订单部分商品（已处理1件）正在分拣，还有部分商品待处理（待处理1件）', splits(1, 3)],
  ['商品待发货', {}],
  ['等待快递发货 预计48小时内发货', express],
  ['等待快递发货', { ...express, orderSkuDTOList: [{ ...line, saleType: 2 }] }],
  ['商品送往门店中 商品即将送到店', { orderStatus: 2, ...splits(2) }],
  ['售后中 我们将会在1-3个工作日处理完成', { orderStatus: 5 }],
  ['售后中 我们将会在1-3个工作日处理完成', { orderStatus: 5, ...coupons }],
  ['', { orderStatus: 3, ...express, mallOrderExpressDeliveryDTOList: [{ id: 1 }] }],
  ['商品打包中', { orderStatus: 3, ...express }],
  ['售后中 我们将会在1-3个工作日处理完成', { orderStatus: 5, ...express }],
  ['退款失败 失败原因：已拆封', { orderStatus: 3, ...express, returnStatus: 2, turnDownReason: '已拆封' }],
  ['退款失败 如有疑问，请联系门店', { orderStatus: 4, returnStatus: 2, turnDownReason: '已拆封' }],
  ['已完成 券已发放至卡包，请尽快核销使用', { orderStatus: 4, ...coupons }],
  ['订单已取消 已成功退款:已退回', { orderStatus: 6, textTip: '已退回' }],
  ['等待支付', { ...group(1), ...express, orderStatus: 0 }],
  ['', { ...group(2), ...express, orderStatus: 3 }],
  ['', { ...group(1), ...splits(1) }],
  ['售后中 我们将会在1-3个工作日处理完成', { ...group(1), ...splits(1), orderStatus: 5 }],
  ['待提货 商品已送达门店，请尽快前去门店完成提货', { ...group(2), orderStatus: 3 }],
])('says “%s”', (says, more) => {
  const { title = '', text } = headOf(order(more), warehouseOf(order(more))) ?? {}
  expect([title, text].filter(Boolean).join(' ')).toBe(says)
})

// The lists are compared in order, which follows the `offers` table. An action offered by two of
// its entries appears once: coupons that are just paid match two 'refund' entries, but show one
// button.
it.each<[what: string, more: Partial<MallOrder>, actions: Action[]]>([
  ['unpaid', { orderStatus: 0 }, ['callStore', 'cancel', 'pay']],
  ['paid, to be collected', {}, ['callStore', 'refund']],
  ['paid long ago', { createTime: '2026-01-30 11:00:00' }, ['callStore']],
  ['not in stock', splits(3), ['callStore', 'urge', 'callService', 'refund']],
  ['taken by the warehouse', splits(1), ['callStore']],
  ['at the store', { orderStatus: 3 }, ['callStore']],
  ['sent by express', { orderStatus: 3, ...express }, ['callStore', 'receive']],
  ['completed', { orderStatus: 4, storeTel: undefined }, ['callService', 'invoice', 'review']],
  ['coupons that can be given back', { orderStatus: 4, ...coupons }, ['refund', 'callService', 'review']],
  ['coupons that are just paid', coupons, ['refund']],
  ['in a group that forms', group(1), ['refund', 'invite']],
  ['in a group that failed', { ...group(3), orderStatus: 6 }, []],
  ['a subscription that has come to its end', { ...express, orderStatus: 4, planDetail: {} }, ['callStore', 'invoice', 'review']],
  ['a subscription that has begun', { ...express, orderStatus: 20, childrenOrderStatus: 2, planDetail: {} }, ['plan', 'callStore', 'refundCheck']],
  [
    'one whose rest was refunded',
    {
      ...express,
      orderStatus: 20,
      childrenOrderStatus: 2,
      planDetail: {
        planList: [
          { time: '2026-05-02', status: 2 },
          { time: '2026-05-03', status: 6 },
        ],
      },
    },
    ['plan', 'callStore'],
  ],
])('lets the customer do what fits an order %s', (_, more, actions) => {
  const warehouse = warehouseOf(order(more))
  expect(actionsOf(order(more), warehouse, warehouse.wantsService)).toEqual(actions)
})

it.each<[back: string, what: string, others: Partial<MallOrderLine>[], more?: Partial<MallOrder>]>([
  ['￥20.00', 'one line of two', [{}]],
  ['￥20.00', 'one while the other waits for its refund', [{ refuseStatus: 0 }]],
  ['￥26.00', 'the last one, with the fee, gifts aside', [{ refuseStatus: 1 }, { gift: 1 }]],
  ['￥13.50', 'the last one after a coupon', [{ refuseStatus: 1 }], { realTotalMoney: '33.50' }],
  ['￥13.50', 'the last one, partly paid by a gift card', [{ refuseStatus: 1 }], { realTotalMoney: '3.50', giftCardAmount: 3000 }],
])('gives back %s for %s', (back, _, others, more) => {
  const own = { ...express, orderStatus: 3, expensesAmount: '￥6.00', realTotalMoney: '46.00', ...more }
  // Ids count up from 2, since `refundHandover` finds the line to refund by its id and `line` has
  // 1.
  const paid = order({ ...own, orderSkuDTOList: [line, ...others.map((other, index) => ({ ...line, id: 2 + index, ...other }))] })
  expect(refundHandover(paid, line).goodsList).toMatchObject([{ id: 1, activityPrice: back }])
})

// `refuseStatus` 0 is a pending refund and differs from undefined, which means that none was
// requested. An order collected in a store gets no mark on its lines unless the whole order is in
// status 5.
it.each<[ReturnType<typeof refundMark>, Partial<MallOrder>, (0 | 1)?]>([
  ['ask', { ...express, orderStatus: 3 }],
  ['open', { ...express, orderStatus: 3 }, 0],
  ['done', { ...express, orderStatus: 4 }, 1],
  ['open', { orderStatus: 5 }],
  [undefined, { ...express, orderStatus: 1 }],
  [undefined, { ...express, orderStatus: 3, isCoupon: 1 }],
  [undefined, { orderStatus: 3 }],
])('marks a line as %s', (mark, more, refuseStatus) => expect(refundMark(order(more), { ...line, refuseStatus })).toBe(mark))

// The reason is left out where something else covers it: the group when everybody was refunded, a
// newer request (`refuseStatus: 1`), or the head of a completed order.
it.each<[says: string, more: Partial<MallOrder>]>([
  ['退款失败，失败原因：已制作', { orderStatus: 20, planDetail: {} }],
  ['退款失败，失败原因：已制作', { orderStatus: 1 }],
  ['退款失败，失败原因：已制作', { ...group(2), ...express, orderStatus: 3 }],
  ['', { ...group(3), orderStatus: 6 }],
  ['', { orderStatus: 20, planDetail: {}, refuseStatus: 1 }],
  ['', { orderStatus: 4 }],
])('says “%s” of a refund that was turned down', (says, more) => {
  expect(refundText(order({ returnStatus: 2, turnDownReason: '已制作', ...more }))).toBe(says)
})

// A row's plan is spread over the defaults, so an explicit `nextDeliveryTime: undefined` removes
// the next date instead of keeping 2026-05-03.
it.each<[says: string, plan: ZqgPlan, state?: number]>([
  ['第1次配送 05月03日', { planList: [{ time: '2026-05-03', status: 1 }] }],
  ['售后中', { planList: [{ time: '2026-05-03', status: 5 }] }],
  ['售后中', { todayDeliveryPlan: { status: 5 } }],
  ['售后中', { todayDeliveryPlan: { status: 3 } }, 5],
  ['第1次配送流程中...', { todayDeliveryPlan: { status: 3 }, planList: [{ time: '2026-05-03', status: 5 }] }],
  ['第1次配送 05月03日', { todayDeliveryPlan: { status: 6 } }],
  ['周期配送已全部完成', { todayDeliveryPlan: { status: 6 }, nextDeliveryTime: undefined }],
  ['第1次配送 05月03日 节假日停送', { todayDeliveryPlan: { status: 99 }, planList: [{ time: '2026-05-01', status: 99, info: '节假日停送' }] }],
])('says “%s” of a subscription', (says, plan, orderStatus = 20) => {
  const { title, text } = planHead(order({ orderStatus, planDetail: { deliveryType: 1, currentCycle: 1, nextDeliveryTime: '2026-05-03', ...plan } }), false)
  // Only a part of the joined title and text has to match.
  expect(`${title} ${text}`).toContain(says)
})

it('takes refunds for ninety days, and tells what has come back', () => {
  // The limit is 91 days to the hour: 2026-01-30 13:00 plus 91 days is 2026-05-01 13:00, an hour
  // after the fixed now, while 11:00 is an hour past.
  expect(isRefundable(order({ createTime: '2026-01-30 13:00:00' }))).toBe(true)
  expect(isRefundable(order({ createTime: '2026-01-30 11:00:00' }))).toBe(false)
  const back = { refuseMoney: '￥12.00', couponBillNoList: ['a', 'b'], integral: 5 }
  expect(refundText(order({ ...back, orderStatus: 6 }))).toBe('退款: 12.00元+2张优惠券+5积分已退回至支付账户')
  // `refuseMoney` includes the share of the gift card, which is in fen: 12.00 - 10.00 leaves 2.00
  // yuan.
  expect(refundText(order({ ...back, giftCardAmount: 1000, orderStatus: 6 }))).toBe('退款: 2.00元+礼品卡10.00元+2张优惠券+5积分已退回至支付账户')
  // `refuseResult: 2` marks a partial refund, which is told in any order state; the 5 points are
  // left out of it.
  expect(refundText(order({ ...back, orderStatus: 4, refuseResult: 2 }))).toBe('退款: 12.00元+2张优惠券已退回至支付账户')
})
