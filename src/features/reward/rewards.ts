import type { RewardNotice, RewardPrize } from '@/api/records/reward'
import type { Page } from '@/shell/page'
import { getActivityReward, rewardListNoView } from '@/api/task'
import { openLink } from '@/common/links'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** Begins anew at the page that a link names; links name the order list by its other form. */
const beginAt = (link: string) => openLink(link.replace(/^\s*\/?pages\/order\/orderList\/orderList(?=\s*(?:\?|$))/, '$&App'), shell.relaunch)

/** What the customer has earned and not seen yet: it stays open, also while the phone is locked, until he closes it. A page owns one and places `RewardNotice`. */
export class Rewards extends Model {
  rewardShow = false
  rewardsList: RewardPrize[] = []
  imageSrc = ''
  imageLink = ''
  /** the notice told last; the back end may go on listing it */
  private told = ''

  /** `follow` opens what the picture of a notice leads to */
  constructor(private readonly page: Page, private readonly follow: (link: string) => unknown = beginAt) {
    super()
  }

  /** Shows the first notice that the back end holds, once. `quiet` leaves out the loading overlay. */
  async automaticReward(quiet = false): Promise<void> {
    const notice = await this.next(quiet)
    if (notice) this.tell(notice)
  }

  /** What a browse task has just brought, else the first notice that the back end holds, unless that was the last one told. */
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

  /** `duration`: ms for which a few points are told */
  tell(notice: RewardNotice, duration?: number): void {
    if (notice.popupType === 1) {
      this.showPrizes(notice.prizeList ?? [], duration)
    } else {
      this.imageSrc = notice.popupPicture ?? ''
      this.imageLink = notice.popupLink ?? ''
    }
  }

  /** A few points are worth a word, unless the customer has gone on; anything else opens the drawer, where it waits for him. */
  private showPrizes(prizes: RewardPrize[], duration = 5000): void {
    const [only] = prizes
    if (!only) return
    if (prizes.length === 1 && only.type === 3 && this.page.inFront) {
      void this.page.toast(`积分+${only.integral}`, { icon: 'points', duration })
    } else {
      this.openDrawer(this.rewardShow ? [...this.rewardsList, ...prizes] : prizes)
    }
  }

  /** Shows what an order has earned by the word that it has arrived. */
  async showEarned(orderNo: string): Promise<void> {
    const { data } = await getActivityReward({ orderNo })
    this.showPrizes(data?.[0]?.prizeList ?? [])
  }

  openDrawer(prizes: RewardPrize[]): void {
    this.rewardsList = prizes
    this.rewardShow = true
  }

  /** Follows the link of the picture, if it has one. */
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

  /** What a browse task has brought was shown here, and is shown nowhere else. */
  private forget() {
    shell.storage.remove('rewardList')
    globalData.isReward = false
  }
}
