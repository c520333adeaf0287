import type { ShownTransaction } from '@/common/transactions'
import { getTransactionDetails } from '@/api'
import { newest } from '@/common/newest'
import { detailQuery, recentTransactions } from '@/common/transactions'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const isRecharge = ({ CZJE }: ShownTransaction) => Number(CZJE) !== 0

export const filters = [
  { name: '充值记录', holds: isRecharge },
  { name: '消费记录', holds: (one: ShownTransaction) => !isRecharge(one) },
  { name: '全部', holds: () => true },
]

/** What has changed the balance in the last 30 days. */
export class MyRechargeRecord extends Page {
  private all: ShownTransaction[] | undefined = undefined
  failure = ''
  filter = 2
  choosing = false
  private reading = newest()
  /** undefined until they are known */
  list = derived(() => this.all?.filter(filters[this.filter]!.holds))

  onLoad() { void this.getTransactionDetails() }
  onSignedIn() { void this.getTransactionDetails() }

  async getTransactionDetails() {
    this.failure = ''
    const answer = await this.reading(getTransactionDetails({ isVerified: 1, isHeader: true }))
    if (!answer) return
    if (answer.ok) this.all = recentTransactions(answer.data ?? [])
    else if (this.all) void this.toast(answer.message)
    else this.failure = answer.message
  }

  selectType() { this.choosing = true }

  onSelect(index: number) {
    if (index === this.filter) return
    this.filter = index
    void this.getTransactionDetails()
  }

  goDetail(transaction: ShownTransaction) { return this.open('packageIndex/pages/consumeDetail/consumeDetail', detailQuery(transaction)) }
}
