import type { BalanceTransaction } from '@/api/records/purse'
import type { QueryInput } from '@/shell'
import { now } from './clock'

const DAY = 86400000

/** The changes of the balance that the app shows: up to the age of 30 whole days. */
export function recentTransactions(transactions: BalanceTransaction[]): BalanceTransaction[] {
  const age = ({ CONSUMEDATE }: BalanceTransaction) => Math.floor((now() - new Date(CONSUMEDATE.replace(/-/g, '/')).getTime()) / DAY)
  return transactions.filter(transaction => age(transaction) <= 30)
}

/** What the consumption detail is opened with. */
export const detailQuery = ({ ORDERID, STORE, DJMS, XFJE, CZJE }: BalanceTransaction): QueryInput => ({ orderId: ORDERID, storeId: STORE, djms: DJMS, xfje: XFJE, czje: CZJE })
