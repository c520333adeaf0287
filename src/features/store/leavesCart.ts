import type { StoreInfo } from '@/api/records/store'
import type { Page } from '@/shell/page'
import { recordOf } from '@/common/query'
import * as shell from '@/shell'

/** What the stored cart says of its store; see `features/cart/kept.ts`. */
interface KeptStore { shopCode: string, pieces?: number, leftFor?: string }

const storedCart = () => recordOf<KeptStore>(shell.storage.get('cartDataStorage')) ?? {}

/** Asks whether another store may empty the cart. */
export const emptiesCart = (page: Page): Promise<boolean | undefined> =>
  page.modal({ title: '温馨提示', content: '切换门店后，购物车中的商品将清空，是否继续？' })

/** Another store for which the cart has goods, unless the customer has agreed to give them up for this one. */
export function otherCart(storeCode: string): Pick<StoreInfo, 'storeCode' | 'distanceStr'> | undefined {
  const { shopCode, pieces, leftFor } = storedCart()
  return pieces && shopCode && ![shopCode, leftFor].includes(storeCode) ? { storeCode: shopCode } : undefined
}

/**
 * For a store that the app has chosen itself. If the cart has goods of another one, asks the customer which he wants:
 * without a way to the cart's store he could keep the cart, but not order it. Nothing if he has closed the question.
 */
export async function storeWithCart<S extends Pick<StoreInfo, 'storeCode' | 'distanceStr'>>(page: Page, store: S) {
  const other = otherCart(store.storeCode)
  if (!other) return store
  const empties = await emptiesCart(page)
  // the menu that opens now empties it without asking again; read anew, since its goods may have been ordered meanwhile
  if (empties) shell.storage.set('cartDataStorage', JSON.stringify({ ...storedCart(), leftFor: store.storeCode }))
  return empties ? store : empties === false ? other : undefined
}

/**
 * To be called before the menu of a store opens, and before anything is stored for it. If the cart has goods of another
 * one, asks the customer first. False: he wants to keep them.
 */
export async function leavesCart(page: Page, storeCode: string): Promise<boolean> {
  const store = { storeCode }
  return await storeWithCart(page, store) === store
}
