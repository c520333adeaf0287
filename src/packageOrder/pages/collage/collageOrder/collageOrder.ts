import type { MarketGpbuying } from '@/api/records/collage'
import type { OrderDetail } from '@/api/records/order'
import type { TimeLeft } from '@/features/order/order'
import type { OrderHead } from '@/features/order/OrderState.vue'
import type { ReadOptions } from '@/features/order/orderWatch'
import type { Query } from '@/shell'
import { getOrderDetail } from '@/api'
import { getMarketGpbuyingActivity, queryByOrderNo } from '@/api/collage'
import { held } from '@/common/locked'
import { newest } from '@/common/newest'
import { OrderStatus } from '@/common/orderStatus'
import { Community } from '@/features/community/community'
import { CollageGroup } from '@/features/group/collageGroup'
import { collagePaymentOf, endOf, leftUntil } from '@/features/group/collageStanding'
import { hasEnded, PAYMENT_COMING, REFUND_FAILED, timeLeft } from '@/features/order/order'
import { OrderWatch } from '@/features/order/orderWatch'
import { cancelOrder, repay } from '@/features/order/repay'
import { paymentComes, showedOrder } from '@/features/payment/placedOrders'
import { globalData } from '@/globalData'
import { ORDER_TAB } from '@/pageTable'
import { derived } from '@/shell/model'

/** ms until another try to load the group */
const AGAIN = 5000

/** An order in a group, with the group's state and missing members. */
export class CollageOrder extends OrderWatch<OrderDetail> {
  /** opened after the payment, so the state of the group opens once by itself */
  private paidNow = false
  /** the group of this order; without `states` until it is paid */
  marketGpbuying: MarketGpbuying = {}
  group = new CollageGroup(this)
  /** time for which the group stays open, as a text */
  timeString = ''
  /** time left to pay, calculated once; the countdown then runs by itself */
  countTime: TimeLeft | undefined = undefined
  community = new Community()
  private readingGroup = newest()
  /** why the group couldn't be loaded */
  private refusal = ''

  readonly head = derived((): OrderHead => {
    const { orderStatus: status, textTip } = this.orderInfo!
    const { states } = this.marketGpbuying
    if (paymentComes(this.orderInfo!)) return PAYMENT_COMING
    if (status === OrderStatus.unpaid) return { icon: 'clock', title: '等待支付', left: this.countTime, then: '后将自动关闭订单' }
    if (status === OrderStatus.closed) return { icon: 'warning', title: '订单已关闭', text: textTip }
    if (status === OrderStatus.exception) return REFUND_FAILED
    if (states === 1) return { icon: 'group', title: '买家已付款,等待成团' }
    if (states === 2) return { icon: 'check-circle', title: '拼团成功', text: '优惠券已放入你的账户,请注意查收' }
    if (states === 9 || status === OrderStatus.cancelled) return { icon: 'warning', title: '拼团失败,资金已经原路退回', text: textTip }
    return { title: '买家已付款' }
  })

  onLoad({ orderNo = '', from }: Query) {
    this.orderNo = orderNo
    this.paidNow = from === 'pay'
  }

  onShow() {
    globalData.collageOrderBack = false
    this.follow()
  }

  onHide() {
    this.rest()
    this.group.hide()
  }

  onUnload() {
    this.onHide()
    globalData.collageOrderBack = true
    void this.switchTab(ORDER_TAB)
  }

  protected read(options: ReadOptions) { return getOrderDetail({ orderNo: this.orderNo, ...options }) }
  protected hasEnded = hasEnded

  protected stateWords() { return this.head.title! }

  protected took(order: OrderDetail): void {
    const status = order.orderStatus
    showedOrder(order.orderNo, collagePaymentOf(order))
    if (status === OrderStatus.unpaid) this.countTime ??= timeLeft(order.createTime)
    void this.community.getStoreCommunityInfo(order.shopCode)
    // an unpaid order isn't in a group yet
    if (status > OrderStatus.unpaid) void this.loadGroup(order)
  }

  /** Loads the group; its ids come from the order, not from the page's query. */
  private async loadGroup({ detailGroupDTOList = [], userId, shopCodeN: shopCode }: OrderDetail) {
    const answer = await this.readingGroup(queryByOrderNo({ orderNo: this.orderNo, isShowModel: true }))
    if (!answer) return
    if (!answer.data) return this.refuse(answer.message)
    this.marketGpbuying = answer.data
    this.sayState()
    const { activityId, states } = answer.data
    const [line] = detailGroupDTOList
    this.group.ref = { activityId, goodsId: line?.goodsDetailId, gpId: line?.gpId, userId, shopCode }
    if (states === 1) void this.loadEnd(answer.data)
    const refusal = await this.group.getCollagePrice()
    if (refusal !== undefined) this.refuse(refusal)
    if (refusal !== '' || !this.paidNow || !this.inFront) return
    this.paidNow = false
    this.group.shown = true
  }

  /** Shows a failure only once, not after each request. */
  private refuse(message: string) {
    if (message && message !== this.refusal) void this.toast(message)
    this.refusal = message
    // the order has ended and isn't loaded again by itself, but its group is still missing
    if (message && hasEnded(this.orderInfo!)) this.after(AGAIN, () => this.follow())
  }

  private async loadEnd(group: MarketGpbuying) {
    const { data, message } = await getMarketGpbuyingActivity({ id: group.activityId, isShowModel: true })
    if (!data) return this.toast(message)
    const [days, hours, minutes] = leftUntil(endOf(group, data))
    this.timeString = `${days}天${hours}时${minutes}分`
  }

  selectPayType = held(this, async () => {
    await repay(this, this.orderInfo!)
    this.follow()
  })

  cancelPay = held(this, async () => {
    await cancelOrder(this, { orderNo: this.orderNo })
    await this.getOrderDetail()
  })

  goGroup() { void this.open('packageOrder/pages/collage/inCollage/inCollage', { orderInfo: JSON.stringify(this.group.ref) }) }
  goCoupons() { void this.open('packageMy/pages/my-coupon/my-coupon') }
}
