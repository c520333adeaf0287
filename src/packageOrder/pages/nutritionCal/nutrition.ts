import type { NutrientValue } from '@/api/records/nutrition'
import type { IconName } from '@/styles/icons'
import { chainTime } from '@/common/date'

export interface Nutrient {
  type: number
  name: string
  unit: string
  /** an icon, or the chemical symbol */
  sign: IconName | 'Na' | 'Ca' | 'Fe'
  /** "limit": should stay below the standard, "target": should reach it, "amount": isn't compared */
  rule: 'limit' | 'target' | 'amount'
  /** need for one day; undefined until known */
  standard?: number
}

/** The nutrients in the order in which they are shown. */
export const nutrients: readonly Nutrient[] = [
  { type: 9, name: '反式脂肪', unit: 'g', sign: 'warning', rule: 'limit' },
  { type: 1, name: '热量', unit: 'kcal', sign: 'fire', rule: 'target' },
  { type: 2, name: '蛋白质', unit: 'g', sign: 'milk', rule: 'target' },
  { type: 3, name: '脂肪', unit: 'g', sign: 'drop', rule: 'amount' },
  { type: 4, name: '优质碳水', unit: 'g', sign: 'bread', rule: 'target' },
  { type: 10, name: '钠', unit: 'mg', sign: 'Na', rule: 'limit' },
  { type: 6, name: '钙', unit: 'mg', sign: 'Ca', rule: 'target' },
  { type: 5, name: '膳食纤维', unit: 'g', sign: 'leaf', rule: 'target' },
  { type: 8, name: '糖', unit: 'g', sign: 'cube', rule: 'limit' },
  { type: 7, name: '铁', unit: 'mg', sign: 'Fe', rule: 'target' },
]

/** The nutrients of a list of standards, with the need for one day. */
export const withStandards = (standards: NutrientValue[]): Nutrient[] => nutrients.flatMap(one => {
  const known = standards.find(({ nutrientType }) => nutrientType === one.type)
  return known ? [{ ...one, standard: known.nutrientStandard }] : []
})

const toTenth = (value: number) => Math.round(value * 10) / 10

export type Sums = Partial<Record<number, number>>

/** Adds up the nutrients of several goods; sums are rounded, a single value isn't. */
export function sumsOf(lists: NutrientValue[][]): Sums {
  const sums: Sums = {}
  for (const { nutrientType, nutrientStandard } of lists.flat()) {
    const before = sums[nutrientType]
    const amount = nutrientStandard || 0
    sums[nutrientType] = before === undefined ? amount : toTenth(before + amount)
  }
  return sums
}

/** Nutrients that only some of the goods have data for, so that their sum is incomplete. */
export function differentElements(sums: Sums, added: NutrientValue[]): number[] {
  const [before, now] = [Object.keys(sums).map(Number), added.map(({ nutrientType }) => nutrientType)]
  if (!before.length || !now.length) return []
  return [...before.filter(type => !now.includes(type)), ...now.filter(type => !before.includes(type))]
}

export const amountText = (sum: number | undefined): string => sum ? sum.toFixed(2) : '0'

const hourOf = (moment: number) => chainTime(moment).hour()
const isNoon = (moment: number) => hourOf(moment) >= 11 && hourOf(moment) < 14

/** The name of the meal at an hour. */
export const mealOf = (moment: number): string => isNoon(moment) ? '午餐' : hourOf(moment) >= 5 && hourOf(moment) < 11 ? '早餐' : '晚餐'

/** The share of a meal's need, in percent; undefined if unknown. */
export function percentOf(sum: number | undefined, standard: number | undefined, moment: number): number | undefined {
  if (!sum || !standard) return undefined
  return toTenth(sum / ((isNoon(moment) ? 0.4 : 0.3) * standard) * 100)
}

export interface Band { good: boolean, mark?: 'in' | 'over' | 'above' }

/** What a percentage means: above a "limit" is bad, above a "target" is fine. */
export function bandOf(rule: 'limit' | 'target', percent: number): Band {
  if (percent >= 120) return rule === 'limit' ? { good: false, mark: 'over' } : { good: true, mark: 'above' }
  if (percent >= 80 || rule === 'limit') return { good: true, mark: 'in' }
  return { good: false }
}
