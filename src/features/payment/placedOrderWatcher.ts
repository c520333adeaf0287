import type { OpenPage } from '@/shell'
import { MENU } from '@/features/store/nearestStore'
import { HOME } from '@/pageTable'
import { forgetOld, missingOrders } from './placedOrders'

/** The pages that lead to the last order look for one whose number nobody has told. */
export const placedOrderWatcher = {
  shown({ route }: OpenPage): void {
    if (![HOME, MENU].includes(route)) return
    forgetOld()
    if (missingOrders().length) void import('./placeOnce').then(({ findMissing }) => findMissing()).catch(console.warn)
  },
}
