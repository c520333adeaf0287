/*
 * Runs the invitation page: it finds the activity, then the member, then loads the QR code, the
 * activity and the invited friends. The activity's id comes from the link, from the campaign that
 * brought the customer, or from the default, and requests read it when they are sent. One field,
 * `shown`, says which pop-up is open, so opening one closes another. The invite button leads
 * through the checks of staff and limits to the ways of inviting, from which a card or a poster
 * can follow.
 */
import type { CachedUser } from '@/api/records/member'
import type { Poster } from '@/features/poster/posterCanvas'
import type { Query } from '@/shell'
import { getInviteRecordInfo, inviteActivity, QRCodeImage } from '@/api'
import { IN_PASSING } from '@/api/endpoint'
import { checkUserBlacklist } from '@/api/mall'
import { FAILED } from '@/api/request'
import { cameBy, CampaignType, enterCampaign } from '@/common/campaign'
import { locked } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { entryOf, linkTo } from '@/common/query'
import { Reading } from '@/common/reading'
import { currentUser, isSignedIn } from '@/common/session'
import { getCurrentPage } from '@/common/util'
import { saveToAlbum } from '@/features/poster/album'
import { posterCanvas } from '@/features/poster/posterCanvas'
import { globalData, setGlobalData } from '@/globalData'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { Invitees } from './invitees'

/** Lets the member invite friends by a card, a QR code or a poster, and lists who came. */
export class MyInvite extends Page {
  leadsTo = ['packageMy/pages/my-coupon/my-coupon'] as const

  activityId: number | string = '1058'
  user: CachedUser | undefined = undefined
  guest = false
  /** why activity or member couldn't be loaded */
  failure = ''
  /** the open pop-up */
  shown: '' | 'ways' | 'help' | 'poster' | 'rules' = ''
  userBlackFlag = false
  canvasImg = ''
  nowPath = ''

  activity = new Reading(this, () => inviteActivity({ id: this.activityId, isShowModel: true }), () => this.activityId)
  qrCode = new Reading(this, async () => {
    const answer = await QRCodeImage({ urlType: 1, userId: this.user?.id, activityId: this.activityId, userNickName: this.user?.nickName, isShowModel: true })
    return { ...answer, data: answer.data?.[0]?.path }
  }, () => this.activityId)

  invitees = new Invitees()
  private entering: Promise<boolean> | undefined = undefined
  /** the activity isn't running, and the customer was told */
  private leaving = false

  onLoad(query: Query) {
    const { activityId, qd, aType } = entryOf(query)
    if (activityId) this.activityId = activityId
    // `enter` reads the channel from the global data, so this must be set before the first show.
    if (qd && aType) setGlobalData({ promotionChannel: qd, activityType: aType })
  }

  async onShow() {
    this.nowPath = getCurrentPage()
    // Shows that come while the search runs share its promise, and a success is kept, so the
    // campaign is entered once. A failure clears it, and the next show tries again.
    this.entering ??= this.enter()
    if (await this.entering) await this.getRedisByUserInfo()
    else this.entering = undefined
  }

  /** Finds the activity of the campaign that brought the customer, once; false if that failed. */
  private async enter(): Promise<boolean> {
    this.failure = ''
    if (!globalData.promotionChannel || !cameBy(CampaignType.invitation)) return true
    const activityId = (await enterCampaign())?.activityId
    if (activityId) this.activityId = activityId
    else this.failure = '没有找到邀请活动'
    return !!activityId
  }

  private async getRedisByUserInfo() {
    this.guest = !isSignedIn()
    this.failure = ''
    // If the member can't be read this time, the one from an earlier show stays.
    this.user = await currentUser({ ...IN_PASSING }) ?? this.user
    // Asked again, as the sign-in may have changed while the request ran. Someone signed in whose
    // data is missing is no guest but gets the failure.
    this.guest = !this.user && !isSignedIn()
    this.failure = this.user || this.guest ? '' : FAILED
    if (!this.user) return
    void this.qrCode.load()
    // Awaited because the list of friends needs `giftGrantType` from the activity; the QR code can
    // load alongside.
    await this.activity.load()
    const { data } = this.activity
    if (!data) return
    void this.invitees.start({ activityId: this.activityId, userId: this.user.id }, data.giftGrantType)
    // `leaving` keeps a further show from opening the message a second time. A missing status
    // counts as 0 and lets the page stay.
    if (![1, 3, 4].includes(data.status ?? 0) || this.leaving) return
    this.leaving = true
    await this.modal({ title: '通知', content: '当前活动未开始或已结束', confirmText: '确认', showCancel: false })
    await this.back()
  }

