/*
 * Lists the addresses of the mall's address book and opens the form for them; it loads on each
 * show, so a return from the form reads them again.
 */
import { mallBook } from '@/features/address/addressBook'
import { Addresses, ungrouped } from '@/features/address/addresses'
import { Page } from '@/shell/page'

/** The addresses for parcels of the mall. */
export class MallAddressList extends Page {
  leadsTo = ['packageMy/pages/eCommerceAddressAdd/eCommerceAddressAdd'] as const

  addresses = new Addresses(this, () => ungrouped(mallBook.all()))

  onShow() { void this.addresses.load() }

  goAdd(id?: number) { void this.open('packageMy/pages/eCommerceAddressAdd/eCommerceAddressAdd', { id }) }
}
