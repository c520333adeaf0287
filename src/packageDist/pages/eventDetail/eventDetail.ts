import type { TaskActivityDetail } from '@/api/records/task'
import type { Query } from '@/shell'
import { getTaskDetail, getTaskStatus } from '@/api/task'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { takeTask } from '@/features/task/deeds'
import { OrderWays } from '@/features/task/orderWays'
import { TaskRewards } from '@/features/task/taskRewards'
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { mainButton } from './challenge'

/** A task to buy up to a total within a time, with the member's progress and the prize. */
export class EventDetail extends Page {
  nowPath = '/packageDist/pages/eventDetail/eventDetail'
  activityId = ''
  isIndex = ''
  /** `joinId` keeps the page on the participation that it shows */
  detail: Reading<TaskActivityDetail> = new Reading<TaskActivityDetail>(this, () =>
    getTaskDetail({ activityId: this.activityId, joinId: this.detail.data?.joinId ?? '' }))

  readonly button = derived(() => this.detail.data && mainButton(this.detail.data))
  /** the customer came by a shared link, and going on leads to the home tab */
  readonly leadsHome = derived(() => this.detail.data?.allowShare === 1 && this.isIndex === 'true')
  explaining = false
  scrolled = false
  ways = new OrderWays(this)
  rewards = new TaskRewards(this, () => this.detail.load())

  onLoad({ activityId = '', isIndex = '' }: Query) {
    this.activityId = activityId
    this.isIndex = isIndex
  }

  onShow() {
    void this.rewards.obtained.automaticReward(true)
    void this.detail.load()
  }

  onPageScroll(top: number) {
    this.scrolled = top > 0
  }

  async timeup() {
    await getTaskStatus({ isShowModel: true })
    await this.detail.load(true)
  }

  /** The button at the foot. */
  act = held(this, async () => {
    const act = this.button?.act
    if (act === 'reload') await this.detail.load()
    if (act === 'order') this.ways.offer(this.detail.data!.sceneList ?? [])
    if (act === 'take') await this.take()
  })

  private async take() {
    if (!isSignedIn()) return getLoginToken_ali()
    const { joinId, message } = await takeTask(this.activityId)
    void (joinId ? this.toast('任务领取成功') : this.toast(message, { duration: 3000 }))
    // starts a new participation in place of a finished one
    this.detail.data!.joinId = joinId
    await this.detail.load()
  }

  claim = held(this, (fixedRewardId?: number) => this.rewards.goReward({ joinId: this.detail.data!.joinId, rewardType: 1, fixedRewardId }))

  /** Shows the issued reward again. */
  seeReward() {
    const [reward] = this.detail.data!.rewardList ?? []
    if (reward?.popupType === 1) this.rewards.obtained.openDrawer(reward!.prizeList ?? [])
    else if (reward) this.rewards.obtained.tell({ ...reward, popupType: 2 })
  }

  goBack() {
    void (this.leadsHome ? this.switchTab(HOME) : this.back())
  }
}
