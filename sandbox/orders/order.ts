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

/** ms */
const PAYMENT_KNOWN = 1500
const UNPAID_CLOSES = 900000

const RETURNED = '款项已原路退回'

export type State = Partial<Pick<Order, 'orderStatus' | 'deliverStatus' | 'orderCount' | 'cupCount'>>

const book = state(() => ({
  orders: [] as Order[],
  count: 0,
  pickUps: 0,
  /** numbers of those for which a payment app has taken money */
  charged: new Set<string | undefined>(),
}))

export const allOrders = (): Order[] => book.orders
export const ordersOf = (member: Member): Order[] => book.orders.filter(({ memberId }) => memberId === member.id)

export const findOrder = (orderNo: unknown): Order | undefined => book.orders.find(one => one.orderNo === String(orderNo))

/** An order that somebody may see: his own, or a guest's, who has nothing but its number. */
export function orderOf(member: Member | undefined, orderNo: unknown): Order {
  const order = findOrder(orderNo)
  if (order?.memberId !== undefined && !member) refuse(4404, '请先登录')
  return order && (order.memberId === undefined || order.memberId === member?.id) ? order : refuse(500, '订单不存在')
}

/** Some requests name an order by this. */
export const idOf = ({ orderNo }: Pick<Order, 'orderNo'>): number => Number(orderNo.slice(-6))

export const newNumber = (kind = 'mm'): string => `${kind}${clock.text().replace(/\D/g, '')}${String(++book.count).padStart(4, '0')}`

/** An unpaid order of a member or a guest, as far as all kinds are alike. */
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

/** Takes what the order needs: goods from the store, coupons from the member. It gets them back when the order comes to nothing. */
export function addOrder(order: Order): Order {
  const member = memberById(order.memberId)
  for (const billNo of order.couponBillNoList ?? []) useCoupon(member ?? refuse(500, '请先登录'), billNo, order.orderNo)
  for (const { sku, pieces } of order.takes) takeStock(order.store, sku, pieces)
  book.orders.unshift(order)
  return order
}

const isDelivery = (order: Order) => Number(order.orderType) === 3
const byRider = (order: Order) => !order.mall && isDelivery(order) && order.orderDeliverType === 1
/** The one line of an order that puts money into the balance. */
export const rechargeLines = (fen: number): OrderGoodsLine[] => [{ goodsName: '余额充值', goodsImgUrl: '/pictures/coins.svg', price: fen, quantity: 1, skuCode: '10' }]
export const isRecharge = ({ kvoOrderGoodsList: [first] }: Order) => first?.skuCode === '10'
/** Recharges, cards and packs: nothing that can be eaten. */
export const isPurchaseOfValue = (order: Order): boolean => order.orderType >= 4 || isRecharge(order)
/** Closed, cancelled or refunded; mall orders have numbers of their own. */
export const isClosed = (order: Order): boolean => (order.mall ? [-2, -1, 6] : [-1, 5]).includes(order.orderStatus)

/** Where the rider is when nobody says otherwise. */
const riderIn: Record<number, number> = { 2: 1, 4: 6, 6: 5, 7: 6 }

/** Brings an order into a state, with all that follows from it. There it stays, unless it is let `follow` a course. */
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

/** What an order comes to by itself: each state some ms after the one before. */
type Course = [ms: number, state: State][]

const collected: Course = [[6000, { orderStatus: 2, orderCount: 2, cupCount: 3 }], [7000, { orderCount: 1, cupCount: 1 }], [7000, { orderStatus: 3, orderCount: 0, cupCount: 0 }]]
const broughtByStore: Course = [[6000, { orderStatus: 2 }], [14000, { orderStatus: 6 }], [28000, { orderStatus: 7 }]]
const broughtByRider: Course = [[6000, { orderStatus: 2 }], [6000, { deliverStatus: 3 }], [20000, { deliverStatus: 4 }], [8000, { orderStatus: 6 }], [40000, { orderStatus: 7 }]]

/** Lets an order go on by itself until somebody else moves it. */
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

/** An order waits for its money and closes when none comes. */
export const awaitPayment = (order: Order): void => follow(order, [[UNPAID_CLOSES, { orderStatus: -1 }]])

export function closeOrder(order: Order): void {
  if (order.orderStatus !== 0) refuse(500, '订单状态已变化，请刷新后重试')
  enter(order, { orderStatus: -1 })
}

/** The money has come. The order learns of it a moment later, as from a real payment service; one that has closed by then gives it back. */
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

/** What a payment brings an order of value to: coupon packs and gift cards are in the wallet at once, a group still has to fill. */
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

/** Where the rider is now, and how many metres he still has to go. */
export function riderOf(order: Order): Partial<Order> {
  if (!order.address || !byRider(order) || !order.deliverStatus) return {}
  const { course, deliverStatus, store, address } = order
  // one who doesn't move on stands half way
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

/** The customer says that he has what he ordered. */
export function complete(order: Order, status: unknown): void {
  const may = isDelivery(order) ? [2, 6, 7] : [2, 3]
  if (!may.includes(order.orderStatus) || (status !== undefined && Number(status) > order.orderStatus)) refuse(500, '订单状态已变化，请刷新后重试')
  enter(order, { orderStatus: 4 })
}
