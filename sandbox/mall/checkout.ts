/*
 * Prices, checks and places the mall's orders. The preview and the placing use the same pricing,
 * and an order is refused if the amount in the request differs from the result. Placing has two
 * steps: the first checks and builds the order without storing it, the second stores it and takes
 * goods and points. What an order has taken is kept under its number until an event says that it
 * is closed, and then the goods go back. A recharge that pays for an order is an order of its own,
 * linked by productOrderNo.
 */
import type * as mallApi from '../../src/api/mall'
import type { DeliveryAddress, MallAddress } from '../../src/api/records/address'
import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import type { Store } from '../stores/data'
import type { Plan } from '../subscriptions/plans'
import type { PricedLine } from './pricing'
import { chainTime } from '../../src/common/date'
import { addressesOf, addressOnOrder, mallAddressesOf, mallAddressOf } from '../accounts/addresses'
import { get, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { picture } from '../decoration/modules'
import { demand } from '../demand'
import { on } from '../events'
import { book } from '../ledger'
import { friendshipCard, payAfterRecharge, payTypeOf, rechargeFor, startPayment } from '../orders/create'
import { addOrder, allOrders, awaitPayment, closeOrder, newNumber, newOrder, ordersOf, rechargeLines } from '../orders/order'
import { payParams } from '../orders/payment'
import { PayType } from '../orders/payTypes'
import { state } from '../state'
import { findStore, metresTo, stores } from '../stores/data'
import { bindPlan, planToOrder, servedAddress } from '../subscriptions/ordering'
import { cardBalance } from '../wallet/cards'
import { take } from './goods'
import { priceOrder } from './pricing'

const isDelivery = (body: any) => Number(body.orderType) === 3

/** The stock that each order has taken. */
const held = state(() => ({ lines: new Map<string, { member: Member, lines: PricedLine[] }>() }))

/**
 * The sent fields come first, so the calculated ones replace them, a wrong salePrice included.
 * `as` names the rule that set the price, and only the matching price field is filled: at a member
 * price that is memberPrice, and activityPrice stays undefined.
 */
function previewLine({ sent, goods, variant, quantity, unit, points, as }: PricedLine, member: Member) {
  return {
    ...sent,
    goodsId: goods.id,
    goodsName: goods.goodsName,
    goodsPic: picture(variant.picture),
    picUrl: picture(variant.picture),
    goodsType: goods.pack ? 2 : 1,
    skuId: variant.id,
    skuCode: variant.code,
    quantity,
    price: unit,
    salePrice: variant.price,
    activityPrice: ['discount', 'exchange', 'group'].includes(as) ? unit : undefined,
    memberPrice: as === 'member' ? unit : undefined,
    memberLevel: as === 'member' ? member.level : undefined,
    pointCost: as === 'member' ? points : 0,
    integral: points,
    specGroupItemList: variant.names.map(itemValue => ({ itemValue })),
  }
}

/** The destination of an order: by express, or for a subscription from the store near the address. */
function destinationOf(member: Member, body: any, gone: string): { mallAddress?: MallAddress, address?: DeliveryAddress, store?: Store } {
  // An empty result lets the callers fall back to the store named in the request.
  if (!isDelivery(body)) return {}
  // Checked first, because an addressId means a subscription, for which the address also decides
  // the store.
  if (body.addressId) return servedAddress(member, body.addressId)
  return { mallAddress: mallAddressOf(member, body.mallAddressId) ?? refuse(500, gone) }
}

/** Some exchanges cost points and money from the balance. */
const isBalanceOnly = (lines: PricedLine[]) => lines.some(({ goods, as }) => as === 'exchange' && Number(goods.exchange!.pointsExchangeType) === 1)

/** The amount that a payment app pays after a friendship card. */
const byApp = (member: Member, { uniqueId }: any, due: number) => uniqueId ? Math.max(0, due - cardBalance(friendshipCard(member, uniqueId))) : 0

post<typeof mallApi.orderPreCreate>('/corvel/mallOrder/preCreate', ({ member, body }) => {
  // `basket` is taken out only to keep it from the answer, as the rest of the result is sent as it
  // is.
  const { lines, points, basket, ...money } = priceOrder(member, body)
  const { mallAddress, address, store = findStore(body.shopCode) } = destinationOf(member, body, '配送地址已失效,请重新选择')
  // the answer always has addresses of both books
  const [home] = mallAddressesOf(member)
  // An express order shows its own address. A subscription has none in this book, so the member's
  // first one stands in, and an order that is collected gets none.
  const parcelTo = mallAddress ?? (address && home)
  return {
    ...money,
    integral: points,
    mixedPaymentMoney: byApp(member, body, money.realTotalMoney),
    consumeType: isBalanceOnly(lines) ? 1 : 0,
    phone: member.mobile,
    shopName: mallAddress || !store ? 'BrenvoLarkmoor总店' : store.storeName,
    mallAddress: parcelTo && { ...parcelTo, business: `${parcelTo.province}${parcelTo.city}${parcelTo.district}` },
    address: address ?? (mallAddress && addressesOf(member)[0]),
    orderGoodsDTOList: lines.map(line => previewLine(line, member)),
  }
})

/** 1: by a payment app, 2: from the balance. */
post<typeof mallApi.orderAmountCalculation>('/corvel/mallOrder/amountCalculation', ({ member, body }) =>
  (member.balance ?? 0) >= priceOrder(member, body).realTotalMoney ? 2 : 1)

/**
 * Tomorrow up to the seventh day from now. The offer and the check of an order both use it, so
 * they agree as long as the date doesn't change in between.
 */
const pickUpDays = () => Array.from({ length: 7 }, (_, index) => chainTime(clock.now()).add(index + 1, 'day'))

/** The days on which goods can be collected in a store. */
get<typeof mallApi.orderGetDeliveryTime>('/corvel/mallOrder/getDeliveryTime', ({ body }) => {
  const store = findStore(body.storeCode) ?? stores[0]!
  const days = pickUpDays()
  // Seven days can lie in two months: on 28 January the list has three days under January and four
  // under February.
  const months = [...new Set(days.map(day => day.format('YYYY-MM')))]
  // Without a usable position the distance isn't a number, and 0 is sent instead.
  return {
    storeDistanceDTO: { storeName: store.storeName, distance: Math.round(metresTo(store, body)) || 0 },
    mallDeliveryTimeDTOList: months.map(monthStr => ({
      monthStr,
      deliveryTimeList: days.filter(day => day.format('YYYY-MM') === monthStr).map(day => ({ dateName: `周${'日一二三四五六'[day.day()]}`, date: day.format('DD') })),
    })),
  }
})

/** Checks the day of an order: the first day of a subscription, or one of the offered days; none for express and packs of coupons. */
function checkDay({ deliveryTime }: any, plan: Plan | undefined, isSent: boolean) {
  // A subscription has a single valid day, the first of its plan.
  const days = plan ? [plan.days[0]!.time] : pickUpDays().map(day => day.format('YYYY-MM-DD'))
  // By express any day at all is refused, unless the order belongs to a subscription. Otherwise
  // the text must match in full, with 00:00:00 as its time.
  if (isSent && !plan ? deliveryTime : !days.some(day => deliveryTime === `${day} 00:00:00`)) refuse(500, '提货日期有误，请重新选择')
}

/** Checks and prices an order, without placing it. */
function make(member: Member, body: any) {
  // Only orders with `mall` count here, so an unpaid recharge doesn't block a new order by itself.
  const waiting = ordersOf(member).find(({ orderStatus, mall }) => orderStatus === 0 && mall)
  if (waiting) refuse(9002, '您有一笔未支付的订单，请先处理', waiting.orderNo)
  const priced = priceOrder(member, body)
  // The sent amount is only compared and never used, so a price that changed since the preview has
  // to be confirmed again.
  if (Number(body.realTotalMoney) !== priced.realTotalMoney) refuse(500, '订单金额有变动，请重新确认')
  if (priced.points > member.points) refuse(500, '积分不足')
  // Unlike the preview, an order needs a store, so an unknown one falls back to the first.
  const { mallAddress, address, store = findStore(body.shopCode) ?? stores[0]! } = destinationOf(member, body, '请选择收货地址')
  const plan = planToOrder(member, body, priced.lines)
  const receiver = mallAddress ?? address
  // Undefined means that the field must not be sent, such as a mallAddressId on an order that is
  // collected.
  demand(body, {
    platform: 'kvo-plus',
    mobile: member.mobile,
    integral: priced.points,
    integralFlag: priced.points ? 1 : 0,
    mallAddressId: plan ? undefined : mallAddress?.id,
    addressId: plan && address?.id,
  })
  // If all lines are packs of coupons there is nothing to collect or send, so neither day nor
  // store is checked. One other line is enough to need both.
  if (!priced.lines.every(({ goods }) => goods.pack)) {
    checkDay(body, plan, !!mallAddress)
    if (!mallAddress) demand(body, { shopName: store.storeName })
  }
  // With an address it is the store that delivers there, otherwise the store of the first day.
  if (plan) demand(body, { shopCode: (address ? store : plan.days[0]!.store).storeShortCode })
  // Not stored yet, so a caller can still refuse without having to undo anything. `mall` is set on
  // every order made here and is what marks it as waiting above. The points of a line are those of
  // a piece times its quantity, while `mall.integral` is the sum for the order.
  const order = newOrder(member, store, {
    orderNo: newNumber('sc'),
    orderType: isDelivery(body) ? 3 : 1,
    payType: payTypeOf(body, priced),
    deliveryTime: body.deliveryTime,
    mobile: body.addressMobile || member.mobile,
    orderRemarks: body.orderRemarks,
    ...(receiver && addressOnOrder(receiver)),
    realTotalMoney: priced.realTotalMoney,
    discountAmount: priced.discountAmount + priced.memberDiscountAmount,
    couponFee: priced.couponFee,
    couponBillNoList: body.couponBillNoList,
    giftCardAmount: priced.giftCardAmount,
    byApp: byApp(member, body, priced.realTotalMoney) || undefined,
    deliverMoney: priced.deliverMoney,
    kvoOrderGoodsList: priced.lines.map(({ goods, variant, quantity, unit, points }) => ({
      goodsName: goods.goodsName,
      goodsImgUrl: picture(variant.picture),
      price: variant.price,
      activityPrice: unit,
      quantity,
      specGroupItemName: variant.names.join('|'),
      skuCode: variant.code,
      goodsType: goods.pack ? 2 : 1,
      integral: points * quantity || undefined,
    })),
    mall: {
      integral: priced.points,
      zqgOrderNo: plan?.orderNo,
      ...(body.clubTogetherId && { clubTogetherId: body.clubTogetherId, clubGroupId: body.clubGroupId, ladderId: body.ladderId }),
    },
  })
  return { order, plan, address, ...priced }
}

/** Places an order and takes goods, points and coupon for it; they are returned if it is closed. */
function place(member: Member, { order, plan, address, lines, points }: ReturnType<typeof make>): Order {
  addOrder(order)
  if (plan) bindPlan(plan, order.store, address)
  // Keeps exactly the lines that are taken next, so that closing the order gives back the same
  // quantities.
  held.lines.set(order.orderNo, { member, lines })
  for (const { goods, variant, quantity } of lines) take(goods, variant, quantity, member)
  // Booked as a negative amount; an order without points gets no entry.
  if (points) book(member, 'points', -points, 'exchange', order)
  return order
}

/** Closes an unpaid recharge whose order was closed or paid in another way. */
function dropRecharge({ orderNo }: Order): void {
  // Only an unpaid recharge is closed; one that was paid stays as it is.
  const recharge = allOrders().find(({ productOrderNo, orderStatus }) => productOrderNo === orderNo && orderStatus === 0)
  if (recharge) closeOrder(recharge)
}
on('orderClosed', dropRecharge)
// Once the order is paid, the recharge has nothing left to pay for.
on('orderPaid', dropRecharge)

on('orderClosed', ({ orderNo }) => {
  // Recharges and other orders without an entry end up with an empty list, so nothing happens for
  // them.
  const { member, lines = [] } = held.lines.get(orderNo) ?? {}
  // Removed first, so that a second event for the same order can't give the goods back twice.
  held.lines.delete(orderNo)
  for (const { goods, variant, quantity } of lines) take(goods, variant, -quantity, member!)
})

post<typeof mallApi.orderCreate>('/corvel/mallOrder/v2/create', ({ member, body }) => {
  const wanted = make(member, body)
  const { payType, byApp, realTotalMoney } = wanted.order
  // An order that costs no money passes, since then there is nothing to take from the balance.
  if (realTotalMoney && payType !== PayType.balance && isBalanceOnly(wanted.lines)) refuse(500, '本单优惠仅限余额支付使用')
  // As the only way to pay, the card must cover everything: with 4900 due and 3000 on the card,
  // 1900 would be left and the order is refused.
  if (payType === PayType.friendshipCard && byApp) refuse(500, '联谊卡余额不足')
  if (payType === PayType.balance && realTotalMoney > (member.balance ?? 0)) refuse(500, '余额不足，请选择其他支付方式')
  // Placing comes after all checks, because it takes stock and points at once.
  return startPayment(member, body, place(member, wanted))
})

/** Recharges the balance and pays the order from it; creates both orders at once. */
post<typeof mallApi.rechargeAndUseBalanceToOrder>('/corvel/mallOrder/rechargeAndUseBalanceToOrder', ({ member, body: { orderRequest, rechargeRequest } }) => {
  const wanted = make(member, orderRequest)
  // Can refuse the amount, so it has to run before the order is placed.
  const amount = rechargeFor(member, wanted.order, orderRequest, rechargeRequest)
  const order = place(member, wanted)
  awaitPayment(order)
  // Starts as a copy of the order and replaces what doesn't apply to a recharge. Without `mall` it
  // isn't taken for a waiting order of the mall, and productOrderNo is the link by which
  // dropRecharge finds it.
  const recharge = addOrder({
    ...order,
    mall: undefined,
    couponBillNoList: [],
    orderNo: newNumber('cz'),
    productOrderNo: order.orderNo,
    orderType: 1,
    payType: Number(rechargeRequest.payType),
    realTotalMoney: amount,
    discountAmount: 0,
    kvoOrderGoodsList: rechargeLines(amount),
    then: () => {
      // The order may have been closed or paid in the meantime, and then the recharged money
      // simply stays in the balance.
      if (order.orderStatus === 0) payAfterRecharge(member, order)
      return order
    },
  })
  awaitPayment(recharge)
  // The app pays the recharge only; the order follows from the balance.
  return payParams(recharge)
})
