/*
 * Checks `covering` with a picture twice as wide and high as its frame, so that, neither turned
 * nor scaled, it may lie between -100 and 0 across and between -50 and 0 down.
 */
import { expect, it } from 'vitest'
import { covering } from './frame'

const frame = { width: 100, height: 50 }
const picture = { width: 200, height: 100 }
/**
 * Rounding can give -0, which `toEqual` tells apart from 0; `|| 0` makes it a plain 0.
 */
const round = (matrix: number[] | undefined) => matrix?.map(value => Math.round(value) || 0)

it.each([
  ['lies well', [1, 0, 0, 1, -50, -25], [1, 0, 0, 1, -50, -25]],
  ['is pulled too far to the right and down', [1, 0, 0, 1, 30, 10], [1, 0, 0, 1, 0, 0]],
  ['is pulled too far to the left', [1, 0, 0, 1, -130, -25], [1, 0, 0, 1, -100, -25]],
  // the picture stands upright, turned about its middle at 100, 50
  ['is turned by a quarter', [0, 1, -1, 0, 0, 0], [0, 1, -1, 0, -50, 0]],
  ['is too small', [0.4, 0, 0, 0.4, -50, -25], undefined],
] as const)('a picture that %s', (_, matrix, expected) => {
  expect(round(covering([...matrix], picture, frame))).toEqual(expected && [...expected])
})
