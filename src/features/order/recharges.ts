import type { Page } from '@/shell/page'
import type { PlacedOrder } from '@/stored'
import { now } from '@/common/clock'
import { isSignedIn } from '@/common/session'
import { paymentOf } from '@/features/payment/paymentEnd'
import { noteOrder, placedOrder, placedOrders } from '@/features/payment/placedOrders'
import { globalData } from '@/globalData'
import { isOver, watchOrder } from './repay'

/** ms */
const DAY = 86400000

export const RESULT = 'packageMy/pages/my-rechargeFinish/my-rechargeFinish'

/** A recharge, with the query of its result page. */
type Recharge = Required<Pick<PlacedOrder, 'orderNo' | 'result'>>

const waiting = () => placedOrders().filter((one): one is PlacedOrder & Recharge => !!one.orderNo && !!one.result && !one.settled)

export const forgetRecharge = (orderNo = ''): void => noteOrder(orderNo, { settled: true })

/** Opens the result page of a paid recharge, which hands out its gifts; not if the customer is on another page. */
export async function showRecharge(page: Page, { orderNo, result }: Recharge): Promise<void> {
  if (!page.inFront) return
  if (!result.orderNo) forgetRecharge(orderNo)
  globalData.shownRecharges.push(orderNo)
  void page.toast('支付成功', { duration: 500 })
  await page.open(RESULT, result)
}

/** Shows the result of a recharge that was paid from the order list. False: no recharge, or one that was placed on another phone. */
export async function showRepaid(page: Page, orderNo: string): Promise<boolean> {
  const { result } = placedOrder(orderNo) ?? {}
  if (result) await showRecharge(page, { orderNo, result })
  return !!result
}

/**
 * Looks for recharges whose end the customer hasn't seen, and shows one that was paid meanwhile. "paying", "unknown" and
 * "told": no other recharge may be paid yet; only after "told" has the customer read why. `again`: also shows one whose
 * gifts couldn't be loaded the last time. `before` another payment: cancels an unpaid recharge, once the back end has had
 * time to hear of its payment.
 */
export async function resumeRecharges(page: Page, { again = false, before = false } = {}): Promise<'shown' | 'paying' | 'unknown' | 'told' | undefined> {
  if (again) globalData.shownRecharges = []
  for (const one of waiting()) {
    if (globalData.shownRecharges.includes(one.orderNo)) continue
    const { ok, code, data } = await watchOrder(one.orderNo).read()
    const end = data && paymentOf(data)
    if (end === 'paid') {
      await showRecharge(page, one)
      return 'shown'
    }
    // the back end deletes old records
    const isDeleted = !ok && !!code && isSignedIn() && one.paid && now() - one.since > DAY
    if (end === 'failed' || isDeleted) forgetRecharge(one.orderNo)
    else if (one.paid) return 'paying'
    else if (!code) return 'unknown'
    else if (before && !await isOver(page, one.orderNo)) return await resumeRecharges(page) ?? (ok ? 'paying' : 'told')
  }
}
