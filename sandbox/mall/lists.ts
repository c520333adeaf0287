/*
 * Answers the mall's lists: tiles for given ids, search results, and categories with the ids of
 * their goods. Tiles are cut down from the full record that goodsFor builds, so lists and detail
 * pages agree on prices and stock. Categories return only ids, for which queryGoodsListInfo can
 * then supply the tiles.
 */
import type * as mallApi from '../../src/api/mall'
import type { MallCategory, MallGoodsTile } from '../../src/api/records/mall'
import type { Member } from '../accounts'
import type { Goods } from './catalogue'
import { yuanText } from '../../src/common/money'
import { pick } from '../../src/common/pick'
import { open, pageOf, refuse } from '../backEnd'
import { catalogue, findGoods } from './catalogue'
import { goodsFor, running } from './goods'

/** A goods as a list shows it to this customer, without discounts that haven't begun yet. */
function tileOf(goods: Goods, member?: Member): MallGoodsTile {
  // Takes out the fields that a tile renames or works out anew; the others are picked from whole.
  // Packs have no goodsSkuInfoList, hence the empty default.
  const {
    id,
    goodsSkuInfoList = [],
    activityGoodRecordMallVO,
    goodsPictureUrlList,
    goodsStock,
    activityPrice,
    clubTogetherMallDetail: group,
    ...whole
  } = goodsFor(goods, member)
  // A variant's activity price counts only while its discount runs; without one it contributes
  // nothing, so that Math.min never meets undefined.
  const prices = goodsSkuInfoList.flatMap(sku => running(sku.timeLimitDiscountMallVOList).length ? sku.activityPrice ?? [] : [])
  // stockStatus is 0 while pieces are left and 1 when sold out. The group price appears only while
  // the activity runs, and a captain's price goes before the normal one: rows of 7900 with 6900
  // for the captain, and 7500 without, give 6900. An exchange without cash shows just its points.
  return {
    ...pick(whole, 'goodsName', 'goodsType', 'status', 'saleType', 'salePrice', 'scribedPrice', 'salesVolumeStr'),
    ...pick(whole, 'memberLevel', 'memberPrice', 'memberPriceName', 'memberType', 'discount', 'pointCost'),
    goodsId: id,
    goodsPic: goodsPictureUrlList?.[0],
    stockStatus: goodsStock > 0 ? 0 : 1,
    activityMinPrice: prices.length ? Math.min(...prices) : activityPrice,
    minClubTogetherPrice:
      Number(group?.status) === 2 ? Math.min(...group!.goodSkuList!.map(({ groupPrice, captainPrice }) => captainPrice ?? groupPrice)) : undefined,
    showPointsActivityPrice:
      goods.exchange && `${goods.exchange.points}积分${goods.exchange.cash ? `+￥${yuanText(goods.exchange.cash, { short: true })}` : ''}`,
    goodsSkuInfoList: goodsSkuInfoList.map(sku => ({ timeLimitDiscountMallVOList: running(sku.timeLimitDiscountMallVOList) })),
    timeLimitDiscountMallVOList: running(activityGoodRecordMallVO),
  }
}

/**
 * Keeps the order of the ids and drops unknown ones, so the answer can be shorter than the
 * question. Goods off the shelf stay in, with status 0.
 */
export const tilesOf = (ids: unknown[], member?: Member): MallGoodsTile[] => ids.flatMap(id => findGoods(id) ?? []).map(goods => tileOf(goods, member))

open.post<typeof mallApi.queryGoodsListInfo>('/corvel/mall/mallGoodsDetail/queryGoodsListInfo', ({ member, body }) => tilesOf(body.ids, member))

/** Searches by a part of the name, or by the id of a goods. */
open.post<typeof mallApi.searchList>('/corvel/mall/mallGoodsDetail/searchList', ({ member, body }) => {
  // An empty word is part of every name, so a search without text lists all goods on the shelf.
  const word = String(body.codeOrName ?? '').trim().toLowerCase()
  // Names match in part but ids only in full: "7001" finds that goods by id, "700" doesn't. A
  // missing goodsType, or 0, allows both packs and single goods.
  const found = catalogue.filter(
    ({ id, goodsName, offShelf, pack }) =>
      !offShelf && (goodsName.toLowerCase().includes(word) || String(id) === word) && (!body.goodsType || Number(body.goodsType) === (pack ? 2 : 1)),
  )
  return pageOf(found.map(goods => tileOf(goods, member)), body)
})

// --- categories ---

interface Category { id: number, categoryName: string, goods: number[], parent?: number, isDelete?: number }

/**
 * There are two levels, linked by parent. Rows with isDelete stay in the table and are returned
 * with their mark, which leaves it to the page to hide them.
 */
const categories: Category[] = [
  { id: 1, categoryName: '会员好物', goods: [7001, 7002, 7008, 7010, 7012, 7013, 7015, 7017] },
  { id: 11, parent: 1, categoryName: '杯壶', goods: [7001, 7007, 7015, 7017] },
  { id: 12, parent: 1, categoryName: '出行', goods: [7002, 7006, 7019] },
  { id: 13, parent: 1, categoryName: '早餐囤货', goods: [7008, 7009, 7013, 7014] },
  { id: 14, parent: 1, categoryName: '礼盒', goods: [7010, 7003, 7011] },
  { id: 15, parent: 1, categoryName: '旧款清仓', goods: [7016], isDelete: 1 },
  { id: 2, categoryName: '积分兑换', goods: [7005, 7006, 7007, 7021] },
  { id: 3, categoryName: '中秋专场', goods: [7003], isDelete: 1 },
]

/** A category of the second level is returned as a child of the first one, with its own goods. */
open.post<typeof mallApi.getDetailWithGoodsInfoById>('/corvel/mall/mallGoodsCategory/getDetailWithGoodsInfoById', ({ body }): MallCategory => {
  const asked = categories.find(({ id }) => id === Number(body.id)) ?? refuse(500, '分类不存在')
  // Asking for 12 returns category 1 with all its children but the goods of 12. A category without
  // a parent finds none here and stands for itself.
  const first = categories.find(({ id }) => id === asked.parent) ?? asked
  // Leaves out goods and parent, and fills in 0 where isDelete is not set.
  const told = ({ id, categoryName, isDelete = 0 }: Category) => ({ id, categoryName, isDelete })
  return { ...told(first), goodsIdList: asked.goods, children: categories.filter(({ parent }) => parent === first.id).map(told) }
})
