import type { CouponOffer, GiftCardOffer, OfferedCoupon, OfferedGiftCard } from '@/api/records/checkout'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { yuanText } from '@/common/money'
import { newest } from '@/common/newest'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** What a checkout asks about its order, and where other pages leave the coupon that it is to use. */
interface CouponSource {
  coupons: () => Promise<Answer<CouponOffer>>
  giftCards: () => Promise<Answer<GiftCardOffer[]>>
  handedOver: readonly ['couponIdToUse', 'couponBillNoToUse'] | readonly ['couponIdToUseMall', 'couponBillNoToUseMall']
}

/** Why a coupon can't be chosen; nothing when it can. */
export const refusalOf = ({ unavailableReason, canUseFlag }: OfferedCoupon): string => unavailableReason || ((canUseFlag ?? 1) ? '' : '暂不可用')

/** Everything that keeps a gift card from paying. */
export function reasonsOf({ status, balance, cardHolderId }: OfferedGiftCard, userId: number | string = ''): string[] {
  const state = status
  const givenAway = state === 2 && String(cardHolderId) !== String(userId)
  const reasons: [string, boolean][] = [['需要激活后使用', state === 0], ['礼品卡赠送中', state === 1], ['礼品卡已赠送', givenAway], ['礼品卡余额不足', !balance], ['礼品卡已过期', state === 3 || state === 4]]
  return reasons.filter(([, holds]) => holds).map(([reason]) => reason)
}

/** "8.5折券可用", "5元券可用"; nothing of one without a face value */
function hintText({ couponType, faceValue }: CouponOffer): string {
  if (!faceValue) return ''
  return [2, 5].includes(Number(couponType)) ? `${Number((faceValue * 10).toFixed(1))}折券可用` : `${faceValue}元券可用`
}

/**
 * The coupon or the gift card that an order uses: one of them, or none. A page owns one, calls `load()`
 * whenever the order has a new price, sends `travels` with every request about it, and places
 * `CouponSheet.vue`. What is only marked in the sheet counts for nothing.
 */
export class CouponChoice extends Model {
  couponList: OfferedCoupon[] = []
  cardList: OfferedGiftCard[] = []
  /** gift cards that can't be used */
  cardNoList: OfferedGiftCard[] = []
  count = 0
  /** why the lists aren't known */
  couponFailure = ''
  cardFailure = ''
  private offer: CouponOffer = {}
  /** they are being asked for */
  askingCoupons = false
  askingCards = false

  /** in use */
  private coupon = ''
  private giftCard: Pick<OfferedGiftCard, 'id' | 'giftCardNo'> | undefined = undefined
  /** of the coupon that the customer has come to use: why the order can't, and its number once it was applied here, which happens by itself only once */
  private refusal = ''
  private applied = ''
  readonly selectCouponNo = derived(() => this.coupon ? [this.coupon] : [])
  readonly giftFlag = derived(() => !!this.giftCard)
  readonly travels = derived(() => ({ couponBillNoList: this.selectCouponNo, ...this.giftCard && { giftCardId: this.giftCard.id, giftCardNo: this.giftCard.giftCardNo } }))

  /** the sheet is open; what is marked there, by bill number and id */
  cartFlag = false
  /** the tab: 0 coupons, 1 gift cards */
  activeIndex = 0
  markedCoupon = ''
  markedCard = 0

  /** how many can be used, by tab */
  private readonly usable = derived(() => [this.couponList.filter(coupon => !refusalOf(coupon)).length, this.cardList.length] as const)
  readonly cardLength = derived(() => this.usable[0] + this.usable[1])

  private readingCoupons = newest()
  private readingCards = newest()

  /** `changed`: the order costs something else now */
  constructor(private readonly page: Page, private readonly source: CouponSource, private readonly changed: () => unknown) { super() }

  /** Asks what the order may use, as it is priced now. */
  async load(): Promise<void> {
    await Promise.all([this.getEnabledCouponData(), this.getGiftCardUsableTypeList()])
  }

