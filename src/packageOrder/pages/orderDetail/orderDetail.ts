import type { OrderDetail as OrderRecord } from '@/api/records/order'
import type { TimeLeft } from '@/features/order/order'
import type { Query } from '@/shell'
import { confirmOrder, getbaseUserInfo, getOrderDetail } from '@/api'
import { getActivityOngoing } from '@/api/activ'
import { IN_PASSING } from '@/api/endpoint'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderKind, OrderStatus } from '@/common/orderStatus'
import { isSignedIn } from '@/common/session'
import { confirmPickUpDialog } from '@/features/order/confirm'
import { Earnings } from '@/features/order/earnings'
import { isRiderDelivery, orderKindName, orderLines, statusTitle, timeLeft } from '@/features/order/order'
import { OrderFollower } from '@/features/order/orderFollower'
import { showRepaid } from '@/features/order/recharges'
import { cancelOrder, repay } from '@/features/order/repay'
import { paymentOf } from '@/features/payment/paymentEnd'
import { showedOrder } from '@/features/payment/placedOrders'
import { openServiceChat } from '@/features/service/serviceChat'
import { globalData } from '@/globalData'
import { ORDER_TAB } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'

/** A store order, from payment to completion. */
export class OrderDetail extends OrderFollower {
  productOrderInfo: OrderRecord | undefined = undefined
  /** opened after a payment, so that going back leads to the order tab and not to the checkout */
  fromSubmitFlag = false
  qrCodeSubmitFlag = false
  isNotLogin = false
  title = ''
  /** hides the title once the page is scrolled */
  titleFaded = false

  /** time left to pay, calculated once; the countdown then runs by itself */
  countTime: TimeLeft | undefined = undefined
  /** time left for the store to accept the order */
  mealTime: TimeLeft | undefined = undefined

  registerPopupFlag = false
  registerBg = ''

  earnings = new Earnings(this, true)
  readonly goodsList = derived(() => this.orderInfo ? orderLines(this.orderInfo, this.productOrderInfo) : [])
  readonly orderType = derived(() => this.orderInfo ? orderKindName(this.orderInfo) : '')

  onLoad(query: Query) {
    globalData.orderSubmitEndFlg = true
    this.orderNo = query.orderNo ?? ''
    this.fromSubmitFlag = query.in === 'pay'
    this.qrCodeSubmitFlag = query.qrCodeSubmit === 'qrCode'
    this.productOrderNo = query.productOrderNo ?? ''
    this.earnings.giftExpected = query.giftPoptype === '0'
  }

  onShow() {
    void this.getbaseUserInfo()
    this.follow()
  }

  onHide() { this.rest() }

  onUnload() {
    this.onHide()
    if (this.fromSubmitFlag) void this.switchTab(ORDER_TAB)
  }

  onPageScroll(top: number) {
    this.titleFaded = top > 0 && top < 30
  }

  async getbaseUserInfo() {
    const { data } = await getbaseUserInfo({ ...IN_PASSING })
    this.isNotLogin = data ? !data.mobile : !isSignedIn()
  }

  async getOrderProductDetail() {
    const { data, message } = await getOrderDetail({ orderNo: this.productOrderNo, isShowModel: true })
    if (!data) return void this.toast(message)
    this.productOrderInfo = data
    showedOrder(data.orderNo, paymentOf(data))
    // the recharge may be paid, but not the order
    this.nameState()
  }

  applyOrder(order: OrderRecord) {
    if (order.productOrderNo && !this.productOrderNo) {
      // this order is a recharge that has paid another order, so that one is shown
      this.orderNo = order.productOrderNo
      this.productOrderNo = order.orderNo
      this.productOrderInfo = order
      return this.follow()
    }
    if (this.productOrderNo && !this.productOrderInfo) void this.getOrderProductDetail()
    if (this.isNotLogin && this.qrCodeSubmitFlag && !this.registerPopupFlag) void this.getActivityOngoing(order.shopCode)
    // waits while the customer reads about a prize
    if (isRiderDelivery(order) && !this.earnings.open) {
      this.rest()
      void this.open('packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp', { orderNo: this.orderNo })
      return
    }
    if (order.orderStatus === OrderStatus.unpaid) this.countTime ??= timeLeft(order.createTime)
    if (order.orderStatus === OrderStatus.paid) this.mealTime ??= timeLeft(order.payTime ?? order.createTime)
    this.nameState()
  }

  private nameState() {
    this.title = (this.orderInfo && statusTitle(this.orderInfo)) ?? this.title
  }

  /** Pays the order, or the recharge that is to pay it. */
  selectPayType = held(this, async () => {
    if (this.productOrderNo) {
      await this.getOrderProductDetail()
      // only members have recharges; guests pay their orders without a sign-in
      if (!isSignedIn()) return getLoginToken_ali()
    }
    const recharge = this.productOrderInfo
    if (this.productOrderNo && !recharge) return
    // a recharge that is paid but hasn't paid the order leaves the order to be paid
    const end = await repay(this, recharge && !paymentOf(recharge) ? recharge : this.orderInfo!)
    if (end !== 'paid' || !await showRepaid(this, this.orderNo)) this.follow()
  })

  cancelPay = held(this, async () => {
    await cancelOrder(this, { orderNo: this.orderNo })
    await this.getOrderDetail()
  })

  confirmOrder = held(this, () => {
    const { orderType, orderStatus } = this.orderInfo!
    const food = [OrderKind.takeAway, OrderKind.dineIn].includes(orderType) && [OrderStatus.preparing, OrderStatus.ready].includes(orderStatus)
    return this.confirm(confirmOrder, food && confirmPickUpDialog)
  })

  /** Shows the reward for confirming the receipt. */
  protected confirmed() { return this.earnings.rewards.showEarned(this.orderNo) }

  goCardPay() {
    void this.open('packageActivity/pages/giftCard/paySucc/paySucc', { orderStatus: this.orderInfo?.orderStatus, orderNo: this.orderNo })
  }

  showGift() {
    if ((this.goodsList[0]?.quantity ?? 0) > 1) void this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 1, Inv: 0 })
    else void this.open('packageActivity/pages/giftCard/paySucc/paySucc', { orderNo: this.orderNo })
  }

  async getActivityOngoing(shopCode: string) {
    const { data } = await getActivityOngoing({ shopCode, isShowModel: true })
    if (!data) return
    this.registerBg = data.img
    globalData.registerId = String(data.activityId)
    this.registerPopupFlag = true
  }

  jumpRegister() {
    this.closeRegisterPopup()
    shell.storage.set('qrCodeSubmitFlag', this.qrCodeSubmitFlag)
    void getLoginToken_ali()
  }

  closeRegisterPopup() {
    this.registerBg = ''
  }

  jumpWechatKf() {
    void openServiceChat('order')
  }
}
