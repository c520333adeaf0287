import { expect, it } from 'vitest'
import { bandOf, goneOf, missingOf, percentOf, stepsOf } from './progressBands'

it.each([
  [20, 5, 30],
  [100, 95, 90],
  [11, 4, 40],
  [3000, 1250, 50],
  [3050, 3000, 90],
  [15, 10, 70],
  [25, 22, 90],
  [25, 23, 90],
  [25, 25, 100],
  [10, 1, 10],
  [20, 99, 100],
  [20, 0, 0],
  [20, -5, 0],
  [0, 0, 100],
])('of %d, %d fills a bar of bands to %d per cent', (target, reached, percent) => {
  expect(bandOf(target, reached)).toBe(percent)
})

const to = (count: number, by = 1) => Array.from({ length: count }, (_, index) => by * (index + 1))

it.each([
  [5, 2, to(5), 2],
  [10, 4, to(10), 4],
  [1, 1, [1], 1],
  [11, 4, to(10, 10), 40],
  [15, 10, to(10, 10), 70],
  [0, 0, [], 0],
])('of %d steps, %d are done', (target, reached, stepNumList, progress) => {
  expect(stepsOf(target, reached)).toEqual({ stepNumList, progress })
})

it.each([
  [3, 1, 33],
  [100, 50, 49],
  [100, 100, 99],
  [3, 5, 99],
  [100, 0, 0],
  [0, 0, 0],
])('of a stock of %d, %d are drawn as %d per cent', (stock, given, percent) => {
  expect(goneOf(stock, given)).toBe(percent)
})

it('never lacks less than nothing, and no bar runs over', () => {
  expect([missingOf(50, 70), missingOf(50, 36), percentOf(50, 70), percentOf(50, 36), percentOf(0, 0), percentOf(50, -1)]).toEqual([0, 14, 100, 72, 100, 0])
})
