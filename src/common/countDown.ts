import type { Page } from '@/shell/page'

/** Calls `tell` with the seconds left, every second down to 0, then once with -1: over. Returns a function that stops it. */
export function countDown(page: Page, seconds: number, tell: (left: number) => void): () => void {
  tell(seconds)
  const stop = page.every(1000, () => {
    tell(--seconds)
    if (seconds < 0) stop()
  })
  return stop
}
