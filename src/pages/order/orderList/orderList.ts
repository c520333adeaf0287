import type { Action, StateText } from './orderEntry'
import type { OrderListItem } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { PageNumber } from '@/common/pager'
import { confirmOrder, confirmReceive, getGrayscaleResultByIP } from '@/api'
import { USUAL } from '@/api/endpoint'
import { orderGet, orderQueryInfo } from '@/api/mall'
import { mainToken } from '@/api/request'
import { held } from '@/common/locked'
import { makePhone } from '@/common/makePhone'
import { getLoginToken_ali } from '@/common/oneClick'
import { isBeingBrought } from '@/common/orderStatus'
import { setOrderType } from '@/common/orderType'
import { Pager } from '@/common/pager'
import { isSignedIn, wantsSignIn } from '@/common/session'
import { SERVICE_HOTLINE } from '@/config'
import { tellMoved } from '@/features/group/moved'
import { confirmPickUpDialog, confirmReceiptDialog, tellReceived } from '@/features/order/confirm'
import { showRepaid } from '@/features/order/recharges'
import { cancelOrder, repay } from '@/features/order/repay'
import { storeOf } from '@/features/order/riderMap'
import { mallPaymentOf, paymentOf } from '@/features/payment/paymentEnd'
import { joinRecharges, showedOrder } from '@/features/payment/placedOrders'
import { openNearestStore } from '@/features/store/nearestStore'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { GuestOrders } from './guestOrders'
import { actionsOf, detailOf, isMall, stateText } from './orderEntry'

/** What an empty list offers: a button, and where that leads. */
interface Way { way: string, go: (page: Page) => Promise<unknown> }
const toStore: Way = { way: '去点单', go: page => { setOrderType(); return openNearestStore(page) } }
const toMall: Way = { way: '去逛逛', go: page => page.open('packageMall/pages/diyPage/diyPage', { pageType: 2 }) }

/** `orderType`: the back end's number for these orders; `ofGuests`: has what was ordered without a sign-in, too */
export const tabs: (Way & { name: string, orderType: number, ofGuests?: boolean })[] = [
  { name: '全部', orderType: 0, ...toStore, ofGuests: true },
  { name: '门店订单', orderType: 1, ...toStore, ofGuests: true },
  { name: '会员商城', orderType: 2, ...toMall },
  { name: '储值/卡券', orderType: 3, ...toStore },
]

/** All orders of the member, under four tabs. */
export class OrderList extends Page {
  /** index of the chosen tab */
  current = 0
  readonly tab = derived(() => tabs[this.current]!)
  /** the orders of the chosen tab */
  orders = new Pager<OrderListItem>(page => this.read(page), answer => this.refuse(answer))

  private guests = new GuestOrders(this)
  /** those that the chosen tab shows and the member's list doesn't have */
  readonly guestOrders = derived(() =>
    this.tab.ofGuests ? this.guests.list.filter(one => !this.orders.list.some(({ orderNo }) => orderNo === one.orderNo)) : [])

  /** replaced by the web version */
  stateText: (entry: OrderListItem) => StateText = stateText
  actionsOf = actionsOf
  isWeb = false

  isLogin = ''
  grayscaleCheck: unknown = false

  onLoad() {
    if (!shell.storage.get('animationShow')) shell.storage.set('animationShow', true)
  }

  onShow() {
    if (!this.isWeb) void this.guests.load()
    const member = isSignedIn() ? mainToken() : ''
    const back = shell.storage.get('orderListPageMark') === 'orderListPage'
    shell.storage.remove('orderListPageMark')
    if (back && this.orders.list.length && member === this.isLogin) return void this.orders.resume(({ orderNo }) => orderNo)
    this.isLogin = member
    this.begin()
  }

  /** Called when the customer comes from a page other than an order's. */
  protected begin() {
    void this.getGrayscaleResult()
    if (this.isLogin) this.current = 0
    this.initOrderData()
  }

  protected async read(page: PageNumber) {
    const answer = await orderQueryInfo({ ...USUAL, ...page, orderType: this.tab.orderType })
    const { list = [] } = answer.data ?? {}
    joinRecharges(list)
    // orders only count as seen if the page is still in front
    if (this.inFront) {
      for (const entry of list) showedOrder(entry.orderNo, (isMall(entry) ? mallPaymentOf : paymentOf)(entry))
    }
    return answer
  }

  onReachBottom() { if (this.isLogin) void this.orders.more() }

  async getGrayscaleResult() {
    const { ok, data } = await getGrayscaleResultByIP({ grayscaleType: 'MALL', isShowModel: true })
    if (ok) this.grayscaleCheck = data
  }

