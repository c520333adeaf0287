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

/** What somebody recharges, as it stood on the screen when he went to pay. */
export type RechargeDeal = NonNullable<ReturnType<RechargeOffer['deal']>>

/** The amounts that can be recharged, one of which is chosen, and what is given with it. */
export class RechargeOffer extends Model {
  /** the promotion channel and the activity that the page was opened for */
  channel = ''
  giftId = '32'

  list: RechargeTier[] = []
  private listFailure = ''
  private giftFailure = ''
  /** why there are no amounts, or nobody knows what is given with them */
  readonly failure = derived(() => this.listFailure || this.giftFailure)
  private tierId = 0
  readonly tier = derived(() => this.list.find(({ id }) => id === this.tierId) ?? this.list[0])

  /** the activity was answered: until then nobody knows what an amount brings */
  successFlag = false
  activity: RechargeGift['marketRechargeGiftVo'] = undefined
  storeCode = ''
  /** nobody has chosen an amount yet, and the activity may */
  private isInit = true
  private asking = newest()
  /** the chosen amount stands at the left of the others, not amid them */
  atLeft = false
  /** the first visit: that there are more amounts than can be seen */
  mask = false

  readonly rank = derived(() => this.tier && this.rankOf(this.tier))
  readonly groups = derived(() => groupsOf(this.rank).filter(({ name }) => name))
  /** ids of the chosen welfare */
  rechargeBenefitsList: number[] = []
  readonly unSelectGroupList = derived(() => this.coupons.applied ? [] : unchosenGroups(this.rank, this.rechargeBenefitsList))
  readonly payable = derived(() => this.successFlag && !!this.tier && !this.unSelectGroupList.length && !this.coupons.pending)
  /** the customer has begun to choose, so he may be reminded of the rest */
  showNoSelectFlag = false
  goNoSelectFlag = false

  readonly coupons: RechargeCoupons

  constructor(private readonly page: Page) {
    super()
    this.coupons = new RechargeCoupons(page)
  }

  /** All anew: what was paid, refused or sold out has changed what there is. */
  async startOver(): Promise<void> {
    // a coupon that wasn't used keeps its amount
    this.isInit = !this.coupons.applied
    this.successFlag = false
    this.giftFailure = ''
    await this.renew()
  }

  /** What there is now for the chosen amount. */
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
    // whoever recharged now would lose his gifts
    this.giftFailure = answer.code || this.successFlag ? '' : answer.message
    if (this.giftFailure) return
    if (answer.ok) {
      const gift = answer.data?.marketRechargeGiftVo
      this.activity = gift?.id ? gift : undefined
      this.storeCode = answer.data?.storeStoreSimpleDTO?.storeCode ?? ''
    }
    this.successFlag = true
    if (this.isInit) this.chooseStart(toUse)
    if (this.activity && !shell.storage.get('rechargeShow')) {
      this.mask = true
      shell.storage.set('rechargeShow', true)
    }
    await this.loadTier()
  }

  deal() {
    const { tier, rank, activity, storeCode, channel, rechargeBenefitsList, coupons: { applied } } = this
    return tier && { tier, rank, activity, storeCode, channel, rechargeBenefitsList, applied }
  }

  rankOf({ price }: RechargeTier): RechargeRank | undefined {
    return this.activity?.marketRechargeGiftRankVos?.findLast(({ rechargeAmount }) => rechargeAmount === price)
  }

  /** The amount that the customer's coupon needs, else what the activity recommends, else the first one that it has something for. */
  private chooseStart(toUse: RechargeTier | undefined): void {
    if (!toUse && !this.activity) return
    this.isInit = false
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

  /** What an amount brings by itself is chosen, and its coupons are offered. */
  private loadTier(): Promise<void> {
    this.rechargeBenefitsList = firstChoice(this.rank)
    this.showNoSelectFlag = false
    return this.loadCoupons()
  }

  loadCoupons(): Promise<void> {
    return this.coupons.initRechargeCoupon(this.tier?.id, this.channel)
  }

  selectWelfare(group: WelfareGroup, item: RechargeWelfare): void {
    this.rechargeBenefitsList = choose(this.rechargeBenefitsList, group, item)
    this.showNoSelectFlag = this.unSelectGroupList.length > 0
    this.goNoSelectFlag = false
  }

  /** Leads to the first group that waits for a choice. */
  goNoSelect(): void {
    this.goNoSelectFlag = true
    this.page.after(2000, () => { this.goNoSelectFlag = false })
    void shell.scrollTo('[data-unchosen]')
  }
}
