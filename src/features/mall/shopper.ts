import type { MallCart } from '@/api/records/mall'
import type { Answer } from '@/api/types'
import { distUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { getUserCarts } from '@/api/mall'
import { FAILED } from '@/api/request'
import { bindInviter } from '@/common/invitation'
import { getLoginToken_ali } from '@/common/oneClick'
import { currentUser, isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** The phone app, for the mall's cart. */
export const CARTS_SOURCE = 3

/** Who buys in the mall, as far as goods and prices ask. */
export class Shopper extends Model {
  userId: number | string = ''
  readonly guest = derived(() => !isSignedIn())
  mobile = ''
  /** it is known who the viewer is, and what he has */
  readonly known = derived(() => this.answered || (!!this.userId && !!purse.sums.data && !!purse.standing.data))
  private answered = false
  readonly level = derived(() => purse.level || undefined)
  /** usable points; NaN: nobody knows */
  readonly points = derived(() => Number(purse.points))
  cartsId: number | string = ''
  cartQuantity = 0
  /** earns a commission, and runs a shop of his own */
  distributes = false
  runsShop = false

  /** Asks who is signed in; what he has arrives by itself. */
  async check(): Promise<void> {
    await this.ask()
    // also when nobody could say who it is: a tap asks again
    if (!this.userId) return void (this.answered = true)
    void bindInviter(this.userId)
    void this.countCart()
    void this.readDistributor()
    this.answered = false
    void Promise.all([purse.sums.read(), purse.standing.read()]).then(answers => { this.answered = answers.every(({ code }) => code) })
  }

  async ask(): Promise<void> {
    const user = await currentUser({ ...USUAL, ...IN_PASSING })
    if (user) {
      this.userId = user.id
      this.mobile = user.mobile
      shell.storage.set('userInfoData', { ...shell.storage.get('userInfoData'), unionId: user.unionId, vxOpenId: user.vxOpenId, mobile: user.mobile })
    } else if (!isSignedIn()) {
      this.userId = ''
      this.mobile = ''
      this.cartQuantity = 0
      this.distributes = false
      this.runsShop = false
    }
  }

  /** The customer wants something that only members have: true for a member, else a sign-in starts. A member whom the back end doesn't name is told so. */
  async isMember(): Promise<boolean> {
    if (!isSignedIn()) getLoginToken_ali()
    else if (!this.userId) await this.check()
    if (isSignedIn() && !this.userId) void shell.toast(FAILED)
    return isSignedIn() && !!this.userId
  }

  async countCart(): Promise<void> {
    const { data } = await getUserCarts({ mobile: 1, userId: this.userId, cartsSource: CARTS_SOURCE, countOnly: true, isShowModel: true })
    if (data) { this.cartsId = data.cartsId; this.cartQuantity = data.totalCount }
  }

  /** The whole cart. An answer without the lines that are collected at stores, of which there may be none, doesn't say what is in it. */
  async readCart(): Promise<Answer<MallCart>> {
    const answer = await getUserCarts({ userId: this.userId, cartsSource: CARTS_SOURCE, isShowModel: true })
    return answer.ok && !answer.data?.cartsDetailList ? { ok: false, code: 0, message: FAILED } : answer
  }

  private async readDistributor(): Promise<void> {
    const { ok, data } = await distUserInfo({ roleType: 1, isShowModel: true })
    if (ok) { this.distributes = !!data; this.runsShop = !!data?.shopAdminFlag }
  }
}
