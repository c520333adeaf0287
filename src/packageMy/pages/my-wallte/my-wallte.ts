import type { PointsLogEntry } from '@/api/records/wallet'
import type { ShownTransaction } from '@/features/member/transactions'
import type { Query } from '@/shell'
import { USUAL } from '@/api/endpoint'
import { getIntegerList } from '@/api/store'
import { Pager } from '@/common/pager'
import { Reading } from '@/common/reading'
import { purse } from '@/features/member/purse'
import { detailQuery, readTransactions } from '@/features/member/transactions'
import { Page } from '@/shell/page'

/** Balance and points, with all their changes. */
export class MyWallte extends Page {
  /** 1 balance, 2 points */
  navType = 1
  /** the number of points when their list was loaded; undefined before */
  integral: number | string | undefined = undefined

  /** loaded together with the figures at the head of the page */
  transactions = new Reading<ShownTransaction[]>(this, async () => {
    const [{ data, ...failed }] = await Promise.all([purse.sums.read(), purse.account.read()])
    if (!data) return failed
    // the list of points is only loaded again if their number has changed
    if (this.integral !== purse.points) void this.points.start()
    this.integral = purse.points
    return readTransactions()
  })

  points = new Pager<PointsLogEntry>(async page => {
    const { data, ...answer } = await getIntegerList({ ...page, ...USUAL })
    return { ...answer, data: data && { list: data.integralData?.list } }
  })

  onLoad({ navType }: Query) { if (navType === '2') this.navType = 2 }
  onShow() { void this.transactions.load() }

  onReachBottom() { if (this.navType === 2) void this.points.more() }

  changeType(navType: number) { this.navType = navType }

  goRecharge() { return this.open('packageMy/pages/my-rechargePage/my-rechargePage') }
  goDetail(transaction: ShownTransaction) { return this.open('packageIndex/pages/consumeDetail/consumeDetail', detailQuery(transaction)) }
}
