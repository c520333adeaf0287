/*
 * Serves the pages of mall orders: loading one, confirming receipt and sending goods to the
 * warehouse again. Each of these finds the order through known, which accepts only orders with a
 * mall part. recordOf then joins the stored order with its refunds, group, splits and
 * subscription, and writes most amounts as texts. Changes of status go through enter, while a
 * repeated push only rewrites the mall part.
 */
import type * as mallApi from '../../src/api/mall'
import type { Order } from '../orders/order'
import { yuanText } from '../../src/common/money'
import { paidMoney } from '../../src/features/order/refund'
import { get, post, refuse } from '../backEnd'
import { enter, idOf, orderOf } from '../orders/order'
import { paymentOf } from '../orders/payTypes'
import { subscriptionOf } from '../subscriptions/record'
import { isUnused } from '../wallet/coupons'
import { findGoods } from './catalogue'
import { groupOf } from './groups'
import { lineRefunds } from './refunds'
import { splitsOf } from './splits'

/**
 * Missing amounts count as 0, so the page gets a text in any case.
 */
const yuan = (fen = 0) => `￥${yuanText(fen)}`
/**
 * The minus sign is left out for 0, so that no "-" stands before an empty discount.
 */
const off = (fen = 0) => `${fen ? '-' : ''}${yuan(fen)}`

/** A mall order as its page loads it; most amounts are texts. */
function recordOf(order: Order) {
  // The fields named here stay out of record and so aren't sent as they are; several return below
  // in another form.
  const { store, takes, then, memberId, course, address, mall, kvoOrderGoodsList, detailGroupDTOList, ...record } = order
  // The length is checked because every is also true for an empty list.
  const isPack = kvoOrderGoodsList.length > 0 && kvoOrderGoodsList.every(({ goodsType }) => goodsType === 2)
  const refunds = lineRefunds(order)
  // Only refunds with status 1 add to the refunded sum.
  const refunded = [...refunds.values()].filter(({ status }) => status === 1).reduce((sum, { money }) => sum + money, 0)
  const isOver = order.orderStatus === 6
  const shipment = mall?.mallOrderSapDeliveryRecordInfo
  // A closed order shows the whole paid amount as refunded, an open one the sum of its refunded
  // lines, and refuseResult 2 marks that partial case. The order of the spreads matters: splits,
  // subscription and delivery record come after mall and replace its values.
  return {
    ...record,
    orderId: idOf(order),
    goodsType: isPack ? '1' : '0',
    ticketAllowRefund: isPack && isUnused(order),
    ...paymentOf(order),
    realTotalMoney: yuanText(order.realTotalMoney),
    expensesAmount: yuan(order.deliverMoney),
    discountAmount: off(order.discountAmount),
    couponFee: off(order.couponFee),
    refuseMoney: isOver || refunded ? yuan(isOver ? paidMoney(order) : refunded) : undefined,
    refuseResult: refunded && !isOver ? 2 : 1,
    // the coupon is only returned with a complete refund
    couponBillNoList: isOver ? order.couponBillNoList : [],
    orderSkuDTOList: kvoOrderGoodsList.map((line, index) => {
      // The goods id sits in the code between one leading character and two closing ones:
      // "X700102" gives 7001. A missing or different code gives undefined.
      const goodsId = Number(line.skuCode?.slice(1, -2)) || undefined
      // Lines are numbered from 1, and refunds are looked up by that number. activityPrice is
      // empty when it equals the price, so that no reduction is shown.
      return {
        id: index + 1,
        goodsId,
        goodsName: line.goodsName,
        goodsImgUrl: line.goodsImgUrl,
        goodsType: line.goodsType ?? 1,
        saleType: findGoods(goodsId)?.saleType,
        price: yuan(line.price),
        activityPrice: line.activityPrice !== undefined && line.activityPrice !== line.price ? yuan(line.activityPrice) : '',
        quantity: line.quantity,
        integral: line.integral,
        specGroupItemName: line.specGroupItemName,
        skuName: line.specGroupItemName,
        refuseStatus: refunds.get(index + 1)?.status,
      }
    }),
    clubTogetherPageInfo: groupOf(order),
    ...mall,
    mallOrderSapSplitList: splitsOf(order),
    ...subscriptionOf(order),
    ...shipment && { mallOrderSapDeliveryRecordInfo: { ...shipment, longitude: store.point[0], latitude: store.point[1], storeAddress: store.address } },
  }
}

const known = (...of: Parameters<typeof orderOf>) => {
  const order = orderOf(...of)
  // Orders from outside the mall are refused in the same words as missing ones.
  return order.mall ? order : refuse(500, '订单不存在')
}

get<typeof mallApi.orderGet>('/corvel/mallOrder/get', ({ member, body }) => recordOf(known(member, body.orderNo)))

/** Confirms that the customer has received the goods. */
get<typeof mallApi.orderConfirmOrder>('/corvel/mallOrder/confirmOrder', ({ member, body }) => {
  const order = known(member, body.orderNo)
  // In status 5 the earlier status decides, so goods that had arrived before can still be
  // confirmed.
  const isThere = order.orderStatus === 3 || (order.orderStatus === 5 && order.mall!.oldStatus === 3)
  // The page sends the status it shows; if the order has moved on since, the customer must reload
  // first.
  if (!isThere || Number(body.status) !== order.orderStatus) refuse(500, '订单状态已变化，请刷新后重试')
  enter(order, { orderStatus: 4 })
})

/** Sends missing goods to the warehouse again. */
post<typeof mallApi.rePushSapMallOrder>('/corvel/mall/mallOrderSapSplit/rePushSapMallOrder', ({ member, body }) => {
  const order = known(member, body.orderNo)
  // Only statuses 3 and -2 become 4: splits of 3, 1 and -2 turn into 4, 1 and 4. An order without
  // splits keeps undefined.
  order.mall = { ...order.mall, mallOrderSapSplitList: splitsOf(order)?.map(({ status }) => ({ status: [3, -2].includes(status) ? 4 : status })) }
})

post<typeof mallApi.orderShare>('/corvel/mallOrder/orderShare', () => null)
