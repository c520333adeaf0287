import type { Order } from './records'
import { clock } from './clock'
import { on } from './events'
import { state } from './state'

/**
 * All changes of balances, cards, points and growth, one entry each. Amounts are only calculated from
 * these entries.
 *
 *   book(member, 'balance', -order.realTotalMoney, 'order', order)
 *   book(member, 'points', 10, 'activity')
 *   entriesOf(member, 'growth')   // entriesOf(member, 'growth')   // newest first, each with the amount after it
 *
 * A closed order's entries are reversed automatically, and partly if only some of its goods are refunded.
 */
export interface Entry {
  memberId: number
  account: Account
  /** money and growth in fen; negative: less than before */
  amount: number
  kind: Kind
  orderNo?: string
  /** full code of the store */
  storeCode?: string
  /** YYYY-MM-DD HH:mm:ss */
  time: string
}

/** fen; the highest balance of a member */
export const HIGHEST_BALANCE = 90000

/** Growth: paid from the balance for goods; earnings: commissions of a distributor; `card:` with the number of a gift card or friendship card. */
export type Account = 'balance' | 'points' | 'growth' | 'earnings' | `card:${string}`

/**
 * - `order` an order was paid or has earned something; `undone` it was closed
 * - `recharge` of the balance; `refund` of a recharge
 * - `withdrawal` of earnings
 * - `activity` points for a task or campaign; `exchange` of points for goods, `draw` in a lottery for points, `expiry` of points
 * - `correction` by the customer care
 */
export type Kind = 'order' | 'undone' | 'recharge' | 'refund' | 'withdrawal' | 'activity' | 'exchange' | 'draw' | 'expiry' | 'correction'

const books = state(() => ({ entries: [] as Entry[] }))

type Source = Pick<Order, 'orderNo' | 'store'>

export function book({ id }: { id: number }, account: Account, amount: number, kind: Kind, source?: Source): void {
  books.entries.push({ memberId: id, account, amount, kind, orderNo: source?.orderNo, storeCode: source?.store.storeCode, time: clock.text() })
}

/** The entries, newest first, each with the amount after it. */
export function entriesOf({ id }: { id: number }, account: Account): (Entry & { result: number })[] {
  let result = 0
  return books.entries
    .filter(entry => entry.memberId === id && entry.account === account)
    .sort((a, b) => a.time.localeCompare(b.time))
    .map(entry => ({ ...entry, result: result += entry.amount }))
    .reverse()
}

/** The amount that a member has, or the change since a time; undefined without any entry. */
export function amountOf(member: { id: number }, account: Account, since = ''): number | undefined {
  const entries = entriesOf(member, account)
  return entries.length ? entries.filter(({ time }) => time >= since).reduce((sum, { amount }) => sum + amount, 0) : undefined
}

const entriesOfOrder = (order: Order) => books.entries.filter(({ memberId, orderNo }) => memberId === order.memberId && orderNo === order.orderNo)

/** Refunds a part of an order, `money` of its `paid` fen, to each account by its share of the payment. Also takes back a part of what the order has earned. */
export function giveBackPart(order: Order, money: number, paid: number, points = 0): void {
  for (const { memberId, account, amount, kind } of entriesOfOrder(order).filter(one => one.kind !== 'undone')) {
    const back = kind === 'exchange' ? points : paid && -Math.trunc(amount * money / paid)
    if (back) book({ id: memberId }, account, back, 'undone', order)
  }
}

on('orderClosed', order => {
  if (!order.memberId) return
  const member = { id: order.memberId }
  const entries = entriesOfOrder(order)
  for (const account of new Set(entries.map(one => one.account))) {
    const booked = entries.filter(one => one.account === account)
    const sum = booked.reduce((all, { amount }) => all + amount, 0)
    if (sum) book(member, account, -sum, booked.some(({ kind }) => kind === 'recharge') ? 'refund' : 'undone', order)
  }
})
