import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import { marketActivityDataAdd } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { enterCampaign } from '@/common/campaign'
import { entryOf } from '@/common/query'
import { Reading } from '@/common/reading'
import { globalData, setGlobalData } from '@/globalData'
import { Page } from '@/shell/page'

/** A page that sells for a campaign: a link or a printed code names what it shows, or the channel whose campaign says so. Each look at it is reported. */
export abstract class CampaignPage<T> extends Page {
  /** what is shown, and the channel that only this page counts for */
  id = ''
  qd = ''
  /** neither a link nor a campaign says what to show */
  unknown = false
  record: Reading<T> = new Reading<T>(this, () => this.look(), () => this.id)

  /** the type of its campaigns, and the channel of whoever comes by none */
  protected abstract readonly visits: { activityType: number, channel: string }
  protected abstract read(): Promise<Answer<T>>

  private async look() {
    const { id: activityId } = this
    const answer = await this.read()
    const { activityType, channel } = this.visits
    if (answer.data) void marketActivityDataAdd({ activityId, activityType, channel: this.qd || globalData.promotionChannel || channel, isShowModel: true, ...USUAL })
    return answer
  }

  /** All that the page was opened with; a scene counts only with a channel. */
  protected entryOf(query: Query): Partial<Query> {
    return entryOf({ ...query, scene: query.scene?.includes('qd') ? query.scene : '' })
  }

  /** Keeps the channel that has brought the customer and enters its campaign; false when that isn't one of this page's. */
  protected arrive(query: Query): boolean {
    const { qd = '', aType = '' } = this.entryOf(query)
    const isLink = !!query.qd && !!query.aType
    const isCampaign = !!qd && (isLink || !!query.q || !!query.scene)
    if (isCampaign) setGlobalData({ promotionChannel: qd, activityType: aType })
    const isOwn = isCampaign && Number(aType) === this.visits.activityType
    if (isOwn) void this.enter()
    // the statistics count a link as two visits
    if (isOwn && isLink) void this.enter()
    this.unknown = !isOwn && !this.id
    return isOwn
  }

  async enter(): Promise<void> {
    this.unknown = false
    const campaign = await enterCampaign(undefined, false)
    if (campaign) this.id = String(campaign.activityId)
    this.unknown = !this.id
    if (campaign) await this.record.load()
  }
}
