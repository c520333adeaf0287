import type { GoodsCategory, MenuGoods } from '@/api/records/menu'
import type { CartLine } from '@/packageOrder/cart'
import { toFen, yuanText } from '@/common/money'

/** A goods ready to be drawn; everything that a row says is worked out once. */
export interface MenuRow {
  goods: MenuGoods
  picture: string
  marks: string[]
  /** fen */
  price: number
  regular?: number
  /** more than one price: "起" */
  from: boolean
  setMeal: boolean
  soldOut: boolean
}

export interface MenuSection {
  id: number
  name: string
  picture: string
  rows: MenuRow[]
  soldOut: MenuRow[]
}

/** The lower end of a price text such as "￥12-￥18", in fen. */
export function lowestPrice(text: string | undefined): number {
  return toFen((text ?? '').split('-')[0]!.replace('￥', '') || 0)
}

function saleMark({ goodsSaleType, goodsSalePrice = 0 }: MenuGoods): string {
  return { 2: `立减${goodsSalePrice / 100}元`, 3: '限时优惠', 4: `${goodsSalePrice / 10}折` }[Number(goodsSaleType) as 2 | 3 | 4] ?? ''
}

export function menuRow(goods: MenuGoods): MenuRow {
  const setMeal = !!goods.goodsGroupId
  const [low, high] = (goods.defaultPrice ?? '').replaceAll('￥', '').split('-')
  const shown = lowestPrice(goods.defaultPrice)
  const promotions = (goods.marketFullMinusActivityList ?? []).map(({ goodsMark }) => goodsMark)
  const discounts = (goods.marketTimeLimitDiscountList ?? []).map(({ label }) => label)
  return {
    goods,
    picture: goods.goodsPictureUrlList?.[0] ?? '',
    marks: [...new Set([...discounts, ...promotions, setMeal ? saleMark(goods) : ''])].filter((mark): mark is string => !!mark),
    price: !setMeal && goods.min ? goods.min : shown,
    regular: goods.min ? (setMeal ? goods.min : shown) : undefined,
    from: Number(goods.hasSpec) === 1 || (setMeal && high !== undefined && high !== low),
    setMeal,
    soldOut: !setMeal && goods.goodsStock <= 0,
  }
}

/** The cart line of a goods without anything to choose. */
export function plainLine(goods: MenuGoods): CartLine {
  const price = yuanText(lowestPrice(goods.defaultPrice))
  return {
    goodsId: goods.id,
    name: goods.goodsName,
    pic: goods.goodsPictureUrlList?.[0] ?? '',
    desc: '',
    quantity: 0,
    oldPrice: price,
    price,
    specGroupItemId: [],
    attributeId: [],
    goodsStock: goods.goodsStock,
    marketTimeLimitDiscountList: goods.marketTimeLimitDiscountList,
    marketFullMinusActivityList: goods.marketFullMinusActivityList,
  }
}

/** Sorts what can't be bought to the end of each category. */
export function menuSections(categories: GoodsCategory[]): MenuSection[] {
  return categories.map(({ id, categoryName, groupBigPic, groupSmallPic, goodsDetailList }) => {
    const all = (goodsDetailList ?? []).map(menuRow)
    return {
      id,
      name: categoryName,
      picture: groupBigPic || groupSmallPic || '',
      rows: all.filter(row => !row.soldOut),
      soldOut: all.filter(row => row.soldOut),
    }
  })
}

/** Something of known height in the goods pane, so that only what is on the screen has to be drawn. */
export type PaneItem = { top: number, height: number, section: number } & (
  | { kind: 'title' }
  | { kind: 'row', row: MenuRow }
  | { kind: 'fold', open: boolean }
)

/** Heights in rpx. */
export const HEIGHT = { title: 84, row: 228, fold: 84 }

/** Lays the menu out; `open` tells of which categories the sold-out goods are shown. */
export function layOut(sections: MenuSection[], open: ReadonlySet<number>): PaneItem[] {
  const items: PaneItem[] = []
  let top = 0
  const add = (item: { kind: 'title' } | { kind: 'row', row: MenuRow } | { kind: 'fold', open: boolean }, section: number) => {
    const height = HEIGHT[item.kind]
    items.push({ ...item, section, top, height })
    top += height
  }
  sections.forEach(({ rows, soldOut }, section) => {
    add({ kind: 'title' }, section)
    for (const row of rows) add({ kind: 'row', row }, section)
    if (!soldOut.length) return
    const isOpen = open.has(section)
    if (isOpen) {
      for (const row of soldOut) add({ kind: 'row', row }, section)
    }
    add({ kind: 'fold', open: isOpen }, section)
  })
  return items
}

/** The items that lie between two heights. */
export function itemsBetween(items: PaneItem[], from: number, to: number): PaneItem[] {
  // the items stand in order of their height: find the first by halving
  let low = 0
  let high = items.length
  while (low < high) {
    const middle = (low + high) >> 1
    if (items[middle]!.top + items[middle]!.height <= from) low = middle + 1
    else high = middle
  }
  let end = low
  while (end < items.length && items[end]!.top < to) end++
  return items.slice(low, end)
}
