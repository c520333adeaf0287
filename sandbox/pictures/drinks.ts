/*
 * Draws one drink with its ingredients beside it, as a fragment of SVG. The exported function puts
 * down a shadow, lets the vessel's own function draw the drink, and adds the ingredients last.
 * Vessels share one method: an outline is filled, the contents are clipped to it, and a sheen or
 * highlights go on top. Fades are only references by id, so the result must pass through picture,
 * which adds their definitions.
 */
import type { Taste } from './garnish'
import { at, badge, box, darker, fade, lighter, line, oval, path, shadow, strewn, within } from './drawing'

/** Drinks, standing on y = 350 around x = 200. */

export interface Drink {
  /**
   * Picks the drawing function; "smoothie" is the cup with a dome instead of a flat lid.
   */
  vessel: 'bottle' | 'cup' | 'smoothie' | 'yoghurt' | 'mug' | 'paper'
  /**
   * Its colour and deep must be "#rrggbb" without alpha, because mix reads three pairs of digits
   * and some lines append an alpha pair, as in "b0". Its sign is drawn around its own origin and
   * placed with at.
   */
  taste: Taste
  /** a second ingredient, in layers with the first */
  second?: Taste
  /**
   * The cup reads "foam" and the names in the table below, the yoghurt only "oats"; the other
   * vessels ignore the list. Unknown names draw nothing.
   */
  toppings: string[]
}

/**
 * Goes over the contents as the last clipped layer: dark at both edges and brightest at 40% of the
 * width, so a flat shape looks round. Its middle must stay transparent, or it would hide the
 * drink.
 */
const GLASS = fade('right', '#5a463226', '#ffffff00', '#ffffff55', '#ffffff00', '#ffffff00', '#5a463230')

/** Things at the bottom of a cup or floating on top. */
const toppings: Record<string, (y: number) => string> = {
  // The cup passes y = 342, so the centres lie from 298 to 348. The first pearl lands at 200, 323
  // and the second at 175, 301.
  pearl: y => strewn(26, [150, y - 44, 100, 50], (x, top) => oval(x, top, 9, 9, fade('out', '#8a5a3c', '#2e1a12', '#1e110c'))),
  // Steps of 41 degrees keep neighbours from lying parallel; each bean turns around its own
  // centre.
  beans: y =>
    strewn(30, [148, y - 36, 104, 44], (x, top, i) => oval(x, top, 8.5, 6, fade('out', '#c06a5c', '#7a2c28'), `transform="rotate(${i * 41} ${x} ${top})"`)),
  oats: y => strewn(34, [148, y - 36, 104, 44], (x, top, i) => oval(x, top, 7, 4, i % 2 ? '#d9b070' : '#efd9a6', `transform="rotate(${i * 41} ${x} ${top})"`)),
  taroballs: y =>
    strewn(16, [150, y - 40, 100, 44], (x, top, i) => oval(x, top, 11, 9, fade('out', ...(i % 2 ? ['#e2cdec', '#a67fbe'] : ['#ffd9a0', '#ec9a3a'])))),
}

/**
 * Drawn once on loading and shared by all cups. The pieces start at y = 150, the surface of the
 * drink, and the clip of the cup trims what sticks out.
 */
const ice = strewn(7, [142, 150, 100, 46], (x, y, i) =>
  box(x, y, 30, 27, 6, '#ffffff66', `stroke="#ffffffaa" stroke-width="2" transform="rotate(${i * 37 - 20} ${x + 15} ${y + 13})"`))

/** Syrup that runs down the inside of the glass. */
function syrup(colour: string, top: number): string {
  // An S-shaped streak that sways 9 to either side and ends 3 to the right. With top 140, the run
  // of length 124 ends at y = 264.
  const run = (x: number, length: number, width: number) =>
    line(`M${x} ${top}C${x + 9} ${top + length * 0.3} ${x - 9} ${top + length * 0.6} ${x + 3} ${top + length}`, `${colour}b0`, width)
  return run(143, 96, 15) + run(166, 52, 11) + run(192, 124, 13) + run(220, 66, 12) + run(246, 106, 15)
}

/**
 * Serves as body, clip and sheen, so the three edges always match.
 */
const cupShape = 'M130 128H270L254 334C253 344 246 350 236 350H164C154 350 147 344 146 334z'

/**
 * The straw comes first so that cup and lid cover its lower end. A dome replaces ice and flat lid
 * with syrup and cream.
 */
