/*
 * Checks the step count, total pause and final cell of `lightRun` for three prizes; 56 steps is
 * the shortest run.
 */
import { expect, it } from 'vitest'
import { lightRun, RING } from './light'

it.each([
  ['the first cell', 0, 57, 5510],
  ['the last of the ring, without a pause before it', 3, 56, 4960],
  ['the one that takes longest', 5, 63, 7550],
])('stops at %s', (_, cell, steps, ms) => {
  const run = lightRun(cell)
  expect([run.length, run.reduce((sum, wait) => sum + wait), RING[(run.length - 1) % 8]]).toEqual([steps, ms, cell])
})
