export type MicrophonePermission = {
  granted: boolean
  /** The system would still show its question. */
  canAskAgain: boolean
}

/** How the app and other apps share the device's audio. Each rejects when the system refuses. */
export type AudioModes = {
  /** `inBackground`: goes on while another app is in front or the screen is off. */
  recording(options: { inBackground: boolean }): Promise<void>
  playback(): Promise<void>
}

export type Microphone = {
  permission(): Promise<MicrophonePermission>
  ask(): Promise<MicrophonePermission>
}
