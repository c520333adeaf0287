import type { MallGoodsTile } from '@/api/records/mall'
import { queryGoodsListInfo } from '@/api/mall'
import { yuanText } from '@/common/money'
import { discountMarks } from './prices'
import { isPack } from './variants'

/** What the discounts of a goods say; undefined without one. Of several variants the last one decides. */
export function discountLabels({ goodsType = 1, goodsSkuInfoList = [], timeLimitDiscountMallVOList: own }: MallGoodsTile): string[] | undefined {
  const discounts = isPack({ goodsType }) ? own : goodsSkuInfoList.at(-1)?.timeLimitDiscountMallVOList
  return discounts?.length ? discountMarks(discounts) : undefined
}

/** How the price of a goods is told in a list. */
interface TilePrice {
  word?: '折后' | '拼团'
  fen?: number
  /** in place of an amount: "300积分" */
  text?: string
  /** struck out */
  was?: number
  /** there are dearer variants */
  from?: boolean
  short?: boolean
}

/** `groups`: the list tells of group prices too, and writes offers without zeros at the end. */
export function tilePrice(goods: MallGoodsTile, groups = false): TilePrice {
  const { salePrice, scribedPrice, activityMinPrice, minClubTogetherPrice, showPointsActivityPrice: text } = goods
  const from = (goods.goodsSkuInfoList?.length ?? 0) > 1
  const was = text ? undefined : scribedPrice
  if (discountLabels(goods)) return { word: '折后', fen: activityMinPrice, from, was, short: groups }
  if (groups && minClubTogetherPrice) {
    // side by side they have room for five digits
    const fits = [minClubTogetherPrice, salePrice].map(fen => yuanText(fen, { short: true })).join('').length <= 5
    return { word: '拼团', fen: minClubTogetherPrice, from, was: was && fits ? salePrice : undefined, short: true }
  }
  return text ? { text } : { fen: salePrice, was }
}

/** What changes while a decorated page stands; the rest is told as the page has it. */
const SALE = ['status', 'showPointsActivityPrice', 'salePrice', 'scribedPrice', 'goodsSkuInfoList', 'timeLimitDiscountMallVOList', 'goodsName', 'goodsPic', 'saleType', 'stockStatus', 'salesVolumeStr', 'minClubTogetherPrice', 'activityMinPrice'] as const

/** Goods as they are sold at this moment; what the back end doesn't say stays as it was. `asked`: only some of them are looked up. */
export async function currentGoods(goods: MallGoodsTile[], asked = goods): Promise<MallGoodsTile[]> {
  if (!asked.length) return goods
  const { data = [] } = await queryGoodsListInfo({ ids: asked.map(({ goodsId }) => goodsId), isShowModel: true })
  return goods.map(one => {
    const now = data.find(({ goodsId }) => String(goodsId) === String(one.goodsId))
    return now ? { ...one, ...Object.fromEntries(SALE.map(key => [key, now[key]])) } : one
  })
}
