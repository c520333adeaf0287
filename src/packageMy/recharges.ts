import type { Page } from '@/shell/page'
import type { WaitingRecharge } from '@/stored'
import { getOrderDetail } from '@/api'
import { globalData } from '@/globalData'
import { paymentOf } from '@/packageOrder/order/repay'
import * as shell from '@/shell'

export const RESULT = 'packageMy/pages/my-rechargeFinish/my-rechargeFinish'

// An order that nobody has paid can still be paid among the orders, so several may wait at a time.
const waiting = () => shell.storage.get('rechargesWaiting') || []

export const readRecharge = (orderNo: string) => getOrderDetail({ orderNo, isHeader: true, isVerified: 1, isShowModel: true })

export function keepRecharge(one: WaitingRecharge): void {
  shell.storage.set('rechargesWaiting', [...waiting(), one].slice(-5))
}

export function forgetRecharge(orderNo: string | undefined): void {
  shell.storage.set('rechargesWaiting', waiting().filter(one => one.orderNo !== orderNo))
}

/** Tells that a recharge was paid; whoever is on another page hears of it when he comes back. Its gifts are handed out there. */
export async function showRecharge(page: Page, { orderNo, result }: WaitingRecharge): Promise<void> {
  if (!page.inFront) return
  if (!result.orderNo) forgetRecharge(orderNo)
  globalData.shownRecharge = orderNo
  void page.toast('支付成功', { duration: 500 })
  await page.open(RESULT, result)
}

/**
 * Looks after the recharges whose end nobody has seen, and shows one that was paid meanwhile. While one is
 * `paying`, or nobody knows, no other may be paid. One whose gifts can't be had now doesn't come up `again`
 * by itself.
 */
export async function resumeRecharges(page: Page, again = false): Promise<'shown' | 'paying' | 'unknown' | undefined> {
  if (again) globalData.shownRecharge = ''
  for (const one of waiting()) {
    if (globalData.shownRecharge === one.orderNo) continue
    const { code, data } = await readRecharge(one.orderNo)
    const end = data && paymentOf(data)
    if (end === 'paid') {
      await showRecharge(page, one)
      return 'shown'
    }
    if (end === 'failed') forgetRecharge(one.orderNo)
    else if (globalData.paidOrder === one.orderNo) return 'paying'
    else if (!code) return 'unknown'
  }
}
