/*
 * Shows one group from a link and lets the customer act on it. The id is taken once from the
 * query, and the loader given to `ClubGroup` reads it at call time, so `onLoad` must run before
 * `onShow` loads the group. The buttons then work on what `group` holds.
 */
import type { Query } from '@/shell'
import { showClubTogetherPageInfo } from '@/api/clubTogether'
import { getDate } from '@/common/date'
import { decodeText } from '@/common/query'
import { ClubGroup } from '@/features/group/clubGroup'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** A group, opened by its link: the customer can join it, follow it, or buy without it. */
export class GroupBuyDetail extends Page {
  leadsTo = ['packageMall/pages/goodsDetail/goodsDetail'] as const

  private clubGroupId = ''
  group: ClubGroup = new ClubGroup(this, isQuiet =>
    showClubTogetherPageInfo({ clubGroupId: this.clubGroupId, checkSeat: false, isShowModel: true, isQuiet }))

  onLoad({ clubGroupId = '', scene }: Query) {
    // A `scene` wins over `clubGroupId`; it is decoded first, and "clubGroupId=g1" leaves "g1".
    this.clubGroupId = scene ? decodeText(scene).replace('clubGroupId=', '') : clubGroupId
  }

  onShow() { return this.group.load() }

  onPullDownRefresh() {
    void this.group.load()
    this.after(1000, shell.stopPullDown)
  }

  /** Joins the group, after checking that it is still open. */
  join() {
    const { group } = this
    const { status, endTime = '' } = group.activity ?? {}
    // The empty default keeps a missing `endTime` from counting as past.
    if (status === 3 || (endTime && endTime < getDate('time'))) group.buyOriginalPrice()
    else if (group.standing === 'forming') group.join()
    else group.reGroup()
  }

  goLogisticsInfo(showLogisPopup?: boolean) {
    shell.storage.set('clubTogetherClick', true)
    // Needs a loaded group with a `selfOrder`; spreading an undefined flag adds no key.
    void this.open('packageMall/pages/orderDetail/orderDetail', { orderNo: this.group.info!.selfOrder!.orderNo, ...showLogisPopup && { showLogisPopup } })
  }

  goIndex() { void this.switchTab(HOME) }
}
