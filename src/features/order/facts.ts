import type { Fact } from '@/components/FactCard.vue'
import { PayType } from '@/features/payment/payment'
import { OrderStatus } from './order'

interface Known { orderNo: string, jlposxsdh?: string, createTime: string, payType: number, tradeNo?: string, orderStatus: number }

/** What tells one order from another; the payment's own number only where there was a payment. A subscription has no `receipt` of a till. */
export function orderFacts({ orderNo, jlposxsdh, createTime, payType, tradeNo, orderStatus }: Known, payName?: string, receipt = true): Fact[] {
  return [
    { name: '订单号', value: orderNo, copy: true },
    ...receipt ? [{ name: '小票号', value: jlposxsdh }] : [],
    { name: '下单时间', value: createTime },
    { name: '支付方式', value: payName },
    ...(String(payType) !== PayType.balance && tradeNo ? [{ name: '支付流水', value: tradeNo, copy: orderStatus !== OrderStatus.unpaid }] : []),
  ]
}
