import { globalData } from '@/globalData'
import * as shell from '@/shell'

/** Starts the background music of a campaign page; the app has one player, and it shows as off if the phone refuses to play. */
export function startMusic(source: string): void {
  endMusic()
  // the customer has left the app before the page had loaded
  if (!shell.running.front) return
  const player = shell.createAudio(source, {
    played: () => { globalData.isPaused = false },
    failed: () => { globalData.isPaused = true },
  })
  globalData.innerAudioContext = player
  globalData.isPaused = false
  player.play()
}

/** Turns the music on or off; starts it anew if it has ended. */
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
