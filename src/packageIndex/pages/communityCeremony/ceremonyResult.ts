import type { Query } from '@/shell'
import { Benefit } from '@/features/community/benefit'
import { OrderWay } from '@/features/community/orderWay'
import { Page } from '@/shell/page'

/** The coupons of one claim, each with the place where it is used. */
export class CeremonyResult extends Page {
  benefit = new Benefit(this)
  way = new OrderWay(this)

  onLoad({ code = '' }: Query) { this.benefit.code = code }
  onShow() { void this.benefit.load() }

  toCoupons() { return this.open('packageMy/pages/my-coupon/my-coupon') }
}
