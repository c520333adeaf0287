import type { PointCardTask, TaskRewardOption } from '@/api/records/task'
import type { Page } from '@/shell/page'
import { getTaskReward, getViewReward } from '@/api/task'
import { openRoute } from '@/common/links'
import { locked } from '@/common/locked'
import { Rewards } from '@/components/rewards/rewards'
import { Model } from '@/shell/model'

/** How many of a reward are left. */
export const leftOf = ({ rewardCount, receiveNumber }: TaskRewardOption): number => Math.max(0, rewardCount - receiveNumber)

/**
 * Fetches the rewards of tasks that are done: a fixed one at once, else one that the customer chooses.
 * Whoever shows tasks owns one and places `TaskRewards.vue`; `claimed` runs after every claim.
 */
export class TaskRewards extends Model {
  /** to choose from, while the sheet is open */
  rewardList: TaskRewardOption[] | undefined = undefined
  /** what the last claim brought */
  obtained: Rewards
  private joinId = 0

  constructor(private readonly page: Page, private readonly claimed: () => unknown) {
    super()
    this.obtained = new Rewards(page, openRoute)
  }

  async goReward({ joinId = 0, rewardType, fixedRewardId }: PointCardTask): Promise<void> {
    this.joinId = joinId
    if (Number(rewardType) === 1) await this.claim(fixedRewardId!)
    else await this.viewReward()
  }

  close(): void {
    this.rewardList = undefined
  }

  private async viewReward(): Promise<void> {
    const { data, message } = await getViewReward({ joinId: this.joinId })
    if (data) this.rewardList = data
    else void this.page.toast(message)
  }

  choose = locked((option: TaskRewardOption) => this.claim(option.id), 0)

  private async claim(rewardId: number): Promise<void> {
    const { data, message } = await getTaskReward({ joinId: this.joinId, rewardId })
    const result = Number(data?.result)
    if (!data || (result < 0 && result >= -5)) {
      const gone = result === -3 || result === -4
      void this.page.toast(data?.message || message || '领取失败，请稍后重试', { duration: gone ? 5000 : 2000 })
      // somebody else was faster: what is left now?
      if (gone && this.rewardList) await this.viewReward()
    } else {
      this.close()
      const [notice] = data.rewardVoList ?? []
      if (notice) this.obtained.tell(notice)
    }
    void this.claimed()
  }
}
