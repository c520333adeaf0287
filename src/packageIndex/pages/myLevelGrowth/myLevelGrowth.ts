import type { GrowthRecord } from '@/api/records/level'
import type { ProgressType } from '@/features/member/growth'
import { getGrowthValueByUser, getGrowthValueListByUser } from '@/api'
import { getDate, monthBounds, monthsLater } from '@/common/date'
import { Pager } from '@/common/pager'
import { Reading } from '@/common/reading'
import { purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** growth values start on this day */
export const FIRST_DAY = '2023-05-23'

const thisMonth = () => getDate().slice(0, 7)
const mobile = () => (shell.storage.get('userInfoData') || {}).mobile ?? ''
/** 2024-06-03 as 2024-6-3, which the back end expects. */
const withoutZeros = (day: string) => day.replace(/-0/g, '-')

/** All payments that count for the member's level, by month. */
export class MyLevelGrowth extends Page {
  /** YYYY-MM */
  month = thisMonth()
  growth = new Reading(this, () => {
    const today = getDate()
    const yearAgo = monthsLater(today, -12)
    const start = yearAgo < FIRST_DAY ? FIRST_DAY : yearAgo
    return getGrowthValueByUser({ mobile: mobile(), startTime: `${withoutZeros(start)} 00:00:00`, endTime: `${withoutZeros(today)} 23:59:59`, isJump: false })
  })

  readonly info = derived(() => purse.standing.data?.userLevelInfoResponse)
  /** why the member's level couldn't be loaded */
  private untold = ''
  readonly known = derived(() => !!this.growth.data && !!purse.standing.data)
  readonly failure = derived(() => this.known ? '' : this.growth.failure || this.untold)
  private chosen: ProgressType | undefined = undefined

  /** the highest level can only be kept */
  get type(): ProgressType { return this.chosen ?? (purse.level === 4 ? 'relegation' : 'upgrade') }
  set type(type: ProgressType) { this.chosen = type }

  choosingMonth = false
  /** the text to explain: 1 growth in 365 days, 2 since the last change of level */
  explained: 1 | 2 = 1
  explaining = false
  customerShow = false

  records = new Pager<GrowthRecord>(async ({ pageNum, pageSize }) => {
    const [startTime, endTime] = monthBounds(this.month)
    const answer = await getGrowthValueListByUser({ mobile: mobile(), pageIndex: pageNum, pageSize, startTime, endTime, isJump: false })
    return { ...answer, data: answer.data && { ...answer.data.list } }
  })

  onShow() {
    void this.growth.load()
    void this.getMemberInfo()
    this.chooseMonth(thisMonth())
  }

  onReachBottom() { void this.records.more() }

  private async getMemberInfo() {
    this.untold = ''
    const { data, message } = await purse.standing.read()
    this.untold = data ? '' : message
  }

  chooseMonth(month: string) {
    this.choosingMonth = false
    this.month = month
    void this.records.start()
  }
}
