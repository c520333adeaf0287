/*
 * Prices store orders, creates them and starts their payment, with amounts in fen. The preview,
 * the coupon query and the choice of payment all go through the same pricing, and make runs it
 * again before it builds an order, so amounts in a request are only compared. An order is built
 * and checked first, then stored, then paid. An order paid through a recharge is built at once but
 * stored only when the recharge's `then` runs.
 */
import type * as api from '../../src/api'
import type { OrderPreview, OrderPreviewLine, OrderPreviewPart, PayParams } from '../../src/api/records/order'
import type * as storeApi from '../../src/api/store'
import type { Cart, OrderLine, SetMealPart } from '../../src/features/cart'
import type { Member } from '../accounts'
import type { Store } from '../stores/data'
import type { Basket } from '../wallet/checkout'
import type { Order } from './order'
import { chainTime } from '../../src/common/date'
import { toFen, yuanText } from '../../src/common/money'
import { orderLines, totals } from '../../src/features/cart'
import { isWithin } from '../../src/features/store/openHours'
import { addressOf } from '../accounts/addresses'
import { open, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { makeCollage, priceCollage } from '../collage/ordering'
import { demand } from '../demand'
import { book, HIGHEST_BALANCE } from '../ledger'
import { priceOrder } from '../mall/pricing'
import { findGoods, skusOf } from '../menu'
import { cartOf } from '../menu/pricing'
import { findStore, metresTo } from '../stores/data'
import { cardBalance, payFromCard } from '../wallet/cards'
import { couponFee, couponOffer, giftCardShare, refuseSeveral } from '../wallet/checkout'
import { giveBack, keepFor } from '../wallet/coupons'
import { friendshipCardOf } from '../wallet/friendshipCards'
import { giftCardFor } from '../wallet/giftCards'
import { addOrder, awaitPayment, isPurchaseOfValue, newNumber, newOrder, ordersOf, paid, rechargeLines } from './order'
import { payParams } from './payment'
import { friendshipCardTypes, PayType, withGiftCard } from './payTypes'

const PACKING = 100

interface Priced { store: Store, cart: Cart, basket: Basket, preview: OrderPreview }

function deliveryFee(store: Store, payable: number): number {
  // The store's amounts are converted to fen first. With a fee of 600, a threshold of 3000 and a
  // reduction of 400, goods for 3200 leave a fee of 200. A reduction above the fee gives 0.
  const less = payable >= toFen(store.freeDeliveryPrice) ? toFen(store.freeDeliveryAmount) : 0
  return Math.max(0, toFen(store.deliveryAmount) - less)
}

/** Prices an order from its goods, coupons and cards; prices in the request are ignored. */
function price(member: Member | undefined, body: any): Priced {
  const { shopCode, preGoodsBOList = [], orderType, couponBillNoList, uniqueId } = body
  const store = findStore(shopCode) ?? refuse(500, '门店不存在')
  demand(body, { shopCode: store.storeShortCode })
  if (!preGoodsBOList.length) refuse(500, '请先选择商品')
  refuseSeveral(body)
  const cart = cartOf(preGoodsBOList, store)
  const { payable, regular } = totals(cart)
  const delivery = Number(orderType) === 3
  // The threshold is compared with the goods after activity discounts but before coupons, so using
  // a coupon can't bring the delivery fee back.
  const deliverMoney = delivery ? deliveryFee(store, payable) : 0
  const packingMoney = delivery ? PACKING : 0
  // Gifts are left out, so the coupon calculation gets only the lines that are sold.
  const pieces = orderLines(cart).filter(line => !('giftGoods' in line)).map(({ name, price }) => ({ name, price: toFen(price) }))
  const basket: Basket = { scenario: delivery ? 1 : 0, goods: payable, pieces, freight: deliverMoney }
  const saved = couponFee(member, couponBillNoList, basket)
  // Coupons come off before the gift card's share is worked out. Goods for 3000, delivery 200,
  // packing 100 and a coupon of 500 leave 2800 due; a gift card share of 1000 then leaves 1800 as
  // realTotalMoney.
  const due = payable + deliverMoney + packingMoney - saved
  const giftCardAmount = giftCardShare(member, body, due)
  // One goods that can only be paid from the balance makes the whole order balance-only.
  const balanceOnly = Object.values(cart).some(({ consumeType }) => Number(consumeType) === 1)
  // totalMoney is the regular price of the goods without fees, while realTotalMoney is what
  // remains to pay. With a friendship card, mixedPaymentMoney is the part the card can't cover:
  // 2800 due and 2000 on the card give 800, and a sufficient card gives 0.
  return { store, cart, basket, preview: {
    couponFee: saved,
    discountAmount: regular - payable,
    giftCardAmount,
    deliverMoney,
    packingMoney,
    consumeType: balanceOnly ? 1 : 0,
    totalMoney: regular,
    realTotalMoney: due - giftCardAmount,
    phone: member?.mobile,
    ...uniqueId && {
      mixedPaymentMoney: Math.max(0, due - cardBalance(friendshipCard(member, uniqueId))),
      paymentList: (balanceOnly ? [PayType.friendshipCard] : friendshipCardTypes).map(payId => ({ payId })),
    },
    orderGoodsDTOList: orderLines(cart).map(previewLine),
  } }
}

/**
 * Looks up the card for pricing as well as for payment, so a guest or a card frozen for online use
 * is already refused in the preview. Other values of `frozen` pass here.
 */
export function friendshipCard(member: Member | undefined, uniqueId: unknown) {
  const card = friendshipCardOf(member ?? refuse(500, '请先登录'), uniqueId)
  return card.frozen === 'online' ? refuse(500, '该卡已冻结，暂不能线上使用') : card
}

/**
 * Splitting an empty string gives one empty name; the filter turns that into an empty list.
 */
const partsIn = (names = '') => names.split('|').filter(Boolean)
const previewPart = ({ goodsName = '', specGroupItemName, goodsAttributeValueName }: SetMealPart): OrderPreviewPart => ({
  goodsName,
  specGroupItemList: partsIn(specGroupItemName).map(itemValue => ({ itemValue })),
  goodsAttributeValueList: partsIn(goodsAttributeValueName).map(attributeValue => ({ attributeValue })),
})

/** The chosen options of a line or part, as orders have them. */
const recordedChoice = ({ specGroupItemList = [], goodsAttributeValueList = [] }: OrderPreviewPart) => ({
  specGroupItemName: specGroupItemList.map(({ itemValue }) => itemValue).join('|'),
  attributeName: goodsAttributeValueList.map(({ attributeValue }) => attributeValue).join('|'),
})

/**
 * Rebuilds the choices from the description: the text before the first slash becomes the spec and
 * the others become attributes, so 大杯/少冰/三分糖 gives one spec and two attributes. `price` is the
 * regular price; the price actually charged goes into activityPrice, which only gifts and lines
 * with an activity have.
 */
function previewLine(line: OrderLine): OrderPreviewLine {
  const gift = 'giftGoods' in line
  const [size = '', ...rest] = line.desc.split('/')
  return {
    goodsType: gift ? 9 : Number(line.groupType ?? 0),
    goodsName: line.name,
    picUrl: line.pic,
    price: toFen(line.oldPrice),
    activityPrice: !gift && !line.activityId ? undefined : toFen(line.price),
    quantity: line.quantity,
    activityId: Number(line.activityId) || undefined,
    giftGoods: gift ? 1 : 0,
    groupType: line.groupType,
    skuCode: String(line.goodsId),
    specGroupItemList: size ? [{ itemValue: size }] : [],
    goodsAttributeValueList: rest.map(attributeValue => ({ attributeValue })),
    goodsGroupDTOList: 'preGoodsGroupBOList' in line ? line.preGoodsGroupBOList?.map(previewPart) : undefined,
    marketTimeLimitDiscountVo: 'marketTimeLimitDiscountList' in line ? line.marketTimeLimitDiscountList ?? [] : [],
    marketFullMinusActivityVo: 'marketFullMinusActivityList' in line ? line.marketFullMinusActivityList ?? [] : [],
  }
}

/** The price of an order, which may be for a group. */
const previewOf = (member: Member | undefined, body: any) => priceCollage(member, body) ?? price(member, body).preview

// A group order is priced by priceCollage; the normal pricing runs only when that returns null or
// undefined.
open.post<typeof storeApi.getOrderInfo>('/corvel/order/preCreate', ({ member, body }) => previewOf(member, body))

post<typeof storeApi.getCouponQueryWithUnavailable>('/corvel/coupon/couponQueryWithUnavailable', ({ member, body }) => {
  const { foodPreCreateBO, mallFoodPreCreateBO: mall } = body
  const order = mall ?? foodPreCreateBO
  // The order is priced without its chosen coupons and gift card, because the question is which
  // coupons suit the bare basket. Only the basket is used from the result.
  const { basket } = (mall ? priceOrder : price)(member, { ...order, couponBillNoList: [], giftCardId: undefined })
  const { freight } = basket
  // yuan
  demand(body, { orderType: order.orderType, shopCode: order.shopCode, isFreight: freight ? 1 : 0, freight: freight && yuanText(freight) })
  return couponOffer(member, basket)
})

/** 1: by a payment app, 2: from the balance. */
open.post<typeof api.amountCalculation>('/corvel/order/amountCalculation', ({ member, body }) => {
  const { preview } = price(member, body)
  // A guest counts as having no balance, so gets 2 only for a balance-only order or when nothing
  // is left to pay.
  return preview.consumeType || (member?.balance ?? 0) >= preview.realTotalMoney ? 2 : 1
})

/** The SKUs that an order takes from the store, with gifts and parts of set meals. */
function takesOf(cart: Cart, store: Store): Order['takes'] {
  // Without specs the first variant is taken. Otherwise the ids must be in the order of the goods'
  // spec groups, since they are compared as one joined string. Unknown goods or combinations give
  // undefined and are left out of the list.
  const sku = (goodsId: number, specs: string[] = []) => {
    const one = findGoods(goodsId)
    return one && skusOf(one, store).find(({ specGroupItem }) => !specs.length || specGroupItem === specs.join(','))?.id
  }
  return orderLines(cart).flatMap(line => {
    // A set meal is replaced by its parts, because the meal has no SKU of its own. Three meals
    // with 2 pieces of a part take 6 pieces; a plain line counts as one part with quantity 1.
    const parts
      = 'preGoodsGroupBOList' in line && line.preGoodsGroupBOList
        ? line.preGoodsGroupBOList
        : [{ goodsId: line.goodsId, specGroupItemId: line.specGroupItemId, quantity: 1 }]
    return parts.flatMap(part => {
      const id = sku(part.goodsId, part.specGroupItemId)
      return id ? [{ sku: id, pieces: part.quantity * line.quantity }] : []
    })
  })
}

function checkWanted(store: Store, body: any) {
  const wanted = chainTime(body.deliveryTime).valueOf()
  const delivery = Number(body.orderType) === 3
  const hours = delivery ? store.deliveryTime : store.openTime
  // the opening time itself can be chosen; an order for "as soon as possible" may be ready after closing time
  const served = isWithin(hours, wanted + 1000) || (Number(body.preCreateOrder) === 0 && isWithin(hours, clock.now()))
  // Both the hours and the store's switch for the service must allow the order, so a store that is
  // switched off refuses even within its hours.
  if (!served || Number(delivery ? store.isSupportDelivery : store.isBusiness) !== 1) {
    refuse(500, delivery ? '门店暂不支持该时间段配送,下次再来吧' : '门店已经打烊了,下次再来吧')
  }
  // Up to two minutes in the past are accepted, so a time chosen just before submitting doesn't
  // fail.
  if (wanted < clock.now() - 120000) refuse(500, '可选时间范围变化,请重新选择')
  // minutes until an order without booking is ready; deliveries by the store's own couriers can take any time
  const soon = { 1: 10, 3: Number(store.deliveryType) === 1 ? 60 : undefined }[Number(body.orderType)]
  // For orderType 1 at 12:00, a wanted time of 12:11 is beyond the 10 minutes and counts as a
  // booking. Where `soon` is undefined, as for orderType 2, this step is skipped.
  if (soon && wanted > clock.now() + soon * 60000) demand(body, { preCreateOrder: 1 })
  if (Number(body.orderType) === 1 && !/^1\d{10}$/.test(body.mobile)) refuse(500, '手机号格式不正确,请重新输入')
}

/**
 * Builds a complete order without storing it; the caller passes it to addOrder once its own checks
 * are done. A refusal in here therefore leaves no order behind.
 */
function make(member: Member | undefined, body: any): Order {
  const { store, cart, preview } = price(member, body)
  checkWanted(store, body)
  // The amount in the request only proves which total the customer saw. If prices, fees or
  // discounts changed since the preview, the customer has to confirm again.
  if (Number(body.realTotalMoney) !== preview.realTotalMoney) refuse(500, '订单金额有变动，请重新确认')
  const delivery = Number(body.orderType) === 3
  // A guest has no stored addresses, so a delivery without a member is refused in the next step.
  const address = delivery ? member && addressOf(member, body.addressId) : undefined
  if (delivery && !address) refuse(500, '请先选择收货地址')
  if (address && metresTo(store, address) > store.radius) refuse(500, '收货地址超出门店配送范围')
  demand(body, {
    orderSource: '1',
    platform: 'kvo-plus',
    shopName: store.storeName,
    preCreateBoList: body.preGoodsBOList,
    deliverType: Number(body.orderType) === 2 ? '0' : '1',
    deliverMoney: preview.deliverMoney,
    addressId: address?.id,
  })
  // The record is filled from the fresh preview, not from the request's prices. byApp is set only
  // if a friendship card leaves a remainder: a mixedPaymentMoney of 0 becomes undefined, which
  // later code reads as fully covered.
  return newOrder(member, store, {
    takes: takesOf(cart, store),
    address,
    orderType: Number(body.orderType),
    orderDeliverType: delivery ? (Number(store.deliveryType) === 1 ? 1 : 2) : undefined,
    payType: payTypeOf(body, preview),
    deliveryTime: body.deliveryTime,
    mobile: body.mobile,
    orderRemarks: body.orderRemarks,
    ...(address && {
      addressProvince: address.province,
      addressBusiness: address.business,
      addressEstate: address.estate,
      addressAddress: address.address,
      addressName: address.name,
      addressMobile: address.mobile,
    }),
    realTotalMoney: preview.realTotalMoney,
    discountAmount: preview.discountAmount,
    couponFee: preview.couponFee,
    couponBillNoList: body.couponBillNoList,
    giftCardAmount: preview.giftCardAmount,
    byApp: preview.mixedPaymentMoney || undefined,
    packingMoney: preview.packingMoney,
    deliverMoney: preview.deliverMoney,
    kvoOrderGoodsList: preview.orderGoodsDTOList!.map(line => ({
      goodsName: line.goodsName,
      goodsImgUrl: line.picUrl,
      price: line.price,
      activityPrice: line.activityPrice,
      quantity: line.quantity,
      ...recordedChoice(line),
      groupType: line.groupType,
      kvoOrderGoodsList: line.goodsGroupDTOList?.map(part => ({ goodsName: part.goodsName, ...recordedChoice(part) })),
      skuCode: line.skuCode === '10' ? '' : line.skuCode,
    })),
  })
}

/** Refuses a second unpaid order, so that nothing is ordered twice. Cards and packs don't count, nor a recharge that pays no order. */
function refuseSecond(member: Member | undefined) {
  // `then` marks a recharge that an order is waiting for, so that one counts as an unpaid order.
  // Guests are not checked, as there is no member whose orders could be searched.
  const waiting = member && ordersOf(member).find(order => order.orderStatus === 0 && !order.mall && (!isPurchaseOfValue(order) || order.then))
  if (waiting) refuse(9002, '您有一笔未支付的订单，请先处理', waiting.orderNo)
}

function requireBalance(member: Member | undefined, { realTotalMoney }: Order): Member {
  // A balance equal to the amount is enough. Returning the member lets callers go on with a value
  // that is surely defined.
  return member && (member.balance ?? 0) >= realTotalMoney ? member : refuse(500, '余额不足，请选择其他支付方式')
}

export function payFromBalance(member: Member | undefined, order: Order): void {
  // The balance is checked again right before booking, since callers such as payAgain come here
  // without a check of their own. The order is marked as paid only after the booking.
  book(requireBalance(member, order), 'balance', -order.realTotalMoney, 'order', order)
  paid(order)
}

/** Places an order: it is paid from the balance at once, or waits for a payment app. */
export function placeToPay(member: Member, order: Order): PayParams {
  const fromBalance = order.payType === PayType.balance
  // Checked before addOrder, so that too low a balance doesn't leave an unpaid order that blocks
  // the next one.
  if (fromBalance) requireBalance(member, order)
  addOrder(order)
  if (fromBalance) payFromBalance(member, order)
  else awaitPayment(order)
  return payParams(order)
}

/** Pays an order from the balance after its recharge. If the balance was used meanwhile, the order stays unpaid. */
export function payAfterRecharge(member: Member, order: Order): void {
  // A balance that is too low is no error here, because the recharge itself has succeeded. payType
  // changes to the balance only when the payment really happens.
  if ((member.balance ?? 0) >= order.realTotalMoney) payFromBalance(member, Object.assign(order, { payType: PayType.balance }))
}

/** The `payType` of the whole order, which also says whether a gift card pays a part. */
export function payTypeOf(sent: any, { realTotalMoney, giftCardAmount }: { realTotalMoney: number, giftCardAmount: number }): number {
  const { giftCardId, uniqueId } = sent
  const payType = Number(sent.payType)
  // The payment types for friendship cards and the card's uniqueId must come together; either one
  // alone is refused.
  if (friendshipCardTypes.includes(payType) !== !!uniqueId) refuse(500, '支付方式与联谊卡不符')
  // If the gift card covers everything, realTotalMoney is 0 and the list holds only the gift card.
  // With 1800 left after a share of 1000, it holds the gift card and the sent type.
  demand(sent, { giftCardAmount, payTypeList: giftCardId ? [String(PayType.giftCard), sent.payType].slice(0, realTotalMoney ? 2 : 1) : [sent.payType] })
  if (!giftCardId) return payType
  // A remainder needs a type that can be combined with a gift card; if withGiftCard has none for
  // the sent type, the order is refused.
  return realTotalMoney ? withGiftCard(payType) ?? refuse(500, '礼品卡余额不足，请选择其他方式支付剩余金额') : PayType.giftCard
}

/** Starts the payment of a placed order: first a card pays its part, then the balance, or the order waits for a payment app. */
export function startPayment(member: Member | undefined, { giftCardId, uniqueId }: any, order: Order): PayParams {
  const { payType, realTotalMoney } = order
  if (giftCardId) payFromCard(giftCardFor(member!, giftCardId), order, order.giftCardAmount)
  // The card pays everything but the part left for the app: 2800 with byApp 800 takes 2000 from
  // the card.
  if (uniqueId) payFromCard(friendshipCard(member, uniqueId), order, realTotalMoney - (order.byApp ?? 0))
  // With nothing left to pay, or all of it taken from the friendship card, the order is finished
  // at once. This comes first so that a zero amount is neither booked on the balance nor left
  // waiting.
  if (!realTotalMoney || payType === PayType.friendshipCard) paid(order)
  else if (payType === PayType.balance) payFromBalance(member, order)
  else awaitPayment(order)
  return payParams(order)
}

open.post<typeof storeApi.createOrder>('/corvel/order/create', ({ member, expired, body }) => {
  // otherwise it would become a guest's order, which the member can't find
  if (expired) refuse(401, '登录已过期，请重新登录')
  refuseSecond(member)
  const order = makeCollage(member, body) ?? make(member, body)
  const { payType, realTotalMoney } = order
  // An order doesn't record that it is balance-only, so the request is priced once more to find
  // out. Orders with nothing left to pay are exempt.
  if (realTotalMoney && previewOf(member, body).consumeType && ![PayType.balance, PayType.friendshipCard].includes(payType)) refuse(500, '本单优惠仅限余额支付使用')
  if (payType === PayType.friendshipCard && order.byApp) refuse(500, '联谊卡余额不足')
  if (payType === PayType.balance && realTotalMoney) requireBalance(member, order)
  // The checks above come before addOrder, since a refusal after it would leave a stored order
  // unpaid. startPayment expects an order that is already placed.
  return startPayment(member, body, addOrder(order))
})

/** fen to recharge for an order: the smallest multiple of 10 yuan that is enough. */
export function rechargeFor(member: Member, { realTotalMoney }: Order, { payType, couponBillNoList }: any, recharge: any): number {
  const balance = member.balance ?? 0
  const amount = Number(recharge.price)
  // Reaching the highest balance exactly is refused too, not only exceeding it.
  if (balance + amount >= HIGHEST_BALANCE) refuse(500, '可得的余额不能大于900')
  // An order of 2350 with a balance of 600 lacks 1750, which is rounded up to 2000. Any other
  // amount is refused, even a larger one.
  if (amount !== Math.ceil((realTotalMoney - balance) / 1000) * 1000) refuse(500, '充值金额有变动，请重新确认')
  demand(recharge, { orderSource: 3, payType, payTypeList: [payType], couponBillNoList })
  return amount
}

post<typeof storeApi.submitOrder>('/corvel/order/rechargeAndUseBalanceToOrder', ({ member, body: { orderRequest, rechargeRequest } }) => {
  refuseSecond(member)
  // This order is not stored yet; it is kept in the closure below until the recharge is paid.
  const wanted = make(member, orderRequest)
  const amount = rechargeFor(member, wanted, orderRequest, rechargeRequest)
  // The recharge copies the wanted order, so it shares its store and holds its coupons meanwhile.
  // `takes` is emptied because a recharge needs no goods from the store, and the amounts are
  // replaced by its own.
  const recharge = addOrder({
    ...wanted,
    orderNo: newNumber('cz'),
    orderType: 1,
    payType: Number(rechargeRequest.payType),
    takes: [],
    realTotalMoney: amount,
    discountAmount: 0,
    couponFee: 0,
    kvoOrderGoodsList: rechargeLines(amount),
    then: () => {
      // moves the coupon from the recharge to the order
      giveBack(recharge)
      // The order gets a new creation time, as the payment may come long after the request. It is
      // stored without coupons first and gets them only after the recharge has released them.
      const order = addOrder({ ...wanted, couponBillNoList: [], createTime: clock.text() })
      order.couponBillNoList = wanted.couponBillNoList
      keepFor(order, wanted.couponBillNoList)
      // Waiting starts before the attempt to pay, so an order that the balance no longer covers
      // stays behind as a normal unpaid one.
      awaitPayment(order)
      payAfterRecharge(member, order)
      return order
    },
  })
  awaitPayment(recharge)
  return payParams(recharge)
})
