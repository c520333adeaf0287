import type { DecorationPage, PageSettings } from '@/api/records/decoration'
import type { ModuleHost } from '@/packageMall/decoration/types'
import type { Query } from '@/shell'
import { distUserInfo, getMemberInfo } from '@/api'
import { getDecorationByPageCid, getDecorationByType, getUserCarts } from '@/api/mall'
import { getDate } from '@/common/date'
import { bindInviter } from '@/common/invitation'
import { entryOf } from '@/common/query'
import { currentUser, isSignedIn } from '@/common/session'
import { Rewards } from '@/components/rewards/rewards'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const MALL_HOME = '2'
const CYCLE_BUY_HOME = '6'

/** Any page that the chain has arranged, found by its type or by its id. */
export class DiyPage extends Page {
  pageCid = ''
  pageType = ''
  pageId = ''
  /** the order way of a task, handed on to the mall checkout */
  type = ''

  pageInfo: DecorationPage = {}
  failure = ''
  isLogin = derived(isSignedIn)
  userId: number | string = ''
  forceUpdates = false

  /** the buttons of the floating column */
  showCart = false
  showContact = false
  distributionFlag = false
  cloudStoreFlag = false
  cartQuantity = 0

  /** the level of the picture that the mall home shows once a day; 0 shows none */
  memberLevel = 0
  showPopupFlag = 0
  nowPath = '/packageMall/pages/diyPage/diyPage'
  rewards = new Rewards(this)

  host = derived((): ModuleHost => ({ isLogin: this.isLogin, forceUpdates: this.forceUpdates, pageType: this.pageType, type: this.type }))

  onLoad(query: Query) {
    this.readQuery(query)
    if (this.pageType === MALL_HOME && !this.pageCid) void this.showLevel()
    else this.showPopupFlag = 1
  }

  onShow() {
    this.forceUpdates = !this.forceUpdates
    void this.rewards.automaticReward(true)
    void this.load()
  }

  private readQuery(query: Query) {
    const { p, pageCid = '', pType, pageType = '', pageId = '', type = '', shareMobile, shopCode } = entryOf(query)
    this.pageCid = p || pageCid
    this.pageType = pType || pageType
    this.pageId = pageId
    this.type = type
    if (shareMobile) globalData.shareMobile = shareMobile
    if (shopCode) globalData.shopSn = shopCode

    // a code that opened the app without naming a page in its route
    if (!this.pageCid && !this.pageType) {
      this.pageCid = String(globalData.diyPageCId ?? '')
      this.pageType = String(globalData.diyPageCType ?? '')
    }
    setGlobalData({ diyPageCId: this.pageType ? '' : this.pageCid, diyPageCType: this.pageType })
  }

  /** Draws the page anew. What a query named holds as long as the page is open. */
  async load() {
    const pageId = this.pageId ? Number(this.pageId) : undefined
    const byType = [MALL_HOME, CYCLE_BUY_HOME].includes(this.pageType)
    if (!byType && (!this.pageCid || this.pageType)) {
      this.failure = '没有找到这个页面'
      return
    }
    const answer = await (byType
      ? getDecorationByType({ pageType: Number(this.pageType), pageId })
      : getDecorationByPageCid({ pageCid: Number(this.pageCid), pageId }))
    if (!answer.data) {
      this.failure = answer.message
      return
    }
    this.failure = ''
    this.pageInfo = answer.data
    const settings: PageSettings = answer.data.pageInfo ?? {}
    const { name = '', shoppingCartFlag } = byType ? settings : answer.data
    shell.setTitle(this.pageType === MALL_HOME ? '会员商城' : name, this)
    this.showCart = Number(shoppingCartFlag) === 1
    this.showContact = !!settings.showContact
    void this.checkUser()
    void this.readDistributor(settings)
  }

  private async checkUser() {
    const user = await currentUser({ isHeader: true, isVerified: 1, isJump: false, isShowModel: true })
    if (!user) return
    this.userId = user.id
    shell.storage.set('userInfoData', { ...shell.storage.get('userInfoData'), unionId: user.unionId, vxOpenId: user.vxOpenId, mobile: user.mobile })
    void bindInviter(user.id)
    if (this.showCart) await this.countCart()
  }

  private async countCart() {
    const answer = await getUserCarts({ mobile: 1, userId: this.userId, cartsSource: 3, countOnly: true, isShowModel: true })
    if (answer.data) this.cartQuantity = answer.data.totalCount
  }

  private async readDistributor({ distributionFlag, cloudStoreFlag }: PageSettings) {
    if (!distributionFlag) return
    const answer = await distUserInfo({ roleType: 1, isShowModel: true })
    if (!answer.data) return
    this.distributionFlag = true
    this.cloudStoreFlag = !!cloudStoreFlag && !!answer.data.shopAdminFlag
  }

  /** The mall home greets a member with the picture of the level, once a day; else with the notice. */
  private async showLevel() {
    const answer = await getMemberInfo({ isShowModel: true })
    const level = answer.ok ? Number(answer.data?.level ?? 0) : 0
    if (!level) return
    const today = getDate('day')
    if (shell.storage.get('showMemberLevelTimes') === today) {
      this.showPopupFlag = 1
    } else {
      this.memberLevel = level
      shell.storage.set('showMemberLevelTimes', today)
    }
  }
}
