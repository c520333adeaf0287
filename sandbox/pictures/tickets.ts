/*
 * Draws each coupon in two forms from one table row: a wide one with the full name and a button,
 * and a square one with a single word. Both work out the ink from the colour of the row and give
 * undefined for an unknown code.
 */
import { at, BOLD, box, darker, fade, lark, lighter, MIDDLE, oval, path, picture, within, words } from './drawing'

/** Coupons to claim: value, unit, full name, one word for the narrow form, and colour. */
const tickets: Record<string, [worth: string, unit: string, name: string, word: string, hue: string]> = {
  LQ01: ['5', '元', '鲜奶茶立减券', '奶茶', '#ff9a7a'],
  LQ02: ['8.5', '折', '早餐时段全场通用', '早餐', '#ffc14a'],
  LQ03: ['10', '元', '满50元可用', '满减', '#f58ba0'],
  LQ04: ['0', '元', '新品免费喝一杯', '新品', '#8fc9a4'],
}

/**
 * The unit is a smaller span inside the same text, so it follows the value whatever its width, "5"
 * or "8.5". This needs words to put its text into the markup unescaped.
 */
const worthOf = (worth: string, unit: string) => `${worth}<tspan font-size="26" dx="4">${unit}</tspan>`

/** 345 by 172, for two in a row. */
export function ticket(name: string): string | undefined {
  if (!Object.hasOwn(tickets, name)) return undefined
  const [worth, unit, title, , hue] = tickets[name]!
  const ink = darker(hue, 0.72)
  // The corners curve outwards and the two notches inwards. The notches run from y = 104 to 128,
  // so their middle is 116, where the dashed line is drawn; move them together.
  const paper = 'M16 0H329A16 16 0 0 1 345 16V104A12 12 0 0 0 345 128V156A16 16 0 0 1 329 172H16A16 16 0 0 1 0 156V128A12 12 0 0 0 0 104V16A16 16 0 0 1 16 0z'
  return picture(
    345,
    172,
    path(paper, fade('right', lighter(hue, 0.7), hue)),
    within(paper, oval(300, 40, 66, 66, '#ffffff40')) + at(292, 50, lark('#ffffff'), 0.8),
    words(24, 66, 60, ink, worthOf(worth, unit), BOLD),
    words(24, 98, 22, ink, title),
    `<path d="M18 116H327" stroke="${ink}" stroke-opacity=".25" stroke-width="2" stroke-dasharray="6 6"/>`,
    box(24, 127, 112, 34, 17, ink) + words(80, 151, 20, '#ffffff', '立即领取', `font-weight="600" ${MIDDLE}`),
  )
}

/** 200 by 200, for three or more in a row. */
export function slip(name: string): string | undefined {
  if (!Object.hasOwn(tickets, name)) return undefined
  // The empty place skips the full name. In this form the notches and the dashed line meet at y =
  // 130.
  const [worth, unit, , word, hue] = tickets[name]!
  const ink = darker(hue, 0.72)
  return picture(
    200,
    200,
    path(
      'M16 0H184A16 16 0 0 1 200 16V118A12 12 0 0 0 200 142V184A16 16 0 0 1 184 200H16A16 16 0 0 1 0 184V142A12 12 0 0 0 0 118V16A16 16 0 0 1 16 0z',
      fade('down', lighter(hue, 0.7), hue),
    ),
    words(100, 94, 76, ink, worthOf(worth, unit), `${BOLD} ${MIDDLE}`),
    `<path d="M18 130H182" stroke="${ink}" stroke-opacity=".25" stroke-width="2" stroke-dasharray="6 6"/>`,
    words(100, 178, 36, ink, word, `font-weight="700" ${MIDDLE}`),
  )
}
