/*
 * Draws the tall pages of a yearly bill as layers from back to front. A table links each page name
 * to a function, and year runs the one asked for and wraps its markup. The scenes share small
 * helpers for clouds and for setting goods and guests on a floor, and they borrow the store front
 * and tree from the street pictures. The pages at the window differ only in sky, light and the
 * colour of the lit panes.
 */
import { at, badge, box, fade, lighter, line, oval, path, picture, spark, strewn } from './drawing'
import { goodsAlone } from './goods'
import { hueOfGuise, larkAs } from './larks'
import { front, tree } from './stores'
import { thingAlone } from './things'

/** The pages of the yearly bill, 750 by 1704. The upper half is light, for dark text; the lower edge has space for buttons. */

const all = 'M0 0H750V1704H0z'
/**
 * The cloud is drawn around its own centre. Its three ovals are half clear, so it looks denser
 * where they overlap.
 */
const cloud = (x: number, y: number, size: number) =>
  at(x, y, oval(0, 0, 80, 22, '#ffffffb0') + oval(-22, -16, 38, 26, '#ffffffb0') + oval(24, -12, 34, 22, '#ffffffb0'), size)
/**
 * Takes the point where the object should stand. In its field of 400 the foot is taken to be at
 * 200, 350, so both are scaled and subtracted: for x = 250, floor 1510 and size 1.15 the field
 * starts at 20, 1107.5. The name must be known to one of the two lookups.
 */
const stand = (name: string, x: number, floor: number, size: number) => at(x - 200 * size, floor - 350 * size, goodsAlone(name) ?? thingAlone(name)!, size)
/**
 * The same reckoning as in stand, so guests and goods given the same floor line up.
 */
const guest = (guise: string, x: number, floor: number, size: number) => at(x - 200 * size, floor - 350 * size, larkAs(guise), size)

/**
 * The numbers of the store and the path belong together. At a scale of 1.05 the front meets the
 * ground at 850 + 318 × 1.05, about 1184, and its door spans about x = 627 to 696. The path starts
 * there, from 640 to 676, so moving the store means moving the path too.
 */
const meadow = () => [
  path(all, fade('down', '#bfe0f3', '#e6f3f6', '#fff3d2', '#ffe6b0')),
  oval(250, 1010, 190, 190, '#ffffff60') + oval(250, 1010, 120, 120, fade('down', '#fff3c4', '#ffd24a')),
  cloud(600, 800, 0.9) + cloud(110, 860, 0.7),
  path('M0 1060C140 960 300 1010 430 1050S660 1010 750 980V1704H0z', fade('down', '#cfe5ae', '#a9d08a')),
  path('M0 1190C200 1090 420 1170 750 1110V1704H0z', fade('down', '#b4d98f', '#8cc06c')),
  at(320, 850, front('#f5b81f'), 1.05),
  at(0, 870, tree(730, 1.2) + tree(380, 0.8, '#95bf72')),
  path('M676 1184C700 1270 520 1310 470 1390 420 1470 560 1550 610 1704H290C230 1560 240 1440 380 1370 500 1310 660 1260 640 1184z', '#f6e6c2'),
  path('M0 1420C80 1380 180 1390 260 1450 320 1500 330 1560 330 1704H0z', '#7ab35c') + path('M750 1400C660 1420 610 1500 640 1704H750z', '#7ab35c'),
  strewn(20, [10, 1450, 280, 240], (x, y, i) => oval(x, y, 6, 6, ['#ffffff', '#ffd24a', '#f9a8b0'][i % 3]!)),
  guest('e', 250, 1540, 0.95),
].join('')

/**
 * Everything rests on the pavement at y = 1420: the front at 864 + 318 × 1.75 = 1420.5 and the
 * first tree at 1104 + 316 = 1420. That tree stands behind the front, and the second, painted
 * later and 6 lower, in front of it.
 */
const street = () =>
  [
    path(all, fade('down', '#fff0c9', '#fff6e2', '#ffe3a8')),
    cloud(150, 800, 0.9) + cloud(630, 740, 0.7),
    [20, 150, 560, 660].map((x, i) => box(x, 900 + (i % 3) * 60, 130, 560, 8, '#f7dca6')).join(''),
    path('M0 1420H750V1704H0z', fade('down', '#e6d3b4', '#d6bf9a'))
    + path('M0 1420H750V1432H0z', '#cdb48c')
    + line('M40 1540H150M230 1540H340M420 1540H530M610 1540H720', '#f6e8cf', 9),
    at(0, 1104, tree(716, 1.75)) + at(-45, 864, front('#5fa8c8'), 1.75),
    at(0, 1110, tree(34, 1.6, '#95bf72')),
    guest('b', 430, 1550, 0.72),
  ].join('')

