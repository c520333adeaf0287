import type { Page } from '@/shell/page'
import { recordOf } from '@/common/query'
import * as shell from '@/shell'

/** Asks whether another store may empty the cart. */
export const emptiesCart = (page: Page): Promise<boolean | undefined> =>
  page.modal({ title: '温馨提示', content: '切换门店后，购物车中的商品将清空，是否继续？' })

/**
 * To be called before the menu of a store opens, and before anything is stored for it. If the cart has goods of another
 * one, asks the customer first. False: he wants to keep them.
 */
export async function leavesCart(page: Page, storeCode: string): Promise<boolean> {
  const { shopCode, pieces } = recordOf<{ shopCode: string, pieces?: number }>(shell.storage.get('cartDataStorage')) ?? {}
  return !pieces || shopCode === storeCode || !!await emptiesCart(page)
}
