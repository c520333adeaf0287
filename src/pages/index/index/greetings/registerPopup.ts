import type { Campaign } from '@/common/campaign'
import type { Page } from '@/shell/page'
import { getQueryImg } from '@/api'
import { cameBy, CampaignType } from '@/common/campaign'
import { utcDay } from '@/common/clock'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { Greeting } from './greeting'

/** The picture of a gift for new members, shown after a link or for a campaign. */
export class RegisterPopup extends Greeting {
  registerBg = ''
  private registerId = ''
  private arriving: Promise<unknown> = Promise.resolve()

  constructor(private readonly page: Page) { super() }

  /** `registerId`: the gift that a link names; without one, an earlier gift is shown if it wasn't yet. */
  offer(registerId: string | undefined): void {
    const { registerId: earlier, registerShown } = globalData
    this.registerId = registerId || (earlier && earlier !== registerShown ? earlier : '')
  }

  /** The gift of a running campaign is shown once a day. */
  arrive(entry: Promise<Campaign | undefined>): void {
    this.arriving = entry.then(campaign => {
      const { activityId } = globalData
      if (!campaign?.runs || !cameBy(CampaignType.registerGift) || !activityId) return
      globalData.registerId = String(activityId)
      if (shell.storage.get('activityType5') === utcDay()) return
      shell.storage.set('activityType5', utcDay())
      this.registerId = globalData.registerId
    })
  }

  async due(): Promise<boolean> {
    await this.arriving
    if (!this.registerId) return false
    const { data } = await getQueryImg({ id: this.registerId, isJava: true, isShowModel: true })
    this.registerBg = data ?? ''
    return !!data
  }

  override open(): void {
    globalData.registerShown = this.registerId
    this.registerId = ''
    this.shown = true
  }

  jumpRegister(): void {
    this.close()
    if (isSignedIn()) void this.page.toast('你已经是老会员了,暂时无法参与注册有礼活动。', { duration: 2500 })
    else getLoginToken_ali()
  }
}
