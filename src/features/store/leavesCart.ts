import type { StoreInfo } from '@/api/records/store'
import type { Page } from '@/shell/page'
import { recordOf } from '@/common/query'
import * as shell from '@/shell'

/** Asks whether another store may empty the cart. */
export const emptiesCart = (page: Page): Promise<boolean | undefined> =>
  page.modal({ title: '温馨提示', content: '切换门店后，购物车中的商品将清空，是否继续？' })

/**
 * For a store that the app has chosen itself. If the cart has goods of another one, asks the customer which he wants:
 * without a way to the cart's store he could keep the cart, but not order it. Nothing if he has closed the question.
 */
export async function storeWithCart<S extends Pick<StoreInfo, 'storeCode' | 'distanceStr'>>(page: Page, store: S) {
  const { shopCode, distance, pieces } = recordOf<{ shopCode: string, distance?: string, pieces?: number }>(shell.storage.get('cartDataStorage')) ?? {}
  if (!pieces || !shopCode || shopCode === store.storeCode) return store
  const empties = await emptiesCart(page)
  return empties ? store : empties === false ? { storeCode: shopCode, distanceStr: distance } : undefined
}

/**
 * To be called before the menu of a store opens, and before anything is stored for it. If the cart has goods of another
 * one, asks the customer first. False: he wants to keep them.
 */
export async function leavesCart(page: Page, storeCode: string): Promise<boolean> {
  const store = { storeCode }
  return await storeWithCart(page, store) === store
}
