/*
 * Builds a ready-made subscription for the sandbox's data, placed in time around the current
 * clock. It saves a plan first and then returns the matching order fields, tied to that plan by
 * `zqgOrderNo`. Each call saves another plan, so call it once per order.
 */
import type { Order } from '../orders/order'
import { memberById } from '../accounts'
import { addressesOf, addressOnOrder } from '../accounts/addresses'
import { clock, DAY } from '../clock'
import { picture } from '../decoration/modules'
import { stores } from '../stores/data'
import { daysOf } from './days'
import { subscriptionGoods } from './goods'
import { savePlan } from './plans'

/** The fields of a running subscription of 13800000005; today is delivery `current` of `count`. If it is delivered, today's bottles have arrived. */
export function subscribed(way: 0 | 1, current: number, count: number, deliveryNum: number): Partial<Order> {
  const [goods] = subscriptionGoods
  const { goodsName, pictures: [first], price } = goods!
  // The first day lies `current - 1` days back: with `current` 3 it is the day before yesterday,
  // and index 2 is today.
  const days = daysOf('EVERY_DAY', clock.text((1 - current) * DAY).slice(0, 10), count).map((time, index) => ({
    time,
    deliveryNum,
    store: stores[0]!,
    received: way && index === current - 1 ? clock.text() : undefined,
  }))
  const receiver = way ? addressesOf(memberById(5)!)[0] : undefined
  const zqgOrderNo = savePlan({ memberId: 5, goods: goods!, activityId: 81, way, rule: 'EVERY_DAY', slot: 1, receiver, days })
  const quantity = count * deliveryNum
  // Ordered two days before the first delivery: `-1 - current` against `1 - current` days from
  // now.
  return {
    kvoOrderGoodsList: [{ goodsName, goodsImgUrl: picture(first!), price, quantity, skuCode: `M${goods!.id}00` }],
    realTotalMoney: price * quantity,
    createTime: clock.text((-1 - current) * DAY),
    ...receiver && addressOnOrder(receiver),
    mall: { zqgOrderNo },
  }
}
