import '@vant/touch-emulator'

// At a desktop a mouse is the finger: it turns pickers and drags slides, and lets go of them without a click.

/** px that the hand may move in a click */
const STEADY = 6

/** The row around this that is longer than its place: a finger scrolls it, a mouse wheel doesn't. */
function rowAround(element: Element | null): Element | undefined {
  if (!element) return undefined
  const scrolls = element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX)
  return scrolls ? element : rowAround(element.parentElement)
}

let from = { x: 0, y: 0 }
let row: Element | undefined
addEventListener('pointerdown', ({ x, y, target }) => {
  from = { x, y }
  row = rowAround(target as Element)
}, true)
addEventListener('pointermove', ({ buttons, pointerType, movementX }) => {
  if (buttons && pointerType === 'mouse') row?.scrollBy(-movementX, 0)
})
addEventListener('click', event => {
  // a key and a label click too, from nowhere
  if (!event.detail || Math.hypot(event.x - from.x, event.y - from.y) <= STEADY) return
  event.preventDefault()
  event.stopPropagation()
}, true)
addEventListener('dragstart', event => event.preventDefault())
