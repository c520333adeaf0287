import type { EquityCouponPool, LevelEquityConfig, LevelModule, PoolCoupon } from '@/api/records/level'
import type { ModuleHost } from '@/features/decoration/types'
import type { ProgressType } from '@/features/member/growth'
import { getAppEquity, getMyLevelEquity, getUserCouponsPoolList, getuserEquityDescription } from '@/api'
import { getuserEquityCouponReceive } from '@/api/coupon'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderType, setOrderType } from '@/common/orderType'
import { isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { openNearestStore } from '@/features/store/nearestStore'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { topEquityList } from './equity'

/** The four member levels with their benefits, and the member's own level. */
export class MyLevel extends Page {
  leadsTo = ['packageMy/pages/my-level/my-level-explain', 'packageIndex/pages/myLevelGrowth/myLevelGrowth', 'pages/my/vipCode/vipCode'] as const

  /** a level to which the customer has swiped */
  private chosen: number | undefined = undefined
  /** benefits by level, beginning with level 1; undefined until loaded */
  private confiDate: LevelEquityConfig[] | undefined = undefined
  private failures = { levels: '', member: '' }
  /** a member sees the levels only once his own is known */
  readonly known = derived(() => !!this.confiDate && (!!purse.standing.data || !isSignedIn()))
  readonly failure = derived(() => this.known ? '' : this.failures.levels || this.failures.member)
  userCoupons: EquityCouponPool | undefined = undefined
  private equityDescription: { description?: string } | undefined = undefined

  popupCont = { title: '', description: '' }
  describing = false
  showProgressPopup = false
  progressType: ProgressType = 'relegation'
  balanceTips = false
  customerShow = false
  ordering = false
  scrolled = false

  private readingPool = newest()

  readonly userLevelInfoResponse = derived(() => purse.standing.data?.userLevelInfoResponse)
  readonly userLevel = derived(() => this.userLevelInfoResponse?.level ?? 1)
  /** the level on the screen; the member's own at first, whenever that is known */
  readonly levelNumber = derived(() => this.chosen ?? this.userLevel)
  private readonly config = derived(() => this.confiDate?.[this.levelNumber - 1])
  /** empty until it is known which benefits are hidden from the member */
  readonly equities = derived(() => this.userCoupons ? topEquityList(this.levelNumber, this.config, this.userCoupons) : [])
  readonly modules = derived((): LevelModule[] => this.config?.equityCouponsList ?? [])
  readonly host = derived((): ModuleHost => ({ page: this, reload: () => this.loadMyLevelEquity() }))

  onShow() {
    void this.loadUserCoupons()
    void this.getMemberInfo()
    void this.loadMyLevelEquity()
    void this.getEquityList()
  }

  onSignedIn() { this.onShow() }
  onPageScroll(top: number) { this.scrolled = top > 10 }

  async getMemberInfo() {
    const { data, message } = await purse.standing.read()
    this.failures.member = data ? '' : message
    if (data) this.chosen = undefined
  }

  async loadMyLevelEquity() {
    const { code, data, message } = await getMyLevelEquity()
    if (data) this.confiDate = data[0]?.data ?? []
    // refused: shows the levels without benefits; after a lost answer the customer can try again
    else if (code) this.confiDate ??= []
    this.failures.levels = this.confiDate ? '' : message
  }

  async loadUserCoupons() {
    const answer = await this.readingPool(getUserCouponsPoolList())
    if (answer) this.userCoupons = answer.data ?? this.userCoupons ?? {}
  }

  private async getEquityList() {
    const { data } = await getAppEquity()
    if (data) this.equityDescription = data.equityDescription?.[0]
  }

  /** The customer has swiped to another level. */
  swiperChange(index: number) {
    if (this.levelNumber === index + 1) return
    this.chosen = index + 1
    void this.loadUserCoupons()
  }

  // --- benefits ---

  async showPopupDiy({ equity, enjoyed }: ReturnType<typeof topEquityList>[number]) {
    if (!enjoyed) return
    if (!equity.description) {
      const { data, message } = await getuserEquityDescription({ id: equity.id, level: this.levelNumber })
      if (!data) return this.toast(message)
      equity.description = data.description || data.equityPool?.description || ''
    }
    this.popupCont = { title: equity.name, description: equity.description }
    this.describing = true
  }

  /** Claims a coupon. Returns how many claims are left; undefined if it was refused. */
  async receive(equityPoolId: number | string, { couponCode }: PoolCoupon): Promise<number | undefined> {
    if (!isSignedIn()) return void getLoginToken_ali()
    const { ok, data, message } = await getuserEquityCouponReceive({ equityPoolId, couponCode, receiveNum: 1 })
    void this.toast(message || (ok ? '领取成功' : '领取失败'))
    // the coupon may have been given all the same
    if (data === undefined) void this.loadUserCoupons()
    return data
  }

  goExplain() {
    shell.storage.set('equityDescription', this.equityDescription)
    shell.report('vip_qyzn_level')
    void this.open('packageMy/pages/my-level/my-level-explain')
  }

  openProgress(type: ProgressType) {
    this.progressType = type
    this.showProgressPopup = true
  }

  // --- ways to spend ---

  goMemberCentre() {
    this.ordering = false
    void this.open('pages/my/vipCode/vipCode')
  }

  onlineOrder() {
    this.ordering = false
    setOrderType(OrderType.takeAway)
    void openNearestStore(this)
  }
}
