import type { ClaimAnswer, Way } from './answers'
import type { Benefit } from './benefit'
import type { Query } from '@/shell'
import { getbaseUserInfo } from '@/api'
import { enterCampaign } from '@/common/campaign'
import { getLoginToken_ali } from '@/common/oneClick'
import { entryOf } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { setGlobalData } from '@/globalData'
import { HOME } from '@/pageTable'
import { Page } from '@/shell/page'

/** A page on which the members of a store's group claim something. Links and printed codes open it, by the benefit's own code or by a channel. */
export abstract class ClaimPage extends Page {
  abstract benefit: Benefit
  /** types of the campaigns whose channel leads here */
  protected abstract readonly types: string[]

  /** undefined until it is known */
  loginFlag: boolean | undefined = undefined
  /** the channel is being asked for its benefit */
  arriving = false
  /** what is said about a claim */
  answer: ClaimAnswer | undefined = undefined

  onLoad(query: Query) {
    const { code, qd, aType } = entryOf(query)
    this.benefit.code = code ?? ''
    const byCode = !!query.q || !!query.scene?.includes('qd')
    if (!byCode && !(qd && aType)) return
    setGlobalData({ promotionChannel: qd, activityType: aType })
    if (this.types.includes(aType ?? '')) void this.arrive(aType)
  }

  private async arrive(type?: string) {
    this.arriving = true
    const campaign = await enterCampaign(type, false)
    this.arriving = false
    if (!campaign) return
    this.benefit.code = String(campaign.activityId)
    await this.load()
  }

  onShow() {
    void this.checkMember()
    void this.load()
  }

  protected load(): Promise<void> { return this.benefit.load() }

  private async checkMember() {
    const { data } = await getbaseUserInfo({ isHeader: true, isVerified: 1, isJump: false, isShowModel: true })
    // a check without an answer says nothing about him
    this.loginFlag = data ? !!data.mobile : isSignedIn()
  }

  toLogin() { getLoginToken_ali() }

  /** Closes what was said, and follows the button that closed it. */
  settle(way: Way = 'stay') {
    this.answer = undefined
    switch (way) {
      case 'coupons': return this.open('packageMy/pages/my-coupon/my-coupon')
      case 'group': return this.open('packageActivity/pages/newComer/poster/poster')
      case 'home': return this.switchTab(HOME)
    }
  }
}
