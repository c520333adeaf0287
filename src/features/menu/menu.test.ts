/*
 * Checks how back-end goods become menu rows, sections and pane items. A small factory supplies
 * plain goods on sale, and each case overrides just the fields it is about. Prices, labels and
 * places in the menu are compared as finished values, since the page shows them as they are.
 */
import type { MenuGoods } from '@/api/records/menu'
import { expect, it } from 'vitest'
import { layOut, menuRow, menuSections } from './menu'

const goods = (more: Partial<MenuGoods>): MenuGoods => ({ id: 1, goodsName: '', defaultPrice: '19.00', hasSpec: 0, goodsStock: 9, ...more })
const place = { wrapindex: 0, indexs: 0 }

// `min` is in fen, the default price a text in yuan: 1590 is below 19.00 and so replaces it, 2000
// is ignored. For a set meal `min` becomes the regular price instead, even above the range.
it.each<[string, Partial<MenuGoods>, price: string, regular?: string, from?: boolean]>([
  ['a price', {}, '19.00'],
  ['a limited price', { min: 1590 }, '15.9', '19.00'],
  ['no limited price that is above the regular one', { min: 2000 }, '19.00'],
  ['the lowest of several sizes', { min: 1500, hasSpec: 1 }, '15', '19.00', true],
  ['no price at all', { defaultPrice: undefined }, '0'],
  ['a set meal that can get dearer', { goodsGroupId: 9, defaultPrice: '￥12-￥18', min: 2380 }, '12', '23.80', true],
  ['a set meal whose range is none', { goodsGroupId: 9, defaultPrice: '￥15-￥15' }, '15'],
  ['a set meal with one price', { goodsGroupId: 9, defaultPrice: '￥15', hasSpec: 1 }, '15'],
])('writes %s', (_, more, price, regular, from = false) => {
  // An omitted `regular` is compared as undefined, so an unexpected crossed price fails too.
  expect(menuRow(goods(more), place)).toMatchObject({ price, regular, from })
})

it('marks what is offered, each thing once', () => {
  const row = menuRow(
    goods({
      goodsGroupId: 9,
      goodsSaleType: 4,
      goodsSalePrice: 85,
      marketTimeLimitDiscountList: [
        { activityId: 1, label: '限时' },
        { activityId: 2, label: '限时' },
        { activityId: 3, label: '买一送一' },
      ],
      marketFullMinusActivityList: [
        { activityId: 4, goodsMark: '买一送一', fullMinusActivityType: 5 },
        { activityId: 4, goodsMark: '买1送1', fullMinusActivityType: 5 },
      ],
    }),
    place,
  )
  // 85 / 10 gives "8.5折". The label of activity 3 is missing from `limited` because `marks`
  // already has the same text.
  expect(row).toMatchObject({ limited: ['限时'], marks: ['买一送一', '8.5折'] })
})

it('counts places among what is on sale', () => {
  const [, section] = menuSections([
    { id: 1, categoryName: '牛奶' },
    { id: 2, categoryName: '优惠', groupBigPic: 'own', goodsDetailList: [goods({ goodsStock: 0 }), goods({ id: 2 }), goods({ id: 3, defaultPrice: '0.00' })] },
  ])
  // Goods 2 is second in the list but gets `indexs` 0, as sold-out goods aren't counted; a price
  // of 0.00 counts as sold out. The category's name outweighs its own picture.
  expect(section).toMatchObject({
    picture: '/pictures/voucher.svg',
    rows: [{ goods: { id: 2 }, wrapindex: 1, indexs: 0 }],
    soldOut: [{ goods: { id: 1 } }, { goods: { id: 3 } }],
  })
})

it('leaves out categories without goods, and the others keep their places', () => {
  const sections = menuSections([
    { id: 1, categoryName: '空' },
    { id: 2, categoryName: '牛奶', goodsDetailList: [goods({})] },
    { id: 3, categoryName: '售罄', goodsDetailList: [goods({ goodsStock: 0 })] },
  ])
  // No category is open, so the sold-out goods yield a fold but no row.
  expect(layOut(sections, new Set()).map(({ kind, section }) => `${section} ${kind}`)).toEqual(['1 title', '1 row', '2 title', '2 fold'])
})
