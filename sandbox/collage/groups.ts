import type { Member, Order } from '../records'
import type { Activity } from './activities'
import { chainTime } from '../../src/common/date'
import { memberById } from '../accounts'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { enter, findOrder } from '../orders/order'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'
import { activityOf, couponOf, isOver } from './activities'

/** ms for which a group waits for members */
export const LIFE = DAY

/** A paid place; strangers have no order. */
interface Place { orderNo?: string, headPortrait: string }

/** People who buy a coupon goods together. `states`: 1 waits for members, 2 complete, 9 failed. */
export interface Group { gpId: string, activity: Activity, registerTime: string, closes: string, states: 1 | 2 | 9, places: Place[] }

const kept = state(() => ({ groups: [] as Group[] }))

export const findGroup = (gpId: unknown): Group | undefined => kept.groups.find(one => one.gpId === gpId)
export const ordersIn = ({ places }: Group): Order[] => places.flatMap(({ orderNo }) => findOrder(orderNo) ?? [])
export const orderIn = (group: Group, member?: Member): Order | undefined => ordersIn(group).find(({ memberId }) => memberId === member?.id)

/** Opens a group; it closes at the latest with its activity. */
export function openGroup(activity: Activity, gpId = `G${activity.id}${kept.groups.length + 1}`): Group {
  const closes = [clock.text(LIFE), activity.endTime].sort()[0]!
  const group: Group = { gpId, activity, registerTime: clock.text(), closes, states: 1, places: [] }
  kept.groups.push(group)
  clock.after(chainTime(closes).valueOf() - clock.now(), () => {
    if (group.states !== 1) return
    group.states = 9
    for (const order of ordersIn(group)) giveBack(order, '人数不足，未能成团')
  })
  return group
}

/** changes the state of an order after its payment has been handled */
const then = (order: Order, orderStatus: number) => clock.after(0, () => enter(order, { orderStatus }))
const giveBack = (order: Order, textTip: string) => then(Object.assign(order, { textTip }), 5)

/** Takes a place. With the last one the group is complete, and all members get their coupon. */
function take(group: Group, place: Place): void {
  group.places.push(place)
  if (group.places.length < group.activity.size) return
  group.states = 2
  for (const order of ordersIn(group)) {
    then(order, 4)
    grantCoupon(memberById(order.memberId)!, { ...couponOf(group.activity), validTo: clock.text(30 * DAY), boughtWith: order.orderNo })
  }
}

/** Lets strangers join a group, at most as many as there are free places. */
export function letJoin(group: Group, people = 1): void {
  for (let face = 1; face <= people && group.states === 1; face++) take(group, { headPortrait: `/pictures/avatar-${(group.places.length + face) % 8}.svg` })
}

/** A payment takes a place in the group; if none is left, the money is refunded. */
on('orderPaid', order => {
  const [line] = order.detailGroupDTOList
  const activity = order.orderType === 5 && order.orderStatus === 2 ? activityOf(line?.activityId) : undefined
  if (!activity) return
  const member = memberById(order.memberId)!
  const group = line!.gpId ? findGroup(line!.gpId) : isOver(activity) ? undefined : openGroup(activity)
  if (group?.states !== 1 || orderIn(group, member)) return giveBack(order, '来晚啦，该团已没有您的名额')
  line!.gpId = group.gpId
  take(group, { orderNo: order.orderNo, headPortrait: member.headPortrait })
})

on('orderClosed', ({ orderNo }) => {
  const group = kept.groups.find(({ states, places }) => states === 1 && places.some(place => place.orderNo === orderNo))
  if (group) group.places = group.places.filter(place => place.orderNo !== orderNo)
})
