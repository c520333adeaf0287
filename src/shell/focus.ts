import { onMounted, onUnmounted, watch } from 'vue'
import { painted } from './painted'

/** The element that the keyboard acts on; a field isn't gone back to, since that would bring up the phone's keyboard. */
function focused(): HTMLElement | undefined {
  const element = document.activeElement
  return element instanceof HTMLElement && !element.matches('body, input, textarea') ? element : undefined
}

/** Where that can't be reached any more, the page on top takes its place. */
function focus(element?: HTMLElement | null): void {
  if (!element?.closest('.page-leave-active')) element?.focus({ preventScroll: true })
  if (document.activeElement === document.body) document.querySelector<HTMLElement>('.stack-page:not([inert])')?.focus({ preventScroll: true })
}

/** While `shown` says so, the keyboard acts within this element; afterwards it is where it was before. `changed` runs before either. */
export function holdFocus(shown: () => boolean, element: () => HTMLElement | null | undefined, changed = () => {}): void {
  let before: HTMLElement | undefined
  const take = () => {
    changed()
    const mine = element()
    if (!mine?.contains(document.activeElement)) focus(mine)
  }
  watch(shown, open => { if (open) before = focused() }, { immediate: true, flush: 'sync' })
  const leave = () => { changed(); focus(before) }
  watch(shown, open => open ? take() : leave(), { flush: 'post' })
  // what is made only when it opens, and goes when it closes
  onMounted(() => { if (shown()) take() })
  onUnmounted(() => { if (shown()) leave() })
}

/** A page that comes into sight takes the keyboard, where it was when it was left. */
export function keepFocus(shown: () => boolean, page: () => HTMLElement | null): void {
  let left: HTMLElement | undefined
  const take = () => { if (shown() && !page()?.contains(document.activeElement)) focus(left ?? page()) }
  // sooner, the first page would be laid out before all of it is there
  onMounted(() => void painted.then(take))
  watch(shown, top => { if (!top) left = focused() }, { flush: 'sync' })
  watch(shown, take, { flush: 'post' })
}
