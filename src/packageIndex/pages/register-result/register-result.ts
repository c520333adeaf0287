import type { RegisterCoupon } from '@/components/customer-drawer3/registerGift'
import type { Query } from '@/shell'
import { joinRegisterActivity } from '@/components/customer-drawer3/registerGift'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Tells a new member what he has got, and goes back by itself. */
export class RegisterResult extends Page {
  coutDown = 3
  couponArray: RegisterCoupon[] = []
  shopId = ''
  delta = 2
  /** a card that is still to be fetched keeps the page open */
  navId = ''

  onLoad({ id = '', delta }: Query) {
    this.shopId = id
    this.delta = Number(delta) || 2
    const below = shell.pages().length > 1
    const stop = this.every(1000, () => {
      if (this.coutDown > 0) return void this.coutDown--
      stop()
      if (!this.navId) void (below ? this.back(this.delta) : this.switchTab(HOME))
    })
  }

  async onShow() {
    const gift = await joinRegisterActivity(this.shopId)
    if (!gift?.coupons) return
    this.couponArray = gift.coupons
    this.navId = gift.aliCardId ?? ''
  }
}
