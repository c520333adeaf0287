/*
 * Answers the requests about tasks: listing, taking, completing, claiming and looking back. A
 * member first takes a task and gets a `joinId`, which names that taking in later requests. Visits
 * are then completed by a request, while other tasks progress through the orders recorded in the
 * taking; a reward is issued either at once or when it is claimed. Statuses come from `statusOf`
 * whenever they are needed. Routes made with `open` also serve visitors without a member, so
 * `member` can be undefined there.
 */
import type { RewardNotice } from '../../src/api/records/reward'
import type { PointCardTask, TaskActivityDetail, TaskRecord, TaskRewardOption } from '../../src/api/records/task'
import type * as taskApi from '../../src/api/task'
import type { Member } from '../accounts'
import type { Reward, Task } from './catalogue'
import type { Taking } from './takings'
import { chainTime } from '../../src/common/date'
import { pick } from '../../src/common/pick'
import { get, open, pageOf, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { findTask, isVisit, tasks } from './catalogue'
import { currentTaking, endOf, findTaking, givenOf, isGone, issue, reachedOf, statusOf, take, takingsOf } from './takings'
import './pointCards'

const path = '/corvel/miniapp/collect/point/card'
const text = (time: number) => chainTime(time).format('YYYY-MM-DD HH:mm:ss')

const optionOf = ({ prize: _, given: __, ...option }: Reward): TaskRewardOption => ({ ...option, receiveNumber: givenOf(option as Reward) })
const noticeOf = ({ issued }: Taking): RewardNotice | undefined => issued && { popupType: 1, prizeList: [issued.prize] }
const rewardTypeOf = ({ rewards }: Task) => rewards.length > 1 ? 2 : 1
/** The progress in yuan, orders or pieces. */
const consumed = (taking: Taking) => taking.task.addUpType === 3 ? reachedOf(taking) / 100 : reachedOf(taking)

/**
 * The order of the fields matters: `...task` comes after the default for `activityExplainWay`, so
 * the catalogue's value wins, and before the fields worked out here. `whole` is looked up again
 * because takings refer to the full catalogue entry. A task without a taking has status 1, and it
 * is hidden only if all its rewards are gone.
 */
function taskFor({ group: _, days: __, atOnce: ___, rewards, ...task }: Task, member?: Member): PointCardTask {
  const whole = findTask(task.id)!
  const taking = currentTaking(member, whole)
  const status = taking ? statusOf(taking) : 1
  return {
    isShow: !!taking || !rewards.every(isGone),
    activityExplainWay: 1,
    ...task,
    rewardType: rewardTypeOf(whole),
    fixedRewardId: rewards[0]!.id,
    taskStatus: status === 7 ? 8 : status,
    joinId: taking?.joinId,
    amountConsumed: taking && consumed(taking),
    endTime: task.activityType === 'cumulative' ? text(endOf(whole, taking?.taken)) : undefined,
  }
}

open.post<typeof taskApi.getTaskList>(`${path}/list`, ({ member, body }) => {
  // Only the first entry of the body counts. Without a name the daily tasks are meant, and an
  // unknown name gives an empty list.
  const name = body[0]?.name ?? '每日任务'
  const list = tasks.filter(({ group }) => group === name)
  return list.length
    ? [{ taskType: list.length > 1 ? 'taskGroup' : 'single', taskGroupShow: true, taskClassName: name, taskDataList: list.map(task => taskFor(task, member)) }]
    : []
})
open.get<typeof taskApi.getTaskStatus>(`${path}/refresh/activity/status`, () => null)

const closed: Record<number, string> = { 1: '活动未开始', 3: '活动已暂停', 4: '活动已结束' }

get<typeof taskApi.getTaskActivity>(`${path}/take/activity/:activityId`, ({ member, path: { activityId } }) => {
  const task = findTask(activityId) ?? refuse(200, '活动不存在', -1)
  // A task without `activityStatus` is open, since 0 has no entry in `closed`.
  const why = closed[task.activityStatus ?? 0]
  if (why) refuse(200, why, -1)
  const taking = currentTaking(member, task)
  // Asking again while the task is running returns the same `joinId` instead of starting a second
  // taking. This stands before the check for rewards, so a member who has already taken the task
  // can go on after they run out.
  if (taking) return statusOf(taking) === 2 ? taking.joinId : refuse(200, '您已完成该任务', -1)
  if (task.rewards.every(isGone)) refuse(200, '奖励已被领完', -1)
  return take(member.id, task).joinId
})

const ownTaking = (member: Member, joinId: unknown): Taking => findTaking(member, joinId) ?? refuse(500, '任务不存在')

/** Completes a browse or share task. A repeated request gets the same answer, in case the first one got lost. */
get<typeof taskApi.getActivityCard>(`${path}/complete/activity/:joinId`, ({ member, path: { joinId } }) => {
  const taking = ownTaking(member, joinId)
  const { task, taken, done } = taking
  if (!isVisit(task)) refuse(500, '任务不存在')
  if (!done) {
    if (statusOf(taking) === 4) refuse(500, '任务已超时')
    // `previewTime` is in seconds, the clock in milliseconds: task 601 can be completed 10 * 1000
    // after it was taken. Share tasks have none and can be completed right away.
    if (clock.now() < taken + (task.previewTime ?? 0) * 1000) refuse(500, '浏览时间不够哦~')
    taking.done = clock.now()
    const [reward] = task.rewards
    // If the reward ran out in the meantime, the task still counts as done but nothing is issued.
    // The missing notice then leads to `completeResult: false`, also when the request is repeated.
    if (task.atOnce && !isGone(reward!)) issue(taking, reward!)
  }
  if (!task.atOnce) return { completeResult: true }
  const notice = noticeOf(taking)
  return notice ? { completeResult: true, rewardVoList: [notice] } : { completeResult: false, isAutoReceive: true }
})

get<typeof taskApi.getViewReward>(`${path}/view/reward/:joinId`, ({ member, path: { joinId } }) => ownTaking(member, joinId).task.rewards.map(optionOf))

post<typeof taskApi.getTaskReward>(`${path}/take/reward/`, ({ member, body }) => {
  const taking = findTaking(member, body.joinId)
  const reward = taking?.task.rewards.find(({ id }) => id === Number(body.rewardId))
  if (!taking || !reward) return { result: -1, message: '活动已结束' }
  // The order of the checks decides the answer. Who has already claimed hears that even if the
  // reward is gone by now, and a reward that is gone is reported before an unfinished task. Only
  // status 3 gets as far as `issue`.
  const status = statusOf(taking)
  if (status === 7) return { result: -5, message: '您已领取过奖励' }
  if (status === 9) return { result: -1, message: '奖励领取已超时' }
  if (isGone(reward)) return taking.task.rewards.length > 1 ? { result: -3, message: '该奖励已被领完，请选择其他奖励' } : { result: -4, message: '奖励已被领完' }
  if (status !== 3) return { result: -2, message: '任务还未完成' }
  issue(taking, reward)
  return { result: 1, rewardVoList: [{ ...noticeOf(taking)!, ...optionOf(reward) }] }
})

/**
 * A negative amount is a refund: -1250 becomes type 1 with 12.5 yuan. `map` makes a new list, so
 * `reverse` leaves `bought` in its own order.
 */
const ordersOf = ({ bought }: Taking) =>
  bought.map(({ shopName, time, money }) => ({ shopName, time, orderType: money < 0 ? 1 : 0, money: Math.abs(money) / 100 })).reverse()

function recordOf(taking: Taking): TaskRecord {
  const { joinId, task, taken, done, issued } = taking
  const { activityName, activityType, sceneList, previewTime, shareUrl, rewards } = task
  return {
    joinId,
    activityName,
    activityType,
    sceneList,
    previewTime,
    shareUrl,
    receiveTime: text(taken),
    completeTime: done ? text(done) : undefined,
    status: statusOf(taking),
    rewardType: rewardTypeOf(task),
    rewardVoList: rewards.map(({ id }) => ({ id })),
    prizeList: issued && [issued.prize],
    orderRecordList: ordersOf(taking),
  }
}

// Sorts a copy, latest taking first, because `sort` would reorder the member's own list.
post<typeof taskApi.getTaskRecord>(`${path}/record/page`, ({ member, body }) =>
  pageOf([...takingsOf(member)].sort((a, b) => b.taken - a.taken).map(recordOf), body))
get<typeof taskApi.getTaskRecordDetail1>(`${path}/record/detail/:joinId`, ({ member, path: { joinId } }) => recordOf(ownTaking(member, joinId)))

/** The rewards of a task; the issued one comes first, with its notice. */
function rewardsOf(task: Task, taking?: Taking): TaskActivityDetail['rewardList'] {
  const issued = taking?.issued?.reward
  // Rewards are compared as objects, not by id. With the second of three issued, the order is
  // second, first, third, as the sort keeps equal ones in place. The copy protects the shared
  // catalogue.
  return [...task.rewards]
    .sort((a, b) => Number(b === issued) - Number(a === issued))
    .map(reward => ({ ...optionOf(reward), ...(reward === issued && noticeOf(taking!)) }))
}

open.post<typeof taskApi.getTaskDetail>(`${path}/detail/activityId`, ({ member, body }) => {
  const task = findTask(body.activityId) ?? refuse(500, '活动不存在')
  // A `joinId` can lead to an earlier taking; without one, or if it isn't found, the current
  // taking is shown. The next check refuses a `joinId` that belongs to another task.
  const taking = (member && body.joinId && findTaking(member, body.joinId)) || currentTaking(member, task)
  if (task.activityType !== 'cumulative' || (taking && taking.task !== task)) refuse(500, '活动不存在')
  const { activityStatus, addUpType = 1, activityExplainWay = 1 } = task
  // A missing `activityStatus` is sent as 2, the value between 1 and 4 that `closed` doesn't
  // refuse.
  return {
    ...pick(task, 'activityName', 'activityPic', 'thresholdConsumed', 'sceneList', 'activityExplainContent', 'activityExplainImgUrl'),
    activityStatus: activityStatus ?? 2,
    addUpType,
    activityExplainWay,
    taskStatus: taking ? statusOf(taking) : 1,
    amountConsumed: taking ? consumed(taking) : 0,
    endTime: text(activityStatus === 4 ? clock.now() : endOf(task, taking?.taken)),
    joinId: taking?.joinId,
    rewardType: rewardTypeOf(task),
    rewardList: rewardsOf(task, taking),
    orderRecordList: taking && ordersOf(taking),
  }
})

/** Whether a member has a reward to claim. */
open.get<typeof taskApi.getShowSuperscript>(`${path}/show/showSuperscript`, ({ member }) => !!member && takingsOf(member).some(one => statusOf(one) === 3))
