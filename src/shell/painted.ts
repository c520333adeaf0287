import type { Ref } from 'vue'
import { onMounted, ref } from 'vue'

/** Resolves once the screen has been painted, or after 300 ms, since a hidden window isn't painted. */
export const nextPaint = () => new Promise<void>(resolve => {
  requestAnimationFrame(() => setTimeout(resolve))
  setTimeout(resolve, 300)
})

/** Resolves once the first page is on the screen, for everything that it doesn't need. */
export const painted = nextPaint()

/** Turns true once a component is on the screen, for parts that measure themselves and so force a layout. */
export function useDrawn(): Ref<boolean> {
  const drawn = ref(false)
  onMounted(() => void nextPaint().then(() => { drawn.value = true }))
  return drawn
}
