/*
 * Draws the ingredients as strings of SVG shapes and ties them to words. A drawer joins its shapes
 * in painting order, so later ones cover earlier ones, and works around 0,0 so that callers can
 * move, scale and turn the result with at. Small drawers such as leaf, berry and bean are reused
 * by larger ones. The table stores functions, so a sign is drawn when sign() is called; the
 * drawers must stand above it, as several are passed by value while the module loads.
 */
import { at, box, darker, fade, lighter, line, oval, path, strewn } from './drawing'

/** Ingredients, each drawn around its centre, about 60 wide. */

const shine = (x: number, y: number, size = 1) => oval(x, y, 5 * size, 3 * size, '#ffffff99', `transform="rotate(-35 ${x} ${y})"`)
/**
 * The stalk end lies at 0,0 and the tip at 38,-10, so a turn swings the leaf about its stalk. tea
 * relies on this to fan out three leaves from one point.
 */
const leaf = (colour = '#5f9e3f') =>
  path('M0 0C8-16 26-18 38-10 30 4 14 10 0 0z', fade('right', colour, darker(colour, 0.25))) + line('M2-1C12-5 22-8 32-9', lighter(colour, 0.4), 1.5)

const strawberry = () => [
  path('M0 32C-15 26-30 6-28-9-26-23-11-26 0-21 11-26 26-23 28-9 30 6 15 26 0 32z', fade('out', '#ff6a5e', '#d9202c')),
  ...[[-14, -6], [0, -8], [14, -6], [-9, 6], [8, 6], [-1, 17]].map(([x, y]) => oval(x!, y!, 1.6, 2.4, '#ffd98a')),
  path('M0-20C-6-14-16-14-22-18-16-22-12-26-4-26L-2-33H3L4-26C12-26 16-22 22-18 16-14 6-14 0-20z', '#5c9a3a'),
  shine(-16, -13),
].join('')

const halfStrawberry = () =>
  path('M0 30C-15 24-29 6-27-9-25-22-11-25 0-18 11-25 25-22 27-9 29 6 15 24 0 30z', '#e0303a')
  + path('M0 23C-11 18-21 4-20-7-18-15-9-17 0-10 9-17 18-15 20-7 21 4 11 18 0 23z', fade('down', '#ffb9ae', '#ff7d75'))
  + path('M0 14C-6 8-7 0 0-4 7 0 6 8 0 14z', '#fff0ea')

/**
 * The rotation names no centre, so the segments turn about 0,0 and the slice has to stay centred
 * there. Eight steps of 45 degrees close the circle: i = 2 gives 90 and points right.
 */
const citrus = (colour: string) =>
  oval(0, 0, 31, 31, fade('out', lighter(colour, 0.2), colour))
  + oval(0, 0, 27.5, 27.5, '#fff8e6')
  + Array.from({ length: 8 }, (_, i) =>
    path('M0-4C-4-10-8-17-8-21-4-25.5 4-25.5 8-21 8-17 4-10 0-4z', fade('down', colour, lighter(colour, 0.35)), `transform="rotate(${i * 45})"`)).join('')

/**
 * size multiplies the measures one by one: at 0.75, as in grapes, the radius is 11.25 and the
 * highlight sits at -3.75,-5.25 with size 0.6.
 */
const berry = (colour: string, size = 1) =>
  oval(0, 0, 15 * size, 15 * size, fade('out', lighter(colour, 0.35), colour, darker(colour, 0.35))) + shine(-5 * size, -7 * size, size * 0.8)
const blueberry = () => berry('#4d5fa8') + path('M0-7l2 4 4.5.5-3.3 3 1 4.3L0 2.5-4.2 4.8l1-4.3-3.3-3L-2-3z', '#2d3a75')
const blueberries = () => at(-15, 6, blueberry()) + at(14, 8, blueberry(), 1.05, 30) + at(1, -12, blueberry(), 0.95, -20)
const grapes = (colour: string) =>
  [
    [-16, -10],
    [0, -13],
    [16, -10],
    [-8, 3],
    [9, 3],
    [0, 17],
  ]
    .map(([x, y]) => at(x!, y!, berry(colour, 0.75)))
    .join('')
    + line('M0-22C0-28 2-32 6-34', '#7a5a35', 3)
    + at(3, -26, leaf('#7fb04a'), 0.6)

