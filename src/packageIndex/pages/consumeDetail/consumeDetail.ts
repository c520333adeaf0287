import type { BalanceOrderDetail } from '@/api/records/purse'
import type { Query } from '@/shell'
import { getAPPORDERDETAIL } from '@/api'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { orderNumber, receiptOf, totalText } from './receipt'

/** One change of the balance, as a receipt. */
export class ConsumeDetail extends Page {
  consumption = { orderId: '', storeId: '', djms: '', xfje: '0', czje: '0' }
  private detail: BalanceOrderDetail | undefined = undefined
  failure = ''

  receipt = derived(() => this.detail && receiptOf(this.detail, this.consumption))
  /** nothing but the number of the order is known */
  short = derived(() => !!this.detail && !this.receipt)
  orderNo = derived(() => orderNumber(this.consumption))
  total = derived(() => totalText(this.consumption))

  onLoad(query: Query) {
    for (const key of ['orderId', 'storeId', 'djms', 'xfje', 'czje'] as const) this.consumption[key] = query[key] || this.consumption[key]
    return this.load()
  }

  async load() {
    const { orderId, storeId } = this.consumption
    const { data, message } = await getAPPORDERDETAIL({ isVerified: 1, isHeader: true, orderId, store: storeId })
    this.detail = data
    this.failure = data ? '' : message
  }

  onSignedIn() { return this.load() }
}
