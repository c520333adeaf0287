import type { PayParams } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import type { PlacedOrder } from '@/stored'
import dayjs from 'dayjs'
import { orderQueryInfo } from '@/api/mall'
import { FAILED } from '@/api/request'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { now } from './clock'
import { isSignedIn } from './session'

/** What came of placing an order; `found` is the number of one that was there already, `other` one that the customer would rather see first. */
interface Placed extends Answer<PayParams> { found?: string, other?: boolean }

/** ms; an order like the last one within this time is the last one, and by so much may the phone's clock be wrong */
const RECENT = 15 * 60000

/** The order that was sent last. */
export const placedOrder = (): PlacedOrder | undefined => globalData.placedOrder ?? (shell.storage.get('placedOrder') || undefined)

export function keepPlaced(order: PlacedOrder | undefined): void {
  globalData.placedOrder = order
  shell.storage.set('placedOrder', order)
}

/** Says whether what was sent has become an order. One that was never answered is looked for among the newest. */
async function find(sent: PlacedOrder): Promise<Placed> {
  if (sent.orderNo) return { ok: true, code: 200, message: '', found: sent.orderNo }
  const { data, ...answer } = await orderQueryInfo({ isHeader: true, isVerified: 1, orderType: 0, pageNum: 1, pageSize: 10 })
  if (!data) return { ...answer, ok: false }
  const { list = [] } = data
  // the list begins with the newest
  const before = list.findIndex(({ orderNo }) => orderNo === sent.before)
  const found = (before < 0 ? list : list.slice(0, before)).find(one => Number(one.realTotalMoney) === sent.amount
    && (!sent.shopName || one.shopName === sent.shopName)
    && one.orderStatus >= 0
    && dayjs(one.orderQueryDTO.createTime).valueOf() > sent.since - RECENT)?.orderNo
  if (found) keepPlaced({ ...sent, orderNo: found })
  return { ...answer, found }
}

/** An order that a page has left behind may still be on its way. */
async function finishLast(page: Page): Promise<void> {
  if (!globalData.placing) return
  const lift = shell.block('正在确认上一笔订单')
  await Promise.race([globalData.placing, new Promise<void>(resolve => page.atEnd(resolve))])
  lift()
}

/**
 * Places an order of any kind, and never a second time because the first answer got lost or its page was
 * left: such an order is looked for, at once and before anything else is ordered, even after a restart.
 *
 *   const { found, data } = await placeOnce(this, { route, shopName, amount, goods }, () => createOrder(request))
 */
export async function placeOnce(page: Page, order: Pick<PlacedOrder, 'route' | 'shopName' | 'amount' | 'goods'>, send: () => Promise<Answer<PayParams>>): Promise<Placed> {
  await finishLast(page)
  const last = placedOrder()
  if (last && !last.opened && (last.orderNo || isSignedIn())) {
    const earlier = await find(last)
    if (!earlier.ok) return earlier
    const same = last.shopName === order.shopName && last.amount === order.amount && last.goods === order.goods && now() - last.since < RECENT
    if (earlier.found && same) return earlier
    // the back key orders nothing
    if (earlier.found && !await page.modal({ content: '您上次提交的订单已经生成，要再下一单吗？', cancelText: '查看订单', confirmText: '再下一单' })) return { ...earlier, other: true }
  }
  // whoever has left meanwhile orders nothing more
  if (page.closed) return new Promise(() => {})

  const mine = { ...order, since: now(), before: last?.orderNo ?? last?.before }
  keepPlaced(mine)
  const answer = await (globalData.placing = send())
  globalData.placing = undefined
  if (answer.data) keepPlaced({ ...mine, orderNo: answer.data.orderSn })
  else if (answer.message !== FAILED) keepPlaced(last)
  else if (isSignedIn()) return { ...answer, found: (await find(mine)).found }
  return answer
}
