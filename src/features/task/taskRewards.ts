import type { TaskRewardOption } from '@/api/records/task'
import type { Page } from '@/shell/page'
import { getTaskReward, getViewReward } from '@/api/task'
import { openRoute } from '@/common/links'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { Rewards } from '@/features/reward/rewards'
import { Model } from '@/shell/model'
import { missingOf } from './progressBands'

/** How many pieces of a reward are left. */
export const leftOf = ({ rewardCount, receiveNumber = 0 }: TaskRewardOption): number => missingOf(rewardCount, receiveNumber)

/** ms for which the result of a claim shows, by place; `gone`: no reward left, `failed`: the request failed */
const TOLD = {
  page: { refused: 2000, gone: 5000, failed: 3000, points: 3000 },
  drawer: { refused: 2000, gone: 3000, failed: 5000, points: 3000 },
  detail: { refused: 5000, gone: 3000, failed: 2000, points: 5000 },
}

/** A finished task; `fixedRewardId` is its reward if there is no choice. */
interface Done { joinId?: number, rewardType?: number, fixedRewardId?: number }

/**
 * Claims the rewards of finished tasks: a fixed one at once, else one that the customer chooses.
 * The page that creates it places `TaskRewards.vue`. `claimed` is called after every claim, and when the
 * choice is closed. `place` "detail": the page of a task, which stays unchanged if the reward has run out.
 */
export class TaskRewards extends Model {
  rewardList: TaskRewardOption[] = []
  /** the choice of a reward is open */
  choosing = false
  /** shows the claimed reward */
  obtained: Rewards
  private joinId = 0

  constructor(private readonly page: Page, private readonly claimed: () => unknown, private readonly place: 'page' | 'detail' = 'page') {
    super()
    this.obtained = new Rewards(page, openRoute)
  }

  async goReward({ joinId = 0, rewardType, fixedRewardId }: Done): Promise<void> {
    if (!isSignedIn()) return getLoginToken_ali()
    this.joinId = joinId
    if (rewardType === 1) return this.claim(fixedRewardId)
    const message = await this.viewReward()
    if (message) void this.page.toast(message)
    else this.choosing = true
  }

  close(): void {
    this.choosing = false
    void this.claimed()
  }

  /** Loads the rewards that are left; returns why that failed, else "". */
  private async viewReward(): Promise<string> {
    const { data, message } = await getViewReward({ joinId: this.joinId })
    if (data) this.rewardList = data
    return data ? '' : message
  }

  choose = held(() => this.page, (option: TaskRewardOption) => this.claim(option.id))

  private async claim(rewardId?: number): Promise<void> {
    const told = TOLD[this.choosing ? 'drawer' : this.place]
    const { data, message } = await getTaskReward({ joinId: this.joinId, rewardId })
    // the reward may be points or coupons
    void purse.sums.read()
    const result = Number(data?.result)
    if (result === -3 || result === -4) {
      void this.page.toast(data?.message || '奖励已被领完', { duration: told.gone })
      if (this.choosing || this.place === 'detail') await this.viewReward()
      if (this.place === 'detail') return
    } else {
      // closes the choice, also after a lost answer: `claimed` loads the task, which shows the result
      this.choosing = false
      const [notice] = data?.rewardVoList ?? []
      if (!data || (result < 0 && result >= -5)) void this.page.toast(data?.message || message || '领取失败，请稍后重试', { duration: data ? told.refused : told.failed })
      else if (notice) this.obtained.tell(notice, told.points)
    }
    void this.claimed()
  }
}
