import type { GiftCard } from '@/api/records/giftCard'
import type { Page } from '@/shell/page'
import { OrderType, setOrderType } from '@/common/orderType'
import { ADDRESS_SELECTION, STORE_PICKER } from '@/features/store/nearestStore'
import { Model } from '@/shell/model'
import { GiftCode } from './giftCode'
import { isPack } from './standing'

/** The ways to use a gift card; `CardUse.vue` lets the customer choose. The page must call `code.resume` and `code.rest`. */
export class CardUse extends Model {
  readonly code: GiftCode
  choosing = false
  private cardId: number | string = ''

  constructor(private readonly page: Page, spent: () => unknown) {
    super()
    this.code = new GiftCode(page, spent)
  }

  /** Lets the customer choose a way; for a pack opens the wallet, which has its coupons. */
  start(card: GiftCard): unknown {
    if (isPack(card)) return this.page.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 0 })
    this.cardId = card.id
    this.choosing = true
  }

  choose(way: number): unknown {
    if (way === 0) return this.code.open(this.cardId)
    setOrderType(way === 1 ? OrderType.takeAway : OrderType.delivery)
    return this.page.open(way === 1 ? STORE_PICKER : ADDRESS_SELECTION)
  }
}
