import type { Page } from '@/shell/page'
import { now } from './clock'

/** Calls `tell` with the seconds left, every second down to 0, then once with -1: over. Returns a function that stops it. */
export function countDown(page: Page, seconds: number, tell: (left: number) => void): () => void {
  const end = now() + seconds * 1000
  tell(seconds)
  const stop = page.every(1000, () => {
    // by the clock, since timers stop while the customer looks for the code in another app
    const left = Math.max(-1, Math.round((end - now()) / 1000))
    tell(left)
    if (left < 0) stop()
  })
  return stop
}
