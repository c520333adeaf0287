/*
 * Serves the requests about existing orders: details, lists, paying again, cancelling, confirming
 * and evaluating. Store and mall routes load the order through their own guard, storeOrder or
 * mallOrder, and then share the same functions. recordOf builds the full record, and entryOf wraps
 * that record for the lists and replaces its positions. The imports without names are there for
 * what they do when loaded.
 */
import type * as api from '../../src/api'
import type * as mallApi from '../../src/api/mall'
import type { OrderListItem } from '../../src/api/records/order'
import type { Member } from '../accounts'
import type { Order } from './order'
import { pick } from '../../src/common/pick'
import { open, pageOf, post, refuse } from '../backEnd'
import { demand } from '../demand'
import { splitsOf } from '../mall/splits'
import { packRecord } from '../packs/orders'
import { gcj02tobd09 } from '../stores/data'
import { subscriptionOf } from '../subscriptions/record'
import { payFromBalance } from './create'
import { closeOrder, complete, findOrder, idOf, isPurchaseOfValue, orderOf, ordersOf, riderOf } from './order'
import { payParams } from './payment'
import { paymentOf, PayType } from './payTypes'
import './rewards'
import './seed'
import './spending'

function recordOf(order: Order) {
  // Internal fields such as `takes` and `then` are removed here, so a new internal field of an
  // order must be added to this list or it will be sent along. Later spreads win over earlier
  // ones: the results of packRecord, paymentOf and riderOf replace fields of the same name.
  // totalAmount counts pieces, not lines: lines of 2 and 1 plus a detail group of 1 give 4.
  const { store, takes, byApp, then, memberId, course, address, mall, ...record } = order
  return {
    ...record,
    userId: memberId,
    shopCodeN: store.storeCode,
    totalAmount: [...order.kvoOrderGoodsList, ...order.detailGroupDTOList].reduce((sum, { quantity }) => sum + quantity, 0),
    ...packRecord(order),
    id: idOf(order),
    ...paymentOf(order),
    storeLongitude: store.point[0],
    storeLatitude: store.point[1],
    addressLongitude: address?.longitude,
    addressLatitude: address?.latitude,
    ...riderOf(order),
  }
}

/** 2: a mall order, or the recharge that pays one. */
const orderFlagOf = ({ mall, productOrderNo }: Order) => mall ?? findOrder(productOrderNo)?.mall ? 2 : 1

// mall orders have requests of their own; a recharge for one can be loaded by both
function storeOrder(...of: Parameters<typeof orderOf>): Order {
  // A mall order gets the same answer as an order that doesn't exist.
  const order = orderOf(...of)
  return order.mall ? refuse(500, '订单不存在') : order
}
function mallOrder(...of: Parameters<typeof orderOf>): Order {
  const order = orderOf(...of)
  return orderFlagOf(order) === 2 ? order : refuse(500, '订单不存在')
}

open.get<typeof api.getOrderDetail>('/corvel/order/get', ({ member, body }) => recordOf(storeOrder(member, body.orderNo)))

/** An entry of the order lists, with positions in BD-09; order records have GCJ-02. */
function entryOf(order: Order): OrderListItem {
  const record = recordOf(order)
  const [storeLongitude, storeLatitude] = gcj02tobd09(...order.store.point)
  // Without an address both values are undefined, and they also overwrite those from the record
  // further down.
  const [addressLongitude, addressLatitude] = order.address ? gcj02tobd09(order.address.longitude, order.address.latitude) : []
  // The two statuses cross over here: refundStatus only tells whether orderStatus is 5, while the
  // order's own refundStatus is sent as returnStatus. In orderQueryDTO the record must come first,
  // or its unconverted positions would replace the BD-09 ones.
  return {
    orderNo: order.orderNo,
    orderFlag: orderFlagOf(order),
    orderType: order.orderType,
    orderStatus: order.orderStatus,
    orderDeliverType: order.orderDeliverType,
    deliverStatus: order.deliverStatus,
    refundStatus: order.orderStatus === 5 ? 1 : 0,
    returnStatus: order.refundStatus,
    productOrderNo: order.productOrderNo,
    shopName: order.shopName,
    realTotalMoney: order.realTotalMoney,
    expensesAmount: order.deliverMoney,
    totalAmount: record.totalAmount,
    orderDetailDTOList: [
      ...order.kvoOrderGoodsList.map(({ goodsImgUrl, goodsName, quantity, specGroupItemName, integral }) => ({
        goodsImgUrl,
        goodsName,
        quantity,
        specGroupItemName,
        integral,
      })),
      ...order.detailGroupDTOList.map(({ surfacePic = '', goodsName, quantity }) => ({ goodsImgUrl: surfacePic, goodsName, quantity })),
    ],
    commentDTO: order.commentDTO,
    ...order.mall,
    mallOrderSapSplitList: splitsOf(order),
    ...subscriptionOf(order),
    orderQueryDTO: {
      ...record,
      storeLongitude,
      storeLatitude,
      addressLongitude,
      addressLatitude,
      detailGroupDTOList: order.detailGroupDTOList.map(({ goodsName, surfacePic = '' }) => ({ goodsName, surfacePic })),
    },
  }
}

