import type { MallOrder, MallOrderLine } from '@/api/records/mallOrder'
import type { OrderDetail as StoreOrder } from '@/api/records/order'
import type { TimeLeft } from '@/features/order/order'
import type { ReadOptions } from '@/features/order/orderWatch'
import type { Query } from '@/shell'
import { getOrderDetail } from '@/api'
import { planListInTimeRange } from '@/api/cycleBuy'
import { USUAL } from '@/api/endpoint'
import { orderConfirmOrder, orderGet, rePushSapMallOrder } from '@/api/mall'
import { held, locked } from '@/common/locked'
import { makePhone } from '@/common/makePhone'
import { yuanText } from '@/common/money'
import { getLoginToken_ali } from '@/common/oneClick'
import { MallStatus, OrderStatus } from '@/common/orderStatus'
import { isSignedIn, wantsSignIn } from '@/common/session'
import { addressText } from '@/features/address/address'
import { tellMoved } from '@/features/group/moved'
import { takeFromCart } from '@/features/mall/cartTurn'
import { Earnings } from '@/features/order/earnings'
import { timeLeft } from '@/features/order/order'
import { OrderWatch } from '@/features/order/orderWatch'
import { cancelOrder, repay } from '@/features/order/repay'
import { mallPaymentOf, paymentOf } from '@/features/payment/paymentEnd'
import { showedOrder } from '@/features/payment/placedOrders'
import { openServiceChat } from '@/features/service/serviceChat'
import { planFields } from '@/features/subscription/plan'
import { globalData } from '@/globalData'
import { ORDER_TAB } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { clubOf, hasEnded, headOf, isExpress, isFullWithout, refundHandover, warehouseOf } from './mallOrder'
import { planHead } from './planHead'
import { trackOf } from './shipment'

const clubNames: Record<number, string> = { 1: '待成团', 2: '拼团完成', 3: '拼团失败' }

/** A mall order, from its payment to its end. */
export class OrderDetail extends OrderWatch<MallOrder> {
  /** number of the recharge that pays this order, if the balance was too low */
  productOrderNo = ''
  productOrderInfo: StoreOrder | undefined = undefined
  /** opened after a payment, so that going back leads to the order tab and not to the checkout */
  ifInPay = false
  /** a payment is running; after it the customer is told if he was moved to another group */
  private beingPaid = false
  /** opened to show the parcels */
  private showLogisPopup = false

  /** time left to pay, calculated once; the countdown then runs by itself */
  countTime: TimeLeft | undefined = undefined
  /** there was a problem in the warehouse, which may be solved by now */
  customServiceFlag = false
  activePackageId = 0
  parcelsOpen = false
  shipmentOpen = false

  earnings = new Earnings(this)

  readonly warehouse = derived(() => warehouseOf(this.orderInfo!))
  readonly goodsList = derived((): MallOrderLine[] => [
    ...(this.orderInfo?.orderSkuDTOList ?? []).filter(({ gift }) => !gift),
    ...(this.productOrderInfo?.kvoOrderGoodsList ?? []).map(({ goodsName, quantity, price }, index) => ({
      id: -1 - index,
      goodsName,
      quantity,
      price: `￥${yuanText(price)}`,
      goodsImgUrl: '/pictures/voucher.svg',
    })),
  ])

  readonly goodsGiftList = derived(() => (this.orderInfo?.orderSkuDTOList ?? []).filter(({ gift }) => gift))
  readonly parcels = derived(() => this.orderInfo?.mallOrderExpressDeliveryDTOList ?? [])
  readonly parcel = derived(() => this.parcels.find(({ id }) => id === this.activePackageId) ?? this.parcels[0])

  onLoad(query: Query) {
    globalData.orderSubmitEndFlg = true
    this.orderNo = query.orderNo ?? ''
    this.productOrderNo = query.productOrderNo ?? ''
    this.ifInPay = query.in === 'pay'
    this.beingPaid = this.ifInPay
    this.showLogisPopup = query.showLogisPopup === 'true'
  }

  onShow() {
    this.follow()
  }

  onHide() { this.rest() }

  onUnload() {
    this.onHide()
    const fromGroup = shell.storage.get('clubTogetherClick')
    shell.storage.remove('clubTogetherClick')
    if (fromGroup || !this.ifInPay) return
    if (this.orderInfo?.planDetail) void this.relaunch('packageMall/pages/diyPage/diyPage', { pType: 6 })
    else void this.switchTab(ORDER_TAB)
  }

  // --- the order ---

