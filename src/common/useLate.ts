import { onBeforeUnmount, ref, watch } from 'vue'

/** ms */
const LONG = 10000

/** For a screen that waits for answers: `late` once that takes so long that the customer may ask again; he does so by `again`. */
export function useLate(pending: () => boolean, ask: () => unknown) {
  const late = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined
  function wait() {
    clearTimeout(timer)
    late.value = false
    if (pending()) timer = setTimeout(() => { late.value = true }, LONG)
  }
  watch(pending, wait, { immediate: true })
  onBeforeUnmount(() => clearTimeout(timer))

  function again() {
    wait()
    ask()
  }
  return { late, again }
}
