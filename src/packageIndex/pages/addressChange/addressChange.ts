import type { DeliveryAddress } from '@/api/records/address'
import type { Destination } from '@/features/address/delivery'
import type { Query } from '@/shell'
import { USUAL } from '@/api/endpoint'
import { getAddressEnableByStore } from '@/api/store'
import { Addresses } from '@/features/address/addresses'
import { keepAddress } from '@/features/address/delivery'
import { AddressSelect } from '../addressSelect/addressSelect'

/** Lets the customer choose an address to which a given store delivers, and passes it to the page below. */
export class AddressChange extends AddressSelect {
  shopSn = ''
  addresses = new Addresses<DeliveryAddress>(this, () => getAddressEnableByStore({ storeCode: this.shopSn, ...USUAL, isShowModel: true }))

  onLoad(query: Query) {
    super.onLoad(query)
    this.shopSn = query.shopSn ?? ''
  }

  choose = (address: Destination) => {
    if (!this.shopSn || 'place' in address) return
    keepAddress(address)
    void this.back()
  }
}
