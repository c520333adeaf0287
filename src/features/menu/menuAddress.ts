import type { DeliveryAddress } from '@/api/records/address'
import type { Destination } from '@/features/address/delivery'
import type { Position, Query } from '@/shell'
import { OrderType, wantedOrderType } from '@/common/orderType'
import { recordOf } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { destinationName, isOfFormer, keepDestination, keptAddress, keptDestination } from '@/features/address/delivery'
import { storedPosition } from '@/features/place/locationFlow'
import { derived, Model } from '@/shell/model'

/** The destination of a menu's delivery. Each of several open menus has its own. */
export class MenuAddress extends Model {
  private name = ''
  private own: DeliveryAddress | undefined = undefined
  private point: Position | undefined = undefined
  /** a member has chosen it, so it is hidden while his sign-in has expired */
  private ofMember = false
  private readonly hidden = derived(() => this.ofMember && !isSignedIn())

  readonly addressName = derived(() => this.hidden ? '' : this.name)
  /** set if it is one of the member's addresses */
  readonly addrInfo = derived(() => this.hidden ? undefined : this.own)

  /** `moved` is called when that address has got another position */
  constructor(private readonly moved: (address: DeliveryAddress) => unknown) { super() }

  take(to: Destination): void {
    this.use('place' in to ? undefined : to, destinationName(to))
    this.point = { latitude: to.latitude, longitude: to.longitude }
  }

  private use(address: DeliveryAddress | undefined, name = address ? destinationName(address) : ''): void {
    this.own = address
    this.name = name
    this.ofMember = isSignedIn()
  }

  /** Reads the destination from the page's query; by default the one that was stored last. */
  read({ addressName, addrInfo, lng, lat }: Query): void {
    const kept = addressName === undefined ? keptDestination() : { place: addressName }
    const address = recordOf<DeliveryAddress>(addrInfo) ?? ('id' in kept ? kept : undefined)
    this.use(address?.id ? address as DeliveryAddress : undefined, destinationName(kept))
    const [longitude, latitude] = [Number(address?.longitude ?? lng ?? kept.longitude), Number(address?.latitude ?? lat ?? kept.latitude)]
    // the customer may move on, but not the place that the header names
    this.point = longitude && latitude ? { longitude, latitude } : this.name ? storedPosition() : undefined
    this.ofMember ||= addressName === undefined && isOfFormer()
  }

  /** Updates the destination after its address was changed, or deleted (undefined). */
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

  /** Called when the page shows again: takes over changes of this address that other pages have made. */
  takeBack(): void {
    const kept = keptAddress()
    if (kept && kept.id === this.addrInfo?.id) this.renew(kept.address ? kept as DeliveryAddress : undefined)
  }

  /** Whether the stored destination is still the one of this menu, although other pages were open. */
  isKept(): boolean {
    return wantedOrderType() === OrderType.delivery && destinationName(keptDestination()) === this.addressName
  }

  /** Stores the destination for the checkout again, since other menus may have stored theirs. */
  keep(shopCode: string): void {
    if (!this.hidden) keepDestination(this.addrInfo ?? { place: this.addressName, ...this.where() }, shopCode)
  }

  /** The position of the destination; by default the customer's own. */
  where(): Position | undefined { return (this.hidden ? undefined : this.point) ?? storedPosition() }

  /** The destination as a query for the page that lists other stores. */
  query() {
    const { addrInfo, addressName } = this
    const point = this.where()
    return { address: { ...addrInfo, address: addrInfo?.address || addressName }, addressName, lng: point?.longitude, lat: point?.latitude }
  }
}
