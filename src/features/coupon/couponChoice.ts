import type { CouponOffer, GiftCardOffer, OfferedCoupon, OfferedGiftCard } from '@/api/records/checkout'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { yuanText } from '@/common/money'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { isDiscount } from './coupon'
import { endWish, wishKeys } from './couponWish'

/** The requests of a checkout for coupons and gift cards. */
interface CouponSource {
  coupons: () => Promise<Answer<CouponOffer>>
  giftCards: () => Promise<Answer<GiftCardOffer[]>>
  kind: 'store' | 'mall'
}

/** Why a coupon can't be chosen; empty if it can. */
export const refusalOf = ({ unavailableReason, canUseFlag }: OfferedCoupon): string => unavailableReason || ((canUseFlag ?? 1) ? '' : '暂不可用')

/** All reasons why a gift card can't pay. */
export function reasonsOf({ status, balance, cardHolderId }: OfferedGiftCard, userId: number | string = ''): string[] {
  const givenAway = status === 2 && String(cardHolderId) !== String(userId)
  const reasons: [string, boolean][] = [
    ['需要激活后使用', status === 0],
    ['礼品卡赠送中', status === 1],
    ['礼品卡已赠送', givenAway],
    ['礼品卡余额不足', !balance],
    ['礼品卡已过期', status === 3 || status === 4],
  ]
  return reasons.filter(([, holds]) => holds).map(([reason]) => reason)
}

/** "8.5折券可用", "5元券可用"; empty without a face value */
function hintText({ couponType, faceValue }: CouponOffer): string {
  if (!faceValue) return ''
  return isDiscount(couponType ?? 0) ? `${Number((faceValue * 10).toFixed(1))}折券可用` : `${faceValue}元券可用`
}

/**
 * The coupon or gift card that an order uses: one of them, or none. The page calls `load()` whenever
 * the order has a new price, sends `travels` with every request about it, and places
 * `CouponSheet.vue`. What is marked in the sheet only counts once it is confirmed.
 */
export class CouponChoice extends Model {
  couponList: OfferedCoupon[] = []
  cardList: OfferedGiftCard[] = []
  /** gift cards that can't be used */
  cardNoList: OfferedGiftCard[] = []
  count = 0
  /** why the coupons couldn't be loaded */
  couponFailure = ''
  /** why the gift cards couldn't be loaded */
  cardFailure = ''
  private offer: CouponOffer = {}
  askingCoupons = false
  askingCards = false

  /** number of the coupon that the order uses */
  private coupon = ''
  private giftCard: Pick<OfferedGiftCard, 'id' | 'giftCardNo'> | undefined = undefined
  /** the sign-in has expired: what the order uses waits for the member, and doesn't count until then */
  private waits = false
  /** why the order can't use the coupon that the customer came to use */
  private refusal = ''
  /** the number of that coupon once it was applied, which happens by itself only once */
  private applied = ''
  readonly selectCouponNo = derived(() => (this.coupon && !this.waits ? [this.coupon] : []))
  readonly giftFlag = derived(() => !!this.giftCard && !this.waits)
  readonly travels = derived(() => ({
    couponBillNoList: this.selectCouponNo,
    ...(this.giftCard && !this.waits && { giftCardId: this.giftCard.id, giftCardNo: this.giftCard.giftCardNo }),
  }))

  /** the sheet is open */
  cartFlag = false
  /** the tab: 0 coupons, 1 gift cards */
  activeIndex = 0
  /** number of the coupon marked in the sheet */
  markedCoupon = ''
  /** id of the gift card marked in the sheet */
  markedCard = 0

  /** how many can be used: coupons, gift cards */
  private readonly usable = derived(() => [this.couponList.filter(coupon => !refusalOf(coupon)).length, this.cardList.length] as const)
  readonly cardLength = derived(() => this.usable[0] + this.usable[1])

  private readingCoupons = newest()
  private readingCards = newest()

  /** `changed` is called when the price of the order changes */
  constructor(
    private readonly page: Page,
    private readonly source: CouponSource,
    private readonly changed: () => unknown,
  ) {
    super()
  }

  /** Loads the coupons and gift cards for the order at its present price. */
  async load(): Promise<void> {
    await Promise.all([this.getEnabledCouponData(), this.getGiftCardUsableTypeList()])
  }

  async getEnabledCouponData(): Promise<void> {
    this.askingCoupons = true
    const answer = await this.readingCoupons(this.source.coupons())
    // if the checkout has closed, the coupon to use stays stored for the next one
    if (!answer || this.page.closed) return
    this.askingCoupons = false
    this.couponFailure = answer.data ? '' : answer.message
    if (!answer.data) return void this.page.toast(answer.message)
    this.offer = answer.data
    this.couponList = answer.data.ableCouponList ?? []
    const wanted = this.findWanted()
    if (wanted && wanted !== this.applied) {
      this.applied = wanted
      this.use(wanted)
    } else if (this.coupon && !this.couponList.some(one => one.couponBillNo === this.coupon && !refusalOf(one))) {
      this.lose('优惠券')
    }
  }

  async getGiftCardUsableTypeList(): Promise<void> {
    this.askingCards = true
    const answer = await this.readingCards(this.source.giftCards())
    if (!answer || this.page.closed) return
    this.askingCards = false
    this.cardFailure = answer.data ? '' : answer.message
    if (!answer.data) return void this.page.toast(answer.message)
    const [unusable, usable] = answer.data
    this.cardList = usable?.giftCardBuyRecordList ?? []
    this.cardNoList = unusable?.giftCardBuyRecordList ?? []
    this.count = unusable?.count ?? 0
    if (this.giftCard && !this.cardList.some(({ id }) => id === this.giftCard!.id)) this.lose('礼品卡')
  }

