/*
 * Turns a set meal of the catalogue into its menu entry and its detailed answer, with prices and
 * stock taken from the SKUs of the given store. The menu entry sums the required goods and the
 * cheapest or dearest choices, then applies the sale rule to that sum. The detailed answer sends
 * the sums and surcharges without the sale rule, next to the sale type and value.
 */
import type { MenuGoods } from '../../src/api/records/menu'
import type { SetMeal as Answer, SetMealOption } from '../../src/api/records/setMeal'
import type { Store } from '../stores/data'
import type { SetMeal } from './catalogue'
import { yuanText } from '../../src/common/money'
import { findGoods, picture, skusOf } from './skus'

/** The price of a set meal whose parts cost `full` fen together. */
export function setMealPrice({ saleType, salePrice }: SetMeal, full: number): number {
  // saleType must be 1 to 4 and picks an entry: the plain sum, the sum less salePrice, salePrice
  // itself, or salePrice percent of the sum. With type 4, 3550 fen at 85 gives 3017.5, rounded
  // down to 3017. A deduction above the sum ends at 0.
  return Math.max(0, [full, full - salePrice, salePrice, Math.floor(full * salePrice / 100)][saleType - 1]!)
}

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0)
/**
 * The id must exist in the catalogue; an unknown one makes skusOf throw.
 */
const skusIn = (id: number, store: Store) => skusOf(findGoods(id)!, store)
const requiredPrice = ({ required }: SetMeal, store: Store) => sum(required.map(id => skusIn(id, store)[0]!.price))

/** A set meal as the menu shows it, with its lowest and highest price. */
export function setMealGoods(meal: SetMeal, store: Store): MenuGoods {
  // Each goods counts once per group, with its cheapest or dearest variant. For two choices from
  // goods priced 900 or 1100, 1000, and 700, the range is 700 + 900 = 1600 to 1100 + 1000 = 2100.
  const prices = meal.groups.map(({ goods, quantity }) => {
    const all = goods.map(id => skusIn(id, store).map(({ price }) => price))
    const some = (from: number[]) => sum(from.slice(0, quantity))
    return [some(all.map(one => Math.min(...one)).sort((a, b) => a - b)), some(all.map(one => Math.max(...one)).sort((a, b) => b - a))]
  })
  const [least, most] = [0, 1].map(end => requiredPrice(meal, store) + sum(prices.map(one => one[end]!))) as [number, number]
  // Stock status looks at the first variant of the required goods only; sold-out choices in the
  // groups don't change it.
  return {
    id: meal.id,
    goodsName: meal.name,
    goodsDesc: meal.introduction,
    goodsPictureUrlList: [picture(meal.picture)],
    defaultPrice: `￥${yuanText(setMealPrice(meal, least))}-￥${yuanText(setMealPrice(meal, most))}`,
    min: meal.saleType === 1 ? undefined : least,
    hasSpec: 0,
    goodsStock: 0,
    stockStatus: meal.required.every(id => skusIn(id, store)[0]!.stock) ? 1 : 0,
    goodsGroupId: meal.id,
    goodsSaleType: meal.saleType,
    goodsSalePrice: meal.salePrice,
  }
}

/**
 * `least` is the lowest variant price in the group, so addPrice is never negative: variants of 700
 * and 900 fen get 0 and 200. The combined relation id stays unambiguous while SKU ids are below
 * 100000.
 */
function option(meal: SetMeal, id: number, least: number, store: Store, chosen: boolean): SetMealOption {
  const one = findGoods(id)!
  const skus = skusOf(one, store)
  return {
    goodsId: id,
    goodsName: one.name,
    goodsPictureUrlList: [picture(one.picture)],
    defaultChoosedFlag: chosen ? 1 : 0,
    statusShop: 1,
    stockStatusShop: skus.some(({ stock }) => stock > 0) ? 1 : 0,
    specGroupList: one.specs.map(({ specName, specGroupItemList }) => ({ specName, specGroupItemList })),
    goodsAttributeList: one.attributes,
    goodsEntryRelationDTOList: skus.map(sku => ({
      id: meal.id * 100000 + sku.id,
      specGroupItem: sku.specGroupItem,
      goodsStock: sku.stock,
      goodsSailPrice: sku.price,
      addPrice: sku.price - least,
      logoutStatus: sku.logoutStatus,
      picUrl: sku.picUrl,
    })),
  }
}

/** All goods and options of a set meal. */
export function setMealAnswer(meal: SetMeal, store: Store): Answer {
  return {
    id: meal.id,
    goodsName: meal.name,
    goodsDesc: meal.description,
    goodsHeadPicUrl: picture(meal.picture),
    goodsPicUrl: picture(meal.picture),
    introduction: meal.introduction,
    goodsSaleType: meal.saleType,
    goodsSalePrice: meal.salePrice,
    requirdGoodsPrice: requiredPrice(meal, store),
    requiredGoods: meal.required.map(id => {
      const one = findGoods(id)!
      // A required goods has no choice of variant; this is the same first SKU that requiredPrice
      // counts.
      const [sku] = skusOf(one, store) as [ReturnType<typeof skusOf>[number]]
      return {
        goodsId: id,
        goodsStock: sku.stock,
        specGroupItem: sku.specGroupItem,
        specGroupItemName: sku.specGroupItemName,
        goodsSkuInfo: { skuName: one.name, picUrl: sku.picUrl },
        goodsDetail: { goodsName: one.name, goodsPictureUrlList: [picture(one.picture)], goodsAttributeList: one.attributes },
      }
    }),
    goodsEntryList: meal.groups.map(({ name, quantity, goods, chosen = [] }) => {
      const least = Math.min(...goods.flatMap(id => skusIn(id, store).map(({ price }) => price)))
      return {
        goodsEntryName: name,
        goodsOptionalQuantity: quantity,
        goodsEntryRelationMainDTOList: goods.map(id => option(meal, id, least, store, chosen.includes(id))),
      }
    }),
  }
}
