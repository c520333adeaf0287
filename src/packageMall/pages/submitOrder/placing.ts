import type { Entry } from './entry'
import type { Plan } from './plan'
import type { Shown } from './preview'
import type { Price } from './price'
import type { Receiver } from './receiver'
import type { MallOrder } from '@/api/records/mallOrder'
import type { PayParams } from '@/api/records/order'
import type { MallOrderCreateRequest } from '@/api/records/ordering'
import type { Answer } from '@/api/types'
import type { CouponChoice } from '@/features/coupon/couponChoice'
import type { MallCheckoutItem } from '@/features/mall/orderLine'
import type { SettledLine } from '@/features/mall/settle'
import type { PayChoice } from '@/features/payment/payChoice'
import type { PaymentEnd } from '@/features/payment/paymentEnd'
import type { Page } from '@/shell/page'
import type { SentOrder } from '@/stored'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { orderCancelPay, orderCreate, orderGet, orderShare, rechargeAndUseBalanceToOrder } from '@/api/mall'
import { getDate } from '@/common/date'
import { sentBy } from '@/common/invitation'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { MallStatus } from '@/common/orderStatus'
import { isSignedIn } from '@/common/session'
import { takeFromCart } from '@/features/mall/cartTurn'
import { checkSkus } from '@/features/mall/checkSkus'
import { merged } from '@/features/mall/merged'
import { settleLines } from '@/features/mall/settle'
import { openUnpaid, payTypeList, placeOrder, tellPayment } from '@/features/payment/checkout'
import { CONFIRM } from '@/features/payment/payChoice'
import { payOrder } from '@/features/payment/payment'
import { mallPaymentOf } from '@/features/payment/paymentEnd'
import { PayType } from '@/features/payment/payTypes'
import { noteOrder } from '@/features/payment/placedOrders'
import { globalData } from '@/globalData'
import { derived, Model } from '@/shell/model'
import { isWorse, orderedLine } from './preview'

const DETAIL = 'packageMall/pages/orderDetail/orderDetail'

/** Whether the customer can solve a refusal by ordering less. */
const isAboutGoods = (refusal: string) => /限购|库存不足|已下架/.test(refusal)

/** What placing needs to know of the checkout. */
interface Checkout extends Page {
  entry: Entry
  plan: Plan
  receiver: Receiver
  price: Price
  pay: PayChoice
  coupons: CouponChoice
  remarks: string
  failure: string
  pending: boolean
  load(): Promise<void>
}

/** The order with its recharge in fen and its address. */
type Wanted = MallOrderCreateRequest & { recharge: number, address?: string }

/** The data to recognise the order by, in case the answer gets lost. */
function sentOrder({
  orderType,
  shopName,
  realTotalMoney,
  preGoodsBOList,
  deliveryTime,
  orderRemarks,
  addressMobile,
  recharge,
  address,
  ...more
}: Wanted): SentOrder {
  const { addressId, mallAddressId, zqgOrderNo, clubTogetherId, clubGroupId, ladderId } = more
  const lines = preGoodsBOList.map(({ goodsId, quantity, specGroupItemList = [] }) => ({
    goodsId,
    quantity,
    specGroupItemName: specGroupItemList.map(({ itemValue }) => itemValue).join(),
  }))
  return {
    route: DETAIL,
    amount: realTotalMoney,
    recharge,
    record: { orderType, orderSkuDTOList: lines, ...(orderType === 3 ? { addressAddress: address } : { shopName }) },
    wishes: [deliveryTime?.slice(0, 10), orderRemarks, addressMobile, addressId, mallAddressId, zqgOrderNo, clubTogetherId, clubGroupId, ladderId],
  }
}

/** Places the order on the screen, carries out its payment and opens it. */
export class Placing extends Model {
  /** number of the order; once it is set, nothing more can be placed */
  orderNo = ''
  /** number of the recharge that pays the order */
  private productOrderNo = ''
  private order: MallOrder | undefined = undefined

  /** the pieces that can be ordered of each line */
  private settled: SettledLine<MallCheckoutItem>[] = []
  readonly changeGoodsList = derived(() => this.settled.filter(({ state }) => state !== 0))
  showChanges = false

  constructor(private readonly page: Checkout) { super() }

