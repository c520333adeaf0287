import type { Page } from './page'
import { nextTick } from 'vue'
import { openEntries } from './stack'

/** The element that the topmost page is drawn in; it also scrolls. */
function pageElement(): HTMLElement | null {
  const key = openEntries.at(-1)?.key
  return document.querySelector(`[data-page="${key}"]`)
}

/** Sets the title of a page's bar; without a page, of the topmost one. */
export function setTitle(title: string, page?: Page): void {
  const entry = page ? openEntries.find(open => open.page.value === page) : openEntries.at(-1)
  if (entry) entry.title.value = title
}

/** Scrolls the topmost page to a height in px or to an element of it, given by a selector. */
export async function scrollTo(target: number | string): Promise<void> {
  await nextTick()
  const page = pageElement()
  if (typeof target === 'number') page?.scrollTo({ top: target, behavior: 'smooth' })
  else page?.querySelector(target)?.scrollIntoView({ behavior: 'smooth', block: 'start' })
}

/** Ends the refresh indicator of the topmost page. */
export function stopPullDown(): void {
  const entry = openEntries.at(-1)
  if (entry) entry.pulling.value = false
}

/** The person wants little to move on the screen. */
export const isCalm = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches
