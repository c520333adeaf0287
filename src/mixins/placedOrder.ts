import type { OpenPage } from '@/shell'
import { keepPlaced, placedOrder } from '@/common/placeOnce'

/** An order has been opened when any page is shown that was given its number. */
export const placedOrderWatcher = {
  shown({ query }: OpenPage): void {
    const placed = placedOrder()
    if (placed?.orderNo && Object.values(query).includes(placed.orderNo)) keepPlaced({ ...placed, opened: true })
  },
}
