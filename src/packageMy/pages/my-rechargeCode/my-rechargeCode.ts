import { getPayBarCode } from '@/api'
import { USUAL } from '@/api/endpoint'
import { RenewedCode } from '@/common/renewedCode'
import { Page } from '@/shell/page'

/** The code that a store scans to recharge the balance. */
export class MyRechargeCode extends Page {
  code = new RenewedCode(this, 90000, () => this.getPayBarCode())

  onShow() { void this.code.start() }
  onHide() { this.code.stop() }

  private async getPayBarCode() {
    const answer = await getPayBarCode({ ...USUAL })
    if (!answer.data) void this.toast(answer.message)
    return answer
  }
}
