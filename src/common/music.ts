import { globalData } from '@/globalData'
import * as shell from '@/shell'

/** Background music of campaign pages: the whole app has one player, and it is off where the phone may not play. */
export function startMusic(source: string): void {
  endMusic()
  // the page took so long to come that the customer has gone elsewhere
  if (!shell.running.front) return
  const player = shell.createAudio(source, {
    played: () => { globalData.isPaused = false },
    failed: () => { globalData.isPaused = true },
  })
  globalData.innerAudioContext = player
  globalData.isPaused = false
  player.play()
}

/** The customer turns it on or off; what has ended meanwhile begins anew. */
export function toggleMusic(source: string): void {
  const player = globalData.innerAudioContext
  if (!player) return startMusic(source)
  globalData.isPaused = !globalData.isPaused
  if (globalData.isPaused) player.stop()
  else player.play()
}

export function endMusic(): void {
  if (globalData.innerAudioContext) globalData.innerAudioContext.destroy()
  globalData.innerAudioContext = ''
  globalData.isPaused = true
}
