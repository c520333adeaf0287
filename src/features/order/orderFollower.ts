import type { ReadOptions } from './orderWatch'
import type { OrderDetail } from '@/api/records/order'
import { confirmReceive, getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { held } from '@/common/locked'
import { makePhone } from '@/common/makePhone'
import { isBeingBrought, OrderKind } from '@/common/orderStatus'
import { addressText } from '@/features/address/address'
import { takeOrdered } from '@/features/cart/kept'
import { Community } from '@/features/community/community'
import { paymentOf } from '@/features/payment/paymentEnd'
import { showedOrder } from '@/features/payment/placedOrders'
import { ORDER_TAB } from '@/pageTable'
import { derived } from '@/shell/model'
import { confirmReceiptDialog, tellReceived } from './confirm'
import { Earnings } from './earnings'
import { deliverName, estimatedTime, hasEnded, orderLines, stateWords, totalSaving } from './order'
import { OrderWatch } from './orderWatch'

/** A page that follows an order of a store and shows what it has earned. */
export abstract class OrderFollower extends OrderWatch<OrderDetail> {
  /** number of the recharge that pays this order, if the balance was too low */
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
    // done again here, in case the checkout got no answer
    takeOrdered(order.orderNo)
    void this.community.getStoreCommunityInfo(order.shopCode)
    this.applyOrder(order)
    this.earnings.look(order)
  }

  protected stateWords() { return stateWords(this.orderInfo!) }

  /** Called with each loaded record. */
  applyOrder(_order: OrderDetail): void {}

  /** Confirms that a delivery was received; asks first if the store's courier may still be on his way. */
  confirmReceive = held(this, () => {
    const { orderType, orderDeliverType, orderStatus } = this.orderInfo!
    const early = orderType === OrderKind.delivery && orderDeliverType === 2 && isBeingBrought(orderStatus)
    return this.confirm(confirmReceive, early && confirmReceiptDialog)
  })

  protected async confirm(tell: typeof confirmReceive, ask: false | (() => Promise<boolean | undefined>)): Promise<void> {
    const { orderNo, orderStatus } = this.orderInfo!
    if (ask && !await ask()) return
    const done = await tellReceived(this, tell, orderNo, orderStatus)
    // also after a refusal, since the order has changed then
    await this.getOrderDetail()
    if (done && ask) await this.confirmed()
  }

  /** Called after a confirmation for which the customer was asked. */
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
