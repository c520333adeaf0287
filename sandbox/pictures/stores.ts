/*
 * Draws a store front and a tree as loose pieces, and puts them together into a whole street
 * picture. The pieces are exported because the yearly bill places them in scenes of its own, at
 * other sizes. Both rest near y = 316 in their own coordinates, which whoever moves or scales them
 * has to reckon with.
 */
import { at, badge, box, darker, fade, hash, hueOf, lighter, MIDDLE, mix, oval, path, picture, shadow, words } from './drawing'

export const tree = (x: number, size: number, colour = '#7fb46a') =>
  at(
    x,
    316,
    box(-5, -40, 10, 44, 3, '#8a6a4a')
    + oval(0, -76, 38, 46, fade('out', lighter(colour, 0.3), colour))
    + oval(-24, -52, 24, 24, colour)
    + oval(26, -54, 24, 26, darker(colour, 0.06)),
    size,
  )

/** A store front, 300 wide around x = 240, standing on y = 318. */
export function front(hue: string, flip = false): string {
  // The ".2" is added as text behind a whole number, so the first stripe ends at "128.2" and slips
  // a little under the next, which hides the seam. A bottom width that is not whole would spoil
  // the path.
  const stripes = Array.from({ length: 9 }, (_, i) =>
    path(`M${100 + i * 31.2} 146H${100 + (i + 1) * 31.2}L${96 + (i + 1) * 32}.2 186A16 15 0 0 1 ${96 + i * 32} 186z`, i % 2 ? '#fffdf6' : hue)).join('')
  const door = [
    box(0, 0, 66, 118, 4, darker(hue, 0.3)),
    box(6, 6, 54, 112, 3, fade('down', '#fff3c9', '#ffdf96')),
    box(6, 62, 54, 5, 0, darker(hue, 0.3)),
    oval(52, 76, 3, 3, '#ffffff'),
  ].join('')
  const window = [
    box(0, 0, 164, 88, 4, darker(hue, 0.3)),
    box(6, 6, 152, 76, 3, fade('down', '#fff6d8', '#ffe2a0')),
    box(6, 56, 152, 4, 0, '#c99a5c'),
    [22, 46, 70, 94, 118, 142]
      .map((x, i) => box(x - 7, 34, 14, 22, 4, i % 2 ? '#ffffff' : lighter(hue, 0.3)) + box(x - 4, 29, 8, 6, 2, i % 2 ? hue : '#ffffff'))
      .join(''),
    path('M14 6H52L24 82H6V40z', '#ffffff50'),
  ].join('')
  // The stripes come after the door and the window because the awning hangs over them: its
  // scallops reach down to y = 201, while the door starts at 198 and the window at 200.
  return [
    shadow(240, 318, 190, 12),
    box(104, 86, 272, 230, 6, fade('down', '#fffdf8', '#f3e9da')),
    box(92, 74, 296, 16, 6, darker(hue, 0.2)),
    box(124, 98, 232, 42, 8, darker(hue, 0.42)),
    at(148, 119, badge(), 0.32) + words(252, 126, 20, '#ffffff', 'BrenvoLarkmoor', `font-weight="700" ${MIDDLE}`),
    at(flip ? 122 : 292, 198, door) + at(flip ? 200 : 116, 200, window),
    stripes,
    at(
      flip ? 282 : 198,
      304,
      [-50, 0, 50]
        .map(
          x =>
            oval(x, 0, 16, 13, '#7fb46a') + oval(x - 6, -6, 5, 5, lighter(hue, 0.2)) + oval(x + 7, -3, 4, 4, '#ffffff') + box(x - 16, 2, 32, 13, 3, '#b9824a'),
        )
        .join(''),
    ),
  ].join('')
}

/** A store by day; each number has its own front. */
export function store(name: string): string {
  const hue = hueOf(name)
  const seed = hash(name)
  const flip = seed % 2 === 0
  // One tree is painted before the front and the smaller one after it, on opposite sides, with the
  // larger one on the side away from the door.
  return picture(
    480,
    360,
    path('M0 0H480V360H0z', fade('down', mix('#cfe9f5', hue, 0.12), '#fff8e8')),
    oval(90 + seed % 60, 62, 44, 13, '#ffffffc0') + oval(124 + seed % 60, 52, 32, 15, '#ffffffc0') + oval(380 - seed % 50, 84, 48, 12, '#ffffffa0'),
    [0, 78, 150, 330, 400].map((x, i) => box(x, 150 - (seed * (i + 3)) % 70, 82, 220, 4, mix('#dfe6e4', hue, 0.14))).join(''),
    path('M0 314H480V360H0z', '#e6dccd') + path('M0 314H480V320H0z', '#d6c9b5'),
    tree(flip ? 436 : 44, 1.1),
    front(hue, flip),
    tree(flip ? 30 : 456, 0.8, '#95bf72'),
  )
}
