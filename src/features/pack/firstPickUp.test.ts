/*
 * Checks which day earliestPickUp returns for fixed order times in each pick-up mode.
 */
import { expect, it } from 'vitest'
import { timeOf } from '@/common/date'
import { earliestPickUp } from './firstPickUp'

// All times fall on 27 February of a leap year, so two days later is the 29th and three is 1
// March; 15:30 itself still counts as in time.
it.each([
  ['daily', 1, 5, '2024-02-27T15:30', '2024-02-29'],
  ['daily, a minute later', 1, 5, '2024-02-27T15:31', '2024-03-01'],
  ['every other day', 2, 5, '2024-02-27T09:05', '2024-02-29'],
  ['at weekends, in stock', 3, 5, '2024-02-27T23:59', '2024-02-27'],
  ['at weekends, out of stock', 3, 0, '2024-02-27T09:05', '2024-02-29'],
  ['in an own rhythm, nobody knows the stock', 4, undefined, '2024-02-27T16:00', '2024-03-01'],
])('%s', (_, mode, stock, now, day) => expect(earliestPickUp(mode, stock, timeOf(now))).toBe(day))
