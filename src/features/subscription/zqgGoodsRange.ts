import type { Choice } from './zqgGoodsRules'
import type { ZqgCount } from '@/api/records/subscription'
import type { Page } from '@/shell/page'
import { calculatePurchaseNum } from '@/api/cycleBuy'
import { newest } from '@/common/newest'
import { Model } from '@/shell/model'
import { PICK_UP } from './zqgGoodsRules'

/** The plan that the period is for. */
interface Plan {
  sheet: { page: Page }
  choice: Choice
  wanted(choice: Choice): object
  change(choice: Partial<Choice>): void
}

/** A period that the customer chooses on a calendar; it must be confirmed. */
export class ZqgGoodsRange extends Model {
  shown = false
  /** days with a possible delivery */
  days: string[] = []
  /** the chosen first and last day */
  range: string[] = []
  count: ZqgCount | undefined = undefined
  private opening = newest()
  private counting = newest()

  constructor(private readonly plan: Plan) { super() }

  async open(): Promise<void> {
    const { choice, sheet } = this.plan
    const wanted = this.plan.wanted({ ...choice, range: [] })
    const answer = await this.opening(calculatePurchaseNum(choice.deliveryRule ? wanted : { ...wanted, deliveryType: PICK_UP }))
    if (!answer) return
    if (!answer.data) return void sheet.page.toast(answer.message, { duration: 3000 })
    this.days = answer.data.deliveryPlanList ?? []
    this.shown = true
    await this.choose(choice.range)
  }

  /** Counts the total once both days are chosen. */
  async choose(range: string[]): Promise<void> {
    this.range = range
    this.count = undefined
    if (range.length < 2) return this.counting.drop()
    const answer = await this.counting(calculatePurchaseNum({ ...this.plan.wanted({ ...this.plan.choice, range }), needSave: false, isShowModel: true }))
    if (!answer) return
    this.count = answer.data
    if (!answer.data) void this.plan.sheet.page.toast(answer.message, { duration: 3000 })
  }

  confirm(): void {
    this.plan.change({ range: this.range })
    this.close()
  }

  close(): void {
    this.opening.drop()
    this.counting.drop()
    this.shown = false
  }
}
