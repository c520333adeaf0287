/*
 * Checks with a fake `WebSocket` and fake time that `openSocket` reports `closed` when a
 * connection takes too long or can't be created, and that it stays quiet otherwise.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { openSocket } from './socket'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it.each([['is given up after a minute', false], ['stays once it stands', true]])('a connection %s', async (_, stands) => {
  vi.useFakeTimers()
  const lines: Line[] = []
  class Line {
    onopen?: () => void
    onclose?: () => void
    constructor() { lines.push(this) }
    /**
     * The timeout only calls `close()`, so the fake must answer with `onclose`, as a browser does.
     */
    close() { this.onclose?.() }
  }
  vi.stubGlobal('WebSocket', Line)
  const closed = vi.fn()
  openSocket('ws://back.end', { message: () => {}, closed })
  if (stands) lines[0]!.onopen!()
  await vi.advanceTimersByTimeAsync(59999)
  expect(closed).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(closed).toHaveBeenCalledTimes(stands ? 0 : 1)
})

it('a connection that can\'t even be begun has closed', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', class { constructor() { throw new Error('blocked') } })
  vi.spyOn(console, 'warn').mockReturnValue()
  const closed = vi.fn()
  // The trailing `()` closes at once, which cancels the timer that would report `closed`.
  openSocket('ws://back.end', { message: () => {}, closed })()
  await vi.advanceTimersByTimeAsync(1)
  expect(closed).not.toHaveBeenCalled()
  openSocket('ws://back.end', { message: () => {}, closed })
  await vi.advanceTimersByTimeAsync(1)
  expect(closed).toHaveBeenCalledOnce()
})
