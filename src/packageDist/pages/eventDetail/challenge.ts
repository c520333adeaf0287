import type { TaskActivityDetail } from '@/api/records/task'
import { toFen, yuanText } from '@/common/money'
import { missingOf, percentOf, stepsOf } from '@/features/task/progressBands'

/** The button at the foot; absent while a reward can be seen or claimed, which has its own button. */
interface MainButton { text: string, act?: 'reload' | 'take' | 'order', off?: boolean }

const closed: Record<number, string> = { 1: '活动未开始', 3: '活动已暂停', 4: '活动已结束' }
const open: Record<number, MainButton> = { 1: { text: '领取任务', act: 'take' }, 2: { text: '立即下单', act: 'order' }, 8: { text: '今日已完成', off: true } }

export function mainButton({ activityStatus = 0, taskStatus }: TaskActivityDetail): MainButton | undefined {
  if ([3, 7].includes(taskStatus)) return undefined
  const why = closed[activityStatus]
  // a tap loads the challenge again, since it may have started or gone on meanwhile
  return why ? { text: why, act: 'reload', off: true } : open[taskStatus] ?? { text: '挑战失败', off: true }
}

const failures: Record<number, string> = { 4: '挑战失败，任务未完成', 5: '挑战失败，奖品已抢光', 6: '挑战失败，任务未完成' }

/** Why the challenge has failed; empty if it hasn't. */
export const failureOf = (taskStatus: number): string => [1, 2, 3, 7, 8].includes(taskStatus) ? '' : failures[taskStatus] ?? '挑战失败，奖励领取超时'

/** The member's progress. Money is converted to fen and drawn as a bar, orders and pieces as steps. */
export function progressOf({ addUpType, thresholdConsumed = 0, amountConsumed = 0 }: TaskActivityDetail) {
  const unit = { 1: '单', 2: '个' }[addUpType]
  const [target, reached] = unit ? [thresholdConsumed, amountConsumed] : [toFen(thresholdConsumed), toFen(amountConsumed)]
  const missing = missingOf(target, reached)
  return {
    verb: unit ? '还需购买' : '还需消费',
    missing: unit ? String(missing) : yuanText(missing),
    reached: unit ? String(reached) : yuanText(reached, { short: true }),
    unit: unit ?? '元',
    steps: unit ? stepsOf(target, reached) : undefined,
    percent: percentOf(target, reached),
  }
}
