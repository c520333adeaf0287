import type { OrderDetail as OrderRecord } from '@/api/records/order'
import type { TimeLeft } from '@/common/order'
import type { Query } from '@/shell'
import { cancelPay, confirmOrder, getActivityReward, getbaseUserInfo, getOrderDetail, getRePay } from '@/api'
import { getActivityOngoing } from '@/api/activ'
import { makePhone } from '@/common/makePhone'
import { getLoginToken_ali } from '@/common/oneClick'
import { isRiderDelivery, orderKindName, orderLines, OrderStatus, statusTitle, timeLeft } from '@/common/order'
import { openServiceChat } from '@/common/serviceChat'
import { globalData } from '@/globalData'
import { confirmPickUpDialog, ORDER_TAB, OrderFollower } from '@/packageOrder/order/orderFollower'
import { repay } from '@/packageOrder/order/repay'
import * as shell from '@/shell'
import { derived } from '@/shell/model'

/** One store order, from payment to completion. */
export class OrderDetail extends OrderFollower {
  /** on a recharge that pays an order: the second of the two orders */
  productOrderNo = ''
  productOrderInfo: OrderRecord | undefined = undefined
  /** opened right after a payment: going back leads to the order tab, not to the checkout */
  fromSubmitFlag = false
  qrCodeSubmitFlag = false
  isNotLogin = false
  title = ''

  /** time left to pay and for the store to accept; worked out once, then counted down on the screen */
  countTime: TimeLeft | undefined = undefined
  mealTime: TimeLeft | undefined = undefined

  registerPopupFlag = false
  registerBg = ''

  goodsList = derived(() => this.orderInfo ? orderLines(this.orderInfo, this.productOrderInfo) : [])
  orderType = derived(() => this.orderInfo ? orderKindName(this.orderInfo) : '')

  onLoad(query: Query) {
    globalData.orderSubmitEndFlg = true
    this.orderNo = query.orderNo ?? ''
    this.fromSubmitFlag = query.in === 'pay'
    this.qrCodeSubmitFlag = query.qrCodeSubmit === 'qrCode'
    this.productOrderNo = query.productOrderNo ?? ''
    if (this.productOrderNo) void this.getOrderProductDetail()
    void this.prizes.getPrize(this.orderNo, true)
    if (query.giftPoptype === '0') void this.payGift.getPayActivityByOrderNo(this.orderNo)
  }

  onShow() {
    void this.getbaseUserInfo()
    this.follow()
  }

  onHide() {
    this.rest()
    this.rewards.closeRewardMask()
    globalData.isBuy = false
  }

  onUnload() {
    this.onHide()
    if (this.fromSubmitFlag) void this.switchTab(ORDER_TAB)
  }

  async getbaseUserInfo() {
    const answer = await getbaseUserInfo({ isJump: false, isShowModel: true })
    this.isNotLogin = !(answer.data?.mobile)
  }

  async getOrderProductDetail() {
    const { ok, data, message } = await getOrderDetail({ orderNo: this.productOrderNo, isShowModel: true })
    if (ok) this.productOrderInfo = data
    else void this.toast(message)
  }

  applyOrder(order: OrderRecord) {
    if (this.isNotLogin && this.qrCodeSubmitFlag && !this.registerPopupFlag) void this.getActivityOngoing(order.shopCode)
    if (isRiderDelivery(order)) {
      this.rest()
      void this.open('packageOrder/pages/orderDetailDeliver/orderDetailDeliverApp', { orderNo: this.orderNo })
      return
    }
    if (Number(order.orderStatus) === OrderStatus.unpaid) this.countTime ??= timeLeft(order.createTime)
    if (Number(order.orderStatus) === OrderStatus.paid) this.mealTime ??= timeLeft(order.payTime ?? order.createTime)
    this.title = statusTitle(order) ?? this.title
    if (shell.pages().at(-1)?.page === this) void this.rewards.automaticReward(true)
  }

  async selectPayType() {
    await repay(this, this.productOrderInfo ?? this.orderInfo!, getRePay)
    this.follow()
  }

  async cancelPay() {
    const { ok, message } = await cancelPay({ orderNo: this.orderNo })
    void this.toast(ok ? '订单取消成功' : message)
    if (ok) await this.getOrderDetail()
  }

  async confirmOrder() {
    const order = this.orderInfo!
    const asked = [1, 2].includes(Number(order.orderType)) && [2, 3].includes(Number(order.orderStatus))
    if (asked && !await confirmPickUpDialog()) return
    const { ok, message } = await confirmOrder({ orderNo: this.orderNo, status: order.orderStatus })
    if (!ok) return void this.toast(message)
    await this.getOrderDetail()
    if (asked) await this.getActivityReward()
  }

  async confirmReceive() {
    const asked = await super.confirmReceive()
    if (asked) await this.getActivityReward()
    return asked
  }

  /** What the order earned with its last confirmation. */
  async getActivityReward() {
    const { ok, data } = await getActivityReward({ orderNo: this.orderNo })
    const prizes = data?.[0]?.prizeList
    if (ok && prizes?.length) this.rewards.showPrizes(prizes)
  }

  makePhone = makePhone

  goCardPay() {
    void this.open('packageActivity/pages/giftCard/paySucc/paySucc', { orderStatus: this.orderInfo?.orderStatus, orderNo: this.orderNo })
  }

  showGift() {
    if (Number(this.goodsList[0]?.quantity) > 1) void this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 1, Inv: 0 })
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
