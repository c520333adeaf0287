/** An address of the delivery address book. */
export interface DeliveryAddress {
  id: number
  name: string
  mobile: string
  /** "家", "学校", "公司" or nothing */
  tag?: string
  /** the place that was picked on the map, its address text and the door number */
  estate?: string
  business?: string
  address: string
  province?: string
  city?: string
  district?: string
  /** GCJ-02 */
  longitude: number
  latitude: number
  default?: boolean
}

/** Where a position lies; municipalities have a list in place of the city. */
export interface CurrentCity {
  shop_province: string
  shop_city?: string | string[]
  shop_area: string
  shop_address: string
  estate?: string
}
