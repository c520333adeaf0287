import type { OrderGoodsLine } from '../../src/api/records/order'
import type { Member, Order } from '../records'
import type { Store } from '../stores/data'
import { memberById } from '../accounts'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { happened } from '../events'
import { takeStock } from '../menu'
import { state } from '../state'
import { useCoupon } from '../wallet/coupons'

export type { Order }

/** ms until a payment is known to the order */
const PAYMENT_KNOWN = 1500
/** ms until an unpaid order is closed */
const UNPAID_CLOSES = 900000

const RETURNED = '款项已原路退回'

export type State = Partial<Pick<Order, 'orderStatus' | 'deliverStatus' | 'orderCount' | 'cupCount'>>

const book = state(() => ({
  orders: [] as Order[],
  count: 0,
  pickUps: 0,
  /** numbers of orders that were paid with a payment app */
  charged: new Set<string | undefined>(),
}))

export const allOrders = (): Order[] => book.orders
export const ordersOf = (member: Member): Order[] => book.orders.filter(({ memberId }) => memberId === member.id)

export const findOrder = (orderNo: unknown): Order | undefined => book.orders.find(one => one.orderNo === String(orderNo))

/** An order that this member may see. A guest's order can be seen by everybody who knows its number. */
export function orderOf(member: Member | undefined, orderNo: unknown): Order {
  const order = findOrder(orderNo)
  if (order?.memberId !== undefined && !member) refuse(4404, '请先登录')
  return order && (order.memberId === undefined || order.memberId === member?.id) ? order : refuse(500, '订单不存在')
}

/** The id by which some requests name an order. */
export const idOf = ({ orderNo }: Pick<Order, 'orderNo'>): number => Number(orderNo.slice(-6))

export const newNumber = (kind = 'mm'): string => `${kind}${clock.text().replace(/\D/g, '')}${String(++book.count).padStart(4, '0')}`

/** The common fields of a new, unpaid order. */
export const newOrder = (member: Member | undefined, store: Store, more: Partial<Order> & Pick<Order, 'orderType' | 'payType' | 'realTotalMoney'>): Order => ({
  memberId: member?.id,
  store,
  takes: [],
  orderNo: more.orderNo ?? newNumber(),
  orderStatus: 0,
  createTime: clock.text(),
  shopName: store.storeName,
  shopCode: store.storeShortCode,
  storeTel: store.storeTel,
  mobile: member?.mobile,
  kvoOrderGoodsList: [],
  detailGroupDTOList: [],
  ...more,
})

/** Adds an order and takes goods and coupons for it, which are returned when it is closed. */
export function addOrder(order: Order): Order {
  const member = memberById(order.memberId)
  for (const billNo of order.couponBillNoList ?? []) useCoupon(member ?? refuse(500, '请先登录'), billNo, order.orderNo)
  for (const { sku, pieces } of order.takes) takeStock(order.store, sku, pieces)
  book.orders.unshift(order)
  return order
}

const isDelivery = (order: Order) => Number(order.orderType) === 3
const byRider = (order: Order) => !order.mall && isDelivery(order) && order.orderDeliverType === 1
/** The line of an order that recharges the balance. */
export const rechargeLines = (fen: number): OrderGoodsLine[] => [
  { goodsName: '余额充值', goodsImgUrl: '/pictures/coins.svg', price: fen, quantity: 1, skuCode: '10' },
]
export const isRecharge = ({ kvoOrderGoodsList: [first] }: Order) => first?.skuCode === '10'
/** Whether an order is a recharge, card or pack, and not food or goods. */
export const isPurchaseOfValue = (order: Order): boolean => order.orderType >= 4 || isRecharge(order)
/** Whether an order was closed, cancelled or refunded; mall orders have other states. */
export const isClosed = (order: Order): boolean => (order.mall ? [-2, -1, 6] : [-1, 5]).includes(order.orderStatus)

/** The rider's state for each state of an order. */
const riderIn: Record<number, number> = { 2: 1, 4: 6, 6: 5, 7: 6 }

/** Sets the state of an order, with all its effects. It doesn't change by itself afterwards, unless `follow` is called. */
export function enter(order: Order, state: State): void {
  const { orderStatus: before } = order
  const wasClosed = isClosed(order)
  Object.assign(order, state, { course: undefined })
  if (order.orderStatus === before) return

  if (byRider(order)) order.deliverStatus = state.deliverStatus ?? riderIn[order.orderStatus]
  if (order.mall) order.mall = { ...order.mall, oldStatus: before }
  if (before === 0 && !isClosed(order)) {
    order.payTime = clock.text()
    happened('orderPaid', order)
  }
  if (!order.mall && [2, 3, 4, 6, 7].includes(order.orderStatus)) order.pickUpNumber ??= String(101 + book.pickUps++)
  if (order.orderStatus === 4) happened('orderCompleted', order)
  if (isClosed(order) && !wasClosed) {
    order.textTip ??= before === 0 && !book.charged.has(order.orderNo) ? '订单未支付，已为您关闭' : RETURNED
    for (const { sku, pieces } of order.takes) takeStock(order.store, sku, -pieces)
    happened('orderClosed', order)
  }
}

