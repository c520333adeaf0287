/*
 * Answers the requests for a store's menu, the choices and details of a product, and a set meal.
 * Most handlers first resolve the store from its code, because prices and stock are read from the
 * SKUs that `skusOf` gives for that store. Unknown stores, goods and meals are refused with a
 * message. The SKU functions are exported again from here, which is where the pricing code imports
 * them from.
 */
import type * as api from '../../src/api'
import type { GoodsCategory, MenuGoods } from '../../src/api/records/menu'
import type * as storeApi from '../../src/api/store'
import type { Store } from '../stores/data'
import type { Goods } from './catalogue'
import { yuanText } from '../../src/common/money'
import { discountedPrice } from '../../src/features/cart'
import { open, refuse } from '../backEnd'
import { findStore } from '../stores/data'
import { categories, goods, setMeals } from './catalogue'
import { setMealAnswer, setMealGoods } from './setMeals'
import { findGoods, picture, skusOf } from './skus'

export { findGoods, skusOf, takeStock } from './skus'

/**
 * Callers use the result without a check, so this relies on `refuse` not returning.
 */
const storeOf = (code: unknown): Store => findStore(code) ?? refuse(500, '门店不存在')

function menuGoods(one: Goods, store: Store): MenuGoods {
  const skus = skusOf(one, store)
  // The first SKU stands for the product: its price and discounts are shown in the menu. Every
  // product therefore needs at least one SKU, even without specs.
  const first = skus[0]!
  // Stock is the sum over all SKUs, so it reaches 0 only when each size and temperature is gone.
  return {
    id: one.id,
    goodsName: one.name,
    goodsPictureUrlList: [picture(one.picture)],
    defaultPrice: yuanText(first.price),
    min: one.limited ? discountedPrice(first.price, first.marketTimeLimitDiscountList![0]!) : undefined,
    hasSpec: one.specs.length ? 1 : 0,
    goodsStock: skus.reduce((sum, { stock }) => sum + stock, 0),
    marketTimeLimitDiscountList: first.marketTimeLimitDiscountList,
    marketFullMinusActivityList: one.fullMinus,
    goodsDesc: one.introduction?.split('。')[0],
    introduction: one.introduction,
    mainIngredients: one.mainIngredients,
    additionalCaption: one.additionalCaption,
  }
}

/**
 * Needs nothing but the body, so it can serve both versions of the request below.
 */
export function menuOf({ body }: { body: { shopCode: string } }) {
  const store = storeOf(body.shopCode)
  const list: GoodsCategory[] = categories.map(({ id, name, picture: drawn }) => ({
    id,
    categoryName: name,
    groupBigPic: picture(drawn),
    groupSmallPic: picture(drawn),
    goodsDetailList: goods.filter(({ category }) => category === name).map(one => menuGoods(one, store)),
  }))
  // Inserted as the third group, after the teas. Pricing recognises set meals by the group type
  // 90, so this id must stay the same there. They aren't in `categories`, which keeps them out of
  // the nutrition list.
  list.splice(2, 0, { id: 90, categoryName: '超值套餐', groupBigPic: picture('set-milk-toast'), goodsDetailList: setMeals.map(meal => setMealGoods(meal, store)) })
  return { goodsCategoryDTOList: list, shopCode: store.storeShortCode, shopId: store.id }
}
open.get<typeof storeApi.getGoodsByShopCodeV2>('/corvel/goods/getGoodsCategoryByShopCode/V2', menuOf)
open.get<typeof storeApi.getGoodsByShopCode>('/corvel/goods/getGoodsCategoryByShopCode', menuOf)

open.get<typeof storeApi.getGoodsAttr>('/corvel/goods/getSkuInfoAndSpecDataByGoodsId', ({ body }) => {
  const one = findGoods(body.goodsId) ?? refuse(500, '商品已下架')
  // The specs are copied field by field to leave out `extra`, and empty lists are sent as
  // undefined.
  return {
    goodsId: one.id,
    goodsName: one.name,
    specGroupList: one.specs.length ? one.specs.map(({ specName, specGroupItemList }) => ({ specName, specGroupItemList })) : undefined,
    goodsAttributeList: one.attributes.length ? one.attributes : undefined,
    goodsSkuInfoList: skusOf(one, storeOf(body.shopCode)),
  }
})

open.get<typeof api.getGoodsDetail>('/corvel/goods/goodsDetail/get', ({ body }) => {
  // This request names no store, so the answer has neither price nor stock.
  const one = findGoods(body.id) ?? refuse(500, '商品不存在')
  return { goodsPictureUrlList: [picture(one.picture)], goodsName: one.name, status: 1 }
})

open.post<typeof storeApi.getGoodsGroupInfoById>('/corvel/goods/goodsGroup/get', ({ body }) => {
  // Ids are compared as text because a request may send them as a number or a string.
  const meal = setMeals.find(({ id }) => String(id) === String(body.id)) ?? refuse(500, '套餐已下架')
  // a printed code of a set meal names no store
  return setMealAnswer(meal, storeOf(body.shopCode || '8883'))
})