/**
 * Keyed by the orderType of the list request, which is not the orderType stored in an order. Kind
 * 1 excludes both others.
 */
const kinds: Record<number, (order: Order) => boolean> = {
  1: order => !order.mall && !isPurchaseOfValue(order),
  2: order => !!order.mall,
  3: isPurchaseOfValue,
}

post<typeof mallApi.orderQueryInfo>('/corvel/mallOrder/queryInfo', ({ member, body }) => {
  // An unknown or absent kind lists all orders. Filtering comes before paging, so that pages are
  // cut from matching orders only, and entries are built just for the page that is sent.
  const page = pageOf(ordersOf(member).filter(kinds[Number(body.orderType)] ?? (() => true)), body)
  return { ...page, list: page.list.map(entryOf) }
})

function payAgain(member: Member | undefined, order: Order, body: any) {
  // Only status 0 can be paid, which keeps an order from being paid a second time.
  if (order.orderStatus !== 0) refuse(500, '订单状态已变化，请刷新后重试')
  demand(body, { payType: order.payType })
  // The type chosen at creation stays in force. A balance order is paid right here, and if the
  // balance is still too low the refusal leaves it unpaid; for other types the payment parameters
  // are just sent again.
  if (order.payType === PayType.balance) payFromBalance(member, order)
  return payParams(order)
}
open.post<typeof api.getRePay>('/corvel/order/rePay', ({ member, body }) => payAgain(member, storeOrder(member, body.orderNo), body))
post<typeof mallApi.orderRePay>('/corvel/mallOrder/rePay', ({ member, body }) => payAgain(member, mallOrder(member, body.orderNo), body))
open.post<typeof api.cancelPay>('/corvel/order/cancelPay', ({ member, body }) => closeOrder(storeOrder(member, body.orderNo)))
// This route and the next do the same: complete decides with the status from the request.
open.get<typeof api.confirmOrder>('/corvel/order/confirmOrder', ({ member, body }) => complete(storeOrder(member, body.orderNo), body.status))
open.get<typeof api.confirmReceive>('/corvel/order/confirmReceive', ({ member, body }) => complete(storeOrder(member, body.orderNo), body.status))
post<typeof mallApi.orderCancelPay>('/corvel/mallOrder/cancelPay', ({ member, body }) => closeOrder(mallOrder(member, body.orderNo)))

/** Stores the customer's evaluation; only once, and only for a completed order. */
function comment(order: Order, body: any) {
  if (order.orderStatus !== 4) refuse(500, '订单完成后才能评价')
  if (order.commentDTO) refuse(500, '您已评价过该订单')
  if (!String(body.orderComment ?? '').trim()) refuse(500, '请填写评价内容')
  // Only the named fields are copied, so nothing else from the request ends up in the order.
  // Setting commentDTO is also what blocks a second evaluation.
  order.commentDTO = pick(body, 'compliance', 'deliveryServer', 'serviceAttritude', 'orderComment', 'picUrlList')
}
post<typeof api.setComment>('/corvel/order/createComment', ({ member, body }) => comment(storeOrder(member, body.orderNo), body))
post<typeof mallApi.orderCreateComment>('/corvel/mallOrder/createComment', ({ member, body }) => comment(mallOrder(member, body.orderNo), body))

// Accepts the call and answers null; nothing is counted or stored.
open.post<typeof api.addDataCountQrcode>('/corvel/dataCount/addDataCountQrcode', () => null)
