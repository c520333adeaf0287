import { afterEach, expect, it, vi } from 'vitest'
import { globalData, resetGlobalData } from '@/globalData'
import { endMusic, startMusic, toggleMusic } from './music'

afterEach(resetGlobalData)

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
