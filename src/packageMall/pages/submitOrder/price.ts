import type { Entry } from './entry'
import type { Shown } from './preview'
import type { Receiver } from './receiver'
import type { CouponOffer } from '@/api/records/checkout'
import type { MallOrderPreview } from '@/api/records/mallOrder'
import type { Answer } from '@/api/types'
import type { CouponChoice } from '@/features/coupon/couponChoice'
import type { PayChoice, PricedFor } from '@/features/payment/payChoice'
import type { Page } from '@/shell/page'
import { orderAmountCalculation, orderPreCreate } from '@/api/mall'
import { getCouponQueryWithUnavailable } from '@/api/store'
import { yuanText } from '@/common/money'
import { newest } from '@/common/newest'
import { merged } from '@/features/mall/merged'
import { purse } from '@/features/member/purse'
import { PayType } from '@/features/payment/payTypes'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { giftsOf, isPackage, unpriced } from './preview'

/** ms */
const NOTICE = 5000

/** The price of the order in fen and points. Only the back end calculates it; it can depend on the way to pay. */
export class Price extends Model {
  preview: MallOrderPreview | undefined = undefined
  /** why the order has no valid price; the last one stays on the screen */
  failure = ''
  /** the price on the screen isn't valid, since a new one is being loaded */
  pending = false
  private reading = newest()

  readonly lines = derived(() =>
    merged(this.preview?.orderGoodsDTOList ?? [], ({ goodsId, skuId, skuCode, activityPrice }) => [goodsId, skuId, skuCode, activityPrice]),
  )

  readonly gifts = derived(() => giftsOf(this.lines))

  /** a member price is used, which may also cost points */
  readonly memberDiscount = derived(() => !this.entry.memberBuyFlag && this.lines.some(({ memberLevel }) => !!memberLevel))
  /** the points of an exchange beside a member price are in `integral` */
  readonly totalPoint = derived(() =>
    this.memberDiscount
      ? this.lines.reduce((sum, { pointCost, integral = 0, quantity }) => sum + (pointCost || integral) * quantity, 0)
      : (this.preview?.integral ?? 0),
  )

  readonly integralFlag = derived(() => (this.totalPoint ? 1 : this.entry.integralFlag))

  /** what the screen shows; before the order is priced, the price that the customer saw earlier */
  readonly shown = derived((): Shown => {
    const {
      preview,
      entry,
      pay: { payType, leftToApp, totalMoney = 0 },
    } = this
    return preview
      ? { payType, leftToApp, fen: totalMoney, points: this.totalPoint, lines: this.lines }
      : { payType, leftToApp, fen: entry.estimate, points: entry.points, lines: entry.chosen.map(unpriced) }
  })

  readonly allSale = derived(() => {
    const { couponFee = 0, discountAmount = 0, giftCardAmount = 0, memberDiscountAmount = 0 } = this.preview ?? {}
    return this.memberDiscount ? memberDiscountAmount : couponFee + discountAmount + giftCardAmount
  })

  /** coupons and gift cards can be used */
  readonly takesCoupons = derived(() => !this.memberDiscount && !this.totalPoint && !this.integralFlag && !this.entry.club && !this.entry.zqg)

  constructor(
    private readonly page: Page,
    private readonly entry: Entry,
    private readonly receiver: Receiver,
    private readonly pay: PayChoice,
    private readonly coupons: CouponChoice,
  ) {
    super()
  }

  /** Fields of all requests about this order. */
  base() {
    const { entry, receiver, coupons } = this
    return {
      isVerified: 1,
      isHeader: 1,
      shopCode: receiver.shopCode(true),
      preGoodsBOList: entry.lines,
      ...receiver.wanted(),
      ...coupons.travels,
      discountAmount: 0,
      integralFlag: this.integralFlag,
      memberBuyFlag: entry.memberBuyFlag,
    }
  }

  private body(pricedFor: PricedFor) {
    const [longitude, latitude] = [shell.storage.get('longitude'), shell.storage.get('latitude')]
    return { ...this.base(), longitude, latitude, ...pricedFor, uniqueId: this.pay.uniqueId, ...this.entry.club }
  }

