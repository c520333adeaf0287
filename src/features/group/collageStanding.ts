import type { Seats } from './clubStanding'
import type { GpbuyingUnionInfo, MarketGpbuying, MarketGpbuyingActivity } from '@/api/records/collage'
import type { OrderDetail } from '@/api/records/order'
import type { PaymentEnd } from '@/features/payment/paymentEnd'
import { chainTime, getCountdown } from '@/common/date'
import { OrderStatus } from '@/common/orderStatus'
import { paymentOf } from '@/features/payment/paymentEnd'

/** By `pageButtonStatus`: the state of the group for this customer, and the name of its button. */
const standings: Record<number, { text?: string, button: string }> = {
  0: { button: '邀请好友拼团' },
  1: { button: '立即参团' },
  2: { button: '重新开团' },
  3: { text: '恭喜你,拼团成功', button: '查看优惠券' },
  4: { text: '活动已结束', button: '返回首页' },
  5: { text: '', button: '仅限新用户' },
}

/** Why the group can't be joined, by its state. */
const closed: Record<number, string> = { 2: '您来晚了,拼团已成功', 9: '人数不足,拼团失败' }

/** Without a `text` the group waits for more members; so does a group of unknown state. */
export function standingOf({ pageButtonStatus, marketGpbuying }: GpbuyingUnionInfo): { text?: string, button: string } {
  const status = pageButtonStatus ?? -1
  if (status === 2) return { ...standings[2]!, text: closed[marketGpbuying?.states ?? 0] ?? '' }
  return standings[status] ?? { text: status < 0 ? undefined : '', button: '返回首页' }
}

const facesOf = ({ marketGpbuyingRecordReturnDTOList: members = [] }: GpbuyingUnionInfo) => members.map(({ headPortrait: userAvatar }) => ({ userAvatar }))
const sizeOf = ({ marketGpbuyingActivity }: GpbuyingUnionInfo) => marketGpbuyingActivity?.gpPeoplenum ?? 0

export const missingIn = (info: GpbuyingUnionInfo): number => Math.max(0, sizeOf(info) - facesOf(info).length)

/** Shows only a few members of a large group. */
export function seatsOf(info: GpbuyingUnionInfo): Seats {
  const [shown, missing] = [facesOf(info), missingIn(info)]
  if (sizeOf(info) <= 5) return { shown, more: false, free: missing }
  if (!missing) return shown.length > 10 ? { shown: shown.slice(0, 9), more: true, free: 0 } : { shown, more: false, free: 0 }
  return shown.length > 2 ? { shown: shown.slice(0, 2), more: true, free: Math.min(2, missing) } : { shown, more: true, free: 4 - shown.length }
}

/** The payment result shows at most nine members. */
const ROOM = 9

export function paidSeatsOf(info: GpbuyingUnionInfo): Seats {
  const large = sizeOf(info) > ROOM
  const shown = facesOf(info).slice(0, large ? ROOM : undefined)
  return { shown, more: large, free: Math.max(0, Math.min(sizeOf(info), ROOM) - shown.length) }
}

/** The payment state of an order in a group; a failed group's order counts as paid and refunded. */
export function collagePaymentOf(order: Pick<OrderDetail, 'orderStatus'>): PaymentEnd | undefined {
  return order.orderStatus === OrderStatus.cancelled ? 'returned' : paymentOf(order)
}

/** When a group closes: after the time that its activity allows, or when the activity ends. */
export function endOf({ registerTime }: MarketGpbuying, { endTime = '', expireDay = 0, expireHour = 0, expireMin = 0 }: MarketGpbuyingActivity): string {
  const limit = chainTime(registerTime).add(expireDay * 1440 + expireHour * 60 + expireMin, 'minute').format('YYYY-MM-DD HH:mm:ss')
  return endTime && endTime < limit ? endTime : limit
}

/** Days, hours, minutes and seconds until a moment; all 0 once it has passed. */
export const leftUntil = (end: string): number[] => Object.values(getCountdown(end)).map(part => Math.max(0, part))
