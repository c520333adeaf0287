import { getActivityPromotion, marketActivityDataAdd } from '@/api/activ'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'

/**
 * The kinds of campaigns, as links (`aType`) and reports of visits (`activityType`) name them. `docs/printed-codes.md` has
 * the page of each. Goods, carts and decorated pages use other numbers.
 */
export const CampaignType = {
  couponPack: 1,
  lottery: 3,
  timeLimited: 4,
  registerGift: 5,
  invitation: 6,
  groupBuying: 7,
  /** no page of the app shows it */
  homeOffer: 8,
  fullMinus: 9,
  /** may lack a record of its own */
  general: 90,
  recharge: 91,
  /** the list of coupon packs */
  couponPacks: 92,
  communityGift: 95,
  /** this and the next one open the same page */
  communityCoupons: 98,
  moreCommunityCoupons: 99,
  collectPraise: 100,
  backToSchool: 999,
}

/** The id under which visits of campaigns without a record are reported. */
export const NO_RECORD = 999

/** Whether the customer came by a campaign of this type. */
export const cameBy = (type: number): boolean => Number(globalData.activityType) === type

/** Forgets that the home tab has shown a campaign of this type today, so that it is shown again. */
export function showAgain(type: string | undefined): void {
  const { registerGift, invitation, homeOffer } = CampaignType
  if ([registerGift, invitation, homeOffer].includes(Number(type))) shell.storage.remove(`activityType${Number(type) as 5 | 6 | 8}`)
}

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
  const isUnrecorded = Number(activityType) === CampaignType.general && ['undefined', 'null'].includes(String(data.activityId))
  const activityId = isUnrecorded ? NO_RECORD : data.activityId
  if (report) void marketActivityDataAdd({ activityId, activityType: Number(activityType), channel })
  return { activityId: data.activityId, runs: true }
}