  /** Lets the back end choose the way to pay, if the customer hasn't, and prices the order. */
  async amountCalculation(): Promise<void> {
    const { payType, pricedFor } = this.pay
    if (payType) return this.preCreateOrder()
    this.pending = true
    const answer = await this.reading(orderAmountCalculation({ ...this.base(), ...pricedFor }))
    // the answer may have no `data`
    if (answer?.ok) await this.preCreateOrder({ ...pricedFor, payConsumeType: answer.data === 1 ? PayType.alipay : PayType.balance })
    else if (answer) this.refuse(answer)
  }

  /** Marks the price as invalid, and ignores answers that are still on their way. */
  outdate(): void {
    this.reading.drop()
    this.pending = true
  }

  /** Prices the order; a second time if the price needs another way to pay. */
  async preCreateOrder(pricedFor = this.pay.pricedFor, again = false): Promise<void> {
    const { pay, entry } = this
    this.pending = true
    const answer = await this.reading(orderPreCreate(this.body(pricedFor)))
    if (!answer) return
    const { data } = answer
    if (!data) return this.refuse(answer)
    const fits = pay.price({ ...data, consumeType: entry.pointType === 1 ? 1 : data.consumeType }, pricedFor)
    if (!fits && !again) return this.preCreateOrder(pay.pricedFor, true)
    this.take(data)
    this.reviewCoupons()
  }

  private refuse({ code, message }: Answer) {
    this.pending = false
    this.failure = message
    if (message === '配送地址已失效,请重新选择') this.receiver.deliveryAddress = {}
    // the chosen coupon may be the reason
    if (code) this.reviewCoupons()
  }

  private take(preview: MallOrderPreview) {
    const { entry, receiver } = this
    // keeps a number that the customer has typed
    if (!receiver.addressMobile || receiver.addressMobile === this.preview?.phone) receiver.addressMobile = preview.phone ?? ''
    this.pending = false
    this.failure = ''
    this.preview = preview
    // subscriptions use the stores' address book, although the answer also has an address of the mall's
    receiver.deliveryAddress = (entry.zqg ? preview.address : preview.mallAddress) ?? receiver.deliveryAddress
    // the main store's name is a default, so it isn't shown as the chosen store
    const isOurs = entry.isDelivery || receiver.hasStore
    if (isOurs && preview.shopName && preview.shopName !== 'BrenvoLarkmoor总店') receiver.storeName = preview.shopName
    if (this.integralFlag) void this.getIntegral()
    const notices = [preview.tips, preview.payMultipleChoice].filter(Boolean) as string[]
    for (const [index, text] of notices.entries()) this.page.after(index * NOTICE, () => this.page.toast(text, { duration: NOTICE }))
  }

  private async getIntegral() {
    const { ok, message } = await purse.sums.read()
    if (!ok) void this.page.toast(message)
  }

  private reviewCoupons() {
    if (this.preview && this.takesCoupons && !this.pay.uniqueId) void this.coupons.load()
  }

  /** Loads the coupons that this order can use at its present price. */
  getCoupons(): Promise<Answer<CouponOffer>> {
    const { deliverMoney = 0 } = this.preview!
    const { entry, receiver, pay } = this
    return getCouponQueryWithUnavailable({
      preCreateBOList: this.lines.map(line => ({
        isPackage: isPackage(line, entry) ? 1 : 0,
        price: line.price,
        quantity: line.quantity,
        skuCode: line.skuCode,
        ...(line.activityId && { activityId: line.activityId }),
        activityTpe: line.activityType,
      })),
      shopCode: receiver.shopCode(true),
      isFreight: deliverMoney > 0 ? 1 : 0,
      freight: deliverMoney > 0 ? yuanText(deliverMoney) : 0,
      orderType: entry.isDelivery ? 3 : 1,
      logotype: false,
      mallFoodPreCreateBO: { ...this.body(pay.pricedFor), uniqueId: undefined },
      isVerified: true,
      isHeader: true,
      isShowModel: true,
    })
  }
}
