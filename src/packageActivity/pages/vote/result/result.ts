import type { VoteOutcome } from '@/api/records/vote'
import type { Query } from '@/shell'
import { voteResult } from '@/api/activ'
import { idOf } from '@/api/numbers'
import { Reading } from '@/common/reading'
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { lacksNumber, reasonOf } from '../member'

/** The result of a vote, and the reward for the winners. */
export class Result extends Page {
  private voteId = 0
  outcome = new Reading<VoteOutcome>(this, () => voteResult({ voteId: this.voteId }))
  /** nobody is signed in, or the account has no mobile number */
  guest = false

  readonly winner = derived(() => this.outcome.data?.marketPayPolitelyVoteDetailDTO ?? {})
  readonly isDraw = derived(() => this.winner.result === 3)
  readonly hasWon = derived(() => this.outcome.data?.voteResult !== 2)
  readonly activityTime = derived(() => [this.outcome.data?.startTime, this.outcome.data?.endTime].map(time => time?.split(' ')[0]).join('-'))

  onLoad({ voteId }: Query) { this.voteId = idOf(voteId) || 0 }

  async onShow() {
    if (!this.voteId) return this.switchTab(HOME)
    this.guest = await lacksNumber()
    if (!this.guest) await this.load()
  }

  async load() {
    const before = this.outcome.data
    const answer = await this.outcome.load()
    // after a lost answer the page has a button to try again
    if (!answer?.code || answer.data || before) return
    await this.modal({ title: '提示', content: reasonOf(answer, '该活动正在进行中或活动不存在或活动未开始'), showCancel: false })
    await this.switchTab(HOME)
  }

  toLottery() {
    const activityId = this.outcome.data?.marketPayPolitelyVotePrizeDTO?.lotteryActivityId
    if (activityId) return this.open('packageActivity/pages/lottery/lottery/lottery', { activityId })
  }
}
