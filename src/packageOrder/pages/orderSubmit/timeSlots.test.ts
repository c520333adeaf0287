/*
 * Checks the time choice of an order on one fixed day, 2026-03-05. Sample answers go through
 * slotDays at a given moment, choose picks indexes from the resulting days, and choiceText and
 * orderTime turn these into the row's text and the order's fields. The same moment must be passed
 * at each step, since past times are dropped and the soonest ones are worked out from it.
 */
import type { SlotStore } from './timeSlots'
import type { DeliverySlotDay } from '@/api/records/store'
import type { OrderTypeCode } from '@/common/orderType'
import { describe, expect, it } from 'vitest'
import { timeOf } from '@/common/date'
import { choiceText, choose, orderTime, slotDays } from './timeSlots'

const at = (time: string) => timeOf(`2026-03-05 ${time}`)
/**
 * Hourly times: "10" gives 10:00 to 21:00, of which slotDays keeps 10:00 to 15:00 at most, as it
 * cuts the last six.
 */
const times = (first: string, count = 12) => Array.from({ length: count }, (_, index) => `${String(Number(first.slice(0, 2)) + index).padStart(2, '0')}:00`)
const today = { dateStr: '2026-03-05', time: '03-05(今天)', deliveryTimeList: times('10') }
const tomorrow = { dateStr: '2026-03-06', time: '03-06(明天)', deliveryTimeList: times('08') }
const later = { dateStr: '2026-03-07', time: '03-07(后天)', deliveryTimeList: times('08') }

const pickUp: SlotStore = { openTime: '07:00-22:00', isBusiness: 1 }
const byRider: SlotStore = { deliveryTime: '08:00-23:30', isSupportDelivery: 1, deliveryType: 1 }
/**
 * Any deliveryType but 1 gets no separate "soonest" slot; instead, today's first two listed times
 * count as soon.
 */
const byStore: SlotStore = { ...byRider, deliveryType: 2 }

// No wish is passed, so the first day that has times wins. An outside rider arrives 45 minutes
// from now: 23:20 gives 00:05 on the next date, though the slot stays under today. Dine-in at
// 21:00 loses its only time, 21:15, to the cut, so the text shows tomorrow while the order takes
// now plus five minutes, 21:05.
describe('an untouched choice', () => {
  it.each([
    ['take-away, open', '1', pickUp, '09:30', [today, tomorrow], '尽快取餐 | 约2~8分钟', '2026-03-05 09:35:00', 0],
    ['take-away, closed today', '1', pickUp, '23:00', [tomorrow], '03-06(明天) 08:00', '2026-03-06 08:00:00', 1],
    ['outside rider', '3', byRider, '09:30', [today], '尽快送达', '2026-03-05 10:15:00', 0],
    ['outside rider, arriving after midnight', '3', byRider, '23:20', [today], '尽快送达', '2026-03-06 00:05:00', 0],
    ['outside rider, closed today', '3', { ...byRider, deliveryTime: '08:00-20:30' }, '22:20', [tomorrow], '03-06(明天) 08:00', '2026-03-06 08:00:00', 1],
    [
      'outside rider, whose hours are over',
      '3',
      { ...byRider, deliveryTime: '08:00-22:00' },
      '22:20',
      [today, tomorrow],
      '03-06(明天) 08:00',
      '2026-03-06 08:00:00',
      1,
    ],
    ['the store\'s own couriers', '3', byStore, '09:30', [today], '尽快送达 | 10:00', '2026-03-05 10:00:00', 0],
    ['the store\'s own couriers, closed today', '3', byStore, '23:56', [tomorrow, later], '03-06(明天) 08:00', '2026-03-06 08:00:00', 1],
    ['the store\'s own couriers, closed tomorrow too', '3', byStore, '23:40', [later], '03-07(后天) 08:00', '2026-03-07 08:00:00', 1],
    ['dine-in, where "soonest" was chosen before', '2', pickUp, '09:30', [today], '03-05(今天) 10:00', '2026-03-05 10:00:00', 0],
    [
      'dine-in, when today has no more times',
      '2',
      pickUp,
      '21:00',
      [{ ...today, deliveryTimeList: ['21:15'] }, tomorrow],
      '03-06(明天) 08:00',
      '2026-03-05 21:05:00',
      0,
    ],
  ] satisfies [string, OrderTypeCode, SlotStore, string, DeliverySlotDay[], string, string, 0 | 1][])(
    '%s',
    (_, orderType, store, time, answer, text, deliveryTime, preCreateOrder) => {
      const now = at(time)
      const days = slotDays(answer, orderType, store, now)
      const choice = choose(days)!
      expect(choiceText(days, choice, orderType, store, now)).toBe(text)
      expect(orderTime(days, choice, orderType, store, now)).toEqual({ deliveryTime, preCreateOrder })
    },
  )
})

it('keeps the empty day of a store that opens tomorrow, and the last six times for the store', () => {
  // Pick-up ended at 22:00, so the day added for today gets no "soonest" slot and stays empty.
  const days = slotDays([tomorrow], '1', pickUp, at('23:00'))
  expect(days.map(({ label, slots }) => [label, slots.length])).toEqual([['03-05(今天)', 0], ['03-06(明天)', 6]])
  // At 21:55 the store is still open, so the added day holds just the "soonest" slot.
  expect(slotDays([tomorrow, later], '1', pickUp, at('21:55')).map(({ label, slots }) => [label, slots[0]?.text])).toEqual([
    ['03-05(今天)', '尽快取餐 | 约2~8分钟'],
    ['03-06(明天)', '08:00'],
    ['03-07(后天)', '08:00'],
  ])
  // All six times are still ahead at 09:00; the cut alone empties the day.
  expect(slotDays([{ ...today, deliveryTimeList: times('10', 6) }], '2', pickUp, at('09:00'))[0]!.slots).toEqual([])
})

it('finds a tapped time again, whatever was put in front of it', () => {
  const days = slotDays([today, tomorrow], '1', pickUp, at('09:30'))
  // "Soonest" takes index 0 and 10:00 index 1, which moves 11:00 to 2.
  expect(choose(days, { date: '2026-03-05', moment: '2026-03-05 11:00:00' })).toEqual({ day: 0, slot: 2 })
  expect(choose(days, { date: '2026-03-05', moment: '2026-03-05 09:00:00' })).toBeUndefined()
  // A minute after 11:00 that time is filtered out, so the wish finds nothing.
  expect(choose(slotDays([today, tomorrow], '1', pickUp, at('11:01')), { date: '2026-03-05', moment: '2026-03-05 11:00:00' })).toBeUndefined()
  expect(choose(days, { date: '2026-03-06' })).toEqual({ day: 1, slot: 0 })
  // Take-away has no "among the first" rule, so a listed time is booked for later.
  expect(orderTime(days, { day: 0, slot: 2 }, '1', pickUp, at('09:30'))).toEqual({ deliveryTime: '2026-03-05 11:00:00', preCreateOrder: 1 })
})