/** The same table at a window, at different times of the day. */
const table = (sky: string[], light: string, lit: string) =>
  [
    path(all, fade('down', ...sky)),
    light,
    [
      [20, 1080],
      [130, 1010],
      [250, 1110],
      [360, 1040],
      [480, 1090],
      [590, 990],
      [680, 1070],
    ]
      .map(
        ([x, y], i) =>
          box(x!, y!, 104, 400, 6, `#ffffff${i % 2 ? '50' : '70'}`)
          + [0, 1, 2, 3, 4].map(row => box(x! + 20, y! + 26 + row * 52, 22, 26, 3, lit) + box(x! + 62, y! + 26 + row * 52, 22, 26, 3, lit)).join(''),
      )
      .join(''),
    box(-20, 1300, 790, 26, 6, '#fffaf0') + path('M0 1326H750V1704H0z', fade('down', '#e0ac6c', '#c48a4a')) + line('M0 1400H750M0 1500H750', '#b67c3e60', 4),
    path('M0 0H46C70 500 60 900 20 1300H0zM750 0H704C680 500 690 900 730 1300H750z', '#ffffff90'),
    stand('drink-plain-hot', 250, 1510, 1.15) + stand('food-croissant', 540, 1540, 0.86),
  ].join('')

/**
 * Each tier of the stand is a lower oval, a straight band as wide as the oval, and a lighter oval
 * on top, which together look like a drum. The tall drink stands at 1396, near the middle of the
 * upper top at 1390. The side drinks stand at 1480, still within the front edge of the lower one.
 */
const favourite = () =>
  [
    path(all, fade('down', '#ffe3e0', '#fff1ec', '#ffc9c4')),
    path('M330 700H420L700 1440H50z', fade('down', '#ffffff00', '#ffffffa0')),
    oval(375, 1500, 330, 80, '#f29a94')
    + path('M45 1440H705V1500H45z', '#f29a94')
    + oval(375, 1440, 330, 80, '#ffd9d3')
    + oval(375, 1420, 210, 46, '#f7aea8')
    + path('M165 1390H585V1420H165z', '#f7aea8')
    + oval(375, 1390, 210, 46, '#fff1ec'),
    strewn(12, [40, 800, 670, 420], (x, y, i) =>
      at(x, y, path('M0 18C-24 4-24-16-10-18-4-18 0-13 0-9 0-13 4-18 10-18 24-16 24 4 0 18z', ['#f58a80', '#ffffff', '#e8606a'][i % 3]!), 0.6 + (i % 4) * 0.25)),
    stand('drink-strawberry-milk', 375, 1396, 1.5),
    stand('drink-matcha-foam', 130, 1480, 0.62) + stand('drink-mango-smoothie', 620, 1480, 0.62),
  ].join('')

/**
 * Four steps rise by 70 each, with tops at 1460, 1390, 1320 and 1250. They are 190 wide but only
 * 188 apart, so they overlap by 2 and leave no gap, and they cover the page from -1 to 753. Each
 * drink stands 18 below the top of its step, at its middle. Petals, sun, leaves and snow are
 * strewn above the steps in the same order.
 */
const seasons = () =>
  [
    path(all, fade('down', '#e3f1f6', '#f5f6ea', '#fdeccd')),
    strewn(10, [20, 760, 190, 420], (x, y, i) => oval(x, y, 9, 6, '#f9a8b8', `transform="rotate(${i * 40} ${x} ${y})"`)),
    oval(290, 840, 44, 44, '#ffd24a') + strewn(8, [236, 786, 108, 108], (x, y) => spark(x, y, '#ffe9a0', 1.2)),
    strewn(9, [390, 740, 160, 300], (x, y, i) =>
      path(`M${x} ${y}q14-14 28 0-14 14-28 0z`, i % 2 ? '#f0903a' : '#e0b040', `transform="rotate(${i * 50} ${x} ${y})"`)),
    strewn(14, [575, 690, 165, 260], (x, y, i) => oval(x, y, 5 + (i % 3) * 2, 5 + (i % 3) * 2, '#ffffff')),
    (
      [
        ['#f7a8b4', 'drink-strawberry-smoothie'],
        ['#8fcf9c', 'drink-mango-coconut-smoothie'],
        ['#f0b050', 'drink-osmanthus-foam'],
        ['#8fb8dc', 'drink-cocoa-hot'],
      ] as const
    )
      .map(
        ([hue, name], i) =>
          box(i * 188 - 1, 1460 - i * 70, 190, 480, 18, hue)
          + box(i * 188 - 1, 1460 - i * 70, 190, 30, 15, '#ffffff50')
          + stand(name, 94 + i * 188, 1478 - i * 70, 0.64),
      )
      .join(''),
  ].join('')

/**
 * The flags follow the string by a parabola that is lowest at the middle, x = 375. The flag at 60
 * hangs from 904 - 315² / 2100, about 857, and the one at 330 from about 903. If the curve of the
 * string changes, this formula has to change with it.
 */