  /** Loads the orders of the chosen tab again. */
  initOrderData() {
    this.orders.clear()
    if (isSignedIn()) void this.orders.start()
    else this.isLogin = ''
  }

  private refuse(answer: Answer) {
    // the sign-in has expired, so the page offers a new one
    if (wantsSignIn(answer)) this.isLogin = ''
    // otherwise the list shows the failure
    if (!this.orders.failure) void this.toast(answer.message)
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
      case 'pay': return this.selectPayType(entry)
      case 'cancel': return this.cancelPay(entry)
      case 'pickUp': return this.confirmOrder(own.orderNo, entry)
      case 'receive': return this.confirmReceive(own.orderNo, entry)
      case 'review': return this.goEvaluate(entry)
      case 'callRider': return this.makePhone(own.carrierDriverPhone!)
      case 'callStore': return this.makePhone(own.storeTel!)
      case 'callService': return this.makePhone(SERVICE_HOTLINE())
      case 'verify': return this.goVerification(entry)
    }
  }

  /** Called after a confirmation for which the customer was asked. */
  protected confirmed(_orderNo: string): unknown { return undefined }

  selectPayType = held(this, async (entry: OrderListItem) => {
    const { orderNo, payType } = entry.orderQueryDTO
    const end = await repay(this, { orderNo, payType, productOrderNo: entry.productOrderNo }, isMall(entry))
    // the order's page explains the refund
    if (end === 'returned') this.goDetail(entry)
    else if (end !== 'paid' || !await showRepaid(this, orderNo)) this.initOrderData()
    if (end === 'paid' && isMall(entry)) void this.tellMoved(entry.productOrderNo || orderNo)
  })

  /** Tells the customer if his group was full and he was moved to another one. */
  private async tellMoved(orderNo: string) {
    const { data } = await orderGet({ ...USUAL, orderNo, isShowModel: true, isQuiet: true })
    await tellMoved(this, data?.clubTogetherPageInfo?.selfOrder?.togetherStatus)
  }

  cancelPay = held(this, async (entry: OrderListItem) => {
    await cancelOrder(this, { orderNo: entry.orderQueryDTO.orderNo, productOrderNo: entry.productOrderNo }, isMall(entry))
    this.initOrderData()
  })

  confirmOrder = held(this, async (orderNo: string, { orderStatus }: OrderListItem) => {
    if (await confirmPickUpDialog()) await this.confirm(confirmOrder, orderNo, orderStatus)
  })

  confirmReceive = held(this, async (orderNo: string, { orderStatus, orderDeliverType }: OrderListItem) => {
    const early = orderDeliverType === 2 && isBeingBrought(orderStatus)
    if (!early || await confirmReceiptDialog()) await this.confirm(confirmReceive, orderNo, orderStatus, early)
  })

  private async confirm(tell: typeof confirmReceive, orderNo: string, orderStatus: number, thoughtOver = true) {
    const done = await tellReceived(this, tell, orderNo, orderStatus)
    // also after a refusal, since the order has changed then
    this.initOrderData()
    if (done && thoughtOver) await this.confirmed(orderNo)
  }

  makePhone = makePhone

  goEvaluate(entry: OrderListItem) {
    this.keepFor(entry)
    void this.open('packageOrder/pages/orderEvaluate/orderEvaluate', { orderNo: entry.orderQueryDTO.orderNo, orderFlag: isMall(entry) ? 1 : undefined })
  }

  /** Opens the code for which the store hands out today's delivery. */
  goVerification(entry: OrderListItem) {
    this.keepFor(entry)
    void this.open('packageActivity/pages/cycleBuy/verification', { zqg: entry.orderNo, code: entry.planDetail?.todayDeliveryPlan?.verificationCode })
  }

  goStoreMap({ orderQueryDTO, shopName: name }: OrderListItem) {
    const store = storeOf(orderQueryDTO)
    if (store) void shell.openLocation({ ...store, name, address: ' ' })
    else void this.toast('暂无位置信息')
  }

  goGuestOrder(orderNo: string) { void this.open('packageOrder/pages/orderDetail/orderDetail', { orderNo }) }

  goDetail(entry: OrderListItem) {
    const { route, query, keeps } = detailOf(entry, this.isWeb)
    if (keeps) this.keepFor(entry)
    void this.open(route, query)
  }

  /** Remembers the entry, so that the list stays in place when the customer comes back. */
  protected keepFor(entry: OrderListItem) {
    this.orders.opened = entry
    shell.storage.set('orderListPageMark', 'orderListPage')
  }

  goMemberCode() {
    if (isSignedIn()) void this.open('pages/my/vipCode/vipCode')
    else this.toLogin()
  }
}
