import type { Page } from '@/shell/page'
import { OrderType, setOrderType } from '@/common/orderType'
import { GiftCode } from '@/features/giftCard/giftCode'
import { ADDRESS_SELECTION, STORE_PICKER } from '@/features/store/nearestStore'
import { Model } from '@/shell/model'

/** The ways to use a gift card with money; `CardUse.vue` lets the customer choose. The page must call `code.resume` and `code.rest`. */
export class CardUse extends Model {
  readonly code: GiftCode
  choosing = false
  private cardId: number | string = ''

  constructor(private readonly page: Page, spent: () => unknown) {
    super()
    this.code = new GiftCode(page, spent)
  }

  start(cardId: number | string): void {
    this.cardId = cardId
    this.choosing = true
  }

  choose(way: number): unknown {
    if (way === 0) return this.code.open(this.cardId)
    setOrderType(way === 1 ? OrderType.takeAway : OrderType.delivery)
    return this.page.open(way === 1 ? STORE_PICKER : ADDRESS_SELECTION)
  }
}
