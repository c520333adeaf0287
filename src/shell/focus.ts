import { nextTick, onMounted, onUnmounted, watch } from 'vue'
import { nextPaint } from './painted'

const CONTROLS = 'button, a[href], [tabindex="0"]'

/** An element that had the focus, and what takes its place once it is gone: the controls after it, then those before it. */
type Place = HTMLElement[]

function placeOf(element: HTMLElement): Place {
  const all = [...(element.closest('.stack-page') ?? document).querySelectorAll<HTMLElement>(CONTROLS)]
  const at = all.indexOf(element)
  return at < 0 ? [element] : [...all.slice(at), ...all.slice(0, at).reverse()]
}

/** What has the focus; nothing for a field, since giving it back would open the phone's keyboard. */
function focused(): Place {
  const element = document.activeElement
  return element instanceof HTMLElement && !element.matches('body, input, textarea') ? placeOf(element) : []
}

/** Nothing has the focus, or something that fades out. */
const isLost = () => !!document.activeElement?.matches('body, [class*="leave-active"], [class*="leave-active"] *')

/** Focuses the first element of a place that is still there, or the page on top. `closing`: would take the focus along. */
function focus(place: (HTMLElement | null | undefined)[], closing?: HTMLElement | null): void {
  const element = place.find(one => one?.isConnected)
  if (!element?.closest('.page-leave-active')) element?.focus({ preventScroll: true })
  if (isLost() || closing?.contains(document.activeElement)) document.querySelector<HTMLElement>('.stack-page:not([inert], .page-leave-active)')?.focus({ preventScroll: true })
}

/** Lets the next control take the focus when the one that has it disappears, such as the button of a deleted row. */
export function watchFocus(): () => void {
  let last: Place = []
  const note = () => { last = focused() }
  const changes = new MutationObserver(() => {
    if (!last[0] || last[0].isConnected) return
    if (isLost()) focus(last)
    last = []
  })
  document.addEventListener('focusin', note)
  changes.observe(document.body, { childList: true, subtree: true })
  return () => {
    document.removeEventListener('focusin', note)
    changes.disconnect()
  }
}

/** Keeps the focus within an element while `shown`, then gives it back. `changed` runs before both. */
export function holdFocus(shown: () => boolean, element: () => HTMLElement | null | undefined, changed = () => {}): void {
  let before: Place = []
  const take = () => {
    changed()
    const mine = element()
    if (!mine?.contains(document.activeElement)) focus([mine])
  }
  watch(shown, open => { if (open) before = focused() }, { immediate: true, flush: 'sync' })
  const leave = () => { changed(); focus(before, element()) }
  // a sheet that was open before is visible again only after this flush
  watch(shown, open => open ? void nextTick(take) : leave(), { flush: 'post' })
  // for elements that exist only while they are open
  onMounted(() => { if (shown()) take() })
  onUnmounted(() => { if (shown()) leave() })
}

/** Gives a page the focus when it shows, at the element that had it when the page was left. */
export function keepFocus(shown: () => boolean, page: () => HTMLElement | null): void {
  let left: Place = []
  const take = () => { if (shown() && !page()?.contains(document.activeElement)) focus(left.length ? left : [page()]) }
  // not earlier: focusing forces a layout before the page is complete
  onMounted(() => void nextPaint().then(take))
  watch(shown, top => { if (!top) left = focused() }, { flush: 'sync' })
  watch(shown, take, { flush: 'post' })
}
