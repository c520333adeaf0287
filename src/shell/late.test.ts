import { afterEach, expect, it, vi } from 'vitest'
import { late } from './late'

afterEach(() => { vi.useRealTimers() })

it('asks again for code that has not come', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const load = vi.fn().mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('offline')).mockResolvedValue('code')
  const code = late(load)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await code).toBe('code')
  expect(load).toHaveBeenCalledTimes(3)
})
