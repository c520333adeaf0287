import type { Page } from '@/shell/page'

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

/**
 * While the act runs its page takes no tap and no key, so that what the customer reads stays what he has tapped for.
 * A question that the act asks and a page that it opens lie over that.
 */
export async function hold<T>(page: Page, act: () => T): Promise<Awaited<T>> {
  page.held++
  try {
    return await act()
  } finally {
    if (page.held) page.held--
  }
}

/**
 * For what orders, pays, exchanges, draws or gives something: `locked`, and the page is held. The act begins by
 * taking down what is on the screen, and goes by that alone. Who leaves by the back key wants nothing more: an act
 * that asks something before it does its deed looks whether the page has closed. A part of a page, which knows it
 * only once it is made, says `() => this.page`.
 *
 *   goPay = held(this, () => { const deal = this.order(); … })
 */
export function held<A extends unknown[]>(page: Page | (() => Page), act: (...args: A) => unknown, ms?: number): (...args: A) => Promise<void> {
  return locked((...args) => hold(typeof page === 'function' ? page() : page, () => act(...args)), ms)
}
