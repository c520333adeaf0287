import type { OpenPage } from '@/shell'
import { MENU } from '@/common/nearestStore'
import { missingOrders } from '@/common/placedOrders'
import { HOME } from '@/pageTable'

/** The pages that lead to the last order look for one whose number nobody has told. */
export const placedOrderWatcher = {
  shown({ route }: OpenPage): void {
    if (![HOME, MENU].includes(route) || !missingOrders().length) return
    void import('@/common/placeOnce').then(({ findMissing }) => findMissing()).catch(console.warn)
  },
}
