import type { OrderDetail } from '@/api/records/order'
import { confirmReceive, getOrderDetail } from '@/api'
import { newest } from '@/common/newest'
import { addressText, deliverName, estimatedTime, hasEnded, orderLines, OrderStatus, payTypeName, totalSaving } from '@/common/order'
import { OrderPrizes, PayGift } from '@/components/rewards/prizes'
import { Rewards } from '@/components/rewards/rewards'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { Community } from './community'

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
  /** why there is nothing to show: the first read failed */
  failure = ''

  rewards = new Rewards()
  prizes = new OrderPrizes()
  payGift = new PayGift()
  community = new Community()

  goodsList = derived(() => this.orderInfo ? orderLines(this.orderInfo) : [])
  allSale = derived(() => this.orderInfo ? totalSaving(this.orderInfo) : 0)
  estimatedTime = derived(() => this.orderInfo ? estimatedTime(this.orderInfo) : '')
  address = derived(() => this.orderInfo ? addressText(this.orderInfo) : '')
  orderDeliverName = derived(() => this.orderInfo ? deliverName(this.orderInfo) : '')
  payName = derived(() => this.orderInfo ? payTypeName(this.orderInfo.payType) : '')

  private stopRefresh: (() => void) | undefined = undefined
  private reading = newest()

  /** Reads the order now and every five seconds until it has ended or the page is left. */
  follow(): void {
    this.rest()
    if (!this.orderNo) return
    void this.getOrderDetail()
    this.stopRefresh = this.every(REFRESH, () => this.getOrderDetail())
  }

  /** Stops reading; an answer still on its way counts no more. */
  rest(): void {
    this.reading.drop()
    this.stopRefresh?.()
    this.stopRefresh = undefined
  }

  async getOrderDetail(): Promise<void> {
    const answer = await this.reading(getOrderDetail({ orderNo: this.orderNo, isHeader: true, isVerified: 1, isShowModel: true }))
    // an answer that a newer read has overtaken would turn the order back
    if (!answer) return
    if (!answer.data) {
      this.failure = answer.message
      void this.toast(answer.message)
      return
    }
    this.failure = ''
    this.orderInfo = answer.data
    if (hasEnded(answer.data)) this.rest()
    void this.community.getStoreCommunityInfo(answer.data.shopCode)
    this.applyOrder(answer.data)
  }

  /** What a page does with every record beyond showing it. */
  applyOrder(_order: OrderDetail): void {}

  async confirmReceive(): Promise<boolean> {
    const order = this.orderInfo!
    const asked = Number(order.orderType) === 3 && Number(order.orderDeliverType) === 2
      && ([OrderStatus.preparing, OrderStatus.onTheWay] as number[]).includes(Number(order.orderStatus))
    if (asked && !await confirmReceiptDialog()) return false
    const { ok, message } = await confirmReceive({ orderNo: this.orderNo, status: order.orderStatus, isHeader: true, isVerified: 1 })
    if (ok) await this.getOrderDetail()
    else void this.toast(message)
    return asked && ok
  }

  goEvaluate(): void {
    void this.open('packageOrder/pages/orderEvaluate/orderEvaluate', { orderNo: this.orderNo })
  }

  goBack(): void {
    this.rest()
    void this.switchTab(ORDER_TAB)
  }
}

export function confirmReceiptDialog(): Promise<boolean> {
  return shell.modal({ title: '确认收到餐品了吗？', content: '为了保证你的权益,请收到餐品确认无误后再点击\'确认收货\'', confirmText: '确认收货' })
}

export function confirmPickUpDialog(): Promise<boolean> {
  return shell.modal({ title: '确认取到餐品了吗？', content: '为了保证你的权益,请确认餐品无误后再点击\'确认取餐\'', confirmText: '确认取餐' })
}
