import type { SmsLogin } from '../wxloginCode/wxloginCode'
import type { Query } from '@/shell'
import { checkHuman } from '@/common/captcha'
import { locked } from '@/common/locked'
import { recordText } from '@/common/query'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** Sign-in by text message, first page: the mobile number. */
export class WxLogin extends Page {
  leadsTo = ['packageIndex/pages/wxloginCode/wxloginCode'] as const

  phoneVal = ''
  readonly isPhoneVal = derived(() => this.phoneVal.length === 11)
  isRadio = false
  isToast = false
  private parentPageName = ''

  onLoad({ parentPageName = '' }: Query) { this.parentPageName = parentPageName }

  getCode = locked(async () => {
    this.isToast = !this.isRadio
    if (this.isToast) return
    const { ticket } = await checkHuman('puzzle')
    if (!ticket) return
    const data: SmsLogin = {
      mobile: this.phoneVal,
      ticket,
      channelType: 2,
      checkType: 2,
      parentPageName: this.parentPageName,
      sixDigit: true,
    }
    await this.open('packageIndex/pages/wxloginCode/wxloginCode', { data: recordText(data) })
  }, 0)

  answerDialog(agreed: boolean) {
    this.isRadio = agreed
    this.isToast = false
    if (agreed) void this.getCode()
  }
}
