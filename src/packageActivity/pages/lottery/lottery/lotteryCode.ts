import type { Board } from './board'
import type { Page } from '@/shell/page'
import { getbaseUserInfo } from '@/api'
import { lotteryCodeExchange, lotteryCodeStatus } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { held } from '@/common/locked'
import { Model } from '@/shell/model'

/** A printed code that can be exchanged for a draw. */
export class LotteryCode extends Model {
  shown = false
  /** the code was exchanged */
  awardFlag = false
  private sent = { activityId: '', lotteryCode: '' }

  constructor(private readonly page: Page, private readonly board: Board) { super() }

  async initUserInfo(activityId: string, lotteryCode: string): Promise<void> {
    this.sent = { activityId, lotteryCode }
    const { data } = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
    if (data?.mobile) return this.exchange()
    const { ok, code, data: state, message } = await lotteryCodeStatus({ ...this.sent, ...USUAL, isShowModel: true })
    // a lost answer doesn't say that the code is used
    this.shown = ok ? state === 0 : !code
    if (!ok || state !== 0) void this.page.toast(ok ? '该抽奖码已使用' : message)
    await this.board.load()
  }

  /** Exchanges the code; after a lost answer the customer can try again. */
  exchange = held(() => this.page, async () => {
    const { ok, code, message } = await lotteryCodeExchange({ ...this.sent, ...USUAL, isShowModel: true })
    if (!ok) void this.page.toast(message)
    this.awardFlag = ok
    this.shown = ok || !code
    void this.board.load()
  })
}
