import type { CurrentCity } from '@/api/records/address'
import type { Position } from '@/shell'

/** A place picked on the map, in the fields of an address. */
export interface Place extends Position {
  estate: string
  business: string
  province: string
  city: string
  district: string
}

/** The place at a point; `estate` is its name, if it was found by that. */
export function placeOf(
  point: Position,
  { shop_province: province, shop_city, shop_area: district, shop_address: business, estate: known = '' }: CurrentCity,
  estate = known,
): Place {
  // municipalities have a list of districts in place of a city
  const city = typeof shop_city === 'string' ? shop_city : province
  return { ...point, estate: estate || business, business, province, city, district }
}
