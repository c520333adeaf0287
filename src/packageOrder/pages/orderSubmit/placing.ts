import type { Entry } from './entry'
import type { OrderPrice } from './price'
import type { Receiver } from './receiver'
import type { Slots } from './slots'
import type { OrderDetail, OrderGoodsLine, OrderPreviewLine, PayParams } from '@/api/records/order'
import type { OrderCreateRequest } from '@/api/records/ordering'
import type { Answer } from '@/api/types'
import type { CouponChoice } from '@/features/coupon/couponChoice'
import type { PayChoice } from '@/features/payment/payChoice'
import type { Page } from '@/shell/page'
import type { SentOrder } from '@/stored'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { createOrder, submitOrder } from '@/api/store'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderType, setOrderType } from '@/common/orderType'
import { isSoldOut } from '@/common/stock'
import { takeOrdered } from '@/features/cart/kept'
import { isRiderDelivery } from '@/features/order/order'
import { openUnpaid, payTypeList, placeOrder, tellPayment } from '@/features/payment/checkout'
import { payOrder } from '@/features/payment/payment'
import { paymentOf } from '@/features/payment/paymentEnd'
import { PayType } from '@/features/payment/payTypes'
import { ADDRESS_SELECTION, STORE_PICKER } from '@/features/store/nearestStore'
import { globalData } from '@/globalData'
import { Model } from '@/shell/model'

const DETAIL = 'packageOrder/pages/orderDetail/orderDetail'

/** The page to open for refusals that mean "choose another store". */
const elsewhere: Record<string, typeof ADDRESS_SELECTION | typeof STORE_PICKER> = {
  '门店暂不支持该时间段配送,下次再来吧': ADDRESS_SELECTION,
  '门店已经打烊了,下次再来吧': STORE_PICKER,
}

/** A line or a part of it, in the form of an order record. */
const recordedLine = ({
  goodsName,
  quantity,
  specGroupItemList = [],
  goodsAttributeValueList = [],
  goodsGroupDTOList = [],
}: Partial<OrderPreviewLine>): Partial<OrderGoodsLine> => ({
  goodsName,
  quantity,
  specGroupItemName: specGroupItemList.map(({ itemValue }) => itemValue).join(),
  attributeName: goodsAttributeValueList.map(({ attributeValue }) => attributeValue).join(),
  kvoOrderGoodsList: goodsGroupDTOList.map(recordedLine) as OrderGoodsLine[],
})

/** What placing needs to know of the checkout. */
interface Checkout extends Page {
  entry: Entry
  receiver: Receiver
  slots: Slots
  price: OrderPrice
  pay: PayChoice
  coupons: CouponChoice
  mobile: string
  mobileRefused: boolean
  remarks: string
  failure: string
  pending: boolean
  load(): Promise<void>
  update(): Promise<void>
  refuse(message: string): void
}

/** Places the order on the screen, carries out its payment and opens it. */
export class Placing extends Model {
  /** number of the order; once it is set, nothing more can be placed */
  orderNo = ''
  private order: OrderDetail | undefined = undefined

  constructor(private readonly page: Checkout) { super() }

  /** The button "立即下单", which becomes "查看订单" once the order is placed. */
  goPay(): void {
    if (this.orderNo) return void this.goDetail()
    // a delivery needs one of the member's addresses
    if (this.page.entry.orderType === OrderType.delivery && this.page.pay.guest) return getLoginToken_ali()
    const refusal = this.refusal()
    if (refusal) void this.page.toast(refusal)
    else if (this.page.slots.holds()) void this.selectPayType()
  }

  /** Why the order can't be placed yet, or "". */
  private refusal(): string {
    const { receiver, slots, pay, pending, failure } = this.page
    if (failure) void this.page.load()
    if (failure || pending) return pay.refuse(failure || '订单正在计算，请稍候')
    return receiver.refusal() || slots.refusal() || pay.refuse()
  }

  private orderRequest(): OrderCreateRequest {
    const { entry, receiver, slots, pay, price, coupons, mobile, remarks } = this.page
    const delivery = entry.orderType === OrderType.delivery
    return {
      ...price.base(),
      isVerified: true,
      isHeader: true,
      isShowModel: false,
      giftCardAmount: coupons.giftFlag ? price.preview!.giftCardAmount : 0,
      preCreateBoList: entry.goodsCart,
      mobile,
      orderRemarks: remarks,
      orderSource: '1',
      payType: pay.payType,
      payTypeList: payTypeList(pay, pay.payType),
      realTotalMoney: pay.totalMoney!,
      shopName: entry.shopInfo.storeName,
      platform: 'kvo-plus',
      promotionChannel: globalData.promotionChannel || undefined,
      uniqueId: pay.uniqueId,
      deliverType: entry.orderType === OrderType.dineIn ? '0' : '1',
      deliverMoney: delivery ? price.preview!.deliverMoney : 0,
      addressId: delivery ? receiver.consignInfo.id : undefined,
      ...slots.wanted(),
    }
  }

