/**
 * One tap, one act: while the act runs, and for `ms` from the tap on, further taps do nothing. Where a page has
 * several things to act on, `thingOf` tells them apart, and each has a lock of its own.
 *
 *   cancel = locked(async () => { … })
 */
export function locked<A extends unknown[]>(act: (...args: A) => unknown, ms = 2500, thingOf?: (...args: A) => unknown): (...args: A) => Promise<void> {
  const busy = new Set<unknown>()
  return async (...args) => {
    const thing = thingOf?.(...args)
    if (busy.has(thing)) return
    busy.add(thing)
    const time = ms ? new Promise(resolve => setTimeout(resolve, ms)) : Promise.resolve()
    try {
      await act(...args)
    } finally {
      void time.then(() => busy.delete(thing))
    }
  }
}
