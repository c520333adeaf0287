/*
 * Checks the arithmetic behind the nutrition page: rounding of sums, nutrients known on one side
 * only, the meal at a given time, and the limits between the percentage bands. The moments are
 * built from a fixed date, so the results don't depend on when the tests run.
 */
import { describe, expect, it } from 'vitest'
import { timeOf } from '@/common/date'
import { amountText, bandOf, differentElements, mealOf, percentOf, sumsOf } from './nutrition'

const values = (record: Record<number, number>) => Object.entries(record).map(([type, amount]) => ({ nutrientType: Number(type), nutrientStandard: amount }))
const at = (hour: number, minute = 0) => timeOf(`2026-05-06 ${hour}:${minute}:00`)

describe('what a breakfast holds', () => {
  it('rounds every sum, but not the first value', () => {
    // Type 2 grows from 0.25 to 0.5 and then from 0.75 to 0.8, while type 7 occurs once and keeps
    // its 1.25.
    const lists = [values({ 2: 0.25 }), values({ 2: 0.25, 7: 1.25 }), values({ 2: 0.25 })]
    expect([1, 2, 3].map(count => sumsOf(lists.slice(0, count))[2])).toEqual([0.25, 0.5, 0.8])
    expect(amountText(sumsOf(lists)[2])).toBe('0.80')
    expect(sumsOf(lists)[7]).toBe(1.25)
  })

  it('marks what only one side tells of', () => {
    expect(differentElements({ 1: 5, 2: 3 }, values({ 2: 1, 6: 4 }))).toEqual([1, 6])
    expect(differentElements({ 1: 5 }, values({ 1: 1 }))).toEqual([])
    // With nothing on one side there is no comparison, so no type is marked.
    expect(differentElements({}, values({ 1: 1 }))).toEqual([])
    expect(differentElements({ 1: 5 }, [])).toEqual([])
  })
})

// Noon counts 40 percent of the daily need, other meals 30: 8 of 40 is 20, 8 of 30 is 26.7.
it.each([
  [13, 59, 20, '午餐'],
  [14, 0, 26.7, '晚餐'],
  [10, 59, 26.7, '早餐'],
  [4, 59, 26.7, '晚餐'],
])('reckons with the meal of %i:%i', (hour, minute, percent, meal) => {
  expect(percentOf(8, 100, at(hour, minute))).toBe(percent)
  expect(mealOf(at(hour, minute))).toBe(meal)
})

it('says no percentage where there is nothing to compare', () => {
  expect([percentOf(0, 100, at(8)), percentOf(undefined, 100, at(8)), percentOf(5, undefined, at(8)), percentOf(5, 0, at(8))]).toEqual([
    undefined,
    undefined,
    undefined,
    undefined,
  ])
  // 23.988 of 30 is 79.96, which rounding lifts to 80.
  expect(percentOf(23.988, 100, at(8))).toBe(80)
})

it.each([
  ['limit', 79.9, { good: true, mark: 'in' }],
  ['limit', 119.9, { good: true, mark: 'in' }],
  ['limit', 120, { good: false, mark: 'over' }],
  ['target', 79.9, { good: false }],
  ['target', 80, { good: true, mark: 'in' }],
  ['target', 120, { good: true, mark: 'above' }],
] as const)('judges a %s at %d percent', (rule, percent, band) => {
  expect(bandOf(rule, percent)).toEqual(band)
})
