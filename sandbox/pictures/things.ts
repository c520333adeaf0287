/*
 * Draws a few objects in a field of 400 by 400. The bare markup is for other pictures, such as
 * prizes and pages of the bill, which scale and place it themselves; the other form wraps the same
 * markup as a picture of its own.
 */
import { at, box, fade, lark, line, oval, path, picture, shadow } from './drawing'
import { tastes } from './garnish'
import { gift } from './gifts'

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

/** Drawings without a background, for use on cards. */
const things: Record<string, () => string> = {
  voucher: () =>
    [
      shadow(200, 340, 150),
      box(46, 130, 300, 196, 24, fade('right', '#ffe28a', '#ffd24a', '#f5b81f')),
      path('M46 250C130 210 220 300 346 226V302C346 316 336 326 322 326H70C56 326 46 316 46 302z', '#ffffff50'),
      at(120, 196, lark(), 0.9),
      coin(290, 130, 1),
    ].join(''),
  // This one fills the whole field with a wall and a floor that meet at y = 310. The crate comes
  // last so that it stands in front of the door and on the mat.
  doorstep: () =>
    [
      path('M0 0H400V310H0z', fade('down', '#f6ead8', '#ead7bb')) + path('M0 310H400V400H0z', fade('down', '#cbb79a', '#b9a283')),
      box(84, 24, 232, 290, 8, '#8a5a3a') + box(98, 38, 204, 276, 4, fade('right', '#b87a4c', '#c98d5d', '#a96d42')),
      box(120, 62, 160, 96, 6, '#a0673e') + box(120, 178, 160, 110, 6, '#a0673e') + oval(284, 176, 8, 8, '#ffd24a'),
      path('M66 330H334L364 382H36z', '#6f7f5c') + line('M78 342H322', '#8b9b75', 4, 'stroke-dasharray="12 10"'),
      at(118, 190, gift('crate', tastes.plain!), 0.5),
    ].join(''),
  // The upper coin is painted last, so it overlaps the two below.
  coins: () => shadow(200, 340, 140) + coin(140, 250, 1.2) + coin(268, 262, 1.1) + coin(204, 150, 1.25),
}
export const thingAlone = (name: string): string | undefined => Object.hasOwn(things, name) ? things[name]!() : undefined

export function thing(name: string): string | undefined {
  const body = thingAlone(name)
  // An unknown name passes through as undefined and no empty picture is made.
  return body && picture(400, 400, body)
}
