import type { Fact } from '@/components/FactCard.vue'
import { OrderStatus } from '@/common/orderStatus'
import { PayType } from '@/features/payment/payTypes'

interface Known { orderNo: string, jlposxsdh?: string, createTime: string, payType: number, tradeNo?: string, orderStatus: number }

/** The numbers and times of an order; the payment's number only if it was paid. `receipt`: has a till receipt, which subscriptions haven't. */
export function orderFacts({ orderNo, jlposxsdh, createTime, payType, tradeNo, orderStatus }: Known, payName?: string, receipt = true): Fact[] {
  return [
    { name: '订单号', value: orderNo, copy: true },
    ...receipt ? [{ name: '小票号', value: jlposxsdh }] : [],
    { name: '下单时间', value: createTime },
    { name: '支付方式', value: payName },
    ...(String(payType) !== PayType.balance && tradeNo ? [{ name: '支付流水', value: tradeNo, copy: orderStatus !== OrderStatus.unpaid }] : []),
  ]
}
