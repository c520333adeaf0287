import type { MallGoods, MallGoodsSku, MallSpecGroup } from '@/api/records/mall'
import { replaced } from '@/common/replaced'

export const isPack = ({ goodsType }: Pick<MallGoods, 'goodsType'>): boolean => goodsType === 2

/** Brought to an address; any other goods is collected, and coupons come by themselves. */
export const isSent = (goods: MallGoods): boolean => !isPack(goods) && goods.deliveryType === 2

/** What can be bought of a goods. A prepaid pack is its own only variant. */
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

/** The variant that has just these items, in whatever order they are listed. */
export function findVariant(variants: MallGoodsSku[], items: number[]): MallGoodsSku | undefined {
  const wanted = items.map(String).sort().join()
  return variants.findLast(variant => itemsOf(variant).sort().join() === wanted)
}

/**
 * The variant that a tap on an item of a group leads to. One that can't be come to by changing one item
 * after the other is taken as it is, else nobody could ever choose it.
 */
export function variantWith(variants: MallGoodsSku[], items: number[], group: number, item: number): MallGoodsSku | undefined {
  const next = findVariant(variants, replaced(items, group, item))
  if (next) return next
  const near = new Set([findVariant(variants, items)])
  // what is added is gone through in its turn
  for (const one of near) {
    const held = one ? itemsOf(one) : []
    for (const other of variants) {
      if (itemsOf(other).filter(id => !held.includes(id)).length <= 1) near.add(other)
    }
  }
  return variants.find(variant => !near.has(variant) && itemsOf(variant).includes(String(item)))
}

/** The items of a variant, one a group in their order. */
export function choiceOf(groups: MallSpecGroup[], variant: MallGoodsSku | undefined): number[] {
  const items = variant ? itemsOf(variant) : []
  return groups.flatMap(({ specGroupItemList }) => specGroupItemList.find(({ id }) => items.includes(String(id)))?.id ?? [])
}

/** The first items that make a variant; the first group changes last. */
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
