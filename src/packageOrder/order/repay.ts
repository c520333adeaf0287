import type { OrderDetail, PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { PaymentEnd } from '@/common/payment'
import type { Page } from '@/shell/page'
import { getOrderDetail } from '@/api'
import { OrderStatus } from '@/common/order'
import { payOrder } from '@/common/payment'
import { globalData } from '@/globalData'

/** What a store order says of its payment. */
export function paymentOf({ orderStatus }: Pick<OrderDetail, 'orderStatus'>): PaymentEnd | undefined {
  const status = Number(orderStatus)
  if (status === OrderStatus.unpaid) return undefined
  return status > OrderStatus.unpaid && status !== OrderStatus.cancelled ? 'paid' : 'failed'
}

/** Pays an unpaid order again, the way that it was to be paid. After a long wait it lets the customer go on, and tells the end when that is known. */
export async function repay(page: Page, { orderNo, payType }: { orderNo: string, payType: number }, pay: (data: object) => Promise<Answer<PayParams>>): Promise<void> {
  // the money has gone; the back end only has to learn of it
  if (globalData.paidOrder === orderNo) return page.toast('支付确认中，请稍候')
  const { data: params, message } = await pay({ orderNo, payType, isHeader: true, isVerified: 1 })
  if (!params) return page.toast(message)
  await new Promise<void>(late => {
    void payOrder(page, { payType, params, read: () => getOrderDetail({ orderNo, isShowModel: true }), ended: paymentOf, late }).then(end => {
      late()
      if (end !== 'unknown') void page.toast(end === 'paid' ? '支付成功' : '支付失败', { duration: 1000 })
    })
  })
}
