import type { Cost } from './prices'
import type { MallGoodsTile } from '@/api/records/mall'
import type { Answer } from '@/api/types'
import { queryGoodsListInfo } from '@/api/mall'
import { yuanText } from '@/common/money'
import { buyer } from './buyer'
import { costOf } from './prices'
import { isPack } from './variants'

/** How the price of a goods is told in a list. */
interface TileCost extends Cost {
  word?: '折后' | '拼团'
  /** in place of an amount: "300积分" */
  text?: string
  short?: boolean
}

/** The discounts that a goods stands for in a list: of several variants the last one decides. */
const discountsOf = ({ goodsType = 1, goodsSkuInfoList, timeLimitDiscountMallVOList: own }: MallGoodsTile) =>
  isPack({ goodsType }) ? own : goodsSkuInfoList?.at(-1)?.timeLimitDiscountMallVOList

/** `groups`: the list tells of group prices too, and writes offers without zeros at the end. */
export function tileCost(goods: MallGoodsTile, level?: number, groups = false): TileCost {
  const { salePrice = 0, activityMinPrice, minClubTogetherPrice, showPointsActivityPrice: text } = goods
  const from = (goods.goodsSkuInfoList?.length ?? 0) > 1
  const cost = costOf({ ...goods, price: salePrice, activityPrice: activityMinPrice, timeLimitDiscountMallVOList: discountsOf(goods) }, { level })
  if (cost.memberLevel) return cost
  if (cost.discount?.runs) return { ...cost, word: '折后', from, short: groups }
  if (groups && minClubTogetherPrice) {
    // side by side they have room for five digits
    const fits = [minClubTogetherPrice, salePrice].map(fen => yuanText(fen, { short: true })).join('').length <= 5
    return { price: { fen: minClubTogetherPrice, was: fits ? salePrice : undefined }, word: '拼团', from, short: true }
  }
  return text ? { ...cost, text } : cost
}

/** Goods as they are sold at this moment, to whoever looks. */
export async function readTiles(ids: (number | string)[]): Promise<Answer<MallGoodsTile[]>> {
  const answer = await queryGoodsListInfo({ ids, isShowModel: true })
  await buyer.learn((answer.data ?? []).map(goods => ({ timeLimitDiscountMallVOList: discountsOf(goods) })))
  return answer
}

/** These goods with what is true now; one that the back end doesn't know stays as it was. `asked`: only some of them are looked up. */
export async function currentGoods(goods: MallGoodsTile[], asked = goods): Promise<MallGoodsTile[]> {
  if (!asked.length) return goods
  const { data = [] } = await readTiles(asked.map(({ goodsId }) => goodsId))
  return goods.map(one => data.find(({ goodsId }) => goodsId === one.goodsId) ?? one)
}