  /** The data to recognise the order by, in case the answer gets lost. */
  private sentOrder({ orderType, shopName, realTotalMoney, addressId, mobile, orderRemarks, preCreateOrder, deliveryTime }: OrderCreateRequest): SentOrder {
    const { entry, receiver: { consignInfo }, price } = this.page
    return {
      route: DETAIL,
      amount: realTotalMoney,
      cart: entry.cartId,
      record: {
        orderType: Number(orderType),
        shopName,
        ...addressId && { addressEstate: consignInfo.estate, addressAddress: consignInfo.address },
        kvoOrderGoodsList: price.preview!.orderGoodsDTOList?.filter(({ giftGoods }) => !giftGoods).map(recordedLine),
      },
      // only a chosen time counts, since "as soon as possible" is another minute at each tap
      wishes: [mobile, orderRemarks, addressId, preCreateOrder && deliveryTime],
    }
  }

  /** Places the order as it is on the screen now, whatever is loaded meanwhile. */
  selectPayType = held(() => this.page, async () => {
    const { pay } = this.page
    const orderRequest = this.orderRequest()
    const recharge = pay.payGroupType ? pay.getPrePrice : 0
    const sent = { ...this.sentOrder(orderRequest), recharge }
    const { leftToApp } = pay
    if (leftToApp) {
      await this.page.update()
      // the reason was shown already
      if (this.page.failure) return
      if (pay.leftToApp !== leftToApp) return this.page.toast('支付金额有变动，请重新确认')
    }
    this.page.coupons.ordering()
    const answer = await placeOrder(this.page, orderRequest, sent, { create: createOrder, createRecharged: submitOrder })
    if (answer.left) return
    const orderNo = answer.found ?? answer.data?.orderSn
    if (!orderNo) return this.refuseOrder(answer)

    this.orderNo = orderNo
    globalData.orderSubmitEndFlg = true
    takeOrdered(orderNo)
    this.page.pay.ordered()
    // not awaited, since the payment may take long and the button must not stay locked
    if (answer.data) void this.confirm(answer.data, orderRequest.realTotalMoney > 0 ? orderRequest.payType : PayType.balance, !!recharge)
    else void this.goDetail()
  })

  /** Carries out the payment and opens the order, whatever the result. */
  private async confirm(params: PayParams, payType: string, recharges: boolean): Promise<void> {
    const end = await payOrder(this.page, {
      payType,
      params,
      read: async () => {
        const answer = await getOrderDetail({ ...USUAL, orderNo: this.orderNo, isShowModel: true })
        this.order = answer.data ?? this.order
        return answer
      },
      ended: order => {
        const end = paymentOf(order)
        // the recharge names the order once it has paid it
        return recharges && end !== 'failed' ? (order.productOrderNo ? 'paid' : undefined) : end
      },
      quick: payType === PayType.wechat && !recharges && !globalData.isIos,
      late: () => this.goDetail(),
    })
    if (end === 'paid') void this.page.entry.addDataCountQrcode(2)
    await tellPayment(this.page, end)
    if (end === 'failed') this.page.after(1000, () => this.goDetail())
    else void this.goDetail()
  }

  private async refuseOrder(answer: Answer): Promise<void> {
    if (await openUnpaid(this.page, DETAIL, answer, { qrCodeSubmit: this.qrCodeSubmit() })) return
    const { code, message } = answer
    const route = elsewhere[message]
    if (route) {
      await this.page.modal({ content: message, confirmText: '我知道了', showCancel: false })
      setOrderType(this.page.entry.orderType)
      return void this.page.open(route, { falseFlag: 1 })
    }
    this.page.mobileRefused = message === '手机号格式不正确,请重新输入'
    this.page.refuse(message)
    if (!code) return
    // address, price, times or the customer's balance may have changed
    if (this.page.receiver.consignInfo.id) void this.page.receiver.sheet.load()
    if (!isSoldOut(message)) void this.page.pay.load().then(() => this.page.update())
  }

  private qrCodeSubmit = () => this.page.entry.qrType ? 'qrCode' : undefined

  /** Opens the order's page, which loads the order itself. */
  goDetail(): Promise<void> {
    const { orderNo, order } = this
    const linked = order?.productOrderNo
    const withRider = order && isRiderDelivery(order) && paymentOf(order) === 'paid'
    const [route, numbers] = withRider
      ? ['packageOrder/pages/orderDetailDeliver/orderDetailDeliver', { orderNo }] as const
      : [DETAIL, { orderNo: linked || orderNo, productOrderNo: linked ? orderNo : undefined }] as const
    return this.page.open(route, { in: 'pay', ...numbers, giftPoptype: 0, qrCodeSubmit: this.qrCodeSubmit() })
  }
}
