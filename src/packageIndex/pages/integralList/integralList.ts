import type { PointsDetailEntry } from '@/api/records/purse'
import { getPosIntegralLogs, getTransactionDetails } from '@/api'
import { USUAL } from '@/api/endpoint'
import { locked } from '@/common/locked'
import { Pager } from '@/common/pager'
import { purse } from '@/features/member/purse'
import { detailQuery, recentTransactions } from '@/features/member/transactions'
import { Page } from '@/shell/page'

type Detail = NonNullable<PointsDetailEntry['detailList']>[number]

const tags: Record<number, string> = { 1: '余额积分特权', 2: '黑金生日周2倍', 3: '金卡生日周1.5倍', 4: '活动送积分', 7: '积分兑换' }

/** The labels of an entry for its parts, while it is closed. */
export const tagsOf = ({ orderOrRefundOrder, detailList = [] }: PointsDetailEntry): string[] =>
  orderOrRefundOrder === 1 ? [] : detailList.map(({ integralType }) => tags[integralType] ?? '').filter(Boolean)

/** Whether a part of an entry has an order that can be opened. */
export function hasOrder(entry: PointsDetailEntry, detail: Detail): boolean {
  const [whole, part] = [entry.integralType, detail.integralType]
  return ![16, 17].includes(whole) && ([1, 6].includes(part) || (part === 7 && [5, 9].includes(whole)))
}

/** The member's points and all their changes. */
export class IntegralList extends Page {
  /** the number of points when the list was loaded */
  private listed: number | string = ''
  /** 0 all, 1 earned, 2 spent */
  activeIndex = 0
  explaining = false

  entries = new Pager<PointsDetailEntry>(async page => {
    const answer = await getPosIntegralLogs({ ...page, filterType: this.activeIndex, isJump: false })
    return { ...answer, data: answer.data && { list: answer.data.data, total: answer.data.total } }
  })

  /** Keeps the list in place when the customer comes back from an order, unless his points have changed. */
  async onShow() {
    const [before, known] = [this.listed, this.entries.list.length > 0]
    if (!known) void this.entries.start()
    await purse.sums.read()
    this.listed = purse.points
    if (known && this.listed !== before) await this.entries.start()
  }

  onReachBottom() { void this.entries.more() }

  choose(filter: number) {
    this.activeIndex = filter
    void this.entries.start()
  }

  /** Opens the purchase behind an entry. */
  goOrder = locked(async ({ posOrderNo }: PointsDetailEntry) => {
    const { data, message } = await getTransactionDetails({ ...USUAL })
    if (!data) return this.toast(message)
    const found = recentTransactions(data).findLast(({ ORDERID }) => ORDERID === posOrderNo)
    if (!found) return this.toast('未查询到对应订单信息')
    return this.open('packageIndex/pages/consumeDetail/consumeDetail', detailQuery(found))
  }, 0)
}
