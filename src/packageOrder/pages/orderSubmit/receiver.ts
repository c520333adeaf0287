import type { Entry } from './entry'
import type { DeliveryAddress } from '@/api/records/address'
import type { Page } from '@/shell/page'
import { getDefaultAddress } from '@/api'
import { getAddressEnableByStore } from '@/api/store'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** Where a delivery goes: the address chosen before the menu opened, the customer's default one, or one chosen here. */
export class Receiver extends Model {
  consignInfo: Partial<DeliveryAddress> = {}
  /** chosen on this page: nothing replaces it any more */
  private chosen = false

  receivingPop = false
  /** those that the store delivers to, then the others */
  addressList: DeliveryAddress[][] | undefined = undefined
  failure = ''

  constructor(private readonly page: Page, private readonly entry: Entry) { super() }

  async load(): Promise<void> {
    if (this.entry.orderType !== '3' || this.chosen) return
    const stored = shell.storage.get('addrInfo')
    if (stored) this.consignInfo = stored
    if (String(shell.storage.get('addrIn')) === '1') return
    const { ok, data, message } = await getDefaultAddress({})
    if (!ok) void this.page.toast(message)
    else if (!this.chosen) this.consignInfo = data ?? {}
  }

  goAddressList(): void {
    this.receivingPop = true
    void this.getAddressEnableByStore()
  }

  async getAddressEnableByStore(): Promise<void> {
    this.failure = ''
    const { data, message } = await getAddressEnableByStore({ storeCode: this.entry.shopSn, isVerified: 1, isHeader: true })
    if (data) this.addressList = data
    else this.failure = message
  }

  chooseAddress(address: DeliveryAddress): void {
    this.consignInfo = address
    this.chosen = true
    this.receivingPop = false
  }
}
