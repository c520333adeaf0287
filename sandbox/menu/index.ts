import type { GoodsCategory, GoodsSku, MenuGoods } from '../../src/api/records/menu'
import type { Store } from '../stores/data'
import type { Goods } from './catalogue'
import { yuanText } from '../../src/common/money'
import { discountedPrice } from '../../src/packageOrder/cart'
import { open, refuse } from '../backEnd'
import { state } from '../state'
import { findStore } from '../stores'
import { categories, goods, setMeals } from './catalogue'

const sold = state(() => ({ pieces: new Map<string, number>() }))

const picture = (name: string) => `/pictures/${name}.svg`
const storeOf = (code: unknown): Store => findStore(code) ?? refuse(500, '门店不存在')
export const findGoods = (id: unknown): Goods | undefined => goods.find(one => String(one.id) === String(id))

function stockOf({ id, stock }: Goods, store: Store, sku: number): number {
  // away from the first store another goods has run out in each
  const gone = store.storeCode !== '310038883' && (id + store.id) % 11 === 0
  return gone ? 0 : Math.max(0, stock - (sold.pieces.get(`${store.storeCode}-${sku}`) ?? 0))
}

/** Every combination of sizes and temperatures that a store sells. */
export function skusOf(one: Goods, store: Store): GoodsSku[] {
  const combinations = one.specs.reduce<{ ids: number[], names: string[], price: number }[]>(
    (all, group) => all.flatMap(({ ids, names, price }) => group.specGroupItemList.map(({ id, itemValue }, index) => ({ ids: [...ids, id], names: [...names, itemValue], price: price + group.extra[index]! }))),
    [{ ids: [], names: [], price: one.price }],
  )
  return combinations.map(({ ids, names, price }, index) => ({
    id: one.id * 100 + index,
    specGroupItem: ids.join(','),
    specGroupItemName: names.join('|'),
    price,
    stock: stockOf(one, store, one.id * 100 + index),
    logoutStatus: 0,
    picUrl: picture(one.picture),
    marketTimeLimitDiscountList: one.limited?.map(discount => ({ ...discount, activityPrice: discount.activityPrice && discount.activityPrice + price - one.price })),
    marketFullMinusActivityList: one.fullMinus,
  }))
}

/** Takes pieces from a store's stock; a negative number gives them back. */
export function takeStock(store: Store, sku: number, pieces: number): void {
  const key = `${store.storeCode}-${sku}`
  sold.pieces.set(key, (sold.pieces.get(key) ?? 0) + pieces)
}

function menuGoods(one: Goods, store: Store): MenuGoods {
  const skus = skusOf(one, store)
  return {
    id: one.id,
    goodsName: one.name,
    goodsPictureUrlList: [picture(one.picture)],
    defaultPrice: yuanText(one.price),
    min: one.limited ? discountedPrice(one.price, one.limited[0]!) : undefined,
    hasSpec: one.specs.length ? 1 : 0,
    goodsStock: skus.reduce((sum, { stock }) => sum + stock, 0),
    marketTimeLimitDiscountList: one.limited,
    marketFullMinusActivityList: one.fullMinus,
    introduction: one.introduction,
    mainIngredients: one.mainIngredients,
    additionalCaption: one.additionalCaption,
  }
}

const setMealGoods = (): MenuGoods[] => setMeals.map(({ id, name, picture: drawn, price, regular, upTo, saleType, salePrice }) => ({
  id,
  goodsName: name,
  goodsPictureUrlList: [picture(drawn)],
  defaultPrice: `￥${yuanText(price)}-￥${yuanText(upTo ?? price)}`,
  min: regular,
  hasSpec: upTo ? 1 : 0,
  goodsStock: 0,
  goodsGroupId: id,
  goodsSaleType: saleType,
  goodsSalePrice: salePrice,
}))

function menuOf({ body }: { body: { shopCode: string } }) {
  const store = storeOf(body.shopCode)
  const list: GoodsCategory[] = categories.map(({ id, name, picture: drawn }) => ({
    id,
    categoryName: name,
    groupBigPic: picture(drawn),
    groupSmallPic: picture(drawn),
    goodsDetailList: goods.filter(({ category }) => category === name).map(one => menuGoods(one, store)),
  }))
  list.splice(2, 0, { id: 90, categoryName: '超值套餐', groupBigPic: picture('set-milk-toast'), goodsDetailList: setMealGoods() })
  return { goodsCategoryDTOList: list, shopCode: store.storeShortCode, shopId: store.id }
}
open.get('/corvel/goods/getGoodsCategoryByShopCode/V2', menuOf)
open.get('/corvel/goods/getGoodsCategoryByShopCode', menuOf)

open.get('/corvel/goods/getSkuInfoAndSpecDataByGoodsId', ({ body }) => {
  const one = findGoods(body.goodsId) ?? refuse(500, '商品已下架')
  return {
    goodsId: one.id,
    goodsName: one.name,
    specGroupList: one.specs.length ? one.specs.map(({ specName, specGroupItemList }) => ({ specName, specGroupItemList })) : null,
    goodsAttributeList: one.attributes.length ? one.attributes : null,
    goodsSkuInfoList: skusOf(one, storeOf(body.shopCode)),
  }
})

open.get('/corvel/goods/goodsDetail/get', ({ body }) => {
  const one = findGoods(body.id) ?? refuse(500, '商品不存在')
  return { goodsPictureUrlList: [picture(one.picture)], goodsName: one.name, status: 1 }
})

open.post('/corvel/goods/goodsGroup/get', ({ body }) => {
  const meal = setMeals.find(({ id }) => String(id) === String(body.id)) ?? refuse(500, '套餐已下架')
  return { id: meal.id, goodsName: meal.name, goodsPicUrl: picture(meal.picture) }
})
