import type { Greetings } from './greetings/greetings'
import type { DecorationPage, LinkItem } from '@/api/records/decoration'
import type { ResidentPointCard } from '@/api/records/pointCard'
import type { ModuleHost } from '@/features/decoration/types'
import type { Query } from '@/shell'
import { getDecorationByType } from '@/api'
import { getWelfareResident } from '@/api/activ'
import { idOf } from '@/api/numbers'
import { getTaskStatus } from '@/api/task'
import { enterCampaign, showAgain } from '@/common/campaign'
import { bindInviter, noteSender } from '@/common/invitation'
import { onClickJumpUrl } from '@/common/links'
import { getLoginToken_ali, openWebSignIn } from '@/common/oneClick'
import { setOrderType } from '@/common/orderType'
import { decodeText, entryOf, readScene } from '@/common/query'
import { currentUser, isSignedIn } from '@/common/session'
import { LocationFlow, storedPosition } from '@/features/place/locationFlow'
import { MENU, openDeliveringStore, openNearestStore, STORE_PICKER } from '@/features/store/nearestStore'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { late } from '@/shell/late'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { painted } from '@/shell/painted'
import { HomeMember } from './homeMember'

const defaultFunctions: LinkItem[] = [
  { name: '会员商城', picUrl: '/pictures/icon-mall.svg', jumpType: 1, jumpUrl: '/packageMall/pages/diyPage/diyPage?pageType=2' },
  { name: '会员充值', picUrl: '/pictures/icon-recharge.svg', jumpType: 1, jumpUrl: '/packageMy/pages/my-rechargePage/my-rechargePage' },
  { name: '邀请有礼', picUrl: '/pictures/icon-invite.svg', jumpType: 1, jumpUrl: '/packageMy/pages/my-invite/my-invite' },
  { name: '联系客服', picUrl: '/pictures/icon-service.svg', jumpType: 1, jumpUrl: '/packageActivity/pages/newComer/poster/poster' },
]

/** ms for which the lower half of the tab waits for the data above it */
const WAITS = 1500

/** The home tab: greets the member and leads into ordering. */
export class Index extends Page {
  leadsTo = [
    MENU,
    STORE_PICKER,
    'packageMall/pages/diyPage/diyPage',
    'pages/order/orderList/orderListApp',
    'pages/my/my-index/my-index',
    'pages/my/vipCode/vipCode',
  ] as const

  readonly isLogin = derived(isSignedIn)
  member = new HomeMember()

  pageId = ''
  pageInfo: DecorationPage = {}
  /** why the page couldn't be loaded */
  failure = ''
  functionList: LinkItem[] = defaultFunctions
  forceUpdates = false

  /** the buttons to order are locked for a moment after each tap */
  lockOrderBtn = false
  /** the member's running point card; the content below waits a moment for it */
  pointCard: ResidentPointCard | undefined = undefined
  cardKnown = false
  /** true: its data has come */
  cardAsked: Promise<boolean> = Promise.resolve(false)
  /** 1: the notice for selected customers may open */
  showPopupFlag = 0
  nowPath = '/pages/index/index/index'
  location = new LocationFlow()
  greetings: Greetings | undefined = undefined
  /** loaded late, after the tab is on the screen */
  private greeter = painted.then(() => late(() => import('./greetings/greetings'))).then(({ Greetings }) => (this.greetings = new Greetings(this)))

  private readonly banner = derived(() => this.pageInfo.diypagePageDetailDTOList?.findLast(module => module.moduleCode === 'banner_index'))
  readonly dataList = derived((): LinkItem[] => this.banner?.data ?? [])
  readonly showType = derived(() => this.banner?.showType ?? 0)
  readonly host = derived((): ModuleHost => ({ page: this, reload: () => this.getDecorationByType(), forceUpdates: this.forceUpdates, home: true }))

  onLoad(query: Query) {
    this.readQuery(query)
    const { qrType, charitableCode } = globalData
    if (qrType !== 'charitable' || !charitableCode) return
    // removed, so that the certificate opens only once
    globalData.charitableCode = ''
    void this.open('packageActivity/pages/certificate/certificateIndex/certificateIndex', { charitableCode })
  }

  onShow() {
    this.showPopupFlag = 0
    this.forceUpdates = !this.forceUpdates
    const known = this.member.getShowMember()
    this.greet(greetings => greetings.start(known))
    this.lookAtCard()
    void this.getRedisByUserInfo()
    void this.getDecorationByType()
  }

  async onSignedIn() {
    const known = this.member.getShowMember()
    this.lookAtCard()
    this.greet(greetings => greetings.start(known))
    await known
    await this.getDecorationByType()
    await this.getRedisByUserInfo()
  }

  onHide() {
    this.greet(greetings => greetings.stop())
  }

  lookAtCard() {
    this.after(WAITS, () => {
      this.cardKnown = true
    })
    this.cardAsked = this.readCard()
  }

  private async readCard(): Promise<boolean> {
    const { ok, data } = isSignedIn() ? await getWelfareResident({ isShowModel: true }) : { ok: true, data: undefined }
    if (ok) this.pointCard = data
    this.cardKnown = true
    return ok
  }

