/*
 * Checks the view of a point card, which counts either money or orders up to a target.
 */
import { expect, it } from 'vitest'
import { viewOf } from './pointCard'

const steps = (count: number, by = 1) => Array.from({ length: count }, (_, index) => by * (index + 1))

// 15000 becomes a target of 150, and 7500 of it is 50 percent. 3000 of 3050 is over 98 percent,
// yet 90 is expected. Five steps keep the plain count, while 12 of 25 lands on 50 in steps of ten.
it.each([
  [{ activityMoney: 15000, cumulativeMoney: 7500 }, { type: 0, target: 150, reached: 75, progress: 50 }],
  [{ activityMoney: 3050, cumulativeMoney: 3000 }, { target: 30.5, progress: 90 }],
  [{ activityMoney: 15000, cumulativeMoney: 99900 }, { progress: 100 }],
  [{ activityMoney: 15000, cumulativeMoney: 0 }, { progress: 0 }],
  [{ activityMoney: 0, cumulativeMoney: 1 }, { progress: 100 }],
  [{ activityCount: 5, cumulativeCount: 2 }, { type: 1, progress: 2, stepNumList: steps(5) }],
  [{ activityCount: 1, cumulativeCount: 1 }, { progress: 1, stepNumList: [1] }],
  [{ activityCount: 25, cumulativeCount: 12 }, { progress: 50, stepNumList: steps(10, 10) }],
])('a point card with %j is drawn as %j', (card, view) => {
  expect(viewOf({ pointCardActivityType: 'activityCount' in card ? 1 : 0, ...card })).toMatchObject(view)
})
