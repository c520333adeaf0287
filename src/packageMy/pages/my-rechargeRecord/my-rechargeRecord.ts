/*
 * Shows the member's transactions, loaded on opening and after a sign-in, and narrows them on the
 * page through the chosen entry of `filters`.
 */
import type { ShownTransaction } from '@/features/member/transactions'
import { Reading } from '@/common/reading'
import { detailQuery, readTransactions } from '@/features/member/transactions'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const isRecharge = ({ CZJE }: ShownTransaction) => !!CZJE

/**
 * `filter` holds a position in this array and starts at 2, the entry that keeps everything, so
 * reordering means changing that start too.
 */
export const filters = [
  { name: '充值记录', holds: isRecharge },
  { name: '消费记录', holds: (one: ShownTransaction) => !isRecharge(one) },
  { name: '全部', holds: () => true },
]

/** All changes of the balance in the last 30 days. */
export class MyRechargeRecord extends Page {
  transactions = new Reading(this, readTransactions)
  filter = 2
  choosing = false
  /**
   * Empty until the first data arrive.
   */
  readonly list = derived(() => this.transactions.data?.filter(filters[this.filter]!.holds) ?? [])

  onLoad() { void this.transactions.load() }
  onSignedIn() { void this.transactions.load() }

  selectType() { this.choosing = true }

  onSelect(index: number) {
    if (index === this.filter) return
    this.filter = index
    void this.transactions.load()
  }

  goDetail(transaction: ShownTransaction) { return this.open('packageIndex/pages/consumeDetail/consumeDetail', detailQuery(transaction)) }
}
