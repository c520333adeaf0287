import type { GoodsChoice } from './skuMatrix'
import type { GoodsSpecData } from '@/api/records/menu'
import type { RequiredGoods, SetMeal, SetMealOption, SetMealSku } from '@/api/records/setMeal'
import type { CartLine, SetMealPart } from '@/features/cart'
import { yuanText } from '@/common/money'
import { chosenNames } from './skuMatrix'

/** A chosen goods of a group; `index`: its position there. `choice` is absent until its options were chosen. */
export interface Selection { index: number, option: SetMealOption, choice?: GoodsChoice }

export const hasOptions = ({ specGroupList, goodsAttributeList }: Pick<SetMealOption, 'specGroupList' | 'goodsAttributeList'>): boolean =>
  !!(specGroupList?.length || goodsAttributeList?.length)
/** Whether a goods of a group can be chosen. If it has variants, one of them must have a price; without variants it may cost nothing. */
export const canBeHad = ({ stockStatusShop, statusShop, specGroupList, goodsEntryRelationDTOList }: SetMealOption): boolean =>
  stockStatusShop === 1
  && statusShop === 1
  && !!goodsEntryRelationDTOList?.some(
    ({ goodsStock, logoutStatus, goodsSailPrice }) => goodsStock > 0 && !logoutStatus && (!specGroupList?.length || goodsSailPrice > 0),
  )

const marked = (items: { id: number, defaultChoosedFlag?: boolean | number }[]): number => items.find(({ defaultChoosedFlag }) => defaultChoosedFlag)?.id ?? 0

/** Converts a goods of a group to the form of menu goods. */
export function optionData({ goodsId, goodsName, specGroupList, goodsAttributeList, goodsEntryRelationDTOList = [] }: SetMealOption): GoodsSpecData {
  const goodsSkuInfoList = goodsEntryRelationDTOList.map(({ id, specGroupItem, goodsSailPrice, goodsStock, logoutStatus, picUrl = '' }) =>
    ({ id, specGroupItem, price: goodsSailPrice, stock: goodsStock, logoutStatus, picUrl }))
  return { goodsId, goodsName, specGroupList, goodsAttributeList, goodsSkuInfoList }
}

/** The preselected options of a goods. */
export function markedChoice({ specGroupList = [], goodsAttributeList = [] }: SetMealOption): GoodsChoice {
  return {
    specs: specGroupList.map(group => marked(group.specGroupItemList)),
    attributes: goodsAttributeList.map(attribute => marked(attribute.attributeValueList)),
  }
}

/** The attributes of a required goods: the preselected ones, else the first. */
export function requiredChoice({ goodsDetail }: RequiredGoods): GoodsChoice {
  return {
    specs: [],
    attributes: (goodsDetail?.goodsAttributeList ?? []).map(({ attributeValueList }) => marked(attributeValueList) || (attributeValueList[0]?.id ?? 0)),
  }
}

/** The names of the specs and attributes that are still to be chosen. */
export function openChoices({ specGroupList, goodsAttributeList }: GoodsSpecData, { specs, attributes }: GoodsChoice): string[] {
  return [
    ...(specGroupList ?? []).filter((_, index) => !specs[index]).map(({ specName }) => specName),
    ...(goodsAttributeList ?? []).filter((_, index) => !attributes[index]).map(({ attributeName }) => attributeName),
  ]
}

/** The preselected goods of each group, up to the number that must be chosen. */
export function markedSelections({ goodsEntryList = [] }: SetMeal): Selection[][] {
  return goodsEntryList.map(({ goodsOptionalQuantity, goodsEntryRelationMainDTOList = [] }) => {
    const chosen = goodsEntryRelationMainDTOList.map(selected).filter(({ option }) => option.defaultChoosedFlag)
    return chosen.slice(Math.max(0, chosen.length - goodsOptionalQuantity))
  })
}

/** A newly chosen goods, with no options chosen yet. */
export const selected = (option: SetMealOption, index: number): Selection => ({
  index,
  option,
  choice: hasOptions(option) ? undefined : { specs: [], attributes: [] },
})

/** The variant with the chosen options. Attributes only count if variants differ in them. */
export function skuOf({ goodsEntryRelationDTOList = [] }: SetMealOption, choice: GoodsChoice | undefined): SetMealSku | undefined {
  if (!choice) return undefined
  const same = goodsEntryRelationDTOList.filter(({ specGroupItem }) => (specGroupItem ?? '') === choice.specs.join(','))
  return (
    same.find(({ goodsAttributeValue }) => (goodsAttributeValue ?? '') === choice.attributes.join(','))
    ?? same.find(({ goodsAttributeValue }) => !goodsAttributeValue)
  )
}

/** In fen: the price of the set meal, and what its parts would cost together. */
export function priceOf({ requirdGoodsPrice = 0, goodsSaleType, goodsSalePrice = 0 }: SetMeal, selections: Selection[][]): { price: number, full: number } {
  const full = selections.flat().reduce((sum, { option, choice }) => sum + (skuOf(option, choice)?.goodsSailPrice ?? 0), requirdGoodsPrice)
  const price = { 2: full - goodsSalePrice, 3: goodsSalePrice, 4: Math.floor(full * goodsSalePrice / 100) }[goodsSaleType] ?? full
  return { price: Math.max(0, price), full }
}

/** The surcharge of a goods: for the chosen options, else the range. */
export function surchargeText(option: SetMealOption, choice?: GoodsChoice): string {
  const all = (option.goodsEntryRelationDTOList ?? []).map(({ addPrice }) => addPrice || 0)
  const fen = choice ? [skuOf(option, choice)?.addPrice ?? 0] : all
  const dearer = fen.filter(one => one > 0)
  if (!dearer.length) return ''
  if (dearer.length < fen.length) return '部分加价'
  const [least, most] = [Math.min(...dearer), Math.max(...dearer)]
  return `+￥${yuanText(least)}${least === most ? '' : '起'}`
}

