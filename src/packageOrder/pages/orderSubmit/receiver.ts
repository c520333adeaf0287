import type { Entry } from './entry'
import type { DeliveryAddress } from '@/api/records/address'
import type { Page } from '@/shell/page'
import { getDefaultAddress } from '@/api'
import { USUAL } from '@/api/endpoint'
import { getAddressEnableByStore } from '@/api/store'
import { AddressSheet } from '@/features/address/addressSheet'
import { keepAddress, keptAddress } from '@/features/address/delivery'
import { MenuPage } from '@/features/menu/menuPage'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** Where a delivery goes: the address chosen before the menu opened, the customer's default one, or one chosen here. */
export class Receiver extends Model {
  consignInfo: Partial<DeliveryAddress> = {}
  /** why nobody knows whether he has a default one */
  failure = ''
  /** chosen on this page: nothing replaces it any more */
  private chosen = false

  sheet: AddressSheet

  constructor(private readonly page: Page, private readonly entry: Entry) {
    super()
    const read = () => getAddressEnableByStore({ storeCode: this.entry.shopSn, ...USUAL, isShowModel: true })
    this.sheet = new AddressSheet(page, read, () => this.renew())
  }

  async load(): Promise<void> {
    if (this.entry.orderType !== '3' || this.chosen) return
    const kept = keptAddress()
    if (kept) {
      this.failure = ''
      this.consignInfo = kept.address ? kept : {}
    } else {
      const { ok, data, message } = await getDefaultAddress({})
      if (this.chosen) return
      this.failure = ok ? '' : message
      if (ok) this.consignInfo = data ?? {}
      else void this.page.toast(message)
    }
    if (this.consignInfo.id) void this.sheet.load()
  }

  /** A tap on the address leads to the others; one that couldn't be read is asked for first. */
  async open(): Promise<void> {
    if (this.failure) {
      await this.load()
      if (!this.failure) return
    }
    this.sheet.open()
  }

  /** Why there can't be a delivery yet. */
  refusal(): string {
    if (this.entry.orderType !== '3' || this.consignInfo.id) return ''
    if (this.failure) void this.load()
    return this.failure || '请先选择收货地址'
  }

  /** The address is one that the store delivers to, as the book has it by now, or there is none. */
  private renew(): void {
    const { id } = this.consignInfo
    if (id) this.consignInfo = this.sheet.near.find(address => address.id === id) ?? {}
  }

  chooseAddress(address: DeliveryAddress): void {
    this.consignInfo = address
    this.chosen = true
    this.failure = ''
    this.sheet.shown = false
    // who goes back for more goods still wants them there
    keepAddress(address)
    const below = shell.pages().at(-2)?.page
    if (below instanceof MenuPage) below.address.take(address)
  }
}
