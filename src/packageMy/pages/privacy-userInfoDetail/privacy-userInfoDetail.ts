/*
 * Pages through the collected records of one kind within a period. The kind comes from the query;
 * showing the page, pulling down or choosing a period starts the list, and reaching the bottom
 * asks for more.
 */
import type { CollectRecord } from '@/api/records/member'
import type { Query } from '@/shell'
import { queryUserInfoCollectRecord } from '@/api'
import { USUAL } from '@/api/endpoint'
import { Pager } from '@/common/pager'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

export const periods = [
  { type: '4', text: '最近一年' },
  { type: '3', text: '最近三个月' },
  { type: '2', text: '最近一个月' },
  { type: '1', text: '最近7天' },
]

/** The collected data of one kind, for a chosen period. */
export class PrivacyUserInfoDetail extends Page {
  privacyItem = ''
  period = periods[0]!
  choosing = false
  /**
   * Kind and period are read when a request is made, so both must be set before `start`.
   */
  records = new Pager<CollectRecord>(
    page => queryUserInfoCollectRecord({ ...USUAL, infoType: this.privacyItem, timeType: this.period.type, isShowModel: true, ...page }),
    undefined,
    20,
  )

  onLoad({ item = '', name = '' }: Query) {
    this.privacyItem = item
    // this kind has no title
    if (item !== '11') shell.setTitle(name, this)
  }

  onShow() { void this.records.start() }
  onReachBottom() { void this.records.more() }
  onPullDownRefresh() { void this.records.start().finally(shell.stopPullDown) }

  choosePeriod(index: number) {
    // The index must be 0 to 3, as the next request reads the period's `type`.
    this.period = periods[index]!
    void this.records.start()
  }
}
