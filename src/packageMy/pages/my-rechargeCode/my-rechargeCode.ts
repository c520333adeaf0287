import { getPayBarCode } from '@/api'
import { USUAL } from '@/api/endpoint'
import { RenewedCode } from '@/common/renewedCode'
import { Page } from '@/shell/page'

/** The code that a store scans to recharge the balance. */
export class MyRechargeCode extends Page {
  code = new RenewedCode(this, 90000, () => getPayBarCode({ ...USUAL, isUnseen: true }))

  onShow() { void this.code.start() }
  onHide() { this.code.stop() }
}
