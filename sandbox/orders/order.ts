import type { OrderDetail, OrderGoodsLine, OrderGroupLine } from '../../src/api/records/order'
import type { Member } from '../accounts'
import type { Store } from '../stores/data'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { happened } from '../events'
import { takeStock } from '../menu'
import { state } from '../state'

/** ms from one state of an order to the next. */
const PAYMENT_KNOWN = 1500
const ACCEPTED = 6000
const READY = 14000
const UNPAID_CLOSES = 900000

/** An order of any kind, with what the back end keeps to itself. Money in fen. */
export interface Order extends Omit<OrderDetail, 'kvoOrderGoodsList' | 'detailGroupDTOList'> {
  kvoOrderGoodsList: OrderGoodsLine[]
  detailGroupDTOList: OrderGroupLine[]
  /** undefined: a guest's */
  memberId?: number
  store: Store
  /** of a delivery: where it goes, in GCJ-02 */
  address?: { longitude: number, latitude: number }
  /** SKUs that it holds */
  takes: { sku: number, pieces: number }[]
  /** when the store took it, for the way of the rider */
  acceptedAt?: number
  /** a mall order */
  mall?: boolean
  /** of a recharge that pays an order: makes that order once it is paid */
  then?: () => Order
}

const book = state(() => ({ orders: [] as Order[], count: 0 }))

export const allOrders = (): Order[] => book.orders
export const ordersOf = (member: Member): Order[] => book.orders.filter(({ memberId }) => memberId === member.id)

/** An order that somebody may see: his own, or a guest's, who has nothing but its number. */
export function orderOf(member: Member | undefined, orderNo: unknown): Order {
  const order = book.orders.find(one => one.orderNo === String(orderNo))
  return order && (order.memberId === undefined || order.memberId === member?.id) ? order : refuse(500, '订单不存在')
}

export const newNumber = (kind = 'mm'): string => `${kind}${clock.text().replace(/\D/g, '')}${String(++book.count).padStart(4, '0')}`

export function addOrder(order: Order): Order {
  book.orders.unshift(order)
  for (const { sku, pieces } of order.takes) takeStock(order.store, sku, pieces)
  return order
}

/** An order waits for its money and closes when none comes. */
export function awaitPayment(order: Order): void {
  clock.after(UNPAID_CLOSES, () => { if (order.orderStatus === 0) closeOrder(order) })
}

export function closeOrder(order: Order): void {
  if (order.orderStatus !== 0) refuse(500, '订单状态已变化，请刷新后重试')
  order.orderStatus = -1
  for (const { sku, pieces } of order.takes) takeStock(order.store, sku, -pieces)
}

/** The money has come. The order learns of it a moment later, as from a real payment service. */
export function pay(order: Order): void {
  clock.after(PAYMENT_KNOWN, () => {
    if (order.orderStatus === 0) paid(order)
  })
}

export function paid(order: Order): void {
  order.payTime = clock.text()
  if (order.then) {
    order.orderStatus = 4
    order.productOrderNo = order.then().orderNo
    return
  }
  order.orderStatus = 1
  happened('orderPaid', order)
  clock.after(ACCEPTED, () => accept(order))
}

const isDelivery = (order: Order) => Number(order.orderType) === 3
const byRider = (order: Order) => isDelivery(order) && order.orderDeliverType === 1

function accept(order: Order): void {
  if (order.orderStatus !== 1) return
  Object.assign(order, { orderStatus: 2, acceptedAt: clock.now(), pickUpNumber: String(100 + book.count), orderCount: 2, cupCount: 3 })
  if (byRider(order)) return followRider(order)
  clock.after(READY / 2, () => Object.assign(order, { orderCount: 1, cupCount: 1 }))
  clock.after(READY, () => { if (order.orderStatus === 2) Object.assign(order, { orderStatus: isDelivery(order) ? 6 : 3, orderCount: 0, cupCount: 0 }) })
  if (isDelivery(order)) clock.after(READY * 3, () => { if (order.orderStatus === 6) order.orderStatus = 7 })
}

/** When a rider gets how far, in ms after the store took the order. */
const way: [ms: number, deliverStatus: number, orderStatus: number][] = [[0, 1, 2], [6000, 3, 2], [26000, 4, 2], [34000, 5, 6], [74000, 6, 7]]

function followRider(order: Order): void {
  for (const [ms, deliverStatus, orderStatus] of way) {
    clock.after(ms, () => { if (order.orderStatus !== 4) Object.assign(order, { deliverStatus, orderStatus }) })
  }
  Object.assign(order, { deliverStatus: 1, carrierDriverPhone: '13900000088' })
}

/** Where the rider is now, and how many metres he still has to go. */
export function riderOf(order: Order): Partial<Order> {
  if (!order.acceptedAt || !order.address || !byRider(order)) return {}
  const since = clock.now() - order.acceptedAt
  const [storeLongitude, storeLatitude] = order.store.point
  const { longitude, latitude } = order.address
  const share = (from: number, to: number) => Math.min(1, Math.max(0, (since - from) / (to - from)))
  const coming = 1 - share(way[1]![0], way[2]![0])
  const going = share(way[3]![0], way[4]![0])
  const metres = order.deliverStatus === 5 ? (1 - going) * 1800 : coming * 1200
  return {
    carrierDriverLongitude: storeLongitude + (longitude - storeLongitude) * going + 0.011 * coming,
    carrierDriverLatitude: storeLatitude + (latitude - storeLatitude) * going - 0.004 * coming,
    carrierDriverDistance: Math.round(metres),
  }
}

/** The customer says that he has what he ordered. */
export function complete(order: Order, status: unknown): void {
  const may = isDelivery(order) ? [2, 6, 7] : [2, 3]
  if (!may.includes(order.orderStatus) || (status !== undefined && Number(status) > order.orderStatus)) refuse(500, '订单状态已变化，请刷新后重试')
  order.orderStatus = 4
  happened('orderCompleted', order)
}
