import type { CommunityCoupon } from '@/api/records/community'
import type { Page } from '@/shell/page'
import { OrderType, setOrderType } from '@/common/orderType'
import { jumpUse } from '@/features/coupon/couponUse'
import { STORE_PICKER } from '@/features/store/nearestStore'
import { Model } from '@/shell/model'

/** Opens the page where a coupon is used. For a store coupon `OrderWaySheet.vue` first asks how the customer wants to order. */
export class OrderWay extends Model {
  choosing = false

  constructor(private readonly page: Page) { super() }

  use({ writeOffScenario, url }: Pick<CommunityCoupon, 'writeOffScenario' | 'url'>): void {
    this.choosing = jumpUse(this.page, { writeOffScenario, url })
  }

  /** 0: shows the member's code at the till, 1: dine-in, 2: take-away */
  choose(way: number): void {
    if (way === 0) return void this.page.open('pages/my/vipCode/vipCode')
    setOrderType(way === 1 ? OrderType.dineIn : OrderType.takeAway)
    void this.page.open(STORE_PICKER)
  }
}
