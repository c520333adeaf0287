import { getActivityPromotion, marketActivityDataAdd } from '@/api/activ'
import { globalData, setGlobalData } from '@/globalData'

export interface Campaign { activityId: number | string, runs: boolean }

/**
 * Enters the campaign of the channel that brought the customer: remembers its id and reports the visit while it runs,
 * and forgets it once it is over. Returns the campaign in both cases, since its own page shows both;
 * undefined if the channel has none.
 */
export async function enterCampaign(activityType = globalData.activityType, report = true): Promise<Campaign | undefined> {
  const channel = globalData.promotionChannel
  if (!channel) return undefined
  const { data } = await getActivityPromotion({ id: channel, isShowModel: true })
  if (!data) return undefined
  if (data.activityStatus !== 1) {
    setGlobalData({ promotionChannel: '', activityType: '', activityId: '' })
    return { activityId: data.activityId, runs: false }
  }
  globalData.activityId = data.activityId
  // campaigns of type 90 have no record of their own
  const activityId = String(activityType) === '90' && ['undefined', 'null'].includes(String(data.activityId)) ? 999 : data.activityId
  if (report) void marketActivityDataAdd({ activityId, activityType: Number(activityType), channel, isShowModel: true })
  return { activityId: data.activityId, runs: true }
}