  protected async read(options: ReadOptions) {
    const answer = await orderGet({ ...USUAL, orderNo: this.orderNo, ...options })
    if (answer.data || !answer.code || wantsSignIn(answer) || this.orderInfo || this.productOrderNo) return answer
    // the number may be that of a recharge; then the order that it pays is shown
    const { data: recharge } = await getOrderDetail({ ...USUAL, orderNo: this.orderNo, isShowModel: true })
    if (!recharge?.productOrderNo) return answer
    this.orderNo = recharge.productOrderNo
    this.takeRecharge(recharge)
    return orderGet({ ...USUAL, orderNo: this.orderNo, isShowModel: true })
  }

  protected hasEnded = hasEnded

  /** a subscription shows its deliveries, unless its payment is open or was given back */
  readonly showsPlan = derived(() => !!this.orderInfo?.planDetail && ![MallStatus.unpaid, MallStatus.refunded].includes(this.orderInfo.orderStatus))

  protected stateWords() {
    const order = this.orderInfo!
    const head = this.showsPlan ? planHead(order, this.ifInPay) : headOf(order, this.warehouse)
    return head?.title ?? (this.showsParcel ? trackOf(this.parcel!)[0]?.title : undefined) ?? ''
  }

  /** Done again here, in case the checkout got no answer. */
  private takeFromCart = locked(() => takeFromCart(this.orderNo), 0)

  protected took(order: MallOrder) {
    const status = order.orderStatus
    showedOrder(this.orderNo, mallPaymentOf(order), this.productOrderNo)
    void this.takeFromCart()
    if (this.productOrderNo && this.rechargeWaits()) void this.getOrderProductDetail()
    if (status === MallStatus.unpaid) this.countTime ??= timeLeft(order.createTime)
    this.tellMoved(order)
    this.customServiceFlag ||= this.warehouse.wantsService
    shell.setTitle(isFullWithout(order) ? '拼团已满' : (clubNames[clubOf(order)?.status ?? 0] ?? '订单详情'), this)
    if (this.showLogisPopup) {
      this.showLogisPopup = false
      if (this.parcels.length) this.parcelsOpen = true
      // for goods collected in a store, the head says it
      else if (isExpress(order) || status === MallStatus.paid) void this.toast('商品打包中')
    }
    this.earnings.look({ orderNo: order.orderNo, orderStatus: status }, status === MallStatus.completed)
  }

  private tellMoved({ orderStatus, clubTogetherPageInfo: { selfOrder } = {} }: MallOrder) {
    const isUnpaid = orderStatus === MallStatus.unpaid
    if (isUnpaid) this.beingPaid = true
    if (isUnpaid || !selfOrder) return
    if (this.beingPaid) void tellMoved(this, selfOrder.togetherStatus)
    this.beingPaid = false
  }

  async getOrderProductDetail() {
    const { data, message } = await getOrderDetail({ ...USUAL, orderNo: this.productOrderNo, isShowModel: true })
    if (!data) return void this.toast(message)
    this.takeRecharge(data)
    showedOrder(data.orderNo, paymentOf(data))
  }

  /** Notes the recharge that pays this order; a cancelled one doesn't count. */
  private takeRecharge(recharge: StoreOrder) {
    const counts = recharge.orderStatus !== OrderStatus.closed
    this.productOrderNo = counts ? recharge.orderNo : ''
    this.productOrderInfo = counts ? recharge : undefined
  }

  /** Whether the recharge is unknown or unpaid. */
  private rechargeWaits() {
    return !this.productOrderInfo?.orderStatus
  }

  // --- paying, cancelling, receiving ---

  /** Pays the order, or the recharge that is to pay it. */
  selectPayType = held(this, async () => {
    if (this.productOrderNo) {
      await this.getOrderProductDetail()
      if (!isSignedIn()) return getLoginToken_ali()
    }
    const recharge = this.productOrderInfo
    if (recharge && this.rechargeWaits()) await repay(this, recharge)
    // a recharge that is paid but hasn't paid the order leaves the order to be paid
    else if (recharge || !this.productOrderNo) await repay(this, this.orderInfo!, true)
    this.follow()
  })

  cancelPay = held(this, async () => {
    await cancelOrder(this, { orderNo: this.orderNo }, true)
    await this.getOrderDetail()
  })

  confirmOrder = held(this, async () => {
    if (!(await this.modal({ title: '确认取到餐品了吗？', content: '为了保证你的权益,请确认餐品无误后再点击\'确认提货\'', confirmText: '确认提货' }))) return
    const { ok, message } = await orderConfirmOrder({ ...USUAL, orderNo: this.orderNo, status: this.orderInfo!.orderStatus, isQuiet: true })
    // also after a refusal, since the order has changed then
    await this.getOrderDetail()
    if (!ok && this.orderInfo?.orderStatus !== MallStatus.completed) return void this.toast(message)
    await this.earnings.rewards.showEarned(this.orderNo)
  })

