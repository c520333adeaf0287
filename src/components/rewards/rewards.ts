import { rewardListNoView } from '@/api'
import { Model } from '@/common/model'
import * as shell from '@/shell'

export interface RewardPrize {
  id: number
  /** 1 coupon, 2 lottery chance, 3 points */
  type: number
  integral?: number
  couponsName?: string
  lotteryName?: string
  lotteryId?: number
}

export interface RewardNotice {
  /** 1 is a list of prizes, anything else a picture */
  popupType: number
  prizeList?: RewardPrize[]
  popupPicture?: string
  popupLink?: string
}

const tabs = ['/pages/index/index/index', '/pages/mall/mallList/mallList', '/pages/order/orderList/orderList', '/pages/my/my-index/my-index']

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
    const { path, query } = shell.splitLink(this.imageLink)
    shell.storage.remove('rewardList')
    this.PopupClose()
    this.closeRewardMask()
    const target = path.replace(/orderList$/, 'orderListApp')
    const opened = tabs.includes(path) ? shell.relaunch(target) : shell.relaunch(target, query)
    opened.catch(() => shell.toast('页面不存在'))
  }

  PopupClose(): void {
    this.imageSrc = ''
  }

  closeRewardMask(): void {
    this.rewardShow = false
  }
}
