/*
 * Chooses the title and text that head a subscription order, from the order's status, its plan and
 * today's delivery. A head for the next delivery is prepared first and serves as the fallback;
 * refund, completion and closing are then tested before today's delivery, so they outrank it.
 */
import type { Head } from './mallOrder'
import type { MallOrder } from '@/api/records/mallOrder'
import { chainTime } from '@/common/date'
import { handsOut, MallStatus } from '@/common/orderStatus'
import { isPickUp } from '@/features/subscription/plan'
import { lines, refundAsked } from './mallOrder'

/**
 * A missing time gives "", so a title loses its date instead of showing a wrong one.
 */
const dayOf = (time: string | undefined, form: string) => time ? chainTime(time.replace(/-/g, '/')).format(form) : ''

/** `ready`: today's delivery waits at the store, which hands it out for a code */
interface PlanHead extends Head { delivered?: boolean, ready?: boolean }

/** The head for a subscription; `paid`: the customer comes from the payment. */
export function planHead({ orderStatus, payTime, shopName, planDetail: plan = {} }: MallOrder, paid: boolean): PlanHead {
  const pickUp = isPickUp(plan)
  const [brought, fetched] = pickUp ? ['自提', '取货'] : ['配送', '配送']
  const { currentCycle = 0, nextDeliveryTime, todayDeliveryPlan } = plan
  const today = chainTime().format('YYYY-MM-DD')
  const whyNoneToday = plan.planList?.find(({ time }) => time.slice(0, 10) === today)?.info
  // the next delivery is being refunded, so it won't come
  const isHeld = plan.planList?.some(({ time, status }) => status === 5 && time.slice(0, 10) === nextDeliveryTime?.slice(0, 10))
  const next = pickUp ? '商品待取货时，将以程序内消息提醒' : '商品进入配送流程时，将以程序内消息提醒'
  const ended = { title: '周期配送已全部完成', text: '如有疑问，请联系门店' }
  // the rest may have been refunded
  const coming = isHeld
    ? refundAsked
    : !nextDeliveryTime
        ? ended
        : { title: `第${currentCycle}次${brought} ${dayOf(nextDeliveryTime, 'MM月DD日')}`, text: lines(whyNoneToday, next) }
  // A pickup that already waits at the store (status 3) stays visible during a refund request, so
  // that the customer can still fetch it.
  if (orderStatus === MallStatus.refundAsked && !(pickUp && todayDeliveryPlan?.status === 3)) return refundAsked
  if (orderStatus === MallStatus.completed) return ended
  if (orderStatus === MallStatus.closed) return { title: '交易已关闭' }
  if (!todayDeliveryPlan) {
    // Success is shown only on the day of payment and when coming from it; a later visit gets the
    // next delivery instead.
    const isNew = !isHeld && orderStatus === MallStatus.subscribed && paid && dayOf(payTime, 'YYYY-MM-DD') === today
    return isNew ? { title: '支付成功', text: `您的商品将于${dayOf(nextDeliveryTime, 'YYYY年MM月DD日')}开始${brought}` } : coming
  }
  switch (todayDeliveryPlan.status) {
    case 3:
      if (!pickUp) return { title: `第${currentCycle}次配送流程中...`, text: '新鲜配送到家' }
      return { title: '今日订单待取餐', text: `请前往${shopName ?? ''}取餐`, ready: handsOut(orderStatus) }
    // The count is taken to point at the next delivery by now: with `currentCycle` 4, the third
    // one is reported as done.
    case 4: return { title: `第${currentCycle - 1}次${fetched}已完成`, text: `您已${pickUp ? '确认取餐' : '确认收货'}`, delivered: true }
    case 5: return refundAsked
    default: return coming
  }
}
