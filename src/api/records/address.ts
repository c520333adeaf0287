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
  /** 0: the store that was asked about doesn't deliver there */
  useful?: number
  /** who delivers there, where all stores were asked about */
  storeDistanceDTO?: { storeName: string, storeCode: string, distance: number }
}

/** An address of the mall's book, to which parcels are sent; or just a place that goods could go to. */
export interface MallAddress {
  id: number
  name?: string
  mobile?: string
  address: string
  province?: string
  city?: string
  /** a few cities have none */
  district?: string
  provinceCode?: string
  cityCode?: string
  districtCode?: string
  /** GCJ-02, where it was picked on a map */
  longitude?: number
  latitude?: number
  defaultAddressValue?: boolean
  /** the goods that were asked about can be sent there */
  enableDelivery?: boolean
  /** 0: nothing can be sent there */
  useful?: number
}

/** A province, a city or a district, with what lies in it. */
export interface Area { name: string, adcode: string, areas?: Area[] }

/** A place found by its name. */
export interface PlaceSuggestion {
  name: string
  address: string
  /** GCJ-02 */
  lat: number
  lng: number
  /** km from the point that was searched from */
  gps?: number
}

/** Where a position lies; municipalities have a list in place of the city. */
export interface CurrentCity {
  shop_province: string
  shop_city?: string | string[]
  shop_area: string
  shop_address: string
  estate?: string
}
