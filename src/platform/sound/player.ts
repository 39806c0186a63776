import { createAudioPlayer } from 'expo-audio'

import type { OpenPlayer } from './player.types'

export const openPlayer: OpenPlayer = (address, intervalMs, onStatus) => {
  const player = createAudioPlayer(address, {
    updateInterval: intervalMs,
    keepAudioSessionActive: true,
  })
  const reports = player.addListener('playbackStatusUpdate', (status) =>
    onStatus({
      // Either can run ahead of the other, and a seek before both agree is lost.
      loaded: status.isLoaded && player.isLoaded,
      playing: status.playing,
      buffering: status.isBuffering,
      finished: status.didJustFinish,
      position: player.currentTime,
      duration: player.duration,
      error: status.error || null,
    }),
  )
  return {
    play: async () => player.play(),
    pause: () => player.pause(),
    seekTo: (seconds) => player.seekTo(seconds),
    release() {
      reports.remove()
      player.pause()
      // One takes it off the list of players, the other frees what it holds.
      player.remove()
      player.release()
    },
  }
}
