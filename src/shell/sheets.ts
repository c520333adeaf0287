import type { StackEntry } from './stack'
import { computed, inject, onUnmounted, watch } from 'vue'
import { holdFocus } from './focus'
import { entryKey } from './page'
import { openEntries } from './stack'

interface Sheet { entry: StackEntry | undefined, close: () => void, element: () => HTMLElement | null | undefined }

/** What lies open over pages, the last opened last. */
const sheets: Sheet[] = []

/** While `shown` says so, the system's back action closes this sheet and not its page, and the keyboard stays within its element. */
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
  holdFocus(shown, element)
  onUnmounted(forget)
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
