/*
 * Checks that keys made for one card number differ and still give that number back.
 */
import { expect, it, vi } from 'vitest'
import { cardNumberIn, newGiftKey } from './giftKey'

it('names the card by a key that the moment doesn\'t give away', () => {
  // With the clock standing still, the five keys can't differ by time.
  vi.useFakeTimers({ now: 0 })
  const keys = Array.from({ length: 5 }, () => newGiftKey('6688'))
  vi.useRealTimers()
  expect(new Set(keys).size).toBe(5)
  expect(keys.map(cardNumberIn)).toEqual(Array.from({ length: 5 }).fill('6688'))
})
