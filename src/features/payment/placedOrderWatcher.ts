import type { OpenPage } from '@/shell'
import { MENU } from '@/features/store/nearestStore'
import { globalData } from '@/globalData'
import { HOME, ORDER_TAB } from '@/pageTable'
import { missingOrders, placedOrders } from './placedOrders'

/** Looks for lost orders when a page with a link to the last order shows. */
export const placedOrderWatcher = {
  shown({ route }: OpenPage): void {
    if (![HOME, MENU, ORDER_TAB].includes(route)) return
    // a new list, so that orders which are too old by now disappear
    globalData.placedOrders = [...placedOrders()]
    if (missingOrders().length) void import('./placeOnce').then(({ findMissing }) => findMissing()).catch(console.warn)
  },
}
