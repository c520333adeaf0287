/** An address; fields that aren't known are absent. */
interface Region { province?: string, city?: string, district?: string }
interface Address extends Region { business?: string, estate?: string, address?: string }

/** Province, city and district, without repeating the name of a municipality. */
export const regionText = ({ province, city, district }: Region): string => [...new Set([province, city, district])].join('')

/** An address in one line. A place picked on a map already begins with its region. */
export function addressLine({ business = '', estate = '', address = '', ...region }: Address): string {
  const street = business && business.startsWith(region.province ?? '') ? business : regionText(region) + business
  return street + (estate === business ? '' : estate) + address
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
