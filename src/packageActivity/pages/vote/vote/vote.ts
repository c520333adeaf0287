import type { VoteActivity, VoteCoupon } from '@/api/records/vote'
import type { Query } from '@/shell'
import { getVoteById, voteCreate } from '@/api/activ'
import { idOf } from '@/api/numbers'
import { getDate } from '@/common/date'
import { hold, locked } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { lacksNumber, reasonOf } from '../member'

const FIRST_VOTE = 2

const phaseOf = ({ startTime, endTime }: VoteActivity) => {
  const now = getDate('time')
  return now < startTime ? 'early' : !endTime || now < endTime ? 'open' : 'over'
}

/** A vote between two contestants; the member votes for the one on the screen. */
export class Vote extends Page {
  leadsTo = ['packageActivity/pages/vote/result/result'] as const

  private voteId = FIRST_VOTE
  vote = new Reading<VoteActivity>(this, () => getVoteById({ voteId: this.voteId }))
  /** nobody is signed in, or the account has no mobile number */
  guest = false
  /** index of the contestant on the screen */
  current = 0
  /** coupons for the last vote */
  coupons: VoteCoupon[] = []
  opened: 'none' | 'rules' | 'noChance' | 'reward' = 'none'

  readonly options = derived(() => this.vote.data?.marketPayPolitelyVoteDetailDTOList ?? [])
  readonly other = derived(() => this.current ? 0 : 1)
  readonly activityTime = derived(() => [this.vote.data?.startTime, this.vote.data?.endTime].map(time => time?.split(' ')[0]).join('-'))

  onLoad({ voteId }: Query) { this.voteId = idOf(voteId) || FIRST_VOTE }

  async onShow() {
    this.guest = await lacksNumber()
    if (!this.guest) await this.load()
  }

  async load() {
    const before = this.vote.data
    const answer = await this.vote.load()
    if (answer?.data) await this.isOpen()
    // after a lost answer the page has a button to try again
    else if (answer?.code && !before) await this.tell(reasonOf(answer, '未查询到活动信息'))
  }

  private tell(content: string) { return this.modal({ title: '提示', content, showCancel: false }) }

  /** Whether the vote is running. Before it begins, opens the home tab; after its end, the result. */
  private async isOpen(): Promise<boolean> {
    const phase = phaseOf(this.vote.data!)
    if (phase === 'early') {
      await this.tell('活动还未开启')
      await this.switchTab(HOME)
    }
    if (phase === 'over') await this.redirect('packageActivity/pages/vote/result/result', { voteId: this.voteId })
    return phase === 'open'
  }

  /** Locked for 2 s after a vote, so that a second tap doesn't use another chance. */
  cast = locked(async () => {
    if (await hold(this, () => this.send())) await this.wait(2000)
  }, 0)

  /** True: the vote was sent. */
  private async send(): Promise<boolean> {
    const option = this.options[this.current]
    if (!option || !await this.isOpen()) return false
    if (!isSignedIn()) {
      getLoginToken_ali()
      return false
    }
    if ((this.vote.data?.numberTimes ?? 1) <= 0) {
      this.opened = 'noChance'
      return false
    }
    const answer = await voteCreate({ voteId: this.voteId, voteDetailId: option.id })
    // also after a lost answer: the number of chances left shows whether the vote has counted
    await this.vote.load()
    if (answer.ok) this.thank(answer.data ?? [])
    else await this.tell(answer.code ? reasonOf(answer, '投票失败') : '没有收到投票结果，请以剩余的投票机会和“我的优惠券”为准')
    if (!answer.ok) await this.isOpen()
    return true
  }

  private thank(coupons: VoteCoupon[]) {
    this.coupons = coupons
    if (coupons.length) this.opened = 'reward'
    else void this.toast('投票成功', { icon: 'success', duration: 1000 })
  }

  toCoupons() { return this.open('packageMy/pages/my-coupon/my-coupon') }
}
