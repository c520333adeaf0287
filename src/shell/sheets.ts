import type { StackEntry } from './stack'
import { inject, onUnmounted, watch } from 'vue'
import { entryKey } from './page'
import { openEntries } from './stack'

interface Sheet { entry: StackEntry | undefined, close: () => void }

/** What lies open over pages, the last opened last. */
const sheets: Sheet[] = []

/** While `shown` says so, the system's back action closes this sheet and not its page. */
export function closeOnBack(shown: () => boolean, close: () => void): void {
  const sheet: Sheet = { entry: inject(entryKey, undefined), close }
  const forget = () => {
    const index = sheets.indexOf(sheet)
    if (index >= 0) sheets.splice(index, 1)
  }
  watch(shown, open => {
    forget()
    if (open) sheets.push(sheet)
  }, { immediate: true })
  onUnmounted(forget)
}

const topSheet = () => sheets.findLast(({ entry }) => !entry || entry === openEntries.at(-1))

/** Something lies open over the topmost page. */
export const sheetOpen = (): boolean => !!topSheet()

/** Closes what was opened last over the topmost page; false when there is nothing. */
export function closeTopSheet(): boolean {
  const top = topSheet()
  top?.close()
  return !!top
}
