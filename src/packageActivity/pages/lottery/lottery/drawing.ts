import type { Board } from './board'
import type { DrawResult } from '@/api/records/lottery'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { draw, getIntegralLotteryPrize } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { checkUserBlacklist } from '@/api/mall'
import { held } from '@/common/locked'
import { memberThere } from '@/common/oneClick'
import { purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { lightRun, RING } from './light'

/** the back end says so in these words */
const NONE_LEFT = '用户已没有抽奖次数'

/** ms from the light's stop to the result */
const LIT = 1000

/** Draws: asks the back end for a prize, lets the light run to it, and shows it. */
export class Drawing extends Model {
  /** the light runs, or the result is on the screen */
  isPress = false
  /** the cell that is lit */
  lit = -1
  result: DrawResult | undefined = undefined
  resultShown = false
  private endRun = () => {}
  /** a prize is being drawn */
  private draws = false
  /** the customer wanted to go back meanwhile */
  private eager = false

  /** nothing can be tapped while the light runs */
  readonly showOverlay = derived(() => this.isPress && !this.resultShown)
  readonly hasPrize = derived(() => this.result?.prizeType !== 1)

  /** `seePrizes`: opens the list of what the member has won */
  constructor(private readonly page: Page, private readonly board: Board, private readonly seePrizes: () => unknown) { super() }

  /** `price`: points that a draw costs, where that stands on what was tapped; no others are spent. */
  goStartLottery = held(() => this.page, async (price: number = 0) => {
    if (this.showOverlay) return
    if (!await this.mayDraw() || this.page.closed) return
    this.draws = true
    this.eager = false
    await this.startLottery(price).finally(() => { this.draws = false })
  })

  private async mayDraw(): Promise<boolean> {
    // whoever closes the last result meanwhile wants no other one
    const again = this.resultShown
    const isStaff = this.board.activity.data?.blacklistType === 1 && (await checkUserBlacklist({ ...USUAL, isShowModel: true })).data
    if (isStaff) {
      void shell.showMessage('内部员工暂不支持参与本次活动', 2000)
      return false
    }
    if (!await memberThere(this.page) || (again && !this.resultShown)) return false
    this.close()
    return this.board.checkLotteryStatus()
  }

  private async startLottery(price: number) {
    const { activityCode } = this.board
    this.board.counting.drop()
    let answer = await draw({ activityCode })
    if (answer.message === NONE_LEFT) {
      this.board.canDrawTimes = 0
      const costs = this.board.integralNumForOneTimes
      // another price has to be read first
      if (!price || price !== costs) return this.page.toast(price && costs ? `现在抽奖需要${costs}积分/次` : NONE_LEFT, { duration: 3000 })
      answer = await getIntegralLotteryPrize({ activityCode })
    }
    const cell = this.board.prizeList.findIndex(one => one && one.prizeId === answer.data?.prizeId)
    if (cell < 0) return this.lookForResult(answer)
    if (price) void purse.sums.read()
    this.result = answer.data
    this.isPress = true
    this.stopLuck(cell)
    if (this.eager) this.endRun()
  }

  /** Lets the light run to a cell. Where the phone moves little, it goes there at once. */
  private stopLuck(cell: number) {
    const waits = shell.isCalm() ? [0] : lightRun(cell)
    let stop = () => {}
    const next = (step: number) => {
      stop = this.page.after(waits[step]!, () => {
        const isLast = step === waits.length - 1
        this.lit = isLast ? cell : RING[step % RING.length]!
        if (isLast) stop = this.page.after(LIT, () => this.showResult())
        else next(step + 1)
      })
    }
    this.endRun = () => {
      stop()
      this.lit = cell
      this.showResult()
    }
    next(0)
  }

  /** Who goes back from a draw is told its result first; nobody has to wait for one that doesn't come. */
  hurry(): boolean {
    const waits = this.showOverlay || (this.draws && !this.eager)
    if (this.showOverlay) this.endRun()
    else if (waits) void this.page.toast('抽奖结果马上揭晓')
    this.eager = true
    return waits
  }

  private showResult() {
    this.resultShown = true
    if (this.board.canDrawTimes === undefined) void this.board.getDrawTime()
    else this.board.canDrawTimes--
    void purse.sums.read()
    void this.board.getPrizedList()
  }

  /** Without a result there may have been a draw all the same, unless the back end has refused it: the list has its prize. */
  private lookForResult({ ok, code, message }: Answer<DrawResult>) {
    void this.board.getDrawTime()
    void purse.sums.read()
    const isRefused = !ok && !!code
    void this.page.toast(isRefused ? message : '没有收到抽奖结果，请查看剩余次数和我的奖品', { duration: 3000 })
    if (!isRefused) this.seePrizes()
  }

  close(): void { this.resultShown = false; this.isPress = false; this.lit = -1 }
}
