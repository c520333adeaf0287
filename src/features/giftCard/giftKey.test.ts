import { expect, it, vi } from 'vitest'
import { cardNumberIn, newGiftKey } from './giftKey'

it('can\'t be guessed from the moment of the gift, and names the card', () => {
  vi.useFakeTimers()
  const keys = Array.from({ length: 50 }, () => newGiftKey('8800000000000001'))
  vi.useRealTimers()
  expect(new Set(keys).size).toBe(50)
  for (const key of keys) expect([key, cardNumberIn(key)]).toEqual([expect.stringMatching(/^\d{29}$/), '8800000000000001'])
})
