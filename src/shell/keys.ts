import { dismiss } from './messages'
import { prompt } from './privacy'
import { closeTopSheet } from './sheets'

/** Lets Enter tap, and Escape close whatever the back key closes. */
export function onKey(event: KeyboardEvent): void {
  // ignores keys for the panel beside the phone, and those that complete a word in an input method
  if (event.isComposing || (event.target as Element).closest('.panel')) return
  if (event.key === 'Escape' && !prompt.answer) void (dismiss() || closeTopSheet())
  // words and pictures that act as buttons
  if (event.key === 'Enter' && event.target instanceof HTMLElement && event.target.matches('[role][tabindex="0"]:not(button, a[href], [role="dialog"])'))
    event.target.click()
}
