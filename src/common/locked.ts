import type { Page } from '@/shell/page'

/**
 * One tap, one act: while the act runs, and for `ms` from the tap on, further taps do nothing.
 *
 *   refresh = locked(async () => { … })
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

/**
 * While the act runs its page takes no tap and no key but the one back or to another tab, so that what the customer
 * reads stays what he has tapped for. A question that the act asks and a page that it opens lie over that.
 */
export async function hold<T>(page: Page, act: () => T, mine = Symbol('hold')): Promise<Awaited<T>> {
  page.acting.add(mine)
  try {
    return await act()
  } finally {
    page.acting.delete(mine)
  }
}

/**
 * For what orders, pays, exchanges, draws or gives something: the page is held, and a second tap does nothing. The act
 * begins by taking down what is on the screen, and goes by that alone. Who goes back wants nothing more:
 * an act that asks something before it does its deed looks whether the page has closed. A part of a page, which knows
 * it only once it is made, says `() => this.page`.
 *
 *   goPay = held(this, () => { const deal = this.order(); … })
 */
export function held<A extends unknown[]>(page: Page | (() => Page), act: (...args: A) => unknown): (...args: A) => Promise<void> {
  const mine = Symbol('held')
  return async (...args) => {
    const itsPage = typeof page === 'function' ? page() : page
    if (!itsPage.acting.has(mine)) await hold(itsPage, () => act(...args), mine)
  }
}
