/*
 * Turns task order records into spending rows in the same order; a missing list gives no rows.
 */
import type { TaskOrderRecord } from '@/api/records/task'
import type { SpendingRow } from '@/components/progress/SpendingList.vue'
import { toFen, yuanText } from '@/common/money'

export const spendingRows = (records: TaskOrderRecord[] = []): SpendingRow[] => records.map(({ shopName, time, orderType, money }) => {
  // "0" and 0 both mean spending; a missing type becomes NaN and so counts as a refund.
  const back = Number(orderType) !== 0
  return { shop: shopName, time, amount: `${back ? '退款' : '消费'}￥${yuanText(toFen(money))}`, back }
})
