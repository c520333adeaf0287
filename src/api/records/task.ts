import type { RewardNotice, RewardPrize } from './reward'

/** What somebody has to do for a task. */
export interface TaskDeed {
  /** to look at a page or to share it, or to buy so much within a time; anything else is an order */
  activityType?: 'browse' | 'share' | 'cumulative' | (string & {})
  /** ways to order that count: "1" and "6" by the member code, "2" pick-up, "3" delivery, others the mall */
  sceneList?: string[]
  /** the page to be looked at or shared, and for how many seconds */
  shareUrl?: string
  previewTime?: number
}

/** What a task is about, in a picture or a text. */
export interface TaskExplained {
  /** 1 none, 2 a picture, 3 rich text */
  activityExplainWay?: number
  activityExplainContent?: string
  activityExplainImgUrl?: string
}

/**
 * Something that the chain asks of a member, for a reward. States: 1 to be taken, 2 taken, 3 its reward
 * waits, 4 not done in time, 5 its rewards are gone, 6 failed otherwise, 7 rewarded, 8 done for today,
 * anything else: its reward wasn't fetched in time.
 */
export interface PointCardTask extends TaskDeed, TaskExplained {
  /** of the activity, and of the member's own taking part */
  id: number
  joinId?: number
  taskStatus: number
  isShow?: boolean
  taskDataPicUrl?: string
  activityName: string
  taskDescription?: string
  rewardName?: string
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
  /** in all, and gone; nothing as long as nobody has one */
  rewardCount: number
  receiveNumber?: number
}

/** Below zero it was refused: -3 and -4 because that reward is gone. */
export interface TaskClaimResult { result: number, message?: string, rewardVoList?: (RewardNotice & Partial<TaskRewardOption>)[] }

/** What somebody has bought for a task, or given back. */
export interface TaskOrderRecord {
  shopName?: string
  time?: string
  /** 0 bought, anything else refunded */
  orderType: number
  /** yuan */
  money: number
}

/** A member's taking part in a task. */
export interface TaskRecord extends TaskDeed {
  joinId: number
  activityName?: string
  receiveTime?: string
  completeTime?: string
  /** as of a `PointCardTask` */
  status: number
  rewardType?: number
  /** the first one is the fixed reward */
  rewardVoList?: { id: number }[]
  /** what was issued */
  prizeList?: RewardPrize[]
  orderRecordList?: TaskOrderRecord[]
}

/** A task to buy so much within a time, with how far the member is. */
export interface TaskActivityDetail extends TaskExplained {
  activityName: string
  activityPic?: string
  /** 1 not begun, 3 paused, 4 ended, anything else open */
  activityStatus?: number
  taskStatus: number
  /** 1 orders, 2 pieces, 3 yuan */
  addUpType: number
  thresholdConsumed?: number
  amountConsumed?: number
  /** YYYY-MM-DD HH:mm:ss */
  endTime?: string
  joinId?: number
  /** 1 a fixed reward, 2 one of several */
  rewardType?: number
  /** once one is issued, the first entry tells of it */
  rewardList?: (TaskRewardOption & Partial<RewardNotice>)[]
  sceneList?: string[]
  orderRecordList?: TaskOrderRecord[]
  /** 1: whoever comes by a shared card goes back to the home tab */
  allowShare?: number
}

/** A task to look at a page or to share it is done; what it has brought, or `isAutoReceive`: it would have, but that is gone. */
export interface TaskCompletion { completeResult?: boolean, rewardVoList?: RewardNotice[], isAutoReceive?: boolean }
