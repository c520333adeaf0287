/*
 * Draws one piece of food for a kind and a taste, as a fragment of SVG. The exported function puts
 * down a shadow and looks the kind up in a table; the function found there stacks layers, later
 * ones covering earlier ones. Shapes are fixed, while the taste colours fillings or dough and, for
 * most kinds, adds a drawing of the ingredient. Fades are only references by id, so the result
 * must pass through picture, which adds their definitions.
 */
import type { Taste } from './garnish'
import { at, badge, box, darker, fade, lighter, line, oval, path, shadow, strewn, within } from './drawing'

/** Food, lying on y = 350 around x = 200. */

const plate = oval(200, 334, 160, 30, fade('down', '#ffffff', '#e2d7c6')) + oval(200, 329, 126, 20, '#f3ebdf')
/**
 * From light to dark. The fixed tuple lets CRUST[0] to CRUST[2] be used as plain strings, without
 * a check for undefined.
 */
const CRUST = ['#f0b868', '#d98f3c', '#b96f28'] as const

/**
 * The taste gives the spread its colour, and its sign lies on top of it. The pale crumb is drawn
 * around its own centre and moved to 200, 222.
 */
function toast(taste: Taste): string {
  // Used three times: as a darker copy moved by 14, -6 that gives the slice its thickness, as the
  // crust, and as the clip for the crumb.
  const slice = 'M98 180C72 172 70 122 112 114 150 104 250 104 288 114 330 122 328 172 302 180V312C302 324 296 330 284 330H116C104 330 98 324 98 312z'
  return [
    plate,
    at(14, -6, path(slice, fade('down', '#c98238', '#a8642a'))),
    path(slice, fade('down', CRUST[0], CRUST[1])),
    within(
      slice,
      at(
        200,
        222,
        path(
          'M-90-40C-112-48-110-86-78-92-44-100 44-100 78-92 110-86 112-48 90-40V92C90 96 88 98 84 98H-84C-88 98-90 96-90 92z',
          fade('down', '#fff1cf', '#f8dba0'),
        ),
      ),
    ),
    path(
      'M120 150C150 128 250 130 280 148 296 166 280 176 282 200 284 226 262 224 258 206 252 190 240 200 240 222 240 254 212 254 210 226 208 204 192 206 188 220 182 240 160 236 160 214 160 196 146 196 140 208 128 222 112 206 118 188 122 172 110 162 120 150z',
      fade('down', lighter(taste.deep, 0.25), taste.deep),
    ),
    line('M140 158C170 146 220 146 250 154', '#ffffff80', 7),
    at(204, 152, taste.sign(), 1.15),
  ].join('')
}

/**
 * Only the yolks and the sign beside the bread depend on the taste; bread, lettuce, ham and cheese
 * look the same in every sandwich.
 */
function sandwich(taste: Taste): string {
  // one half of a sandwich, seen from its cut side
  const half = [
    path('M-126-8-8-62C2-66 12-66 20-61L126-8z', fade('down', CRUST[1], CRUST[0])),
    path('M-104-8-4-53C2-56 10-56 16-53L104-8z', fade('down', '#f3cf92', '#ffe9bd')),
    strewn(9, [-56, -40, 112, 30], (x, y) => oval(x, y, 4, 2, '#d9a05a80')),
    box(-127, -12, 254, 40, 14, fade('right', CRUST[1], '#fff1cf', '#fffaf0', '#fff1cf', CRUST[1])),
    path(
      'M-128 30C-116 20-104 44-88 32-72 20-60 46-42 33-26 20-12 46 6 33 22 20 38 46 56 33 72 20 88 44 104 31 114 22 122 30 130 28V48H-130z',
      fade('down', '#a5cf5a', '#6fa534'),
    ),
    box(-124, 42, 248, 20, 9, fade('down', '#f7a394', '#e2705f')) + line('M-108 49H70', '#ffd0c6', 4),
    path('M-128 60H128L112 76 84 66 40 82 2 66-46 80-92 66-112 78z', '#ffc93c'),
    box(-122, 68, 244, 26, 12, fade('down', '#fffdf6', '#f3e6cb'))
    + [-78, -8, 62].map(x => oval(x, 81, 27, 10, fade('out', '#ffd75e', lighter(taste.deep, 0.1)))).join(''),
    box(-127, 92, 254, 38, 14, fade('right', CRUST[1], '#fbe6bd', '#fff3d6', '#fbe6bd', CRUST[1])),
  ].join('')
  // The rear half is higher, smaller and drawn first, so the front one overlaps it. The front half
  // ends at 214 + 130 * 0.94, about y = 336, which rests on the plate at 334.
  return [plate, at(238, 158, half, 0.86, 4), at(180, 214, half, 0.94, -2), at(322, 312, taste.sign(), 0.8)].join('')
}