/**
 * Each x makes a steep stroke and a level one: 14 gives a stroke from 11,-15 to 17,17 and one at a
 * height of about 9.8. The minus of -15 also separates the two numbers, so a positive value there
 * would need a space.
 */
const mango = () => path('M-32 4C-30-18-8-28 12-22 32-16 36 2 28 14 18 28-4 28-18 22-28 18-33 12-32 4z', fade('out', '#ffd75a', '#fcae2a', '#f08a24'))
  + [-14, 0, 14].map(x => line(`M${x - 3}-15 ${x + 3} 17`, '#e98b1d', 2) + line(`M-22 ${x * 0.7}H25`, '#e98b1d', 2)).join('') + shine(-14, -13)
const peach = () =>
  path('M0 28C-20 28-31 14-29-2-27-18-12-25 0-18 12-25 27-18 29-2 31 14 20 28 0 28z', fade('out', '#ffe0b0', '#ffb199', '#f4797a'))
  + line('M0-18C-6-6-5 8 0 16', '#e8746f', 2)
  + at(1, -18, leaf(), 0.75)
  + shine(-15, -8)
/**
 * The flesh repeats the skin's outline a few units further in, which leaves the skin as a rim.
 * papaya has its own copy of both outlines, so a change of shape has to be made twice.
 */
const half = (skin: string, flesh: string, pale: string, pit: string) =>
  path('M0 31C-20 31-29 17-25 2-21-14-14-30 0-30S21-14 25 2C29 17 20 31 0 31z', skin)
  + path('M0 27C-17 27-25 15-21 2-18-12-12-26 0-26S18-12 21 2C25 15 17 27 0 27z', fade('down', pale, flesh))
  + oval(0, 9, 10, 11, fade('out', lighter(pit, 0.4), pit))
  + shine(-3, 4, 0.7)
const papaya = () =>
  path('M0 31C-20 31-29 17-25 2-21-14-14-30 0-30S21-14 25 2C29 17 20 31 0 31z', '#e9a13a')
  + path('M0 27C-17 27-25 15-21 2-18-12-12-26 0-26S18-12 21 2C25 15 17 27 0 27z', '#ff8a4c')
  + path('M0 20C-9 20-12 10-9 0-6-10-4-16 0-16S6-10 9 0C12 10 9 20 0 20z', '#ffc08a')
  + strewn(9, [-6, -8, 12, 24], (x, y) => oval(x, y, 2.4, 2.8, '#3c2f2a'))
const coconut = () =>
  oval(0, 2, 32, 28, fade('out', '#8a6142', '#5a3a24')) + oval(0, -3, 28, 20, '#fffdf8') + oval(0, -1, 21, 13, fade('down', '#e8e2d6', '#fbf8f1'))
const dragonFruit = () =>
  path('M0-31C18-31 30-16 30 2 30 20 16 31 0 31S-30 20-30 2C-30-16-18-31 0-31z', '#e8417f')
  + path('M20-22 32-34 30-16zM-20-22-32-34-30-16zM28 10 40 6 31 20z', '#7fb04a')
  + oval(0, 1, 25, 25, '#fff6fa')
  + strewn(26, [-19, -18, 38, 38], (x, y) => oval(x, y, 1.4, 1.8, '#3a2a30'))
const lychee = () => at(-13, 4, oval(0, 0, 19, 19, fade('out', '#f58a86', '#c93a4a')) + strewn(14, [-14, -14, 28, 28], (x, y) => oval(x, y, 2, 2, '#b52f42')))
  + at(17, 6, oval(0, 0, 16, 16, fade('out', '#ffffff', '#f2e6e4')) + path('M-16 2C-14 14 14 14 16 2 10 7-10 7-16 2z', '#d84a56'))