function cup({ taste, second, toppings: names }: Drink, dome = false): string {
  // The second ingredient fills the lower part: the fade has stops at 0, 0.33, 0.67 and 1, and the
  // last two take its colours. Without one, the drink only changes towards its own deep colour.
  const under = second ?? taste
  // Foam has no entry in the toppings table; it changes the top of the fade, adds a wavy layer and
  // whitens the surface.
  const floats = names.includes('foam')
  return [
    line(dome ? 'M214 130 224 40' : 'M212 128 226 36 258 28', fade('right', '#ffffff', '#ffffff', '#f0e6d6'), 11)
    + line(dome ? 'M214 130 224 40' : 'M212 128 226 36 258 28', darker(taste.deep, 0.1), 7),
    path(cupShape, '#ffffffb0'),
    within(
      cupShape,
      path(
        'M120 150H280V360H120z',
        fade('down', floats ? '#fffaf0' : taste.colour, taste.colour, second ? under.colour : taste.colour, second ? under.deep : lighter(taste.deep, 0.35)),
      ),
      dome || second ? '' : ice,
      dome ? syrup(taste.deep, 140) : '',
      floats ? path('M120 146H280V186C262 200 248 182 228 192 206 204 196 184 174 192 154 200 142 186 120 192z', fade('down', '#fffdf8', '#fff3d8')) : '',
      names.map(name => toppings[name]?.(342) ?? '').join(''),
      oval(200, 150, 71, 8, floats ? '#fffefb' : lighter(taste.colour, 0.35)),
      path(cupShape, GLASS),
    ),
    line('M150 166 160 318', '#ffffffa0', 7),
    at(200, 252, badge(), 0.56),
    dome
      ? path('M132 124C134 66 170 56 200 56S266 66 268 124z', '#ffffff70', 'stroke="#ffffffc0" stroke-width="2"')
      + within(
        'M132 124C134 66 170 56 200 56S266 66 268 124z',
        path('M140 128C134 108 152 96 164 100 164 82 186 72 198 80 212 68 236 82 234 98 252 96 266 110 260 128z', fade('down', '#ffffff', '#f6ead6')),
        line('M156 112C176 100 184 118 204 106S232 112 246 108M178 92C194 84 206 98 224 90', `${taste.deep}cc`, 6),
      )
      + line('M148 108C152 86 162 74 176 68', '#ffffffd0', 5)
      : '',
    box(122, 117, 156, 17, 8, fade('down', '#ffffff', '#ede5d8')),
    dome ? '' : box(132, 107, 136, 13, 6, fade('down', '#ffffff', '#f3ece0')),
  ].join('')
}

const bottleShape = 'M172 98H228V128C228 150 262 160 262 200V328C262 342 254 350 240 350H160C146 350 138 342 138 328V200C138 160 172 150 172 128z'

/**
 * The liquid starts at y = 130, below the cap that ends at 102, so the neck keeps some air. The
 * white label is clipped too and follows the sides.
 */
function bottle({ taste, second }: Drink): string {
  const label = taste.deep
  return [
    path(bottleShape, '#ffffffc0'),
    within(
      bottleShape,
      path(
        'M130 130H270V352H130z',
        fade('down', lighter(taste.colour, 0.2), taste.colour, second?.colour ?? taste.colour, second?.deep ?? darker(taste.colour, 0.06)),
      ),
      oval(200, 131, 28, 5, '#ffffff'),
      path('M130 222H270V308H130z', '#ffffff'),
      path('M130 296H270V308H130z', label),
      at(200, 258, badge(), 0.6),
      path(bottleShape, GLASS),
    ),
    line('M152 206V320', '#ffffffb0', 7),
    path(
      'M168 76C168 70 172 66 178 66H222C228 66 232 70 232 76V102H168z',
      fade('right', darker(label, 0.08), lighter(label, 0.25), label, darker(label, 0.15)),
    ),
    [178, 189, 200, 211, 222].map(x => line(`M${x} 74V98`, '#ffffff40', 2)).join(''),
    box(165, 97, 70, 8, 4, darker(label, 0.12)),
  ].join('')
}

const potShape = 'M112 186H288L268 330C266 343 258 350 246 350H154C142 350 134 343 132 330z'

/**
 * The tilted stick comes first so that the pot hides its lower end. Oats raise the flakes on top
 * from 9 to 26; a second ingredient shows only beside the pot.
 */
