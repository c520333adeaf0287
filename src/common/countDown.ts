import type { Page } from '@/shell/page'

/** Tells the seconds that are left, from now on down to 0, and one later -1: it is over. Returns the way to stop it. */
export function countDown(page: Page, seconds: number, tell: (left: number) => void): () => void {
  tell(seconds)
  const stop = page.every(1000, () => {
    tell(--seconds)
    if (seconds < 0) stop()
  })
  return stop
}
