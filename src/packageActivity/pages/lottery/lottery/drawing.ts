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

/** message of the back end if no draws are left */
const NONE_LEFT = '用户已没有抽奖次数'

/** ms between the stop of the light and the result */
const LIT = 1000

/** A draw: asks for the prize, moves the light to it, and shows the result. */
export class Drawing extends Model {
  /** the light is moving, or the result is open */
  isPress = false
  /** the cell that is lit */
  lit = -1
  result: DrawResult | undefined = undefined
  resultShown = false
  private endRun = () => {}
  /** waits for the answer to a draw */
  private draws = false
  /** the customer has tapped "back" meanwhile */
  private eager = false

  /** covers the page while the light moves */
  readonly showOverlay = derived(() => this.isPress && !this.resultShown)
  readonly hasPrize = derived(() => this.result?.prizeType !== 1)

  /** `seePrizes` opens the list of the member's prizes */
  constructor(private readonly page: Page, private readonly board: Board, private readonly seePrizes: () => unknown) { super() }

  /** `price`: points shown on the tapped button; a draw never costs more than that. */
  goStartLottery = held(() => this.page, async (price: number = 0) => {
    if (this.showOverlay) return
    if (!await this.mayDraw() || this.page.closed) return
    this.draws = true
    this.eager = false
    await this.startLottery(price).finally(() => { this.draws = false })
  })

  private async mayDraw(): Promise<boolean> {
    // if the last result is open and he closes it meanwhile, nothing is drawn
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
      // the price has changed, so the customer must see it first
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

  /** Moves the light to a cell; at once if the phone reduces motion. */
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

  /** Called when the customer goes back during a draw: shows the result first. True: he must tap again to leave. */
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

  /** No result came. The draw may have taken place all the same, so the number of draws and the prizes are loaded. */
  private lookForResult({ ok, code, message }: Answer<DrawResult>) {
    void this.board.getDrawTime()
    void purse.sums.read()
    const isRefused = !ok && !!code
    void this.page.toast(isRefused ? message : '没有收到抽奖结果，请查看剩余次数和我的奖品', { duration: 3000 })
    if (!isRefused) this.seePrizes()
  }

  close(): void { this.resultShown = false; this.isPress = false; this.lit = -1 }
}
