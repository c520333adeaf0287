import type { MallOrder } from '@/api/records/mallOrder'
import type { OrderDetail, PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { PaymentEnd } from '@/common/payment'
import type { Page } from '@/shell/page'
import { getOrderDetail, getRePay } from '@/api'
import { orderGet, orderRePay } from '@/api/mall'
import { OrderStatus } from '@/common/order'
import { paymentApp, payOrder } from '@/common/payment'
import { globalData } from '@/globalData'

/** What an order of a store says of its payment. */
export function paymentOf({ orderStatus }: Pick<OrderDetail, 'orderStatus'>): PaymentEnd | undefined {
  const status = Number(orderStatus)
  if (status === OrderStatus.unpaid) return undefined
  return status > OrderStatus.unpaid && status !== OrderStatus.cancelled ? 'paid' : 'failed'
}

/** What one of the mall says; its 5 is a refund that was asked for, its 6 one that was made. */
export function mallPaymentOf({ orderStatus }: Pick<MallOrder, 'orderStatus'>): PaymentEnd | undefined {
  const status = Number(orderStatus)
  if (status === 0) return undefined
  return status > 0 && status !== 6 ? 'paid' : 'failed'
}

interface Kind<T> {
  pay: (data: object) => Promise<Answer<PayParams>>
  read: (data: object) => Promise<Answer<T>>
  ended: (order: T) => PaymentEnd | undefined
}
const storeOrders: Kind<OrderDetail> = { pay: getRePay, read: getOrderDetail, ended: paymentOf }
const mallOrders: Kind<MallOrder> = { pay: orderRePay, read: orderGet, ended: mallPaymentOf }

/** An unpaid order; a recharge that is to pay another one names that. */
interface Unpaid { orderNo: string, payType: number, productOrderNo?: string }

/** Pays an unpaid order again, the way that it was to be paid. After a long wait it lets the customer go on, and tells the end when that is known. */
export const repay = (page: Page, order: Unpaid, ofMall = false): Promise<void> => ofMall ? payAgain(page, order, mallOrders) : payAgain(page, order, storeOrders)

async function payAgain<T>(page: Page, { orderNo, payType, productOrderNo }: Unpaid, { pay, read, ended }: Kind<T>): Promise<void> {
  // the money has gone; the back end only has to learn of it
  if ([orderNo, productOrderNo].includes(globalData.paidOrder || '-')) return page.toast('支付确认中，请稍候')
  const { ok, data, message } = await pay({ orderNo, payType, isHeader: true, isVerified: 1 })
  // what needs no payment app needs no word of one either
  if (!ok || (!data && paymentApp(payType))) return page.toast(message)
  const params = { ...data, orderSn: productOrderNo || orderNo } as PayParams
  await new Promise<void>(late => {
    void payOrder(page, { payType, params, read: () => read({ orderNo, isHeader: true, isVerified: 1, isShowModel: true }), ended, late }).then(end => {
      late()
      if (end !== 'unknown') void page.toast(end === 'paid' ? '支付成功' : '支付失败', { duration: 1000 })
    })
  })
}
