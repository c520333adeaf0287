import type { GoodsCategory, MenuGoods } from '@/api/records/menu'
import type { CartLine } from '@/features/cart'
import { toFen, yuanText } from '@/common/money'
import { promotionsOf } from '@/features/cart'

/** The place of a goods in the menu: its category, and its index among the goods on sale there. */
interface Place { wrapindex: number, indexs: number }

/** A goods with all texts of its row, worked out once. */
export interface MenuRow extends Place {
  goods: MenuGoods
  picture: string
  /** labels of time-limited prices */
  limited: string[]
  /** labels of all other offers */
  marks: string[]
  /** yuan, as a text to show */
  price: string
  regular?: string
  /** has several prices and shows the lowest, with "起" */
  from: boolean
  setMeal: boolean
  soldOut: boolean
}

export interface MenuSection {
  id: number
  name: string
  /** picture beside the goods */
  picture: string
  /** picture above them */
  smallPicture: string
  rows: MenuRow[]
  soldOut: MenuRow[]
}

const OFFERS = { name: '优惠', picture: '/pictures/voucher.svg' }

/** The one or two prices in a text such as "￥12-￥18". */
const priceEnds = (text: string | undefined): string[] => (text ?? '').replaceAll('￥', '').split('-')

/** The label for the offer of a set meal. */
export function saleMark({ goodsSaleType, goodsSalePrice = 0 }: Pick<MenuGoods, 'goodsSaleType' | 'goodsSalePrice'>): string {
  return { 2: `立减${goodsSalePrice / 100}元`, 3: '限时优惠', 4: `${goodsSalePrice / 10}折` }[goodsSaleType as 2 | 3 | 4] ?? ''
}

const texts = (list: (string | undefined)[]): string[] => [...new Set(list)].filter((text): text is string => !!text)

/** Goods without a price count as sold out. A set meal never does: its parts are checked when it is put together. */
const isSoldOut = ({ goodsGroupId, goodsStock, defaultPrice }: MenuGoods): boolean =>
  !goodsGroupId && (goodsStock <= 0 || !toFen(priceEnds(defaultPrice).at(-1)))

export function menuRow(goods: MenuGoods, place: Place): MenuRow {
  const setMeal = !!goods.goodsGroupId
  const [low, high] = priceEnds(goods.defaultPrice)
  const lowest = low || '0'
  const several = goods.hasSpec === 1
  // a time-limited price above the regular one is ignored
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
    // a set meal that was bought before has the price of that purchase
    from: setMeal && !goods.orderLatelyBuyDTO ? high !== undefined && (high !== low || several) : several,
    setMeal,
    soldOut: isSoldOut(goods),
  }
}

/** A search result. Unlike the menu, a search also says whether a set meal is in stock. */
export function foundRow(goods: MenuGoods, indexs: number): MenuRow {
  const row = menuRow(goods, { wrapindex: 0, indexs })
  return { ...row, soldOut: row.setMeal ? !((goods.stockStatus ?? 0) > 0) : row.soldOut }
}

/** The cart line of a goods without options; `stock`: pieces that the store has. */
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

/** The categories of the menu, with sold-out goods apart. */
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

/** An item of the goods pane. Its height is known, so that only items on the screen must be drawn. */
export type PaneItem = { top: number, height: number, section: number } & (
  | { kind: 'title' }
  | { kind: 'row', row: MenuRow }
  | { kind: 'fold', open: boolean }
)

/** heights in rpx */
const HEIGHT = { title: 84, row: 228, fold: 84 }
/** rpx that an item grows when letters are twice as large */
const MORE = { title: 0, row: 236, fold: 0 }

/** Empty categories are hidden, but keep their index. */
export const hasGoods = ({ rows, soldOut }: MenuSection): boolean => rows.length + soldOut.length > 0

/** Places all items of the menu. `open`: categories that show their sold-out goods; `letters`: size of the letters, 1 is normal. */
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

/** The items between two heights. */
export function itemsBetween(items: PaneItem[], from: number, to: number): PaneItem[] {
  // finds the first one by binary search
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
