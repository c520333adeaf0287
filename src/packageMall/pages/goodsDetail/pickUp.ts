import type { Fields } from '@/api/endpoint'
import type { MallPickupStore } from '@/api/records/store'
import { queryNearlyStore } from '@/api/mall'
import { newest } from '@/common/newest'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** m; the stock of a store farther away isn't shown */
const NEAR = 1000

/** Keys under which a store picker stores the chosen store. */
export const PICKED = ['storeName', 'storeCode', 'storeDistance', 'storeHasStock'] as const

/** The store where the goods is collected: the chosen one, else the nearest. */
export class PickUp extends Model {
  storeName = ''
  storeCode = ''
  /** m */
  distance = 0
  /** the nearest store, not chosen by the customer */
  found = false
  /** whether the store has a variant in stock today, if known */
  private stock: { skuCode: unknown, hasStock?: boolean } | undefined = undefined
  /** the nearest store has said that it lacks the variant, which is told when the page shows again */
  private lacks = false
  private looking = newest()

  /** Whether the store has this variant in stock; undefined if unknown. */
  hasStock(skuCode: string | undefined): boolean | undefined {
    return this.stock?.skuCode === skuCode ? this.stock?.hasStock : undefined
  }

  /** Called when the page shows: takes over a store from the store picker, if one was chosen. */
  takePicked(skuCode: string | undefined): void {
    const storeName = shell.storage.get('storeName')
    if (!storeName) {
      if (this.stock && this.lacks) this.stock.hasStock = false
      return
    }
    this.looking.drop()
    this.lacks = false
    const hasStock = shell.storage.get('storeHasStock')
    this.found = false
    this.storeName = storeName
    this.storeCode = shell.storage.get('storeCode')
    this.distance = Number(shell.storage.get('storeDistance'))
    this.stock = { skuCode, hasStock: hasStock === '' ? undefined : hasStock }
    for (const key of PICKED) shell.storage.remove(key)
  }

  /** Finds the nearest store; `wanted`: the goods and the customer's position. */
  async findNearest(wanted: Fields): Promise<void> {
    const answer = await this.looking(queryNearlyStore({ ...wanted, needStock: 1, isShowModel: true }))
    if (!answer) return
    if (!answer.data) return shell.showMessage(answer.message)
    const open = answer.data.filter(({ limitMallFlag }) => limitMallFlag === 0)
    const near = open.find(({ distance, hasStock }) => hasStock && Number(distance) <= NEAR)
    const { storeName = '', storeCode = '', distance = 0, hasStock }: Partial<MallPickupStore> = near ?? open[0] ?? {}
    this.found = true
    this.storeName = storeName
    this.storeCode = storeCode
    this.distance = distance
    this.stock = { skuCode: wanted.skuCode, hasStock: near && true }
    this.lacks = hasStock === false
  }
}
