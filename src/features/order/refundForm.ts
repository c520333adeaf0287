import type { RefundHandover, RefundReason } from '@/api/records/mallOrder'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { held } from '@/common/locked'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** How refunds of different kinds of orders differ. */
interface Kind {
  /** the list of reasons, or the request for it */
  reasons: RefundReason[] | (() => Promise<Answer<RefundReason[]>>)
  /** whether the customer must describe this reason himself */
  isOther: (reason: RefundReason, index: number) => boolean
  /** why the form can't be sent yet, apart from a missing reason */
  refusal?: () => string
  send: (reason: { refuseReasonType: number, refuseReasonDesc?: string }) => Promise<Answer>
  /** whether the back end has the application already, although its answer got lost */
  arrived: () => Promise<boolean>
}

/** The state of a refund form. The page that creates it says what is refunded, and places `RefundForm.vue`. */
export class RefundForm extends Model {
  handover: RefundHandover = shell.storage.get('refundGoodsList') || { goodsList: [] }
  reasonDeliveryList: RefundReason[] = []
  selectedIdx = -1
  refuseReasonDesc = ''
  choosing = false
  private sent = false

  readonly reason = derived((): RefundReason | undefined => this.reasonDeliveryList[this.selectedIdx])
  readonly isShowOther = derived(() => !!this.reason && this.kind.isOther(this.reason, this.selectedIdx))

  constructor(private readonly page: Page, private readonly kind: Kind) {
    super()
    if (Array.isArray(kind.reasons)) this.reasonDeliveryList = kind.reasons
  }

  /** Loads the reasons; true if they are there. */
  async load(): Promise<boolean> {
    if (Array.isArray(this.kind.reasons)) return true
    const { data, message } = await this.kind.reasons()
    if (data) this.reasonDeliveryList = data
    else void this.page.toast(message)
    return !!data
  }

  async openReasons(): Promise<void> {
    this.choosing = this.reasonDeliveryList.length > 0 || await this.load()
  }

  choose(index: number): void {
    this.selectedIdx = index
    this.choosing = false
  }

  private refusal(): string {
    if (!this.reason) return '请选择退款原因'
    if (this.isShowOther && !this.refuseReasonDesc.trim()) return '请填写其他原因'
    return this.kind.refusal?.() ?? ''
  }

  submit = held(() => this.page, async () => {
    const refusal = this.refusal()
    if (refusal) return void this.page.toast(refusal)
    if (this.sent) return
    const { ok, message } = await this.kind.send({ refuseReasonType: this.reason!.code, ...this.isShowOther && { refuseReasonDesc: this.refuseReasonDesc } })
    this.sent = ok || await this.kind.arrived()
    if (this.sent) void this.page.back()
    else void this.page.toast(message)
  })
}