  /** The button "立即支付", which becomes "查看订单" once the order is placed. `prices`: the customer only wants to know the price. */
  checkOrderList = held(() => this.page, async (prices = false) => {
    if (this.orderNo) return this.goDetail()
    if (!isSignedIn()) return getLoginToken_ali()
    const { entry, plan, price } = this.page
    const refusal = this.refusal()
    const aboutGoods = refusal === price.failure && isAboutGoods(refusal)
    if (refusal && !aboutGoods) return this.page.toast(refusal)
    const wanted = aboutGoods ? undefined : this.orderRequest()
    const { shown } = price
    if (!await plan.checkIventory()) return
    const { data: check, message } = await checkSkus(entry.lines)
    if (!check) return this.page.toast(message)
    this.settled = settleLines(entry.lines, check)
    if (this.changeGoodsList.length && plan.zqg) return this.page.toast('商品库存不足', { duration: 3000 })
    if (this.changeGoodsList.length) return void (this.showChanges = true)
    if (!wanted) {
      if (!prices) this.page.pay.refuse(refusal)
      return void this.page.load()
    }
    // the back end checks the total, but not the points or the share of a friendship card, so these are checked here
    return wanted.integral || shown.leftToApp ? this.orderAnew(shown) : this.submitOrder(wanted)
  })

  /** The button after a failure: prices the order again, or shows which goods can't be ordered. */
  again(): void {
    if (!isSignedIn() || isAboutGoods(this.page.price.failure)) void this.checkOrderList(true)
    else void this.page.load()
  }

  /** Why the order can't be placed yet, or "". */
  private refusal(): string {
    const { receiver, pay, pending, failure } = this.page
    if (receiver.refusal) return receiver.refusal
    if (isAboutGoods(failure)) return failure
    if (failure) void this.page.load()
    return pay.refuse(failure || (pending ? '订单正在计算，请稍候' : ''))
  }

  // --- some goods can't be ordered as chosen ---

  returnMallCart(): void {
    this.showChanges = false
    void this.page.open('packageMall/pages/diyShoppingCart/diyShoppingCart')
  }

  /** Orders what is available. */
  submitChangeOrder = held(() => this.page, () => {
    const { entry, price: { shown } } = this.page
    entry.goodsList = this.settled.filter(({ quantity }) => quantity > 0).map(({ line, quantity }) => ({ ...line, quantity }))
    this.showChanges = false
    return this.orderAnew(shown)
  })

  /** Prices the order again and places it. If it costs more than shown, or must be paid in another way, the customer has to tap again. */
  private async orderAnew(shown: Shown): Promise<void> {
    const { price } = this.page
    await price.preCreateOrder()
    const refusal = this.refusal() || (isWorse(price.shown, shown) ? CONFIRM : '')
    await (refusal ? this.page.toast(refusal) : this.submitOrder(this.orderRequest()))
  }

  // --- the order ---

  private deliveryTime(): string | null {
    const { entry, receiver } = this.page
    if (!entry.selectShopFlag) return getDate('time')
    return entry.isDelivery || !receiver.deliveryTimeValue ? null : `${receiver.deliveryTimeValue} 00:00:00`
  }

  private orderRequest(): Wanted {
    const { entry, receiver, coupons, pay, plan, price, remarks } = this.page
    const preview = price.preview!
    // an order paid with points alone needs no payment app
    const payType = entry.pointType === 0 && !pay.totalMoney ? PayType.balance : pay.payType
    return {
      isVerified: true,
      isHeader: true,
      isShowModel: false,
      ...receiver.wanted(),
      ...coupons.travels,
      giftCardAmount: coupons.giftFlag ? preview.giftCardAmount : 0,
      preGoodsBOList: merged(price.lines.map(line => orderedLine(line, entry.goodsList)), ({ goodsId, skuId, skuCode }) => [goodsId, skuId, skuCode]),
      mobile: preview.phone,
      addressMobile: receiver.addressMobile,
      orderRemarks: remarks,
      payType,
      payTypeList: payTypeList(pay, payType),
      realTotalMoney: pay.totalMoney!,
      shopCode: receiver.shopCode(false),
      shopName: receiver.storeName,
      platform: 'kvo-plus',
      promotionChannel: globalData.promotionChannel || undefined,
      deliveryTime: this.deliveryTime(),
      integralFlag: price.integralFlag,
      integral: price.totalPoint,
      uniqueId: payType === pay.payType ? pay.uniqueId : '',
      memberBuyFlag: entry.memberBuyFlag,
      ...entry.club,
      ...plan.wanted(),
      recharge: pay.payGroupType ? pay.getPrePrice : 0,
      address: receiver.deliveryAddress.address,
    }
  }

