import { afterEach, expect, it, vi } from 'vitest'
import { request, setNetwork } from './network'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it.each([
  { request: 'that only reads', reads: true, sent: 3, answer: { status: 200, data: 'here' } },
  { request: 'that may change something', reads: false, sent: 1, answer: 'offline' },
])('sends a request $request $sent times over a bad line', async ({ reads, sent, answer }) => {
  vi.useFakeTimers()
  const line = vi.fn().mockRejectedValueOnce('offline').mockRejectedValueOnce('offline').mockImplementation(async () => new Response('here'))
  vi.stubGlobal('fetch', line)
  setNetwork()
  const end = request({ url: '/a', reads }).catch(error => error)
  await vi.advanceTimersByTimeAsync(2000)
  expect(await end).toEqual(answer)
  expect(line).toHaveBeenCalledTimes(sent)
})
