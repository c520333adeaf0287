/*
 * Shows a level change from the member's standing in `purse` and confirms it to the server. The
 * texts, steps and coupons are derived from that standing, so they follow it when it is loaded
 * again. `claimCoupons` closes the pop-up even if the request fails, and the queue of greetings
 * then moves on.
 */
import type { HomeMember } from '../homeMember'
import type { Page } from '@/shell/page'
import { receiveWaitReceiveLevelBenefits } from '@/api'
import { held } from '@/common/locked'
import { purse } from '@/features/member/purse'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** Tells the member about his new level and its coupons. */
export class LevelUp extends Greeting {
  claiming = false

  constructor(private readonly page: Page, private readonly member: HomeMember) { super() }

  private readonly waiting = derived(() => purse.standing.data?.waitReceiveLevelBenefitsResponse)
  readonly couponList = derived(() => this.waiting?.levelBenefitsCouponList ?? [])
  readonly level = derived(() => purse.standing.data?.userLevelInfoResponse?.level ?? 1)
  /** level before this one; 0 for a new member */
  private readonly before = derived(() => purse.standing.data?.userLevelInfoResponse?.beforeLevel ?? 0)
  readonly reached = derived(() => this.level > this.before)
  /** the levels to draw: the old and the new one */
  readonly steps = derived((): number[] => {
    // Level 3 after 2 gives [2, 3], and 3 after 0 gives [1, 3]. A drop from 3 to 2 gives [].
    if (this.level === 1) return [1]
    return this.reached ? [Math.max(1, this.before), this.level] : []
  })

  readonly btnText = derived(() => this.claiming ? '领取中...' : this.couponList.length ? '一键领取' : '好的')

  due(): boolean {
    return !!this.member.userinfoData && this.waiting?.isShowBirthdayPopup === 1
  }

  claimCoupons = held(() => this.page, async () => {
    // Without coupons the request is still sent, but no message about coupons follows.
    this.claiming = this.couponList.length > 0
    const { ok, message } = await receiveWaitReceiveLevelBenefits()
    if (!ok) void this.page.toast(message)
    else if (this.claiming) void this.page.toast('发放中，请稍后前往优惠券列表查看')
    this.claiming = false
    this.close()
  })
}
