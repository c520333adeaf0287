import type { StackEntry } from './stack'
import { computed, inject, onUnmounted, watch } from 'vue'
import { holdFocus } from './focus'
import { entryKey } from './page'
import { openEntries } from './stack'

interface Sheet { entry: StackEntry | undefined, close: () => void, element: () => HTMLElement | null | undefined }

/** What lies open over pages, the last opened last. */
const sheets: Sheet[] = []

/** What lies behind sheets at this moment. */
let behind = new Set<HTMLElement>()
let titles = 0
const changes = new MutationObserver(cover)

/** Nobody gets behind the last sheet of a page, nor to what is drawn there meanwhile. Its shade and what its `data-beside` names stay in reach, and so does the title bar of a page that is held. */
function cover(): void {
  const next = new Set<HTMLElement>()
  for (const { entry, element } of new Map(sheets.map(sheet => [sheet.entry, sheet])).values()) {
    const sheet = entry && element()
    // its name is its title's, whatever that says by now
    const title = sheet?.querySelector('h1, h2, h3')
    if (title) sheet!.setAttribute('aria-labelledby', title.id ||= `title-${++titles}`)
    const free = `.van-overlay, ${sheet?.dataset.beside ?? 'script'}`
    for (let at = sheet; at?.parentElement && !at.matches('.stack-page, [aria-busy="true"]'); at = at.parentElement) {
      for (const other of at.parentElement.children as Iterable<HTMLElement>) {
        if (other !== at && !other.matches(free) && (!other.inert || behind.has(other))) next.add(other)
      }
    }
  }
  for (const element of behind) {
    if (!next.has(element)) element.inert = false
  }
  for (const element of next) {
    if (!behind.has(element)) element.inert = true
  }
  behind = next
  if (sheets.length) changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ['aria-busy'] })
  else changes.disconnect()
}

/** While `shown` says so, the system's back action closes this sheet and not its page, and nobody gets behind its element. */
export function closeOnBack(shown: () => boolean, close: () => void, element: Sheet['element']): void {
  const sheet: Sheet = { entry: inject(entryKey, undefined), close, element }
  const forget = () => {
    const index = sheets.indexOf(sheet)
    if (index >= 0) sheets.splice(index, 1)
  }
  watch(shown, open => {
    forget()
    if (open) sheets.push(sheet)
  }, { immediate: true })
  onUnmounted(forget)
  holdFocus(shown, element, cover)
}

/** What a sheet shows stays until it has closed, though its page has forgotten it by then. */
export const lasting = <T>(shown: () => T | undefined) => computed<T | undefined>(before => shown() ?? before)

export const topSheet = (): Sheet | undefined => sheets.findLast(({ entry }) => !entry || entry === openEntries.at(-1))

/** Something lies open over the topmost page. */
export const sheetOpen = (): boolean => !!topSheet()

/** Closes what was opened last over the topmost page; false when there is nothing. */
export function closeTopSheet(): boolean {
  const top = topSheet()
  top?.close()
  return !!top
}
