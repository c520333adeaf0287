import type { PointsLogEntry } from '@/api/records/wallet'
import type { ShownTransaction } from '@/common/transactions'
import type { Query } from '@/shell'
import { getTransactionDetails } from '@/api'
import { getIntegerList } from '@/api/store'
import { newest } from '@/common/newest'
import { Pager } from '@/common/pager'
import { purse } from '@/common/purse'
import { detailQuery, recentTransactions } from '@/common/transactions'
import { Page } from '@/shell/page'

/** Balance and points, and what has changed them. */
export class MyWallte extends Page {
  /** 1 balance, 2 points */
  navType = 1
  /** the points that the list of their changes led to; nothing until it is read */
  integral: number | string | undefined = undefined

  /** undefined until they are known */
  transactions: ShownTransaction[] | undefined = undefined
  failure = ''
  private reading = newest()

  points = new Pager<PointsLogEntry>(async page => {
    const { data, ...answer } = await getIntegerList({ ...page, isHeader: true, isVerified: 1 })
    return { ...answer, data: data && { list: data.integralData?.list } }
  })

  onLoad({ navType }: Query) { if (navType === '2') this.navType = 2 }
  onShow() { void this.load() }

  onReachBottom() { if (this.navType === 2) void this.points.more() }

  changeType(navType: number) { this.navType = navType }

  async load() {
    this.failure = ''
    const [{ data, message }] = await Promise.all([purse.sums.read(), purse.account.read()])
    if (!data) return this.fail(message)
    // the list stays where it was read to, unless there is something new
    if (this.integral !== purse.points) void this.points.start()
    this.integral = purse.points
    await this.getTransactionDetails()
  }

  private async getTransactionDetails() {
    const answer = await this.reading(getTransactionDetails({ isHeader: true, isVerified: 1 }))
    if (!answer) return
    if (answer.ok) this.transactions = recentTransactions(answer.data ?? [])
    else this.fail(answer.message)
  }

  private fail(message: string) {
    if (this.transactions) void this.toast(message)
    else this.failure = message
  }

  goRecharge() { return this.open('packageMy/pages/my-rechargePage/my-rechargePage') }
  goDetail(transaction: ShownTransaction) { return this.open('packageIndex/pages/consumeDetail/consumeDetail', detailQuery(transaction)) }
}
