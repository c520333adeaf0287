import type { Address } from './addressBook'
import type { Area } from '@/api/records/address'

const LEVELS = ['province', 'city', 'district'] as const

/** Makes these the region of an address. */
export function takeRegion(address: Address, chosen: Area[]): void {
  LEVELS.forEach((level, index) => {
    address[level] = chosen[index]?.name ?? ''
    address[`${level}Code`] = chosen[index]?.adcode ?? ''
  })
}

/** As many steps of its region as the tree still has. */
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

/** Finds the codes of a region that is known by its names only. One that ends halfway is none. */
export function findCodes(address: Address, areas: Area[]): void {
  const found = knownRegion(address, areas)
  takeRegion(address, found.at(-1)?.areas?.length ? [] : found)
}
