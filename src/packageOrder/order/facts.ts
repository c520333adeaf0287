import type { OrderDetail } from '@/api/records/order'
import type { Fact } from '@/components/FactCard.vue'
import { OrderStatus } from '@/common/order'
import { PayType } from '@/common/payment'

/** What tells one order from another; the payment's own number only where there was a payment. */
export function orderFacts({ orderNo, jlposxsdh, createTime, payType, tradeNo, orderStatus }: OrderDetail, payName?: string): Fact[] {
  return [
    { name: '订单号', value: orderNo, copy: true },
    { name: '小票号', value: jlposxsdh },
    { name: '下单时间', value: createTime },
    { name: '支付方式', value: payName },
    ...(String(payType) !== PayType.balance && tradeNo ? [{ name: '支付流水', value: tradeNo, copy: Number(orderStatus) !== OrderStatus.unpaid }] : []),
  ]
}
