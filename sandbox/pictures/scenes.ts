/*
 * Builds pictures as SVG text out of the shapes from the drawing module, painting from back to
 * front. What varies between stores, faces and cards comes from the name, as a hash or a place in
 * a list of colours, and not from stored data. Signs and things are looked up and give undefined
 * for an unknown name, whereas stores, faces, levels and cards fall back on a default look. Larger
 * drawings reuse smaller ones, such as the coin, the tree or the gifts, by moving and scaling
 * them.
 */
import type { IconName } from '../../src/styles/icons'
import { icons } from '../../src/styles/icons'
import { at, badge, box, darker, fade, FONT, hash, lark, lighter, line, mix, oval, path, picture, shadow, strewn, within } from './drawing'
import { tastes } from './garnish'
import { gift } from './gifts'
import { goodsAlone } from './goods'

/** Places, people and signs. */

const hues = ['#ffd24a', '#7fb83f', '#f58a80', '#5fa8c8', '#a67fbe', '#f2932c', '#4fa08a', '#d9506e']
/**
 * A name of digits only is used as a number, so neighbours differ: "3" gives the fourth colour and
 * "8" wraps round to the first. Other text goes through hash, which must give a whole number of
 * zero or more to be a valid index.
 */
const hueOf = (text: string): string => hues[(/^\d+$/.test(text) ? Number(text) : hash(text)) % hues.length]!

/**
 * The tree is drawn around its foot at 0, 0 and then moved to y = 316, so a change of size leaves
 * it standing on the same ground.
 */
const tree = (x: number, size: number, colour = '#7fb46a') => at(x, 316, box(-5, -40, 10, 44, 3, '#8a6a4a') + oval(0, -76, 38, 46, fade('out', lighter(colour, 0.3), colour)) + oval(-24, -52, 24, 24, colour) + oval(26, -54, 24, 26, darker(colour, 0.06)), size)

/** A milk bar by day; each number has a front of its own. */
export function store(name: string): string {
  const hue = hueOf(name)
  // One seed settles the side of the door, the places of the clouds and the heights of the houses
  // behind. An even seed puts the door on the left and the large tree on the right.
  const seed = hash(name)
  const flip = seed % 2 === 0
  // Nine stripes make the awning. They are 31.2 wide at the top, from x = 100 to 380.8, and 32
  // wide at the bottom, starting at 96, so the awning widens downwards. The arc closes each stripe
  // with a round scallop.
  const stripes = Array.from({ length: 9 }, (_, i) => path(`M${100 + i * 31.2} 146H${100 + (i + 1) * 31.2}L${96 + (i + 1) * 32}.2 186A16 15 0 0 1 ${96 + i * 32} 186z`, i % 2 ? '#fffdf6' : hue)).join('')
  // Door and window are drawn from their own top left corner, so that they can change sides. The
  // door is 118 high and is placed at y = 198, which brings its foot to 316, the lower edge of the
  // wall.
  const door = [box(0, 0, 66, 118, 4, darker(hue, 0.3)), box(6, 6, 54, 112, 3, fade('down', '#fff3c9', '#ffdf96')), box(6, 62, 54, 5, 0, darker(hue, 0.3)), oval(52, 76, 3, 3, '#ffffff')].join('')
  const window = [
    box(0, 0, 164, 88, 4, darker(hue, 0.3)),
    box(6, 6, 152, 76, 3, fade('down', '#fff6d8', '#ffe2a0')),
    box(6, 56, 152, 4, 0, '#c99a5c'),
    [22, 46, 70, 94, 118, 142].map((x, i) => box(x - 7, 34, 14, 22, 4, i % 2 ? '#ffffff' : lighter(hue, 0.3)) + box(x - 4, 29, 8, 6, 2, i % 2 ? hue : '#ffffff')).join(''),
    path('M14 6H52L24 82H6V40z', '#ffffff50'),
  ].join('')
  // Later shapes cover earlier ones, so the order is sky, clouds, houses, ground, far tree, store
  // and near tree. The tops of the houses lie between y = 81 and 150: a seed of 10 gives 120, 110,
  // 100, 90 and 150.
  return picture(
    480,
    360,
    path('M0 0H480V360H0z', fade('down', mix('#cfe9f5', hue, 0.12), '#fff8e8')),
    oval(90 + seed % 60, 62, 44, 13, '#ffffffc0') + oval(124 + seed % 60, 52, 32, 15, '#ffffffc0') + oval(380 - seed % 50, 84, 48, 12, '#ffffffa0'),
    [0, 78, 150, 330, 400].map((x, i) => box(x, 150 - (seed * (i + 3)) % 70, 82, 220, 4, mix('#dfe6e4', hue, 0.14))).join(''),
    path('M0 314H480V360H0z', '#e6dccd') + path('M0 314H480V320H0z', '#d6c9b5'),
    tree(flip ? 436 : 44, 1.1),
    shadow(240, 318, 190, 12),
    box(104, 86, 272, 230, 6, fade('down', '#fffdf8', '#f3e9da')),
    box(92, 74, 296, 16, 6, darker(hue, 0.2)),
    box(124, 98, 232, 42, 8, darker(hue, 0.42)),
    `${at(148, 119, badge(), 0.32)}<text x="252" y="126" font-size="20" font-weight="700" fill="#ffffff" text-anchor="middle" ${FONT}>BrenvoLarkmoor</text>`,
    at(flip ? 122 : 292, 198, door) + at(flip ? 200 : 116, 200, window),
    stripes,
    at(flip ? 282 : 198, 304, [-50, 0, 50].map(x => oval(x, 0, 16, 13, '#7fb46a') + oval(x - 6, -6, 5, 5, lighter(hue, 0.2)) + oval(x + 7, -3, 4, 4, '#ffffff') + box(x - 16, 2, 32, 13, 3, '#b9824a')).join('')),
    tree(flip ? 30 : 456, 0.8, '#95bf72'),
  )
}

