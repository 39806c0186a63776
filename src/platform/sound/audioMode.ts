import {
  getRecordingPermissionsAsync,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio'

import type { AudioModes, Microphone } from './audioMode.types'

const SHARED = {
  playsInSilentMode: true,
  interruptionMode: 'mixWithOthers',
  shouldPlayInBackground: false,
} as const

export const audioModes: AudioModes = {
  recording: ({ inBackground }) =>
    setAudioModeAsync({
      ...SHARED,
      allowsRecording: true,
      allowsBackgroundRecording: inBackground,
      shouldRouteThroughEarpiece: false,
    }),
  playback: () =>
    setAudioModeAsync({ ...SHARED, allowsRecording: false, allowsBackgroundRecording: false }),
}

export const microphone: Microphone = {
  permission: getRecordingPermissionsAsync,
  ask: requestRecordingPermissionsAsync,
}
