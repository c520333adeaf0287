/*
 * Loads one balance change and derives what its receipt shows. onLoad copies the query into
 * consumption before loading, because the request reads its ids from there. The order number and
 * total depend on the query alone, so they don't wait for the answer.
 */
import type { Query } from '@/shell'
import { getAPPORDERDETAIL } from '@/api'
import { USUAL } from '@/api/endpoint'
import { Reading } from '@/common/reading'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { orderNumber, receiptOf, totalText } from './receipt'

/** The receipt of one change of the balance. */
export class ConsumeDetail extends Page {
  consumption = { orderId: '', storeId: '', djms: '', xfje: '0', czje: '0' }
  detail = new Reading(this, () => getAPPORDERDETAIL({ ...USUAL, orderId: this.consumption.orderId, store: this.consumption.storeId }))

  /**
   * Undefined both before an answer and for one without details; short tells the two apart.
   */
  readonly receipt = derived(() => this.detail.data && receiptOf(this.detail.data, this.consumption))
  /** there are no details but the order number */
  readonly short = derived(() => !!this.detail.data && !this.receipt)
  readonly orderNo = derived(() => orderNumber(this.consumption))
  readonly total = derived(() => totalText(this.consumption))

  onLoad(query: Query) {
    // Empty text keeps the default too, so an empty xfje stays '0'.
    for (const key of ['orderId', 'storeId', 'djms', 'xfje', 'czje'] as const) this.consumption[key] = query[key] || this.consumption[key]
    return this.detail.load()
  }

  onSignedIn() { return this.detail.load() }
}
