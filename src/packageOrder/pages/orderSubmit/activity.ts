import type { Entry } from './entry'
import type { ActivityAlternative, CartLine } from '@/features/cart'
import type { Page } from '@/shell/page'
import { markRaw } from 'vue'
import { yuanText } from '@/common/money'
import { addPieces, alternatives, orderLines } from '@/features/cart'
import { derived, Model } from '@/shell/model'

type Offer = Omit<ActivityAlternative, 'discountsMoneyTotal'> & { discountsMoneyTotal: string }

/** The promotions for one piece of a goods that save something, followed by "none". */
function offersOf(goods: CartLine): Offer[] {
  // promotions with a minimum amount only count for whole carts
  const line = { ...goods, marketFullMinusActivityList: goods.marketFullMinusActivityList?.filter(({ fullMinusType }) => fullMinusType !== 2) }
  const change = addPieces({}, line, 1)
  if (change.refused !== undefined) return []
  return alternatives(change.cart, line)
    .filter(({ promotion, saving }) => !promotion || saving > 0)
    .map(one => markRaw({ ...one, discountsMoneyTotal: yuanText(one.saving) }))
}

/** The promotion for goods of a printed code: the one that saves most, until the customer chooses another. */
export class Activity extends Model {
  activityComputedList: Offer[] = []
  selectActivityIdx = -1
  activityOpen = false
  /** index of the promotion that applies */
  private chosen = -1

  /** fen */
  readonly discountsMoneyTotalMax = derived(() => Math.max(0, ...this.activityComputedList.map(({ saving }) => saving)))

  /** `changed` is called when the customer has chosen another one */
  constructor(private readonly page: Page, private readonly entry: Entry, private readonly changed: () => unknown) { super() }

  /** Finds the promotions once the goods is loaded. */
  compareGetShowData(): void {
    const { sku, goodsCart: [line] } = this.entry
    if (!sku || !line || this.activityComputedList.length) return
    const { marketTimeLimitDiscountList, marketFullMinusActivityList, price, stock } = sku
    if (!marketTimeLimitDiscountList?.length && !marketFullMinusActivityList?.length) return
    this.activityComputedList = offersOf({
      ...(line as CartLine),
      attributeId: [],
      oldPrice: yuanText(price),
      price: yuanText(price),
      goodsStock: stock,
      marketTimeLimitDiscountList,
      marketFullMinusActivityList,
    })
    const best = this.discountsMoneyTotalMax
    if (best) this.apply(this.activityComputedList.findIndex(({ saving }) => saving === best))
  }

  private apply(index: number) {
    this.chosen = index
    const [{ activityId, groupType, noDiscount }] = orderLines(this.activityComputedList[index]!.cart) as [CartLine]
    Object.assign(this.entry.goodsCart[0]!, { noDiscount, activityId: activityId || undefined, groupType: noDiscount ? undefined : groupType })
  }

  openMore(): void {
    this.selectActivityIdx = this.chosen
    this.activityOpen = true
  }

  closeActivity(): void { this.activityOpen = false }

  submitActivity(): void {
    if (this.selectActivityIdx < 0) return void this.page.toast('请选择要切换的活动')
    this.closeActivity()
    this.apply(this.selectActivityIdx)
    this.changed()
  }
}
