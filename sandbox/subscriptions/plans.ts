import type { Member } from '../accounts'
import type { Goods } from '../mall/catalogue'
import type { Store } from '../stores/data'
import type { Rule } from './days'
import { refuse } from '../backEnd'
import { newNumber } from '../orders/order'
import { state } from '../state'

/** The deliveries that a member has chosen. An order can be placed for them once. */
export interface Plan {
  orderNo: string
  memberId: number
  goods: Goods
  activityId: number
  /** 0 collected at the store, 1 brought by it */
  way: number
  rule: Rule
  /** 1 in the morning, 2 in the evening */
  slot: number
  store: Store
  /** address of the store-delivery book that it is brought to */
  addressId?: number
  /** bottles a delivery, as last chosen */
  deliveryNum: number
  days: { time: string, deliveryNum: number }[]
}

const saved = state(() => ({ plans: new Map<string, Plan>() }))

export function savePlan(plan: Omit<Plan, 'orderNo'>): string {
  const orderNo = newNumber('zq')
  saved.plans.set(orderNo, { orderNo, ...plan })
  return orderNo
}

export function planOf(member: Member, orderNo: unknown): Plan {
  const plan = saved.plans.get(String(orderNo))
  return plan?.memberId === member.id ? plan : refuse(500, '订奶计划不存在')
}

export const bottlesOf = ({ days }: Pick<Plan, 'days'>): number => days.reduce((sum, { deliveryNum }) => sum + deliveryNum, 0)
