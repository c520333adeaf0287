import type { GoodsChoice } from './skuMatrix'
import type { GoodsSpecData, MenuGoods } from '@/api/records/menu'
import { markRaw } from 'vue'
import { getGoodsAttr } from '@/api/store'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { plainLine } from './menu'
import { canChoose, choiceLine, choiceText, defaultChoice, findSku, skuMarks, skuPrice } from './skuMatrix'

/** The goods that the customer looks at, with what is chosen about it. */
export class GoodsPopup extends Model {
  shown = false
  goods: MenuGoods | undefined = undefined
  attr: GoodsSpecData | undefined = undefined
  choice: GoodsChoice = { specs: [], attributes: [] }
  goodNum = 1
  private asked = 0

  /** nothing to choose: the count stands for the whole line */
  plain = derived(() => Number(this.goods?.hasSpec) !== 1)
  sku = derived(() => this.attr && findSku(this.attr, this.choice.specs))
  price = derived(() => this.sku ? skuPrice(this.sku) : { price: 0 })
  marks = derived(() => this.sku ? skuMarks(this.sku) : [])
  text = derived(() => this.attr && !this.plain ? choiceText(this.attr, this.choice) : '')
  soldOut = derived(() => this.plain && !((this.sku?.stock ?? 0) > 0))
  picture = derived(() => this.sku?.picUrl || this.goods?.goodsPictureUrlList?.[0] || '')

  /** Opens a goods of a store once its SKUs are known; `held` pieces of it are in the cart. */
  async open(goods: MenuGoods, shopCode: string, held: number): Promise<void> {
    const asked = ++this.asked
    const { data, message } = await getGoodsAttr({ goodsId: goods.id, shopCode: shopCode.slice(-4) })
    if (asked !== this.asked) return
    if (!data) return shell.toast(message, { duration: 2000 })
    this.goods = markRaw(goods)
    this.attr = markRaw(data)
    this.choice = defaultChoice(data)
    this.goodNum = this.plain ? held || 1 : 1
    this.shown = true
  }

  canChoose(group: number, itemId: number): boolean {
    return !!this.attr && canChoose(this.attr, this.choice.specs, group, itemId)
  }

  onChooseAttr(group: number, itemId: number): void {
    if (this.canChoose(group, itemId)) this.choice.specs = this.choice.specs.with(group, itemId)
    else void shell.toast('该选项不可选')
  }

  onChooseNoAttr(attribute: number, valueId: number): void {
    this.choice.attributes = this.choice.attributes.with(attribute, valueId)
  }

  /** The line that the choice makes; nothing while it can't be bought. */
  line() {
    if (!this.goods || !this.attr) return undefined
    return this.plain ? plainLine({ ...this.goods, goodsStock: this.sku?.stock ?? 0 }) : choiceLine(this.attr, this.choice)
  }
}
