import type { Query } from '@/shell'
import { Page } from '@/shell/page'

/** The balance, as the page that opens this one knows it, and the ways to recharge it. */
export class MyRecharge extends Page {
  leadsTo = ['packageMy/pages/my-rechargePage/my-rechargePage'] as const
  /** yuan, "-" for what is no amount */
  balance = ''

  onLoad({ balance = '' }: Query) {
    if (balance) this.balance = Number.parseInt(balance) >= 0 ? balance : '-'
  }

  goRechargeRecord() { return this.open('packageMy/pages/my-rechargeRecord/my-rechargeRecord') }
  goRecharge() { return this.open('packageMy/pages/my-rechargePage/my-rechargePage', { giftId: 1 }) }
  goCode() { return this.open('packageMy/pages/my-rechargeCode/my-rechargeCode') }
}
