import type { PointCardTask, PointCardTaskGroup } from '@/api/records/task'
import type { Page } from '@/shell/page'
import { getTaskList, getTaskStatus } from '@/api/task'
import { held } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { HOME } from '@/pageTable'
import { derived, Model } from '@/shell/model'
import { deedText, isLook, isOrder, openTarget, takeTask } from './deeds'
import { openSceneAlone, OrderWays } from './orderWays'
import { percentOf } from './progressBands'
import { TaskRewards } from './taskRewards'

/** The text on a task's button. */
export function taskButton(task: PointCardTask): string {
  const status = task.taskStatus
  if (status === 1 && isOrder(task)) return '领取任务'
  if (status === 1 || status === 2) return deedText(task)
  return status === 8 ? '今日已完成' : '领取奖励'
}

/** The progress of a task to buy up to a total; undefined for other tasks, and before it is taken. */
export function taskProgress({
  activityType,
  taskStatus,
  addUpType,
  amountConsumed = 0,
  thresholdConsumed = 0,
}: PointCardTask): { text: string, percent: number } | undefined {
  if (activityType !== 'cumulative' || taskStatus === 1) return undefined
  const [done, unit] = { 1: ['已达成', '单'], 2: ['已达成', '个'] }[addUpType ?? 0] ?? ['已消费', '元']
  return { text: `${done}${Math.min(amountConsumed, thresholdConsumed)}${unit}`, percent: percentOf(thresholdConsumed, amountConsumed) }
}

/** The tasks of a module. */
export class TaskList extends Model {
  taskList: PointCardTaskGroup[] = []
  /** why the tasks couldn't be loaded */
  failure = ''
  /** the task whose description is open */
  explained: PointCardTask | undefined = undefined
  ways: OrderWays
  rewards: TaskRewards
  private reading = newest()

  constructor(private readonly page: Page, private readonly dataTaskList: object[]) {
    super()
    this.ways = new OrderWays(page)
    this.rewards = new TaskRewards(page, () => this.getTaskLists())
  }

  /** only the first group is shown */
  readonly group = derived(() => this.taskList[0])
  readonly tasks = derived((): PointCardTask[] => {
    const { taskType, taskGroupShow, taskDataList = [] } = this.group ?? {}
    const tasks = taskType === 'taskGroup' ? (taskGroupShow ? taskDataList : []) : taskDataList.slice(0, 1)
    return tasks.filter(({ isShow }) => isShow)
  })

  /** `collapse`: shows only the last task of a group, after a task was taken. */
  async getTaskLists(collapse = false): Promise<void> {
    const answer = await this.reading(getTaskList(this.dataTaskList.slice(0, 1)))
    if (answer?.data) {
      this.taskList = answer.data.map(group => {
        const last = collapse && group.taskType === 'taskGroup' && group.taskDataList?.findLast(({ isShow }) => isShow)
        return last ? { ...group, taskDataList: [last] } : group
      })
    }
    if (answer) this.failure = answer.data ? '' : answer.message
  }

  async timeup(): Promise<void> {
    await getTaskStatus({ isShowModel: true })
    await this.getTaskLists()
  }

  godetail(task: PointCardTask): void {
    if (task.activityType !== 'cumulative') return
    void this.page.open('packageDist/pages/eventDetail/eventDetail', { activityId: task.id, isIndex: false })
  }

  /** Does what a task's button says. */
  goOrder = held(() => this.page, async (task: PointCardTask) => {
    if (!isSignedIn()) return getLoginToken_ali()
    const status = task.taskStatus
    if (status === 1) {
      const joinId = await this.take(task)
      // not if the customer has left meanwhile
      if (joinId && !isOrder(task) && this.page.inFront) void openTarget(this.page, task, joinId)
    } else if (status === 2) {
      if (isOrder(task)) this.order(task)
      else void openTarget(this.page, task, task.joinId!)
    } else if (status === 3) {
      await this.rewards.goReward(task)
    }
  })

  /** Takes a task; returns the id of the participation. */
  private async take(task: PointCardTask): Promise<number | undefined> {
    const { code, joinId, message } = await takeTask(task.id)
    // the sign-in has expired, and `message` says so
    if (!joinId && !isSignedIn()) return void this.page.toast(message)
    // after a lost answer, the list shows whether the task was taken
    if (code) void this.page.toast(joinId ? '任务领取成功' : '任务状态发生变化，请刷新重试', { duration: 3000 })
    void this.getTaskLists(!!code)
    if (code && !joinId) void (isLook(task) ? this.page.relaunch(HOME) : this.page.switchTab(HOME))
    return joinId
  }

  private order({ sceneList = [] }: PointCardTask): void {
    if (sceneList.length === 1) openSceneAlone(this.page, sceneList[0]!)
    else this.ways.offer(sceneList)
  }
}
