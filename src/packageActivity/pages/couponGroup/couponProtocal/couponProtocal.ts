import type { Query } from '@/shell'
import { getCouponDetail } from '@/api/activ'
import { Reading } from '@/common/reading'
import { Page } from '@/shell/page'

/** The terms for buying a coupon pack. */
export class CouponProtocol extends Page {
  /** id of the pack; the general terms are stored with this default */
  private id = '4'
  pack = new Reading(this, () => getCouponDetail({ id: this.id }))

  onLoad({ id }: Query) {
    this.id = id || this.id
    void this.pack.load()
  }
}