/**
 * The buns sit in a basket instead of on a plate, and no sign is drawn: only skin and filling show
 * the taste.
 */
function bun(taste: Taste): string {
  // Moves each channel 55% of the way to white, so 100 becomes 185. The dough keeps a hint of the
  // taste, and the shades for its edge and pleats are derived from this value.
  const skin = lighter(taste.colour, 0.55)
  // A closed bun around its own origin. The pleats fan out from one point at the top, and the
  // small oval covers where they meet.
  const one = [
    path('M-78 42C-88-6-50-50 0-50S88-6 78 42C74 58-74 58-78 42z', fade('out', '#ffffff', skin, darker(skin, 0.12))),
    [-50, -27, 0, 27, 50].map(x => line(`M0-44C${x * 0.4}-36 ${x * 0.9}-22 ${x} 0`, darker(skin, 0.16), 4)).join(''),
    oval(0, -45, 9, 5, darker(skin, 0.2)),
  ].join('')
  // Has the same outline as the closed bun, so both match in size, but a pale opening shows the
  // filling in the deep colour.
  const open = [
    path('M-78 42C-88-6-50-50 0-50S88-6 78 42C74 58-74 58-78 42z', fade('out', '#ffffff', skin, darker(skin, 0.12))),
    path('M-52 44C-62 8-36-20-2-18S58 6 52 44C40 54-40 54-52 44z', '#fffdf6'),
    path('M-38 40C-46 12-26-6 0-6S44 12 38 40C44 58 20 54 14 64 6 72-4 66-8 56-18 50-34 54-38 40z', fade('down', lighter(taste.deep, 0.2), taste.deep)),
    line('M-20 12C-12 4 2 2 12 4', '#ffffff80', 6),
  ].join('')
  // Drawn after the buns to hide their lower parts: the front bun reaches y = 312, while the
  // basket begins at 282. The same outline clips the woven lines.
  const basket = 'M52 282H348V326C348 342 338 350 322 350H78C62 350 52 342 52 326z'
  // The two inner uprights start 8 lower, at 312 instead of 304, because the woven line sags
  // towards the middle.
  return [
    oval(200, 284, 148, 34, '#b98746') + oval(200, 282, 136, 27, '#f1dcae'),
    at(134, 234, one, 0.92) + at(258, 236, one, 0.9) + at(200, 254, open, 1),
    path(basket, fade('right', '#c9965a', '#ecc488', '#d9a968', '#b5803f')),
    within(basket, line('M52 298C120 322 280 322 348 298M52 330C120 352 280 352 348 330', '#a87436', 5)),
    [104, 168, 232, 296].map(x => line(`M${x} ${304 + (x > 150 && x < 250 ? 8 : 0)}V340`, '#a8743680', 5)).join(''),
  ].join('')
}

/**
 * The taste colours only the custard, whose brown spots are fixed, and the small sign at the edge
 * of the plate.
 */