  /** The customer came to use a coupon, and it isn't known yet whether the order can use it. */
  get pending(): boolean {
    return this.askingCoupons && (this.known !== this.applied || wishKeys[this.source.kind].some(key => shell.storage.get(key)))
  }

  /** The coupon to use, if another checkout has read it from the phone's store already. */
  private get known(): string {
    return globalData.couponsToUse[wishKeys[this.source.kind][1]] ?? ''
  }

  /** The coupon that the customer came to use, if the order can. Moves it from the phone's store to `couponsToUse` once it was found. */
  private findWanted(): string | undefined {
    const [idKey, billNoKey] = wishKeys[this.source.kind]
    const id = shell.storage.get(idKey)
    const billNo = shell.storage.get(billNoKey) || (id ? '' : this.known)
    const byId = ({ couponId }: OfferedCoupon) => !!id && String(couponId) === String(id)
    const wanted = this.couponList.filter(one => byId(one) || (!!billNo && String(one.couponBillNo) === String(billNo)))
    const coupon = wanted.find(one => !refusalOf(one))
    this.refusal = !coupon && wanted[0] ? refusalOf(wanted[0]) : ''
    if (!coupon) return undefined
    shell.storage.remove(byId(coupon) ? idKey : billNoKey)
    return (globalData.couponsToUse[billNoKey] = coupon.couponBillNo)
  }

  private forgetWanted() {
    endWish(this.source.kind)
    this.applied = ''
  }

  /** To be called before the order is sent: what it uses is gone in answers that are still on their way. */
  ordering(): void {
    this.readingCoupons.drop()
    this.readingCards.drop()
  }

  private use(coupon: string, giftCard?: OfferedGiftCard) {
    // the open sheet marks it too, unless the customer has marked something else there
    if (this.markedCoupon === this.coupon) this.markedCoupon = coupon
    this.coupon = coupon
    this.giftCard = giftCard
    this.changed()
  }

  /** Applies what the customer has marked. If he chose something else, the coupon he came to use is forgotten. */
  private choose(coupon: string, giftCard?: OfferedGiftCard) {
    if (coupon !== this.coupon || giftCard?.id !== this.giftCard?.id) this.forgetWanted()
    this.cartFlag = false
    this.use(coupon, giftCard)
  }

  /** The chosen coupon or card can't be used any more, as it was used elsewhere or the order has changed. */
  private lose(what: string) {
    void this.page.toast(`所选${what}已不可用`)
    this.use('')
  }

  /** Removes the coupon without pricing the order, for callers that price it anyway. */
  dropCoupon(): void {
    this.coupon = ''
  }

  /** Ignores the answers that are still on their way. */
  drop(): void {
    this.ordering()
    this.askingCoupons = this.askingCards = false
  }

  /** For a guest nothing of the former member is shown, but his choice waits for him. */
  serve(isGuest: boolean): void {
    this.waits = isGuest
    if (!isGuest) return
    this.drop()
    this.offer = {}
    this.couponList = []
    this.cardList = []
    this.cardNoList = []
    this.count = 0
    this.cartFlag = false
  }

  /** The text of the checkout's coupon row: what is saved, else a hint, else the number of coupons. `payable` in fen; up to `offer.amount` there is no hint. */
  row({ couponFee = 0, giftCardAmount = 0 }: { couponFee?: number, giftCardAmount?: number }, payable = Infinity): { value: string, accent?: boolean } {
    const { offer } = this
    const saved = couponFee || giftCardAmount
    if (saved) return { value: `-${yuanText(saved)}元` }
    // doesn't say "none" before the coupons are loaded
    const unknown = !this.couponList.length && (this.askingCoupons ? '--' : this.couponFailure && '加载失败，重新加载')
    if (unknown) return { value: unknown }
    if (this.refusal && !this.coupon && !this.giftCard) return { value: this.refusal }
    const suggests = offer.couponBillNo && !this.coupon && !this.giftCard && (!payable || payable > (offer.amount ?? 0))
    const hint = suggests ? hintText(offer) : ''
    return { value: hint || `${this.cardLength}张可用`, accent: !!hint }
  }

  // --- the sheet ---

  /** Opens the sheet and loads again, since hours and balances may have changed. If the sign-in has expired, starts a new one. */
  showCoupon(): void {
    const [coupons, cards] = this.usable
    if (!coupons !== !cards) this.activeIndex = coupons ? 0 : 1
    this.markedCoupon = this.coupon
    this.markedCard = this.giftCard?.id ?? 0
    this.cartFlag = true
    void this.load().then(() => { if (!isSignedIn()) getLoginToken_ali() })
  }

  closeCard(): void {
    this.cartFlag = false
  }

  selectCoupon(coupon: OfferedCoupon): void {
    if (!refusalOf(coupon)) this.markedCoupon = this.markedCoupon === coupon.couponBillNo ? '' : coupon.couponBillNo
  }

  selectCard({ id }: OfferedGiftCard): void {
    this.markedCard = this.markedCard === id ? 0 : id
  }

  saveSelect(): void {
    this.choose(this.markedCoupon)
  }

  saveCardSelect(): void {
    this.choose('', this.cardList.find(({ id }) => id === this.markedCard))
  }
}