const HAIR = ['#2f2622', '#4a3226', '#6b4630', '#8a5a3a']
/** A member's face, one of many. Without a number it is the lark. */
export function avatar(name = ''): string {
  // The prefix gives a face another seed than a store with the same number, while the colour below
  // still depends on the bare name.
  const seed = hash(`face${name}`)
  const hue = hueOf(name || '0')
  if (!name) return picture(200, 200, path('M0 0H200V200H0z', '#fff1c4'), at(96, 108, lark('#ffffff'), 1.5))
  // Hair colour, cut and glasses are remainders of one seed by 4, 3 and 5. These share no factor,
  // so the combinations repeat only after 60 seeds. A seed of 15 gives the last colour, the first
  // cut with long hair, and glasses.
  const hair = HAIR[seed % 4]!
  // Long hair uses the same remainder as the first cut below, so the two go together.
  const long = seed % 3 === 0
  // Long hair is painted before the shoulders and the face so that it falls behind them, and the
  // cut comes after the face so that it lies on the forehead. Glasses go under the eyes.
  return picture(
    200,
    200,
    path('M0 0H200V200H0z', lighter(hue, 0.6)),
    long ? path('M48 92C48 44 74 26 100 26S152 44 152 92V164H48z', hair) : '',
    path('M34 200C36 164 66 152 100 152S164 164 166 200z', hue) + path('M84 130H116V154C110 166 90 166 84 154z', '#f2c6a0'),
    oval(100, 96, 42, 46, '#ffdcbc') + oval(58, 100, 7, 10, '#f7cfa9') + oval(142, 100, 7, 10, '#f7cfa9'),
    [
      'M54 92C50 48 76 34 102 34S150 50 146 92C138 78 132 70 124 62 104 72 74 72 62 74 58 80 56 86 54 92z',
      'M54 94C46 50 74 30 102 32S154 52 146 94C142 80 136 72 130 68 116 76 92 60 78 62 64 66 58 80 54 94z',
      'M54 96C50 54 70 34 100 34S150 54 146 96C142 84 140 78 138 74H62C60 80 58 84 54 96z',
    ].map((d, i) => i === seed % 3 ? path(d, hair) : '').join(''),
    seed % 5 === 0 ? oval(82, 100, 13, 13, 'none', 'stroke="#4a3a32" stroke-width="3"') + oval(118, 100, 13, 13, 'none', 'stroke="#4a3a32" stroke-width="3"') + line('M95 100H105', '#4a3a32', 3) : '',
    oval(82, 100, 4, 5, '#2c2420') + oval(118, 100, 4, 5, '#2c2420') + oval(72, 114, 8, 5, '#ff9f8f60') + oval(128, 114, 8, 5, '#ff9f8f60') + line('M90 118Q100 127 110 118', '#b8664e', 3.5),
  )
}

