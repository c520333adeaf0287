/** An address of the delivery address book. */
export interface DeliveryAddress {
  id: number
  name: string
  mobile: string
  /** "家", "学校", "公司" or nothing */
  tag?: string
  /** the place picked on the map, with its address and the door number */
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
  /** 0: the store of the request doesn't deliver there */
  useful?: number
  /** the store that delivers there, if the request named none */
  storeDistanceDTO?: { storeName: string, storeCode: string, distance: number }
}

/** An address of the mall's address book, or any place to which goods could be sent. */
export interface MallAddress {
  id: number
  name?: string
  mobile?: string
  address: string
  province?: string
  city?: string
  /** absent in the few cities without districts */
  district?: string
  provinceCode?: string
  cityCode?: string
  districtCode?: string
  /** GCJ-02; only if it was picked on the map */
  longitude?: number
  latitude?: number
  defaultAddressValue?: boolean
  /** whether the goods of the request can be sent there */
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
  /** distance in km from the point of the search */
  gps?: number
}

/** The city of a position; municipalities have a list in place of the city. */
export interface CurrentCity {
  shop_province: string
  shop_city?: string | string[]
  shop_area: string
  shop_address: string
  estate?: string
}
