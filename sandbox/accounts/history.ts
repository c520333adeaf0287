import type { Account, Kind } from '../ledger'
import { memberById } from '.'
import { clock, DAY } from '../clock'
import { book } from '../ledger'
import { onReset } from '../state'
// imported first, since prizes and orders have entries in the ledger, too
import '../lotteries/prizes'
import '../orders/seed'

/** What each member has today, in fen and points. The difference to all entries in the ledger is booked as a correction 200 days ago. */
const today: Record<number, Record<'balance' | 'points' | 'growth', number>> = {
  1: { balance: 26850, points: 1280, growth: 32000 },
  3: { balance: 1999, points: 86, growth: 5000 },
  4: { balance: 88000, points: 9800, growth: 112000 },
  5: { balance: 5000, points: 20, growth: 6000 },
  6: { balance: 12000, points: 260, growth: 30000 },
  7: { balance: 3000, points: 21, growth: 21000 },
}

/** Changes that don't come from orders. */
const changes: [memberId: number, days: number, account: Account, amount: number, kind: Kind][] = [
  [1, 400, 'growth', 8800, 'order'],
  [1, 40, 'points', 50, 'activity'],
  [1, 20, 'balance', -5000, 'refund'],
  [1, 16, 'points', -300, 'exchange'],
  [1, 9, 'points', -12, 'expiry'],
  [1, 5, 'growth', 1000, 'correction'],
  [1, 3, 'points', 10, 'activity'],
  [4, 60, 'growth', 52000, 'order'],
  [7, 1, 'growth', 21000, 'order'],
]

onReset(() => {
  const now = clock.now()
  for (const [id, days, account, amount, kind] of changes) clock.at(now - days * DAY, () => book({ id }, account, amount, kind))
  for (const [id, amounts] of Object.entries(today)) {
    const member = memberById(id)!
    for (const account of ['balance', 'points', 'growth'] as const) {
      const rest = amounts[account] - (member[account] ?? 0)
      clock.at(now - 200 * DAY, () => book(member, account, rest, 'correction'))
    }
  }
})
