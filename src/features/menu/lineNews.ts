import type { MenuRow } from './menu'
import type { CartLine, LineNews } from '@/features/cart'
import { getGoodsAttr, getGoodsGroupInfoById } from '@/api/store'
import { isSoldOut } from '@/common/stock'
import { goodsKey } from '@/features/cart'
import { plainLine } from './menu'
import { renewedMeal } from './setMeal'
import { choiceLine } from './skuMatrix'

/** How a store sells a cart line now; undefined: not at all. A line about which no answer came stays unchanged. `shopCode`: short code. */
async function newsOf(
  line: CartLine,
  rows: Map<number, MenuRow>,
  shopCode: string,
  readAttr: (goodsId: number) => ReturnType<typeof getGoodsAttr>,
): Promise<CartLine | undefined> {
  const row = rows.get(line.goodsId)
  if (row && !line.isGroup && row.goods.hasSpec !== 1 && !line.attributeId.length) return row.soldOut ? undefined : plainLine(row, row.goods.goodsStock)
  // the menu has no prices for single options
  if (line.isGroup) {
    const { data, message } = await getGoodsGroupInfoById({ id: String(line.goodsId), shopCode, isShowModel: true })
    return data ? renewedMeal(line, data) : isSoldOut(message) ? undefined : line
  }
  const { data, message } = await readAttr(line.goodsId)
  if (!data) return isSoldOut(message) ? undefined : line
  const said = choiceLine(data, { specs: (line.specGroupItemId ?? []).map(Number), attributes: line.attributeId.map(Number) })
  return said && { ...said, pic: said.pic || line.pic }
}

/** How a store sells the lines of a cart that was filled before its menu was loaded. */
export async function readNews(lines: CartLine[], rows: MenuRow[], shopCode: string): Promise<LineNews> {
  const byId = new Map(rows.filter(({ setMeal }) => !setMeal).map(row => [row.goods.id, row]))
  // one request for all lines of a goods
  const answers = new Map<number, ReturnType<typeof getGoodsAttr>>()
  const readAttr = (goodsId: number) => {
    const answer = answers.get(goodsId) ?? getGoodsAttr({ goodsId, shopCode, isShowModel: true })
    answers.set(goodsId, answer)
    return answer
  }
  return new Map(await Promise.all(lines.map(async line => [goodsKey(line), await newsOf(line, byId, shopCode, readAttr)] as const)))
}
