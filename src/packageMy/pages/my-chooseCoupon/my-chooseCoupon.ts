/*
 * Loads the coupons usable for one price and channel, lets the member tick several, and leaves
 * their total and numbers in storage before going back. The query must be kept before the first
 * load, since the request takes both values from it.
 */
import type { RechargeCoupon } from '@/api/records/wallet'
import type { Query } from '@/shell'
import { getRechargeCoupon } from '@/api/coupon'
import { USUAL } from '@/api/endpoint'
import { toFen, yuanText } from '@/common/money'
import { Reading } from '@/common/reading'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Lets the member choose coupons for a recharge, and returns them through the phone's store. */
export class MyChooseCoupon extends Page {
  coupons = new Reading<RechargeCoupon[]>(this, async () => {
    const { data, ...answer } = await getRechargeCoupon({ ...USUAL, ...this.wanted })
    return { ...answer, data: answer.ok ? data?.data?.ableCouponList ?? [] : undefined }
  })

  /** numbers of the chosen coupons */
  chosen: string[] = []
  private wanted = { channel: '', priceCode: '' }

  onLoad({ priceCode = '', channel = '' }: Query) {
    this.wanted = { channel, priceCode }
    void this.coupons.load()
  }

  onSignedIn() { void this.coupons.load() }

  choose({ couponBillNo }: RechargeCoupon) {
    const others = this.chosen.filter(one => one !== couponBillNo)
    // If the filter removed something, the coupon was already chosen and the tap takes it away;
    // otherwise it is added.
    this.chosen = others.length < this.chosen.length ? others : [...others, couponBillNo]
  }

  confirm() {
    // Goes through the loaded list, so a chosen number that a reload no longer brings is left out.
    const coupons = this.coupons.data?.filter(({ couponBillNo }) => this.chosen.includes(couponBillNo)) ?? []
    if (!coupons.length) return this.toast('请选择优惠券')
    // Adds in whole fen, as sums of decimal yuan can be inexact.
    shell.storage.set('couponPrice', yuanText(coupons.reduce((sum, { faceValue }) => sum + toFen(faceValue), 0)))
    shell.storage.set('ticke', coupons.map(({ couponBillNo }) => couponBillNo))
    return this.back()
  }
}
