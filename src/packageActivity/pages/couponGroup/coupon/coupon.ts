/*
 * Lists the coupon packs of one campaign and opens the chosen one. The campaign's id is taken from
 * the query first, since `read` asks for the list with it.
 */
import type { PackSummary } from '@/api/records/pack'
import type { Query } from '@/shell'
import { getCouponList } from '@/api/activ'
import { CampaignType } from '@/common/campaign'
import { CampaignPage } from '@/features/pack/campaignPage'

const DETAIL = 'packageActivity/pages/couponGroup/detail/detail'

/** The coupon packs of a campaign. */
export class CouponPacks extends CampaignPage<PackSummary[]> {
  leadsTo = [DETAIL] as const
  protected visits = { activityType: CampaignType.couponPacks, channel: 'TQLB' }

  protected read() { return getCouponList({ id: this.id }) }

  onLoad(query: Query) {
    // `code` goes before `aId`; with neither, the id is empty and onShow loads nothing.
    const { code, aId = '' } = this.entryOf(query)
    this.id = code ?? aId
    if (query.code) void this.record.load()
    const isCampaign = this.arrive(query)
    if (query.q && this.id && !isCampaign) void this.record.load()
  }

  onShow() { if (this.id) void this.record.load() }

  /**
   * `qd` carries this campaign's id along: 12 becomes "lb12".
   */
  toDetail({ activityId }: PackSummary) { void this.open(DETAIL, { id: activityId, qd: `lb${this.id}` }) }
}
