/*
 * Checks the rules of set meals: what a meal costs, how surcharges are worded, which combination a
 * choice leads to, and when a selection is complete or possible. Small factories build records
 * with harmless defaults, and each case overrides just the fields it is about. Prices are in fen.
 */
import type { SetMeal, SetMealOption } from '@/api/records/setMeal'
import { describe, expect, it } from 'vitest'
import { canBeHad, markedSelections, missingIn, priceOf, selected, skuOf, surchargeText } from './setMeal'

/**
 * The id follows from the surcharge, so combinations in one option need different surcharges to
 * have different ids.
 */
const sku = (addPrice: number, more = {}) => ({ id: addPrice + 1, goodsStock: 9, goodsSailPrice: 500, addPrice, logoutStatus: 0, ...more })
const option = (more: Partial<SetMealOption> = {}): SetMealOption => ({
  goodsId: 1,
  goodsName: '可颂',
  stockStatusShop: 1,
  statusShop: 1,
  goodsEntryRelationDTOList: [sku(0)],
  ...more,
})
const sized = option({ specGroupList: [{ specName: '杯型', specGroupItemList: [{ id: 5, itemValue: '大杯' }] }] })
const group = (goodsOptionalQuantity: number, ...goodsEntryRelationMainDTOList: SetMealOption[]) => ({
  goodsEntryName: '任选',
  goodsOptionalQuantity,
  goodsEntryRelationMainDTOList,
})
const meal = (more: Partial<SetMeal>): SetMeal => ({ id: 9, goodsName: '套餐', goodsPicUrl: '', goodsSaleType: 1, requirdGoodsPrice: 1000, ...more })

it.each([
  ['its parts together', { goodsSaleType: 1 }, 1500],
  ['3 yuan less', { goodsSaleType: 2, goodsSalePrice: 300 }, 1200],
  ['no less than nothing', { goodsSaleType: 2, goodsSalePrice: 9900 }, 0],
  ['a price of its own', { goodsSaleType: 3, goodsSalePrice: 990 }, 990],
  ['85 %, whole fen', { goodsSaleType: 4, goodsSalePrice: 85, requirdGoodsPrice: 833 }, 1133],
])('costs %s', (_, more, price) => {
  // One part at 500 joins the required 1000, giving 1500 before any reduction. The last case is
  // (833 + 500) × 0.85 = 1133.05, cut to 1133.
  expect(priceOf(meal(more), [[selected(option(), 0)]]).price).toBe(price)
})

// A free combination among dearer ones leaves the amount open; otherwise the lowest is named, with
// 起 only if they differ.
it.each([
  [[0], ''],
  [[0, 200, 300], '部分加价'],
  [[200, 300], '+￥2.00起'],
  [[200, 200], '+￥2.00'],
])('says what comes on top of %j', (added, text) => {
  expect(surchargeText(option({ goodsEntryRelationDTOList: added.map(one => sku(one)) }))).toBe(text)
})

it('tells combinations apart by their attributes where they differ in them', () => {
  const [half, full, any] = [sku(1, { goodsAttributeValue: '31' }), sku(2, { goodsAttributeValue: '32' }), sku(3)]
  const choice = { specs: [], attributes: [32] }
  expect(skuOf(option({ goodsEntryRelationDTOList: [half, full] }), choice)).toBe(full)
  // A combination without an attribute value fits attribute 32, while one marked 31 doesn't.
  expect(skuOf(option({ goodsEntryRelationDTOList: [half, any] }), choice)).toBe(any)
})

describe('a choice', () => {
  const groups = meal({ goodsEntryList: [group(2, option(), option(), option()), group(1, sized)] })

  // In the first case the sized option is open too, but the earlier group is reported.
  it.each([
    ['too few of the first group', [[option()], [sized]], { text: '请选择2件商品', group: 0 }],
    ['open options', [[option(), option()], [sized]], { text: '请选择商品规格', group: 1 }],
  ])('is not complete with %s', (_, chosen, expected) => {
    // `map` also passes the position, which becomes the second argument of `selected`.
    expect(missingIn(groups, chosen.map(one => one.map(selected)))).toEqual(expected)
  })

  it('starts with what is marked, but never with too much', () => {
    const marked = option({ defaultChoosedFlag: 1 })
    // Positions 0, 1 and 3 are marked but two are allowed, so the first gives way.
    expect(markedSelections(meal({ goodsEntryList: [group(2, marked, marked, option(), marked)] }))[0]!.map(({ index }) => index)).toEqual([1, 3])
  })

  it('can\'t be made of what has no combination left', () => {
    // A price of 0 rules out the option with sizes, but not the plain one.
    const free = { goodsEntryRelationDTOList: [sku(0, { goodsSailPrice: 0 })] }
    const parts = [option(), option({ statusShop: 0 }), option({ goodsEntryRelationDTOList: [sku(0, { goodsStock: 0 })] }), option(free), { ...sized, ...free }]
    expect(parts.map(canBeHad)).toEqual([true, false, false, true, false])
  })
})
