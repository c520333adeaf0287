import type { Action } from './orderEntry'
import type { OrderListItem } from '@/api/records/order'
import type { Answer } from '@/api/types'
import { cancelPay, confirmOrder, confirmReceive, getGrayscaleResultByIP, getRePay } from '@/api'
import { orderCancelPay, orderQueryInfo, orderRePay } from '@/api/mall'
import { bd09togcj02 } from '@/common/geo'
import { makePhone } from '@/common/makePhone'
import { getLoginToken_ali } from '@/common/oneClick'
import { Pager } from '@/common/pager'
import { SERVICE_HOTLINE } from '@/config'
import { confirmPickUpDialog, confirmReceiptDialog } from '@/packageOrder/order/orderFollower'
import { repay } from '@/packageOrder/order/repay'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { detailOf, isMall } from './orderEntry'

export const tabs = ['全部', '门店订单', '会员商城', '储值/卡券']

/** All orders of the signed-in customer, ten at a time under four tabs. */
export class OrderList extends Page {
  current = 0
  /** one page after the other of the chosen tab */
  orders = new Pager<OrderListItem>(
    page => orderQueryInfo({ isHeader: true, isVerified: 1, ...page, orderType: this.current }),
    answer => this.refuse(answer),
  )

  isLogin = ''
  grayscaleCheck: unknown = false

  onLoad() {
    if (!shell.storage.get('animationShow')) shell.storage.set('animationShow', true)
  }

  onShow() {
    const keep = shell.storage.get('orderListPageMark') === 'orderListPage'
    shell.storage.remove('orderListPageMark')
    if (keep) return
    void this.getGrayscaleResult()
    this.isLogin = shell.storage.get('java_token')
    this.current = 0
    this.initOrderData()
  }

  onReachBottom() { void this.orders.more() }

  async getGrayscaleResult() {
    const { ok, data } = await getGrayscaleResultByIP({ grayscaleType: 'MALL', isShowModel: true })
    if (ok) this.grayscaleCheck = data
  }

  /** Loads the first page of the chosen tab anew. */
  initOrderData() {
    this.orders.clear()
    if (shell.storage.get('java_token')) void this.orders.start()
  }

  private refuse({ code, message }: Answer) {
    // a sign-in that has ended: the page offers a new one
    if ([401, 4404].includes(Number(code))) this.isLogin = ''
    void this.toast(message)
  }

  onClickItem(index: number) {
    if (index === this.current) return
    this.current = index
    this.initOrderData()
  }

  toLogin() {
    void getLoginToken_ali()
  }

  act(action: Action, entry: OrderListItem) {
    const own = entry.orderQueryDTO
    switch (action) {
      case 'pay': return this.selectPayType(own.payType, own.orderNo, entry.orderFlag)
      case 'cancel': return this.cancelPay(own.orderNo, entry.orderFlag)
      case 'pickUp': return this.confirmOrder(own.orderNo, entry)
      case 'receive': return this.confirmReceive(own.orderNo, entry)
      case 'review': return this.goEvaluate(own.orderNo, isMall(entry))
      case 'callRider': return this.makePhone(own.carrierDriverPhone!)
      case 'callStore': return this.makePhone(own.storeTel!)
      case 'callService': return this.makePhone(SERVICE_HOTLINE())
    }
  }

  async selectPayType(payType: number, orderNo: string, orderFlag?: number) {
    await repay(this, { payType, orderNo }, Number(orderFlag) === 2 ? orderRePay : getRePay)
    this.initOrderData()
  }

  async cancelPay(orderNo: string, orderFlag?: number) {
    const cancel = Number(orderFlag) === 2 ? orderCancelPay : cancelPay
    const answer = await cancel({ orderNo, isHeader: true, isVerified: 1 })
    this.settle(answer, '订单取消成功')
  }

  async confirmOrder(orderNo: string, { orderStatus }: OrderListItem) {
    if (!await confirmPickUpDialog()) return
    const answer = await confirmOrder({ orderNo, status: orderStatus, isShowModel: false, isHeader: true, isVerified: 1 })
    this.settle(answer)
  }

  async confirmReceive(orderNo: string, { orderStatus, orderDeliverType }: OrderListItem) {
    if (orderDeliverType === 2 && [2, 6].includes(orderStatus) && !await confirmReceiptDialog()) return
    const answer = await confirmReceive({ orderNo, status: orderStatus, isHeader: true, isVerified: 1 })
    this.settle(answer)
  }

  private settle({ ok, message }: Answer, done = '') {
    if (done || !ok) void this.toast(ok ? done : message)
    if (ok) this.initOrderData()
  }

  makePhone = makePhone

  goEvaluate(orderNo: string, mall: boolean) {
    shell.storage.set('orderListPageMark', 'orderListPage')
    void this.open('packageOrder/pages/orderEvaluate/orderEvaluate', { orderNo, orderFlag: mall ? 1 : undefined })
  }

  goStoreMap({ orderQueryDTO: own, shopName }: OrderListItem) {
    const [longitude, latitude] = bd09togcj02(Number(own.storeLongitude), Number(own.storeLatitude))
    void shell.openLocation({ longitude, latitude, name: shopName, address: ' ' })
  }

  goDetail(entry: OrderListItem) {
    const { route, query, keeps } = detailOf(entry)
    if (keeps) shell.storage.set('orderListPageMark', 'orderListPage')
    void this.open(route, query)
  }

  goMemberCode() {
    if (shell.storage.get('java_token')) void this.open('pages/my/vipCode/vipCode')
    else this.toLogin()
  }
}