/** A round sign with one of the app's own icons, for rows of links. */
export function sign(name: string): string | undefined {
  // An alias is tried before the icons themselves, so "recharge" gives the same picture as
  // "wallet", colour included.
  const alias: Record<string, IconName> = { recharge: 'wallet', invite: 'gift' }
  const icon = alias[name] ?? (name in icons ? name as IconName : undefined)
  if (!icon) return undefined
  // The colour follows the place of the icon in the list, so neighbours differ and colours repeat
  // after eight. An icon inserted in the middle shifts the colours of those behind it.
  const hue = hueOf(String(Object.keys(icons).indexOf(icon)))
  // At a scale of 3 a path on a grid of 24 takes up 72, which leaves 24 free on each side of the
  // 120. The stroke grows too, from 1.6 to 4.8.
  return picture(
    120,
    120,
    oval(60, 60, 60, 60, fade('down', lighter(hue, 0.74), lighter(hue, 0.5))),
    at(24, 24, `<path d="${icons[icon]}" fill="#ffffff" stroke="${darker(hue, 0.45)}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"/>`, 3),
  )
}

/**
 * This is plain markup, joined once when the module loads and placed by its entry in things. The
 * wheels come before the body, which covers their upper parts.
 */
const scooter = [
  shadow(200, 350, 150),
  [104, 300].map(x => oval(x, 316, 34, 34, '#3a302b') + oval(x, 316, 18, 18, '#d9d2c8') + oval(x, 316, 6, 6, '#3a302b')).join(''),
  path('M74 292C76 250 110 236 150 238H196C206 262 214 282 234 284 258 280 268 236 262 196L250 150H274L306 282C280 284 262 318 238 322H150C148 290 110 276 74 292z', fade('down', '#ffd95f', '#f5b81f')),
  line('M262 152 250 128 222 122', '#3a302b', 11) + oval(280, 172, 13, 15, '#fff6d9', 'stroke="#e0a31a" stroke-width="4"'),
  box(126, 216, 84, 22, 11, '#3a302b'),
  box(46, 110, 124, 112, 12, fade('down', '#ffffff', '#f0e4d0')) + box(46, 110, 124, 22, 10, '#ffd24a') + at(108, 178, badge(), 0.62),
  line('M20 190H-6M24 222H6', '#e0cfae', 9),
].join('')

/**
 * A paper bag with a cup in front of it. The outline of the cup is painted twice: first in its
 * colours, then with a mostly clear fade from side to side, whose darker edges make it look round.
 */
const pickUp = [
  shadow(200, 350, 140),
  line('M136 150C136 76 230 76 230 150', '#c99a5c', 12),
  path('M84 146H282L292 336C292 346 288 350 280 350H86C78 350 74 346 74 336z', fade('down', '#f0cd94', '#dcae6a')) + path('M84 146H282L283 166H83z', '#c9965066'),
  at(184, 252, badge('#ffffff', '#ffc93c'), 1.05),
  at(304, 262, [line('M0-82 10-128', '#e8514a', 8), path('M-44-78H44L34 78C33 85 29 88 24 88H-24C-29 88-33 85-34 78z', fade('down', '#fffaf0', '#ffc2c4')), path('M-44-78H44L34 78C33 85 29 88 24 88H-24C-29 88-33 85-34 78z', fade('right', '#5a463226', '#ffffff00', '#ffffff55', '#ffffff00', '#5a463230')), box(-52, -90, 104, 16, 8, '#ffffff', 'stroke="#e6d9c4" stroke-width="2"'), at(0, 6, badge(), 0.42)].join('')),
].join('')

/**
 * A darker disc 5 lower shows as the thickness of the coin. The coin is drawn around its centre
 * with a radius of 60, so a size of 1.2 gives 72, and the strokes grow with it.
 */
