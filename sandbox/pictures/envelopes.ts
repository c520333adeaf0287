/*
 * Draws a greeting envelope from layers that are built once on loading. A name selects a stack of
 * them, and only then is it wrapped into a complete SVG; an unknown name gives undefined.
 */
import { at, badge, box, fade, lark, line, MIDDLE, path, picture, shadow, words } from './drawing'

const [PAPER, FOLD, INSIDE] = ['#f58a80', '#ee766d', '#d95f5a']

const behind = [
  shadow(300, 528, 250),
  path('M40 214 280 40Q300 26 320 40L560 214z', fade('down', '#ffd9cf', PAPER)) + path('M92 206 290 66Q300 60 310 66L508 206z', '#ffffff50'),
  box(40, 206, 520, 314, 20, INSIDE),
].join('')

/**
 * The front dips to y = 400 in the middle, below the letter's edge at 376. The fold rises to about
 * 345 there and hides that edge.
 */
const pocket = [
  path('M40 214 310 400 560 214V500Q560 520 540 520H60Q40 520 40 500z', PAPER),
  path('M44 512 280 352Q300 338 320 352L556 512Q550 520 540 520H60Q50 520 44 512z', FOLD) + line('M48 508 280 352Q300 338 320 352L552 508', '#ffffff50', 3),
].join('')

const flap = path('M40 222Q40 206 56 206H544Q560 206 560 222L322 392Q300 408 278 392z', '#c9504c40', 'transform="translate(0 8)"')
  + path('M40 222Q40 206 56 206H544Q560 206 560 222L322 392Q300 408 278 392z', fade('down', '#ffa79c', PAPER))

const letter = box(84, 76, 432, 300, 16, '#fffdf8') + box(100, 92, 400, 268, 8, 'none', 'stroke="#f5c9a8" stroke-width="3"')
  + at(300, 150, lark('#ffe9b0'), 0.9) + words(300, 244, 46, '#8c3a34', '收到一份祝福', `font-weight="700" ${MIDDLE}`)

/**
 * The order is the stacking order. "front" has no shadow, because "back" beneath it already brings
 * one.
 */
const envelopes: Record<string, string> = {
  closed: shadow(300, 528, 250) + pocket + flap + at(300, 384, badge('#ffd24a'), 0.95),
  open: behind + letter + pocket,
  back: behind,
  front: pocket,
}

/** A greeting, 600 by 560: "closed", or "open" with its letter; between "back" and "front" something can be put into it. */
export const envelope = (name: string): string | undefined => Object.hasOwn(envelopes, name) ? picture(600, 560, envelopes[name]!) : undefined
