import { bingingCard, selectCardInfoByCardNo } from '@/api'
import { openWebPage } from '@/common/links'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { recordText } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { CARD_AGREEMENT_URL, CARD_RULES_URL } from '@/config'
import { Page } from '@/shell/page'

/** Binds a friendship card by its number and password. */
export class EquityCard extends Page {
  friendShipNo = ''
  friendShipPassWord = ''
  agreed = false
  /** the last question before the card is bound is open */
  noticing = false

  confirm() {
    if (!isSignedIn()) return getLoginToken_ali()
    const missing = !this.friendShipNo ? '请输入卡号' : !this.friendShipPassWord ? '请输入密钥' : this.agreed ? '' : '请阅读并勾选协议'
    if (missing) void this.toast(missing)
    else this.noticing = true
  }

  /** Binds the card and opens the pay code with it. */
  bind = held(this, async () => {
    const { friendShipNo, friendShipPassWord } = this
    const { ok, code, message, data: answered } = await bingingCard({ friendShipNo, friendShipPassWord })
    // after a lost answer: the card can only be loaded if it is bound
    const data = answered ?? (code && !ok ? undefined : (await selectCardInfoByCardNo({ friendShipCardNo: friendShipNo })).data)
    void this.toast(data ? '绑定成功' : message)
    if (!data) return
    await this.wait(2000)
    await this.open('pages/my/vipCode/vipCode', { cradItem: recordText(data) })
  })

  showAgreement() { openWebPage(CARD_AGREEMENT_URL()) }
  showRules() { openWebPage(CARD_RULES_URL()) }
}
