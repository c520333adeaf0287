import type { Page } from './page'
import { nextTick, ref } from 'vue'
import { openEntries } from './stack'

/** The element of the topmost page, which also scrolls. */
function pageElement(): HTMLElement | null {
  const key = openEntries.at(-1)?.key
  return document.querySelector(`[data-page="${key}"]`)
}

/** Sets the title of a page's bar; without a page, of the topmost one. */
export function setTitle(title: string, page?: Page): void {
  const entry = page ? openEntries.find(open => open.page.value === page) : openEntries.at(-1)
  if (entry) entry.title.value = title
}

/** Scrolls the topmost page to a height in px, or to the element that a selector finds. */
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

/** How many times larger than usual the customer's letters are; styles use it as `--letters`. */
export const letters = ref(1)

/** Keeps `letters` up to date by the size of an element with one letter of 100 px. */
export function watchLetters(letter: HTMLElement): void {
  if (typeof ResizeObserver === 'undefined') return
  new ResizeObserver(() => {
    const size = letter.offsetHeight / 100
    if (size === letters.value) return
    letters.value = size
    document.documentElement.style.setProperty('--letters', String(letters.value))
  }).observe(letter)
}

/** Whether the customer has asked the system for less motion. */
export const isCalm = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches
