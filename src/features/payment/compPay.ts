import type { Page } from '@/shell/page'
import { locked } from '@/common/locked'
import { purse } from '@/features/member/purse'
import { derived, Model } from '@/shell/model'

/**
 * Asks in a sheet how to pay, where a checkout has no rows for it. A page owns one, places `CompPay.vue`,
 * and closes it when it has heard the way: "1" balance, "2" WeChat Pay, "3" Alipay.
 *
 *   compPay = new CompPay(this, payType => this.order(payType))
 *   this.compPay.openPopup(totalMoney)
 */
export class CompPay extends Model {
  shown = false
  /** fen */
  totalMoney = 0
  /** fen; undefined without a balance account */
  balance = derived(() => purse.balance)

  constructor(private readonly page: Page, private readonly selectPayType: (payType: string) => unknown) { super() }

  async openPopup(totalMoney: number): Promise<void> {
    const { code, data, message } = await purse.account.read()
    if (!data && Number(code) !== 402) return this.page.toast(message)
    Object.assign(this, { totalMoney, shown: true })
  }

  /** One tap, one order: what follows may take a moment. */
  onHandleSelect = locked((payType: string) => { void this.selectPayType(payType) })

  onHidePop(): void { this.shown = false }

  recharge(): void {
    this.onHidePop()
    void this.page.open('packageMy/pages/my-rechargePage/my-rechargePage')
  }
}