  goPointCard() {
    void this.open('packageActivity/pages/pointCard/pointCard', { joinId: this.pointCard!.joinId })
  }

  private greet(act: (greetings: Greetings) => unknown) {
    void this.greeter
      .then(greetings => {
        if (!this.closed) act(greetings)
      })
      .catch(console.warn)
  }

  private readQuery(query: Query) {
    const { qd, aType, qrType, charitableCode, userId, activityId, inviteFlag, inviteUserName, shopCode, registerId, shopId, pageId, mobile } = entryOf(query)
    // a printed code replaces all campaign fields; a link only those that it names
    const printed = !!query.q
    // a scene may leave out the type of the campaign
    const complete = !!qd && (!!aType || !!readScene(query.scene ?? '', 'qd'))
    if (printed || complete) this.takeCampaign(qd, aType, complete)
    if (printed || (qrType && charitableCode)) setGlobalData({ qrType, charitableCode })
    if (printed || inviteFlag === '1') this.takeInvitation(userId, activityId, inviteFlag, inviteUserName)
    if (printed) globalData.shopSn = shopCode ?? ''
    if (registerId) globalData.registerId = registerId
    this.greet(({ registerPopup }) => registerPopup.offer(registerId))
    globalData.shopId = shopId ?? ''
    this.pageId = pageId ?? ''
    if (mobile) noteSender({ inviterMobile: mobile })
  }

  private takeCampaign(channel: string | undefined, type: string | undefined, complete: boolean) {
    setGlobalData({ promotionChannel: channel, activityType: type })
    showAgain(type)
    if (!complete) return
    const entry = enterCampaign(type, !!type)
    this.greet(({ registerPopup }) => registerPopup.arrive(entry))
  }

  private takeInvitation(inviteUserId?: string, inviteActivityId?: string, inviteFlag?: string, inviteUserName = '') {
    globalData.inviteFlag = inviteFlag
    if (inviteUserId && inviteActivityId) noteSender({ invitation: { inviteUserId, inviteActivityId, inviteUserName: decodeText(inviteUserName) } })
  }

  /** Finds out who is signed in. */
  async getRedisByUserInfo() {
    const user = await currentUser({ isJump: false, isShowModel: true })
    if (!user) return
    globalData.userId = user.id
    await bindInviter(user.id)
  }

  async getDecorationByType() {
    const answer = await getDecorationByType({ pageType: 0, pageId: idOf(this.pageId), isShowModel: true })
    void getTaskStatus({ isShowModel: true })
    this.failure = answer.data ? '' : answer.message
    if (!answer.data) return this.toast(answer.message, { duration: 1000 })
    this.pageInfo = answer.data
    this.functionList = this.pageInfo.diypagePageDetailDTOList?.findLast(module => module.moduleCode === 'indexImageNav')?.data ?? this.functionList
  }

  /** The buttons "到店自取" (1), "外送到家" (3) and "积分商城" (2). */
  async toStoreListPage(type: '1' | '2' | '3') {
    if (this.lockOrderBtn) return
    this.lockOrderBtn = true
    this.after(2500, () => {
      this.lockOrderBtn = false
    })
    if (type === '2') return this.open('packageMall/pages/diyPage/diyPage', { pageType: 2 })
    setOrderType(type)
    if (type === '3') return this.deliver()
    return isSignedIn() ? openNearestStore(this) : this.open(STORE_PICKER, { tipsIndex: 3 })
  }

  /** Starts a delivery. Looks for the customer's position first; if that fails, he chooses an address. */
  private async deliver() {
    if (storedPosition() || !shell.privacyAgreed()) return openDeliveringStore(this)
    const go = () => openDeliveringStore(this, true)
    this.location = new LocationFlow({ located: go, unnamed: go, cleared: go })
    await this.location.start()
  }

  /** Opens an entry of the function row. Those at positions 1 to 3 need a member. */
  goFunction(entry: LinkItem, position: number) {
    if (position >= 1 && position <= 3 && !isSignedIn()) void getLoginToken_ali()
    else onClickJumpUrl(entry)
  }

  /** Handles banners whose link leads to the home tab itself. */
  async clickBannerSwiper(link: string) {
    if (!link.includes('popupPointCard')) return
    if (!this.pointCard) this.lookAtCard()
    await this.cardAsked
    if (this.pointCard) this.goPointCard()
    else this.greet(greetings => greetings.add(greetings.campaigns))
  }

  goSignIn() {
    void openWebSignIn()
  }

  goMySet() {
    void this.open('packageMy/pages/my-set/my-set')
  }

  goLevel() {
    void this.open('packageMy/pages/my-level/my-level')
  }

  goBalance() {
    void this.open('packageMy/pages/my-rechargePage/my-rechargePage')
  }

  goPoints() {
    void this.open('packageIndex/pages/integralList/integralList')
  }

  goCoupons() {
    this.member.noteGiftSeen()
    void this.open('packageMy/pages/my-coupon/my-coupon')
  }
}
