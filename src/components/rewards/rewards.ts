import type { RewardPrize } from '@/api/records/reward'
import { rewardListNoView } from '@/api'
import { openLink } from '@/common/links'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** What the customer has earned and not seen yet. A page owns one and places `RewardNotice`. */
export class Rewards extends Model {
  rewardShow = false
  rewardsList: RewardPrize[] = []
  imageSrc = ''
  imageLink = ''

  /** Shows the first notice that the back end holds. `quiet` leaves out the loading overlay. */
  async automaticReward(quiet = false): Promise<void> {
    const { ok, data } = await rewardListNoView({ isShowModel: quiet })
    const notice = data?.[0]
    if (!ok || !notice) return
    if (notice.popupType === 1) {
      this.showPrizes(notice.prizeList ?? [])
    } else {
      this.imageSrc = notice.popupPicture ?? ''
      this.imageLink = notice.popupLink ?? ''
    }
  }

  /** A few points are worth a word; anything else opens the drawer. */
  showPrizes(prizes: RewardPrize[]): void {
    const [only] = prizes
    if (prizes.length === 1 && only!.type === 3) {
      void shell.toast(`积分+${only!.integral}`, { icon: 'points', duration: 5000 })
    } else {
      this.rewardsList = prizes
      this.rewardShow = true
    }
  }

  /** Follows the link of the picture, if it has one. */
  gotoUrl(): void {
    if (!this.imageLink) return
    const link = this.imageLink
    shell.storage.remove('rewardList')
    this.PopupClose()
    this.closeRewardMask()
    void openLink(link.replace(/orderList(?=\?|$)/, 'orderListApp'), shell.relaunch)
  }

  PopupClose(): void {
    this.imageSrc = ''
  }

  closeRewardMask(): void {
    this.rewardShow = false
  }
}