const banana = () =>
  path('M-32-8C-24 16 10 24 32 4L34-4 28-5C12 6-10 2-22-16L-28-17z', fade('down', '#ffe27a', '#f5bf35'))
  + path('M28-5 34-4 32 4z', '#7a5a2a')
  + line('M-25-10C-14 10 12 14 29 0', '#e0a526', 2)

const bean = (colour: string) => oval(0, 0, 14, 9.5, fade('out', lighter(colour, 0.3), colour)) + line('M-12-1C-5-5 4 5 12 1', darker(colour, 0.45), 2)
/**
 * Sets one finished drawing, centred on 0,0, at five places given as x, y and degrees. size
 * shrinks the pieces but not their distances, so redbean at 0.85 is spaced more loosely than
 * coffee at 1.
 */
const heap = (one: string, size = 1) =>
  [
    [-18, 6, -25],
    [2, 11, 12],
    [20, 5, 40],
    [-7, -6, 35],
    [12, -8, -20],
  ]
    .map(([x, y, turn]) => at(x!, y!, one, size, turn))
    .join('')
/**
 * The squares keep 3 units from the edge and 4 from each other: -17 + 15 = -2, and the next begins
 * at 2. The tilt of -14 applies to bar and squares together, so they stay aligned.
 */
const chocolate = () =>
  at(
    -6,
    2,
    box(-20, -16, 40, 32, 5, '#5a3322')
    + [
      [-17, -13],
      [2, -13],
      [-17, 2],
      [2, 2],
    ]
      .map(([x, y]) => box(x!, y!, 15, 11, 2, fade('down', '#8a5638', '#6b3f29')))
      .join(''),
    1,
    -14,
  ) + at(22, 14, box(-9, -8, 18, 16, 3, fade('down', '#8a5638', '#5a3322')), 1, 20)
const almond = (colour: string) =>
  path('M-16 0C-10-11 8-11 18 0 8 11-10 11-16 0z', fade('down', lighter(colour, 0.25), colour))
  + line('M-10-1C-2-4 6-4 12-1M-9 3C-2 5 5 5 11 3', darker(colour, 0.25), 1.4)
const walnut = () =>
  oval(0, 0, 24, 20, fade('out', '#dcb07c', '#a87442'))
  + line('M0-19C-4-8 4 6 0 19M-8-14C-14-8-8-2-14 4-10 8-12 12-8 14M8-14C14-8 8-2 14 4 10 8 12 12 8 14', '#86572e', 2.5)
const tea = (colour = '#5f9e3f') =>
  at(0, 10, leaf(colour), 1.1, -12) + at(0, 10, leaf(lighter(colour, 0.12)), 1.1, -82) + at(0, 10, leaf(darker(colour, 0.1)), 1, -150)
/**
 * Five petals turn in steps of 72 degrees, and the heart comes last to cover the place where they
 * meet. With no petals the callback never runs, so nothing is divided by zero and just the heart
 * remains.
 */
const flower = (petal: string, heart: string, petals: number) =>
  Array.from({ length: petals }, (_, i) => oval(0, -11, 6.5, 10, fade('down', petal, darker(petal, 0.1)), `transform="rotate(${(i * 360) / petals})"`)).join('')
  + oval(0, 0, 4.5, 4.5, heart)
const flowers = (petal: string, heart: string, petals: number) =>
  at(-14, 14, leaf(), 1, 10) + at(-10, -4, flower(petal, heart, petals), 1.1) + at(17, 6, flower(petal, heart, petals), 0.85, 20)
/**
 * i % 3 is zero for grains 0, 3, 6 and so on, so six of the sixteen are lighter. The rotation
 * names the grain's own x and y; without them the grain would swing about 0,0 and leave its place.
 */
const grains = (colour: string, size = 1) =>
  strewn(16, [-28, -10, 56, 26], (x, y, i) =>
    oval(x, y, 6 * size, 3.2 * size, i % 3 ? colour : lighter(colour, 0.3), `transform="rotate(${i * 47} ${x} ${y})"`))
