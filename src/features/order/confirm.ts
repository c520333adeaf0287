/*
 * Asks the customer to confirm that an order has arrived or was collected, and reports it to the
 * back end through the call that is passed in.
 */
import type { confirmReceive } from '@/api'
import type { Page } from '@/shell/page'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { OrderStatus } from '@/common/orderStatus'
import * as shell from '@/shell'

export function confirmReceiptDialog(): Promise<boolean | undefined> {
  return shell.modal({ title: '确认收到餐品了吗？', content: '为了保证你的权益,请收到餐品确认无误后再点击\'确认收货\'', confirmText: '确认收货' })
}

export function confirmPickUpDialog(): Promise<boolean | undefined> {
  return shell.modal({ title: '确认取到餐品了吗？', content: '为了保证你的权益,请确认餐品无误后再点击\'确认取餐\'', confirmText: '确认取餐' })
}

/** Confirms that the customer has received his order. True: confirmed, even if the answer got lost. */
export async function tellReceived(page: Page, tell: typeof confirmReceive, orderNo: string, status: number): Promise<boolean> {
  const { ok, message } = await tell({ orderNo, status, ...USUAL, isQuiet: true })
  // Only a failed answer leads to this lookup: a completed order still counts as confirmed.
  // Otherwise the toast shows the message of the first call, not of the lookup.
  const { data } = ok ? {} : await getOrderDetail({ orderNo, ...USUAL, isShowModel: true, isQuiet: true })
  const done = ok || data?.orderStatus === OrderStatus.completed
  if (!done) void page.toast(message)
  return done
}
