/*
 * Pins down how a SKU is matched to chosen options, priced and labelled. The choice tests share
 * one milk tea with SKUs that are sold out, unpriced or carry a logoutStatus, so a test needing
 * other stock copies it.
 */
import type { GoodsSpecData } from '@/api/records/menu'
import { expect, it } from 'vitest'
import { canChoose, choiceText, defaultChoice, findSku, skuMarks, skuPrice } from './skuMatrix'

const sku = (id: number, specGroupItem: string, stock: number, more = {}) => ({ id, specGroupItem, stock, price: 1500, logoutStatus: 0, picUrl: '', ...more })

const milkTea: GoodsSpecData = {
  goodsId: 1,
  goodsName: '鲜奶茶',
  specGroupList: [
    { specName: '杯型', specGroupItemList: [{ id: 11, itemValue: '中杯' }, { id: 12, itemValue: '大杯' }] },
    { specName: '温度', specGroupItemList: [{ id: 112, itemValue: '冰' }, { id: 5, itemValue: '热' }] },
  ],
  goodsAttributeList: [{ attributeName: '甜度', attributeValueList: [{ id: 31, attributeValue: '半糖' }, { id: 32, attributeValue: '全糖' }] }],
  goodsSkuInfoList: [sku(4, '11,112', 0), sku(0, '11,5', 9, { price: 0 }), sku(3, '[12,5]', 9), sku(2, '12,112', 3), sku(1, '11,5', 4, { logoutStatus: 1 })],
}

// By ascending id, SKU 0 fails on its price and SKU 1 on logoutStatus, so SKU 2 gives 12,112. Item
// 11 can't join 112 because SKU 4 has no stock; item 5 joins 12 through SKU 3, whose brackets are
// stripped before comparing.
it('opens with the first SKU that can be bought and greys what leads nowhere', () => {
  const choice = defaultChoice(milkTea)
  expect(choice).toEqual({ specs: [12, 112], attributes: [31] })
  expect(choiceText(milkTea, choice)).toBe('大杯/冰/半糖')
  expect(canChoose(milkTea, choice.specs, 0, 11)).toBe(false)
  expect(canChoose(milkTea, choice.specs, 1, 5)).toBe(true)
  expect(findSku(milkTea, [12, 5])?.id).toBe(3)
})

it('keeps the first of everything when nothing is left', () => {
  const empty = { ...milkTea, goodsSkuInfoList: milkTea.goodsSkuInfoList!.map(one => ({ ...one, stock: 0 })) }
  expect(defaultChoice(empty).specs).toEqual([11, 112])
})

// Only a price below 1500 yields `regular`: the factor 0.8 gives 1200, while 1600 loses to the
// SKU's own price.
it.each([
  ['no discount', {}, { price: 1500 }],
  ['a price of its own', { activityPrice: 1290 }, { price: 1290, regular: 1500 }],
  ['a share of the price', { activityDiscount: 0.8 }, { price: 1200, regular: 1500 }],
  ['a price above the regular one', { activityPrice: 1600 }, { price: 1500 }],
])('prices a SKU with %s', (_, discount, expected) => {
  const list = Object.keys(discount).length ? [{ activityId: 1, label: '限时', ...discount }] : []
  expect(skuPrice(sku(1, '', 1, { marketTimeLimitDiscountList: list }))).toEqual(expected)
})

it('names each promotion once', () => {
  const marked = sku(1, '', 1, {
    marketTimeLimitDiscountList: [{ activityId: 1, label: '买一送一', activityPrice: 900 }],
    marketFullMinusActivityList: [{ activityId: 2, goodsMark: '买一送一' }, { activityId: 3, goodsMark: '满30减5' }],
  })
  // The discount's label counts because 900 is below 1500; the same text from the other list is
  // then dropped.
  expect(skuMarks(marked)).toEqual(['买一送一', '满30减5'])
})

it('can be chosen also where its ids have more digits than a number holds', () => {
  const ids = ['1840000000000000011', '1840000000000000012']
  // JSON.parse returns any, so string ids can stand where the types say number.
  const long = JSON.parse(JSON.stringify({
    specGroupList: [{ specGroupItemList: ids.map(id => ({ id })) }],
    goodsSkuInfoList: ids.map((id, index) => ({ id, specGroupItem: id, price: 1500, stock: index })),
  }))
  // Subtracting these ids rounds both to the same number, so the sort keeps list order and the
  // stock decides: 0 for the first, 1 for the second.
  const { specs } = defaultChoice(long)
  expect([specs, findSku(long, specs)?.id, ...ids.map((id: any) => canChoose(long, specs, 0, id))]).toEqual([[ids[1]], ids[1], false, true])
})
