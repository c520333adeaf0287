import type { Query } from '@/shell'
import { Benefit } from '@/features/community/benefit'
import { OrderWay } from '@/features/community/orderWay'
import { Page } from '@/shell/page'

/** Coupons that were claimed together and are used in different places. */
export class CeremonyResult extends Page {
  benefit = new Benefit(this)
  way = new OrderWay(this)

  onLoad({ code = '' }: Query) { this.benefit.code = code }
  onShow() { void this.benefit.load() }

  toCoupons() { return this.open('packageMy/pages/my-coupon/my-coupon') }
}
