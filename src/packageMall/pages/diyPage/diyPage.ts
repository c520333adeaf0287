import type { DecorationPage, PageSettings } from '@/api/records/decoration'
import type { ModuleHost } from '@/features/decoration/types'
import type { Query } from '@/shell'
import { getDecorationByPageCid, getDecorationByType } from '@/api/mall'
import { idOf } from '@/api/numbers'
import { getDate } from '@/common/date'
import { noteSender } from '@/common/invitation'
import { newest } from '@/common/newest'
import { entryOf } from '@/common/query'
import { isGone } from '@/common/reading'
import { DiyGoodsList, DiyReceiveCoupon, DiyTaskList } from '@/features/decoration/lateModules'
import { CYCLE_BUY_HOME, MALL_HOME } from '@/features/decoration/types'
import { Shopper } from '@/features/mall/shopper'
import { purse } from '@/features/member/purse'
import { Rewards } from '@/features/reward/rewards'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { fetchEarly } from '@/shell/late'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** Maximum wait, in ms, for late code and pictures */
const LONGEST = 800

/** ms until pop-ups may open, so that the customer first sees the page */
const ARRIVAL = 600

/** Any decorated page, found by its type or id. */
export class DiyPage extends Page {
  pageCid = ''
  pageType = ''
  pageId = ''
  /** the order type of a task, passed to the mall checkout */
  type = ''

  pageInfo: DecorationPage = {}
  failure = ''
  /** there is no such page */
  gone = false
  /** code of the goods, coupons and tasks, loaded at the same time as the page's data */
  private modules = fetchEarly(DiyGoodsList, DiyReceiveCoupon, DiyTaskList)

  forceUpdates = false
  private reading = newest()

  /** for the floating buttons */
  shopper = new Shopper()
  private readonly settings = derived((): PageSettings => this.pageInfo.pageInfo ?? {})
  /** an answer by id has its settings at the top, not in `pageInfo` */
  private readonly named = derived((): PageSettings => (this.byType ? this.settings : this.pageInfo))
  readonly showCart = derived(() => this.named.shoppingCartFlag === 1)
  readonly showContact = derived(() => !!this.settings.showContact)
  readonly distributionFlag = derived(() => !!this.settings.distributionFlag && this.shopper.distributes)
  readonly cloudStoreFlag = derived(() => this.distributionFlag && !!this.settings.cloudStoreFlag && this.shopper.runsShop)
  hideWhenScroll = false
  private stopHiding = () => {}

  /** the level whose picture the mall home shows once a day; 0: none */
  memberLevel = 0
  showPopupFlag = 0
  nowPath = '/packageMall/pages/diyPage/diyPage'
  rewards = new Rewards(this)

  private readonly byType = derived(() => [MALL_HOME, CYCLE_BUY_HOME].includes(this.pageType))
  readonly host = derived((): ModuleHost => ({
    page: this,
    reload: () => this.load(),
    forceUpdates: this.forceUpdates,
    pageType: this.pageType,
    type: this.type,
    shopper: this.shopper,
  }))

  onLoad(query: Query) {
    this.readQuery(query)
    if (this.pageType === MALL_HOME) shell.setTitle('会员商城', this)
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
    if (shareMobile) noteSender({ shareMobile })
    if (shopCode) globalData.shopSn = shopCode

    // a printed code may have named the page when it opened the app
    if (!this.pageCid && !this.pageType) {
      this.pageCid = String(globalData.diyPageCId ?? '')
      this.pageType = String(globalData.diyPageCType ?? '')
    }
    setGlobalData({ diyPageCId: this.pageType ? '' : this.pageCid, diyPageCType: this.pageType })
  }

  /** Loads the page. Uses the fields of the query as long as the page is open. */
  async load() {
    const pageId = idOf(this.pageId)
    if (!this.byType && (!this.pageCid || this.pageType)) {
      this.failure = '没有找到这个页面'
      this.gone = true
      return
    }
    const answer = await this.reading(
      this.byType ? getDecorationByType({ pageType: Number(this.pageType), pageId }) : getDecorationByPageCid({ pageCid: idOf(this.pageCid), pageId }),
    )
    if (!answer) return
    this.failure = answer.data ? '' : answer.message
    this.gone = isGone(answer)
    if (!answer.data) return
    if (!this.pageInfo.diypagePageDetailDTOList) await this.settle(answer.data)
    this.pageInfo = answer.data
    if (this.pageType !== MALL_HOME) shell.setTitle(this.named.name ?? '', this)
    void this.shopper.check()
  }

  /** Waits for code and for pictures of coupons, since their height is unknown and they would push down all below them. */
  private async settle({ diypagePageDetailDTOList: modules = [] }: DecorationPage) {
    const pictures = modules.filter(({ moduleCode }) => moduleCode === 'receive').flatMap(({ data = [] }) => data.map(({ picUrl = '' }) => picUrl))
    await Promise.race([this.wait(LONGEST), Promise.allSettled([this.modules, ...pictures.map(src => Object.assign(new Image(), { src }).decode?.())])])
  }

  onPageScroll() {
    this.hideWhenScroll = true
    this.stopHiding()
    this.stopHiding = this.after(1000, () => {
      this.hideWhenScroll = false
    })
  }

  /** The mall home shows a member the picture of his level, once a day, and otherwise the chain's notice. */
  private async showLevel() {
    const [answer] = await Promise.all([purse.standing.read(), this.wait(ARRIVAL)])
    const level = answer.ok ? (answer.data?.level ?? 0) : 0
    // not if the customer has opened something meanwhile
    if (!level || !this.inFront || shell.sheetOpen()) return
    const today = getDate('day')
    if (shell.storage.get('showMemberLevelTimes') === today) {
      this.showPopupFlag = 1
    } else {
      this.memberLevel = level
      shell.storage.set('showMemberLevelTimes', today)
    }
  }
}
