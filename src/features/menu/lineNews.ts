import type { MenuRow } from './menu'
import type { CartLine, LineNews } from '@/features/cart'
import { getGoodsAttr, getGoodsGroupInfoById } from '@/api/store'
import { isSoldOut } from '@/common/stock'
import { goodsKey } from '@/features/cart'
import { plainLine } from './menu'
import { renewedMeal } from './setMeal'
import { choiceLine } from './skuMatrix'

/** What a store, named by its short code, says of a line. One about which it says nothing stays as it is. */
async function newsOf(line: CartLine, rows: Map<number, MenuRow>, shopCode: string, readAttr: (goodsId: number) => ReturnType<typeof getGoodsAttr>): Promise<CartLine | undefined> {
  const row = rows.get(line.goodsId)
  if (row && !line.isGroup && row.goods.hasSpec !== 1 && !line.attributeId.length) return row.soldOut ? undefined : plainLine(row, row.goods.goodsStock)
  // the menu doesn't know what each choice costs
  if (line.isGroup) {
    const { data, message } = await getGoodsGroupInfoById({ id: String(line.goodsId), shopCode, isShowModel: true })
    return data ? renewedMeal(line, data) : isSoldOut(message) ? undefined : line
  }
  const { data, message } = await readAttr(line.goodsId)
  if (!data) return isSoldOut(message) ? undefined : line
  const said = choiceLine(data, { specs: (line.specGroupItemId ?? []).map(Number), attributes: line.attributeId.map(Number) })
  return said && { ...said, pic: said.pic || line.pic }
}

/** What a store says of lines that were put into the cart before its menu was read. */
export async function readNews(lines: CartLine[], rows: MenuRow[], shopCode: string): Promise<LineNews> {
  const byId = new Map(rows.filter(({ setMeal }) => !setMeal).map(row => [row.goods.id, row]))
  // one answer for all lines of a goods, which belong together
  const answers = new Map<number, ReturnType<typeof getGoodsAttr>>()
  const readAttr = (goodsId: number) => {
    const answer = answers.get(goodsId) ?? getGoodsAttr({ goodsId, shopCode, isShowModel: true })
    answers.set(goodsId, answer)
    return answer
  }
  return new Map(await Promise.all(lines.map(async line => [goodsKey(line), await newsOf(line, byId, shopCode, readAttr)] as const)))
}
