import type { OpenPage } from '@/shell'
import { MENU } from '@/features/store/nearestStore'
import { globalData } from '@/globalData'
import { HOME } from '@/pageTable'
import { missingOrders, placedOrders } from './placedOrders'

/** The pages that lead to the last order look for one whose number nobody has told. */
export const placedOrderWatcher = {
  shown({ route }: OpenPage): void {
    if (![HOME, MENU].includes(route)) return
    // what is news ends with the time alone
    globalData.placedOrders = [...placedOrders()]
    if (missingOrders().length) void import('./placeOnce').then(({ findMissing }) => findMissing()).catch(console.warn)
  },
}
