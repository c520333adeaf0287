import type { CommunityActivity } from '@/api/records/community'
import type { Page } from '@/shell/page'
import { getScrmActivity, marketActivityDataAdd } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { enterCampaign } from '@/common/campaign'
import { Reading } from '@/common/reading'
import { globalData } from '@/globalData'
import { Model } from '@/shell/model'

/** How a visit is reported; `channel` is the default if no channel brought the customer. */
interface Visit { activityType: number, channel: string }

/** What the chain gives to members of a store's community group. `BenefitLoaded.vue` draws it. */
export class Benefit extends Model {
  /** the campaign's request code; empty until it is known */
  code = ''
  /** the search for the campaign of the channel that brought the customer */
  arrival: 'none' | 'asking' | 'failed' = 'none'
  /** whether it can be claimed now */
  runs = false
  rulesShown = false
  record: Reading<CommunityActivity>

  constructor(private readonly page: Page, private readonly visit?: Visit, private readonly pausedText?: string) {
    super()
    this.record = new Reading(page, () => getScrmActivity({ requestCode: this.code, ...USUAL, ...IN_PASSING }), () => this.code)
  }

  /** as HTML */
  get rules(): string { return (this.record.data?.context ?? '').replaceAll('\\', '') }

  /** Finds the benefit by the channel that brought the customer. */
  async arrive(): Promise<void> {
    this.arrival = 'asking'
    const campaign = await enterCampaign(undefined, false)
    this.arrival = campaign ? 'none' : 'failed'
    if (!campaign) return
    this.code = String(campaign.activityId ?? this.code)
    await this.load()
  }

  async load(): Promise<void> {
    if (!this.code) return
    const answer = await this.record.load()
    // if no answer came, what is shown stays
    if (!answer || (!answer.code && this.record.data)) return
    const status = answer.data?.activityStatus
    this.runs = status === 2
    if (!answer.data) return
    this.report(answer.data)
    if (!this.runs) void this.page.toast((status === 3 && this.pausedText) || '当前活动未开始或已结束')
  }

  private report({ id }: CommunityActivity): void {
    if (!this.visit) return
    const { activityType, channel } = this.visit
    void marketActivityDataAdd({ activityId: id, activityType, channel: globalData.promotionChannel || channel, ...USUAL })
  }
}
