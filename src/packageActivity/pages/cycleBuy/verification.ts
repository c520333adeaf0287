import type { VerificationRecord } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import { refreshVerificationCode, zqgVerificationRecordList } from '@/api/cycleBuy'
import { RenewedCode } from '@/common/renewedCode'
import { Page } from '@/shell/page'

/** The code with which today's bottles of a subscription are collected, and what was collected before. */
export class Verification extends Page {
  orderNo = ''
  /** the newest one known; the next is asked for with it */
  private current = ''
  private renewing: Promise<Answer<string>> | undefined = undefined
  /** why there is no new one */
  refusal = ''
  records: VerificationRecord[] = []
  failure = ''
  /** the clock asks for the next one: nothing covers the one that is held out */
  private quiet = false
  code = new RenewedCode(this, 30000, () => this.renew())

  onLoad({ zqg = '', code = '' }: Partial<Query>) {
    this.orderNo = zqg
    this.current = code
    void this.load()
  }

  onShow() { if (this.orderNo) this.refresh() }
  onHide() { this.code.stop() }

  onSignedIn() {
    void this.load()
    this.onShow()
  }

  refresh() {
    this.quiet = false
    void this.code.start()
  }

  async load() {
    if (!this.orderNo) return void (this.failure = '没有找到这个订单')
    const { data, message } = await zqgVerificationRecordList({ orderNo: this.orderNo, paging: false })
    this.failure = data ? '' : message
    this.records = data?.list ?? []
  }

  /** One at a time: each code is worth one renewal. */
  private renew(): Promise<Answer<string>> {
    this.renewing ??= this.askForCode().finally(() => { this.renewing = undefined })
    return this.renewing
  }

  private async askForCode() {
    const answer = await refreshVerificationCode({ orderNo: this.orderNo, verificationCode: this.current, isShowModel: this.quiet })
    this.quiet = true
    if (answer.data) this.current = answer.data
    this.refusal = answer.data ? '' : answer.message
    return answer
  }
}
