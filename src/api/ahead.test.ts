/*
 * Checks when `withAhead` hands out a stored answer, using a counter as the data: each number
 * tells which request an answer came from.
 */
import { expect, it, vi } from 'vitest'
import { globalData } from '@/globalData'
import { withAhead } from './ahead'

it('gives an answer asked for ahead to the first call with the same fields, while it is fresh and the same member is signed in', async () => {
  vi.useFakeTimers()
  let asked = 0
  const menuOf = withAhead(async () => ({ code: 200, ok: true, message: '', data: ++asked }))
  const answers = async (...stores: string[]) => Promise.all(stores.map(async store => (await menuOf({ store })).data))
  menuOf.ahead({ store: 'a' })
  // The request ahead got 1. Store b matches nothing and asks anew (2), the first a takes the 1,
  // and the second a finds it gone and asks again (3).
  expect(await answers('b', 'a', 'a')).toEqual([2, 1, 3])
  menuOf.ahead({ store: 'a' })
  // Past the 20 seconds of `FRESH`, so answer 4 is dropped and the call fetches 5.
  vi.advanceTimersByTime(60000)
  expect(await answers('a')).toEqual([5])
  menuOf.ahead({ store: 'a' })
  // The token is part of the key, so answer 6 stays with the earlier member and this call fetches
  // 7.
  globalData.java_token = 'of another member'
  expect(await answers('a')).toEqual([7])
  globalData.java_token = ''
  vi.useRealTimers()
})
