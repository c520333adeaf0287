import type { PayChoice } from './payChoice'
import type { PaymentEnd } from './paymentEnd'
import type { PayParams } from '@/api/records/order'
import type { OrderRequest, RechargeAndPayRequest } from '@/api/records/ordering'
import type { Answer } from '@/api/types'
import type { Route } from '@/pageTable'
import type { Page } from '@/shell/page'
import type { SentOrder } from '@/stored'
import * as shell from '@/shell'
import { PayType } from './payTypes'
import { placeOnce } from './placeOnce'

// The steps that the checkouts of stores and mall share after an order is sent.

interface Sending<Request> {
  create: (request: Request) => Promise<Answer<PayParams>>
  /** recharges the balance, which then pays the order */
  createRecharged: (request: RechargeAndPayRequest<Request>) => Promise<Answer<PayParams>>
}

/** The `payTypeList` of an order: a gift card first, then `payType` if anything is left to pay. */
export const payTypeList = ({ giftFlag, totalMoney }: PayChoice, payType: string): string[] =>
  giftFlag ? [PayType.giftCard, payType].slice(0, totalMoney ? 2 : 1) : [payType]

/** Places the order of a checkout once, together with the recharge that pays it, if any. */
export function placeOrder<Request extends OrderRequest>(
  page: Page,
  orderRequest: Request,
  sent: SentOrder,
  { create, createRecharged }: Sending<Request>,
): ReturnType<typeof placeOnce> {
  const { payType, payTypeList, couponBillNoList } = orderRequest
  const { recharge } = sent
  return placeOnce(page, { ...sent, takesCoupons: true }, () => {
    if (!recharge) return create(orderRequest)
    const lift = shell.block('支付确认中')
    return createRecharged({ orderRequest, rechargeRequest: { couponBillNoList, orderSource: 3, payType, payTypeList, price: recharge } }).finally(lift)
  })
}

/** Shows whether a payment has succeeded or failed, unless the order's page does already; `paid` is the checkout's message for success. */
export async function tellPayment(page: Page, end: PaymentEnd, paid = '支付成功', duration = 1000): Promise<void> {
  if (!page.inFront) return
  if (end === 'paid') await page.toast(paid, { duration })
  if (end === 'failed') await page.toast('支付失败', { duration: 1000 })
}

/** If an order was refused because another one is unpaid, opens that one. False: refused for another reason. */
export async function openUnpaid(
  page: Page,
  route: Route,
  { code, refused, message }: Answer,
  query: Record<string, string | undefined> = {},
): Promise<boolean> {
  if (code !== 9002 || !refused) return false
  await page.toast(message, { duration: 1000 })
  void page.redirect(route, { in: 'pay', orderNo: String(refused), ...query })
  return true
}
