import type * as cycleBuyApi from '../../src/api/cycleBuy'
import type { ZqgPlan } from '../../src/api/records/subscription'
import type { Order } from '../orders/order'
import type { Plan } from './plans'
import { addressLine } from '../../src/features/address/address'
import { post } from '../backEnd'
import { picture } from '../decoration/modules'
import { ruleNames } from './days'
import { bottlesOf, childNumber, comingDays, openDays, orderOfPlan, planOf, planOfOrder, statusOf, todayOf } from './plans'

// The records of a subscription, calculated from its deliveries and the time.

/** The last delivery, with courier and photo. */
function latest(plan: Plan): ZqgPlan['latestDeliveryPlan'] {
  const last = plan.days.findLast(delivery => statusOf(plan, delivery) === 4)
  if (!last || !plan.way) return undefined
  return {
    deliveryUser: '王师傅',
    deliveryUserMobile: '13900000077',
    deliveryTime: last.received ?? `${last.time} ${plan.slot === 2 ? '20:12' : '06:24'}:00`,
    imageUrl: picture('doorstep'),
  }
}

function recordOf(plan: Plan, order = orderOfPlan(plan)): ZqgPlan {
  const { orderNo, activityId, way, rule, slot, receiver, days, code } = plan
  const coming = comingDays(plan)
  const today = todayOf(plan)
  const { store, deliveryNum } = openDays(plan)[0] ?? coming[0] ?? days.at(-1)!
  return {
    orderNo: order?.orderNo ?? orderNo,
    activityId,
    cycle: days.length,
    deliveryNum,
    surplusNum: bottlesOf(coming),
    deliveryType: way,
    deliveryTypeTxt: way ? '门店配送' : '到店自提',
    deliveryModel: ruleNames[rule],
    deliveryTimeMode: slot,
    startTime: days[0]!.time,
    endTime: days.at(-1)!.time,
    firstDeliveryTime: days[0]!.time,
    refuseStatus: days.some(({ refund }) => refund === 'open') ? 1 : undefined,
    shopInfo: {
      shopId: store.id,
      shopCode: store.storeCode,
      shortShopCode: store.storeShortCode,
      shopName: store.storeName,
      shopAddress: store.address,
      shopTimeSlot: store.openTime,
    },
    receiverInfo: receiver && { receiverId: receiver.id, receiverName: receiver.name, receiverPhone: receiver.mobile, receiverAddress: addressLine(receiver) },
    planList: days.map(delivery => ({ time: delivery.time, status: statusOf(plan, delivery), deliveryNum: delivery.deliveryNum })),
    todayDeliveryPlan: today && { status: statusOf(plan, today), childrenOrderNo: childNumber(plan, today), verificationCode: way ? undefined : code },
    latestDeliveryPlan: latest(plan),
    currentCycle: Math.min(days.length, days.filter(delivery => statusOf(plan, delivery) === 4).length + 1),
    // also while a refund is pending
    nextDeliveryTime: days.find(delivery => [1, 2, 5].includes(statusOf(plan, delivery)))?.time,
  }
}

post<typeof cycleBuyApi.planDetail>('/corvel/zqg/activity/info/planDetail', ({ member, body }) => recordOf(planOf(member, body.orderNo)))

/** The extra fields in the record of a subscription's order. */
export function subscriptionOf(order: Order) {
  const plan = planOfOrder(order)
  if (!plan) return undefined
  const planDetail = recordOf(plan, order)
  const today = todayOf(plan)
  const current = today ?? comingDays(plan)[0]
  return {
    planDetail,
    todayDeliveryPlan: today && { status: statusOf(plan, today) },
    refuseStatus: planDetail.refuseStatus,
    // state of today's delivery, else of the next; absent before the payment and after the end
    childrenOrderStatus: current && order.orderStatus === 20 ? statusOf(plan, current) : undefined,
    ...current && { shopName: current.store.storeName, storeTel: current.store.storeTel },
  }
}
