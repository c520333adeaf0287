import { expect, it } from 'vitest'
import { toFen, yuanText } from './money'

it.each([
  [1250, {}, '12.50'],
  ['5', {}, '0.05'],
  [1250, { short: true }, '12.5'],
  [1200, { short: true }, '12'],
  [128888, { none: '0.0' }, '1288.88'],
  [0, { none: '0.0' }, '0.0'],
  [undefined, { short: true }, '0'],
  [null, {}, '0.00'],
])('%s fen are written as %s says: %s', (fen, form, text) => expect(yuanText(fen, form)).toBe(text))

it.each([['12.5', 1250], [0.29, 29], ['-3', -300], [8.799999999, 880], ['', 0], [null, 0]])('%s yuan are %d fen', (yuan, fen) => expect(toFen(yuan)).toBe(fen))
