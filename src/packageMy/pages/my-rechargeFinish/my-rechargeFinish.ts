import type { GrantedRechargeAward } from '@/api/records/wallet'
import type { Query } from '@/shell'
import { receiveWelfareGrayB } from '@/api'
import { USUAL } from '@/api/endpoint'
import { getLoginToken_ali } from '@/common/oneClick'
import { recordOf } from '@/common/query'
import { isGone } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { forgetRecharge } from '@/features/order/recharges'
import { HOME } from '@/pageTable'
import { Page } from '@/shell/page'

/** The ids of the chosen gifts, from the JSON text in the query. */
function readIds(text: string | undefined): number[] {
  const ids = recordOf(text)
  return Array.isArray(ids) ? ids : []
}

/** The result of a recharge; also claims its gifts. */
export class MyRechargeFinish extends Page {
  money = '0'
  awards: GrantedRechargeAward[] = []
  shown = false
  /** the data to claim the gifts with; undefined once the back end has answered */
  private claim: { orderNo?: string, [field: string]: unknown } | undefined = undefined
  private claiming = false
  /** the gifts weren't claimed yet, and a button tries again */
  claimLost = false
  private refused = false

  onLoad({ money, fromtype, activityId, activityRankId, activityWelfareIds, orderNo }: Query) {
    if (money) this.money = money
    purse.account.forget()
    if (fromtype === 'activity') this.claim = { activityId, activityRankId, activityWelfareIds: readIds(activityWelfareIds), orderNo }
  }

  onShow() {
    void purse.readBalance(this)
    if (!this.refused) void this.receiveWelfareGrayB()
  }

  claimAgain() {
    return isSignedIn() ? this.receiveWelfareGrayB() : getLoginToken_ali()
  }

  /** Claims the gifts, once. After a failure a tap tries again; after a lost answer or without a sign-in, also the next `onShow`. */
  async receiveWelfareGrayB() {
    if (!this.claim || this.claiming) return
    this.claiming = true
    const answer = await receiveWelfareGrayB({ ...USUAL, isShowModel: true, ...this.claim })
    const { ok, code, data, message } = answer
    this.claiming = false
    this.claimLost = !ok
    this.refused = isGone(answer) && isSignedIn()
    if (ok || this.refused) forgetRecharge(this.claim.orderNo)
    if (!ok) return code && this.toast(message)
    this.claim = undefined
    const awards = data ?? []
    this.awards = [...awards.filter(({ awardType }) => awardType === 2).reverse(), ...awards.filter(({ awardType }) => awardType !== 2)]
    // the gifts may include money
    void purse.readBalance(this)
    this.after(1000, () => {
      this.shown = true
    })
  }

  onHome() {
    return this.switchTab(HOME)
  }

  goMemberCode() {
    return this.open('pages/my/vipCode/vipCode')
  }

  toMyCardPage() {
    return this.open('packageMy/pages/my-coupon/my-coupon')
  }

  goLottery({ lotteryActivityId }: GrantedRechargeAward) {
    return this.open('packageActivity/pages/lottery/lottery/lottery', { activityId: lotteryActivityId })
  }
}