function tart(taste: Taste): string {
  // The ribs lean inwards because each lower end is at 0.78 of its upper x, so 53 goes to about
  // 41, like the narrowing case. The wavy rim follows and covers their upper ends.
  const one = [
    path('M-76-8H76L56 44C54 52 48 55 40 55H-40C-48 55-54 52-56 44z', fade('right', CRUST[2], CRUST[0], CRUST[1], CRUST[2])),
    [-52, -31, -10, 11, 32, 53].map(x => line(`M${x} 4 ${x * 0.78} 50`, '#a8642a90', 4)).join(''),
    path(
      'M-82-8C-84-20-70-16-64-26-54-24-48-34-34-32-22-38-12-36 0-38 14-36 24-38 36-32 50-34 54-24 64-26 72-16 84-20 82-8 84 4 70 2 64 12 50 12 44 20 30 18 16 24 8 20-2 22-14 20-24 22-34 16-48 18-54 8-66 10-72 2-84 4-82-8z',
      fade('down', '#f7cd84', CRUST[1]),
    ),
    oval(0, -8, 64, 20, fade('out', lighter(taste.deep, 0.35), lighter(taste.deep, 0.1), darker(taste.deep, 0.08))),
    oval(-22, -10, 13, 4, '#8a4a1c70') + oval(16, -2, 17, 5, '#8a4a1c80') + oval(28, -15, 9, 3, '#8a4a1c60'),
    line('M-46-14C-36-20-24-22-12-22', '#ffffff90', 4),
  ].join('')
  // The two small tarts stand behind, so the large one must come after them. The sign is last and
  // lies in front at the right.
  return [plate, at(118, 214, one, 1.12, -3), at(286, 212, one, 1.08, 3), at(200, 258, one, 1.46), at(338, 318, taste.sign(), 0.7)].join('')
}

/**
 * The caramel is the deep colour made darker, with the flat top drawn over its upper edge. Cream
 * and sign come last because they sit on that top.
 */
function pudding(taste: Taste): string {
  // Narrow above and wide below; the caramel repeats its upper curve from 126 to 274, so a change
  // here has to be made there too.
  const body = 'M126 188C140 172 260 172 274 188L304 306C306 322 290 330 200 330S94 322 96 306z'
  return [
    plate,
    path(body, fade('right', taste.deep, lighter(taste.colour, 0.25), taste.colour, darker(taste.colour, 0.12))),
    path(
      'M126 188C140 172 260 172 274 188L280 212C284 230 268 240 264 222 256 208 246 226 242 246 236 262 222 254 220 236 216 218 200 222 196 236 190 250 176 242 174 230 168 216 156 222 152 240 144 254 130 244 124 226L118 214z',
      fade('down', darker(taste.deep, 0.12), darker(taste.deep, 0.3)),
    ),
    oval(200, 188, 74, 14, darker(taste.deep, 0.04)) + line('M148 186C164 178 190 178 206 178', '#ffffff90', 5),
    line('M118 256 110 302', '#ffffffa0', 8),
    path('M160 182C154 158 176 156 182 148 190 130 212 136 216 150 232 152 242 164 238 182 220 192 178 192 160 182z', fade('down', '#ffffff', '#f1e6d4')),
    at(200, 134, taste.sign(), 0.85),
  ].join('')
}

/** A bowl of milk pudding or porridge. */
function bowl(taste: Taste): string {
  // Stands on its own foot at y = 350, so there is no plate. The white rim lies under the slightly
  // smaller filling, and the spoon comes last because it leans over the rim.
  return [
    path('M64 200H336C336 288 280 336 250 340V350H150V340C120 336 64 288 64 200z', fade('right', '#dfe8ee', '#ffffff', '#ffffff', '#d3dfe8')),
    line('M78 240C130 274 270 274 322 240', '#5b8fb5', 6) + line('M88 258C140 288 260 288 312 258', '#5b8fb5', 2.5),
    oval(200, 200, 137, 46, '#ffffff') + oval(200, 202, 126, 39, fade('out', '#ffffff', lighter(taste.colour, 0.35), taste.colour)),
    line('M96 206C130 232 200 240 252 230M110 194C120 184 140 176 158 172M282 222C296 216 306 208 308 200', darker(taste.colour, 0.1), 2.5),
    strewn(11, [142, 184, 108, 24], (x, y, i) =>
      oval(x, y, 8, 5.5, fade('out', lighter(taste.deep, 0.3), taste.deep), `transform="rotate(${i * 40} ${x} ${y})"`)),
    at(204, 178, taste.sign(), 1.05),
    line('M300 176 372 96', '#ffffff', 13) + line('M302 176 372 98', '#dfe8ee', 5),
  ].join('')
}

