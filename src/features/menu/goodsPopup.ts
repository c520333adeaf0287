import type { MenuRow } from './menu'
import type { GoodsChoice } from './skuMatrix'
import type { GoodsSpecData } from '@/api/records/menu'
import type { CartLine } from '@/features/cart'
import { markRaw } from 'vue'
import { getGoodsAttr } from '@/api/store'
import { newest } from '@/common/newest'
import { derived, Model } from '@/shell/model'
import { choiceLine, choiceText, defaultChoice, findSku, forSale, skuMarks, skuPrice } from './skuMatrix'

/** The goods in the open sheet, with the chosen options. */
export class GoodsPopup extends Model {
  shown = false
  row: MenuRow | undefined = undefined
  attr: GoodsSpecData | undefined = undefined
  choice: GoodsChoice = { specs: [], attributes: [] }
  goodNum = 1
  private asking = newest()

  readonly goods = derived(() => this.row?.goods)
  /** has no options, so its count is that of the whole cart line */
  readonly plain = derived(() => this.goods?.hasSpec !== 1)
  /** the SKU that is chosen; for sold-out goods any */
  readonly sku = derived(() => this.attr && (findSku(this.attr, this.choice.specs) ?? this.attr.goodsSkuInfoList?.[0]))
  readonly price = derived(() => this.sku ? skuPrice(this.sku) : { price: 0 })
  readonly marks = derived(() => this.sku ? skuMarks(this.sku) : [])
  readonly text = derived(() => this.attr && !this.plain ? choiceText(this.attr, this.choice) : '')
  readonly soldOut = derived(() => !this.attr?.goodsSkuInfoList?.some(forSale))
  readonly picture = derived(() => this.sku?.picUrl || this.row?.picture || '')

  /** `say` shows a refusal of the back end */
  constructor(private readonly say: (message: string) => unknown) {
    super()
  }

  /**
   * Opens a goods once its SKUs are loaded. `shopCode`: short code of the store; `held`: pieces in the cart.
   * False if it couldn't be loaded, or if something else was opened meanwhile.
   */
  async open(row: MenuRow, shopCode: string, held: number): Promise<boolean> {
    const answer = await this.asking(getGoodsAttr({ goodsId: row.goods.id, shopCode }))
    if (!answer) return false
    const { data, message } = answer
    if (!data) {
      this.say(message)
      return false
    }
    this.row = markRaw(row)
    this.attr = markRaw(data)
    this.choice = defaultChoice(data)
    this.goodNum = this.plain ? held || 1 : 1
    this.shown = true
    return true
  }

  /** Closes the sheet, and keeps goods that are still loading from opening. */
  close(): void {
    this.asking.drop()
    this.shown = false
  }

  /** The cart line for the chosen options; undefined if they can't be bought. */
  line(): CartLine | undefined {
    if (!this.row || !this.attr) return undefined
    const line = choiceLine(this.attr, this.plain ? { specs: [], attributes: [] } : this.choice)
    return line && { ...line, pic: this.picture, wrapindex: this.row.wrapindex, indexs: this.row.indexs }
  }
}
