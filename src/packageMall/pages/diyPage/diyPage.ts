import type { DecorationPage, PageSettings } from '@/api/records/decoration'
import type { ModuleHost } from '@/features/decoration/types'
import type { Query } from '@/shell'
import { getDecorationByPageCid, getDecorationByType } from '@/api/mall'
import { idOf } from '@/api/numbers'
import { getDate } from '@/common/date'
import { noteSender } from '@/common/invitation'
import { newest } from '@/common/newest'
import { entryOf } from '@/common/query'
import { CYCLE_BUY_HOME, MALL_HOME } from '@/features/decoration/types'
import { Shopper } from '@/features/mall/shopper'
import { purse } from '@/features/member/purse'
import { Rewards } from '@/features/reward/rewards'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** ms until the page has come in, and the customer has seen where he is */
const ARRIVAL = 600

/** Any page that the chain has arranged, found by its type or by its id. */
export class DiyPage extends Page {
  pageCid = ''
  pageType = ''
  pageId = ''
  /** the order way of a task, handed on to the mall checkout */
  type = ''

  pageInfo: DecorationPage = {}
  failure = ''
  forceUpdates = false
  private reading = newest()

  /** the buttons of the floating column, which makes room while somebody scrolls */
  shopper = new Shopper()
  private readonly settings = derived((): PageSettings => this.pageInfo.pageInfo ?? {})
  /** an answer by id tells of itself at its own top */
  private readonly named = derived((): PageSettings => this.byType ? this.settings : this.pageInfo)
  readonly showCart = derived(() => this.named.shoppingCartFlag === 1)
  readonly showContact = derived(() => !!this.settings.showContact)
  readonly distributionFlag = derived(() => !!this.settings.distributionFlag && this.shopper.distributes)
  readonly cloudStoreFlag = derived(() => this.distributionFlag && !!this.settings.cloudStoreFlag && this.shopper.runsShop)
  hideWhenScroll = false
  private stopHiding = () => {}

  /** the level of the picture that the mall home shows once a day; 0 shows none */
  memberLevel = 0
  showPopupFlag = 0
  nowPath = '/packageMall/pages/diyPage/diyPage'
  rewards = new Rewards(this)

  private readonly byType = derived(() => [MALL_HOME, CYCLE_BUY_HOME].includes(this.pageType))
  readonly host = derived((): ModuleHost => ({ page: this, reload: () => this.load(), forceUpdates: this.forceUpdates, pageType: this.pageType, type: this.type, shopper: this.shopper }))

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

    // a code that opened the app without naming a page in its route
    if (!this.pageCid && !this.pageType) {
      this.pageCid = String(globalData.diyPageCId ?? '')
      this.pageType = String(globalData.diyPageCType ?? '')
    }
    setGlobalData({ diyPageCId: this.pageType ? '' : this.pageCid, diyPageCType: this.pageType })
  }

  /** Draws the page anew. What a query named holds as long as the page is open. */
  async load() {
    const pageId = idOf(this.pageId)
    if (!this.byType && (!this.pageCid || this.pageType)) {
      this.failure = '没有找到这个页面'
      return
    }
    const answer = await this.reading(this.byType
      ? getDecorationByType({ pageType: Number(this.pageType), pageId })
      : getDecorationByPageCid({ pageCid: idOf(this.pageCid), pageId }))
    if (!answer) return
    this.failure = answer.data ? '' : answer.message
    if (!answer.data) return
    this.pageInfo = answer.data
    if (this.pageType !== MALL_HOME) shell.setTitle(this.named.name ?? '', this)
    void this.shopper.check()
  }

  onPageScroll() {
    this.hideWhenScroll = true
    this.stopHiding()
    this.stopHiding = this.after(1000, () => { this.hideWhenScroll = false })
  }

  /** The mall home greets a member with the picture of the level, once a day; else with the notice. */
  private async showLevel() {
    const [answer] = await Promise.all([purse.standing.read(), this.wait(ARRIVAL)])
    const level = answer.ok ? answer.data?.level ?? 0 : 0
    // who has opened something meanwhile, or has gone on, is greeted another time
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
