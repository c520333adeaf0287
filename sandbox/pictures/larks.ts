import { at, box, darker, fade, lighter, line, oval, path, picture, shadow, spark, strewn } from './drawing'
import { tastes } from './garnish'
import { goodsAlone } from './goods'

/** The lark as a figure, standing on y = 350 around x = 200. Things that it holds are drawn before its wings. */

const body = [
  path('M116 262C84 262 56 278 40 306 74 314 108 306 134 286z', '#e3d7c5'),
  line('M172 326V345M156 349 172 341 188 349M228 326V345M212 349 228 341 244 349', '#f08a24', 8),
  path('M190 92C184 66 168 52 144 50 176 36 216 48 218 92z', fade('down', '#ffffff', '#f3eadc')),
  path('M200 82C264 82 294 132 300 196 308 280 268 334 200 334S92 280 100 196C106 132 136 82 200 82z', fade('out', '#ffffff', '#fffdf9', '#ebe0cf')),
  oval(200, 282, 58, 40, '#fff3d6'),
  oval(162, 160, 9, 11, '#2c2420') + oval(238, 160, 9, 11, '#2c2420') + oval(165, 156, 3, 3.5, '#ffffff') + oval(241, 156, 3, 3.5, '#ffffff'),
  oval(138, 186, 14, 9, '#ffb3a4a0') + oval(262, 186, 14, 9, '#ffb3a4a0'),
  path('M182 176Q200 164 218 176L200 198z', '#f08a24') + line('M184 177Q200 183 216 177', '#c96a14', 2.5),
].join('')

const wing = path('M0 0C-30 14-44 50-30 84-8 78 10 46 8 8z', fade('down', '#f1e7d8', '#dccfba'))
const wings = `${at(110, 204, wing)}<g transform="translate(290 204) scale(-1 1)">${wing}</g>`
const hug = `${at(118, 214, wing, 1, -58)}<g transform="translate(282 214) scale(-1 1) rotate(-58)">${wing}</g>`
const heart = (x: number, y: number, size: number, colour = '#e8414b') =>
  at(x, y, path('M0 18C-24 4-24-16-10-18-4-18 0-13 0-9 0-13 4-18 10-18 24-16 24 4 0 18z', colour), size)

