import type { DeliveryAddress } from '@/api/records/address'
import type { Query } from '@/shell'
import { getAddressList } from '@/api'
import { USUAL } from '@/api/endpoint'
import { Addresses, ungrouped } from '@/features/address/addresses'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** The member's delivery addresses. With a store in the query, he can choose one to which it delivers. */
export class AddressList extends Page {
  leadsTo = ['packageMy/pages/addressAdd/addressAdd'] as const

  shopSn = ''
  addresses = new Addresses<DeliveryAddress>(this, () => ungrouped(getAddressList({ ...USUAL, shopSn: this.shopSn, isShowModel: true })))

  onLoad({ shopSn = '' }: Query) { this.shopSn = shopSn }

  onShow() { void this.addresses.load() }

  /** Passes the address to the page below, if that has a field for it. */
  selectAddress(address: DeliveryAddress) {
    const below = shell.pages().at(-2)?.page as { consignInfo?: DeliveryAddress } | undefined
    if (!this.shopSn || address.useful !== 1 || !below) return
    below.consignInfo = address
    void this.back()
  }

  goAdd(id?: number) { void this.open('packageMy/pages/addressAdd/addressAdd', { id }) }
}
