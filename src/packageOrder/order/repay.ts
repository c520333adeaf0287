import type { Answer } from '@/api/types'
import type { PayParams, Timekeeper } from '@/common/payment'
import { getOrderDetail } from '@/api'
import { paymentApp, pollOrderStatus, startAppPayment } from '@/common/payment'
import * as shell from '@/shell'

const isKnown = ({ ok, data }: Answer<{ orderStatus: number }>): boolean => !ok || Number(data?.orderStatus) !== 0

/**
 * Pays an unpaid order again, the way that it was to be paid, and waits until the back end knows: an
 * order that still asks for its money invites to pay twice.
 */
export async function repay(keeper: Timekeeper, order: { orderNo: string, payType: number }, pay: (data: object) => Promise<Answer<PayParams>>): Promise<void> {
  const { orderNo, payType } = order
  const { ok, data, message } = await pay({ orderNo, payType, isHeader: true, isVerified: 1 })
  if (!ok) return shell.toast(message)
  const app = paymentApp(payType)
  if (app && !await startAppPayment(app, data!)) return shell.toast('支付失败')
  if (app) await new Promise(resolve => pollOrderStatus(keeper, () => getOrderDetail({ orderNo, isShowModel: true }), isKnown, resolve))
  await shell.toast('支付成功', { duration: 1000 })
}
