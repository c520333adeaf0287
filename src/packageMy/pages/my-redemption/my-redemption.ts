import type { DiscountCodeEntry } from '@/api/records/wallet'
import type { Query } from '@/shell'
import { getDiscountCode, getDiscountInfo } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { openWebPage } from '@/common/links'
import { held } from '@/common/locked'
import { makePhone } from '@/common/makePhone'
import { newest } from '@/common/newest'
import { memberThere } from '@/common/oneClick'
import { entryOf } from '@/common/query'
import { CARD_RULES_URL, SERVICE_HOTLINE } from '@/config'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'

const isGiftCard = ([first]: DiscountCodeEntry[]) => first?.discountCodeType === 'kvolpk'

/** Exchanges codes for coupons or a gift card. A code from a link is kept in `globalData` until it is used. */
export class MyRedemption extends Page {
  exchangeCode = ''
  /** what the code can be exchanged for, shown before the exchange */
  preview: { code: string, entries: DiscountCodeEntry[] } | undefined = undefined
  /** the coupons that the code has brought */
  couponList: DiscountCodeEntry[] = []
  /** the gift card that the code has brought */
  giftCard: DiscountCodeEntry | undefined = undefined

  private reading = newest()
  /** the last code that failed, with the message; it may have been exchanged all the same */
  private failed = { code: '', message: '' }
  /** the code from a link for which a sign-in was already started */
  private asked = ''

  onLoad({ q = '' }: Query) {
    const { exchangeCode } = entryOf({ q })
    if (exchangeCode) globalData.exchangeCode = exchangeCode
  }

  onShow() {
    if (!globalData.exchangeCode) return
    this.exchangeCode = globalData.exchangeCode
    void this.getDiscountInfo(this.exchangeCode)
  }

  onSignedIn() {
    this.asked = ''
    this.onShow()
  }

  async getDiscountInfo(code: string) {
    const answer = await this.reading(getDiscountInfo({ discountCodeNo: code, ...USUAL }))
    if (!answer) return
    const entries = answer.data ?? []
    if (!answer.ok) return answer.code && this.isDoubtful(code, answer.message) ? this.doubt(answer.message) : this.toast(answer.message)
    if (!isGiftCard(entries)) this.preview = entries.length ? { code, entries } : undefined
    else if (this.asked !== code) await this.exchange(this.asked = code)
  }

  onRedemptionBtn() {
    const code = this.exchangeCode.trim()
    return code ? this.exchange(code) : this.toast('兑换码不能为空')
  }

  goExchange() {
    const code = this.preview?.code
    this.preview = undefined
    // empty after a second tap on the pop-up that is closing
    return code && this.exchange(code)
  }

  /** Exchanges a code; starts a sign-in if nobody is signed in. */
  exchange = held(this, async (code: string) => {
    if (await memberThere(this)) await this.getDiscountCode(code)
  })

  private async getDiscountCode(code: string) {
    const answer = await getDiscountCode({ discountCodeNo: code, ...USUAL })
    const isLost = !answer.code || (answer.ok && !answer.data)
    if (!isLost && (answer.ok || this.asked === code)) globalData.exchangeCode = ''
    const entries = answer.data
    if (!entries) {
      if (!isLost && this.isDoubtful(code, answer.message)) return this.doubt(answer.message)
      this.failed = { code, message: answer.message }
      return this.toast(answer.message)
    }

    if (isGiftCard(entries)) {
      this.giftCard = entries[0]
    } else {
      void this.toast('兑换成功')
      await this.wait(1500)
      this.couponList = entries
    }
  }

  /** Whether the code may have been exchanged by the last try, because it is now refused for another reason. */
  private isDoubtful(code: string, message: string): boolean { return this.failed.code === code && this.failed.message !== message }

  private async doubt(message: string) {
    this.failed.code = globalData.exchangeCode = ''
    const look = await this.modal({ title: message, content: '您上一次兑换可能已经成功，请到优惠券或礼品卡中查看。', cancelText: '知道了', confirmText: '去查看' })
    if (look) await this.goCoupon()
  }

  private forget() {
    this.exchangeCode = ''
    this.couponList = []
    this.giftCard = undefined
    globalData.exchangeCode = ''
  }

  goCoupon() {
    this.forget()
    return this.open('packageMy/pages/my-coupon/my-coupon')
  }

  goContinue() { this.forget() }

  goGiftCard() {
    const giftCardNo = this.giftCard?.giftCardNo
    this.forget()
    return giftCardNo && this.open('packageActivity/pages/giftCard/paySucc/paySucc', { giftCardNo, fromType: 'exchange' })
  }

  goPhoneCall() { return makePhone(SERVICE_HOTLINE()) }
  toAgreementPage() { openWebPage(CARD_RULES_URL()) }
}