const taro = () =>
  oval(0, 0, 30, 26, '#8a6a55')
  + oval(0, 0, 26.5, 22.5, fade('out', '#f4e9f6', '#d9c2e2'))
  + strewn(18, [-18, -14, 36, 28], (x, y) => line(`M${x} ${y}l3 2`, '#9c73ad', 1.5))
const caramel = () =>
  at(-9, 4, box(-15, -13, 30, 26, 6, fade('down', '#f0b050', '#c8762a')) + box(-11, -10, 14, 5, 2, '#ffffff66'), 1, -12)
  + at(18, 11, box(-11, -10, 22, 20, 5, fade('down', '#f0b050', '#b8661f')), 1, 18)
const ginger = () =>
  path('M-30 6C-32-6-20-10-14-4-14-18 2-22 6-8 12-18 28-14 26-2 34 4 28 16 18 12 8 22-8 18-12 14-20 20-30 16-30 6z', fade('down', '#efcf94', '#cf9f58'))
  + line('M-14-4C-12 2-10 4-6 5M6-8C6-2 8 2 12 4', '#b08040', 2)
/**
 * Outer rows are shorter: 10 / 4 = 2.5 rounds to 3 and leaves 6 kernels, 3.5 / 4 rounds to 1 and
 * leaves 8. Odd rows are shifted by 3, about half the step of 6.4, so the kernels interlock. The
 * husk is painted afterwards, over their left ends.
 */
const corn = () =>
  path('M-30 0C-24-17 14-18 36 0 14 18-24 17-30 0z', '#e9a21c')
  + [-10, -3.5, 3.5, 10]
    .map((y, row) =>
      Array.from({ length: 9 - Math.round(Math.abs(y) / 4) }, (_, i) =>
        oval(-22 + i * 6.4 + (row % 2) * 3, y, 3.4, 3.4, fade('out', '#fff0a0', '#ffcb3a'))).join(''),
    )
    .join('')
    + path('M-38 0C-32-20-10-23 0-14-12-10-20-4-22 0-20 4-12 10 0 14-10 23-32 20-38 0z', fade('down', '#9cc65a', '#6d9a3a'))
    + line('M-36 0H-24', '#4f7a2a', 2)
/**
 * The order of the numbers matters: the outer ribs come first and the middle one last, so the
 * inner ribs cover the outer ones on both sides.
 */
const pumpkin = () =>
  [-18, 18, -9, 9, 0].map(x => oval(x, 4, 14, 22, fade('right', '#f08a24', '#ffb14a', '#ef8a20'))).join('') + line('M0-17C0-24 4-28 8-28', '#6d8a3a', 5)
const egg = () => path('M0-28C16-28 25-6 25 8A25 22 0 0 1-25 8C-25-6-16-28 0-28z', fade('out', '#fff3e0', '#f0c9a0')) + shine(-8, -10, 1.3)
const cheese = () =>
  path('M-32 4 20-18 32-4V20H-32z', '#f5b81f')
  + path('M-32 4 20-18 32-4z', '#ffe08a')
  + oval(-14, 13, 5, 4, '#e09a14')
  + oval(8, 10, 6, 5, '#e09a14')
  + oval(23, 4, 3, 3, '#e09a14')
/**
 * The surface of the milk has the half-width 20.5 at y = -18, just like the top edge of the milk's
 * path, so both have to change together. The outline is repeated as a stroke at the end, to lie
 * over the milk.
 */
const glass = () =>
  path('M-22-34H22L18 28C18 31 16 33 13 33H-13C-16 33-18 31-18 28z', '#ffffffc0')
  + path('M-20.5-18H20.5L17.6 27C17.5 29 16 30 13 30H-13C-16 30-17.5 29-17.6 27z', fade('right', '#f4ead8', '#ffffff', '#fffdf8', '#eee2cf'))
  + oval(0, -18, 20.5, 4.5, '#ffffff')
  + line('M-13-8-11 20', '#ffffff', 3)
  + line('M-22-34H22L18 28C18 31 16 33 13 33H-13C-16 33-18 31-18 28z', '#d9cbb4', 1.5)

