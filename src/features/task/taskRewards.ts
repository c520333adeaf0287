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

/** How many of a reward are left. */
export const leftOf = ({ rewardCount, receiveNumber = 0 }: TaskRewardOption): number => missingOf(rewardCount, receiveNumber)

/** ms for which it is told how a claim went, by where it was made: `gone` somebody else was faster, `failed` the request was refused */
const TOLD = {
  page: { refused: 2000, gone: 5000, failed: 3000, points: 3000 },
  drawer: { refused: 2000, gone: 3000, failed: 5000, points: 3000 },
  detail: { refused: 5000, gone: 3000, failed: 2000, points: 5000 },
}

/** A task that is done, and the reward that it has where it can't be chosen. */
interface Done { joinId?: number, rewardType?: number, fixedRewardId?: number }

/**
 * Fetches the rewards of tasks that are done: a fixed one at once, else one that the customer chooses.
 * Whoever shows tasks owns one and places `TaskRewards.vue`; `claimed` runs after every claim, and when the
 * choice is closed. `place`: the detail of a task keeps what it shows when the reward has gone.
 */
export class TaskRewards extends Model {
  rewardList: TaskRewardOption[] = []
  /** one of them is being chosen */
  choosing = false
  /** what the last claim brought */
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

  /** What is left; answers why that isn't known. */
  private async viewReward(): Promise<string> {
    const { data, message } = await getViewReward({ joinId: this.joinId })
    if (data) this.rewardList = data
    return data ? '' : message
  }

  choose = held(() => this.page, (option: TaskRewardOption) => this.claim(option.id))

  private async claim(rewardId?: number): Promise<void> {
    const told = TOLD[this.choosing ? 'drawer' : this.place]
    const { data, message } = await getTaskReward({ joinId: this.joinId, rewardId })
    // what was won counts at once, whatever shows it
    void purse.sums.read()
    const result = Number(data?.result)
    if (result === -3 || result === -4) {
      void this.page.toast(data?.message || '奖励已被领完', { duration: told.gone })
      if (this.choosing || this.place === 'detail') await this.viewReward()
      if (this.place === 'detail') return
    } else {
      // there is nothing more to choose; whether a claim without an answer went well, `claimed` will tell
      this.choosing = false
      const [notice] = data?.rewardVoList ?? []
      if (!data || (result < 0 && result >= -5)) void this.page.toast(data?.message || message || '领取失败，请稍后重试', { duration: data ? told.refused : told.failed })
      else if (notice) this.obtained.tell(notice, told.points)
    }
    void this.claimed()
  }
}