function croissant(taste: Taste): string {
  // segments along a curve, thickest in the middle; drawn from the tips inwards, so that inner ones overlap outer ones
  const layers = [1, 0.78, 0.52, 0.26].flatMap(far => [-far, far]).concat(0).map(along => {
    // Half the height of a segment: 84 in the middle, about 64 at 0.52 and 30 at the tips. The
    // absolute value is needed because a negative number to the power 1.5 is NaN.
    const thick = 84 - 54 * Math.abs(along) ** 1.5
    // Places the segments on a parabola with its ends down. At 0.52 the centre is 271, 243 with a
    // turn of 29 degrees; at -0.52 it is 129, 243 and -29. The middle one stays at 200, 226,
    // upright, and is drawn last.
    return at(
      Math.round(200 + 136 * along),
      Math.round(226 + 62 * along ** 2),
      [
        oval(0, 3, 40 - 10 * Math.abs(along), thick, darker(CRUST[2], 0.25)),
        oval(0, 0, 38 - 10 * Math.abs(along), thick - 3, fade('down', '#ffd58c', '#eba650', CRUST[1], CRUST[2])),
        line(`M-12 ${-thick * 0.62}C-8 ${-thick * 0.78} 4 ${-thick * 0.8} 12 ${-thick * 0.66}`, '#fff0cc', 6),
        [-16, 0, 16]
          .map(fold => line(`M${fold} ${-thick * 0.4}C${fold * 1.3} 0 ${fold * 1.2} ${thick * 0.3} ${fold * 0.7} ${thick * 0.66}`, '#a35f2255', 3))
          .join(''),
      ].join(''),
      1,
      Math.round(56 * along),
    )
  }).join('')
  // Crumbs and sign follow the segments, since they lie on the front of the plate. The dough
  // ignores the taste, which shows only in the sign.
  return [plate, layers, strewn(7, [110, 322, 180, 16], (x, y) => oval(x, y, 4, 2, CRUST[1])), at(214, 322, taste.sign(), 0.8)].join('')
}

/**
 * The taste colours the sponge and the swirl, and a half-size sign sits in the cream of each
 * slice.
 */
function roll(taste: Taste): string {
  // The box is the length of the roll behind the cut face. It reaches 94 to the right while the
  // face ends at 64, so a strip of 30 stays visible and gives depth.
  const slice = (x: number, y: number, size: number) => at(x, y, [
    box(-62, -74, 156, 148, 70, fade('down', darker(taste.colour, 0.08), darker(taste.deep, 0.05))),
    oval(0, 0, 64, 74, lighter(taste.colour, 0.1)),
    oval(0, 0, 52, 61, '#fffdf7'),
    line('M34-18C26-50-24-52-34-14-42 26 0 50 22 26 40 4 14-22-4-10', darker(taste.colour, 0.03), 13),
    at(4, 8, taste.sign(), 0.5),
  ].join(''), size)
  // The right slice comes first, so the left one, which stands lower, overlaps it.
  return [plate, slice(216, 236, 1.05), slice(118, 262, 0.92), at(300, 316, taste.sign(), 0.8)].join('')
}

/** A toasted muffin with egg, cheese and the named ingredient. */
function muffin(taste: Taste): string {
  // Stacked from the bottom up, so each layer covers the top edge of the one below. Only the flat
  // filling uses the taste, through its deep colour, and no sign is drawn: two tastes with equal
  // deep colours give the same muffin.
  return [
    plate,
    path('M86 284H314C318 316 296 330 272 330H128C104 330 82 316 86 284z', fade('down', CRUST[0], CRUST[2])),
    path(
      'M72 268C96 256 110 280 134 268 156 258 176 282 200 268 224 258 244 282 266 268 290 256 306 280 328 266 334 290 300 296 200 296S66 292 72 268z',
      '#8cc152',
    ),
    box(84, 250, 232, 24, 12, fade('down', lighter(taste.deep, 0.15), darker(taste.deep, 0.2))),
    path('M76 238H324L296 256 276 286 252 252 130 256 112 274z', '#ffc93c'),
    path('M80 232C100 216 300 216 320 232 328 250 300 246 280 248 240 244 160 252 120 246 96 250 74 248 80 232z', '#ffffff'),
    path('M82 226C74 150 130 118 200 118S326 150 318 226C314 236 86 236 82 226z', fade('out', '#fbd28c', CRUST[0], CRUST[1])),
    strewn(22, [124, 136, 150, 52], (x, y, i) => oval(x, y, 5, 2.8, '#fff3d6', `transform="rotate(${i * 37} ${x} ${y})"`)),
  ].join('')
}

