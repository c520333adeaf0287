import type { Page } from '@/shell/page'
import { IN_PASSING } from '@/api/endpoint'
import { held, hold } from '@/common/locked'
import { currentUser, isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { derived, Model } from '@/shell/model'

/**
 * Asks in a sheet how to pay, for pages without `PayChoice.vue`. The page that creates it places `CompPay.vue` and gets the
 * chosen way, a `PayType`, and the `deal` that it has passed to `openPopup`, since the page itself may have changed
 * meanwhile.
 *
 *   compPay = new CompPay<CreateRequest>(this, (payType, request) => this.order({ ...request, payType }))
 *   this.compPay.openPopup(request.totalMoney, request)
 */
export class CompPay<Deal> extends Model {
  shown = false
  /** fen */
  totalMoney = 0
  /** fen; undefined if the sign-in has expired */
  readonly balance = derived(() => isSignedIn() ? purse.balance ?? 0 : undefined)
  private deal: Deal | undefined = undefined

  constructor(private readonly page: Page, private readonly selectPayType: (payType: string, deal: Deal) => unknown) { super() }

  openPopup(totalMoney: number, deal: Deal): Promise<void> {
    return hold(this.page, async () => {
      const { ok, code, message } = await purse.account.read()
      // the answer to a member without a balance account, but also to an expired sign-in
      if (code === 402) await currentUser({ ...IN_PASSING })
      else if (!ok) return this.page.toast(message)
      this.totalMoney = totalMoney
      this.deal = deal
      this.shown = true
    })
  }

  onHandleSelect = held(() => this.page, (payType: string) => {
    this.onHidePop()
    return this.selectPayType(payType, this.deal!)
  })

  onHidePop(): void { this.shown = false }

  recharge(): void {
    this.onHidePop()
    void this.page.open('packageMy/pages/my-rechargePage/my-rechargePage')
  }
}
