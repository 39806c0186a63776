import { Platform } from 'react-native'

import { describeError } from '@/foundations/errors/errorTexts'
import { audioModes, microphone } from '@/platform/sound/audioMode'
import { recordingFormat } from '@/platform/sound/recorder'

// Recording and playback share the device's one audio session and never run at the same time.

export const RECORDING_CONTENT_TYPE = recordingFormat.contentType
export const RECORDING_EXTENSION = recordingFormat.extension

/** Since version 13, Android records with the screen off only if the app may show notifications. */
export const backgroundRecordingNeedsNotificationPermission = (): boolean =>
  Platform.OS === 'android' && Platform.Version >= 33

export type MicPermission = { status: 'granted' } | { status: 'denied'; canAskAgain: boolean }

/** Shows the system's question only if it still can be answered. */
export async function ensureMicPermission(): Promise<MicPermission> {
  const known = await microphone.permission()
  if (known.granted) return { status: 'granted' }
  if (!known.canAskAgain) return { status: 'denied', canAskAgain: false }
  const { granted, canAskAgain } = await microphone.ask()
  return granted ? { status: 'granted' } : { status: 'denied', canAskAgain }
}

let recordings = 0

export async function enableRecordingSession({ background = true } = {}): Promise<void> {
  recordings += 1
  await audioModes.recording({ inBackground: background })
}

/** Call it once for each `enableRecordingSession`, also for one that failed. */
export async function releaseRecordingSession(): Promise<void> {
  recordings = Math.max(0, recordings - 1)
  // A take that is still being closed must not take the microphone from the next one.
  if (recordings === 0) await enablePlaybackSession()
}

export const enablePlaybackSession = (): Promise<void> => audioModes.playback()

let holds = 0
let onHold: (() => void) | undefined

/** Keeps playback silent until the given function is called; a second call of it does nothing. */
export function holdPlaybackForRecording(): () => void {
  holds += 1
  onHold?.()
  let held = true
  return () => {
    if (held) holds = Math.max(0, holds - 1)
    held = false
  }
}

export const recordingHoldsPlayback = (): boolean => holds > 0

/** Called each time a recording takes a hold; the playback engine falls silent then. */
export const setRecordingHoldListener = (listener: () => void): void => {
  onHold = listener
}

/** Makes the phone's audio ready to play. Never fails, and leaves it alone while a recording has it. */
export async function preparePlaybackSession(): Promise<void> {
  if (recordingHoldsPlayback()) return
  try {
    await enablePlaybackSession()
  } catch (error) {
    console.warn(`[playback] could not set the audio session for playback: ${describeError(error)}`)
  }
}

export const resetPlaybackSessionForTests = (): void => {
  holds = 0
}
