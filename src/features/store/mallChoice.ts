import * as shell from '@/shell'

/** Who wants a store for the mall: the cart for the lines of another one, the checkout, else a goods. */
export interface MallMode { mallCartFlag?: boolean, checkOrderFlag?: boolean, oldStoreCode?: string, goodsId?: string }

interface Chosen {
  storeCode: string
  storeName: string
  /** m */
  distance?: number
  hasStock?: boolean
}

/** Leaves a store, by its short code, where the page that wants it looks when it shows again. */
export function leaveForMall({ storeCode, storeName, distance, hasStock }: Chosen, { mallCartFlag, checkOrderFlag, oldStoreCode, goodsId }: MallMode): void {
  const code = storeCode.slice(-4)
  if (mallCartFlag && oldStoreCode) return shell.storage.set('chooseStore', JSON.stringify({ storeCode: code, storeName, oldStoreCode }))
  if (checkOrderFlag) return shell.storage.set('orderChooseStore', code)
  // what isn't known of this store must not stay from another one
  shell.storage.setAll({ storeName, storeCode: code, storeDistance: distance, storeHasStock: hasStock, goodsId })
}
