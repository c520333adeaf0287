/*
 * Pins down, with tables of cases, what customers read on decorated pages: the price and labels of
 * a goods tile, the category names of a module, and the button and progress of a task. Each case
 * goes straight into a function that needs no page or back end, and its answer is compared with
 * the expected one. Small builders fill in the required fields, so a row names only what matters
 * to it.
 */
import type { MallGoodsTile } from '@/api/records/mall'
import type { PointCardTask } from '@/api/records/task'
import { describe, expect, it } from 'vitest'
import { tileCost } from '@/features/mall/tiles'
import { taskButton, taskProgress } from '@/features/task/taskList'
import { categoriesFrom } from './categoryGoods'

/**
 * `more` is spread last, so a case can replace the usual price of 1990 fen, as the group rows do.
 */
const goods = (more: Partial<MallGoodsTile>): MallGoodsTile => ({ goodsId: 1, goodsName: '', salePrice: 1990, ...more })
/**
 * Without labels the discount list is empty but present, which stands for a variant without a
 * discount.
 */
const sku = (...labels: string[]) => ({ timeLimitDiscountMallVOList: labels.map((label, id) => ({ id, label })) })

describe('a goods in a list', () => {
  // The second row expects each word once, although 特惠 occurs in two labels. In the third,
  // `...sku('券包特惠')` puts the discount list on the goods itself, beside a variant whose label must
  // not appear.
  it.each([
    ['a discount whose last variant has none', { goodsSkuInfoList: [sku('特惠'), sku()] }, undefined],
    ['words joined by a comma', { goodsSkuInfoList: [sku(), sku('特惠,会员', '特惠')] }, ['特惠', '会员']],
    ['a pack by its own discounts', { goodsType: 2, goodsSkuInfoList: [sku('不算')], ...sku('券包特惠') }, ['券包特惠']],
  ])('labels %s', (_, more, labels) => expect(tileCost(goods(more)).discount?.marks).toEqual(labels))

  const reduced = { goodsSkuInfoList: [sku('特惠'), sku('特惠')], activityMinPrice: 990, scribedPrice: 2990 }
  // `toMatchObject` compares just the fields that a row names. The two group rows differ in
  // whether the former price is kept: 1200 stays beside 900, but 1290 is dropped beside 990.
  it.each([
    ['reduced', reduced, true, { word: '折后', price: { fen: 990, was: 2990 }, from: true, short: true }],
    ['in a group, beside a price that fits', { minClubTogetherPrice: 900, salePrice: 1200 }, true, { word: '拼团', price: { fen: 900, was: 1200 } }],
    ['in a group, beside one that does not', { minClubTogetherPrice: 990, salePrice: 1290 }, true, { word: '拼团', price: { was: undefined } }],
    ['in a category, which knows no groups', { minClubTogetherPrice: 900 }, false, { price: { fen: 1990 } }],
    ['for points', { showPointsActivityPrice: '300积分' }, true, { text: '300积分' }],
  ])('costs what it costs %s', (_, more, groups, price) => expect(tileCost(goods(more), undefined, groups)).toMatchObject(price))
})

// In the first row 12 is named by the module but deleted, and 11 exists but isn't named, so 13
// alone remains below the first level. With no entries at all, 11 and 13 both stay and keep their
// own names.
it.each([
  [
    'as a module names them',
    [
      { cetegoryFirstId: 1, cetegoryFirstName: '热卖' },
      { cetegorySecondId: 13, cetegorySecondName: '丙' },
      { cetegorySecondId: 12, cetegorySecondName: '乙' },
    ],
    ['热卖', '丙'],
  ],
  ['only the first, where no other is named', [{ cetegoryFirstId: 1 }], ['好物']],
  ['all that are there, for a page', [], ['好物', '十一', '十三']],
])('lists categories %s', (_, entries, names) => {
  const child = (id: number, categoryName: string, isDelete = 0) => ({ id, categoryName, isDelete })
  const category = { ...child(1, '好物'), children: [child(11, '十一'), child(12, '十二', 1), child(13, '十三')] }
  expect(categoriesFrom(category, entries).map(({ categoryName }) => categoryName)).toEqual(names)
})

it.each([
  [1, 'order', '领取任务'],
  [1, 'browse', '去逛逛'],
  [2, 'share', '去分享'],
  [2, 'cumulative', '去下单'],
  [8, 'browse', '今日已完成'],
  [3, 'share', '领取奖励'],
])('a task in state %i, to %s, says %s', (taskStatus, activityType, text) => {
  expect(taskButton({ id: 1, activityName: '', taskStatus, activityType })).toBe(text)
})

// Progress stops at the threshold: 70 of 50 yuan reads as 50 and 100 percent. A missing amount
// counts as 0.
it.each([
  [{ amountConsumed: 70, thresholdConsumed: 50 }, { text: '已消费50元', percent: 100 }],
  [{ addUpType: 1, thresholdConsumed: 4 }, { text: '已达成0单', percent: 0 }],
  [{ taskStatus: 1 }, undefined],
])('a task that adds up, %o, has come so far: %o', (more, progress) => {
  // `more` comes last so that the third row can replace state 2 by 1, for which no progress is
  // expected.
  expect(taskProgress({ id: 1, activityName: '', taskStatus: 2, activityType: 'cumulative', ...more } as PointCardTask)).toEqual(progress)
})
