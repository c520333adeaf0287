import type { RewardPrize } from '../../src/api/records/reward'
import type { PointCardTask, PointCardTaskGroup, TaskRewardOption } from '../../src/api/records/task'
import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import { get, open, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { state } from '../state'
import { grantPrize } from './prizes'

interface Task extends Omit<PointCardTask, 'taskStatus'> { group: string, days?: number }

/** What members are asked to do; sandbox/README.md lists them. */
const tasks: Task[] = [
  { id: 601, group: '每日任务', activityName: '逛逛会员商城', taskDescription: '浏览10秒，看看有什么新鲜好物', rewardName: '奖励10积分', taskDataPicUrl: '/pictures/gift-plush-strawberry.svg', activityType: 'browse', shareUrl: '/packageMall/pages/diyPage/diyPage?pType=2', previewTime: 10, rewardType: 1, fixedRewardId: 1 },
  { id: 602, group: '每日任务', activityName: '今天的早餐', taskDescription: '任意下一单，到店、外送、商城都算', rewardName: '奖励鲜奶茶立减券', taskDataPicUrl: '/pictures/food-sandwich-egg.svg', sceneList: ['2', '3', '6', '4'], rewardType: 1, fixedRewardId: 2, activityExplainWay: 3, activityExplainContent: '<p><b>怎么算完成</b></p><p>领取任务后，任意一笔订单完成即可领取奖励。</p><p>已取消或退款的订单不计入。</p>' },
  { id: 603, group: '每日任务', activityName: '本周喝满50元', taskDescription: '消费越多，离好礼越近', rewardName: '好礼3选1', taskDataPicUrl: '/pictures/drink-plain-milk.svg', activityType: 'cumulative', addUpType: 3, thresholdConsumed: 50, days: 3, sceneList: ['2', '3', '5'], rewardType: 2, activityExplainWay: 2, activityExplainImgUrl: '/pictures/poster-pointcard.svg' },
  { id: 604, group: '每日任务', activityName: '把早餐计划分享给朋友', rewardName: '奖励20积分', taskDataPicUrl: '/pictures/set-tea-pearl-sandwich-egg.svg', activityType: 'share', shareUrl: '/packageMall/pages/diyPage/diyPage?p=301', rewardType: 1, fixedRewardId: 3 },
  { id: 611, group: '下单有礼', activityName: '再来一单', taskDescription: '24小时内再下一单', rewardName: '奖励10积分', taskDataPicUrl: '/pictures/drink-matcha-latte.svg', sceneList: ['2'], rewardType: 1, fixedRewardId: 1 },
]

interface Reward extends TaskRewardOption { prize: RewardPrize, task: number }

interface Taking { taskId: string, memberId: number, taken: string, sum: number, done?: boolean, rewarded?: boolean }

const kept = state(() => ({
  /** the number of a participation is its place in the list, from 1 */
  takings: [
    { taskId: '602', memberId: 1, taken: clock.text(), sum: 1, done: true },
    { taskId: '603', memberId: 1, taken: clock.text(), sum: 36 },
    { taskId: '603', memberId: 5, taken: clock.text(), sum: 52, done: true },
  ] as Taking[],
  rewards: [
    { id: 1, task: 0, rewardName: '10积分', rewardCount: 9999, receiveNumber: 0, prize: { id: 1, type: 3, integral: 10 } },
    { id: 2, task: 0, rewardName: '鲜奶茶立减券', rewardCount: 9999, receiveNumber: 0, prize: { id: 2, type: 1, couponsName: '鲜奶茶立减券' } },
    { id: 3, task: 0, rewardName: '20积分', rewardCount: 9999, receiveNumber: 0, prize: { id: 3, type: 3, integral: 20 } },
    { id: 31, task: 603, rewardName: '任意饮品8折券', rewardCount: 200, receiveNumber: 158, imageUrl: '/pictures/drink-strawberry-smoothie.svg', prize: { id: 31, type: 1, couponsName: '任意饮品8折券' } },
    { id: 32, task: 603, rewardName: '会员日幸运转盘抽奖1次', rewardCount: 100, receiveNumber: 99, imageUrl: '/pictures/gift-hamper-taro.svg', prize: { id: 32, type: 2, lotteryName: '会员日幸运转盘', lotteryId: 8 } },
    { id: 33, task: 603, rewardName: '小牛公仔兑换券', rewardCount: 20, receiveNumber: 20, imageUrl: '/pictures/gift-plush-matcha.svg', prize: { id: 33, type: 1, couponsName: '小牛公仔兑换券' } },
  ] as Reward[],
}))

const isToday = (time: string) => time.slice(0, 10) === clock.text().slice(0, 10)
const isLook = (id: string) => ['browse', 'share'].includes(tasks.find(task => String(task.id) === id)?.activityType ?? 'browse')

/** What was taken and is still of interest: a daily task begins anew the next day. */
const takingOf = (member: Member | undefined, taskId: number | string) => kept.takings.findLast(one => one.memberId === member?.id && one.taskId === String(taskId) && (!one.rewarded || isToday(one.taken)))

function taskFor({ group: _, days = 0, ...task }: Task, member?: Member): PointCardTask {
  const taking = takingOf(member, task.id)
  const taskStatus = !taking ? 1 : taking.rewarded ? 8 : taking.done ? 3 : 2
  return { isShow: true, activityExplainWay: 1, ...task, taskStatus, joinId: taking && kept.takings.indexOf(taking) + 1, amountConsumed: taking?.sum, endTime: days ? `${clock.text(days * DAY).slice(0, 10)} 23:59:59` : undefined }
}

const path = '/corvel/miniapp/collect/point/card'

open.post(`${path}/list`, ({ member, body }): PointCardTaskGroup[] => {
  const name = body[0]?.name ?? '每日任务'
  const list = tasks.filter(({ group }) => group === name)
  return list.length ? [{ taskType: list.length > 1 ? 'taskGroup' : 'single', taskGroupShow: true, taskClassName: name, taskDataList: list.map(task => taskFor(task, member)) }] : []
})
open.get(`${path}/refresh/activity/status`, () => null)

get(`${path}/take/activity/:activityId`, ({ member, path: { activityId = '' } }) => {
  const taking = takingOf(member, activityId)
  if (taking) return taking.done ? refuse(200, '您已完成该任务', -1) : kept.takings.indexOf(taking) + 1
  return kept.takings.push({ taskId: activityId, memberId: member.id, taken: clock.text(), sum: 0 })
})

const ownTaking = (member: Member, joinId: unknown) => {
  const taking = kept.takings[Number(joinId) - 1]
  return taking?.memberId === member.id ? taking : undefined
}

/** Whoever has looked at a page for long enough gets the reward at once. */
get(`${path}/complete/activity/:joinId`, ({ member, path: { joinId } }) => {
  const taking = ownTaking(member, joinId)
  if (!taking || !isLook(taking.taskId)) return refuse(500, '任务不存在')
  if (taking.done) return { completeResult: false, isAutoReceive: true }
  Object.assign(taking, { done: true, rewarded: true })
  return { completeResult: true, rewardVoList: [{ popupType: 1, prizeList: [give(member, kept.rewards[0]!)] }] }
})

function give(member: Member, reward: Reward): RewardPrize {
  reward.receiveNumber++
  grantPrize(member, reward.prize)
  return reward.prize
}

get(`${path}/view/reward/:joinId`, ({ member, path: { joinId } }): TaskRewardOption[] => {
  const taking = ownTaking(member, joinId) ?? refuse(500, '任务不存在')
  return kept.rewards.filter(({ task }) => task === Number(taking.taskId)).map(({ prize: _, task: __, ...option }) => option)
})

post(`${path}/take/reward/`, ({ member, body }) => {
  const taking = ownTaking(member, body.joinId)
  const reward = kept.rewards.find(({ id }) => id === Number(body.rewardId))
  if (!taking || !reward) return { result: -1, message: '活动已结束' }
  if (!taking.done) return { result: -2, message: '任务还未完成' }
  if (taking.rewarded) return { result: -5, message: '您已领取过奖励' }
  if (reward.receiveNumber >= reward.rewardCount) return reward.task ? { result: -3, message: '该奖励已被领完，请选择其他奖励' } : { result: -4, message: '奖励已被领完' }
  taking.rewarded = true
  return { result: 1, rewardVoList: [{ popupType: 1, prizeList: [give(member, reward)] }] }
})

/** An order that is done counts for the tasks that were taken before. */
on('orderCompleted', ({ memberId, realTotalMoney }: Order) => {
  for (const taking of kept.takings.filter(one => one.memberId === memberId && one.taken <= clock.text() && !one.done && !isLook(one.taskId))) {
    const { thresholdConsumed = 0 } = tasks.find(({ id }) => String(id) === taking.taskId)!
    taking.sum += realTotalMoney / 100
    taking.done = taking.sum >= thresholdConsumed
  }
})

/** A reward waits for a member. */
open.get(`${path}/show/showSuperscript`, ({ member }) => kept.takings.some(one => one.memberId === member?.id && one.done && !one.rewarded))
