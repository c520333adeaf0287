import { expect, it } from 'vitest'
import { timeOf } from '@/common/date'
import { isWithin, nextOpening } from './openHours'

it.each([
  ['08:00-11:00,14:00-20:00', '07:30', false, { time: '08:00', today: true }],
  ['08:00-11:00,14:00-20:00', '12:00', false, { time: '14:00', today: true }],
  ['08:00-11:00,14:00-20:00', '21:00', false, { time: '08:00', today: false }],
  ['08:00-11:00,14:00-20:00', '15:00', true, { time: '08:00', today: false }],
  [undefined, '12:00', false, { time: '', today: false }],
])('%s at %s', (windows, time, open, next) => {
  const now = timeOf(`2026-03-05 ${time}`)
  expect([isWithin(windows, now), nextOpening(windows, now)]).toEqual([open, next])
})