const coin = (x: number, y: number, size: number) => at(x, y, oval(0, 5, 60, 60, '#d9920f') + oval(0, 0, 60, 60, fade('out', '#fff0b0', '#ffd24a', '#f5b81f')) + oval(0, 0, 46, 46, 'none', 'stroke="#e0a31a" stroke-width="4"') + line('M-20-24 0 0 20-24M0 0V28M-18 2H18M-18 15H18', '#b8741a', 8), size)

/**
 * The tile is 360 wide with a margin of 20 in a field of 400. The letter goes into the markup as
 * it is, so it must not be a character with a meaning in XML, such as "<".
 */
const payment = (colour: string, letter: string) => `${box(20, 20, 360, 360, 90, fade('down', lighter(colour, 0.12), colour))
}<text x="200" y="278" font-size="220" font-weight="700" fill="#ffffff" text-anchor="middle" ${FONT}>${letter}</text>`

/** Drawings without a ground, to stand on a card. */
const things: Record<string, () => string> = {
  'entry-delivery': () => at(8, -28, scooter, 1.08),
  'entry-pickup': () => at(-6, 0, pickUp),
  'entry-mall': () => at(-40, 44, gift('hamper', tastes.strawberry!), 0.88) + at(150, 122, gift('carton', tastes.plain!), 0.65),
  'welcome': () => at(-30, -44, gift('plush', tastes.strawberry!), 1.15),
  'birthday-bottle': () => goodsAlone('drink-plain-milk')!,
  'birthday-cake': () => [
    shadow(200, 344, 160),
    oval(200, 328, 160, 22, '#e9dfd0'),
    path('M66 214H334V312C334 334 66 334 66 312z', fade('right', '#ffe1c4', '#fff6e6', '#f5cfa6')) + path('M66 262C110 276 290 276 334 262V276C290 292 110 292 66 276z', '#f58a80'),
    path('M66 214C66 190 334 190 334 214V236C324 256 306 256 298 238 290 262 268 262 260 240 250 268 226 268 216 242 206 262 184 262 176 240 166 266 142 264 134 240 126 258 106 258 98 238 88 254 72 250 66 236z', '#ffffff'),
    oval(200, 210, 134, 20, '#fffaf0'),
    [120, 160, 240, 280].map(x => at(x, 196, tastes.strawberry!.sign(), 0.42)).join(''),
    box(193, 118, 14, 84, 5, '#ffd24a') + line('M194 140l12-8M194 162l12-8M194 184l12-8', '#e8501f', 4),
    path('M200 68C216 90 216 112 200 114 184 112 184 90 200 68z', fade('down', '#ffe28a', '#f2932c')),
  ].join(''),
  'voucher': () => [shadow(200, 340, 150), box(46, 130, 300, 196, 24, fade('right', '#ffe28a', '#ffd24a', '#f5b81f')), path('M46 250C130 210 220 300 346 226V302C346 316 336 326 322 326H70C56 326 46 316 46 302z', '#ffffff50'), at(120, 196, lark(), 0.9), coin(290, 130, 1)].join(''),
  'pay-wechat': () => payment('#22ac38', '微'),
  'pay-alipay': () => payment('#1677d9', '支'),
  'doorstep': () => [
    path('M0 0H400V310H0z', fade('down', '#f6ead8', '#ead7bb')) + path('M0 310H400V400H0z', fade('down', '#cbb79a', '#b9a283')),
    box(84, 24, 232, 290, 8, '#8a5a3a') + box(98, 38, 204, 276, 4, fade('right', '#b87a4c', '#c98d5d', '#a96d42')),
    box(120, 62, 160, 96, 6, '#a0673e') + box(120, 178, 160, 110, 6, '#a0673e') + oval(284, 176, 8, 8, '#ffd24a'),
    path('M66 330H334L364 382H36z', '#6f7f5c') + line('M78 342H322', '#8b9b75', 4, 'stroke-dasharray="12 10"'),
    at(118, 190, gift('crate', tastes.plain!), 0.5),
  ].join(''),
  'coins': () => shadow(200, 340, 140) + coin(140, 250, 1.2) + coin(268, 262, 1.1) + coin(204, 150, 1.25),
}
/**
 * The entries are functions, so a drawing is made only when its name is asked for. Testing for own
 * keys keeps inherited names such as "toString" from being taken for a drawing.
 */
