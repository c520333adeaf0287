import type { OrderDetail, PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { PaymentEnd } from '@/common/payment'
import type { Page } from '@/shell/page'
import { getOrderDetail } from '@/api'
import { OrderStatus } from '@/common/order'
import { payOrder } from '@/common/payment'

/** What a store order says of its payment. */
export function paymentOf({ orderStatus }: Pick<OrderDetail, 'orderStatus'>): PaymentEnd | undefined {
  const status = Number(orderStatus)
  if (status === OrderStatus.unpaid) return undefined
  return status > OrderStatus.unpaid && status !== OrderStatus.cancelled ? 'paid' : 'failed'
}

/** Pays an unpaid order again, the way that it was to be paid. */
export async function repay(page: Page, order: { orderNo: string, payType: number }, pay: (data: object) => Promise<Answer<PayParams>>): Promise<void> {
  const { orderNo, payType } = order
  const { data, message } = await pay({ orderNo, payType, isHeader: true, isVerified: 1 })
  if (!data) return page.toast(message)
  const end = await payOrder(page, { payType, params: data, read: () => getOrderDetail({ orderNo, isShowModel: true }), ended: paymentOf })
  if (end !== 'unknown') await page.toast(end === 'paid' ? '支付成功' : '支付失败', { duration: 1000 })
}