function yoghurt({ taste, toppings: names }: Drink): string {
  return [
    at(268, 172, box(-9, -110, 18, 130, 9, fade('right', '#e8c48c', '#d3a564')), 1, 24),
    path(potShape, '#ffffffb0'),
    within(
      potShape,
      path('M100 190H300V352H100z', '#fffdf8'),
      path('M100 262C130 246 160 276 200 260S270 250 300 266V352H100z', fade('down', lighter(taste.deep, 0.3), taste.deep)),
      path('M100 304C136 292 166 316 206 304S276 298 300 306V352H100z', '#fffaf0'),
      path(potShape, GLASS),
    ),
    line('M134 212 148 322', '#ffffffb0', 7),
    oval(200, 186, 92, 22, '#ffffff'),
    oval(200, 186, 84, 17, fade('down', '#fffdf8', lighter(taste.colour, 0.2))),
    line('M140 188C166 176 180 196 204 186S246 180 262 188', `${taste.deep}90`, 8),
    strewn(names.includes('oats') ? 26 : 9, [146, 176, 108, 16], (x, y, i) =>
      oval(x, y, 6, 3.6, i % 2 ? '#cf9c55' : '#e9c98c', `transform="rotate(${i * 50} ${x} ${y})"`)),
    at(176, 162, taste.sign(), 0.95, -8),
    at(200, 232, badge(), 0.4),
  ].join('')
}

/**
 * The handle is drawn before the body, which covers its joints. A second ingredient only changes
 * the colour of the liquid.
 */
function mug({ taste, second }: Drink): string {
  const heart = '#fffaf0'
  return [
    oval(200, 336, 142, 27, fade('down', '#ffffff', '#e6dccd')) + oval(200, 331, 112, 18, '#efe6d9'),
    line('M286 214C336 204 338 286 268 286', '#ffffff', 20) + line('M288 222C322 216 322 276 270 278', '#e6dccd', 3),
    path('M98 186H302C302 268 268 338 224 338H176C132 338 98 268 98 186z', fade('right', '#eee5d9', '#ffffff', '#ffffff', '#e3d8c9')),
    oval(200, 186, 102, 37, '#fffefc'),
    oval(200, 188, 93, 31, fade('out', lighter(taste.deep, 0.3), darker(second?.deep ?? taste.deep, 0.05))),
    path('M200 212C164 200 148 190 154 178 160 168 186 168 200 178 214 168 240 168 246 178 252 190 236 200 200 212z', heart),
    line('M200 204C180 196 170 190 172 183 178 177 190 179 200 186 210 179 222 177 228 183 230 190 220 196 200 204z', `${taste.deep}88`, 3),
    at(200, 276, badge(), 0.5),
    [166, 200, 234].map((x, i) => line(`M${x} ${132 - (i % 2) * 12}C${x - 14} 112 ${x + 14} 96 ${x} ${72 - (i % 2) * 12}`, '#ffffffb0', 8)).join(''),
  ].join('')
}

const paperShape = 'M134 116H266L250 336C249 345 243 350 234 350H166C157 350 151 345 150 336z'

/**
 * The cup is opaque, so only the band shows the taste; a second ingredient appears just beside it.
 */
function paper({ taste }: Drink): string {
  return [
    path(paperShape, fade('right', '#ece2d3', '#ffffff', '#fffdfa', '#e2d6c5')),
    within(paperShape, path('M120 188H280V296H120z', fade('right', darker(taste.deep, 0.14), lighter(taste.deep, 0.12), taste.deep, darker(taste.deep, 0.18)))),
    at(200, 242, badge(), 0.72),
    path('M126 118 134 88H266L274 118z', fade('right', '#f0e8dc', '#ffffff', '#ffffff', '#e6dccd')),
    box(120, 112, 160, 14, 7, fade('down', '#ffffff', '#e9dfd1')) + box(142, 78, 116, 13, 6, fade('down', '#ffffff', '#efe6d9')),
    [176, 212].map(x => line(`M${x} 62C${x - 12} 48 ${x + 12} 36 ${x} 20`, '#ffffffc0', 8)).join(''),
  ].join('')
}

/**
 * The key type makes the compiler demand an entry for each new vessel.
 */
const vessels: Record<Drink['vessel'], (drink: Drink) => string> = { bottle, cup, yoghurt, mug, paper, smoothie: drink => cup(drink, true) }

export function drink(it: Drink): string {
  // The saucer reaches 142 to each side, so these two need a shadow of 150; the others are at most
  // 78 wide from the centre at the rim.
  const wide = it.vessel === 'yoghurt' || it.vessel === 'mug'
  return [
    shadow(200, 349, wide ? 150 : 112),
    vessels[it.vessel](it),
    // the ingredients beside it
    shadow(308, 346, 52) + at(304, 312, it.taste.sign(), 1.25),
    it.second ? shadow(94, 346, 46) + at(96, 318, it.second.sign(), 1.05) : shadow(98, 348, 30) + at(100, 328, it.taste.sign(), 0.7, -20),
  ].join('')
}
