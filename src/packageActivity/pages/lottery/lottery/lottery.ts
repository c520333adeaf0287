import type { PrizeRecord } from '@/api/records/lottery'
import type { Query } from '@/shell'
import { addTime, getRecordList, getRule } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { CampaignType, enterCampaign } from '@/common/campaign'
import { held, locked } from '@/common/locked'
import { memberThere } from '@/common/oneClick'
import { entryOf, linkTo } from '@/common/query'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { Claims } from '@/features/lottery/claims'
import { purse } from '@/features/member/purse'
import { setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { Board } from './board'
import { Drawing } from './drawing'
import { LotteryCode } from './lotteryCode'

/** A lottery: its board, its rules, and the member's prizes. */
export class Lottery extends Page {
  board = new Board(this)
  drawing = new Drawing(this, this.board, () => this.goPrize())
  code = new LotteryCode(this, this.board)

  rulesShown = false
  rules = new Reading(this, () => getRule({ activityCode: this.board.activityCode, ...USUAL, isShowModel: true }))
  prizesShown = false
  prizes = new Reading<PrizeRecord[]>(this, () => getRecordList({ activityCode: this.board.activityCode, ...USUAL, isShowModel: true }))
  claims = new Claims(this, {
    idOf: ({ id }) => id,
    renew: () => this.renewPrizes(),
    told: (activity, record) => this.board.learn(activity, record.activityId),
  })

  onLoad(query: Query) {
    const { code, activityId, lotteryCode, lotteryId, qd, aType } = entryOf(query)
    const printed = query.q || query.scene?.includes('qd')
    if (printed || (qd && aType)) setGlobalData({ promotionChannel: qd, activityType: aType })
    const byChannel = !!qd && Number(aType) === CampaignType.lottery
    Object.assign(this.board, { activityCode: code ?? '', activityId: lotteryId || activityId || '' })
    if (lotteryId && lotteryCode) {
      // a printed code names its own lottery, so the channel's campaign is only reported
      if (byChannel) void enterCampaign()
      return this.code.initUserInfo(lotteryId, lotteryCode)
    }
    this.board.byChannel = byChannel
    return this.board.load()
  }

  /** Loads again what other pages may have changed: points, prizes and their addresses. */
  onShow() {
    if (isSignedIn()) void purse.sums.read()
    if (this.prizesShown) void this.prizes.load()
    if (this.board.activityCode && !this.held && !this.drawing.isPress) void this.board.getDrawTime()
  }

  onSignedIn() {
    if (this.code.shown && !this.code.awardFlag) void this.code.exchange()
    this.onShow()
  }

  onBackPress() {
    return this.drawing.hurry()
  }

  /** The button of a printed code: exchanges it for a draw, then draws. */
  goAward = held(this, async () => {
    if (!this.code.awardFlag) return (await memberThere(this)) && this.code.exchange()
    this.code.shown = false
    return this.drawing.goStartLottery()
  })

  goPrize() {
    this.drawing.close()
    this.prizesShown = true
    return this.prizes.load()
  }

  /** Loads the prizes after points were claimed. If that fails, clears the list, so that they can't be claimed twice. */
  private async renewPrizes() {
    if ((await this.prizes.load())?.data) return
    this.prizes.clear()
    await this.prizes.load()
  }

  goRulePage() {
    this.rulesShown = true
    void this.rules.load()
  }

  /** Shares the lottery, which gives members a draw. */
  handleShare = locked(async () => {
    if (!(await memberThere(this))) return
    const { shareFlag, shareTitle, sharepicUrl } = this.board.activity.data!
    const hasCard = shareFlag === 1
    const sent = await shell.shareCard({
      title: (hasCard && shareTitle) || '我要抽奖',
      picture: hasCard ? sharepicUrl : undefined,
      path: linkTo('packageActivity/pages/lottery/lottery/lottery', { activityId: this.board.activityId }),
    })
    if (sent) await this.board.count(addTime({ activityCode: this.board.activityCode, ...USUAL, isShowModel: true }))
  }, 0)
}