/** The types of guests: colour, and what is drawn behind and in front of the lark. */
const guises: Record<string, () => [hue: string, behind: string, before: string]> = {
  // healthy: a scarf and a flask
  a: () => [
    '#7fb83f',
    '',
    path('M108 214C150 238 250 238 292 214L298 240C250 262 150 262 102 240z', '#4fa08a')
    + path('M238 244 276 238 284 306 250 310z', '#3f8a76')
    + line('M244 296 282 291', '#7cc4b0', 5)
    + wings
    + at(64, 190, goodsAlone('gift-flask-plain')!, 0.46),
  ],
  // likes change: several cups
  b: () => [
    '#f58a80',
    at(-52, 166, goodsAlone('drink-matcha-pearl')!, 0.54) + at(236, 166, goodsAlone('drink-taro-taroballs')!, 0.54),
    wings
    + path('M120 104C118 66 162 44 212 50 262 56 292 84 276 104 230 88 164 88 120 104z', '#d9506e')
    + line('M206 50 210 34', '#a83a54', 8)
    + oval(160, 76, 9, 7, '#ffd24a')
    + oval(206, 68, 9, 7, '#8fd0c8')
    + oval(248, 82, 9, 7, '#ffd24a'),
  ],
  // romantic: a rose and hearts
  c: () => [
    '#5fa8c8',
    heart(64, 110, 1.1, '#f27a92') + heart(336, 84, 1.5) + heart(354, 160, 0.8, '#f27a92'),
    at(146, 92, tastes.rose!.sign(), 1.05) + wings + at(306, 246, line('M0 0 10 70', '#5c9a3a', 6) + at(0, -6, tastes.rose!.sign(), 1.3)),
  ],
  // faithful: the same bottle every day
  d: () => ['#a67fbe', heart(330, 100, 1.2), at(96, 162, goodsAlone('drink-strawberry-milk')!, 0.52) + hug],
  // curious: a leaf on its head and the first strawberry
  e: () => [
    '#f2932c',
    '',
    at(202, 68, path('M0 0C-8-30-34-40-54-34-48-10-26 4 0 0zM0 0C8-30 34-40 54-34 48-10 26 4 0 0z', '#7fb83f') + line('M0 20V0', '#5c9a3a', 6))
    + wings
    + at(306, 246, tastes.strawberry!.sign(), 1.7, 10)
    + spark(352, 190, '#ffffff', 1.8)
    + spark(256, 226, '#ffffff', 1.2),
  ],
  // a bit of everything: milk on one wing, bread on the other
  f: () => ['#4fa08a', '', wings + at(-16, 176, goodsAlone('drink-plain-hot')!, 0.4) + at(250, 204, goodsAlone('food-toast-strawberry')!, 0.36)],
  // energetic: a headband and the sun
  g: () => [
    '#f5b81f',
    Array.from({ length: 9 }, (_, i) => path('M186 34 200-12 214 34z', '#fff1bd', `transform="rotate(${i * 27 - 108} 200 190)"`)).join(''),
    path('M118 124C146 96 254 96 282 124L287 142C250 116 150 116 113 142z', '#e8501f')
    + line('M126 130C160 110 240 110 274 130', '#ffffff', 4)
    + wings
    + at(312, 262, box(-34, -6, 68, 12, 5, '#8a7f76') + box(-46, -24, 18, 48, 7, '#4a3f38') + box(28, -24, 18, 48, 7, '#4a3f38'), 1, -24),
  ],
  // festive: a top hat and a bow tie
  h: () => [
    '#d9506e',
    '',
    box(134, 84, 132, 14, 7, '#3d3430')
    + path('M152 88 146 14C180 6 220 6 254 14L248 88z', fade('right', '#4a3f38', '#6b5c52', '#3d3430'))
    + path('M151 68H249L248 86H152z', '#ffd24a')
    + path('M200 224 160 206V244zM200 224 240 206V244z', '#e8414b')
    + oval(200, 225, 9, 9, '#c92f3a')
    + wings
    + at(228, 212, goodsAlone('drink-coffee-latte')!, 0.38),
  ],
  // wants to try everything: a magnifying glass
  i: () => [
    '#8fae4a',
    at(40, 190, box(0, 0, 90, 100, 22, '#c98f55') + box(14, 44, 62, 42, 10, '#a87442')),
    path('M136 106C138 34 262 34 264 106z', fade('down', '#f0d9a6', '#dcb878'))
    + path('M90 118C110 92 290 92 310 118 300 130 256 114 200 114S100 130 90 118z', '#cfa45c')
    + line('M138 97C170 88 230 88 262 97', '#8a5a3a', 9)
    + wings
    + line('M322 284 344 326', '#8a5a3a', 13)
    + oval(306, 250, 38, 38, '#ffffffa0', 'stroke="#ffd24a" stroke-width="9"')
    + at(306, 250, tastes.blueberry!.sign(), 0.9),
  ],
  // without purchases yet: a helmet among the stars
  j: () => [
    '#3f5496',
    strewn(9, [20, 20, 360, 220], (x, y, i) => spark(x, y, '#ffffff', 1 + (i % 3) * 0.6)),
    wings
    + path('M104 232C140 250 260 250 296 232L300 250C260 270 140 270 100 250z', '#aebccb')
    + oval(200, 146, 122, 112, '#d3eaf640', 'stroke="#ffffff" stroke-width="7"')
    + line('M112 116C122 88 140 70 162 60', '#ffffff', 9)
    + line('M200 34V10', '#aebccb', 7)
    + oval(200, 4, 10, 10, '#ffd24a'),
  ],
}

export const hueOfGuise = (guise: string): string => guises[guise]!()[0]

export function larkAs(guise: string): string {
  const [, behind, before] = guises[guise]!()
  return behind + shadow(200, 350, 110) + body + before
}

/** One of the ten types of guests, 600 by 600. */
export function character(name: string): string | undefined {
  if (!Object.hasOwn(guises, name)) return undefined
  const hue = hueOfGuise(name)
  return picture(
    600,
    600,
    oval(300, 300, 290, 290, fade('down', lighter(hue, 0.6), lighter(hue, 0.15))) + oval(300, 518, 176, 30, darker(lighter(hue, 0.2), 0.1)),
    at(40, 60, larkAs(name), 1.3),
  )
}
