import type { GoodsSku, GoodsSpecData } from '@/api/records/menu'
import type { CartLine } from '@/features/cart'
import { numberOf } from '@/api/numbers'
import { yuanText } from '@/common/money'
import { replaced } from '@/common/replaced'
import { discountedPrice } from '@/features/cart'

/** The chosen item of each spec group and value of each attribute, by position; 0: not chosen yet. */
export interface GoodsChoice { specs: number[], attributes: number[] }

const combination = (sku: GoodsSku): string => (sku.specGroupItem ?? '').replace(/[[\]]/g, '')
/** Whether a SKU can be bought; one without a price can't. */
export const forSale = (sku: GoodsSku | undefined): boolean => !!sku && sku.stock > 0 && sku.price > 0 && !sku.logoutStatus

/** The SKU with the chosen specs. */
export function findSku({ specGroupList, goodsSkuInfoList = [] }: GoodsSpecData, specs: number[]): GoodsSku | undefined {
  return specGroupList?.length
    ? goodsSkuInfoList.find(sku => combination(sku) === specs.join(','))
    : goodsSkuInfoList[0]
}

/** The options that are preselected: those of the first SKU that can be bought, else the first ones. */
export function defaultChoice(data: GoodsSpecData): GoodsChoice {
  const attributes = (data.goodsAttributeList ?? []).map(attribute => attribute.attributeValueList[0]!.id)
  const groups = data.specGroupList ?? []
  const sku = groups.length ? [...data.goodsSkuInfoList ?? []].sort((a, b) => a.id - b.id).find(forSale) : undefined
  const specs = sku ? combination(sku).split(',').map(numberOf) : groups.map(group => group.specGroupItemList[0]!.id)
  return { specs, attributes }
}

/** Whether an item can be chosen together with those chosen in other groups. */
export function canChoose({ goodsSkuInfoList = [] }: GoodsSpecData, specs: number[], group: number, itemId: number): boolean {
  const wanted = replaced(specs, group, itemId)
  return goodsSkuInfoList.some(sku => forSale(sku) && combination(sku).split(',').every((id, index) => !wanted[index] || id === String(wanted[index])))
}

/** The present price of a SKU in fen, and the regular one if a time-limited discount applies. */
export function skuPrice(sku: GoodsSku): { price: number, regular?: number } {
  const [discount] = sku.marketTimeLimitDiscountList ?? []
  if (!discount) return { price: sku.price }
  const price = discountedPrice(sku.price, discount)
  return price < sku.price ? { price, regular: sku.price } : { price: sku.price }
}

/** The labels of a SKU's promotions, without duplicates. */
export function skuMarks(sku: GoodsSku): string[] {
  const discounts = skuPrice(sku).regular ? (sku.marketTimeLimitDiscountList ?? []).map(({ label }) => label) : []
  const promotions = (sku.marketFullMinusActivityList ?? []).map(({ goodsMark }) => goodsMark)
  return [...new Set([...discounts, ...promotions])].filter((mark): mark is string => !!mark)
}

type Options = Pick<GoodsSpecData, 'specGroupList' | 'goodsAttributeList'>

/** The names of the chosen spec items, and of the attribute values. */
export function chosenNames(
  { specGroupList = [], goodsAttributeList = [] }: Options,
  { specs, attributes }: GoodsChoice,
): [specs: string[], attributes: string[]] {
  return [
    specGroupList.flatMap(({ specGroupItemList }, index) => specGroupItemList.find(({ id }) => id === specs[index])?.itemValue || []),
    goodsAttributeList.flatMap(({ attributeValueList }, index) => attributeValueList.find(({ id }) => id === attributes[index])?.attributeValue || []),
  ]
}

/** "大杯/少冰" */
export const choiceText = (options: Options, choice: GoodsChoice): string => chosenNames(options, choice).flat().join('/')

/** The cart line for the chosen options; undefined if they can't be bought. */
export function choiceLine(data: GoodsSpecData, choice: GoodsChoice): CartLine | undefined {
  const sku = findSku(data, choice.specs)
  if (!sku || !forSale(sku)) return undefined
  const price = yuanText(sku.price)
  return {
    goodsId: data.goodsId,
    name: data.goodsName,
    pic: sku.picUrl,
    desc: choiceText(data, choice),
    quantity: 0,
    oldPrice: price,
    price,
    goodsMark: data.goodsMark,
    specGroupItemId: choice.specs.map(String),
    attributeId: choice.attributes.map(String),
    goodsStock: sku.stock,
    marketTimeLimitDiscountList: sku.marketTimeLimitDiscountList,
    marketFullMinusActivityList: sku.marketFullMinusActivityList,
  }
}
