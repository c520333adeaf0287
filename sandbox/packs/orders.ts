/*
 * Sells packs as orders of type 4 and takes them through payment and refund. The sales status is
 * checked before an order is created, the orderPaid event then grants the coupons, and each coupon
 * carries its order number in boughtWith. A refund request sets refundStatus and refuseStatus to 0
 * on the order, and decidePackRefund later settles it, so the order itself holds the whole state
 * of the refund.
 */
import type * as api from '../../src/api'
import type * as activApi from '../../src/api/activ'
import type { OrderDetail } from '../../src/api/records/order'
import type { Coupon, Order } from '../records'
import type { Pack } from './catalogue'
import { memberById } from '../accounts'
import { post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { demand } from '../demand'
import { happened, on } from '../events'
import { placeToPay } from '../orders/create'
import { closeOrder, findOrder, idOf, newOrder, ordersOf } from '../orders/order'
import { findStore, stores } from '../stores/data'
import { couponsBought, grantCoupon, isUnused } from '../wallet/coupons'
import { findPack, packOf, salesStatus } from './catalogue'

/** The fields of an order for a pack. */
export function packed({ id, name, pictures: [picture], price }: Pack): Pick<Order, 'orderType' | 'realTotalMoney' | 'detailGroupDTOList'> {
  const goodsImgUrl = `/pictures/${picture}.svg`
  return {
    orderType: 4,
    realTotalMoney: price,
    detailGroupDTOList: [{ activityId: id, goodsName: name, goodsImgUrl, surfacePic: goodsImgUrl, price, quantity: 1 }],
  }
}

/**
 * Indexed by the result of salesStatus, so the texts must stay in the order of its codes: 2 gives
 * 已售完 and 4 gives 活动未开始.
 */
const refusals = ['', '活动已结束', '已售完', '您已购买', '活动未开始', '活动已暂停']

post<typeof activApi.couponPay>('/corvel/order/createCouponOrder', ({ member, body }) => {
  const pack = findPack(body.activityId) ?? refuse(500, '活动不存在')
  const refusal = refusals[salesStatus(pack, member)]
  if (refusal) refuse(500, refusal)
  const store = findStore(body.shopCode)
  if (pack.goods && !store) refuse(500, '请选择门店')
  demand(body, { shopCode: store?.storeShortCode })
  // closes an earlier unpaid order for the same pack
  for (const order of ordersOf(member)) {
    // salesStatus reports 3 only for orders with an orderStatus above 0, so a member with an
    // unpaid order gets this far and has it replaced.
    if (packOf(order) === pack && order.orderStatus === 0) closeOrder(order)
  }
  // Only packs with goods insist on a store; for the others the first store stands in when none
  // was found.
  return placeToPay(member, newOrder(member, store ?? stores[0]!, { ...packed(pack), payType: Number(body.payType) }))
})

on('orderPaid', order => {
  const member = memberById(order.memberId)
  // packOf gives undefined for orders of other types, so they fall through to the empty list.
  // Count, days and gift are taken off here because a granted coupon holds only the fields of its
  // kind.
  for (const { count, days, gift, ...kind } of packOf(order)?.coupons ?? []) {
    const coupon: Omit<Coupon, 'billNo'> = { ...kind, validTo: clock.text(days * DAY), boughtWith: order.orderNo }
    // Pack 11 yields 8 + 2 + 1 = 11 separate coupons, all with the same order number.
    for (let n = 0; n < count; n++) grantCoupon(member!, coupon)
  }
})

/** A pack can only be refunded as a whole, and once. */
const isRefundable = (order: Order) => order.orderStatus === 4 && order.refuseStatus === undefined && isUnused(order)

/** The extra fields in the record of a pack's order. */
export function packRecord(order: Order): Partial<OrderDetail> {
  if (!packOf(order)) return {}
  // The sort compares text, so the last entry is the latest date only while validTo starts with
  // year, month and day in fixed width. Without coupons `last` is undefined and no date is sent.
  const last = couponsBought(order).map(({ validTo }) => validTo).sort().at(-1)
  return { ticketAllowRefund: isRefundable(order) ? 1 : 0, maxDisabledDate: last && `有效期至${last.slice(0, 10)}` }
}

post<typeof api.userCreateOrderReturnApply>('/corvel/order/orderReturnApply/userCreateOrderReturnApply', ({ member, body }) => {
  const order = ordersOf(member).find(one => packOf(one) && idOf(one) === Number(body.orderId)) ?? refuse(500, '订单不存在')
  // Must come before isRefundable, which is also false for a pending request; the member would
  // otherwise be told that a coupon was used.
  if (order.refuseStatus !== undefined) refuse(500, '退款申请已提交，请勿重复申请')
  if (!isRefundable(order)) refuse(500, order.orderStatus === 4 ? '券已使用，无法退款' : '当前订单状态不支持退款')
  // a text is only allowed for reason 0
  demand(body, {
    returnType: 1,
    refuseResult: 1,
    returnStatus: 0,
    oldStatus: 1,
    refuseOriginator: 1,
    refuseReasonDesc: Number(body.refuseReasonType) ? '' : body.refuseReasonDesc,
  })
  // Clears the reason of an earlier refusal, since a refused member may ask again.
  Object.assign(order, { refundStatus: 0, refuseStatus: 0, turnDownReason: undefined })
})

/** Accepts a requested refund of a pack, or refuses it with a reason. False: the order isn't for a pack. */
export function decidePackRefund(orderNo: string, turnDownReason?: string): boolean {
  const order = findOrder(orderNo)
  if (!order || !packOf(order)) return false
  if (order.refundStatus !== 0) refuse(404, `Nobody has asked for the money of ${orderNo}`)
  // A given reason refuses the refund outright. Without one the coupons are checked again, as one
  // may have been used while the request was waiting.
  const refusal = turnDownReason ?? (isUnused(order) ? undefined : '券已使用，无法退款')
  if (refusal) {
    // Resetting refuseStatus to undefined makes the order refundable again and reopens its pick-up
    // plan.
    Object.assign(order, { refundStatus: 2, refuseStatus: undefined, turnDownReason: refusal })
  } else {
    // With refundStatus 1 the order no longer counts as sold, which frees its stock and lets the
    // member buy the pack again.
    Object.assign(order, { refundStatus: 1, refuseStatus: 1, refuseMoney: order.realTotalMoney, textTip: '款项已原路退回' })
    happened('orderClosed', order)
  }
  return true
}
