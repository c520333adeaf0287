export interface AudioPlayer {
  play: () => void
  /** the next `play` begins anew */
  stop: () => void
  /** lets go of the sound; the player is of no more use */
  destroy: () => void
}

/** Plays a sound again and again. A phone that can't or may not play says so by `failed`, at any time, and never throws. */
export function createAudio(source: string, { played, failed }: { played?: () => void, failed?: () => void } = {}): AudioPlayer {
  const audio = Object.assign(new Audio(source), { loop: true })
  let wanted = false
  // what was stopped before it had begun has not failed
  const fail = () => { if (wanted) failed?.() }
  audio.addEventListener('playing', () => { if (wanted) played?.() })
  audio.addEventListener('error', fail)
  // by the phone itself: a call, or the button of a headset
  audio.addEventListener('pause', fail)
  const stop = () => {
    wanted = false
    audio.pause()
    audio.currentTime = 0
  }
  return {
    play: () => {
      wanted = true
      // what could not be had is asked for again
      if (audio.error) audio.load()
      audio.play().catch(fail)
    },
    stop,
    destroy: () => {
      stop()
      audio.removeAttribute('src')
      audio.load()
    },
  }
}
