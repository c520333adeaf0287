/*
 * Claims a benefit's coupons with one request and then leads to where they are used. ClaimPage
 * supplies the code, the loading and the login state; receive sends the claim, and settle follows
 * the button chosen in the answer. Coupons for several scenarios open the result page instead of
 * an answer.
 */
import type { Way } from '@/features/community/answers'
import { joinActivityApplet } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { CampaignType } from '@/common/campaign'
import { held } from '@/common/locked'
import { answerTo, claimAnswers } from '@/features/community/answers'
import { Benefit } from '@/features/community/benefit'
import { ClaimPage } from '@/features/community/claimPage'
import { OrderWay } from '@/features/community/orderWay'
import { derived } from '@/shell/model'

/** Coupons for members of a store's group, all claimed with one tap. */
export class CommunityCeremony extends ClaimPage {
  leadsTo = ['packageIndex/pages/communityCeremony/ceremonyResult'] as const

  protected readonly types = [CampaignType.communityCoupons, CampaignType.moreCommunityCoupons]
  benefit = new Benefit(this, { activityType: CampaignType.communityGift, channel: 'communityCeremony' }, '活动暂停中，请稍后再来～')
  way = new OrderWay(this)

  readonly coupons = derived(() => this.benefit.record.data?.couponsDTOList ?? [])
  /**
   * True while there is no record; a record that lacks the field gives false.
   */
  readonly levelLimitFlag = derived(() => this.benefit.record.data?.levelLimitFlag ?? !this.benefit.record.data)
  /**
   * Compared as text, so 1 and "1" count as one scenario.
   */
  private readonly scenarios = derived(() => new Set(this.coupons.map(({ writeOffScenario }) => String(writeOffScenario))))

  receive = held(this, async () => {
    // While the member check still runs, loginFlag is undefined, and a tap leads to the login as
    // well.
    if (!this.loginFlag) return this.toLogin()
    const said = await joinActivityApplet({ requestCode: this.benefit.code, ...USUAL, ...IN_PASSING })
    if (said.ok && this.scenarios.size > 1) {
      void this.toast('领取成功', { icon: 'success' })
      // The delay keeps the success message in view before the page changes.
      this.after(1500, () => this.open('packageIndex/pages/communityCeremony/ceremonyResult', { code: this.benefit.code }))
      return
    }
    this.answer = answerTo(claimAnswers, said)
    if (!this.answer) void this.toast(said.message)
  })

  settle(way?: Way) {
    // all coupons are used in the same place, so the first one says where
    if (way === 'use') this.way.use({ writeOffScenario: this.coupons[0]?.writeOffScenario })
    // Needed after 'use' too: the base method has no case for it but clears the answer.
    return super.settle(way)
  }
}