/** The first thing that is still to be chosen, and its group. */
export function missingIn({ goodsEntryList = [] }: SetMeal, selections: Selection[][]): { text: string, group: number } | undefined {
  const short = goodsEntryList.findIndex(({ goodsOptionalQuantity }, group) => selections[group]?.length !== goodsOptionalQuantity)
  if (short >= 0) return { text: `请选择${goodsEntryList[short]!.goodsOptionalQuantity}件商品`, group: short }
  const open = selections.findLastIndex(group => group.some(({ choice }) => !choice))
  return open >= 0 ? { text: '请选择商品规格', group: open } : undefined
}

/** The names of the chosen spec items, and of the attribute values, each joined by "|". */
export const namesOf = (options: Pick<SetMealOption, 'specGroupList' | 'goodsAttributeList'>, choice: GoodsChoice): [specs: string, attributes: string] => {
  const [specs, attributes] = chosenNames(options, choice)
  return [specs.join('|'), attributes.join('|')]
}

/** "招牌鲜奶茶（大杯/少冰）（半糖）" */
export const nameWith = (name: string | undefined, names: (string | undefined)[]): string =>
  [name, ...names.flatMap(one => one ? `（${one.replaceAll('|', '/')}）` : [])].join('')

type PartFacts = Pick<SetMealPart, 'goodsId' | 'goodsName' | 'goodsPictureUrlList' | 'specGroupItemId' | 'goodsStock' | 'goodsType' | 'goodsEntryRelationId'>

function partOf(facts: PartFacts, attributes: number[], names: [string, string]): SetMealPart {
  const [specGroupItemName, goodsAttributeValueName] = names
  const info = names.filter(Boolean).join(' ').replaceAll('|', '/')
  return { ...facts, attributeId: attributes.map(String), specGroupItemName, goodsAttributeValueName, quantity: 1, goodNum: 1, saInfo: info && `(${info})` }
}

/** All parts of a set meal, for its cart line. */
export function partsOf({ requiredGoods = [] }: SetMeal, required: GoodsChoice[], selections: Selection[][]): SetMealPart[] {
  return [
    ...requiredGoods.map(({ goodsId, goodsStock, specGroupItem, specGroupItemName = '', goodsSkuInfo, goodsDetail = {} }, index) => {
      const [, attributes] = namesOf(goodsDetail, required[index]!)
      return partOf({
        goodsId,
        goodsName: goodsDetail.goodsName ?? goodsSkuInfo?.skuName,
        goodsPictureUrlList: goodsDetail.goodsPictureUrlList,
        specGroupItemId: specGroupItem ? specGroupItem.split(',') : [],
        goodsStock,
        goodsType: 1,
        goodsEntryRelationId: '',
      }, required[index]!.attributes, [specGroupItemName, attributes])
    }),
    ...selections.flat().map(({ option, choice = { specs: [], attributes: [] } }) => {
      const sku = skuOf(option, choice)
      return partOf({
        goodsId: option.goodsId,
        goodsName: option.goodsName,
        goodsPictureUrlList: option.goodsPictureUrlList,
        specGroupItemId: choice.specs.map(String),
        goodsStock: sku?.goodsStock ?? 0,
        goodsType: 2,
        goodsEntryRelationId: sku?.id ?? '',
      }, choice.attributes, namesOf(option, choice))
    }),
  ]
}

/** The cart line of a set meal; `propertyId` distinguishes it from equal ones. */
export function setMealLine(meal: SetMeal, parts: SetMealPart[], price: number, place: Pick<CartLine, 'wrapindex' | 'indexs'>, propertyId: number): CartLine {
  return {
    goodsId: meal.id,
    goodsGroupId: meal.id,
    isGroup: 1,
    groupType: 90,
    isPackage: 1,
    propertyId,
    name: meal.goodsName,
    desc: meal.goodsDesc ?? '',
    pic: meal.goodsPicUrl,
    quantity: 0,
    oldPrice: yuanText(price),
    price: yuanText(price),
    attributeId: [],
    sepcGroupItemId: [],
    ...place,
    goodsStock: Math.min(...parts.map(({ goodsStock }) => goodsStock)),
    preGoodsGroupBOList: parts,
  }
}

/** Updates the line to the present prices of the set meal; undefined if it can't be bought in this form any more. */
export function renewedMeal(line: CartLine, meal: SetMeal): CartLine | undefined {
  const parts = (line.preGoodsGroupBOList ?? []).map(part => ({
    ...part,
    choice: { specs: (part.specGroupItemId ?? []).map(Number), attributes: part.attributeId.map(Number) },
  }))
  const options = (meal.goodsEntryList ?? []).flatMap(({ goodsEntryRelationMainDTOList = [] }) => goodsEntryRelationMainDTOList)
  const selections = parts.filter(({ goodsType }) => goodsType === 2).map(({ goodsId, choice }) => {
    const index = options.findIndex(option => option.goodsId === goodsId && canBeHad(option) && skuOf(option, choice))
    return { index, option: options[index]!, choice }
  })
  const required = (meal.requiredGoods ?? []).map(({ goodsId }) => parts.find(part => part.goodsType === 1 && part.goodsId === goodsId)?.choice)
  if (selections.some(({ option }) => !option) || !required.every(choice => !!choice)) return undefined
  return setMealLine(
    meal,
    partsOf(meal, required, [selections]),
    priceOf(meal, [selections]).price,
    { wrapindex: line.wrapindex, indexs: line.indexs },
    line.propertyId!,
  )
}
