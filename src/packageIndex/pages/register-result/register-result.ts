import type { RegisterCoupon } from '@/features/reward/registerGift'
import type { Query } from '@/shell'
import { countDown } from '@/common/countDown'
import { joinRegisterActivity } from '@/features/reward/registerGift'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Shows a new member his welcome gifts, and closes after some seconds. */
export class RegisterResult extends Page {
  coutDown = 3
  couponArray: RegisterCoupon[] = []
  shopId = ''
  delta = 2
  /** a card that can still be claimed; keeps the page open */
  navId = ''
  /** why the gifts couldn't be loaded; keeps the page open too */
  failure = ''
  private stopCounting = () => {}

  onLoad({ id = '', delta }: Query) {
    this.shopId = id
    this.delta = Number(delta) || 2
    this.count()
  }

  private count() {
    const below = shell.pages().length > 1
    this.stopCounting()
    this.stopCounting = countDown(this, 3, left => {
      this.coutDown = Math.max(left, 0)
      if (left < 0 && !this.navId && !this.failure) void (below ? this.back(this.delta) : this.switchTab(HOME))
    })
  }

  async onShow() {
    const { ok, data, message } = await joinRegisterActivity(this.shopId)
    if (ok && this.failure) this.count()
    this.failure = ok ? '' : message
    if (!data?.coupons) return
    this.couponArray = data.coupons
    this.navId = data.aliCardId ?? ''
  }
}