/**
 * The grid is two sets of eight slanted lines, 52 apart, one leaning left and one right. They run
 * far past the edge, up to x = 424, so they need the clip.
 */
function waffle(taste: Taste): string {
  // Also drawn 10 lower in the darkest crust colour, which leaves a rim below as thickness.
  const round = 'M64 254C64 206 124 176 200 176S336 206 336 254 276 326 200 326 64 302 64 254z'
  return [
    plate,
    at(0, 10, path(round, CRUST[2])),
    path(round, fade('down', '#f8cd84', CRUST[1])),
    within(
      round,
      line([0, 1, 2, 3, 4, 5, 6, 7].map(i => `M${20 + i * 52} 170 ${-60 + i * 52} 330M${i * 52 - 20} 170 ${60 + i * 52} 330`).join(''), '#b96f2890', 7),
    ),
    path('M132 222C130 190 160 190 170 172 186 146 226 152 232 178 256 180 274 200 264 224 236 242 160 242 132 222z', fade('down', '#ffffff', '#f3e8d6')),
    line('M140 222C170 204 190 232 216 212S252 214 262 206', taste.deep, 9),
    at(200, 160, taste.sign(), 1.1),
    at(106, 266, taste.sign(), 0.6, -20) + at(298, 270, taste.sign(), 0.6, 24),
  ].join('')
}

/**
 * Dough and edge come from the taste, and so do some of the chunks.
 */
function cookie(taste: Taste): string {
  // The chunks lie in the same places on each cookie, so the seed varies which ones are coloured.
  // With seed 0 these are numbers 0, 3, 6 and 9, with seed 1 numbers 2, 5 and 8.
  const one = (seed: number) =>
    oval(0, 4, 70, 68, CRUST[2])
    + oval(0, 0, 70, 66, fade('out', lighter(taste.colour, 0.1), darker(taste.colour, 0.14), darker(taste.deep, 0.05)))
    + strewn(11, [-46, -42, 88, 84], (x, y, i) =>
      box(x - 7, y - 6, 14, 12, 4, (i + seed) % 3 ? '#5a3322' : darker(taste.deep, 0.1), `transform="rotate(${i * 33} ${x} ${y})"`))
  // The third cookie is lower and in front, so it comes last.
  return [plate, at(252, 212, one(1), 0.92), at(134, 226, one(0), 0.96), at(204, 264, one(2), 1)].join('')
}

/** A slice of cake, with its point to the left. */
function cake(taste: Taste): string {
  // The cut side, which also clips the cream layers and the dripping icing; their paths start left
  // of it and end to its right, so that no gap shows at the edges.
  const side = 'M62 204C140 216 250 220 322 206V304C322 312 318 316 310 317 230 324 140 322 74 314 66 313 62 309 62 302z'
  // The top face follows the side and covers its upper edge, where the icing begins. Cream and
  // signs then stand on the top face.
  return [
    plate,
    path(side, fade('down', '#fbe0a6', '#f0c279')),
    within(
      side,
      path('M56 236C140 248 250 252 330 238V262C250 276 140 272 56 260z', '#fffdf7')
      + path('M56 244C140 256 250 260 330 246V254C250 268 140 264 56 252z', lighter(taste.deep, 0.1)),
      path('M56 290C140 302 250 306 330 292V300C250 314 140 310 56 298z', '#fffdf7'),
      strewn(22, [70, 222, 240, 90], (x, y) => oval(x, y, 3, 2, '#d9a05a80')),
      path(
        'M56 196H330V214C322 234 306 232 300 222 292 212 284 222 278 236 270 250 254 246 250 232 244 218 230 220 224 230 214 248 198 244 192 230 186 218 174 220 168 228 158 240 146 236 140 226 134 216 122 218 116 224 106 236 92 230 88 220 82 212 66 214 56 214z',
        fade('down', '#fffdf8', lighter(taste.colour, 0.45)),
      ),
    ),
    path('M62 204 236 140C290 138 326 168 322 206 250 220 140 216 62 204z', fade('right', '#fffdf8', lighter(taste.colour, 0.55)))
    + line('M104 196 232 150', '#ffffff', 6),
    path('M214 182C206 164 226 160 234 152 246 140 268 146 270 160 290 164 296 178 286 188 264 198 230 196 214 182z', fade('down', '#ffffff', '#f1e6d4')),
    at(250, 140, taste.sign(), 1.1) + at(152, 186, taste.sign(), 0.42),
  ].join('')
}

