import type { SpendingRow } from './SpendingList.vue'
import type { TaskOrderRecord } from '@/api/records/task'
import { toFen, yuanText } from '@/common/money'

export const spendingRows = (records: TaskOrderRecord[] = []): SpendingRow[] => records.map(({ shopName, time, orderType, money }) => {
  const back = orderType !== 0
  return { shop: shopName, time, amount: `${back ? '退款' : '消费'}￥${yuanText(toFen(money))}`, back }
})
