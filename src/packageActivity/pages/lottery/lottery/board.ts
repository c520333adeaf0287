import type { LotteryActivity, LotteryPrizeCell, LotteryWinner } from '@/api/records/lottery'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { getActivityCode, getDrawData, getDrawTime, getPrizedList } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { enterCampaign } from '@/common/campaign'
import { newest } from '@/common/newest'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { derived, Model } from '@/shell/model'

/** why the lottery is closed, by its status */
const REASONS: Record<number, string> = { 1: '活动未开始', 3: '活动已暂停', 4: '活动已结束' }

/** A lottery: its state and prizes, and the member's draws. */
export class Board extends Model {
  activityId = ''
  /** the lottery is found by the channel that brought the customer */
  byChannel = false
  /** from a link without `activityId`; then the state of the lottery is unknown */
  activityCode = ''

  activity: Reading<LotteryActivity>
  cells: Reading<LotteryPrizeCell[]>
  dataList: LotteryWinner[] = []

  /** undefined: unknown */
  canDrawTimes: number | undefined = undefined
  /** discards counts that were requested before a draw */
  counting = newest()

  /** 0: unknown */
  readonly lotteryStatus = derived(() => this.activity.data?.activityStatus ?? 0)
  /** always eight entries */
  readonly prizeList = derived(() => Array.from({ length: 8 }, (_, index) => this.cells.data?.[index]))
  readonly background = derived(() => this.cells.data?.[0]?.background?.split(',')[0])
  readonly failure = derived(() => this.activity.failure || this.cells.failure)

  /** points for one draw; 0: draws can't be paid with points */
  readonly integralNumForOneTimes = derived(() => {
    const { integralRuleSwitch, integralRuleContent } = this.activity.data ?? {}
    return integralRuleSwitch ? integralRuleContent?.integralNumForOneTimes ?? 0 : 0
  })

  /** points for the next draw as the board shows it; 0: free, or unknown */
  readonly price = derived(() => this.canDrawTimes !== undefined && this.canDrawTimes <= 0 ? this.integralNumForOneTimes : 0)

  constructor(private readonly page: Page) {
    super()
    this.activity = new Reading(page, () => this.getActivityCode())
    this.cells = new Reading(page, () => getDrawData({ activityCode: this.activityCode, ...USUAL, isShowModel: true }))
  }

  private async getActivityCode(): Promise<Answer<LotteryActivity>> {
    const campaign = this.byChannel ? await enterCampaign() : undefined
    if (campaign) { this.activityId = String(campaign.activityId); this.byChannel = false }
    return this.activityId ? getActivityCode({ id: `lottery${this.activityId}`, ...USUAL, isShowModel: true }) : { ok: false, code: 0, message: '没有找到抽奖活动' }
  }

  async load(): Promise<void> {
    if (this.activityId || this.byChannel || !this.activityCode) {
      await this.activity.load()
      const { data } = this.activity
      if (!data) return
      this.activityCode = data.activityCode
      this.tellState()
    }
    await Promise.all([this.cells.load(), this.getPrizedList(), this.getDrawTime()])
  }

  /** Takes the lottery from a prize that the member has won. */
  learn(activity: LotteryActivity, activityId: number | string): void {
    this.activity.data = activity
    this.activityId = String(activityId)
  }

  /** Whether the lottery is running; if not, says why. */
  private tellState(): boolean {
    const reason = REASONS[this.lotteryStatus]
    if (reason) void this.page.toast(reason, { duration: 3000 })
    return !reason
  }

  async checkLotteryStatus(): Promise<boolean> {
    const { data, message } = await this.getActivityCode()
    if (data) this.activity.data = data
    else void this.page.toast(message)
    return !!data && this.tellState()
  }

  async getPrizedList(): Promise<void> {
    const { data, message } = await getPrizedList({ activityCode: this.activityCode, ...USUAL, isShowModel: true })
    if (data) this.dataList = data
    else void this.page.toast(message)
  }

  /** Loads the member's number of draws. */
  async getDrawTime(): Promise<void> {
    if (isSignedIn()) await this.count(getDrawTime({ activityCode: this.activityCode, ...USUAL, isShowModel: true }))
  }

  async count(asked: Promise<Answer<number | string>>): Promise<void> {
    const answer = await this.counting(asked)
    if (!answer) return
    if (answer.data !== undefined) this.canDrawTimes = Number(answer.data)
    else void this.page.toast(answer.message)
  }
}
