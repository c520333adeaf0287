import type { GrantedRechargeAward } from '@/api/records/wallet'
import type { Query } from '@/shell'
import { getBalance, receiveWelfareGrayB } from '@/api'
import { toFen, yuanText } from '@/common/money'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** What is welfare, as the recharge page says it: ids as a JSON text. */
function readIds(text = '[]'): number[] {
  try {
    const ids = JSON.parse(text)
    return Array.isArray(ids) ? ids : []
  } catch {
    return []
  }
}

/** Tells what was recharged, and hands out the gifts that came with it. */
export class MyRechargeFinish extends Page {
  money = '0'
  balance = '0'
  awards: GrantedRechargeAward[] = []
  shown = false
  /** what the gifts are claimed with, until the back end has answered */
  private claim: object | undefined = undefined
  private claiming = false
  claimLost = false

  onLoad({ money, fromtype, activityId, activityRankId, activityWelfareIds, orderNo }: Query) {
    if (money) this.money = money
    if (fromtype === 'activity') this.claim = { activityId, activityRankId, activityWelfareIds: readIds(activityWelfareIds), orderNo }
    else shell.storage.remove('rechargeWaiting')
  }

  onShow() {
    void this.getBalance()
    void this.receiveWelfareGrayB()
  }

  async getBalance() {
    const { data, message } = await getBalance({ isVerified: 1, isHeader: true, isShowModel: true })
    if (data) this.balance = yuanText(toFen(data.balance))
    else void this.toast(message)
  }

  /** Claimed once; a claim without an answer is made again by a tap, or when the page shows next. */
  async receiveWelfareGrayB() {
    if (!this.claim || this.claiming) return
    this.claiming = true
    const { ok, code, data, message } = await receiveWelfareGrayB({ isHeader: true, isVerified: 1, isShowModel: true, ...this.claim })
    this.claiming = false
    this.claimLost = !code
    if (!code) return
    this.claim = undefined
    shell.storage.remove('rechargeWaiting')
    if (!ok) return this.toast(message)
    const lotteries = (data ?? []).filter(({ awardType }) => awardType === 2)
    this.awards = [...lotteries.toReversed(), ...(data ?? []).filter(({ awardType }) => awardType !== 2)]
    // with the new coupons and amounts in it
    void this.getBalance()
    this.after(1000, () => { this.shown = true })
  }

  onHome() { return this.switchTab(HOME) }
  goMemberCode() { return this.open('pages/my/vipCode/vipCode') }
  toMyCardPage() { return this.open('packageMy/pages/my-coupon/my-coupon') }
  goLottery({ lotteryActivityId }: GrantedRechargeAward) { return this.open('packageActivity/pages/lottery/lottery/lottery', { activityId: lotteryActivityId }) }
}
