/*
 * Follows one order, whose number comes from the query, and derives head, status and buttons from
 * the latest orderInfo. onLoad must store orderNo before onShow starts following, since each read
 * sends it; hiding or leaving the page ends the following. took reacts to an order that has come
 * in and starts the second request, for the pack, which needs an activity id found in the order.
 */
import type { OrderDetail as OrderRecord } from '@/api/records/order'
import type { TimeLeft } from '@/features/order/order'
import type { ReadOptions } from '@/features/order/orderWatch'
import type { Query } from '@/shell'
import { getOrderDetail } from '@/api'
import { getCouponDetail } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { held } from '@/common/locked'
import { OrderStatus } from '@/common/orderStatus'
import { Reading } from '@/common/reading'
import { Community } from '@/features/community/community'
import { hasEnded, timeLeft } from '@/features/order/order'
import { OrderWatch } from '@/features/order/orderWatch'
import { cancelOrder, repay } from '@/features/order/repay'
import { paymentOf } from '@/features/payment/paymentEnd'
import { showedOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { headOf } from './state'

/** A bought coupon pack: its coupons, and the buttons to pay, plan and refund it. */
export class CouponDetail extends OrderWatch<OrderRecord> {
  community = new Community()
  /** the title shows once the head of the page is scrolled away */
  titleFaded = true
  /** time left to pay, calculated once; the countdown then runs by itself */
  countTime: TimeLeft | undefined = undefined

  /**
   * Takes the last group that has an activityId, skipping groups without one. It is undefined
   * until the order is there.
   */
  private readonly activityId = derived(() => this.orderInfo?.detailGroupDTOList?.findLast(({ activityId }) => activityId)?.activityId)
  pack = new Reading(this, () => getCouponDetail({ id: this.activityId, ...USUAL }), () => this.activityId)

  readonly status = derived(() => this.orderInfo?.orderStatus)
  readonly head = derived(() => this.orderInfo ? headOf(this.orderInfo) : {})
  readonly refundStatus = derived(() => this.orderInfo?.refundStatus)
  /**
   * A cancelled order counts whatever its refundStatus. A completed one with refundStatus 0
   * doesn't count yet, so canPlan can still be true for it.
   */
  readonly isRefunded = derived(() => this.status === OrderStatus.cancelled || (this.status === OrderStatus.completed && this.refundStatus === 1))
  /**
   * Needs a loaded order: reading this while orderInfo is undefined throws. Only an undefined
   * refuseStatus allows a refund, so even 0 rules it out.
   */
  readonly canRefund = derived(() => this.orderInfo!.refuseStatus === undefined && !!this.orderInfo!.ticketAllowRefund)
  /** a refunded pack can't be collected */
  readonly canPlan = derived(() => this.status === OrderStatus.completed && !this.isRefunded && this.pack.data?.ticketSellType === 2)

  protected read(options: ReadOptions) { return getOrderDetail({ orderNo: this.orderNo, ...USUAL, ...options }) }
  protected hasEnded = hasEnded

  onLoad({ orderNo = '' }: Query) { this.orderNo = orderNo }
  onShow() { this.follow() }
  onHide() { this.rest() }
  onUnload() { this.rest() }
  onPageScroll(top: number) { this.titleFaded = top < 30 }

  protected took(order: OrderRecord) {
    showedOrder(order.orderNo, paymentOf(order))
    // status and head come from orderInfo, not from the parameter, so orderInfo must already hold
    // this order when took runs.
    if (this.status === OrderStatus.unpaid) this.countTime ??= timeLeft(order.createTime)
    if (this.head.title) shell.setTitle(this.head.title, this)
    void this.community.getStoreCommunityInfo(order.shopCode)
    // Later reads of the order don't repeat this request once the pack is there, while a load that
    // gave no data is tried again.
    if (this.activityId && !this.pack.data) void this.pack.load()
  }

  selectPayType = held(this, async () => {
    await repay(this, this.orderInfo!)
    this.follow()
  })

  cancelPay = held(this, async () => {
    await cancelOrder(this, { orderNo: this.orderNo })
    // Reads the order again whatever cancelOrder returned, since status and head change only with
    // orderInfo.
    await this.getOrderDetail()
  })

  refundOrder() {
    const { id, detailGroupDTOList = [], realTotalMoney } = this.orderInfo!
    // Must be stored before the page opens, as the query carries only the order's id.
    shell.storage.set('refundGoodsList', { orderNo: this.orderNo, goodsList: detailGroupDTOList, realTotalMoney })
    void this.open('packageActivity/pages/couponRefund/couponRefund', { orderId: id })
  }

  buyInf() { void this.open('packageActivity/pages/couponGroup/conDetail/conDetail', { orderNo: this.orderNo }) }
  tellRefund() { void this.toast('我们将在1-3个工作日处理完成') }
}
