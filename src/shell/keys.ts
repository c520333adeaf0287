import { dismiss } from './messages'
import { prompt } from './privacy'
import { closeTopSheet } from './sheets'

/** Enter taps, and Escape closes what the back key closes. */
export function onKey(event: KeyboardEvent): void {
  // beside the phone, or in the middle of a word
  if (event.isComposing || (event.target as Element).closest('.panel')) return
  if (event.key === 'Escape' && !prompt.answer) void (dismiss() || closeTopSheet())
  // words and pictures that do what a button does
  if (event.key === 'Enter' && event.target instanceof HTMLElement && event.target.matches('[role][tabindex="0"]:not(button, a[href], [role="dialog"])')) event.target.click()
}
