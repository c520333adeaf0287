/*
 * Selects state 0 on load and again after sign-in; reaching the bottom asks the pager for more.
 */
import { CouponList } from '@/features/coupon/couponList'
import { Page } from '@/shell/page'

/** Used and expired coupons. */
export class MyNotuseCoupon extends Page {
  coupons = new CouponList(0)

  onLoad() { this.coupons.chooseState(0) }
  onSignedIn() { this.coupons.chooseState(0) }
  onReachBottom() { void this.coupons.pager.more() }
}
