import type { DeliveryAddress } from '../../src/api/records/address'
import type { Member } from '../accounts'
import type { Goods } from '../mall/catalogue'
import type { Order } from '../orders/order'
import type { Store } from '../stores/data'
import type { Rule } from './days'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { allOrders, findOrder, newNumber } from '../orders/order'
import { state } from '../state'
import { firstPossible, today } from './days'

export interface Delivery {
  /** YYYY-MM-DD */
  time: string
  deliveryNum: number
  store: Store
  /** when the customer has received it, if it was confirmed or scanned */
  received?: string
  /** "open": refund requested, "done": refunded */
  refund?: 'open' | 'done'
}

/** The deliveries that a member has chosen, earliest first. A plan can be ordered once. */
export interface Plan {
  orderNo: string
  memberId: number
  goods: Goods
  activityId: number
  /** 0 collected in a store, 1 delivered */
  way: number
  rule: Rule
  /** 1 in the morning, 2 in the evening */
  slot: number
  /** the delivery address, once the plan is ordered */
  receiver?: DeliveryAddress
  /** the code that a store scans to hand out today's bottles */
  code: string
  days: Delivery[]
}

const saved = state(() => ({ plans: new Map<string, Plan>(), codes: 0 }))

export const newCode = (): string => String(10000000 + ++saved.codes * 7654321 % 90000000)
export const planByCode = (code: string): Plan | undefined => [...saved.plans.values()].find(plan => plan.code === code)

export function savePlan(plan: Omit<Plan, 'orderNo' | 'code'>): string {
  const orderNo = newNumber('zq')
  saved.plans.set(orderNo, { orderNo, code: newCode(), ...plan })
  return orderNo
}

export const planOfOrder = ({ mall }: Order): Plan | undefined => saved.plans.get(String(mall?.zqgOrderNo))

/** The order of a plan; an order that was closed without payment doesn't count. */
export const orderOfPlan = ({ orderNo }: Plan): Order | undefined =>
  allOrders().find(({ mall, orderStatus }) => mall?.zqgOrderNo === orderNo && orderStatus !== -1)

/** A member's plan, by its own number or that of its order. */
export function planOf(member: Member, number: unknown): Plan {
  const order = findOrder(number)
  const plan = order ? planOfOrder(order) : saved.plans.get(String(number))
  return plan?.memberId === member.id ? plan : refuse(500, '订奶计划不存在')
}

/** Hours in which a delivery is on its way. For a pick-up the bottles are ready all day. */
const hours: Record<number, [from: string, to: string]> = { 1: ['00:00', '07:00'], 2: ['19:00', '21:00'] }
const hoursOf = ({ way, slot }: Plan) => way ? hours[slot] ?? hours[1]! : ['00:00', '24:00'] as const

export const endOf = (plan: Plan, { time }: Delivery): string => `${time} ${hoursOf(plan)[1]}`

/** 1 upcoming, 2 being prepared, 3 on its way or ready, 4 done, 5 refund requested, 6 refunded. */
export function statusOf(plan: Plan, delivery: Delivery): number {
  const { time, received, refund } = delivery
  if (refund) return refund === 'open' ? 5 : 6
  if (received || endOf(plan, delivery) <= clock.text()) return 4
  if (`${time} ${hoursOf(plan)[0]}` <= clock.text()) return 3
  return time < firstPossible() ? 2 : 1
}

export const bottlesOf = (days: Delivery[]): number => days.reduce((sum, { deliveryNum }) => sum + deliveryNum, 0)
export const todayOf = ({ days }: Plan): Delivery | undefined => days.find(({ time }) => time === today())

/** Deliveries that aren't prepared yet, and so can still be changed or refunded. */
export const openDays = (plan: Plan): Delivery[] => plan.days.filter(delivery => statusOf(plan, delivery) === 1)
/** Deliveries that the customer hasn't received yet. */
export const comingDays = (plan: Plan): Delivery[] => plan.days.filter(delivery => statusOf(plan, delivery) < 4)

/** The order number of a single delivery. */
export const childNumber = (plan: Plan, delivery: Delivery): string => `${(orderOfPlan(plan) ?? plan).orderNo}-${plan.days.indexOf(delivery) + 1}`
