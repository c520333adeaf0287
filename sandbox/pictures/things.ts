import { at, badge, box, fade, lark, lighter, line, MIDDLE, oval, path, picture, shadow, words } from './drawing'
import { tastes } from './garnish'
import { gift } from './gifts'
import { goodsAlone } from './goods'

const scooter = [
  shadow(200, 350, 150),
  [104, 300].map(x => oval(x, 316, 34, 34, '#3a302b') + oval(x, 316, 18, 18, '#d9d2c8') + oval(x, 316, 6, 6, '#3a302b')).join(''),
  path(
    'M74 292C76 250 110 236 150 238H196C206 262 214 282 234 284 258 280 268 236 262 196L250 150H274L306 282C280 284 262 318 238 322H150C148 290 110 276 74 292z',
    fade('down', '#ffd95f', '#f5b81f'),
  ),
  line('M262 152 250 128 222 122', '#3a302b', 11) + oval(280, 172, 13, 15, '#fff6d9', 'stroke="#e0a31a" stroke-width="4"'),
  box(126, 216, 84, 22, 11, '#3a302b'),
  box(46, 110, 124, 112, 12, fade('down', '#ffffff', '#f0e4d0')) + box(46, 110, 124, 22, 10, '#ffd24a') + at(108, 178, badge(), 0.62),
  line('M20 190H-6M24 222H6', '#e0cfae', 9),
].join('')

const pickUp = [
  shadow(200, 350, 140),
  line('M136 150C136 76 230 76 230 150', '#c99a5c', 12),
  path('M84 146H282L292 336C292 346 288 350 280 350H86C78 350 74 346 74 336z', fade('down', '#f0cd94', '#dcae6a'))
  + path('M84 146H282L283 166H83z', '#c9965066'),
  at(184, 252, badge('#ffffff', '#ffc93c'), 1.05),
  at(
    304,
    262,
    [
      line('M0-82 10-128', '#e8514a', 8),
      path('M-44-78H44L34 78C33 85 29 88 24 88H-24C-29 88-33 85-34 78z', fade('down', '#fffaf0', '#ffc2c4')),
      path('M-44-78H44L34 78C33 85 29 88 24 88H-24C-29 88-33 85-34 78z', fade('right', '#5a463226', '#ffffff00', '#ffffff55', '#ffffff00', '#5a463230')),
      box(-52, -90, 104, 16, 8, '#ffffff', 'stroke="#e6d9c4" stroke-width="2"'),
      at(0, 6, badge(), 0.42),
    ].join(''),
  ),
].join('')

const coin = (x: number, y: number, size: number) =>
  at(
    x,
    y,
    oval(0, 5, 60, 60, '#d9920f')
    + oval(0, 0, 60, 60, fade('out', '#fff0b0', '#ffd24a', '#f5b81f'))
    + oval(0, 0, 46, 46, 'none', 'stroke="#e0a31a" stroke-width="4"')
    + line('M-20-24 0 0 20-24M0 0V28M-18 2H18M-18 15H18', '#b8741a', 8),
    size,
  )

const payment = (colour: string, letter: string) =>
  box(20, 20, 360, 360, 90, fade('down', lighter(colour, 0.12), colour)) + words(200, 278, 220, '#ffffff', letter, `font-weight="700" ${MIDDLE}`)

/** Drawings without a background, for use on cards. */
const things: Record<string, () => string> = {
  'entry-delivery': () => at(8, -28, scooter, 1.08),
  'entry-pickup': () => at(-6, 0, pickUp),
  'entry-mall': () => at(-40, 44, gift('hamper', tastes.strawberry!), 0.88) + at(150, 122, gift('carton', tastes.plain!), 0.65),
  'welcome': () => at(-30, -44, gift('plush', tastes.strawberry!), 1.15),
  'birthday-bottle': () => goodsAlone('drink-plain-milk')!,
  'birthday-cake': () =>
    [
      shadow(200, 344, 160),
      oval(200, 328, 160, 22, '#e9dfd0'),
      path('M66 214H334V312C334 334 66 334 66 312z', fade('right', '#ffe1c4', '#fff6e6', '#f5cfa6'))
      + path('M66 262C110 276 290 276 334 262V276C290 292 110 292 66 276z', '#f58a80'),
      path(
        'M66 214C66 190 334 190 334 214V236C324 256 306 256 298 238 290 262 268 262 260 240 250 268 226 268 216 242 206 262 184 262 176 240 166 266 142 264 134 240 126 258 106 258 98 238 88 254 72 250 66 236z',
        '#ffffff',
      ),
      oval(200, 210, 134, 20, '#fffaf0'),
      [120, 160, 240, 280].map(x => at(x, 196, tastes.strawberry!.sign(), 0.42)).join(''),
      box(193, 118, 14, 84, 5, '#ffd24a') + line('M194 140l12-8M194 162l12-8M194 184l12-8', '#e8501f', 4),
      path('M200 68C216 90 216 112 200 114 184 112 184 90 200 68z', fade('down', '#ffe28a', '#f2932c')),
    ].join(''),
  'voucher': () =>
    [
      shadow(200, 340, 150),
      box(46, 130, 300, 196, 24, fade('right', '#ffe28a', '#ffd24a', '#f5b81f')),
      path('M46 250C130 210 220 300 346 226V302C346 316 336 326 322 326H70C56 326 46 316 46 302z', '#ffffff50'),
      at(120, 196, lark(), 0.9),
      coin(290, 130, 1),
    ].join(''),
  'pay-wechat': () => payment('#22ac38', '微'),
  'pay-alipay': () => payment('#1677d9', '支'),
  'doorstep': () =>
    [
      path('M0 0H400V310H0z', fade('down', '#f6ead8', '#ead7bb')) + path('M0 310H400V400H0z', fade('down', '#cbb79a', '#b9a283')),
      box(84, 24, 232, 290, 8, '#8a5a3a') + box(98, 38, 204, 276, 4, fade('right', '#b87a4c', '#c98d5d', '#a96d42')),
      box(120, 62, 160, 96, 6, '#a0673e') + box(120, 178, 160, 110, 6, '#a0673e') + oval(284, 176, 8, 8, '#ffd24a'),
      path('M66 330H334L364 382H36z', '#6f7f5c') + line('M78 342H322', '#8b9b75', 4, 'stroke-dasharray="12 10"'),
      at(118, 190, gift('crate', tastes.plain!), 0.5),
    ].join(''),
  'coins': () => shadow(200, 340, 140) + coin(140, 250, 1.2) + coin(268, 262, 1.1) + coin(204, 150, 1.25),
}
export const thingAlone = (name: string): string | undefined => Object.hasOwn(things, name) ? things[name]!() : undefined

export function thing(name: string): string | undefined {
  const body = thingAlone(name)
  return body && picture(400, 400, body)
}