/** Later states of an order, each with the ms until then. */
type Course = [ms: number, state: State][]

const collected: Course = [
  [6000, { orderStatus: 2, orderCount: 2, cupCount: 3 }],
  [7000, { orderCount: 1, cupCount: 1 }],
  [7000, { orderStatus: 3, orderCount: 0, cupCount: 0 }],
]
const broughtByStore: Course = [[6000, { orderStatus: 2 }], [14000, { orderStatus: 6 }], [28000, { orderStatus: 7 }]]
const broughtByRider: Course = [
  [6000, { orderStatus: 2 }],
  [6000, { deliverStatus: 3 }],
  [20000, { deliverStatus: 4 }],
  [8000, { orderStatus: 6 }],
  [40000, { orderStatus: 7 }],
]

/** Changes the state of an order by itself, until somebody else changes it. */
function follow(order: Order, [next, ...rest]: Course): void {
  if (!next) return
  const [ms, state] = next
  const course = order.course = { since: clock.now(), until: clock.now() + ms }
  clock.after(ms, () => {
    if (order.course !== course) return
    enter(order, state)
    follow(order, rest)
  })
}

/** Closes the order if it isn't paid in time. */
export const awaitPayment = (order: Order): void => follow(order, [[UNPAID_CLOSES, { orderStatus: -1 }]])

export function closeOrder(order: Order): void {
  if (order.orderStatus !== 0) refuse(500, '订单状态已变化，请刷新后重试')
  enter(order, { orderStatus: -1 })
}

/** The order was paid. Like with a real payment service, the order knows it a moment later; if it was closed before, the money is refunded. */
export function pay(order: Order): void {
  book.charged.add(order.orderNo).add(order.productOrderNo)
  order.tradeNo = `42${clock.now()}${order.orderNo.slice(-6)}`
  for (const one of [order, findOrder(order.productOrderNo)]) {
    if (one && isClosed(one)) one.textTip = RETURNED
  }
  clock.after(PAYMENT_KNOWN, () => {
    if (order.orderStatus === 0) paid(order)
  })
}

/** The state after the payment: coupon packs and gift cards are complete, a group still needs members. */
const boughtValue: Record<number, number> = { 4: 4, 5: 2, 6: 4 }

export function paid(order: Order): void {
  if (isRecharge(order)) {
    enter(order, { orderStatus: 4 })
    order.productOrderNo = order.then?.().orderNo
    return
  }
  enter(order, { orderStatus: (!order.mall && boughtValue[order.orderType]) || 1 })
  if (!order.mall && !isPurchaseOfValue(order)) follow(order, byRider(order) ? broughtByRider : isDelivery(order) ? broughtByStore : collected)
}

/** The rider's state and his distance in metres. */
export function riderOf(order: Order): Partial<Order> {
  if (!order.address || !byRider(order) || !order.deliverStatus) return {}
  const { course, deliverStatus, store, address } = order
  // a rider who doesn't move is half way
  const ridden = course ? Math.min(1, (clock.now() - course.since) / (course.until - course.since)) : 0.5
  const toStore = deliverStatus < 3 ? 1 : deliverStatus === 3 ? 1 - ridden : 0
  const toCustomer = deliverStatus < 5 ? 1 : deliverStatus === 5 ? 1 - ridden : 0
  const [longitude, latitude] = store.point
  return {
    carrierDriverLongitude: longitude + (address.longitude - longitude) * (1 - toCustomer) + 0.011 * toStore,
    carrierDriverLatitude: latitude + (address.latitude - latitude) * (1 - toCustomer) - 0.004 * toStore,
    carrierDriverDistance: Math.round(deliverStatus < 5 ? toStore * 1200 : toCustomer * 1800),
    carrierDriverPhone: deliverStatus < 3 ? undefined : '13900000088',
  }
}

/** The customer confirms that he has received the order. */
export function complete(order: Order, status: unknown): void {
  const may = isDelivery(order) ? [2, 6, 7] : [2, 3]
  if (!may.includes(order.orderStatus) || (status !== undefined && Number(status) > order.orderStatus)) refuse(500, '订单状态已变化，请刷新后重试')
  enter(order, { orderStatus: 4 })
}
