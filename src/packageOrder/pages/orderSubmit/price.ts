import type { Entry } from './entry'
import type { OrderPreview } from '@/api/records/order'
import type { CouponChoice } from '@/features/coupon/couponChoice'
import type { PayChoice, PricedFor } from '@/features/payment/payChoice'
import type { Page } from '@/shell/page'
import { amountCalculation } from '@/api'
import { getCouponQueryWithUnavailable, getOrderInfo } from '@/api/store'
import { yuanText } from '@/common/money'
import { newest } from '@/common/newest'
import { PayType } from '@/features/payment/payTypes'
import { knownPosition } from '@/features/place/locationFlow'
import { derived, Model } from '@/shell/model'

/** ms */
const NOTICE = 5000

/** The price of the order. Only the back end calculates it; it can depend on the way to pay. */
export class OrderPrice extends Model {
  preview: OrderPreview | undefined = undefined
  /** why the order has no valid price; the last one stays on the screen */
  failure = ''
  /** the price on the screen isn't valid, since a new one is being loaded */
  pending = false
  private reading = newest()

  /** fen; goods and fees without any savings */
  readonly totalAmount = derived(() => sum(this.preview, 'totalMoney', 'deliverMoney', 'packingMoney'))
  /** fen; all savings */
  readonly allSale = derived(() => sum(this.preview, 'couponFee', 'discountAmount', 'giftCardAmount'))

  constructor(private readonly page: Page, private readonly entry: Entry, private readonly pay: PayChoice, private readonly coupons: CouponChoice) { super() }

  /** Fields of all requests about this order. */
  base() {
    const { shopCode, goodsCart, orderType } = this.entry
    return { shopCode, preGoodsBOList: goodsCart, orderType, ...this.coupons.travels }
  }

  private body(pricedFor: PricedFor) {
    const { longitude, latitude } = knownPosition()
    return {
      ...this.base(),
      longitude: String(longitude),
      latitude: String(latitude),
      discountAmount: 0,
      ...pricedFor,
      isVerified: 1,
      isHeader: 1,
    }
  }

  /** Lets the back end choose the way to pay, if the customer hasn't, and prices the order. */
  async amountCalculation(): Promise<void> {
    const { payType, pricedFor } = this.pay
    if (payType) return this.getPageInfo()
    const answer = await this.reading(amountCalculation(this.body(pricedFor)))
    if (!answer) return
    // the answer may have no `data`
    if (answer.ok) return this.getPageInfo({ ...pricedFor, payConsumeType: answer.data === 1 ? PayType.alipay : PayType.balance })
    this.failure = answer.message
    this.reviewCoupons(answer.code)
  }

  /** Prices the order; a second time if the price needs another way to pay. */
  async getPageInfo(pricedFor = this.pay.pricedFor, again = false): Promise<void> {
    this.pending = true
    const answer = await this.reading(getOrderInfo({ ...this.body(pricedFor), uniqueId: this.pay.uniqueId, isShowModel: false }))
    if (!answer) return
    const { code, data, message } = answer
    if (data && !this.pay.price(data, pricedFor) && !again) return this.getPageInfo(this.pay.pricedFor, true)
    this.pending = false
    this.failure = data ? '' : message
    if (data) this.take(data)
    this.reviewCoupons(code)
  }

  /** Loads the coupons again, since others may be usable now; after a refusal the chosen one may be the reason. */
  private reviewCoupons(code: number | string) {
    if (code && this.preview && this.pay.isLogin && !this.pay.uniqueId) void this.coupons.load()
  }

  private take(preview: OrderPreview) {
    this.preview = preview
    const notices = [preview.tips, preview.payMultipleChoice].filter(Boolean) as string[]
    for (const [index, text] of notices.entries()) this.page.after(index * NOTICE, () => this.page.toast(text, { duration: NOTICE }))
  }

  /** Loads the coupons that this order can use at its present price. */
  getCoupons() {
    const { deliverMoney, orderGoodsDTOList = [] } = this.preview!
    const { shopCode, orderType } = this.entry
    return getCouponQueryWithUnavailable({
      preCreateBOList: orderGoodsDTOList.map(({ goodsType, price, quantity, skuCode, activityId }) =>
        ({ isPackage: [0, 4, 9].includes(goodsType) ? 0 : 1, price, quantity, skuCode, activityId, activityTpe: goodsType })),
      shopCode,
      isFreight: deliverMoney > 0 ? 1 : 0,
      freight: deliverMoney > 0 ? yuanText(deliverMoney) : 0,
      orderType,
      logotype: true,
      foodPreCreateBO: this.body(this.pay.pricedFor),
      isVerified: true,
      isHeader: true,
      isShowModel: true,
    })
  }
}

function sum(
  preview: OrderPreview | undefined,
  ...parts: ('totalMoney' | 'deliverMoney' | 'packingMoney' | 'couponFee' | 'discountAmount' | 'giftCardAmount')[]
): number {
  return parts.reduce((all, part) => all + (preview?.[part] ?? 0), 0)
}