const feast = () =>
  [
    path(all, fade('down', '#fff3cf', '#fff8e6', '#ffd98a')),
    line('M-10 830C180 930 570 930 760 830', '#d9a84a', 5),
    [60, 150, 240, 330, 420, 510, 600, 690]
      .map((x, i) => path(`M${x - 30} ${904 - Math.abs(x - 375) ** 2 / 2100}h60l-30 62z`, ['#f58a80', '#7fc4b8', '#ffd24a', '#a69ae0'][i % 4]!))
      .join(''),
    strewn(22, [20, 960, 710, 320], (x, y, i) =>
      box(x, y, 14, 8, 3, ['#f58a80', '#7fc4b8', '#f2932c', '#a69ae0'][i % 4]!, `transform="rotate(${i * 47} ${x} ${y})"`)),
    oval(375, 1530, 460, 130, '#f7c25a') + path('M0 1530H750V1704H0z', '#f7c25a'),
    stand('gift-hamper-strawberry', 150, 1470, 0.86) + stand('birthday-cake', 604, 1480, 0.82),
    guest('h', 375, 1510, 1.15) + stand('coins', 150, 1530, 0.36),
  ].join('')

/**
 * The slip is drawn from its top left corner and joined once at load, for the cover to place. Ten
 * steps of 23 make the torn lower edge and add up to the width of 230. The bars for the items are
 * 96 and 70 wide by turns.
 */
const receipt = [
  path('M0 0H230V470L207 486 184 470 161 486 138 470 115 486 92 470 69 486 46 470 23 486 0 470z', '#ffffff'),
  at(115, 62, badge(), 0.72),
  line('M30 124H200', '#eadfce', 4, 'stroke-dasharray="2 10"'),
  [0, 1, 2, 3].map(row => box(30, 150 + row * 46, 96 - row % 2 * 26, 14, 7, '#e6dccb') + box(168, 150 + row * 46, 32, 14, 7, '#ffd24a')).join(''),
  line('M30 346H200', '#eadfce', 4, 'stroke-dasharray="2 10"'),
  box(30, 376, 60, 22, 11, '#574d46') + box(138, 372, 62, 30, 15, '#e8501f'),
].join('')

/** A lake of milk, for the cover. */
const cover = () =>
  [
    path(all, fade('down', '#ffe7a3', '#ffefc2', '#ffe08a')),
    oval(375, 1090, 390, 390, '#ffffff38') + oval(375, 1090, 280, 280, '#ffffff50'),
    cloud(640, 800, 0.9) + cloud(90, 900, 0.7),
    strewn(14, [40, 760, 670, 420], (x, y, i) => spark(x, y, '#ffffff', 1 + (i % 3) * 0.6)),
    at(410, 840, receipt, 1.06, 7),
    path('M0 1330C120 1280 250 1290 380 1320S640 1370 750 1300V1704H0z', '#fff4d6')
    + path('M0 1380C140 1330 270 1350 400 1376S650 1400 750 1350V1704H0z', '#ffffff'),
    guest('d', 260, 1376, 1.32),
  ].join('')

/** The stage on which a type of guest is shown. */
const stage = (hue: string) => [
  path(all, fade('down', lighter(hue, 0.86), lighter(hue, 0.66), lighter(hue, 0.3))),
  oval(375, 1100, 520, 520, '#ffffff28') + oval(375, 1100, 410, 410, '#ffffff38'),
  strewn(20, [30, 620, 690, 760], (x, y, i) => spark(x, y, '#ffffff', 1.2 + i % 3 * 0.7)),
].join('')

/**
 * The values are functions, so only the page asked for is drawn. The letters a to j add ten more
 * entries, "guest-a" to "guest-j", which paint just the stage in the colour of that guise, without
 * the guest. A new letter needs a colour from hueOfGuise.
 */
const scenes: Record<string, () => string> = {
  'cover': cover,
  '1': meadow,
  '2': street,
  '3': () => table(['#a9d3ec', '#d9edf7', '#fff6e0'], cloud(200, 820, 1) + cloud(560, 900, 0.8), '#ffffff90'),
  '3-early': () => table(['#ffd3a6', '#ffe8c8', '#fff3dc'], oval(375, 1010, 150, 150, '#ffffff70') + oval(375, 1010, 96, 96, '#ffb84a'), '#ffe9b0'),
  '3-late': () =>
    table(
      ['#a3afdc', '#c6c6e8', '#f0d9dc'],
      at(560, 820, path('M-14-58A60 60 0 1 0 58 14 50 50 0 1 1-14-58z', '#fff6d9'))
      + strewn(14, [60, 700, 630, 260], (x, y, i) => spark(x, y, '#ffffff', 0.8 + (i % 3) * 0.4)),
      '#ffd24a',
    ),
  '4': favourite,
  '5': seasons,
  '6': feast,
  ...Object.fromEntries([...'abcdefghij'].map(guise => [`guest-${guise}`, () => stage(hueOfGuise(guise))])),
}

/** A page of the yearly bill: "cover", "1" to "6", "3-early" and "3-late", and "guest-a" to "guest-j". */
export const year = (name: string): string | undefined => Object.hasOwn(scenes, name) ? picture(750, 1704, scenes[name]!()) : undefined
