import type { DeliverySlotDay } from '@/api/records/store'
import type { OrderTypeCode } from '@/common/orderType'
import { chainTime } from '@/common/date'
import { OrderType } from '@/common/orderType'
import { isWithin } from '@/features/store/openHours'

/** What the slots need to know of the store. */
export interface SlotStore {
  openTime?: string
  isBusiness?: number
  deliveryTime?: string
  isSupportDelivery?: number
  /** 1: by a delivery service, else by the store's own couriers */
  deliveryType?: number
}

interface Slot {
  text: string
  /** YYYY-MM-DD HH:mm:ss; empty for the soonest pick-up, which depends on the moment of the order */
  moment: string
  soonest: boolean
}

/** `date`: YYYY-MM-DD */
export interface SlotDay { date: string, label: string, slots: Slot[] }

/** Indexes of the chosen day and time; `slot` null: a delivery day was opened, but no time chosen. */
export interface SlotChoice { day: number, slot: number | null }

/** The customer's choice: a day, maybe with a time. */
export interface Wish { date: string, moment?: string }

const MOMENT = 'YYYY-MM-DD HH:mm:ss'
const SOONEST_PICK_UP = '尽快取餐 | 约2~8分钟'
/** number of times before closing that aren't offered */
const LAST_SLOTS = 6

/** The days and times to choose from, beginning with "as soon as possible" if that is possible. */
export function slotDays(answer: DeliverySlotDay[], orderType: OrderTypeCode, store: SlotStore, now: number): SlotDay[] {
  const today = chainTime(now)
  const days = answer.map(({ dateStr, time, deliveryTimeList }): SlotDay => ({
    date: dateStr,
    label: time,
    slots: (deliveryTimeList ?? [])
      .slice(0, -LAST_SLOTS)
      .map(text => ({ text, moment: `${dateStr} ${text}:00`, soonest: false }))
      .filter(({ moment }) => moment > today.format(MOMENT)),
  }))
  // if the answer begins with tomorrow, adds today for "as soon as possible"
  if (answer[0]?.dateStr === today.add(1, 'day').format('YYYY-MM-DD')) {
    days.unshift({ date: today.format('YYYY-MM-DD'), label: `${today.format('MM-DD')}(今天)`, slots: [] })
  }
  const [first] = days
  if (!first) return []

  if (orderType === OrderType.takeAway && isWithin(store.openTime, now) && store.isBusiness === 1) {
    first.slots.unshift({ text: SOONEST_PICK_UP, moment: '', soonest: true })
  }
  if (orderType === OrderType.delivery && store.deliveryType === 1 && isWithin(store.deliveryTime, now) && store.isSupportDelivery === 1) {
    const arrival = today.add(45, 'minute')
    const soonest: Slot = { text: `尽快送达 | ${arrival.format('HH:mm')}`, moment: arrival.format('YYYY-MM-DD HH:mm:00'), soonest: true }
    // this is the last delivery of today
    const last = !today.add(105, 'minute').isSame(today, 'day')
    first.slots = last ? [soonest] : [soonest, ...first.slots]
  }
  return days
}

/** The only day of which a time may be chosen by itself: who orders from a store that delivers now doesn't expect it tomorrow. */
export const onlyDay = (orderType: OrderTypeCode, store: SlotStore, now: number): string | undefined =>
  orderType === OrderType.delivery && isWithin(store.deliveryTime, now) ? chainTime(now).format('YYYY-MM-DD') : undefined

/** The indexes of the customer's choice, by default of the first time, of the `only` day if there is one; undefined if it isn't offered any more. */
export function choose(days: SlotDay[], wish?: Wish, only?: string): SlotChoice | undefined {
  const wanted = wish?.date ?? only
  const day = days.findIndex(({ date, slots }) => wanted ? date === wanted : slots.length > 0)
  if (day < 0) return undefined
  const { date, slots } = days[day]!
  const first = slots.length && (!only || date === only) ? 0 : null
  const slot = wish?.moment ? slots.findIndex(({ moment }) => moment === wish.moment) : first
  return slot === -1 ? undefined : { day, slot }
}

export function slotAt(days: SlotDay[], { day, slot }: SlotChoice): Slot | undefined {
  return slot === null ? undefined : days[day]?.slots[slot]
}

/** Whether a time is one of today's first, for which the store's own couriers set out as soon as they can. */
const isAmongFirst = (count: number, days: SlotDay[], { day, slot }: SlotChoice, orderType: OrderTypeCode, store: SlotStore, now: number): boolean =>
  orderType === OrderType.delivery && store.deliveryType !== 1 && slot! < count && days[day]!.date === chainTime(now).format('YYYY-MM-DD')

/** The text of the time row. */
export function choiceText(days: SlotDay[], choice: SlotChoice, orderType: OrderTypeCode, store: SlotStore, now: number): string {
  const slot = slotAt(days, choice)
  if (!slot) return ''
  if (slot.soonest) return orderType === OrderType.delivery ? '尽快送达' : slot.text
  return isAmongFirst(1, days, choice, orderType, store, now) ? `尽快送达 | ${slot.text}` : `${days[choice.day]!.label} ${slot.text}`
}

/** The time for the order; `preCreateOrder` 1: booked for later, 0: as soon as possible. */
export function orderTime(
  days: SlotDay[],
  choice: SlotChoice,
  orderType: OrderTypeCode,
  store: SlotStore,
  now: number,
): { deliveryTime: string, preCreateOrder: 0 | 1 } {
  const slot = slotAt(days, choice)
  const soon = chainTime(now).add(5, 'minute').format(MOMENT)
  if (orderType === OrderType.dineIn) {
    // dine-in is always for now
    const today = days.find(({ date }) => date === soon.slice(0, 10))
    return { deliveryTime: today?.slots[0]?.moment || soon, preCreateOrder: 0 }
  }
  if (!slot || slot.soonest) return { deliveryTime: slot?.moment || soon, preCreateOrder: 0 }
  return { deliveryTime: slot.moment, preCreateOrder: isAmongFirst(2, days, choice, orderType, store, now) ? 0 : 1 }
}