export const thing = (name: string): string | undefined => Object.hasOwn(things, name) ? picture(400, 400, things[name]!()) : undefined

/** A member's level: the lark on a medal that gets richer. */
export function level(name: string): string {
  // Text that is not a number counts as 0 and the rest is held between 0 and 5: "abc" gives 0,
  // "-2" gives 0 and "9" gives 5. The step is also an index into the colours, so whole numbers are
  // expected.
  const step = Math.max(0, Math.min(5, Number(name) || 0))
  const metal = ['#d8cfc4', '#f3a9b4', '#b9c3cf', '#f2b93a', '#5a4638', '#8a6fc0'][step]!
  // The ribbon is painted first so that the medal hangs over its ends. Twelve rays, 30 degrees
  // apart, go once round the disc. The step is also the number of small stars, so level 0 has
  // none.
  return picture(
    200,
    200,
    path('M62 20H96L118 92H88zM138 20H104L82 92H112z', fade('down', lighter(metal, 0.25), metal)),
    at(100, 122, Array.from({ length: 12 }, (_, i) => path('M-15-50 0-70 15-50z', metal, `transform="rotate(${i * 30})"`)).join('') + oval(0, 0, 58, 58, fade('out', lighter(metal, 0.55), metal)) + oval(0, 0, 45, 45, lighter(metal, 0.72)) + at(-2, 4, lark('#ffffff'), 0.7)),
    strewn(step, [50, 170, 100, 16], (x, y) => path(`M${x} ${y - 9}l2.5 6.5 6.5 2.5-6.5 2.5-2.5 6.5-2.5-6.5-6.5-2.5 6.5-2.5z`, '#ffffff')),
  )
}

/** The face of a gift card or a member's card. */
export function card(words: string[]): string {
  const texts: Record<string, string> = { birthday: '生日快乐', thanks: '谢谢你', love: '想你了', morning: '早安', festival: '节日快乐', study: '金榜题名', friend: '老友记', family: '阖家安康', member: '会员储值卡', club: '联谊卡' }
  // Only the first word chooses the greeting, while a taste may stand anywhere among the words.
  // For "birthday" and "strawberry" the card gets the birthday greeting with the colour and sign
  // of strawberry.
  const text = texts[words[0] ?? ''] ?? 'BrenvoLarkmoor'
  const taste = words.map(word => tastes[word]).find(Boolean)
  // Without a taste the words are joined with commas and turned into a colour, so the same words
  // in another order may look different.
  const hue = taste?.deep ?? hueOf(words.join())
  // The outline serves twice, as the ground and as the clip. The pale circles need the clip, since
  // the first one reaches x = 750 on a card 640 wide.
  const edge = 'M0 0H640V400H0z'
  // A text of more than six characters is set at 36 in place of 56 so that it fits. When the main
  // line is already the default name, the small line at the top says what kind of card it is, so
  // the name does not appear twice.
  return picture(
    640,
    400,
    path(edge, fade('right', lighter(hue, 0.22), hue, darker(hue, 0.12))),
    within(edge, oval(540, 90, 210, 210, '#ffffff22'), oval(600, 330, 170, 170, '#ffffff1c'), oval(40, 420, 210, 150, '#ffffff1c'), at(474, 222, taste ? oval(0, 0, 116, 116, '#ffffffe0') + at(0, 0, taste.sign(), 2.6) : lark('#ffffff'), taste ? 1 : 3.1)),
    `${at(74, 74, badge('#ffffff', '#ffc93c'), 0.62)}<text x="118" y="84" font-size="26" font-weight="700" fill="#ffffff" ${FONT}>${text === 'BrenvoLarkmoor' ? '鲜奶礼品卡' : 'BrenvoLarkmoor'}</text>`,
    `<text x="44" y="344" font-size="${text.length > 6 ? 36 : 56}" font-weight="700" fill="#ffffff" ${FONT}>${text}</text>`,
  )
}