  signIn() { getLoginToken_ali() }

  goCoupons() {
    if (isSignedIn()) void this.open('packageMy/pages/my-coupon/my-coupon')
    else getLoginToken_ali()
  }

  goLottery() { void this.open('packageActivity/pages/lottery/lottery/lottery', { activityId: this.activity.data?.lotteryId }) }

  /** The button "立即邀请好友"; first tells a member who has reached the limit of gifts. */
  invite = locked(async () => {
    // The activity must be loaded before this runs. A limit that is absent becomes Infinity, which
    // no count reaches.
    const { blacklistType, limitGiftCount = Infinity, limitInviteCount = Infinity } = this.activity.data!
    if (blacklistType === 1) {
      // Once true, the flag stays and the request is skipped; while it is false, each tap asks
      // again.
      this.userBlackFlag ||= (await checkUserBlacklist({ isShowModel: true })).data === true
      if (this.userBlackFlag) return this.toast('内部员工暂不支持参与本次活动', { duration: 2000 })
    }
    const limits = [
      [2, limitGiftCount, '已到达本次活动最大领取次数,再次邀请无法继续获得奖励,是否继续邀请？'],
      [1, limitInviteCount, '已到达本次活动最大邀请次数,继续邀请,好友无法获得奖励,是否继续邀请？'],
    ] as const
    // The gift limit comes first, and after one "continue" the loop ends, so the member answers at
    // most one question per tap.
    for (const [giftGrantType, limit, content] of limits) {
      const { data, message } = await getInviteRecordInfo({ activityId: this.activityId, giftGrantType, isShowModel: true })
      if (!data) return this.toast(message)
      const count = data.inviteCount ?? 0
      // With a limit of 5, a count of 4 passes and 5 asks. A count of 0 passes even if the limit
      // is 0.
      if (count < 1 || count < limit) continue
      if (!await this.modal({ content, cancelText: '下次再来', confirmText: '继续邀请' })) return
      break
    }
    this.shown = 'ways'
  }, 0)

  sendCard = locked(async () => {
    // The link leads to the home page and carries the inviter's id and the activity; `user` must
    // be loaded, as its id is read unchecked.
    await shell.shareCard({
      title: 'Brenvo纯新会员注册立享10元充值券',
      picture: '/pictures/banner-invite.svg',
      path: linkTo(HOME, { userId: this.user!.id, activityId: this.activityId, inviteFlag: 1, inviteUserName: this.user!.nickName ?? '' }),
    })
  }, 0)

  drawPoster = locked(async () => {
    this.shown = ''
    const lift = shell.block('加载中...')
    // The load begun on show may have failed or still be running, so a missing code is loaded here
    // before drawing.
    if (!this.qrCode.data) await this.qrCode.load()
    lift()
    const code = this.qrCode.data
    // without its QR code the poster would be useless
    if (!code) return this.toast(this.qrCode.failure)
    // The large picture has a margin of 32 on both sides (32 + 558 + 32 = 622). The QR code ends
    // at x 206, just left of the texts at 216.
    const poster: Poster = {
      width: 622,
      height: 818,
      parts: [
        { fill: '--milk', x: 0, y: 0, width: 622, height: 818 },
        { picture: this.activity.data?.posterPic, otherwise: '/pictures/square-invite.svg', x: 32, y: 32, width: 558, height: 558, radius: 24 },
        { picture: code, x: 18, y: 600, width: 188, height: 188 },
        { text: 'Brenvo奶吧', x: 216, y: 682, size: 32, weight: 700 },
        { text: '邀请您成为Brenvo会员,得专享福利', x: 216, y: 730, size: 22, width: 390, colour: '--ink-2' },
      ],
    }
    // Without an image no pop-up opens, since `shown` was emptied at the start.
    this.canvasImg = await posterCanvas(this, poster)
    if (this.canvasImg) this.shown = 'poster'
  }, 0)

  savePoster = locked(async () => {
    // The poster stays open if it wasn't saved, so the member can try again.
    if (await saveToAlbum(this, this.canvasImg, 'brenvolarkmoor-invite')) this.shown = ''
  }, 0)
}
