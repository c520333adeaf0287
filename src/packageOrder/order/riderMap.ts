import type { RiderOrder } from '@/api/records/order'
import { bd09togcj02, getDistance } from '@/common/geo'

/** A point in GCJ-02. */
export interface Point { latitude: number, longitude: number }

export interface RiderMarker extends Point {
  id: number
  picture: 'user' | 'store' | 'rider'
  /** the lines of the box that stands over the marker */
  callout?: string[]
  /** higher is drawn on top */
  layer: number
}

export interface RiderMap { centre: Point, scale: number, markers: RiderMarker[] }

const point = (longitude: unknown, latitude: unknown): Point => ({ longitude: Number(longitude), latitude: Number(latitude) })

/** List answers give store and address in BD-09, the order's own record in GCJ-02. */
export function fromList(order: RiderOrder): RiderOrder {
  const [storeLongitude, storeLatitude] = bd09togcj02(Number(order.storeLongitude), Number(order.storeLatitude))
  const [addressLongitude, addressLatitude] = bd09togcj02(Number(order.addressLongitude), Number(order.addressLatitude))
  return { ...order, storeLongitude, storeLatitude, addressLongitude, addressLatitude }
}

/** "856m", "1.53km" */
export function distanceText(metres: number): string {
  return metres > 1000 ? `${(metres / 1000).toFixed(2)}km` : `${metres}m`
}

/** What the rider does now, and how far he is from whom. */
export function riderCallout(order: RiderOrder): string[] {
  const distance = distanceText(Number(order.carrierDriverDistance ?? 0))
  switch (Number(order.deliverStatus)) {
    case 1: case 2: return ['等待骑手接单']
    case 3: return ['骑手正赶往门店', `距离商家${distance}`]
    case 4: return ['骑手已到店']
    case 5: return Number(order.orderStatus) === 6 ? ['骑手配送中', `距离您${distance}`] : []
    default: return []
  }
}

/** The map of a delivery under way; before and after it there is none. */
export function riderMap(order: RiderOrder): RiderMap | undefined {
  const rider = Number(order.deliverStatus)
  if (![2, 6].includes(Number(order.orderStatus)) || !(rider >= 1 && rider <= 5)) return undefined
  const store = point(order.storeLongitude, order.storeLatitude)
  const address = point(order.addressLongitude, order.addressLatitude)
  const driver = point(order.carrierDriverLongitude, order.carrierDriverLatitude)
  const callout = riderCallout(order)
  if (rider <= 2) {
    const metres = getDistance(store.latitude, store.longitude, address.latitude, address.longitude)
    return { centre: store, scale: scaleFor(metres), markers: [
      { id: 0, ...address, picture: 'user', layer: 0 },
      { id: 1, ...store, picture: 'store', layer: 1, callout },
    ] }
  }
  return { centre: driver, scale: rider === 4 ? 16 : scaleFor(Number(order.carrierDriverDistance ?? 0)), markers: [
    { id: 0, ...driver, picture: 'rider', layer: 2, callout },
    { id: 1, ...address, picture: 'user', layer: 0 },
    { id: 2, ...store, picture: 'store', layer: 1 },
  ] }
}

function scaleFor(metres: number): number {
  if (metres >= 2000) return 13
  if (metres >= 1000) return 14
  return metres >= 500 ? 15 : 16
}

/** The small map of a list entry: farther away, its centre moved up to leave room for the callout. */
export function smallRiderMap(order: RiderOrder): RiderMap | undefined {
  const map = riderMap(fromList(order))
  if (!map) return undefined
  const rider = Number(order.deliverStatus)
  const { latitude, longitude } = map.centre
  return { ...map, scale: rider === 4 ? 15 : 12, centre: { longitude, latitude: latitude + (rider <= 2 ? 0.015 : 0.011) } }
}
