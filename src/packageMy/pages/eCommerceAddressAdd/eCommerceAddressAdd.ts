import { mallBook } from '@/features/address/addressBook'
import { AddressAdd } from '../addressAdd/addressAdd'

/** Adds or changes an address of the mall's address book. */
export class ECommerceAddressAdd extends AddressAdd {
  protected book() { return mallBook }
  protected async checkPosition() {}
}
