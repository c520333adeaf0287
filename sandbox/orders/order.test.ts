/*
 * Checks what a change of an order's state does to the member's balance, points, growth, coupons
 * and to the stock. Orders go into the book through `addOrder`, are moved by payment, by
 * `control.order` or by advancing the clock, and are then compared with the figures from before.
 */
import type { Order } from './order'
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { entriesOf } from '@sandbox/ledger'
import { findGoods, skusOf } from '@sandbox/menu'
import { findStore } from '@sandbox/stores/data'
import { beforeEach, expect, it } from 'vitest'
import { payFromBalance } from './create'
import { addOrder, findOrder, ordersOf, paid, rechargeLines } from './order'
import '@sandbox/index'

const store = findStore('8883')!
const member = () => findMember('13800000001')!

// The tests all add an order numbered 'new', and the first expects a balance of 26850, so none may
// see what another left behind.
beforeEach(() => control.reset())

/** An unpaid order of the member for 31 yuan. */
const order = (more: Partial<Order>) =>
  addOrder({ ...findOrder('mm88830001')!, orderNo: 'new', memberId: 1, store, course: undefined, realTotalMoney: 3100, ...more })

/**
 * Copies the numbers, so `before` keeps its values while the member changes.
 */
const has = () => {
  const { balance, points, growth, coupons } = member()
  return { balance, points, growth, coupons: coupons.filter(({ usedBy }) => !usedBy).length, rolls: skusOf(findGoods(406)!, store)[0]!.stock }
}

it('takes what an order costs, gives what it earns, and undoes all of it once when the order is cancelled', () => {
  const before = has()
  expect(before).toMatchObject({ balance: 26850, points: 1280, growth: 32000 })
  payFromBalance(member(), order({ payType: 1, takes: [{ sku: 40600, pieces: 2 }], couponBillNoList: ['C1001'] }))
  // Completion gives the rewards: 3100 fen make floor(3100 / 1000) = 3 points and 3100 growth.
  control.order('new', { orderStatus: 4 })
  expect(has()).toEqual({
    balance: before.balance! - 3100,
    points: before.points + 3,
    growth: before.growth + 3100,
    coupons: before.coupons - 1,
    rolls: before.rolls - 2,
  })

  control.clock.advance(1000)
  control.order('new', { orderStatus: 5 })
  // The order is already closed by 5, so `enter` finds `wasClosed` true and returns nothing a
  // second time.
  control.order('new', { orderStatus: -1 })
  expect(has()).toEqual(before)
  expect(entriesOf(member(), 'balance').slice(0, 2)).toMatchObject([
    { amount: 3100, kind: 'undone', orderNo: 'new', storeCode: store.storeCode, result: before.balance },
    { amount: -3100, kind: 'order', orderNo: 'new', storeCode: store.storeCode, result: before.balance! - 3100 },
  ])
})

it('puts a recharge into the balance, and earns nothing by it', () => {
  const before = has()
  paid(order({ kvoOrderGoodsList: rechargeLines(3100) }))
  expect(has()).toEqual({ ...before, balance: before.balance! + 3100 })
  control.order('new', { orderStatus: 5 })
  expect(entriesOf(member(), 'balance')).toContainEqual(expect.objectContaining({ amount: -3100, kind: 'refund', orderNo: 'new' }))
})

it('refuses a coupon that another order holds', () => {
  order({ couponBillNoList: ['C1001'] })
  // `useCoupon` throws before `addOrder` puts the order into the book, so 'second' can't be found
  // afterwards.
  expect(() => order({ orderNo: 'second', couponBillNoList: ['C1001'] })).toThrow('优惠券已使用或已过期')
  expect(findOrder('second')).toBeUndefined()
})

it('has a store order in every state; one that was moved stays, any other goes on', () => {
  const states = () => ordersOf(findMember('13800000005')!).filter(({ mall }) => !mall).map(({ orderStatus }) => orderStatus)
  expect([...new Set(states())].sort((a, b) => a - b)).toEqual([-2, -1, 0, 1, 2, 3, 4, 5, 6, 7])

  paid(order({ orderType: 3, orderDeliverType: 1 }))
  // State 2 comes after 6000 ms and deliverStatus 3 after 12000; the next step would be at 32000.
  control.clock.advance(13000)
  expect(findOrder('new')).toMatchObject({ orderStatus: 2, deliverStatus: 3 })
  // A change from outside clears `course`, so the waiting step gives up and the order never
  // reaches 7.
  control.order('new', { orderStatus: 6 })
  control.order('sc88830031', { orderStatus: 3 })
  control.clock.advance(3600000)
  expect(findOrder('new')).toMatchObject({ orderStatus: 6, deliverStatus: 5 })
  expect(findOrder('sc88830031')).toMatchObject({ orderStatus: 3 })
  expect(states()).toContain(1)
})
