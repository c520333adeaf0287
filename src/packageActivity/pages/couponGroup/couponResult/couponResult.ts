/*
 * Shows the way of paying and the amount from the query at once, and adds the store's name when
 * the order has been read.
 */
import type { Query } from '@/shell'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { HOME } from '@/pageTable'
import { Page } from '@/shell/page'

/** The result page of a paid coupon pack. */
export class CouponResult extends Page {
  orderNo = ''
  payType = ''
  /** fen */
  money = 0
  shopName = ''

  async onLoad({ orderNo = '', payType = '', money }: Query) {
    this.orderNo = orderNo
    this.payType = payType
    // A missing or unreadable amount gives NaN, which becomes 0; "1250" becomes 1250.
    this.money = Number(money) || 0
    const { data } = await getOrderDetail({ orderNo, ...USUAL, isShowModel: true })
    this.shopName = data?.shopName ?? ''
  }

  goHome() { void this.switchTab(HOME) }
}
