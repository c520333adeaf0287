import { dismiss } from './messages'
import { prompt } from './privacy'
import { closeTopSheet, topSheet } from './sheets'

const REACHABLE = 'a[href], button:enabled, input:enabled, select:enabled, textarea:enabled, iframe, [tabindex="0"]:not([role="dialog"])'

/** What lies over all else: a question of the phone, a dialog, or a sheet of the page. */
const onTop = () => [...document.querySelectorAll<HTMLElement>('.phone > .cover')].at(-1) ?? topSheet()?.element?.()

/** The Tab key goes round within what lies on top. */
function stayWithin(sheet: HTMLElement, event: KeyboardEvent): void {
  const reachable = [...sheet.querySelectorAll<HTMLElement>(REACHABLE)].filter(element => element.getClientRects().length)
  if (event.shiftKey) reachable.reverse()
  const { activeElement } = document
  const within = activeElement !== sheet && sheet.contains(activeElement)
  if (within && activeElement !== reachable.at(-1)) return
  event.preventDefault()
  reachable[0]?.focus()
}

/** Enter taps, Escape closes what the back key closes, and nobody gets behind what lies on top. */
export function onKey(event: KeyboardEvent): void {
  // beside the phone, or in the middle of a word
  if (event.isComposing || (event.target as Element).closest('.panel')) return
  if (event.key === 'Escape' && !prompt.answer) void (dismiss() || closeTopSheet())
  // words and pictures that do what a button does
  if (event.key === 'Enter' && event.target instanceof HTMLElement && event.target.matches('[role][tabindex="0"]:not(button, a[href], [role="dialog"])')) event.target.click()
  const sheet = event.key === 'Tab' && onTop()
  if (sheet) stayWithin(sheet, event)
}
