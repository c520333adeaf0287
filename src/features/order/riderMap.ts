import type { RiderOrder } from '@/api/records/order'
import type { MapMarker } from '@/components/StoreMap.vue'
import type { Position } from '@/shell'
import { bd09togcj02, getDistance } from '@/common/geo'

export interface RiderMap { centre: Position, scale: number, markers: MapMarker[] }

type Coordinate = number | undefined

/** A place in GCJ-02; none when the back end doesn't know it, which it also says by zeros. */
function place(longitude: Coordinate, latitude: Coordinate, convert?: typeof bd09togcj02): Position | undefined {
  const [x, y] = [Number(longitude), Number(latitude)]
  if (!x || !y) return undefined
  const [east, north] = convert ? convert(x, y) : [x, y]
  return { longitude: east, latitude: north }
}

/** Where the store of a list's entry is. Lists give stores and addresses in BD-09, the order's own record in GCJ-02. */
export const storeOf = ({ storeLongitude, storeLatitude }: RiderOrder): Position | undefined => place(storeLongitude, storeLatitude, bd09togcj02)

/** "856m", "1.53km" */
const distanceText = (metres: number): string => metres > 1000 ? `${(metres / 1000).toFixed(2)}km` : `${metres}m`

/** What the rider does now and, where it is known, how far he is from whom. */
function calloutOf({ deliverStatus, orderStatus, carrierDriverDistance: metres }: RiderOrder): string[] {
  const away = (from: string) => metres === undefined ? [] : [`${from}${distanceText(metres)}`]
  switch (deliverStatus) {
    case 1: case 2: return ['等待骑手接单']
    case 3: return ['骑手正赶往门店', ...away('距离商家')]
    case 4: return ['骑手已到店']
    case 5: return orderStatus === 6 ? ['骑手配送中', ...away('距离您')] : []
    default: return []
  }
}

function scaleFor(metres: number): number {
  if (metres >= 2000) return 13
  if (metres >= 1000) return 14
  return metres >= 500 ? 15 : 16
}

/** from the bottom up */
const LAYERS = ['user', 'store', 'rider'] as const

/** The map of a delivery under way; before and after it there is none. */
export function riderMap(order: RiderOrder, convert?: typeof bd09togcj02): RiderMap | undefined {
  const state = Number(order.deliverStatus)
  if (![2, 6].includes(order.orderStatus) || !(state >= 1 && state <= 5)) return undefined
  const store = place(order.storeLongitude, order.storeLatitude, convert)
  const user = place(order.addressLongitude, order.addressLatitude, convert)
  const sent = state > 2 ? place(order.carrierDriverLongitude, order.carrierDriverLatitude) : undefined
  const places = { user, store, rider: sent ?? (state === 4 ? store : undefined) }
  // while nobody knows where the rider is, the place that he is on his way to speaks for him
  const speaker = places.rider ? 'rider' : state === 5 ? 'user' : 'store'
  const centre = places[speaker]
  if (!centre) return undefined

  const distance = state > 2 ? order.carrierDriverDistance ?? 0 : getDistance(store?.latitude, store?.longitude, user?.latitude, user?.longitude)
  return {
    centre,
    scale: state === 4 ? 16 : scaleFor(distance),
    markers: LAYERS.flatMap((picture, id) => {
      const at = places[picture]
      const speaks = picture === speaker
      return at ? [{ ...at, id, picture, layer: speaks ? LAYERS.length : id, callout: speaks ? calloutOf(order) : undefined }] : []
    }),
  }
}

/** The small map of a list's entry: seen from farther away, its centre moved up to leave room for the callout. */
export function smallRiderMap(order: RiderOrder): RiderMap | undefined {
  const map = riderMap(order, bd09togcj02)
  if (!map) return undefined
  const state = Number(order.deliverStatus)
  const scale = state === 4 ? 15 : 12
  // as many points of the screen at every scale, else a rider at the store would lie outside
  const up = (state <= 2 ? 0.015 : 0.011) / 2 ** (scale - 12)
  return { ...map, scale, centre: { ...map.centre, latitude: map.centre.latitude + up } }
}
