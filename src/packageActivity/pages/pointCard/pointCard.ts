import type { PointCardDetail } from '@/api/records/pointCard'
import type { Query } from '@/shell'
import { getPointSign, getWelfareDetailByActivityId, getWelfareInfo, getWelfareResident } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { takePointCard } from '@/common/invitation'
import { held, locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { globalData } from '@/globalData'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { stateOf } from './cardState'

/** A point card: its progress, or the offer to take it. */
export class PointCardPage extends Page {
  nowPath = '/packageActivity/pages/pointCard/pointCard'
  joinId: string | number = ''
  activityId = ''
  /** 1: shows the offer, since the member has no card */
  noJoinCardFlag: 0 | 1 = 0
  card = new Reading<PointCardDetail>(
    this,
    () =>
      this.noJoinCardFlag
        ? getWelfareDetailByActivityId({ ...USUAL, isShowModel: true, id: this.activityId })
        : getWelfareInfo({ ...USUAL, isShowModel: true, joinId: this.joinId }),
    () => (this.noJoinCardFlag ? this.activityId : this.joinId),
  )

  readonly state = derived(() => this.card.data && stateOf(this.card.data, !!this.noJoinCardFlag))
  readonly reminded = derived(() => (this.card.data?.isSign ?? 1) !== 0)
  /** seconds until the card ends; undefined until known */
  left: number | undefined = undefined

  private finding = newest()
  /** why the member's card couldn't be loaded */
  failure = ''
  scrolled = false
  explaining = false
  ordering = false
  /** lets the prize shake, to draw attention to it */
  shake = false

  onLoad({ joinId = '', popupPointCard = '' }: Query) {
    this.joinId = joinId
    this.activityId = popupPointCard
  }

  onShow() {
    void (this.activityId ? this.findCard() : this.load())
  }

  onPageScroll(top: number) {
    this.scrolled = top > 0
  }

  /** Looks for the member's running card, which is shown before a new offer, since he can have only one. */
  private async findCard() {
    this.failure = ''
    const answer = isSignedIn() ? await this.finding(getWelfareResident({ ...USUAL, isShowModel: true })) : { ok: true, data: undefined, message: '' }
    if (!answer) return
    const { ok, data: resident, message } = answer
    // keeps showing the old data
    if (!ok && this.card.data) return this.toast(message)
    if (!ok) return void (this.failure = message)
    const another = !!resident && String(resident.joinActivityId) !== this.activityId
    this.joinId = resident?.joinId ?? ''
    this.noJoinCardFlag = resident && !another ? 0 : 1
    await this.load()
    if (another) await this.leave('您已领取其他集点任务，无法参与当前活动')
  }

  async load() {
    if (!this.noJoinCardFlag && !this.joinId) return
    await this.card.load()
    if (this.noJoinCardFlag || !this.card.data) return
    this.shake = true
    this.after(2000, () => {
      this.shake = false
    })
    if (this.state === 'ended') return this.leave('活动已结束')
    const running = this.state === 'running' ? (await getWelfareResident({ ...USUAL, isShowModel: true })).data : undefined
    this.left = running?.timeDifference ?? this.card.data?.timeDifference ?? 0
  }

  private async leave(content: string) {
    await this.modal({ content, showCancel: false, confirmText: '确定' })
    await this.back()
  }

  /** The button "领取任务". */
  take = held(this, async () => {
    const cardDetailId = this.card.data?.marketWelfareCouponDTO?.cardDetailId
    if (!isSignedIn()) {
      // the card is taken after the sign-in, see `afterSignIn`
      globalData.cardDetailId = String(cardDetailId ?? '')
      return getLoginToken_ali()
    }
    const { ok, data, message } = await takePointCard(cardDetailId, { isShowModel: true })
    if (!data) {
      void this.toast(ok ? '已领取福利' : message)
      // after a refusal, the member may have a card already
      return this.findCard()
    }
    this.finding.drop()
    this.joinId = data
    this.noJoinCardFlag = 0
    await this.load()
  })

  /** Switches the reminder; unchanged if the back end refuses. */
  remind = locked(async (on: boolean) => {
    if (!isSignedIn()) return getLoginToken_ali()
    const card = this.card.data!
    const before = card.isSign
    card.isSign = on ? 1 : 0
    const { ok, message } = await getPointSign({ isSign: card.isSign, joinId: this.joinId })
    if (ok) return
    card.isSign = before
    void this.toast(message)
  }, 0)

  async share() {
    const { shareTitle = '', sharePic } = this.card.data!
    await shell.shareCard({ title: shareTitle, picture: sharePic, path: `/${HOME}?mobile=${shell.storage.get('userIDs')}` })
  }

  /** The button "立即下单": 0 opens the home tab, 1 the pay code for a store. */
  order(way: number) {
    void (way ? this.open('pages/my/vipCode/vipCode') : this.switchTab(HOME))
  }

  goCoupons() {
    void this.open('packageMy/pages/my-coupon/my-coupon')
  }
}
