import type { WelfareGroup } from './welfare'
import type { RechargeGift, RechargeRank, RechargeTier, RechargeWelfare } from '@/api/records/wallet'
import type { Page } from '@/shell/page'
import { getRechargeGift, postRechargeList } from '@/api'
import { USUAL } from '@/api/endpoint'
import { newest } from '@/common/newest'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { RechargeCoupons } from './coupons'
import { choose, firstChoice, groupsOf, unchosenGroups } from './welfare'

/** A copy of the chosen amount with its gifts and coupon, from the moment of the tap. */
export type RechargeDeal = NonNullable<ReturnType<RechargeOffer['deal']>>

/** The amounts for a recharge with their gifts; one amount is chosen. */
export class RechargeOffer extends Model {
  /** the promotion channel of the visit */
  channel = ''
  /** id of the activity with the gifts */
  giftId = '32'

  list: RechargeTier[] = []
  private listFailure = ''
  private giftFailure = ''
  /** why the amounts or their gifts couldn't be loaded */
  readonly failure = derived(() => this.listFailure || this.giftFailure)
  private tierId = 0
  readonly tier = derived(() => this.list.find(({ id }) => id === this.tierId) ?? this.list[0])

  /** the activity is loaded, so the gifts are known */
  successFlag = false
  activity: RechargeGift['marketRechargeGiftVo'] = undefined
  storeCode = ''
  /** the customer has tapped nothing yet, so the activity's recommendation applies */
  private isInit = true
  private asking = newest()
  /** shows the chosen amount on the left of the row, not in the middle */
  atLeft = false
  /** shows the hint that the row scrolls, at the first visit */
  mask = false

  readonly rank = derived(() => this.tier && this.rankOf(this.tier))
  readonly groups = derived(() => groupsOf(this.rank).filter(({ name }) => name))
  /** ids of the chosen gifts */
  rechargeBenefitsList: number[] = []
  readonly unSelectGroupList = derived(() => this.coupons.applied ? [] : unchosenGroups(this.rank, this.rechargeBenefitsList))
  readonly payable = derived(() => this.successFlag && !!this.tier && !this.unSelectGroupList.length && !this.coupons.pending)
  /** it isn't known yet what can be paid */
  readonly pending = derived(() => !this.failure && (!this.successFlag || this.coupons.pending))
  /** the customer has begun to choose gifts, so missing choices may be pointed out */
  showNoSelectFlag = false
  goNoSelectFlag = false

  readonly coupons: RechargeCoupons

  constructor(private readonly page: Page) {
    super()
    this.coupons = new RechargeCoupons(page)
  }

  /** Loads everything again after a payment or a refusal. What the customer has chosen stays where it can still be had. */
  async startOver(): Promise<void> {
    this.successFlag = false
    this.giftFailure = ''
    await this.renew()
  }

  /** Loads amounts and gifts again, and keeps the chosen amount. */
  async renew(): Promise<void> {
    await this.getRechargeList()
    await this.getRechargeGift()
  }

  async getRechargeList(): Promise<void> {
    const { data, message } = await postRechargeList({ ...USUAL, isShowModel: false })
    this.listFailure = data ? '' : message
    if (data) this.list = data.list ?? []
  }

  async getRechargeGift(): Promise<void> {
    const { shopSn, shopId } = globalData
    const gift = getRechargeGift({
      activityId: this.giftId,
      shopId,
      shopCode: (shopSn || '').slice(-4),
      longitude: shell.storage.get('longitude') || undefined,
      latitude: shell.storage.get('latitude') || undefined,
      sceneType: shopSn ? '1' : undefined,
      ...USUAL,
      isShowModel: true,
    })
    const answers = await this.asking(Promise.all([gift, this.isInit ? this.coupons.amountToUse(this.list, this.channel) : undefined]))
    if (!answers) return
    const [answer, toUse] = answers
    // a failure blocks the payment, since the customer would lose his gifts
    this.giftFailure = answer.code || this.successFlag ? '' : answer.message
    if (this.giftFailure) return
    if (answer.ok) {
      const gift = answer.data?.marketRechargeGiftVo
      this.activity = gift?.id ? gift : undefined
      this.storeCode = answer.data?.storeStoreSimpleDTO?.storeCode ?? ''
    }
    this.successFlag = true
    // a chosen coupon keeps its amount
    if (this.isInit && !this.coupons.picked) this.chooseStart(toUse)
    if (this.activity && !shell.storage.get('rechargeShow')) {
      this.mask = true
      shell.storage.set('rechargeShow', true)
    }
    await this.loadTier(this.isInit ? [] : this.rechargeBenefitsList)
  }

  deal() {
    // he goes on with what he sees, so it stays
    this.isInit = false
    const { tier, rank, activity, storeCode, channel, rechargeBenefitsList, coupons: { applied } } = this
    return tier && { tier, rank, activity, storeCode, channel, rechargeBenefitsList, applied }
  }

  rankOf({ price }: RechargeTier): RechargeRank | undefined {
    return this.activity?.marketRechargeGiftRankVos?.findLast(({ rechargeAmount }) => rechargeAmount === price)
  }

  /** Chooses the amount that the customer's coupon needs, else the recommended one, else the first one with gifts. */
  private chooseStart(toUse: RechargeTier | undefined): void {
    if (!toUse && !this.activity) return
    const start = toUse ?? this.list.findLast(tier => this.rankOf(tier)?.recommend === 1) ?? this.list.find(tier => this.rankOf(tier))
    if (start) this.tierId = start.id
    this.atLeft = this.rank?.recommendDisplayPosition === 1
  }

  onChoseItem(tier: RechargeTier): void {
    const isAnother = tier.id !== this.tier?.id
    this.atLeft = false
    this.isInit = false
    this.tierId = tier.id
    if (isAnother) void this.loadTier()
  }

  /** Chooses the gifts that need no choice, and loads the coupons for the amount. `chosen`: gifts that stay, if they still exist. */
  private loadTier(chosen: number[] = []): Promise<void> {
    this.rechargeBenefitsList = firstChoice(this.rank, chosen)
    this.showNoSelectFlag &&= chosen.length > 0
    return this.loadCoupons()
  }

  loadCoupons(): Promise<void> {
    return this.coupons.initRechargeCoupon(this.tier?.id, this.channel)
  }

  selectWelfare(group: WelfareGroup, item: RechargeWelfare): void {
    this.isInit = false
    this.rechargeBenefitsList = choose(this.rechargeBenefitsList, group, item)
    this.showNoSelectFlag = this.unSelectGroupList.length > 0
    this.goNoSelectFlag = false
  }

  /** Scrolls to the first group without a choice. */
  goNoSelect(): void {
    this.goNoSelectFlag = true
    this.page.after(2000, () => { this.goNoSelectFlag = false })
    void shell.scrollTo('[data-unchosen]')
  }
}
