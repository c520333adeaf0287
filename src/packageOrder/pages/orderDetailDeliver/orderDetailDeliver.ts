import type { Query } from '@/shell'
import { isBeingBrought, OrderStatus } from '@/common/orderStatus'
import { REFUND_FAILED, riderTitle } from '@/features/order/order'
import { OrderFollower } from '@/features/order/orderFollower'
import { riderMap } from '@/features/order/riderMap'
import { ORDER_TAB } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'

/** px from which a page counts as scrolled */
const SCROLLED = 30

/** An order on its way with an outside rider. */
export class OrderDetailDeliver extends OrderFollower {
  /** shows the hint for the first visit */
  mask = false
  scrolled = false
  /** the map is small because the page was scrolled; until the page is back at its top */
  mapSmall = false
  /** px of the map that follows the rider */
  mapHeight = shell.systemInfo().windowHeight * 2 / 3

  readonly map = derived(() => this.orderInfo && riderMap(this.orderInfo))
  readonly underWay = derived(() => isBeingBrought(this.orderInfo?.orderStatus ?? 0))
  /** the refund has failed, so that the staff must handle it */
  readonly failed = derived(() => this.orderInfo?.orderStatus === OrderStatus.exception)
  readonly delivered = derived(() => this.orderInfo?.orderStatus === OrderStatus.delivered && this.orderInfo?.deliverStatus === 6)

  readonly title = derived(() => {
    switch (this.orderInfo?.orderStatus) {
      case OrderStatus.preparing: case OrderStatus.onTheWay: return riderTitle(this.orderInfo!)
      case OrderStatus.delivered: return '商品已送达'
      case OrderStatus.closed: case OrderStatus.cancelled: return '订单已取消'
      case OrderStatus.completed: return '订单已完成'
      default: return '订单详情'
    }
  })

  /** the heading of the state card; undefined for states that a delivery doesn't have */
  readonly heading = derived(() => {
    const status = this.orderInfo?.orderStatus
    const rider = Number(this.orderInfo?.deliverStatus)
    if (this.delivered) return '商品已送达'
    if (this.failed) return REFUND_FAILED.title
    if ((this.underWay || status === OrderStatus.ready) && rider <= 2) return '等待骑手接单'
    if (this.underWay && rider === 3) return '骑手正赶往门店'
    if (this.underWay && rider === 4) return '等待骑手取货'
    return status === OrderStatus.onTheWay && rider === 5 ? '配送中' : ''
  })

  onLoad(query: Query) {
    this.orderNo = query.orderNo ?? ''
    this.mask = !shell.storage.get('animationShow')
    shell.storage.set('animationShow', true)
    this.earnings.giftExpected = query.giftPoptype === '0'
  }

  onShow() {
    this.follow()
  }

  onHide() {
    this.rest()
  }

  onUnload() {
    this.rest()
    void this.switchTab(ORDER_TAB)
  }

  onPageScroll(top: number) {
    this.scrolled = top > SCROLLED
    this.mapSmall = this.scrolled || (this.mapSmall && top > 0)
    if (this.scrolled) this.globalClick()
  }

  globalClick() {
    this.mask = false
  }
}
