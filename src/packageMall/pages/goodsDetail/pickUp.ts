import type { Fields } from '@/api/endpoint'
import type { MallPickupStore } from '@/api/records/store'
import { queryNearlyStore } from '@/api/mall'
import { newest } from '@/common/newest'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** m; what a store farther away has in stock is not promised */
const NEAR = 1000

/** The keys in which a store picker hands a store over. */
export const PICKED = ['storeName', 'storeCode', 'storeDistance', 'storeHasStock'] as const

/** The store where a goods will be collected: the one that was picked, else the nearest. */
export class PickUp extends Model {
  storeName = ''
  storeCode = ''
  /** m */
  distance = 0
  /** it is the nearest one, which nobody has picked */
  found = false
  /** whether it has a variant today, as far as that is known */
  private stock: { skuCode: unknown, hasStock?: boolean } | undefined = undefined
  private looking = newest()

  /** What was said of one variant holds for no other. */
  hasStock(skuCode: string | undefined): boolean | undefined {
    return this.stock?.skuCode === skuCode ? this.stock?.hasStock : undefined
  }

  /** Takes the store that was picked for a variant, if there is one. */
  takePicked(skuCode: string | undefined): void {
    const storeName = shell.storage.get('storeName')
    if (!storeName) return
    this.looking.drop()
    const hasStock = shell.storage.get('storeHasStock')
    this.found = false
    this.storeName = storeName
    this.storeCode = shell.storage.get('storeCode')
    this.distance = Number(shell.storage.get('storeDistance'))
    this.stock = { skuCode, hasStock: hasStock === '' ? undefined : hasStock }
    for (const key of PICKED) shell.storage.remove(key)
  }

  /** `wanted`: the goods, and where the customer is. */
  async findNearest(wanted: Fields): Promise<void> {
    const answer = await this.looking(queryNearlyStore({ ...wanted, needStock: 1, isShowModel: true }))
    if (!answer) return
    if (!answer.data) return shell.showMessage(answer.message)
    const open = answer.data.filter(({ limitMallFlag }) => limitMallFlag === 0)
    const near = open.find(({ distance, hasStock }) => hasStock && Number(distance) <= NEAR)
    const { storeName = '', storeCode = '', distance = 0 }: Partial<MallPickupStore> = near ?? open[0] ?? {}
    this.found = true
    this.storeName = storeName
    this.storeCode = storeCode
    this.distance = distance
    this.stock = { skuCode: wanted.skuCode, hasStock: near ? true : undefined }
  }
}