/**
 * The two colours are not interchangeable: carton, for example, takes deep for its roof and colour
 * for the wave, and goods mixes 12 % of deep into colour for the background.
 */
export interface Taste {
  /** colour of milk with this ingredient */
  colour: string
  /** colour of its syrup, purée or jam */
  deep: string
  sign: () => string
}

/**
 * Both colours are strings, so the compiler would not notice if they were swapped. Drawers without
 * parameters are passed as they are; the others are wrapped.
 */
const taste = (colour: string, deep: string, sign: () => string): Taste => ({ colour, deep, sign })

/** All ingredients, by the word in picture names. */
export const tastes: Record<string, Taste> = {
  plain: taste('#fffaf0', '#f2cf7a', glass),
  strawberry: taste('#ffc2c4', '#e8414b', () => at(-10, 0, strawberry()) + at(26, 10, halfStrawberry(), 0.8, 16)),
  mango: taste('#ffd984', '#fba81f', mango),
  matcha: taste('#cfe0a0', '#7fa33c', () => tea()),
  taro: taste('#dcc8e6', '#a67fbe', taro),
  cocoa: taste('#c99f80', '#6b3f29', chocolate),
  coffee: taste('#d9b48c', '#6e4426', () => heap(bean('#6e4426'))),
  caramel: taste('#f0cd98', '#c8762a', caramel),
  blueberry: taste('#c7c4e8', '#54549c', blueberries),
  peach: taste('#ffd6c4', '#f58a80', peach),
  muscat: taste('#e3ecb4', '#a3bf4a', () => grapes('#a9c455')),
  avocado: taste('#d3e2a4', '#8cae4a', () => half('#4f7a35', '#dbe48c', '#f3f0b0', '#8a5a35')),
  coconut: taste('#fffdf6', '#ece4d4', coconut),
  papaya: taste('#ffcfa6', '#ff8a4c', papaya),
  dragonfruit: taste('#fbb6d4', '#e8417f', dragonFruit),
  lychee: taste('#ffe6e4', '#f0a3a5', lychee),
  banana: taste('#fff0b8', '#f5cf4a', banana),
  orange: taste('#ffd9a0', '#ff9a2a', () => citrus('#ff9a2a')),
  lemon: taste('#fff3b0', '#f5d02f', () => citrus('#f2cf2c')),
  tea: taste('#d8a878', '#a35a2a', () => tea('#6d8a3a')),
  oolong: taste('#e0bd88', '#b5762f', () => tea('#557f4a')),
  jasmine: taste('#efe6bf', '#c9bb66', () => flowers('#ffffff', '#f5cf4a', 5)),
  osmanthus: taste('#f8e2ac', '#e8a92f', () => flowers('#ffcf4a', '#f08a24', 4)),
  rose: taste('#ffd0d8', '#d9506e', () => flowers('#f27a92', '#ffd98a', 6)),
  oat: taste('#f3e4c6', '#cfa868', () => grains('#dcb878', 1.2)),
  sesame: taste('#b9b2ac', '#55504c', () => grains('#3f3a37', 0.9)),
  redbean: taste('#e6bfb4', '#8c3a34', () => heap(bean('#8c3a34'), 0.85)),
  date: taste('#e8c0a4', '#a5432a', () => heap(berry('#a5432a'), 0.85)),
  walnut: taste('#e4cbaa', '#a87442', () => at(-10, 2, walnut()) + at(22, 10, walnut(), 0.65, 40)),
  almond: taste('#f5e6d0', '#c98f55', () => heap(almond('#c98f55'))),
  ginger: taste('#f6e3bb', '#d9ac62', ginger),
  corn: taste('#ffe9a0', '#f7b92c', corn),
  pumpkin: taste('#ffd49a', '#f2932c', pumpkin),
  egg: taste('#ffeab0', '#f7b733', egg),
  cheese: taste('#fff0b8', '#f5b81f', cheese),
}
