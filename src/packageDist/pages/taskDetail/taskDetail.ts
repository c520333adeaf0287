import type { TaskRecord } from '@/api/records/task'
import type { Query } from '@/shell'
import { getTaskRecordDetail1 } from '@/api/task'
import { held } from '@/common/locked'
import { Reading } from '@/common/reading'
import { isOrder, openTarget } from '@/features/task/deeds'
import { OrderWays } from '@/features/task/orderWays'
import { TaskRewards } from '@/features/task/taskRewards'
import { Page } from '@/shell/page'

/** A task that the member has taken: what is left to do, and its rewards. */
export class TaskDetail extends Page {
  joinId = ''
  record = new Reading<TaskRecord>(this, () => getTaskRecordDetail1({ joinId: this.joinId }))
  ways = new OrderWays(this)
  rewards = new TaskRewards(this, () => this.record.load(), 'detail')
  scrolled = false

  onLoad({ joinId = '' }: Query) { this.joinId = joinId }
  onShow() { void this.record.load() }
  onPageScroll(top: number) { this.scrolled = top > 0 }

  goHome = held(this, async () => {
    const record = this.record.data!
    const { joinId, status, rewardType, rewardVoList = [], sceneList = [] } = record
    if (status === 3) await this.rewards.goReward({ joinId, rewardType, fixedRewardId: rewardVoList[0]?.id })
    else if (isOrder(record)) this.ways.offer(sceneList)
    // not awaited, since some phones never say that a card was sent
    else void openTarget(this, record, joinId)
  })
}
