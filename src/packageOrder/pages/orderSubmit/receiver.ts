import type { Entry } from './entry'
import type { DeliveryAddress } from '@/api/records/address'
import type { KnownAddress } from '@/features/address/delivery'
import type { Page } from '@/shell/page'
import { getDefaultAddress } from '@/api'
import { USUAL } from '@/api/endpoint'
import { getAddressEnableByStore } from '@/api/store'
import { OrderType } from '@/common/orderType'
import { storeBook } from '@/features/address/addressBook'
import { AddressSheet } from '@/features/address/addressSheet'
import { isKeptPlace, keepAddress, keptAddress, renewKept } from '@/features/address/delivery'
import { MenuPage } from '@/features/menu/menuPage'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** The address of a delivery: chosen before the menu opened, the default one, or chosen here. */
export class Receiver extends Model {
  consignInfo: Partial<DeliveryAddress> = {}
  /** why the address couldn't be loaded */
  failure = ''
  /** id of an address that must be loaded first, as a change of it got no answer */
  private unread: number | undefined = undefined
  /** the customer has chosen the address on this page, so nothing replaces it */
  private chosen = false

  sheet: AddressSheet

  constructor(private readonly page: Page, private readonly entry: Entry) {
    super()
    const read = () => getAddressEnableByStore({ storeCode: this.entry.shopSn, ...USUAL, isShowModel: true })
    this.sheet = new AddressSheet(page, read, () => this.renew())
  }

  async load(): Promise<void> {
    if (this.entry.orderType !== OrderType.delivery) return
    const kept = keptAddress()
    const unread = this.unread ?? (kept?.isOld ? kept.id : undefined)
    if (unread) return this.readAgain(unread)
    if (this.chosen) return
    if (kept) {
      this.failure = ''
      this.consignInfo = kept.address ? kept : {}
    } else {
      const { ok, data, message } = await getDefaultAddress({})
      if (this.chosen) return
      this.failure = ok ? '' : message
      if (ok) this.consignInfo = data && isKeptPlace(data) ? data : {}
      else void this.page.toast(message)
    }
    if (this.consignInfo.id) void this.sheet.load()
  }

  private async readAgain(id: number): Promise<void> {
    this.unread = id
    this.consignInfo = {}
    this.failure = '收货地址没有加载出来'
    const { data, message } = await storeBook.read(id)
    if (this.unread !== id) return
    if (!data) return this.page.toast(message)
    const address = { ...data, id } as DeliveryAddress
    this.unread = undefined
    this.consignInfo = address
    this.failure = ''
    renewKept(id, address)
    void this.sheet.load()
  }

  /** A tap on the address: opens the list, or tries again if loading has failed. */
  async open(): Promise<void> {
    if (this.failure) {
      await this.load()
      if (!this.failure) return
    }
    this.sheet.open()
  }

  /** Why the delivery has no address yet, or ""; then loads it again, or lets the customer choose one. */
  refusal(): string {
    if (this.entry.orderType !== OrderType.delivery || this.consignInfo.id) return ''
    if (this.failure) void this.load()
    else this.sheet.open()
    return this.failure || '请先选择收货地址'
  }

  /** Updates the address from the loaded list; clears it if the store doesn't deliver there. */
  private renew(): void {
    const id = this.unread ?? this.consignInfo.id
    if (!id) return
    const address: KnownAddress | undefined = this.sheet.near.find(address => address.id === id)
    if (address?.isOld) return void this.readAgain(id)
    this.unread = undefined
    this.consignInfo = address ?? {}
    this.failure = ''
    if (address) renewKept(id, address)
  }

  chooseAddress(address: KnownAddress): void {
    this.unread = undefined
    this.consignInfo = address
    this.chosen = true
    this.failure = ''
    if (address.isOld) void this.readAgain(address.id)
    this.sheet.shown = false
    // also for the menu below, in case the customer goes back for more goods
    keepAddress(address)
    const below = shell.pages().at(-2)?.page
    if (below instanceof MenuPage) below.address.take(address)
  }
}
