import { nextTick, onMounted, onUnmounted, watch } from 'vue'
import { nextPaint } from './painted'

/** The element with the focus; none for a field, since giving it back would open the phone's keyboard. */
function focused(): HTMLElement | undefined {
  const element = document.activeElement
  return element instanceof HTMLElement && !element.matches('body, input, textarea') ? element : undefined
}

/** Focuses an element, or the page on top if it is gone or hidden. */
function focus(element?: HTMLElement | null): void {
  if (!element?.closest('.page-leave-active')) element?.focus({ preventScroll: true })
  // what still fades out would take the focus along
  if (document.activeElement?.matches('body, [class*="leave-active"], [class*="leave-active"] *'))
    document.querySelector<HTMLElement>('.stack-page:not([inert], .page-leave-active)')?.focus({ preventScroll: true })
}

/** Keeps the focus within an element while `shown`, then gives it back. `changed` runs before both. */
export function holdFocus(shown: () => boolean, element: () => HTMLElement | null | undefined, changed = () => {}): void {
  let before: HTMLElement | undefined
  const take = () => {
    changed()
    const mine = element()
    if (!mine?.contains(document.activeElement)) focus(mine)
  }
  watch(shown, open => { if (open) before = focused() }, { immediate: true, flush: 'sync' })
  const leave = () => { changed(); focus(before) }
  // a sheet that was open before is visible again only after this flush
  watch(shown, open => open ? void nextTick(take) : leave(), { flush: 'post' })
  // for elements that exist only while they are open
  onMounted(() => { if (shown()) take() })
  onUnmounted(() => { if (shown()) leave() })
}

/** Gives a page the focus when it shows, at the element that had it when the page was left. */
export function keepFocus(shown: () => boolean, page: () => HTMLElement | null): void {
  let left: HTMLElement | undefined
  const take = () => { if (shown() && !page()?.contains(document.activeElement)) focus(left ?? page()) }
  // not earlier: focusing forces a layout before the page is complete
  onMounted(() => void nextPaint().then(take))
  watch(shown, top => { if (!top) left = focused() }, { flush: 'sync' })
  watch(shown, take, { flush: 'post' })
}
