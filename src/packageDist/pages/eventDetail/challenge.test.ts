/*
 * Checks what a challenge tells the member in its various states: the text and action of the
 * button, the reason for a failure, and the figures of the progress.
 */
import { expect, it } from 'vitest'
import { failureOf, mainButton, progressOf } from './challenge'

const activity = { activityName: '', addUpType: 3, taskStatus: 1 }

// Task states 3 and 7 come first and give no button, even in an ended activity as in [4, 3].
// Otherwise an activity that isn't open decides, so [4, 6] says that it has ended, not that the
// challenge has failed.
it.each([
  [2, 1, '领取任务', 'take'],
  [2, 2, '立即下单', 'order'],
  [2, 8, '今日已完成', undefined],
  [2, 5, '挑战失败', undefined],
  [1, 1, '活动未开始', 'reload'],
  [3, 2, '活动已暂停', 'reload'],
  [4, 6, '活动已结束', 'reload'],
  [4, 3, undefined, undefined],
  [2, 7, undefined, undefined],
])('in an activity of state %d, the button of a task in state %d says %s', (activityStatus, taskStatus, text, act) => {
  const button = mainButton({ ...activity, activityStatus, taskStatus })
  expect([button?.text, button?.act]).toEqual([text, act])
})

it.each([[2, ''], [3, ''], [4, '挑战失败，任务未完成'], [5, '挑战失败，奖品已抢光'], [9, '挑战失败，奖励领取超时']])('state %d fails with “%s”', (status, text) => {
  expect(failureOf(status)).toBe(text)
})

// `toMatchObject` compares just the fields named in a row. In the first, 36.5 of 50 yuan leaves
// 13.50 and makes 73 percent.
it.each([
  [3, 50, 36.5, { verb: '还需消费', missing: '13.50', reached: '36.5', unit: '元', steps: undefined, percent: 73 }],
  [3, 50, 70, { missing: '0.00', percent: 100 }],
  [1, 5, 2, { verb: '还需购买', missing: '3', reached: '2', unit: '单', steps: { stepNumList: [1, 2, 3, 4, 5], progress: 2 } }],
  [2, 15, 10, { missing: '5', unit: '个', steps: { progress: 70 } }],
])('a challenge of kind %d for %d, with %d reached, is told', (addUpType, thresholdConsumed, amountConsumed, told) => {
  expect(progressOf({ ...activity, addUpType, thresholdConsumed, amountConsumed })).toMatchObject(told)
})
