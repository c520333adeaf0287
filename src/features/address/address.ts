/** An address, or as much as is known of one. */
interface Region { province?: string, city?: string, district?: string }
interface Address extends Region { business?: string, estate?: string, address?: string }

/** Province, city and district; a municipality is both of the first. */
export const regionText = ({ province, city, district }: Region): string => [...new Set([province, city, district])].join('')

/** An address in one line. The text of a place that was picked on a map begins with its region already. */
export function addressLine({ business = '', estate = '', address = '', ...region }: Address): string {
  const street = business && business.startsWith(region.province ?? '') ? business : regionText(region) + business
  return street + (estate === business ? '' : estate) + address
}

/** Where an order or a prize goes, in one line. */
export function addressText(record: { addressProvince?: string, addressCity?: string, addressDistrict?: string, addressBusiness?: string, addressEstate?: string, addressAddress?: string }): string {
  const { addressProvince: province, addressCity: city, addressDistrict: district, addressBusiness: business, addressEstate: estate, addressAddress: address } = record
  return addressLine({ province, city, district, business, estate, address })
}
