const remakers: (() => void)[] = []
const afterwards: (() => void)[] = []

/** The data of a domain: made at each start, and made anew by a reset. */
export function state<T extends object>(make: () => T): T {
  const kept = make()
  remakers.push(() => {
    for (const key of Object.keys(kept)) delete kept[key as keyof T]
    Object.assign(kept, make())
  })
  return kept
}

/** Adds data that exists from the start, also after each reset. */
export function onReset(fill: () => void): void {
  fill()
  afterwards.push(fill)
}

export function resetState(): void {
  for (const remake of remakers) remake()
  for (const fill of afterwards) fill()
}
