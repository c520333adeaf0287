import type { RewardNotice } from '@/api/records/reward'
import type { Rewards } from '@/features/reward/rewards'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** Rewards that the member has earned elsewhere. */
export class RewardGreeting extends Greeting {
  /** kept until its turn, since the back end sends it only once */
  private notice: RewardNotice | undefined = undefined
  override readonly shown = derived(() => this.rewards.rewardShow || !!this.rewards.imageSrc)

  constructor(readonly rewards: Rewards) { super() }

  async due(): Promise<boolean> {
    this.notice ??= await this.rewards.next(true)
    return !!this.notice
  }

  override open(): void {
    this.rewards.tell(this.notice!)
    this.notice = undefined
  }

  override close(): void {
    this.rewards.PopupClose()
    this.rewards.closeRewardMask()
  }
}
