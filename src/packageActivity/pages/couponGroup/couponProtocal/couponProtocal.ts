import type { Query } from '@/shell'
import { getCouponDetail } from '@/api/activ'
import { Reading } from '@/common/reading'
import { Page } from '@/shell/page'

/** What somebody agrees to who buys a coupon pack. */
export class CouponProtocol extends Page {
  /** of the pack; the general terms stand with this one */
  private id = '4'
  pack = new Reading(this, () => getCouponDetail({ id: this.id }))

  onLoad({ id }: Query) {
    this.id = id || this.id
    void this.pack.load()
  }
}
