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

/** `cartsSource` of the phone app. */
export const CARTS_SOURCE = 3

/** The customer in the mall: who he is, his points and cart. */
export class Shopper extends Model {
  userId: number | string = ''
  readonly guest = derived(() => !isSignedIn())
  mobile = ''
  /** whether it is known who he is and what he has */
  readonly known = derived(() => this.answered || (!!this.userId && !!purse.sums.data && !!purse.standing.data))
  private answered = false
  /** usable points; NaN: unknown */
  readonly points = derived(() => Number(purse.points))
  cartsId: number | string = ''
  cartQuantity = 0
  /** is a distributor and earns a commission */
  distributes = false
  /** is a distributor with a shop */
  runsShop = false

  /** Finds out who is signed in; his points and standing load by themselves. */
  async check(): Promise<void> {
    await this.ask()
    // also counts as answered if it failed: the next tap asks again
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

  /** For actions that only members can do: true for a member, else starts a sign-in or says why it isn't known who he is. */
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

  /** Loads the cart. An answer without `cartsDetailList` (the lines collected in stores) is incomplete and counts as a failure. */
  async readCart(): Promise<Answer<MallCart>> {
    const answer = await getUserCarts({ userId: this.userId, cartsSource: CARTS_SOURCE, isShowModel: true })
    return answer.ok && !answer.data?.cartsDetailList ? { ok: false, code: 0, message: FAILED } : answer
  }

  private async readDistributor(): Promise<void> {
    const { ok, data } = await distUserInfo({ roleType: 1, isShowModel: true })
    if (ok) { this.distributes = !!data; this.runsShop = !!data?.shopAdminFlag }
  }
}
