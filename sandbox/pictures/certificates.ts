/*
 * Builds the certificate as one SVG string from the shared drawing helpers. Later parts cover
 * earlier ones, so the ground and frames come first, then the texts and goods, and the red stamp
 * and signature last.
 */
import { at, badge, BOLD, box, fade, line, MIDDLE, oval, path, picture, words } from './drawing'
import { goodsAlone } from './goods'

const INK = '#966b41'
const middle = (y: number, size: number, text: string, more = '') => words(654, y, size, INK, text, `${MIDDLE} ${more}`)
/**
 * Takes the inset off both sides: 74 gives a rectangle from 74 to 1234 across and 74 to 1886 down,
 * and the corner ornaments are placed on exactly those points.
 */
const frame = (inset: number, width: number, round: number, colour: string) =>
  box(inset, inset, 1308 - 2 * inset, 1960 - 2 * inset, round, 'none', `stroke="${colour}" stroke-width="${width}"`)
/**
 * Reaches right and down from its origin, as the top left corner needs. Turned by 90, 180 or 270
 * degrees it points inwards from the other corners, going clockwise.
 */
const corner = path('M0 0H130C120 40 96 46 70 44 66 80 46 110 0 130z', '#e0b25a') + oval(40, 40, 15, 15, '#fff6d9')

/** The certificate for a donation, 1308 by 1960. The app writes the number at 564, the name at 824 and the date at 1728. */
export function certificate(name: string): string | undefined {
  // Any other name gives undefined, which the caller has to handle.
  if (name !== 'breakfast') return undefined
  return picture(
    1308,
    1960,
    path('M0 0H1308V1960H0z', fade('down', '#f7d768', '#f2c14a')),
    box(44, 44, 1220, 1872, 18, fade('down', '#fffdf6', '#fff8e6')),
    frame(74, 8, 10, '#e0b25a') + frame(94, 3, 6, '#e9cb8e'),
    [
      [74, 74, 0],
      [1234, 74, 90],
      [1234, 1886, 180],
      [74, 1886, 270],
    ]
      .map(([x, y, turn]) => at(x!, y!, corner, 1, turn))
      .join(''),
    at(654, 196, badge(), 1.25),
    middle(396, 116, '公益证书', `${BOLD} letter-spacing="18"`),
    middle(474, 34, '证书编号', 'letter-spacing="6"') + line('M420 462H540M768 462H888', '#e0b25a', 3),
    middle(686, 44, '感谢'),
    line('M304 866H1004', '#d9ac62', 4),
    middle(966, 44, '为“公益早餐计划”献出的一份爱心'),
    middle(1040, 44, '让更多孩子的早晨，有一杯热牛奶'),
    oval(654, 1420, 380, 60, '#fbe9bd') + at(300, 1130, goodsAlone('drink-plain-milk')!, 0.84) + at(560, 1146, goodsAlone('food-bun-egg')!, 0.8),
    `<g opacity=".82" transform="translate(1088 1694) scale(.76) rotate(-8)">${[
      oval(0, 0, 124, 124, 'none', 'stroke="#d42a2a" stroke-width="9"') + oval(0, 0, 106, 106, 'none', 'stroke="#d42a2a" stroke-width="3"'),
      path('M0-46 11-14 44-14 17 6 27 38 0 18-27 38-17 6-44-14-11-14z', '#d42a2a'),
      words(0, 76, 28, '#d42a2a', '公益专用', `font-weight="700" ${MIDDLE}`)
      + words(0, -62, 21, '#d42a2a', 'BrenvoLarkmoor', `font-weight="700" ${MIDDLE} textLength="150"`),
    ].join('')}</g>`,
    words(948, 1668, 40, '#2c2420', 'BrenvoLarkmoor 公益早餐计划', 'text-anchor="end"'),
  )
}
