import type { RewardNotice, RewardPrize } from '@/api/records/reward'
import type { PointCardTaskGroup, TaskActivityDetail, TaskClaimResult, TaskCompletion, TaskRecord, TaskRewardOption } from '@/api/records/task'
import type { PageResult } from '@/api/types'
import { get, post } from './endpoint'

// Tasks (point-card tasks of decorated pages and the task centre)

/** The states of the tasks of a decorated task module; its caller passes an array of one task record, which is the body. */
export const getTaskList = post<PointCardTaskGroup[]>('/corvel/miniapp/collect/point/card/list', { sets: { isShowModel: true }, none: [] })
/** A task activity's detail. */
export const getTaskDetail = post<TaskActivityDetail>('/corvel/miniapp/collect/point/card/detail/activityId', { sets: { isShowModel: true }, reads: true })
/** Takes a task. */
export const getTaskActivity = get<number>('/corvel/miniapp/collect/point/card/take/activity/{activityId}', { sets: { isShowModel: true }, number: true })
/** Completes a browse or share task. */
export const getActivityCard = get<TaskCompletion>('/corvel/miniapp/collect/point/card/complete/activity/{joinId}', { sets: { isShowModel: true } })
/** Claims a task reward. */
export const getTaskReward = post<TaskClaimResult>('/corvel/miniapp/collect/point/card/take/reward/', { sets: { isShowModel: true } })
/** The rewards of a task participation. */
export const getViewReward = get<TaskRewardOption[]>('/corvel/miniapp/collect/point/card/view/reward/{joinId}', { sets: { isShowModel: true }, none: [] })
/** The task rewards earned by an order. */
export const getActivityReward = get<{ prizeList: RewardPrize[] }[]>('/corvel/miniapp/collect/point/card/view/received/reward/{orderNo}', { none: [] })
/** The user's task participations, page by page. */
export const getTaskRecord = post<PageResult<TaskRecord>>('/corvel/miniapp/collect/point/card/record/page', { none: { list: [] } })
/** One task participation. */
export const getTaskRecordDetail1 = get<TaskRecord>('/corvel/miniapp/collect/point/card/record/detail/{joinId}', { sets: { isShowModel: true }, reads: true })
/** Asks the back end to refresh the task states; the answer is not read. */
export const getTaskStatus = get('/corvel/miniapp/collect/point/card/refresh/activity/status')
/** Whether the task-centre entry of the my page shows a dot. */
export const getShowSuperscript = get<boolean>('/corvel/miniapp/collect/point/card/show/showSuperscript', { sets: { isShowModel: true } })
/** Rewards not yet shown to the user, for the reward pop-up. */
export const rewardListNoView = get<RewardNotice[]>('/corvel/miniapp/collect/point/card/view/rewardListNoView', { none: [] })