  againDelivery = held(this, async () => {
    const { ok, message } = await rePushSapMallOrder({ orderNo: this.orderNo })
    if (!ok) return void this.toast(message, { duration: 3000 })
    await this.modal({ title: '催发货提示', content: '正在催发货，预计48小时处理', confirmText: '确认' })
    await this.getOrderDetail()
  })

  // --- refunds ---

  /** Requests a refund of the whole order. */
  refund(): void {
    this.askRefund()
  }

  refundOrder(line: MallOrderLine): void {
    this.askRefund(line)
  }

  private askRefund(line?: MallOrderLine) {
    const { orderId, orderType } = this.orderInfo!
    shell.storage.set('refundGoodsList', refundHandover(this.orderInfo!, line))
    void this.open('packageMall/pages/refund/refund', { orderId, orderType })
  }

  /** Before the refund of a subscription: tells which deliveries can't be refunded any more. */
  refundCheck = held(this, async () => {
    const plan = this.orderInfo!.planDetail ?? {}
    const { data, message } = await planListInTimeRange(planFields(plan, plan.planList?.[0]?.time, plan.planList?.at(-1)?.time))
    if (!data) return void this.toast(message)
    const { suspendPlanNum, beenPlanSum = 0, oldPlanList = [] } = data
    if (!suspendPlanNum) return void this.modal({ content: `${beenPlanSum}单已开始发货无法退款`, confirmText: '我知道了', showCancel: false })
    const content = `${beenPlanSum}单已开始发货无法退款。您可申请退款${oldPlanList[0] ?? ''}后的${suspendPlanNum}个提货单`
    if (await this.modal({ title: '退款', content, cancelText: '再想想', confirmText: '发起退款' })) this.refund()
  })

  showRefundMag() {
    void this.toast('我们将会在1-3个工作日处理完成', { duration: 3000 })
  }

  // --- other pages ---

  makePhone = makePhone
  jumpWechatKf() {
    void openServiceChat('mallOrder')
  }

  goPlan() {
    void this.open('packageActivity/pages/cycleBuy/cyclePlan', { zqg: this.orderNo, status: this.orderInfo!.orderStatus })
  }

  /** Opens the code for which the store hands out today's delivery. */
  goVerification() {
    const { verificationCode: code } = this.orderInfo!.planDetail!.todayDeliveryPlan!
    void this.open('packageActivity/pages/cycleBuy/verification', { zqg: this.orderNo, code })
  }

  goEvaluate() {
    void this.open('packageOrder/pages/orderEvaluate/orderEvaluate', { orderNo: this.orderNo, orderFlag: 1 })
  }

  goGroupDetails() {
    void this.open('packageMall/pages/groupDetails/groupDetails', { orderNo: this.orderNo })
  }

  goToMallPage() {
    void this.open('packageMall/pages/diyPage/diyPage', { pageType: 2 })
  }

  goExchange() {
    void this.open('packageMy/pages/my-coupon/my-coupon')
  }

  toShare() {
    void this.toast('暂不支持分享')
  }

  goToGoodsDetail({ goodsId, goodsIsDelete }: MallOrderLine) {
    if (goodsId) void this.open('packageMall/pages/goodsDetail/goodsDetail', { g: goodsId, ...(goodsIsDelete === 1 && { goodsIsDelete: 1 }) })
  }

  /** The delivery address as one text. */
  readonly address = derived(() => addressText(this.orderInfo ?? {}))

  /** Whether the transport to the store is shown, for orders that are collected there. */
  readonly showsShipment = derived(() => {
    const { goodsType, orderStatus, mallOrderSapDeliveryRecordInfo = {} } = this.orderInfo!
    const isOpen = [MallStatus.paid, MallStatus.toStore, MallStatus.ready].includes(orderStatus)
    return goodsType === 0 && !isExpress(this.orderInfo!) && isOpen && Object.keys(mallOrderSapDeliveryRecordInfo).length > 0
  })

  readonly showsParcel = derived(() => {
    const order = this.orderInfo!
    return isExpress(order) && order.orderStatus === MallStatus.ready && !!this.parcel && !order.planDetail
  })

  openExpressDetailPopUp() {
    const status = Number(this.orderInfo!.mallOrderSapDeliveryRecordInfo?.status)
    if (status > 0 && status < 5) this.shipmentOpen = true
  }
}