  async getEnabledCouponData(): Promise<void> {
    this.askingCoupons = true
    const answer = await this.readingCoupons(this.source.coupons())
    // a coupon that was sent to a checkout that is closed by now waits for the next one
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

  /** The customer has come here to use a coupon, and doesn't know yet whether the order can. */
  get pending(): boolean { return this.askingCoupons && (this.known !== this.applied || this.source.handedOver.some(key => shell.storage.get(key))) }

  /** What another checkout has found of that already. */
  private get known(): string { return globalData.couponsToUse[this.source.handedOver[1]] ?? '' }

  /** The coupon that the customer has come to use, if this order can. Once it was found its key goes, and the next checkouts know it. */
  private findWanted(): string | undefined {
    const [idKey, billNoKey] = this.source.handedOver
    const id = shell.storage.get(idKey)
    const billNo = shell.storage.get(billNoKey) || (id ? '' : this.known)
    const byId = ({ couponId }: OfferedCoupon) => !!id && String(couponId) === String(id)
    const wanted = this.couponList.filter(one => byId(one) || (!!billNo && String(one.couponBillNo) === String(billNo)))
    const coupon = wanted.find(one => !refusalOf(one))
    this.refusal = !coupon && wanted[0] ? refusalOf(wanted[0]) : ''
    if (!coupon) return undefined
    shell.storage.remove(byId(coupon) ? idKey : billNoKey)
    return globalData.couponsToUse[billNoKey] = coupon.couponBillNo
  }

  private forgetWanted() {
    for (const key of this.source.handedOver) shell.storage.remove(key)
    delete globalData.couponsToUse[this.source.handedOver[1]]
    this.applied = ''
  }

  /** There is an order. What it has used may come back, but isn't used again by itself. */
  ordered(): void { if (this.coupon && this.coupon === this.known) this.forgetWanted() }

  private use(coupon: string, giftCard?: OfferedGiftCard) {
    // a sheet that is open shows it, unless something else was marked there meanwhile
    if (this.markedCoupon === this.coupon) this.markedCoupon = coupon
    this.coupon = coupon
    this.giftCard = giftCard
    this.changed()
  }

  /** The customer confirms what is marked. Whatever he has come to use counts no more, if that is another choice. */
  private choose(coupon: string, giftCard?: OfferedGiftCard) {
    if (coupon !== this.coupon || giftCard?.id !== this.giftCard?.id) this.forgetWanted()
    this.cartFlag = false
    this.use(coupon, giftCard)
  }

  /** It was used elsewhere meanwhile, or the order isn't what it was. */
  private lose(what: string) {
    void this.page.toast(`所选${what}已不可用`)
    this.use('')
  }

  /** The order has become another one, which is going to be priced anyway. */
  dropCoupon(): void { this.coupon = '' }

  /** What is still being asked for counts no more. */
  drop(): void {
    this.readingCoupons.drop()
    this.readingCards.drop()
    this.askingCoupons = this.askingCards = false
  }

  /** Somebody else is signed in, or nobody. */
  clear(): void {
    this.drop()
    this.coupon = ''
    this.refusal = ''
    this.applied = ''
    this.giftCard = undefined
    this.offer = {}
    this.couponList = []
    this.cardList = []
    this.cardNoList = []
    this.count = 0
    this.cartFlag = false
  }

  /** What a checkout's row says of it: the saving, else a suggestion, else how many there are. An order of up to `amount` hears no suggestion. `payable` in fen. */
  row({ couponFee = 0, giftCardAmount = 0 }: { couponFee?: number, giftCardAmount?: number }, payable = Infinity): { value: string, accent?: boolean } {
    const { offer } = this
    const saved = couponFee || giftCardAmount
    if (saved) return { value: `-${yuanText(saved)}元` }
    // that there are none is only said when it is known
    const unknown = !this.couponList.length && (this.askingCoupons ? '--' : this.couponFailure && '加载失败，点击重试')
    if (unknown) return { value: unknown }
    if (this.refusal && !this.coupon && !this.giftCard) return { value: this.refusal }
    const suggests = offer.couponBillNo && !this.coupon && !this.giftCard && (!payable || payable > (offer.amount ?? 0))
    const hint = suggests ? hintText(offer) : ''
    return { value: hint || `${this.cardLength}张可用`, accent: !!hint }
  }

  // --- the sheet ---

  /** Opens at once, where there is something to use. It is asked for again, since coupons have their hours, and cards pay elsewhere too. */
  showCoupon(): void {
    const [coupons, cards] = this.usable
    if (!coupons !== !cards) this.activeIndex = coupons ? 0 : 1
    this.markedCoupon = this.coupon
    this.markedCard = this.giftCard?.id ?? 0
    this.cartFlag = true
    void this.load()
  }

  closeCard(): void { this.cartFlag = false }

  selectCoupon(coupon: OfferedCoupon): void {
    if (!refusalOf(coupon)) this.markedCoupon = this.markedCoupon === coupon.couponBillNo ? '' : coupon.couponBillNo
  }

  selectCard({ id }: OfferedGiftCard): void { this.markedCard = this.markedCard === id ? 0 : id }

  saveSelect(): void { this.choose(this.markedCoupon) }

  saveCardSelect(): void { this.choose('', this.cardList.find(({ id }) => id === this.markedCard)) }
}
