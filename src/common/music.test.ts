import { afterEach, expect, it, vi } from 'vitest'
import { globalData, resetGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { endMusic, startMusic, toggleMusic } from './music'

afterEach(() => {
  resetGlobalData()
  shell.running.front = true
})

it('is quiet where the phone may not play, and plays at the customer\'s tap', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValueOnce(new Error('not allowed')).mockResolvedValue()
  startMusic('/music/year.wav')
  await vi.waitFor(() => expect(globalData.isPaused).toBe(true))
  toggleMusic('/music/year.wav')
  expect([play.mock.calls.length, globalData.isPaused]).toEqual([2, false])
})

it('has one player, which ends with the page and begins anew', () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause')
  startMusic('/music/year.wav')
  startMusic('/music/school.wav')
  expect(pause).toHaveBeenCalledTimes(1)
  endMusic()
  expect([pause.mock.calls.length, globalData.innerAudioContext, globalData.isPaused]).toEqual([2, '', true])
  toggleMusic('/music/year.wav')
  expect([play.mock.calls.length, globalData.isPaused]).toEqual([3, false])
})

it('asks again for a tune that could not be had', () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  const load = vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue()
  startMusic('/music/year.wav')
  vi.spyOn(HTMLMediaElement.prototype, 'error', 'get').mockReturnValue({ code: 2 } as MediaError)
  globalData.isPaused = true
  toggleMusic('/music/year.wav')
  expect(load).toHaveBeenCalledTimes(1)
})

it('does not begin once the customer has gone to another app', () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  shell.running.front = false
  startMusic('/music/year.wav')
  expect([play.mock.calls.length, globalData.isPaused]).toEqual([0, true])
})
