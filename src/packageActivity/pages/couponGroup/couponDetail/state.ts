/*
 * Turns an order into the icon, title and text at the top of its page, from a coming payment
 * first, then orderStatus and, for completed coupon packs, refundStatus. A status without a case
 * gives an empty object, so callers must expect a missing title.
 */
import type { OrderDetail } from '@/api/records/order'
import type { OrderHead } from '@/features/order/OrderState.vue'
import { OrderKind, OrderStatus } from '@/common/orderStatus'
import { PAYMENT_COMING, REFUND_FAILED } from '@/features/order/order'
import { paymentComes } from '@/features/payment/placedOrders'

/** The head of a coupon-pack order. The order stays "completed" while a refund is requested. */
export function headOf(order: OrderDetail): OrderHead {
  const { orderType, orderStatus, refundStatus, textTip } = order
  // Stands before the switch so that it wins over the status, for example over 等待支付 of an unpaid
  // order.
  if (paymentComes(order)) return PAYMENT_COMING
  switch (orderStatus) {
    case OrderStatus.exception: return REFUND_FAILED
    case OrderStatus.closed: return { icon: 'warning', title: '订单已关闭', text: textTip }
    case OrderStatus.unpaid: return { icon: 'clock', title: '等待支付', then: '后将自动关闭订单' }
    case OrderStatus.cancelled: return { icon: 'warning', title: '订单已取消' }
    case OrderStatus.completed:
      if (orderType === OrderKind.couponPack && refundStatus === 1) return { icon: 'check-circle', title: '订单已退款' }
      if (orderType === OrderKind.couponPack && refundStatus === 0) return { icon: 'refresh', title: '订单退款中' }
      return { icon: 'check-circle', title: '订单已完成' }
  }
  return {}
}
