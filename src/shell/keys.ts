import { dismiss } from './messages'
import { prompt } from './privacy'
import { closeTopSheet } from './sheets'

/** Lets Enter and the space bar tap, and Escape close whatever the back key closes. */
export function onKey(event: KeyboardEvent): void {
  // ignores keys for the panel beside the phone, and those that complete a word in an input method
  if (event.isComposing || (event.target as Element).closest('.panel')) return
  if (event.key === 'Escape' && !prompt.answer) void (dismiss() || closeTopSheet())
  // words and pictures that act as links or buttons; the space bar would scroll the page
  const { key, target } = event
  const taps = key === 'Enter' || (key === ' ' && !event.repeat && (target as Element).role !== 'link')
  if (!taps || !(target instanceof HTMLElement) || !target.matches('[role][tabindex="0"]:not(button, a[href], [role="dialog"])')) return
  event.preventDefault()
  target.click()
}
