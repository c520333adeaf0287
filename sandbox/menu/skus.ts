/*
 * Derives the variants of a goods for one store, with price, stock and activities, from the
 * catalogue. Pieces taken are kept in shared state, which takeStock changes and skusOf reads
 * through stockOf, so the catalogue's own stock stays untouched.
 */
import type { GoodsSku } from '../../src/api/records/menu'
import type { Store } from '../stores/data'
import type { Goods } from './catalogue'
import { state } from '../state'
import { goods } from './catalogue'

const sold = state(() => ({ pieces: new Map<string, number>() }))

export const picture = (name: string) => `/pictures/${name}.svg`
export const findGoods = (id: unknown): Goods | undefined => goods.find(one => String(one.id) === String(id))

function stockOf({ id, stock }: Goods, store: Store, sku: number): number {
  // each store but the first has sold out some goods
  const gone = store.storeCode !== '310038883' && (id + store.id) % 11 === 0
  // The key must be built as in takeStock, or sales would not lower the stock. Taking more than
  // there is shows as 0.
  return gone ? 0 : Math.max(0, stock - (sold.pieces.get(`${store.storeCode}-${sku}`) ?? 0))
}

/** fen; some stores are more expensive */
const dearer = ({ id }: Store): number => id % 4 ? 0 : 100

/** All variants of a goods that a store sells. */
export function skusOf(one: Goods, store: Store): GoodsSku[] {
  // Each group multiplies the combinations, so 2 sizes and 3 temperatures give 6. Goods without
  // specs keep the single starting combination.
  const combinations = one.specs.reduce<{ ids: number[], names: string[], price: number }[]>(
    (all, group) =>
      all.flatMap(({ ids, names, price }) =>
        group.specGroupItemList.map(({ id, itemValue }, index) => ({ ids: [...ids, id], names: [...names, itemValue], price: price + group.extra[index]! })),
      ),
    [{ ids: [], names: [], price: one.price + dearer(store) }],
  )
  // SKU ids depend on the position, so reordering specs changes them, and more than 100 variants
  // would run into the next goods' ids. Activity prices rise by the same surcharge: 1200 for a
  // 1500 goods becomes 1600 when the variant costs 1900.
  return combinations.map(({ ids, names, price }, index) => ({
    id: one.id * 100 + index,
    specGroupItem: ids.join(','),
    specGroupItemName: names.join('|'),
    price,
    stock: stockOf(one, store, one.id * 100 + index),
    logoutStatus: 0,
    picUrl: picture(one.picture),
    marketTimeLimitDiscountList: one.limited?.map(discount => ({
      ...discount,
      activityPrice: discount.activityPrice && discount.activityPrice + price - one.price,
    })),
    marketFullMinusActivityList: one.fullMinus,
  }))
}

/** Takes pieces from a store's stock; a negative number returns them. */
export function takeStock(store: Store, sku: number, pieces: number): void {
  const key = `${store.storeCode}-${sku}`
  sold.pieces.set(key, (sold.pieces.get(key) ?? 0) + pieces)
}
