import { mallBook } from '@/features/address/addressBook'
import { AddressAdd } from '../addressAdd/addressAdd'

/** Adds an address to the mall's book, or changes one. */
export class ECommerceAddressAdd extends AddressAdd {
  protected book() { return mallBook }
  protected async checkPosition() {}
}
