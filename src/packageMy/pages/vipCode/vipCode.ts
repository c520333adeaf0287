import { getPayBarCode, getUserInfo } from '@/api'
import { USUAL } from '@/api/endpoint'
import { locked } from '@/common/locked'
import { RenewedCode } from '@/common/renewedCode'
import { purse } from '@/features/member/purse'
import { PayResultChannel } from '@/features/payment/payResult'
import { Page } from '@/shell/page'

/** A simple version of the pay code, opened by links of the back end. A new code is loaded when the page shows, and by a tap. */
export class OldVipCode extends Page {
  headPortrait = ''
  /** 0 the QR code, 1 the bar code */
  tab = 0

  code = new RenewedCode(this, Infinity, () => getPayBarCode({ ...USUAL, isUnseen: true }))
  private channel = new PayResultChannel(this, this.code)

  onShow() {
    void this.getUserInfo()
    void purse.read()
    void this.code.start()
    this.channel.websocketConnect()
  }

  onHide() {
    this.channel.websocketClose()
    this.code.stop()
  }

  onUnload() { this.onHide() }

  refreshCode = locked(() => this.code.refresh(), 2000)

  private async getUserInfo() {
    const { data, message } = await getUserInfo({ ...USUAL })
    if (!data) return this.toast(message)
    this.headPortrait = data.user?.headPortrait ?? ''
  }
}
