import type { StackEntry } from './stack'
import { computed, inject, onUnmounted, watch } from 'vue'
import { holdFocus } from './focus'
import { entryKey } from './page'
import { openEntries } from './stack'

interface Sheet { entry: StackEntry | undefined, close: () => void, element: () => HTMLElement | null | undefined }

/** The open sheets of all pages, the last opened last. */
const sheets: Sheet[] = []

let titles = 0

/** Names a sheet for screen readers by its first heading, or by its first words. */
function nameSheet(sheet: HTMLElement): void {
  const title = sheet.ariaLabel ? undefined : sheet.querySelector('h1, h2, h3') ?? sheet.querySelector('b, p')
  if (title) sheet.setAttribute('aria-labelledby', title.id ||= `title-${++titles}`)
}

/** What lies behind a sheet on its page, except overlays, what its `data-beside` selects, and the title bar of a busy page. */
function coveredBy(sheet: HTMLElement): HTMLElement[] {
  const free = `.van-overlay, ${sheet.dataset.beside ?? 'script'}`
  const found: HTMLElement[] = []
  for (let at = sheet; at.parentElement && !at.matches('.stack-page, [aria-busy="true"]'); at = at.parentElement) {
    for (const other of at.parentElement.children as Iterable<HTMLElement>) {
      if (other !== at && !other.matches(free)) found.push(other)
    }
  }
  return found
}

/** Elements made `inert` because they lie behind a sheet. */
let behind = new Set<HTMLElement>()
const changes = new MutationObserver(cover)

/** Puts all that lies behind the last sheet of each page out of reach. */
function cover(): void {
  const last = new Map(sheets.map(({ entry, element }) => [entry, entry && element()])).values()
  const open = [...last].filter(sheet => !!sheet)
  open.forEach(nameSheet)
  // what is inert for another reason stays so
  const next = new Set(open.flatMap(coveredBy).filter(element => !element.inert || behind.has(element)))
  for (const element of behind) {
    if (!next.has(element)) element.inert = false
  }
  for (const element of next) {
    if (!behind.has(element)) element.inert = true
  }
  behind = next
  if (sheets.length) changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ['aria-busy'] })
  else changes.disconnect()
  // the focused element has gone, or the page was held while the sheet opened
  if (document.activeElement?.matches('body, .stack-page')) topSheet()?.element()?.focus({ preventScroll: true })
}

/** While `shown`, the back key closes this sheet in place of its page, and all behind `element` is out of reach. */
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

/** Keeps the last value until the sheet has closed, though its page clears it before. */
export const lasting = <T>(shown: () => T | undefined) => computed<T | undefined>(before => shown() ?? before)

const topSheet = (): Sheet | undefined => sheets.findLast(({ entry }) => !entry || entry === openEntries.at(-1))

/** Whether a sheet is open on the topmost page. */
export const sheetOpen = (): boolean => !!topSheet()

/** Closes the last sheet of the topmost page; false if there is none. */
export function closeTopSheet(): boolean {
  const top = topSheet()
  top?.close()
  return !!top
}

/** A tap on a page that takes none: the "X" of its sheet works all the same, like the back key. */
export function tapCloses({ clientX: x, clientY: y }: MouseEvent): void {
  const button = topSheet()?.element()?.querySelector('[aria-label="关闭"]')?.getBoundingClientRect()
  if (button && x > button.left && x < button.right && y > button.top && y < button.bottom) closeTopSheet()
}
