import type { ReadOptions } from './orderWatch'
import type { OrderDetail } from '@/api/records/order'
import { confirmReceive, getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { held } from '@/common/locked'
import { makePhone } from '@/common/makePhone'
import { addressText } from '@/features/address/address'
import { takeOrdered } from '@/features/cart/kept'
import { Community } from '@/features/community/community'
import { paymentOf } from '@/features/payment/paymentEnd'
import { showedOrder } from '@/features/payment/placedOrders'
import { ORDER_TAB } from '@/pageTable'
import { derived } from '@/shell/model'
import { confirmReceiptDialog, tellReceived } from './confirm'
import { Earnings } from './earnings'
import { deliverName, estimatedTime, hasEnded, orderLines, totalSaving } from './order'
import { OrderWatch } from './orderWatch'

/** A page that follows one order of a store, and shows what the order earned. */
export abstract class OrderFollower extends OrderWatch<OrderDetail> {
  /** the recharge that pays this order, when the balance was too low for it */
  productOrderNo = ''
  earnings = new Earnings(this)
  community = new Community()

  readonly goodsList = derived(() => this.orderInfo ? orderLines(this.orderInfo) : [])
  readonly allSale = derived(() => this.orderInfo ? totalSaving(this.orderInfo) : 0)
  readonly estimatedTime = derived(() => this.orderInfo ? estimatedTime(this.orderInfo) : '')
  readonly address = derived(() => this.orderInfo ? addressText(this.orderInfo) : '')
  readonly orderDeliverName = derived(() => this.orderInfo ? deliverName(this.orderInfo) : '')

  protected read(options: ReadOptions) { return getOrderDetail({ orderNo: this.orderNo, ...USUAL, ...options }) }
  protected hasEnded = hasEnded

  protected took(order: OrderDetail): void {
    showedOrder(order.orderNo, paymentOf(order), this.productOrderNo)
    // the answer that would have said so may have got lost
    takeOrdered(order.orderNo)
    void this.community.getStoreCommunityInfo(order.shopCode)
    this.applyOrder(order)
    this.earnings.look(order)
  }

  /** What a page does with every record beyond showing it. */
  applyOrder(_order: OrderDetail): void {}

  /** The customer has received a delivery. A courier of the store may still be on his way, so that is asked. */
  confirmReceive = held(this, () => {
    const { orderType, orderDeliverType, orderStatus } = this.orderInfo!
    const early = orderType === 3 && orderDeliverType === 2 && [2, 6].includes(orderStatus)
    return this.confirm(confirmReceive, early && confirmReceiptDialog)
  })

  protected async confirm(tell: typeof confirmReceive, ask: false | (() => Promise<boolean | undefined>)): Promise<void> {
    const { orderNo, orderStatus } = this.orderInfo!
    if (ask && !await ask()) return
    const done = await tellReceived(this, tell, orderNo, orderStatus)
    // also after a refusal: the order isn't what the page shows
    await this.getOrderDetail()
    if (done && ask) await this.confirmed()
  }

  /** What a page does after a confirmation that was thought over. */
  protected async confirmed(): Promise<void> {}

  makePhone = makePhone

  goEvaluate(): void {
    void this.open('packageOrder/pages/orderEvaluate/orderEvaluate', { orderNo: this.orderNo })
  }

  goBack(): void {
    this.rest()
    void this.switchTab(ORDER_TAB)
  }
}
