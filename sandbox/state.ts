const remakers: (() => void)[] = []
const afterwards: (() => void)[] = []

/** What a domain remembers. It is the same at each start, and made anew by a reset. */
export function state<T extends object>(make: () => T): T {
  const kept = make()
  remakers.push(() => {
    for (const key of Object.keys(kept)) delete kept[key as keyof T]
    Object.assign(kept, make())
  })
  return kept
}

/** What stands there from the start, and again after each reset. */
export function onReset(fill: () => void): void {
  fill()
  afterwards.push(fill)
}

export function resetState(): void {
  for (const remake of remakers) remake()
  for (const fill of afterwards) fill()
}
