import type { ClaimAnswer, Way } from './answers'
import type { Benefit } from './benefit'
import type { Query } from '@/shell'
import { getbaseUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { getLoginToken_ali } from '@/common/oneClick'
import { entryOf } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { setGlobalData } from '@/globalData'
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** A page on which members of a store's group claim a benefit. It is opened with the benefit's code, or by a channel. */
export abstract class ClaimPage extends Page {
  abstract benefit: Benefit
  /** of the campaigns that open this page */
  protected abstract readonly types: number[]

  /** an account without a mobile number isn't a member yet */
  private hasNumber = true
  readonly loginFlag = derived(() => this.hasNumber && isSignedIn())
  /** the dialog after a claim */
  answer: ClaimAnswer | undefined = undefined

  onLoad(query: Query) {
    const { code = '', qd, aType = '' } = entryOf(query)
    this.benefit.code = code
    const printed = !!query.q || !!query.scene?.includes('qd')
    if (!printed && !(qd && aType)) return
    setGlobalData({ promotionChannel: qd, activityType: aType })
    if (qd && this.types.includes(Number(aType))) void this.benefit.arrive()
  }

  onShow() {
    void this.checkMember()
    void this.benefit.load()
  }

  private async checkMember() {
    const { data } = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
    if (data) this.hasNumber = !!data.mobile
  }

  toLogin() { getLoginToken_ali() }

  /** Closes the dialog and follows the tapped button. */
  settle(way: Way = 'stay') {
    this.answer = undefined
    switch (way) {
      case 'coupons': return this.open('packageMy/pages/my-coupon/my-coupon')
      case 'group': return this.open('packageActivity/pages/newComer/poster/poster')
      case 'home': return this.switchTab(HOME)
    }
  }
}
