/*
 * Answers a goods search by flattening the store's menu and adding stock status and the member's
 * earlier purchase to each match.
 */
import type * as storeApi from '../../src/api/store'
import { menuOf } from '.'
import { open } from '../backEnd'
import { ordersOf } from '../orders/order'

/** All goods of a store whose name contains the words, also sold-out ones; without words all goods. */
open.post<typeof storeApi.getGoodsByKey>('/corvel/goods/goodsShopRelation/searchGoodsByStoreCodeAndKeyword', ({ member, body }) => {
  const words = String(body.keyword ?? '').trim().toLowerCase()
  // A Map keeps the last entry of a duplicate key, so the reversal lets the order that ordersOf
  // lists first win for a SKU bought repeatedly.
  const bought = new Map((member ? ordersOf(member) : []).flatMap(({ createTime, kvoOrderGoodsList }) =>
    kvoOrderGoodsList.map(({ skuCode }) => [String(skuCode), { createTime }] as const)).reverse())
  return menuOf({ body: { shopCode: body.storeCode } })
    .goodsCategoryDTOList
    .flatMap(({ goodsDetailList = [] }) => goodsDetailList)
    .filter(({ goodsName }) => goodsName.toLowerCase().includes(words))
    .map(goods => ({ ...goods, stockStatus: goods.stockStatus ?? (goods.goodsStock > 0 ? 1 : 0), orderLatelyBuyDTO: bought.get(String(goods.id)) }))
})
