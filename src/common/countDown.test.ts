import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Page } from '@/shell/page'
import { countDown } from './countDown'

beforeEach(() => { vi.useFakeTimers() })
afterEach(() => { vi.useRealTimers() })

it('counts the time that the customer spends in another app, and tells the end once', () => {
  const told: number[] = []
  countDown(new Page(), 60, left => { told.push(left) })
  vi.advanceTimersByTime(1000)
  vi.setSystemTime(Date.now() + 30000)
  vi.advanceTimersByTime(1000)
  vi.setSystemTime(Date.now() + 600000)
  vi.advanceTimersByTime(5000)
  expect(told).toEqual([60, 59, 28, -1])
})
