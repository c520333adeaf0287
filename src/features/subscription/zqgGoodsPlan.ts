import type { Choice } from './zqgGoodsRules'
import type { ZqgConfig, ZqgCount, ZqgSku } from '@/api/records/subscription'
import type { Page } from '@/shell/page'
import { calculatePurchaseNum, findBySkuId } from '@/api/cycleBuy'
import { FAILED } from '@/api/request'
import { newest } from '@/common/newest'
import { derived, Model } from '@/shell/model'
import { ZqgGoodsRange } from './zqgGoodsRange'
import { rangeText, ruleText } from './zqgGoodsRules'

/** What the plan needs to know of the sheet: the goods, and where they come from. */
interface Subscribed {
  page: Page
  sku: ZqgSku | undefined
  variant: { id: number | string } | undefined
  type: number
  shopCode: string
}

const nothing = (): Choice => ({ deliveryRule: '', cycle: '', custom: false, range: [], deliveryNum: 1 })

/** The days of a subscription and the pieces for each delivery. The back end offers the choices and counts the total. */
export class ZqgGoodsPlan extends Model {
  config: ZqgConfig | undefined = undefined
  failure = ''
  choice = nothing()
  deliveryTimeMode = 1
  own: ZqgGoodsRange

  count: ZqgCount | undefined = undefined
  /** `count` still belongs to the former choice */
  outdated = false
  countFailure = ''
  private loading = newest()
  private counting = newest()

  constructor(readonly sheet: Subscribed) {
    super()
    this.own = new ZqgGoodsRange(this)
  }

  readonly tip = derived(() => ruleText(this.choice.deliveryRule, this.sheet.type))
  readonly complete = derived(() => {
    const { deliveryRule, cycle, custom, range } = this.choice
    return !!deliveryRule && (custom ? range.length === 2 : cycle !== '')
  })

  readonly days = derived(() => rangeText(this.choice.custom ? this.choice.range : this.count?.deliveryPlanList))
  /** the fewest pieces that can be ordered, if the total is below that */
  readonly least = derived(() => {
    const { purchaseNum = 0, minimumDeliveryQuantity = 0 } = this.count ?? {}
    return this.count && purchaseNum < minimumDeliveryQuantity ? minimumDeliveryQuantity : undefined
  })

  /** Loads the choices for this store. */
  async load(): Promise<void> {
    this.config = undefined
    this.failure = ''
    const { sku, type, shopCode } = this.sheet
    const answer = await this.loading(findBySkuId({ activityId: sku!.activityId, deliveryType: type, shopCode, isShowModel: true }))
    if (answer) { this.config = answer.data; this.failure = answer.data ? '' : answer.message }
  }

  /** Clears the choice, and ignores answers that are still on their way. */
  clear(): void {
    this.loading.drop()
    this.own.close()
    this.change(nothing())
  }

  /** Changes the choice and counts the total again. */
  change(choice: Partial<Choice>): void {
    Object.assign(this.choice, choice)
    void this.calculate()
  }

  /** Clears the customer's own period too, since its days belong to the former rule. */
  chooseRule(deliveryRule: string): void {
    if (deliveryRule !== this.choice.deliveryRule) this.change({ deliveryRule, range: [] })
  }

  chooseCycle(cycle: number | string): void {
    if (cycle !== this.choice.cycle) this.change({ cycle, custom: false, range: [] })
  }

  choseCustom(): void {
    if (!this.choice.custom) this.change({ cycle: '', custom: true })
    void this.own.open()
  }

  chooseTime(deliveryTimeMode: number): void {
    this.deliveryTimeMode = deliveryTimeMode
    void this.calculate()
  }

  /** The fields of a request for the total. */
  wanted({ deliveryRule, cycle, range: [startTime = '', endTime = ''], deliveryNum } = this.choice) {
    const { sku, variant, type: deliveryType, shopCode } = this.sheet
    return {
      activityId: sku!.activityId,
      goodsId: sku!.goodsId,
      skuId: variant?.id,
      deliveryType,
      shopCode,
      deliveryRule,
      cycle,
      startTime,
      endTime,
      deliveryNum,
      timeSlot: '',
      deliveryTimeMode: this.deliveryTimeMode,
    }
  }

  async calculate(): Promise<void> {
    this.countFailure = ''
    if (!this.complete) {
      this.counting.drop()
      this.count = undefined
      this.outdated = false
      return
    }
    this.outdated = true
    const answer = await this.counting(calculatePurchaseNum({ ...this.wanted(), needSave: false, isShowModel: true }))
    if (answer) {
      this.count = answer.data
      this.countFailure = answer.data ? '' : answer.message
      this.outdated = false
    }
  }

  /** Stores the plan for the checkout. Undefined if that was refused, or if the choice was changed meanwhile. */
  async save(): Promise<ZqgCount | undefined> {
    if (!this.complete) return
    const answer = await this.counting(calculatePurchaseNum({ ...this.wanted(), needSave: true }))
    if (!answer) return
    const { data, message } = answer
    if (data) {
      this.count = data
      this.countFailure = ''
      this.outdated = false
    } else if (this.outdated) {
      void this.calculate()
    }
    // without the number of the plan, the checkout would order the goods once
    if (!data?.zqgOrderNo) void this.sheet.page.toast(message || FAILED, { duration: 3000 })
    return data?.zqgOrderNo && !this.least ? data : undefined
  }
}
