/*
 * Draws the presents, each from a taste that gives its colours and, on some of them, its sign. A
 * drawer returns bare shapes that already stand at their final place, unlike the ingredients,
 * which are centred on 0,0 and put in place with at. gift looks up the drawer by its word and lays
 * a shadow beneath. Shapes are painted in the order written, so handles and other hidden parts
 * come before what covers them.
 */
import type { Taste } from './garnish'
import { at, badge, box, darker, fade, lark, lighter, line, oval, path, shadow, spark, strewn, within } from './drawing'

/** Goods of the mall, standing on y = 350 around x = 200. */

const carton = (taste: Taste) => [
  path('M122 150H238V350H122z', fade('right', '#f4ecdf', '#ffffff')) + path('M238 150 282 134V336L238 350z', '#e6dac7'),
  path('M122 150 134 96H250L238 150z', lighter(taste.deep, 0.1)) + path('M250 96 282 134 238 150z', darker(taste.deep, 0.15)),
  box(130, 76, 124, 24, 4, fade('down', lighter(taste.deep, 0.3), taste.deep)),
  path('M122 276C160 250 196 300 238 268V350H122z', taste.colour) + path('M238 268 282 248V336L238 350z', darker(taste.colour, 0.1)),
  at(180, 204, badge(), 0.78),
  at(182, 310, taste.sign(), 0.85),
].join('')

/**
 * The ribbon is painted over both basket and lid, then the bow, and the knot last, because it
 * hides the point 200,146 where the loops meet.
 */
const hamper = (taste: Taste) =>
  [
    path('M84 182H316V334C316 344 310 350 300 350H100C90 350 84 344 84 334z', fade('right', taste.deep, lighter(taste.deep, 0.2), darker(taste.deep, 0.12))),
    box(70, 146, 260, 46, 8, fade('down', lighter(taste.deep, 0.25), taste.deep)),
    path('M182 146H218V350H182z', fade('right', '#ffe28a', '#fff1bd', '#ffd24a')),
    path('M200 146C150 150 116 118 132 92 152 66 196 108 200 146 204 108 248 66 268 92 284 118 250 150 200 146z', fade('down', '#fff1bd', '#ffd24a'))
    + line('M200 146C180 130 160 116 146 110M200 146C220 130 240 116 254 110', '#d99a14', 3)
    + oval(200, 146, 15, 11, '#ffc93c'),
    at(126, 268, lark('#ffffffd0', taste.deep), 0.6),
  ].join('')

/**
 * Four bottles stand at x = 113, 171, 229 and 287, evenly around 200. They reach down to y = 266,
 * but the front begins at 214 and is painted later, so their lower 52 units vanish in the crate.
 */
const crate = (taste: Taste) =>
  [
    [0, 1, 2, 3]
      .map(i =>
        at(
          113 + i * 58,
          0,
          [
            box(-23, 96, 46, 170, 8, fade('right', darker(taste.colour, 0.08), '#ffffff', taste.colour)),
            box(-23, 96, 46, 26, 8, taste.deep),
            oval(0, 170, 14, 14, '#ffd24a'),
            at(0, 171, lark(), 0.2),
          ].join(''),
        ),
      )
      .join(''),
    path('M74 214H326V336C326 346 320 350 312 350H88C80 350 74 346 74 336z', fade('down', '#ffffff', '#f0e5d4')),
    path('M74 300C130 270 210 330 326 286V336C326 346 320 350 312 350H88C80 350 74 346 74 336z', taste.deep),
    at(148, 262, badge(), 0.66) + at(256, 262, taste.sign(), 1.05),
  ].join('')

/**
 * The ellipses have to match the paths: the body runs from 112 to 288, twice the half-width 88,
 * and the lid from 108 to 292, twice 92. A new width needs both changed.
 */
const tin = (taste: Taste) =>
  [
    path(
      'M112 132H288V326C288 342 250 350 200 350S112 342 112 326z',
      fade('right', darker(taste.deep, 0.1), lighter(taste.deep, 0.35), taste.deep, darker(taste.deep, 0.2)),
    ),
    path('M112 178C150 194 250 194 288 178V288C250 304 150 304 112 288z', fade('right', '#efe4d2', '#ffffff', '#fffdf9', '#e2d5c0')),
    oval(200, 132, 88, 21, darker(taste.deep, 0.1))
    + path('M108 104H292V130C292 142 250 152 200 152S108 142 108 130z', fade('right', '#e6e2dc', '#ffffff', '#d9d3ca'))
    + oval(200, 104, 92, 21, '#fbfaf8')
    + oval(200, 104, 78, 15, '#ece8e2'),
    at(170, 242, badge(), 0.74) + at(240, 246, taste.sign(), 0.75),
  ].join('')

/**
 * The handle comes first, as its ends at x = 270 and 266 lie inside the body, whose edge is at 288
 * and hides them.
 */
