import type { DeliveryAddress } from '@/api/records/address'
import type { Destination } from '@/features/address/delivery'
import type { Position, Query } from '@/shell'
import { OrderType, wantedOrderType } from '@/common/orderType'
import { recordOf } from '@/common/query'
import { destinationName, keepDestination, keptAddress, keptDestination } from '@/features/address/delivery'
import { storedPosition } from '@/features/store/nearestStore'
import { Model } from '@/shell/model'

/** Where a delivery goes. Several menus can lie above one another, each with a place of its own. */
export class MenuAddress extends Model {
  addressName = ''
  /** the customer's address that it is, if so */
  addrInfo: DeliveryAddress | undefined = undefined
  private point: Position | undefined = undefined

  /** `moved`: the customer's address lies elsewhere than before */
  constructor(private readonly moved: (address: DeliveryAddress) => unknown) { super() }

  take(to: Destination): void {
    this.use('place' in to ? undefined : to, destinationName(to))
    this.point = { latitude: to.latitude, longitude: to.longitude }
  }

  private use(address: DeliveryAddress | undefined, name = address ? destinationName(address) : ''): void {
    this.addrInfo = address
    this.addressName = name
  }

  /** As the page says that has opened the menu. One that names no place means the one chosen last. */
  read({ addressName, addrInfo, lng, lat }: Query): void {
    const kept = keptDestination()
    const address = recordOf<DeliveryAddress>(addrInfo) ?? (addressName === undefined && 'id' in kept ? kept : undefined)
    this.use(address?.id ? address as DeliveryAddress : undefined, addressName ?? destinationName(kept))
    const [longitude, latitude] = [Number(address?.longitude ?? lng), Number(address?.latitude ?? lat)]
    this.point = longitude && latitude ? { longitude, latitude } : undefined
  }

  /** The address has been changed, or deleted. */
  renew(address: DeliveryAddress | undefined): void {
    if (!this.addrInfo) return
    if (!address) {
      this.use(undefined)
    } else if (address.id === this.addrInfo.id) {
      const { latitude, longitude } = this.addrInfo
      this.take(address)
      if (address.latitude !== latitude || address.longitude !== longitude) this.moved(address)
    }
  }

  /** Pages above the menu change and delete addresses as well; another one than its own may be that of another menu. */
  takeBack(): void {
    const kept = keptAddress()
    if (kept && kept.id === this.addrInfo?.id) this.renew(kept.address ? kept as DeliveryAddress : undefined)
  }

  /** Whatever has stood above the menu delivers there as well. */
  isKept(): boolean {
    return wantedOrderType() === OrderType.delivery && destinationName(keptDestination()) === this.addressName
  }

  /** For the checkout, whatever menus have stood above this one. */
  keep(shopCode: string): void {
    keepDestination(this.addrInfo ?? { place: this.addressName }, shopCode)
  }

  /** Without a place of its own a delivery goes to where the customer is. */
  where(): Position | undefined { return this.point ?? storedPosition() }

  /** What somebody needs to know who looks for other stores that deliver there. */
  query() {
    const { addrInfo, addressName } = this
    const point = this.where()
    return { address: { ...addrInfo, address: addrInfo?.address || addressName }, addressName, lng: point?.longitude, lat: point?.latitude }
  }
}
