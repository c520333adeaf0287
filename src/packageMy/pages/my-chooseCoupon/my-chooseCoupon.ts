import type { RechargeCoupon } from '@/api/records/wallet'
import type { Query } from '@/shell'
import { getRechargeCoupon } from '@/api/coupon'
import { toFen, yuanText } from '@/common/money'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Lets the member choose coupons for a recharge and hands them back through the phone's store. */
export class MyChooseCoupon extends Page {
  /** undefined until they are known */
  list: RechargeCoupon[] | undefined = undefined
  failure = ''
  /** bill numbers */
  chosen: string[] = []
  private wanted = { channel: '', priceCode: '' }

  onLoad({ priceCode = '', channel = '' }: Query) {
    this.wanted = { channel, priceCode }
    void this.getRechargeCoupon()
  }

  onSignedIn() { void this.getRechargeCoupon() }

  async getRechargeCoupon() {
    this.failure = ''
    const { ok, data, message } = await getRechargeCoupon({ isVerified: 1, isHeader: true, ...this.wanted })
    if (ok) this.list = data?.data?.ableCouponList ?? []
    else this.failure = message
  }

  choose({ couponBillNo }: RechargeCoupon) {
    const others = this.chosen.filter(one => one !== couponBillNo)
    this.chosen = others.length < this.chosen.length ? others : [...others, couponBillNo]
  }

  confirm() {
    const coupons = this.list?.filter(({ couponBillNo }) => this.chosen.includes(couponBillNo)) ?? []
    if (!coupons.length) return this.toast('请选择优惠券')
    shell.storage.set('couponPrice', yuanText(coupons.reduce((sum, { faceValue }) => sum + toFen(faceValue), 0)))
    shell.storage.set('ticke', coupons.map(({ couponBillNo }) => couponBillNo))
    return this.back()
  }
}
