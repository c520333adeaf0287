import '@vant/touch-emulator'

// At a desktop a mouse is the finger: it turns pickers and drags slides, and lets go of them without a click.

/** px that the hand may move in a click */
const STEADY = 6

let from = { x: 0, y: 0 }
addEventListener('pointerdown', ({ x, y }) => { from = { x, y } }, true)
addEventListener('click', event => {
  // a key and a label click too, from nowhere
  if (!event.detail || Math.hypot(event.x - from.x, event.y - from.y) <= STEADY) return
  event.preventDefault()
  event.stopPropagation()
}, true)
addEventListener('dragstart', event => event.preventDefault())
