import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import { marketActivityDataAdd } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { enterCampaign } from '@/common/campaign'
import { entryOf } from '@/common/query'
import { Reading } from '@/common/reading'
import { globalData, setGlobalData } from '@/globalData'
import { Page } from '@/shell/page'

/** A page that sells something for a campaign. A link, a printed code or the campaign of a channel says what; each visit is reported. */
export abstract class CampaignPage<T> extends Page {
  /** id of what is shown */
  id = ''
  /** the channel, from a link */
  qd = ''
  /** neither a link nor a campaign says what to show */
  unknown = false
  record: Reading<T> = new Reading<T>(this, () => this.look(), () => this.id)

  /** type of the page's campaigns, and the channel for visits without one */
  protected abstract readonly visits: { activityType: number, channel: string }
  protected abstract read(): Promise<Answer<T>>

  /** no channel has brought the customer, so another try can't find a campaign */
  get gone(): boolean { return !globalData.promotionChannel }

  private async look() {
    const { id: activityId } = this
    const answer = await this.read()
    const { activityType, channel } = this.visits
    if (answer.data)
      void marketActivityDataAdd({ activityId, activityType, channel: this.qd || globalData.promotionChannel || channel, ...USUAL })
    return answer
  }

  /** The page's query; a scene only counts if it names a channel. */
  protected entryOf(query: Query): Partial<Query> {
    return entryOf({ ...query, scene: query.scene?.includes('qd') ? query.scene : '' })
  }

  /** Stores the channel of the visit and enters its campaign. False: the campaign belongs to another page. */
  protected arrive(query: Query): boolean {
    const { qd = '', aType = '' } = this.entryOf(query)
    const isLink = !!query.qd && !!query.aType
    const isCampaign = !!qd && (isLink || !!query.q || !!query.scene)
    if (isCampaign) setGlobalData({ promotionChannel: qd, activityType: aType })
    const isOwn = isCampaign && Number(aType) === this.visits.activityType
    if (isOwn) void this.enter()
    // visits by a link are reported twice, as the statistics expect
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
