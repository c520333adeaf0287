import * as shell from '@/shell'

/** What a mall page needs the store for: lines of its cart (those of `oldStoreCode`), the checkout, or a goods. */
export interface MallMode { mallCartFlag?: boolean, checkOrderFlag?: boolean, oldStoreCode?: string, goodsId?: string }

interface Chosen {
  storeCode: string
  storeName: string
  /** m */
  distance?: number
  hasStock?: boolean
}

/** Stores the chosen store where the mall page reads it when it shows again. */
export function leaveForMall({ storeCode, storeName, distance, hasStock }: Chosen, { mallCartFlag, checkOrderFlag, oldStoreCode, goodsId }: MallMode): void {
  const code = storeCode.slice(-4)
  if (mallCartFlag && oldStoreCode) return shell.storage.set('chooseStore', JSON.stringify({ storeCode: code, storeName, oldStoreCode }))
  if (checkOrderFlag) return shell.storage.set('orderChooseStore', code)
  // writes all fields, so that none is left from another store
  shell.storage.setAll({ storeName, storeCode: code, storeDistance: distance, storeHasStock: hasStock, goodsId })
}
