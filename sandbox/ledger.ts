import type { Order } from './records'
import { clock } from './clock'
import { on } from './events'
import { state } from './state'

/**
 * What members have, and how they came by it: each change of a balance, a card, of points or of growth is
 * one entry, and nothing else says how much there is.
 *
 *   book(member, 'balance', -order.realTotalMoney, 'order', order)
 *   book(member, 'points', 10, 'activity')
 *   entriesOf(member, 'growth')   // the newest first, each with what there was after it
 *
 * What an order has changed is booked back by itself when the order comes to nothing, and in part when some of its goods are refunded.
 */
export interface Entry {
  memberId: number
  account: Account
  /** money and growth in fen; negative when there is less of it afterwards */
  amount: number
  kind: Kind
  orderNo?: string
  /** full code of the store */
  storeCode?: string
  /** YYYY-MM-DD HH:mm:ss */
  time: string
}

/** fen that one member may have */
export const HIGHEST_BALANCE = 90000

/** Growth is what was paid from the balance for goods, earnings what customers have brought whom the member has won; a gift card or friendship card has its number behind the colon. */
export type Account = 'balance' | 'points' | 'growth' | 'earnings' | `card:${string}`

/**
 * - `order` an order was paid, or earned something; `undone` it came to nothing
 * - `recharge` money into the balance; `refund` that money out of it again
 * - `withdrawal` earnings were paid out
 * - `activity` a task or a campaign gave points; `exchange` points went for goods, `draw` for a draw in a lottery; `expiry` they were too old
 * - `correction` customer care set something right
 */
export type Kind = 'order' | 'undone' | 'recharge' | 'refund' | 'withdrawal' | 'activity' | 'exchange' | 'draw' | 'expiry' | 'correction'

const books = state(() => ({ entries: [] as Entry[] }))

type Source = Pick<Order, 'orderNo' | 'store'>

export function book({ id }: { id: number }, account: Account, amount: number, kind: Kind, source?: Source): void {
  books.entries.push({ memberId: id, account, amount, kind, orderNo: source?.orderNo, storeCode: source?.store.storeCode, time: clock.text() })
}

/** The newest first, each with what the member had after it. */
export function entriesOf({ id }: { id: number }, account: Account): (Entry & { result: number })[] {
  let result = 0
  return books.entries
    .filter(entry => entry.memberId === id && entry.account === account)
    .sort((a, b) => a.time.localeCompare(b.time))
    .map(entry => ({ ...entry, result: result += entry.amount }))
    .reverse()
}

/** What a member has, or what has come since a time; undefined when nothing was ever booked. */
export function amountOf(member: { id: number }, account: Account, since = ''): number | undefined {
  const entries = entriesOf(member, account)
  return entries.length ? entries.filter(({ time }) => time >= since).reduce((sum, { amount }) => sum + amount, 0) : undefined
}

const entriesOfOrder = (order: Order) => books.entries.filter(({ memberId, orderNo }) => memberId === order.memberId && orderNo === order.orderNo)

/** Gives back some of what an order cost: of its `paid` fen as much as each account has paid of them, and points. What it earned shrinks with it. */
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
