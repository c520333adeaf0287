import type { RewardNotice, RewardPrize } from './reward'

/** What a member has to do for a task. */
export interface TaskDeed {
  /** look at a page, share it, or buy up to a total; anything else: place an order */
  activityType?: 'browse' | 'share' | 'cumulative' | (string & {})
  /** orders that count: "1" and "6" by member code, "2" pick-up, "3" delivery, others from the mall */
  sceneList?: string[]
  /** the page to look at or share */
  shareUrl?: string
  /** seconds to look at it */
  previewTime?: number
}

/** The description of a task. */
export interface TaskExplained {
  /** 1 none, 2 a picture, 3 rich text */
  activityExplainWay?: number
  activityExplainContent?: string
  activityExplainImgUrl?: string
}

/**
 * A task with a reward. `taskStatus`: 1 can be taken, 2 taken, 3 reward can be claimed, 4 not done in time,
 * 5 no rewards left, 6 failed for another reason, 7 rewarded, 8 done for today,
 * anything else: the reward wasn't claimed in time.
 */
export interface PointCardTask extends TaskDeed, TaskExplained {
  /** id of the activity */
  id: number
  /** id of the member's participation */
  joinId?: number
  taskStatus: number
  isShow?: boolean
  taskDataPicUrl?: string
  activityName: string
  taskDescription?: string
  rewardName?: string
  /** 1 a fixed reward, else one to choose */
  rewardType?: number
  fixedRewardId?: number
  /** counts 1 orders, 2 pieces, else yuan */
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
  /** rewards in all; absent until somebody has received one */
  rewardCount: number
  /** rewards already received */
  receiveNumber?: number
}

/** `result` below 0: refused; -3 and -4: this reward has run out. */
export interface TaskClaimResult { result: number, message?: string, rewardVoList?: (RewardNotice & Partial<TaskRewardOption>)[] }

/** A purchase or refund that counts for a task. */
export interface TaskOrderRecord {
  shopName?: string
  time?: string
  /** 0 purchase, else refund */
  orderType: number
  /** yuan */
  money: number
}

/** A member's participation in a task. */
export interface TaskRecord extends TaskDeed {
  joinId: number
  activityName?: string
  receiveTime?: string
  completeTime?: string
  /** same values as `taskStatus` of `PointCardTask` */
  status: number
  rewardType?: number
  /** the first is the fixed reward */
  rewardVoList?: { id: number }[]
  /** prizes that were issued */
  prizeList?: RewardPrize[]
  orderRecordList?: TaskOrderRecord[]
}

/** A task to buy up to a total, with the member's progress. */
export interface TaskActivityDetail extends TaskExplained {
  activityName: string
  activityPic?: string
  /** 1 not begun, 3 paused, 4 ended, anything else open */
  activityStatus?: number
  taskStatus: number
  /** counts 1 orders, 2 pieces, 3 yuan */
  addUpType: number
  thresholdConsumed?: number
  amountConsumed?: number
  /** YYYY-MM-DD HH:mm:ss */
  endTime?: string
  joinId?: number
  /** 1 a fixed reward, 2 one to choose */
  rewardType?: number
  /** once a reward was issued, the first entry describes it */
  rewardList?: (TaskRewardOption & Partial<RewardNotice>)[]
  sceneList?: string[]
  orderRecordList?: TaskOrderRecord[]
  /** 1: customers who open a shared link are sent to the home tab */
  allowShare?: number
}

/** The result of a browse or share task; `isAutoReceive`: its reward would come by itself, but none are left. */
export interface TaskCompletion { completeResult?: boolean, rewardVoList?: RewardNotice[], isAutoReceive?: boolean }