const cup = (taste: Taste) =>
  [
    line('M270 196C334 186 334 292 266 284', taste.deep, 24) + line('M268 190C318 184 322 240 306 264', '#ffffff50', 5),
    path(
      'M112 152H288V306C288 334 268 350 240 350H160C132 350 112 334 112 306z',
      fade('right', darker(taste.deep, 0.08), lighter(taste.deep, 0.25), taste.deep, darker(taste.deep, 0.15)),
    ),
    oval(200, 152, 88, 22, lighter(taste.deep, 0.45)) + oval(200, 155, 78, 16, '#fffaf0'),
    at(194, 250, lark('#ffffff'), 1.15) + line('M130 190V296', '#ffffff60', 9),
  ].join('')

const flask = (taste: Taste) =>
  [
    path(
      'M146 138H254V326C254 342 246 350 232 350H168C154 350 146 342 146 326z',
      fade('right', darker(taste.deep, 0.12), lighter(taste.deep, 0.3), taste.deep, darker(taste.deep, 0.2)),
    ),
    box(146, 126, 108, 18, 5, fade('right', '#bdb6ac', '#ffffff', '#a9a298')),
    path('M158 126V78C158 66 166 58 178 58H222C234 58 242 66 242 78V126z', fade('right', '#e8e0d4', '#ffffff', '#d9cfc0')),
    line('M184 58C184 34 216 34 216 58', '#8a6a45', 7),
    at(200, 236, lark(), 0.9) + line('M162 164V320', '#ffffff70', 8),
  ].join('')

const tote = (taste: Taste) => [
  line('M152 176C152 70 248 70 248 176', '#d9c19a', 15),
  path('M96 164H304L316 336C316 346 312 350 304 350H96C88 350 84 346 84 336z', fade('down', '#fff6e3', '#efdfc2')),
  line('M104 178H296', '#d9c19a', 3, 'stroke-dasharray="9 8"'),
  at(200, 252, badge(taste.deep), 1.15),
].join('')

/**
 * Painted from the body up to the scarf, which alone takes its colour from the taste. The dark
 * patch reaches x = 314, beyond the head's edge at 286, so within cuts it to the head's ellipse,
 * written again as arcs; moving the head means changing both. The right eye is pale because it
 * lies on that patch.
 */
const plush = (taste: Taste) => [
  oval(200, 292, 82, 58, '#ffffff') + path('M128 276C118 320 140 346 164 344 176 316 160 284 128 276z', '#3d322c'),
  oval(146, 336, 28, 15, '#f3e7d6') + oval(254, 336, 28, 15, '#f3e7d6'),
  oval(112, 172, 30, 17, '#ffe9e0', 'transform="rotate(24 112 172)"') + oval(288, 172, 30, 17, '#3d322c', 'transform="rotate(-24 288 172)"'),
  path('M148 112C136 92 146 78 156 78 160 90 168 98 178 104zM252 112C264 92 254 78 244 78 240 90 232 98 222 104z', '#e8cf9f'),
  oval(200, 176, 86, 78, fade('out', '#ffffff', '#fffdf9', '#eee3d3')),
  within('M114 176A86 78 0 0 1 286 176 86 78 0 0 1 114 176z', oval(262, 134, 52, 48, '#3d322c')),
  oval(200, 214, 54, 33, '#ffc9bd') + oval(180, 210, 5, 7, '#c9786c') + oval(220, 210, 5, 7, '#c9786c') + line('M188 228Q200 237 212 228', '#c9786c', 4),
  oval(166, 164, 8, 10, '#2c2420') + oval(236, 164, 8, 10, '#fffdf9') + oval(163, 160, 3, 3, '#ffffff'),
  path('M144 258C180 274 220 274 256 258L260 276C222 292 178 292 140 276z', taste.deep) + oval(200, 284, 13, 14, '#ffd24a'),
].join('')

/**
 * The light middle panel follows the same curves as the canopy's lower edge between x = 110 and
 * 290, so the two edges must be changed together.
 */
const umbrella = (taste: Taste) =>
  [
    line('M200 96V318C200 346 236 346 236 322', '#8a6a45', 9),
    path(
      'M52 214C56 122 124 82 200 82S344 122 348 214C330 196 306 196 290 214 270 194 232 194 200 214 168 194 130 194 110 214 94 196 70 196 52 214z',
      fade('down', lighter(taste.deep, 0.2), taste.deep),
    ),
    path('M200 82C150 110 122 150 110 214 130 194 168 194 200 214 232 194 270 194 290 214 278 150 250 110 200 82z', fade('down', '#fffdf6', '#ffefc2')),
    at(200, 150, lark('#ffd24a'), 0.62) + line('M200 82V66', '#8a6a45', 8),
  ].join('')

/**
 * The keys are the words used in picture names, so the drawer cup is reached by "mug".
 */
export const gifts: Record<string, (taste: Taste) => string> = { carton, hamper, crate, tin, mug: cup, flask, tote, plush, umbrella }

/**
 * kind must be a key of gifts, as an unknown one would throw here; goods.ts ensures this by
 * falling back to "hamper".
 */
export const gift = (kind: string, taste: Taste): string => shadow(200, 349, 140) + gifts[kind]!(taste)
/**
 * Made once on loading, so the gift pictures share the same pattern. Odd sparks are the stronger
 * ones: four of nine.
 */
export const sparkles = strewn(9, [40, 40, 320, 130], (x, y, i) => spark(x, y, i % 2 ? '#ffffffb0' : '#ffffff70'))
