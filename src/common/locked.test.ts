import { expect, it, vi } from 'vitest'
import { locked } from './locked'

it('takes one tap until the act has settled and the time has passed', async () => {
  vi.useFakeTimers()
  let acts = 0
  const act = locked(async (ms: number) => { acts++; await new Promise(resolve => setTimeout(resolve, ms)) }, 2500)
  void act(100)
  await vi.advanceTimersByTimeAsync(2400)
  void act(5000)
  expect(acts).toBe(1)
  await vi.advanceTimersByTimeAsync(100)
  void act(5000)
  await vi.advanceTimersByTimeAsync(4000)
  void act(0)
  expect(acts).toBe(2)
  await vi.advanceTimersByTimeAsync(1000)
  void act(0)
  expect(acts).toBe(3)
  vi.useRealTimers()
})
