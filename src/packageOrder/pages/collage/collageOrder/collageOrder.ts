import type { MarketGpbuying } from '@/api/records/collage'
import type { OrderDetail } from '@/api/records/order'
import type { TimeLeft } from '@/features/order/order'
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
import { hasEnded, timeLeft } from '@/features/order/order'
import { OrderWatch } from '@/features/order/orderWatch'
import { cancelOrder, repay } from '@/features/order/repay'
import { showedOrder } from '@/features/payment/placedOrders'
import { globalData } from '@/globalData'
import { ORDER_TAB } from '@/pageTable'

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
