import type { DeliveryAddress } from '@/api/records/address'
import type { Destination } from '@/common/delivery'
import type { Query } from '@/shell'
import { USUAL } from '@/api/endpoint'
import { getAddressEnableByStore } from '@/api/store'
import { keepAddress } from '@/common/delivery'
import { Addresses } from '@/components/address/addresses'
import { AddressSelect } from '../addressSelect/addressSelect'

/** Lets a customer choose an address to which a given store delivers, and hands it to the page below. */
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
