import type { RewardNotice } from './reward'

/** Something that the chain asks of a member, for a reward. */
export interface PointCardTask {
  /** of the activity, and of the member's own taking part */
  id: number
  joinId?: number
  /** 1 to be taken, 2 taken, 3 its reward waits, 8 done for today */
  taskStatus: number
  /** to look at a page or to share it, or to buy so much within a time; anything else is an order */
  activityType?: 'browse' | 'share' | 'cumulative' | (string & {})
  isShow?: boolean
  taskDataPicUrl?: string
  activityName: string
  taskDescription?: string
  rewardName?: string
  /** 1 none, 2 a picture, 3 rich text */
  activityExplainWay?: number
  activityExplainContent?: string
  activityExplainImgUrl?: string
  /** ways to order that count: "1" and "6" by the member code, "2" pick-up, "3" delivery, others the mall */
  sceneList?: string[]
  /** the page to be looked at or shared, and for how many seconds */
  shareUrl?: string
  previewTime?: number
  /** 1 a fixed reward, anything else one of several */
  rewardType?: number
  fixedRewardId?: number
  /** 1 orders, 2 pieces, anything else yuan */
  addUpType?: number
  amountConsumed?: number
  thresholdConsumed?: number
  /** YYYY-MM-DD HH:mm:ss */
  endTime?: string
}

export interface PointCardTaskGroup {
  taskType: 'taskGroup' | 'single'
  taskGroupShow?: boolean
  taskClassName?: string
  taskDataList?: PointCardTask[]
}

export interface TaskRewardOption {
  id: number
  imageUrl?: string
  rewardName: string
  /** in all, and gone */
  rewardCount: number
  receiveNumber: number
}

/** Below zero it was refused: -3 and -4 because that reward is gone. */
export interface TaskClaimResult { result: number, message?: string, rewardVoList?: RewardNotice[] }
