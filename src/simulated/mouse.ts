import '@vant/touch-emulator'

// Lets a mouse act as a finger on a desktop: its wheel turns pickers, and dragging a slide causes no click.

/** px that the mouse may move during a click */
const STEADY = 6

/** The nearest row that scrolls sideways, which a mouse wheel doesn't do by itself. */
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
  // clicks by a key or a label have no position
  if (!event.detail || Math.hypot(event.x - from.x, event.y - from.y) <= STEADY) return
  event.preventDefault()
  event.stopPropagation()
}, true)
addEventListener('dragstart', event => event.preventDefault())
