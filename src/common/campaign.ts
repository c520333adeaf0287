import { getActivityPromotion, marketActivityDataAdd } from '@/api/activ'
import { globalData, setGlobalData } from '@/globalData'

/**
 * Carries out a campaign entry: while the campaign of the channel that brought the customer runs,
 * its id is kept and the visit reported; one that is over is forgotten. Tells whether it runs.
 */
export async function enterCampaign(activityType = globalData.activityType, report = true): Promise<boolean> {
  const channel = globalData.promotionChannel
  if (!channel) return false
  const { data } = await getActivityPromotion({ id: channel, isShowModel: true })
  if (!data) return false
  if (Number(data.activityStatus) !== 1) {
    setGlobalData({ promotionChannel: '', activityType: '', activityId: '' })
    return false
  }
  globalData.activityId = data.activityId
  // campaigns of type 90 have no record of their own
  const activityId = String(activityType) === '90' && [undefined, 'null'].includes(data.activityId as string) ? 999 : data.activityId
  if (report) void marketActivityDataAdd({ activityId, activityType, channel, isShowModel: true })
  return true
}