  private async submitOrder(wanted: Wanted): Promise<void> {
    const { recharge, address, ...orderRequest } = wanted
    const { cartsId, goodsList: mallCartsDetailBOList } = this.page.entry
    const sent = { ...sentOrder(wanted), ...cartsId && { mallCart: { cartsId, mallCartsDetailBOList } } }
    this.page.coupons.ordering()
    const answer = await placeOrder(this.page, orderRequest, sent, { create: orderCreate, createRecharged: rechargeAndUseBalanceToOrder })
    if (answer.left) return
    const orderNo = answer.found ?? answer.data?.orderSn
    if (!orderNo) return this.refuseOrder(answer)

    this.orderNo = orderNo
    if (recharge) globalData.orderSubmitEndFlg = true
    void takeFromCart(orderNo)
    this.page.pay.ordered()
    // not awaited, since the payment may take long and the button must not stay locked
    if (answer.data) void this.confirm(answer.data, orderRequest.realTotalMoney > 0 ? orderRequest.payType : PayType.balance, recharge > 0)
    else void this.openFound(recharge > 0)
  }

  /** Opens an order whose answer got lost; it can be paid on its page. */
  private async openFound(recharges: boolean): Promise<void> {
    void this.goDetail()
    if (recharges) {
      this.productOrderNo = this.orderNo
      await this.read()
    }
    this.tellSharer()
  }

  /** Reports the customer who has shared the goods, and who gets something for the order. */
  private tellSharer() {
    const { shareMobile } = sentBy()
    if (shareMobile) void orderShare({ mallOrderNo: this.orderNo, shareMobile, isShowModel: true })
  }

  /** Loads the order; for a recharge, the order that it pays. */
  private async read(): Promise<Answer<MallOrder>> {
    if (this.productOrderNo === this.orderNo) {
      const { data, ...answer } = await getOrderDetail({ ...USUAL, isShowModel: true, orderNo: this.orderNo })
      if (!data?.productOrderNo) return answer
      // notes that they belong together, so that neither is paid again
      noteOrder(this.orderNo, { pays: data.productOrderNo })
      this.orderNo = data.productOrderNo
    }
    const answer = await orderGet({ ...USUAL, isShowModel: true, orderNo: this.orderNo })
    this.order = answer.data ?? this.order
    return answer
  }

  /** Carries out the payment and opens the order, whatever the result. */
  private async confirm(params: PayParams, payType: string, recharges: boolean): Promise<void> {
    if (recharges) this.productOrderNo = this.orderNo
    const { isDelivery, club } = this.page.entry
    const end = await payOrder(this.page, {
      payType,
      params,
      read: () => this.read(),
      ended: mallPaymentOf,
      // payments in groups wait for the result, since their page needs a paid order
      quick: payType === PayType.wechat && !recharges && !globalData.isIos && !club,
      late: () => this.goDetail(),
    })
    this.tellSharer()
    await (isDelivery ? tellPayment(this.page, end, '您已完成支付,请注意查看物流消息通知！', 2000) : tellPayment(this.page, end))
    if (end !== 'failed') return this.goDetail(end)
    if (recharges && isDelivery) await this.cancelPay()
    this.page.after(1000, () => this.goDetail())
  }

  /** Cancels an order that its recharge hasn't paid. */
  private async cancelPay() {
    await this.read()
    if (this.order?.orderStatus === MallStatus.unpaid) await orderCancelPay({ ...USUAL, isShowModel: true, orderNo: this.orderNo })
  }

  private async goDetail(end?: PaymentEnd): Promise<void> {
    const togetherStatus = this.order?.clubTogetherPageInfo?.selfOrder?.togetherStatus
    if (end === 'paid' && this.page.entry.club)
      return this.page.redirect('packageMall/pages/groupDetails/groupDetails', { in: 'pay', orderNo: this.orderNo, togetherStatus })
    const recharge = this.productOrderNo !== this.orderNo && this.productOrderNo
    await this.page.open(DETAIL, { in: 'pay', orderNo: this.orderNo, giftPoptype: 0, ...recharge && { productOrderNo: recharge } })
  }

  private async refuseOrder(answer: Answer): Promise<void> {
    if (await openUnpaid(this.page, DETAIL, answer)) return
    void this.page.toast(answer.message)
    // the price or the customer's balance may have changed
    if (answer.code) void this.page.load()
  }
}
