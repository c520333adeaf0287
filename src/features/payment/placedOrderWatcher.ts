import type { OpenPage } from '@/shell'
import { MENU } from '@/features/store/nearestStore'
import { HOME } from '@/pageTable'
import { missingOrders } from './placedOrders'

/** The pages that lead to the last order look for one whose number nobody has told. */
export const placedOrderWatcher = {
  shown({ route }: OpenPage): void {
    if ([HOME, MENU].includes(route) && missingOrders().length) void import('./placeOnce').then(({ findMissing }) => findMissing()).catch(console.warn)
  },
}
