import type { CommunityCoupon } from '@/api/records/community'
import type { Page } from '@/shell/page'
import { OrderType, setOrderType } from '@/common/orderType'
import { jumpUse } from '@/features/coupon/couponUse'
import { STORE_PICKER } from '@/features/store/nearestStore'
import { Model } from '@/shell/model'

/** Leads to where a coupon is used; one for a store first asks how the customer orders. `OrderWaySheet.vue` draws that. */
export class OrderWay extends Model {
  choosing = false

  constructor(private readonly page: Page) { super() }

  use({ writeOffScenario, url }: Pick<CommunityCoupon, 'writeOffScenario' | 'url'>): void {
    this.choosing = jumpUse(this.page, { writeOffScenario, url })
  }

  /** 0: the member's code is scanned, 1: eaten there, 2: taken away */
  choose(way: number): void {
    if (way === 0) return void this.page.open('pages/my/vipCode/vipCode')
    setOrderType(way === 1 ? OrderType.dineIn : OrderType.takeAway)
    void this.page.open(STORE_PICKER)
  }
}
