import type { RiderOrder } from '@/api/records/order'
import type { MapMarker } from '@/components/StoreMap.vue'
import type { Position } from '@/shell'
import { bd09togcj02, getDistance } from '@/common/geo'
import { isBeingBrought, OrderStatus } from '@/common/orderStatus'

export interface RiderMap { centre: Position, scale: number, markers: MapMarker[] }

type Coordinate = number | undefined

/** A position in GCJ-02; undefined if it is unknown, which the back end may write as zeros. */
function place(longitude: Coordinate, latitude: Coordinate, convert?: typeof bd09togcj02): Position | undefined {
  const [x, y] = [Number(longitude), Number(latitude)]
  if (!x || !y) return undefined
  const [east, north] = convert ? convert(x, y) : [x, y]
  return { longitude: east, latitude: north }
}

/** The position of the store in an order list. Lists use BD-09, order records GCJ-02. */
export const storeOf = ({ storeLongitude, storeLatitude }: RiderOrder): Position | undefined => place(storeLongitude, storeLatitude, bd09togcj02)

/** "856m", "1.53km" */
const distanceText = (metres: number): string => metres > 1000 ? `${(metres / 1000).toFixed(2)}km` : `${metres}m`

/** What the rider does, and his distance to the store or the customer if known. */
function calloutOf({ deliverStatus, orderStatus, carrierDriverDistance: metres }: RiderOrder): string[] {
  const away = (from: string) => metres === undefined ? [] : [`${from}${distanceText(metres)}`]
  switch (deliverStatus) {
    case 1: case 2: return ['等待骑手接单']
    case 3: return ['骑手正赶往门店', ...away('距离商家')]
    case 4: return ['骑手已到店']
    case 5: return orderStatus === OrderStatus.onTheWay ? ['骑手配送中', ...away('距离您')] : []
    default: return []
  }
}

function scaleFor(metres: number): number {
  if (metres >= 2000) return 13
  if (metres >= 1000) return 14
  return metres >= 500 ? 15 : 16
}

/** from the lowest to the highest */
const LAYERS = ['user', 'store', 'rider'] as const

/** The map of a delivery that is on its way; undefined before and after. */
export function riderMap(order: RiderOrder, convert?: typeof bd09togcj02): RiderMap | undefined {
  const state = Number(order.deliverStatus)
  if (!isBeingBrought(order.orderStatus) || !(state >= 1 && state <= 5)) return undefined
  const store = place(order.storeLongitude, order.storeLatitude, convert)
  const user = place(order.addressLongitude, order.addressLatitude, convert)
  const sent = state > 2 ? place(order.carrierDriverLongitude, order.carrierDriverLatitude) : undefined
  const places = { user, store, rider: sent ?? (state === 4 ? store : undefined) }
  // if the rider's position is unknown, the callout stands at the place that he is going to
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

/** The map in an order list: smaller in scale, and moved to leave room for the callout. */
export function smallRiderMap(order: RiderOrder): RiderMap | undefined {
  const map = riderMap(order, bd09togcj02)
  if (!map) return undefined
  const state = Number(order.deliverStatus)
  const scale = state === 4 ? 15 : 12
  // the same distance on the screen at every scale, so that the rider stays on the map
  const up = (state <= 2 ? 0.015 : 0.011) / 2 ** (scale - 12)
  return { ...map, scale, centre: { ...map.centre, latitude: map.centre.latitude + up } }
}
