import type { OpenPlayer } from './player.types'

const CHANGES = [
  'loadedmetadata',
  'playing',
  'pause',
  'waiting',
  'seeked',
  'durationchange',
  'error',
] as const

/** The element itself: the phone's player module reports no end and no refusal to play in browsers. */
export const openPlayer: OpenPlayer = (address, intervalMs, onStatus) => {
  const audio = new Audio()
  audio.preload = 'auto'

  const report = (finished = false) =>
    onStatus({
      loaded: audio.readyState >= HTMLMediaElement.HAVE_METADATA,
      playing: !audio.paused && !audio.ended,
      buffering: !audio.paused && audio.readyState < HTMLMediaElement.HAVE_FUTURE_DATA,
      finished,
      position: audio.currentTime,
      duration: audio.duration,
      error: audio.error ? `${audio.error.message || 'no details'} (${audio.error.code})` : null,
    })
  const changed = () => report()
  const ended = () => report(true)
  for (const change of CHANGES) audio.addEventListener(change, changed)
  audio.addEventListener('ended', ended)
  const clock = setInterval(() => {
    if (!audio.paused) report()
  }, intervalMs)
  audio.src = address

  return {
    async play() {
      try {
        await audio.play()
      } catch (error) {
        // A pause that comes before the first sound ends the wait; nobody was refused anything.
        if (!(error instanceof DOMException && error.name === 'AbortError')) throw error
      }
    },
    pause: () => audio.pause(),
    seekTo: (seconds) =>
      new Promise((resolve) => {
        audio.addEventListener('seeked', () => resolve(), { once: true })
        audio.currentTime = seconds
      }),
    release() {
      clearInterval(clock)
      for (const change of CHANGES) audio.removeEventListener(change, changed)
      audio.removeEventListener('ended', ended)
      audio.pause()
      // Only an element without a source stops loading.
      audio.removeAttribute('src')
      audio.load()
    },
  }
}
