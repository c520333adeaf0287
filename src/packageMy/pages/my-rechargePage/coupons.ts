import type { RechargeCoupon, RechargeCouponOffer, RechargeTier } from '@/api/records/wallet'
import type { Page } from '@/shell/page'
import { getRechargeCoupon } from '@/api/coupon'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { wishKeys } from '@/features/coupon/couponWish'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

const CHANNELS = ['kvoFoodWx', 'kvoFoodZfb', 'kvoApp']
const KEYS = wishKeys.recharge

/** The coupons that add money to a recharge. Using one replaces the gifts of the activity. */
export class RechargeCoupons extends Model {
  couponUseList: RechargeCoupon[] = []
  couponDisableList: RechargeCoupon[] = []
  /** marked in the open sheet */
  picked: RechargeCoupon | undefined = undefined
  /** the coupon that is used */
  applied: RechargeCoupon | undefined = undefined
  shown = false
  asking = false
  failed = false
  readonly couponMax = derived(() => Math.max(0, ...this.couponUseList.map(({ faceValue }) => faceValue)))
  private reading = newest()
  /** the amount that the coupons are for */
  private tierId: RechargeTier['id'] | undefined = undefined
  private channel = ''

  constructor(private readonly page: Page) { super() }

  /** Loads the coupons for an amount. Applies the one that the customer came to use, else offers them once; his own choice stays while it is possible. */
  async initRechargeCoupon(id: RechargeTier['id'] | undefined, channel: string): Promise<void> {
    this.reading.drop()
    if (id !== this.tierId) {
      this.couponUseList = []
      this.couponDisableList = []
      this.picked = undefined
      this.applied = undefined
      this.shown = false
    }
    this.tierId = id
    this.channel = channel
    this.asking = false
    this.failed = false
    if (!isSignedIn() || !id) return
    this.asking = true
    const answer = await this.reading(getRechargeCoupon({ channel, id, ...USUAL, isShowModel: true }))
    if (!answer) return
    this.asking = false
    this.failed = !answer.ok
    if (!answer.ok) return this.page.toast(answer.message)
    const isNew = !this.couponUseList.length
    this.couponUseList = offered(answer.data)
    this.couponDisableList = answer.data?.data?.disableCouponList ?? []
    const handed = this.couponUseList.find(keyOf)
    if (handed) shell.storage.remove(keyOf(handed)!)
    const still = (chosen?: RechargeCoupon) => handed ?? this.couponUseList.find(({ couponBillNo }) => couponBillNo === chosen?.couponBillNo)
    this.picked = still(this.picked)
    this.applied = still(this.applied)
    this.shown = (isNew ? !this.applied : this.shown) && this.couponUseList.length > 0
  }

  /** The smallest amount that accepts the coupon that the customer came to use. */
  async amountToUse(tiers: RechargeTier[], channel: string): Promise<RechargeTier | undefined> {
    if (!isSignedIn() || !KEYS.some(key => shell.storage.get(key))) return undefined
    const upwards = [...tiers].sort((a, b) => a.price - b.price)
    const answers = await Promise.all(upwards.map(({ id }) => getRechargeCoupon({ channel, id, ...USUAL, ...IN_PASSING, isQuiet: true })))
    return upwards.find((_, index) => offered(answers[index]!.data).some(keyOf))
  }

  /** The customer came to use a coupon, and it isn't known yet whether he can. */
  get pending(): boolean { return this.asking && KEYS.some(key => shell.storage.get(key)) }

  goChooseCoupon(): unknown {
    if (!isSignedIn()) return getLoginToken_ali()
    // not before the coupons are loaded
    if (this.asking || !this.tierId) return
    if (this.failed) return this.initRechargeCoupon(this.tierId, this.channel)
    this.shown = this.couponUseList.length > 0
    return this.shown || this.page.toast('暂无可用的充值优惠券')
  }

  radioClick(coupon: RechargeCoupon): void {
    this.picked = this.picked === coupon ? undefined : coupon
  }

  goUseCoupon(): void {
    this.applied = this.picked
    this.shown = false
  }

  /** Closes the sheet without using the marked coupon. */
  closeCouponPopup(): void {
    this.picked = this.applied
    this.shown = false
  }
}

const offered = (answer: RechargeCouponOffer | undefined) =>
  (answer?.data?.ableCouponList ?? []).filter(({ platforms = '' }) => CHANNELS.some(channel => platforms.includes(channel)))

/** The key under which another page has stored this coupon. */
function keyOf({ couponId, couponBillNo }: RechargeCoupon) {
  const names = { couponIdToUseRecharge: couponId, couponBillNoToUseRecharge: couponBillNo } as const
  return KEYS.find(key => shell.storage.get(key) && String(shell.storage.get(key)) === String(names[key]))
}
