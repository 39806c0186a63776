import { captureException } from '@/foundations/reporting/reporting'
import { keepScreenOn, letScreenSleep } from '@/platform/sound/keepAwake'

import { ScreenLockError } from '../store/recordingErrors'
import { enableRecordingSession, releaseRecordingSession } from './audioSession'
import { warn } from './warn'

export const KEEP_AWAKE_TAG = 'orvo-recording'

/** What one take holds of the device: its audio and, without background recording, its screen. */
export function createDeviceHold() {
  let screen = false
  let audio = false

  async function releaseScreen() {
    if (!screen) return
    screen = false
    await letScreenSleep(KEEP_AWAKE_TAG).catch((error: unknown) =>
      warn('could not release the screen lock', error),
    )
  }

  async function releaseAudio() {
    if (!audio) return
    audio = false
    await releaseRecordingSession().catch((error: unknown) => {
      warn('could not release the audio session', error)
      captureException(error, 'recording.audio_session')
    })
  }

  return {
    async takeScreen() {
      try {
        await keepScreenOn(KEEP_AWAKE_TAG)
        screen = true
      } catch (error) {
        captureException(error, 'recording.screen_lock')
        throw new ScreenLockError(error)
      }
    },
    async takeAudio(options: { background: boolean }) {
      audio = true
      await enableRecordingSession(options)
    },
    releaseScreen,
    /** Never rejects. */
    async release() {
      await Promise.all([releaseScreen(), releaseAudio()])
    },
  }
}
