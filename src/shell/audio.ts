export interface AudioPlayer {
  play: () => void
  /** the next `play` starts from the beginning */
  stop: () => void
  /** frees the sound; the player can't be used any more */
  destroy: () => void
}

/** Plays a sound in a loop. Never throws; `failed` is called whenever the phone can't or may not play. */
export function createAudio(source: string, { played, failed }: { played?: () => void, failed?: () => void } = {}): AudioPlayer {
  const audio = Object.assign(new Audio(source), { loop: true })
  let wanted = false
  // stopped before it started: no failure
  const fail = () => { if (wanted) failed?.() }
  audio.addEventListener('playing', () => { if (wanted) played?.() })
  audio.addEventListener('error', fail)
  // paused by the phone: a call, or the button of a headset
  audio.addEventListener('pause', fail)
  const stop = () => {
    wanted = false
    audio.pause()
    audio.currentTime = 0
  }
  return {
    play: () => {
      wanted = true
      // loads it again after an error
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
