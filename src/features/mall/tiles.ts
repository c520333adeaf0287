import type { Cost } from './prices'
import type { MallGoodsTile } from '@/api/records/mall'
import type { Answer } from '@/api/types'
import { queryGoodsListInfo } from '@/api/mall'
import { yuanText } from '@/common/money'
import { buyer } from './buyer'
import { costOf } from './prices'
import { isPack } from './variants'

/** The price of a goods as a list shows it. */
interface TileCost extends Cost {
  word?: '折后' | '拼团'
  /** replaces the amount: "300积分" */
  text?: string
  short?: boolean
}

/** The discounts of a goods in a list; if it has variants, those of the last one. */
const discountsOf = ({ goodsType = 1, goodsSkuInfoList, timeLimitDiscountMallVOList: own }: MallGoodsTile) =>
  isPack({ goodsType }) ? own : goodsSkuInfoList?.at(-1)?.timeLimitDiscountMallVOList

/** `groups`: the list also shows group prices, and drops zeros at the end of prices. */
export function tileCost(goods: MallGoodsTile, level?: number, groups = false): TileCost {
  const { salePrice = 0, activityMinPrice, minClubTogetherPrice, showPointsActivityPrice: text } = goods
  const from = (goods.goodsSkuInfoList?.length ?? 0) > 1
  const cost = costOf({ ...goods, price: salePrice, activityPrice: activityMinPrice, timeLimitDiscountMallVOList: discountsOf(goods) }, { level })
  if (cost.memberLevel) return cost
  if (cost.discount?.runs) return { ...cost, word: '折后', from, short: groups }
  if (groups && minClubTogetherPrice) {
    // both prices only fit beside each other with up to five digits
    const fits = [minClubTogetherPrice, salePrice].map(fen => yuanText(fen, { short: true })).join('').length <= 5
    return { price: { fen: minClubTogetherPrice, was: fits ? salePrice : undefined }, word: '拼团', from, short: true }
  }
  return text ? { ...cost, text } : cost
}

/** Loads the present data of goods, with the prices for the present customer. */
export async function readTiles(ids: (number | string)[]): Promise<Answer<MallGoodsTile[]>> {
  const answer = await queryGoodsListInfo({ ids, isShowModel: true })
  await buyer.learn((answer.data ?? []).map(goods => ({ timeLimitDiscountMallVOList: discountsOf(goods) })))
  return answer
}

/** Updates goods with their present data; unknown ones stay as they are. `asked`: the goods to look up, by default all. */
export async function currentGoods(goods: MallGoodsTile[], asked = goods): Promise<MallGoodsTile[]> {
  if (!asked.length) return goods
  const { data = [] } = await readTiles(asked.map(({ goodsId }) => goodsId))
  return goods.map(one => data.find(({ goodsId }) => goodsId === one.goodsId) ?? one)
}
