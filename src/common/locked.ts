/**
 * One tap, one act: while the act runs, and for `ms` from the tap on, further taps do nothing.
 *
 *   cancel = locked(async () => { … })
 */
export function locked<A extends unknown[]>(act: (...args: A) => unknown, ms = 2500): (...args: A) => Promise<void> {
  let busy = false
  return async (...args) => {
    if (busy) return
    busy = true
    const time = ms ? new Promise(resolve => setTimeout(resolve, ms)) : Promise.resolve()
    try {
      await act(...args)
    } finally {
      void time.then(() => { busy = false })
    }
  }
}
