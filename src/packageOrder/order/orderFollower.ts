import type { OrderDetail } from '@/api/records/order'
import { confirmReceive, getOrderDetail } from '@/api'
import { locked } from '@/common/locked'
import { makePhone } from '@/common/makePhone'
import { newest } from '@/common/newest'
import { addressText, deliverName, estimatedTime, hasEnded, orderLines, totalSaving } from '@/common/order'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { Community } from './community'
import { confirmReceiptDialog } from './confirm'
import { Earnings } from './earnings'

export const ORDER_TAB = 'pages/order/orderList/orderListApp'

/** ms between two reads of an order that still moves */
const REFRESH = 5000

/**
 * A page that follows one order: it reads the order again and again until it has ended, whenever
 * the page is in front, and shows what the order earned.
 */
export abstract class OrderFollower extends Page {
  orderNo = ''
  orderInfo: OrderDetail | undefined = undefined
  /** why there is nothing to show */
  failure = ''

  earnings = new Earnings(this)
  community = new Community()

  goodsList = derived(() => this.orderInfo ? orderLines(this.orderInfo) : [])
  allSale = derived(() => this.orderInfo ? totalSaving(this.orderInfo) : 0)
  estimatedTime = derived(() => this.orderInfo ? estimatedTime(this.orderInfo) : '')
  address = derived(() => this.orderInfo ? addressText(this.orderInfo) : '')
  orderDeliverName = derived(() => this.orderInfo ? deliverName(this.orderInfo) : '')

  private stopRefresh: (() => void) | undefined = undefined
  private reading = newest()
  private waiting = false

  /** Reads the order now and every five seconds until it has ended or the page is left. */
  follow(): void {
    this.rest()
    if (!this.orderNo) this.failure = '没有找到这个订单'
    if (!this.orderNo || !this.inFront) return
    void this.getOrderDetail()
    // a slow answer is waited for: asking again would void it
    this.stopRefresh = this.every(REFRESH, () => { if (!this.waiting) void this.getOrderDetail() })
  }

  /** Stops reading; an answer still on its way counts no more. */
  rest(): void {
    this.reading.drop()
    this.waiting = false
    this.stopRefresh?.()
    this.stopRefresh = undefined
  }

  async getOrderDetail(): Promise<void> {
    this.waiting = true
    const answer = await this.reading(getOrderDetail({ orderNo: this.orderNo, isHeader: true, isVerified: 1, isShowModel: true }))
    // an answer that a newer read has overtaken would turn the order back
    if (!answer) return
    this.waiting = false
    if (!answer.data) {
      // asking again changes nothing before somebody has signed in
      if ([401, 4404].includes(Number(answer.code))) this.rest()
      this.failure = answer.message
      if (this.orderInfo) void this.toast(answer.message)
      return
    }
    this.failure = ''
    this.orderInfo = answer.data
    if (hasEnded(answer.data)) this.rest()
    void this.community.getStoreCommunityInfo(answer.data.shopCode)
    this.applyOrder(answer.data)
    this.earnings.look(answer.data)
  }

  /** What a page does with every record beyond showing it. */
  applyOrder(_order: OrderDetail): void {}

  /** The customer has received a delivery. A courier of the store may still be on his way, so that is asked. */
  confirmReceive = locked(() => {
    const { orderType, orderDeliverType, orderStatus } = this.orderInfo!
    const early = Number(orderType) === 3 && Number(orderDeliverType) === 2 && [2, 6].includes(Number(orderStatus))
    return this.confirm(confirmReceive, early && confirmReceiptDialog)
  }, 0)

  protected async confirm(tell: typeof confirmReceive, ask: false | (() => Promise<boolean>)): Promise<void> {
    const { orderStatus } = this.orderInfo!
    if (ask && !await ask()) return
    const { ok, message } = await tell({ orderNo: this.orderNo, status: orderStatus, isHeader: true, isVerified: 1 })
    if (!ok) void this.toast(message)
    // also after a refusal: the order isn't what the page shows
    await this.getOrderDetail()
    if (ok && ask) await this.confirmed()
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
