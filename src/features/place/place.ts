import type { CurrentCity } from '@/api/records/address'
import type { Position } from '@/shell'

/** A place picked on the map, under the names that addresses have for it. */
export interface Place extends Position {
  estate: string
  business: string
  province: string
  city: string
  district: string
}

/** What lies at a point; `estate` where it was found by its name. */
export function placeOf(point: Position, { shop_province: province, shop_city, shop_area: district, shop_address: business, estate: known = '' }: CurrentCity, estate = known): Place {
  // a municipality has districts in place of a city
  const city = typeof shop_city === 'string' ? shop_city : province
  return { ...point, estate: estate || business, business, province, city, district }
}
