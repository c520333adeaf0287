import { getPayBarCode, getUserInfo } from '@/api'
import { USUAL } from '@/api/endpoint'
import { locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { PayResultChannel } from '@/features/payment/payResult'
import { Page } from '@/shell/page'

/** The plainer form of the pay code, which only links of the back end open. */
export class OldVipCode extends Page {
  headPortrait = ''
  val = ''
  /** 0 the QR code, 1 the bar code */
  tab = 0

  private coding = newest()
  private channel = new PayResultChannel(this)

  onShow() {
    void this.getUserInfo()
    void purse.read()
    void this.getPayBarCode()
    this.channel.websocketConnect()
  }

  onHide() {
    this.channel.websocketClose()
    this.coding.drop()
    // it may have been used
    this.val = ''
  }

  onUnload() { this.onHide() }

  async getPayBarCode() {
    const answer = await this.coding(getPayBarCode({ ...USUAL }))
    if (answer?.data) this.val = answer.data
    else if (answer) void this.toast(answer.message)
  }

  refreshCode = locked(() => isSignedIn() ? this.getPayBarCode() : getLoginToken_ali(), 2000)

  private async getUserInfo() {
    const { data, message } = await getUserInfo({ ...USUAL })
    if (!data) return this.toast(message)
    this.headPortrait = data.user?.headPortrait ?? ''
  }
}