/**
 * The cakes themselves never change; syrup and sign carry the taste, and the butter lies on the
 * syrup.
 */
function pancake(taste: Taste): string {
  // The y is the upper edge of a cake, and the shift moves it sideways so that the stack looks
  // uneven.
  const one = (y: number, shift: number) => at(shift, y, box(82, 0, 236, 30, 15, fade('down', '#f9d48c', CRUST[2])) + box(90, 9, 220, 9, 5, '#fdeaba'))
  // Goes from the bottom up in steps of 26 while a cake is 30 high, so each overlaps the one below
  // by 4. The lowest ends at 294 + 30 = 324, on the plate.
  return [
    plate,
    one(294, 0) + one(268, 5) + one(242, -5) + one(216, 3),
    oval(202, 214, 119, 27, CRUST[1]) + oval(202, 211, 108, 22, fade('out', '#f7c877', CRUST[1])),
    path(
      'M112 210C120 192 160 188 204 188S290 194 296 212C300 226 292 232 290 246 288 262 274 262 272 248 270 236 258 232 250 240 244 248 248 276 236 278 224 278 228 250 220 240 210 232 190 232 182 240 174 250 180 296 166 296 152 296 158 248 150 236 142 226 110 226 112 210z',
      fade('down', lighter(taste.deep, 0.3), taste.deep),
    ),
    line('M136 206C150 200 170 197 190 196M166 250V282', '#ffffffa0', 5),
    at(166, 190, path('M-26-4 2-16 28-4 0 8z', '#fff6c9') + path('M-26-4 0 8V20L-26 8z', '#ffe28a') + path('M28-4 0 8V20L28 8z', '#f7cd5a')),
    at(230, 172, taste.sign(), 1.15),
  ].join('')
}

/** Food without preparation: eggs, corn, fruit. */
const served = (taste: Taste) => [plate, at(124, 260, taste.sign(), 2.1, -8), at(276, 258, taste.sign(), 2.1, 10), at(200, 286, taste.sign(), 2.3)].join('')

/** The chain's box for cakes and large orders. */
const parcel = (taste: Taste) => [
  path('M84 190H316V334C316 344 310 350 300 350H100C90 350 84 344 84 334z', fade('down', '#fffdf8', '#efe4d2')),
  path('M84 190 116 146H284L316 190z', '#f6ecdb') + path('M156 146C156 104 244 104 244 146H228C228 126 172 126 172 146z', '#e8d8bd'),
  path('M84 296H316V318H84z', taste.deep),
  at(200, 244, badge(), 0.82),
].join('')

/**
 * The keys are the kinds that callers can ask for. "plate" maps to served, since the constant
 * plate is only the empty dish. The table must stay below served and parcel: unlike the functions,
 * these constants don't exist before their lines have run.
 */
export const foods: Record<string, (taste: Taste) => string> = {
  toast,
  sandwich,
  bun,
  tart,
  pudding,
  bowl,
  croissant,
  roll,
  muffin,
  waffle,
  cookie,
  cake,
  pancake,
  parcel,
  plate: served,
}

/**
 * The kind must be a key of the table, as any other name makes the call throw. The shadow comes
 * first, to lie under everything, and reaches from x = 24 to 376, a little past the plate.
 */
export const food = (kind: string, taste: Taste): string => shadow(200, 350, 176) + foods[kind]!(taste)
