import { expect, it, vi } from 'vitest'
import { say, spoken } from './messages'

it('lets a screen reader finish what the next words would cut off', () => {
  vi.useFakeTimers()
  say('支付成功')
  vi.advanceTimersByTime(30)
  say('订单详情')
  expect(spoken.text).toBe('支付成功，订单详情')
  vi.advanceTimersByTime(1000)
  say('待取餐')
  expect(spoken.text).toBe('待取餐')
  // one more, and less again, in quick taps
  for (const total of ['1件', '2件', '1件']) say(total, 'cart')
  expect(spoken.text).toBe('待取餐，1件')
  vi.useRealTimers()
})
