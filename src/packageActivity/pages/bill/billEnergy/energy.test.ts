/*
 * Checks what is built from a bill: which comparison a category picks, how the figure is rounded,
 * how a name is cut, and where pictures land that follow a text of varying length. The cases share
 * the bill `spent` and override just the fields they are about.
 */
import { expect, it } from 'vitest'
import { energyOf, energyPoster, shortName } from './energy'

const spent = { isOldUser: 1, totalCost: 100, costTimes: 120, preferenceGoods: '招牌鲜奶茶（大杯）', heatAverage: 799 }

// A full step counts at once: 2799 / 2800 still gives figure 1, while 2800 gives 2. Category 7 and
// a missing category end at the same comparison.
it.each([
  [0, 0, 1, '/pictures/energy-a.svg'],
  [0, 2799, 1, '/pictures/energy-a.svg'],
  [0, 2800, 2, '/pictures/energy-a.svg'],
  [1, 1600, 3, '/pictures/energy-b.svg'],
  [2, 250, 3, '/pictures/energy-c.svg'],
  [3, 500, 2, '/pictures/energy-d.svg'],
  [7, 100, 3, '/pictures/energy-e.svg'],
  [undefined, 100, 3, '/pictures/energy-e.svg'],
])('compares the energy of category %s, %i kcal', (ranking, goodsHeat, figure, ground) => {
  const energy = energyOf({ ...spent, ranking, goodsHeat })
  expect([energy.figure, energy.comparison.poster.ground]).toEqual([figure, ground])
})

// The figure comes from heatAverage here: floor(799 / 400) + 1 = 2.
it.each([{ totalCost: 0 }, { totalCost: undefined }, { isOldUser: 0 }])('tells of all the others with %j', more => {
  const energy = energyOf({ ...spent, ranking: 0, ...more })
  expect([energy.figure, energy.comparison.poster.ground]).toEqual([2, '/pictures/energy-f.svg'])
})

it.each([
  ['招牌鲜奶茶（大杯）', '招牌鲜奶茶'],
  ['鲜奶(热)配吐司(厚)', '鲜奶'],
  ['一二三四五六七八九十一二', '一二三四五六七八九十'],
  [')鲜奶(', ')鲜奶('],
])('shortens %s', (name, short) => expect(shortName(name)).toBe(short))

// "120" has 3 digits, so 488 + 40 * 3 = 608. The shortened name has 5 characters, so 140 + 55 * 5
// = 415, and 867 - 35 = 832.
it('leaves room for a figure as long as it is', () => {
  const { parts } = energyPoster(energyOf({ ...spent, ranking: 0 }))
  expect(parts).toContainEqual({ picture: '/pictures/print-times.svg', x: 608, y: 650, width: 44, height: 42 })
  expect(parts).toContainEqual({ picture: '/pictures/print-favourite.svg', x: 415, y: 832, width: 204, height: 42 })
})

// The second name consists of brackets alone, so shortening leaves nothing of it.
it.each([undefined, '（热）'])('says nothing of a first choice that has no name: %s', preferenceGoods => {
  const energy = energyOf({ ...spent, ranking: 0, preferenceGoods })
  expect(JSON.stringify([energy.lines, energyPoster(energy)])).not.toMatch(/首选|favourite/)
})
