import type { Page } from '@/shell/page'

/**
 * One act at a time: taps do nothing while it runs, and for `ms` after the first tap.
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
 * While `act` runs, its page takes no taps and keys except to go back or to another tab, or to close a sheet, so that the
 * customer gets what he saw when he tapped. Dialogs and pages that the act opens can be used.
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
 * For acts that order, pay, exchange, draw or give something: holds the page and ignores further taps. The act first
 * copies what is on the screen and uses only that copy. The customer can still go back: an act that
 * asks a question first must then check whether the page has closed. A part that gets its page
 * only after it was made passes `() => this.page`.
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
