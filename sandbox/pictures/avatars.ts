/*
 * Draws a 200 by 200 portrait whose variable features depend only on the name. Remainders of one
 * hash choose the hair and glasses, and hueOf colours the background and clothes.
 */
import { hash, hueOf, lighter, line, oval, path, picture } from './drawing'

const HAIR = ['#2f2622', '#4a3226', '#6b4630', '#8a5a3a']
/** A member's picture. */
export function avatar(name: string): string {
  const seed = hash(`face${name}`)
  const hue = hueOf(name)
  // The seed must be a whole number of at least 0 to hit an entry. A seed of 10 gives the third
  // colour (10 % 4 = 2), short hair with the second fringe (10 % 3 = 1) and glasses (10 % 5 = 0).
  const hair = HAIR[seed % 4]!
  const long = seed % 3 === 0
  // Shapes are painted in this order, so long hair has to come before the shoulders and face to
  // fall behind them.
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
    ]
      .map((d, i) => (i === seed % 3 ? path(d, hair) : ''))
      .join(''),
    seed % 5 === 0
      ? oval(82, 100, 13, 13, 'none', 'stroke="#4a3a32" stroke-width="3"')
      + oval(118, 100, 13, 13, 'none', 'stroke="#4a3a32" stroke-width="3"')
      + line('M95 100H105', '#4a3a32', 3)
      : '',
    oval(82, 100, 4, 5, '#2c2420')
    + oval(118, 100, 4, 5, '#2c2420')
    + oval(72, 114, 8, 5, '#ff9f8f60')
    + oval(128, 114, 8, 5, '#ff9f8f60')
    + line('M90 118Q100 127 110 118', '#b8664e', 3.5),
  )
}
