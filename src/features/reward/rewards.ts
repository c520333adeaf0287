import type { RewardNotice, RewardPrize } from '@/api/records/reward'
import type { Page } from '@/shell/page'
import { getActivityReward, rewardListNoView } from '@/api/task'
import { openLink } from '@/common/links'
import { purse } from '@/features/member/purse'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** Closes all pages and opens a link. Links to the order list mean the page whose route ends in "App". */
const beginAt = (link: string) => openLink(link.replace(/^\s*\/?pages\/order\/orderList\/orderList(?=\s*(?:\?|$))/, '$&App'), shell.relaunch)

/** Rewards that the customer hasn't seen yet, shown until he closes them. The page that creates it places `RewardNotice`. */
export class Rewards extends Model {
  rewardShow = false
  rewardsList: RewardPrize[] = []
  imageSrc = ''
  imageLink = ''
  /** the last notice shown, since the back end may keep listing it */
  private told = ''

  /** `follow` opens the link of a notice's picture */
  constructor(private readonly page: Page, private readonly follow: (link: string) => unknown = beginAt) {
    super()
  }

  /** Shows the first new notice of the back end. `quiet`: doesn't cover the screen. */
  async automaticReward(quiet = false): Promise<void> {
    const notice = await this.next(quiet)
    if (notice) this.tell(notice)
  }

  /** The reward of a browse task that was just finished, else the first notice of the back end if it is new. */
  async next(quiet = false): Promise<RewardNotice | undefined> {
    const [brought] = (shell.storage.get('rewardList') || []) as RewardNotice[]
    shell.storage.remove('rewardList')
    const { ok, data } = brought ? { ok: true, data: [brought] } : await rewardListNoView({ isShowModel: quiet })
    if (!ok) return undefined
    const notice = data?.[0]
    const known = this.told
    this.told = notice ? JSON.stringify(notice) : ''
    return !brought && this.told === known ? undefined : notice
  }

  /** `duration`: ms for which a message about points shows */
  tell(notice: RewardNotice, duration?: number): void {
    if (notice.popupType === 1) {
      this.showPrizes(notice.prizeList ?? [], duration)
    } else {
      this.imageSrc = notice.popupPicture ?? ''
      this.imageLink = notice.popupLink ?? ''
    }
  }

  /** Shows points alone as a short message, and everything else in a drawer that stays open. */
  private showPrizes(prizes: RewardPrize[], duration = 5000): void {
    const [only] = prizes
    if (!only) return
    void purse.sums.read()
    if (prizes.length === 1 && only.type === 3 && this.page.inFront) {
      void this.page.toast(`积分+${only.integral}`, { icon: 'points', duration })
    } else {
      this.openDrawer(this.rewardShow ? [...this.rewardsList, ...prizes] : prizes)
    }
  }

  /** Shows the rewards of an order after its receipt was confirmed. */
  async showEarned(orderNo: string): Promise<void> {
    const { data } = await getActivityReward({ orderNo })
    this.showPrizes(data?.[0]?.prizeList ?? [])
  }

  openDrawer(prizes: RewardPrize[]): void {
    this.rewardsList = prizes
    this.rewardShow = true
  }

  /** Opens the link of the picture, if it has one. */
  gotoUrl(): void {
    if (!this.imageLink) return
    this.PopupClose()
    this.closeRewardMask()
    void this.follow(this.imageLink)
  }

  PopupClose(): void {
    this.imageSrc = ''
    this.forget()
  }

  closeRewardMask(): void {
    this.rewardShow = false
    this.forget()
  }

  /** Forgets the reward of a browse task once it was shown. */
  private forget() {
    shell.storage.remove('rewardList')
    globalData.isReward = false
  }
}
