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
import { PayType } from '@/features/payment/payment'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { giftsOf, isPackage, unpriced } from './preview'

/** ms */
const NOTICE = 5000

/** What the order costs, in fen and points. The back end alone works that out; it may depend on how the order is paid. */
export class Price extends Model {
  preview: MallOrderPreview | undefined = undefined
  /** why the order has no price as it stands now; the last one stays on the screen */
  failure = ''
  /** a choice is being priced: what the screen shows doesn't hold yet */
  pending = false
  private reading = newest()

  readonly lines = derived(() => merged(this.preview?.orderGoodsDTOList ?? [], ({ goodsId, skuId, skuCode, activityPrice }) => [goodsId, skuId, skuCode, activityPrice]))
  readonly gifts = derived(() => giftsOf(this.lines))

  /** the customer's level lowers a price, which may then ask points */
  readonly memberDiscount = derived(() => !this.entry.memberBuyFlag && this.lines.some(({ memberLevel }) => !!memberLevel))
  /** an exchange in the same order has its points in `integral` */
  private readonly memberPoints = derived(() => this.memberDiscount ? this.lines.reduce((sum, { pointCost, integral = 0, quantity }) => sum + (pointCost || integral) * quantity, 0) : 0)
  readonly integralFlag = derived(() => this.memberPoints > 0 ? 1 : this.entry.integralFlag)
  readonly totalPoint = derived(() => this.memberDiscount ? this.memberPoints : this.preview?.integral ?? 0)

  /** what stands on the screen; until there is a price, what the customer was told before */
  readonly shown = derived((): Shown => {
    const { preview, entry, pay: { payType, leftToApp, totalMoney = 0 } } = this
    return preview ? { payType, leftToApp, fen: totalMoney, points: this.totalPoint, lines: this.lines } : { payType, leftToApp, fen: entry.estimate, points: entry.points, lines: entry.chosen.map(unpriced) }
  })

  readonly allSale = derived(() => {
    const { couponFee = 0, discountAmount = 0, giftCardAmount = 0, memberDiscountAmount = 0 } = this.preview ?? {}
    return this.memberDiscount ? memberDiscountAmount : couponFee + discountAmount + giftCardAmount
  })

  /** coupons and gift cards can lower it */
  readonly takesCoupons = derived(() => !this.memberDiscount && !this.totalPoint && !this.integralFlag && !this.entry.club && !this.entry.zqg)

  constructor(private readonly page: Page, private readonly entry: Entry, private readonly receiver: Receiver, private readonly pay: PayChoice, private readonly coupons: CouponChoice) { super() }

  /** What every request about this order carries. */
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

  /** Asks which way to pay suits the order, as long as none is ticked, and prices it that way. */
  async amountCalculation(): Promise<void> {
    const { payType, pricedFor } = this.pay
    if (payType) return this.preCreateOrder()
    this.pending = true
    const answer = await this.reading(orderAmountCalculation({ ...this.base(), ...pricedFor }))
    // it may have no advice to give
    if (answer?.ok) await this.preCreateOrder({ ...pricedFor, payConsumeType: answer.data === 1 ? PayType.alipay : PayType.balance })
    else if (answer) this.refuse(answer)
  }

  /** What it depends on is being asked for anew: no price that is still on its way holds. */
  outdate(): void {
    this.reading.drop()
    this.pending = true
  }

  /** Prices the order as it stands; once more when that price has to be paid in another way. */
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
    // the coupon in use may be the reason
    if (code) this.reviewCoupons()
  }

  private take(preview: MallOrderPreview) {
    const { entry, receiver } = this
    // a number that the customer has typed stays
    if (!receiver.addressMobile || receiver.addressMobile === this.preview?.phone) receiver.addressMobile = preview.phone ?? ''
    this.pending = false
    this.failure = ''
    this.preview = preview
    // a subscription goes to an address of the stores' book, whatever else the answer names
    receiver.deliveryAddress = (entry.zqg ? preview.address : preview.mallAddress) ?? receiver.deliveryAddress
    // the name of the chain says only that there is no store, and until one is chosen the main one is asked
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

  /** Asks which of the member's coupons the order as it is priced can use. */
  getCoupons(): Promise<Answer<CouponOffer>> {
    const { deliverMoney = 0 } = this.preview!
    const { entry, receiver, pay } = this
    return getCouponQueryWithUnavailable({
      preCreateBOList: this.lines.map(line => ({ isPackage: isPackage(line, entry) ? 1 : 0, price: line.price, quantity: line.quantity, skuCode: line.skuCode, ...line.activityId && { activityId: line.activityId }, activityTpe: line.activityType })),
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
