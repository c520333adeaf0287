import type { Action, OrderListItem } from './orderEntry'
import { cancelPay, confirmOrder, confirmReceive, getGrayscaleResultByIP, getRePay } from '@/api'
import { orderCancelPay, orderQueryInfo, orderRePay } from '@/api/mall'
import { SERVICE_HOTLINE } from '@/common/config'
import { bd09togcj02 } from '@/common/geo'
import { makePhone } from '@/common/makePhone'
import { getLoginToken_ali } from '@/common/oneClick'
import { confirmPickUpDialog, confirmReceiptDialog } from '@/packageOrder/order/orderFollower'
import { repay } from '@/packageOrder/order/repay'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { detailOf, isMall } from './orderEntry'

export const tabs = ['全部', '门店订单', '会员商城', '储值/卡券']

/** All orders of the signed-in customer, ten at a time under four tabs. */
export class OrderList extends Page {
  current = 0
  order_data = { pageNum: 1, orderType: 0, pageSize: 10 }
  orderList: OrderListItem[] = []
  hasNextPage = false
  /** a page is under way, or why the last one did not come */
  loading = false
  failure = ''
  isLogin = ''
  grayscaleCheck: unknown = false

  private loads = 0

  onLoad() {
    if (!shell.storage.get('animationShow')) shell.storage.set('animationShow', true)
  }

  onShow() {
    const keep = shell.storage.get('orderListPageMark') === 'orderListPage'
    shell.storage.remove('orderListPageMark')
    if (keep) return
    void this.getGrayscaleResult()
    this.isLogin = shell.storage.get('java_token')
    this.order_data.orderType = 0
    if (this.isLogin) this.current = 0
    this.initOrderData()
  }

  onReachBottom() {
    if (!this.hasNextPage || this.loading) return
    this.order_data.pageNum++
    void this.getOrderListData()
  }

  async getGrayscaleResult() {
    const answer = await getGrayscaleResultByIP({ grayscaleType: 'MALL', isShowModel: true }).catch(() => undefined)
    if (Number(answer?.code) === 200) this.grayscaleCheck = answer!.data
  }

  /** Loads the first page of the chosen tab anew. */
  initOrderData() {
    this.order_data.pageNum = 1
    this.orderList = []
    this.hasNextPage = false
    if (shell.storage.get('java_token')) void this.getOrderListData()
  }

  async getOrderListData() {
    const load = ++this.loads
    const { pageNum } = this.order_data
    this.loading = true
    this.failure = ''
    const answer = await orderQueryInfo({ isHeader: true, isVerified: 1, ...this.order_data }).catch(() => undefined)
    // the customer has gone on to another tab
    if (load !== this.loads) return
    this.loading = false
    if (Number(answer?.code) !== 200 || !answer?.data) {
      // a sign-in that has ended: the page offers a new one
      if ([401, 4404].includes(Number(answer?.code))) this.isLogin = ''
      // the same page is asked for again
      if (pageNum > 1) this.order_data.pageNum = pageNum - 1
      this.failure = answer?.message || '网络不给力，请稍后重试'
      if (answer) void shell.toast(this.failure)
      return
    }
    this.hasNextPage = !!answer.data.hasNextPage
    const list = answer.data.list ?? []
    this.orderList = pageNum === 1 ? list : [...this.orderList, ...list]
  }

  again() {
    if (this.orderList.length) this.onReachBottom()
    else this.initOrderData()
  }

  onClickItem(index: number) {
    if (index === this.current) return
    this.current = index
    this.order_data.orderType = index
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
    const { code, message } = await cancel({ orderNo, isHeader: true, isVerified: 1 })
    this.settle(code, message, '订单取消成功')
  }

  async confirmOrder(orderNo: string, { orderStatus }: OrderListItem) {
    if (!await confirmPickUpDialog()) return
    const { code, message } = await confirmOrder({ orderNo, status: orderStatus, isShowModel: false, isHeader: true, isVerified: 1 })
    this.settle(code, message)
  }

  async confirmReceive(orderNo: string, { orderStatus, orderDeliverType }: OrderListItem) {
    if (orderDeliverType === 2 && [2, 6].includes(orderStatus) && !await confirmReceiptDialog()) return
    const { code, message } = await confirmReceive({ orderNo, status: orderStatus, isHeader: true, isVerified: 1 })
    this.settle(code, message)
  }

  private settle(code: number | string, message?: string, done = '') {
    const success = Number(code) === 200
    if (done || !success) void shell.toast(success ? done : message ?? '')
    if (success) this.initOrderData()
  }

  makePhone = makePhone

  goEvaluate(orderNo: string, mall: boolean) {
    shell.storage.set('orderListPageMark', 'orderListPage')
    void shell.open('packageOrder/pages/orderEvaluate/orderEvaluate', { orderNo, orderFlag: mall ? 1 : undefined })
  }

  goStoreMap({ orderQueryDTO: own, shopName }: OrderListItem) {
    const [longitude, latitude] = bd09togcj02(Number(own.storeLongitude), Number(own.storeLatitude))
    void shell.openLocation({ longitude, latitude, name: shopName, address: ' ' })
  }

  goDetail(entry: OrderListItem) {
    const { route, query, keeps } = detailOf(entry)
    if (keeps) shell.storage.set('orderListPageMark', 'orderListPage')
    void shell.open(route, query)
  }

  goMemberCode() {
    if (shell.storage.get('java_token')) void shell.open('pages/my/vipCode/vipCode')
    else this.toLogin()
  }
}
