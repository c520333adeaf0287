/*
 * Turns the lowest and highest price and their discounts, all in fen, into one text in yuan.
 */
import type { DistGoods } from '@/api/records/invitation'
import { yuanText } from '@/common/money'

/** The price for customers of a distributor: "￥10.00~15.00". */
export function priceText({ itemPriceMin, itemPriceMax, discountsPriceMin, discountsPriceMax }: DistGoods): string {
  const [min, max, offMin, offMax] = [itemPriceMin, itemPriceMax, discountsPriceMin, discountsPriceMax].map(fen => fen || 0) as [number, number, number, number]
  // Discounts count only if both ends have one: with 0 and 200 off, 1000 to 1500 stays
  // ￥10.00~15.00.
  const off = offMin > 0 && offMax > 0
  const [from, to] = [min - (off ? offMin : 0), max - (off ? offMax : 0)].map(fen => yuanText(fen)) as [string, string]
  return from === to ? `￥${from}` : `￥${from}~${to}`
}
