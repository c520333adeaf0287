import type { OpenPage } from '@/shell'
import { findLast } from '@/common/placedOrders'
import { HOME } from '@/pageTable'

/** The pages that lead to the last order look for one that nobody has answered. */
export const placedOrderWatcher = {
  shown({ route }: OpenPage): void {
    if ([HOME, 'packageOrder/pages/goodsList/goodsList'].includes(route)) void findLast()
  },
}
