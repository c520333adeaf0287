import type { GoodsCategory, MenuGoods } from '@/api/records/menu'
import type { CartLine } from '@/features/cart'
import { toFen, yuanText } from '@/common/money'
import { promotionsOf } from '@/features/cart'

/** Where the menu has a goods: the category, and its place among what is on sale there. */
interface Place { wrapindex: number, indexs: number }

/** A goods ready to be drawn; everything that a row says is worked out once. */
export interface MenuRow extends Place {
  goods: MenuGoods
  picture: string
  /** marks of limited prices, and of everything else that is offered */
  limited: string[]
  marks: string[]
  /** yuan, as it is written */
  price: string
  regular?: string
  /** the lowest of several prices: "起" */
  from: boolean
  setMeal: boolean
  soldOut: boolean
}

export interface MenuSection {
  id: number
  name: string
  /** beside the goods, and above them */
  picture: string
  smallPicture: string
  rows: MenuRow[]
  soldOut: MenuRow[]
}

const OFFERS = { name: '优惠', picture: '/pictures/voucher.svg' }

/** The ends of a price text such as "￥12-￥18". */
const priceEnds = (text: string | undefined): string[] => (text ?? '').replaceAll('￥', '').split('-')

/** What is offered on a set meal. */
export function saleMark({ goodsSaleType, goodsSalePrice = 0 }: Pick<MenuGoods, 'goodsSaleType' | 'goodsSalePrice'>): string {
  return { 2: `立减${goodsSalePrice / 100}元`, 3: '限时优惠', 4: `${goodsSalePrice / 10}折` }[goodsSaleType as 2 | 3 | 4] ?? ''
}

const texts = (list: (string | undefined)[]): string[] => [...new Set(list)].filter((text): text is string => !!text)

/** Nothing is given away for want of a price. A set meal never runs out here; its parts are looked at when it is put together. */
const isSoldOut = ({ goodsGroupId, goodsStock, defaultPrice }: MenuGoods): boolean => !goodsGroupId && (goodsStock <= 0 || !toFen(priceEnds(defaultPrice).at(-1)))

export function menuRow(goods: MenuGoods, place: Place): MenuRow {
  const setMeal = !!goods.goodsGroupId
  const [low, high] = priceEnds(goods.defaultPrice)
  const lowest = low || '0'
  const several = goods.hasSpec === 1
  // nobody pays a limited price above the regular one
  const min = setMeal || (goods.min ?? 0) < toFen(lowest) ? goods.min : undefined
  const offers = promotionsOf(goods)
  const marks = texts([...offers.map(({ type, rule }) => type === 9 ? rule.goodsMark : ''), setMeal ? saleMark(goods) : ''])
  return {
    ...place,
    goods,
    picture: goods.goodsPictureUrlList?.[0] ?? '',
    limited: texts(offers.map(({ type, rule }) => type === 4 ? rule.label : '')).filter(label => !marks.includes(label)),
    marks,
    price: !setMeal && min ? yuanText(min, { short: true }) : lowest,
    regular: min ? (setMeal ? yuanText(min) : lowest) : undefined,
    // a set meal bought before comes with its own price
    from: setMeal && !goods.orderLatelyBuyDTO ? high !== undefined && (high !== low || several) : several,
    setMeal,
    soldOut: isSoldOut(goods),
  }
}

/** The same in a list of what a search has found, which says of set meals too whether they can be had. */
export function foundRow(goods: MenuGoods, indexs: number): MenuRow {
  const row = menuRow(goods, { wrapindex: 0, indexs })
  return { ...row, soldOut: row.setMeal ? !((goods.stockStatus ?? 0) > 0) : row.soldOut }
}

/** The cart line of a goods without anything to choose, of which the store has `stock` pieces. */
export function plainLine({ goods, picture, wrapindex, indexs }: MenuRow, stock: number): CartLine {
  const price = yuanText(toFen(priceEnds(goods.defaultPrice)[0]))
  return {
    goodsId: goods.id,
    name: goods.goodsName,
    pic: picture,
    desc: '',
    quantity: 0,
    oldPrice: price,
    price,
    wrapindex,
    indexs,
    specGroupItemId: [],
    attributeId: [],
    goodsStock: stock,
    marketTimeLimitDiscountList: goods.marketTimeLimitDiscountList,
    marketFullMinusActivityList: goods.marketFullMinusActivityList,
  }
}

/** Sorts what can't be bought to the end of each category. */
export function menuSections(categories: GoodsCategory[]): MenuSection[] {
  return categories.map(({ id, categoryName, groupBigPic = '', groupSmallPic = '', goodsDetailList = [] }, wrapindex) => {
    const fixed = categoryName === OFFERS.name ? OFFERS.picture : ''
    return {
      id,
      name: categoryName,
      picture: fixed || groupBigPic || groupSmallPic,
      smallPicture: fixed || groupSmallPic || groupBigPic,
      rows: goodsDetailList.filter(goods => !isSoldOut(goods)).map((goods, indexs) => menuRow(goods, { wrapindex, indexs })),
      soldOut: goodsDetailList.filter(isSoldOut).map((goods, indexs) => menuRow(goods, { wrapindex, indexs })),
    }
  })
}

/** Something of known height in the goods pane, so that only what is on the screen has to be drawn. */
export type PaneItem = { top: number, height: number, section: number } & (
  | { kind: 'title' }
  | { kind: 'row', row: MenuRow }
  | { kind: 'fold', open: boolean }
)

/** Heights in rpx, and how much more letters of twice the size take. */
const HEIGHT = { title: 84, row: 228, fold: 84 }
const MORE = { title: 0, row: 236, fold: 0 }

/** A category without any goods isn't shown, but keeps its place among the others. */
export const hasGoods = ({ rows, soldOut }: MenuSection): boolean => rows.length + soldOut.length > 0

/** Lays the menu out; `open` tells of which categories the sold-out goods are shown, `letters` how large the person wants them. */
export function layOut(sections: MenuSection[], open: ReadonlySet<number>, letters = 1): PaneItem[] {
  const items: PaneItem[] = []
  let top = 0
  const add = (item: { kind: 'title' } | { kind: 'row', row: MenuRow } | { kind: 'fold', open: boolean }, section: number) => {
    const height = HEIGHT[item.kind] + MORE[item.kind] * Math.max(0, letters - 1)
    items.push({ ...item, section, top, height })
    top += height
  }
  sections.forEach((one, section) => {
    if (!hasGoods(one)) return
    const { rows, soldOut } = one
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
