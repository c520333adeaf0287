/** An address; fields that aren't known are absent. */
interface Region { province?: string, city?: string, district?: string }
interface Address extends Region { business?: string, estate?: string, address?: string }

/** Province, city and district, without repeating the name of a municipality. */
export const regionText = ({ province, city, district }: Region): string => [...new Set([province, city, district])].join('')

/** An address in one line, without the region. A place found without a name has that of its street, which isn't repeated. */
export const streetLine = ({ business = '', estate = '', address = '' }: Address): string => business + (estate === business ? '' : estate) + address

/** An address in one line. A place picked on a map already begins with its region. */
export function addressLine(address: Address): string {
  const { business = '', province = '' } = address
  return (business && business.startsWith(province) ? '' : regionText(address)) + streetLine(address)
}

/** The address in the record of an order or a prize, in one line. */
export function addressText(record: {
  addressProvince?: string
  addressCity?: string
  addressDistrict?: string
  addressBusiness?: string
  addressEstate?: string
  addressAddress?: string
}): string {
  const {
    addressProvince: province,
    addressCity: city,
    addressDistrict: district,
    addressBusiness: business,
    addressEstate: estate,
    addressAddress: address,
  } = record
  return addressLine({ province, city, district, business, estate, address })
}
