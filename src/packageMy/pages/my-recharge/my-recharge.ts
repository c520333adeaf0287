/*
 * Reads the balance into the shared `purse` at each showing, not just on load, so it is read again
 * when the customer returns from a page opened here.
 */
import { purse } from '@/features/member/purse'
import { Page } from '@/shell/page'

/** The balance, with buttons to recharge it. */
export class MyRecharge extends Page {
  leadsTo = ['packageMy/pages/my-rechargePage/my-rechargePage'] as const

  onShow() { void purse.readBalance(this) }

  goRechargeRecord() { return this.open('packageMy/pages/my-rechargeRecord/my-rechargeRecord') }
  goRecharge() { return this.open('packageMy/pages/my-rechargePage/my-rechargePage', { giftId: 1 }) }
  goCode() { return this.open('packageMy/pages/my-rechargeCode/my-rechargeCode') }
}
