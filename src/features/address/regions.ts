import type { Area, MallAddress } from '@/api/records/address'

type Address = Partial<MallAddress>

const LEVELS = ['province', 'city', 'district'] as const

/** Sets province, city and district of an address, with their codes. */
export function takeRegion(address: Address, chosen: Area[]): void {
  LEVELS.forEach((level, index) => {
    address[level] = chosen[index]?.name ?? ''
    address[`${level}Code`] = chosen[index]?.adcode ?? ''
  })
}

/** The areas of an address that the tree contains, from the province down. */
export function knownRegion(address: Address, areas: Area[]): Area[] {
  const found: Area[] = []
  let within: Area[] | undefined = areas
  for (const level of LEVELS) {
    const area: Area | undefined = within?.find(({ name }) => name === address[level])
    if (!area) break
    found.push(area)
    within = area.areas
  }
  return found
}

/** Finds the codes of a region by its names; all or none. */
export function findCodes(address: Address, areas: Area[]): void {
  const found = knownRegion(address, areas)
  takeRegion(address, found.at(-1)?.areas?.length ? [] : found)
}
