import type { Page } from '@/shell/page'
import type { PlacedOrder } from '@/stored'
import { paymentOf } from '@/features/payment/paymentEnd'
import { noteOrder, placedOrder, placedOrders } from '@/features/payment/placedOrders'
import { globalData } from '@/globalData'
import { isOver, watchOrder } from './repay'

export const RESULT = 'packageMy/pages/my-rechargeFinish/my-rechargeFinish'

/** A recharge, with what its result page is opened with. */
type Recharge = Required<Pick<PlacedOrder, 'orderNo' | 'result'>>

const waiting = () => placedOrders().filter((one): one is PlacedOrder & Recharge => !!one.orderNo && !!one.result && !one.settled)

export const forgetRecharge = (orderNo = ''): void => noteOrder(orderNo, { settled: true })

/** Tells that a recharge was paid; whoever is on another page hears of it when he comes back. Its gifts are handed out there. */
export async function showRecharge(page: Page, { orderNo, result }: Recharge): Promise<void> {
  if (!page.inFront) return
  if (!result.orderNo) forgetRecharge(orderNo)
  globalData.shownRecharge = orderNo
  void page.toast('支付成功', { duration: 500 })
  await page.open(RESULT, result)
}

/** One was paid at last on a page for orders of all kinds. False: it is no recharge, or was placed on another phone, which alone knows what comes with it. */
export async function showRepaid(page: Page, orderNo: string): Promise<boolean> {
  const { result } = placedOrder(orderNo) ?? {}
  if (result) await showRecharge(page, { orderNo, result })
  return !!result
}

/**
 * Looks after the recharges whose end nobody has seen, and shows one that was paid meanwhile. While one is
 * `paying`, or nobody knows, no other may be paid. One whose gifts can't be had now doesn't come up `again`
 * by itself. `before` another payment one that nobody has paid is given up, once the back end has had time to hear of it.
 */
export async function resumeRecharges(page: Page, { again = false, before = false } = {}): Promise<'shown' | 'paying' | 'unknown' | undefined> {
  if (again) globalData.shownRecharge = ''
  for (const one of waiting()) {
    if (globalData.shownRecharge === one.orderNo) continue
    const { code, data } = await watchOrder(one.orderNo).read()
    const end = data && paymentOf(data)
    if (end === 'paid') {
      await showRecharge(page, one)
      return 'shown'
    }
    if (end === 'failed') forgetRecharge(one.orderNo)
    else if (one.paid) return 'paying'
    else if (!code) return 'unknown'
    else if (before && !await isOver(page, one.orderNo)) return await resumeRecharges(page) ?? 'paying'
  }
}
