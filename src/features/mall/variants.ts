import type { MallGoods, MallGoodsSku, MallSpecGroup } from '@/api/records/mall'
import { replaced } from '@/common/replaced'

export const isPack = ({ goodsType }: Pick<MallGoods, 'goodsType'>): boolean => goodsType === 2

/** Whether the goods are sent by express; others are collected, and packs of coupons need neither. */
export const isSent = (goods: MallGoods): boolean => !isPack(goods) && goods.deliveryType === 2

/** The variants of a goods; a prepaid pack counts as its own only variant. */
export function variantsOf(goods: MallGoods): MallGoodsSku[] {
  if (!isPack(goods)) return goods.goodsSkuInfoList ?? []
  return [{
    ...goods,
    id: 0,
    goodsId: goods.id,
    skuCode: goods.goodsSkuCode ?? '',
    picUrl: goods.goodsPictureUrlList?.[0],
    price: goods.salePrice ?? goods.price ?? 0,
    stockWithLock: goods.stockWithLock ?? 0,
    timeLimitDiscountMallVOList: goods.activityGoodRecordMallVO,
  }]
}

const itemsOf = ({ specGroupItem }: MallGoodsSku): string[] => (specGroupItem || '').split(',').filter(Boolean)

/** The variant with exactly these items, in any order. */
export function findVariant(variants: MallGoodsSku[], items: number[]): MallGoodsSku | undefined {
  const wanted = items.map(String).sort().join()
  return variants.findLast(variant => itemsOf(variant).sort().join() === wanted)
}

/**
 * The variant after a tap on an item, with the other chosen items unchanged. If it doesn't exist, the tap may still lead to a
 * variant that can't be reached by changing one item after another.
 */
export function variantWith(variants: MallGoodsSku[], items: number[], group: number, item: number): MallGoodsSku | undefined {
  const next = findVariant(variants, replaced(items, group, item))
  if (next) return next
  const near = new Set([findVariant(variants, items)])
  // `near` grows while the loop runs
  for (const one of near) {
    const held = one ? itemsOf(one) : []
    for (const other of variants) {
      if (itemsOf(other).filter(id => !held.includes(id)).length <= 1) near.add(other)
    }
  }
  return variants.find(variant => !near.has(variant) && itemsOf(variant).includes(String(item)))
}

/** The items of a variant, in the order of the groups. */
export function choiceOf(groups: MallSpecGroup[], variant: MallGoodsSku | undefined): number[] {
  const items = variant ? itemsOf(variant) : []
  return groups.flatMap(({ specGroupItemList }) => specGroupItemList.find(({ id }) => items.includes(String(id)))?.id ?? [])
}

/** The first combination of items that exists, by their order in the groups. */
export function defaultChoice(groups: MallSpecGroup[], variants: MallGoodsSku[]): number[] {
  const places = (choice: number[]) => choice.map((id, index) => groups[index]!.specGroupItemList.findIndex(item => item.id === id))
  return variants.map(variant => choiceOf(groups, variant))
    .filter(choice => choice.length === groups.length)
    .map(choice => ({ choice, order: places(choice) }))
    .sort((a, b) => a.order.map((place, index) => place - b.order[index]!).find(Boolean) ?? 0)[0]
    ?.choice ?? []
}

/** "草莓；大号" */
export const choiceText = (groups: MallSpecGroup[], choice: number[]): string =>
  groups.map(({ specGroupItemList }, index) => specGroupItemList.find(({ id }) => id === choice[index])?.itemValue).filter(Boolean).join('；')
