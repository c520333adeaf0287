import type { VerificationRecord } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import type { ReadOptions } from '@/features/order/orderWatch'
import type { Query } from '@/shell'
import { planDetail, refreshVerificationCode, zqgVerificationRecordList } from '@/api/cycleBuy'
import { getDate } from '@/common/date'
import { RenewedCode } from '@/common/renewedCode'
import { OrderWatch } from '@/features/order/orderWatch'
import { derived } from '@/shell/model'

interface Records { list?: VerificationRecord[] }

/** The code to collect today's delivery of a subscription, and the list of earlier ones. */
export class Verification extends OrderWatch<Records> {
  /** the newest code; needed to ask for the next one */
  private current = ''
  private renewing: Promise<Answer<string>> | undefined = undefined
  code = new RenewedCode(this, 30000, () => this.renew(), Infinity)

  /** number of records at the last request */
  private count = 0
  /** the back end has no code, as nothing is left to collect today */
  private refused = false
  private readonly hasTodays = derived(() => !!this.orderInfo?.list?.some(({ verificationTime }) => verificationTime?.slice(0, 10) === getDate()))
  /** today's delivery was collected */
  readonly collected = derived(() => this.refused && this.hasTodays)

  onLoad({ zqg = '', code = '' }: Partial<Query>) {
    this.orderNo = zqg
    this.current = code
  }

  onShow() {
    this.follow()
    if (this.orderNo) void this.code.start()
  }

  onHide() {
    this.rest()
    this.code.stop()
  }

  // --- collected goods ---

  protected read(options: ReadOptions) { return zqgVerificationRecordList({ orderNo: this.orderNo, paging: false, ...options, isShowModel: !!this.orderInfo }) }
  protected hasEnded = () => false

  protected took({ list = [] }: Records) {
    const isNew = list.length > this.count
    this.count = list.length
    // loads a new code, or learns that there is nothing left to collect
    if (isNew && this.hasTodays) void this.code.start()
  }

  // --- the code ---

  /** One request at a time, since each code can be renewed only once. */
  private renew(): Promise<Answer<string>> {
    this.renewing ??= this.askForCode().finally(() => { this.renewing = undefined })
    return this.renewing
  }

  private async askForCode() {
    const { orderNo } = this
    const ask = () => refreshVerificationCode({ orderNo, verificationCode: this.current, isUnseen: true })
    let answer = await ask()
    if (answer.code && !answer.data) {
      // the plan has the newest code, if an answer got lost or a link without a code has opened the page
      const { data } = await planDetail({ orderNo, isShowModel: true, isQuiet: true })
      const code = String(data?.todayDeliveryPlan?.verificationCode ?? '')
      if (code && code !== this.current) {
        this.current = code
        answer = await ask()
      }
    }
    if (answer.data) this.current = String(answer.data)
    if (answer.code) this.refused = !answer.data
    return answer
  }
}
